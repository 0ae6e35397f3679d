#include <utility>

#include "features/bag/shared/bag_cell.h"
#include "features/equipment/shared/gear_rows.h"
#include "features/equipment/shared/pieces.h"
#include "features/smithy/tabs.h"
#include "frame/window_table.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"

namespace smithy {
namespace {

// Lists the spare gear, of which the player ticks as many pieces as the table has room for.
class QVRonglianXuanZBWindow final : public ui::TitledDialog {
 public:
  QVRonglianXuanZBWindow() : TitledDialog("Atitle_zbxuanze", "close_img") { loadUIXml(); }

  void setData(std::int32_t emptySlots) {
    limit_ = emptySlots;
    takeChosen();
    std::vector<Row> pieces = bagRowsWhere(equipment::isForSale);
    std::erase_if(pieces, [](const Row& piece) { return piece->is_xuanzhong; });
    ui("panel_empty")->setVisible(pieces.empty());
    list_->fill(std::move(pieces), equipment::Ticks::Several, {30, 4});
    tellRoom();
  }

 private:
  using List = ui::ScrollContainerTarvo<equipment::QVWearItemWin>;

  void onInitUIComplete() override {
    setTexts({{"btn_queren", "qv_ac_138"}, {"text_empty", "smelt_no_spare_gear"}});
    ui::BrelPanel& panel = *ui<ui::BrelPanel>("bg_zbinfo");
    list_ = &panel.add<List>(panel.area().width, panel.area().height - 20);
    list_->setY(10);

    onTap("btn_queren", [this] {
      core::send(QUE_REN_ZB_RL, takeChosen());
      hide();
    });
    addListener(equipment::XUANZHONG_ZB_RL, [this](const Row& piece) {
      chosen_.push_back(piece);
      tellRoom();
    });
    addListener(equipment::QUDIAO_ZB_RL, [this](const Row& piece) {
      std::erase_if(chosen_, [&](const Row& each) { return each->id == piece->id; });
      tellRoom();
    });
  }

  void remove_stage_handler() override { takeChosen(); }

  void tellRoom() {
    core::send(std::ssize(chosen_) < limit_ ? equipment::CAN_SAVE_GOON : equipment::NO_SAVE_GOON);
    write("text_count", std::to_string(chosen_.size()) + "/" + std::to_string(limit_));
  }

  // The pieces lose their marks here, and the tab marks again those that reach the table. A mark
  // that stayed would keep its piece out of this list.
  std::vector<Row> takeChosen() {
    for (const Row& piece : chosen_) piece->is_xuanzhong = false;
    return std::exchange(chosen_, {});
  }

  List* list_ = nullptr;
  std::vector<Row> chosen_;  // the rows in the order of their ticks
  std::int32_t limit_ = 0;
};

// A book on the picker's paper: four stand in a row.
struct BookTile final : bag::SmithyTile {
  BookTile() : SmithyTile(bag::CellStyle::Described, 215, 240) {
    cell_.moveTo(22, 16);
    cell_.text_info.setColour(0x663300);
    cell_.text_info.setY(180);
    cell_.Info_text.setVisible(false);
  }
};

// Lists the books of which a lost book may be made.
class QVronglianLingwuWin final : public ui::TitledDialog {
 public:
  QVronglianLingwuWin() : TitledDialog("Atitle_xuanzecailiao") { loadUIXml(); }

 private:
  static bool isBook(const model::PackItemDataQV& row) {
    constexpr std::int32_t TACTIC_BOOK = 4, LOST_BOOK = 29;
    return row.isOfKind(TACTIC_BOOK) || row.isOfKind(LOST_BOOK);
  }

  void onInitUIComplete() override {
    books_.onRows<BookTile::Picked>(&BookTile::picked, [this](const Row& book) {
      core::send(GET_SELECT_ITEM_LINGWU, book);
      hide();
    });
    books_.show(bagRowsWhere(isBook));
  }

  ui::RowList<BookTile, Row> books_{*this, "panel_itembg", "lost_book_no_books"};
};

using namespace frame::steps;
const frame::Windows choiceRows{[](frame::WindowTable& table) {
  table.reuse<QVRonglianXuanZBWindow>("qvronglianxuanzb").once(add).then(name, setData, show);
  table.reuse<QVronglianLingwuWin>("qvlingwu").once(add).then(name);
}};

}  // namespace
}  // namespace smithy
