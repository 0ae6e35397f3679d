/*
 * Shows the ores in the bag and lets the player pick one. A tap on a tile sends GET_SELECT_ITEM
 * with its bag row, and the window closes on that same event.
 */
#include <algorithm>

#include "actions/steps.h"
#include "features/bag/shared/bag_cell.h"
#include "features/mine/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"

namespace mine {
namespace {

constexpr double ORE_EFFECT = 13;

// A bag cell whose tap, also on its caption, only picks its ore.
class OreTile final : public ui::Component {
 public:
  OreTile() {
    // The cell was added by its member initialiser, before this body runs, so the quad comes after
    // it. Being fully transparent, it doesn't cover the cell.
    add<display::Quad>(200, 230).setAlpha(0);  // gives the tile its size
    cell_.setX(15);
    // The cell gives up its own taps so that the tile receives them.
    cell_.setTouchable(false);
    cell_.text_info.inColor(0x663300);
    // The row is read at the time of the tap, so it is the one that setData() gave last.
    onTap(*this, [this] { core::send(GET_SELECT_ITEM, cell_.packdata()); });
  }
  void setData(const BagRow& ore) { cell_.setData(ore); }

 private:
  bag::IconQVpackiitemList& cell_ = add<bag::IconQVpackiitemList>(bag::CellStyle::Item);
};

// The ores in the bag, the best first.
class QVKuangXItemWin final : public ui::TitledDialog {
 public:
  QVKuangXItemWin() : TitledDialog("Atitle_xuanzecailiao") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    std::vector<BagRow> ores;
    for (const BagRow& row : actions::getMe().packlib_new.list)
      if (row->spdata->effect == ORE_EFFECT) ores.push_back(row);
    // Compares item ids in descending order: the higher id counts as the better ore.
    std::ranges::sort(ores, std::greater(), [](const BagRow& ore) { return ore->spdata->id; });
    list_.show(std::move(ores));
    addListener(GET_SELECT_ITEM, [this] { hide(); });
  }

  ui::RowList<OreTile, BagRow> list_{*this, "list", "kuang_no_ores"};
};

using namespace frame::steps;
const frame::Windows orePickerRows{[](frame::WindowTable& table) {
  table.reuse<QVKuangXItemWin>("qvkuangxuanwin").once(add).then(name, show);
}};

}  // namespace
}  // namespace mine
