/*
 * Fills a dialog with one row for each ranking bracket, pairing the prestige and the crystals that
 * the bracket earns. The figures are constants in the dialog itself, so the rows need no reply
 * from the server. They are built once the layout is complete, and the table at the end registers
 * the dialog under the name by which it is opened.
 */
#include "core/language.h"
#include "features/arena/shared/rivals.h"
#include "frame/window_table.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"

namespace territory {
namespace {

using arena::BracketRow;

struct IconqvJiangshanruhua final : BracketRow {
  IconqvJiangshanruhua() {}
};

// The prestige and crystals that each place in a domain earns in a day.
class QVJiangshanJiangliAlert final : public ui::TitledDialog {
 public:
  QVJiangshanJiangliAlert() : TitledDialog("qv_ac_1158") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    constexpr int PRESTIGE[BracketRow::BRACKETS] = {100, 70, 60, 50, 40, 30, 25, 12, 10, 9, 8};
    constexpr int CRYSTALS[BracketRow::BRACKETS] = {50, 35, 30, 25, 20, 15, 14, 10, 9, 7, 5};
    setTexts({{"textarea_13", "qv_ac_1159"},
              {"textarea_7", "qv_ac_1160"},
              {"textarea_18", "qv_ac_1161"}});
    std::vector<BracketRow::Bracket> brackets;
    // The index ties the two tables together: 0 gives 100 prestige and 50 crystals, 10 gives 8 and
    // 5. A change in the order of one needs the same change in the other.
    for (std::size_t index = 0; index < BracketRow::BRACKETS; ++index)
      brackets.push_back({index,
                          core::Language::getstr("qv_ac_429") + arena::times(PRESTIGE[index]),
                          core::Language::getstr("qv_ac_812") + arena::times(CRYSTALS[index])});
    rows_.show(std::move(brackets));
  }

  ui::RowList<IconqvJiangshanruhua, BracketRow::Bracket> rows_{*this, "container", "", {.gap = 4}};
};

using namespace frame::steps;
const frame::Windows territoryRewardRows{[](frame::WindowTable& table) {
  table.reuse<QVJiangshanJiangliAlert>("qvjiangshanjianglialert").once(add).then(name, show);
}};

}  // namespace
}  // namespace territory
