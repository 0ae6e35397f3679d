/*
 * Trains a tactic with a book from the player's bag, for gold or silver. The book comes from
 * seclusionTab or from a tap in the list, both by way of setData, and stays in book_ while
 * showBook writes its prices and the tactic's progress. A tap on the button makes train check the
 * payment and send the command. The event UI_BGXL runs refresh, which reads the bag anew and then
 * updates the page.
 */
#include "features/generals/shared/seclusion_tab.h"

#include "actions/steps.h"
#include "core/language.h"
#include "features/bag/shared/bag_cell.h"
#include "features/generals/rules.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/tick_box.h"

namespace generals {
namespace {

class QVBiguanWin final : public ui::GameNewWindow {
 public:
  QVBiguanWin() { loadUIXml(); }

  void setData(const bag::Row& book) {
    // A null book leaves the present choice alone, so a tab made without one opens with nothing
    // chosen.
    if (!book) return;
    book_ = book->spdata;
    showBook();
  }

 private:
  // The order must match that of the buttons in payment_, since the choice is compared with these
  // values.
  enum Payment : std::size_t { GOLD, SILVER };  // the command's `t` is one more

  void onInitUIComplete() override {
    write("label_title", core::Language::getstr("qv_ac_877") + ":");
    write("label_level", core::Language::getstr("qv_ac_878") + ":");
    write("label_proficiency", core::Language::getstr("qv_ac_879") + ":");
    write("label_gain", core::Language::getstr("qv_ac_1256") + ":");
    setTexts({{"label_gold", "qv_xiaohao"},
              {"label_silver", "qv_xiaohao"},
              {"btn_train", "qv_ac_1257"}});
    payment_.chosen(SILVER);
    onTap("btn_train", [this] { train(); });
    books_.onRows(&bag::SmithyTile::picked, [this](const bag::Row& book) { setData(book); });
    addListener(UI_BGXL, [this] { refresh(); });
    refresh();
  }

  void refresh() {
    constexpr std::int32_t TACTIC_BOOK = 4;
    std::vector<bag::Row> books;
    for (const bag::Row& row : actions::getMe().packlib_new.list)
      if (row->status == 0 && !row->isHeroGear() && row->isOfKind(TACTIC_BOOK))
        books.push_back(row);
    // The list is filled before showBook runs, because the hint there depends on whether it has
    // rows.
    books_.show(std::move(books));
    showBook();
  }

  void showBook() {
    // Training may have used up the last copy. The choice is dropped before anything below reads
    // it, and the page returns to its hint.
    if (book_ && actions::getMe().getPackCount(book_->id) <= 0) book_ = nullptr;
    ui("image_book")->setVisible(book_ != nullptr);
    for (const char* label : {"label_title", "label_level", "label_proficiency", "label_gain"})
      ui(label)->setVisible(book_ != nullptr);
    const char* hint = books_.records().empty() ? "wj_where_books" : "qv_ac_347";
    write("text_no_book", book_ ? "" : core::Language::getstr(hint));
    if (book_) ui<display::Image>("image_book")->setTexture(ui::itemPicture(book_.get()));
    write("text_title", book_ ? book_->title : "");
    write("text_gain", book_ ? std::to_string(book_->number1) : "");
    write("text_silver", book_ ? std::to_string(book_->number2) : "");
    write("text_gold", book_ ? std::to_string(book_->number4) : "");

    const auto tactic = book_ ? learntTactic(*book_) : nullptr;
    // A tactic with SeverId 0 counts as known only if its curId is 0 as well; otherwise level and
    // proficiency stay blank.
    const bool known = tactic && (tactic->SeverId != 0 || tactic->curId == 0);
    write("text_level", known ? core::toText(tactic->level) : "");
    write("text_proficiency", known ? std::to_string(tactic->shuliandu) : "");
  }

  void train() {
    // Tested by itself, because the arguments of the next check already read book_.
    if (!ui::met({ui::need(book_ != nullptr, "qv_ac_347")})) return;
    const bool inGold = payment_.chosen() == GOLD;
    // Only the chosen payment is checked: for silver that is number2, and the command's first
    // argument is 2. The tactic must also have been learnt.
    if (ui::met({inGold ? ui::gold(book_->number4) : ui::silver(book_->number2),
                 ui::need(learntTactic(*book_) != nullptr, "qv_ac_348")}))
      ui_bgxl_net(inGold ? 1 : 2, book_->id);
  }

  ui::Backdrop chamber_{*this, "panel_scene", "seclusion", "jpg"};
  ui::TickChoice payment_{*this, {"btn_gold", "btn_silver"}};
  ui::RowList<bag::SmithyTile, bag::Row> books_{
      *this, "scalingWin", "wj_no_tactic_books", {.onWood = true}};
  // The book's definition rather than its row in the bag, so the choice outlasts a new list of
  // rows. Null means that none is chosen.
  model::ItemLib::Definition book_;
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> seclusionTab(model::PackItemLibQV::Row book) {
  auto tab = std::make_unique<QVBiguanWin>();
  tab->setData(book);
  return tab;
}

}  // namespace generals
