/*
 * Teaches a general a stunt from a book in the player's bag. A tap on a book passes its catalogue
 * entry to choose, and learn checks the slots, the silver and the book before it sends the
 * command. When SHOW_GXZ_END arrives, refresh redraws the tallies, the price and the books, and
 * settles whether the choice still stands.
 */
#include <algorithm>

#include "actions/steps.h"
#include "features/generals/office/stunts.h"
#include "features/generals/rules.h"
#include "frame/window_table.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/titled_dialog.h"

namespace generals {
namespace {

// A book teaches a general its stunt. The server chooses the slot, and may overwrite one.
class QVWjTJLeanWin final : public ui::TitledDialog {
 public:
  QVWjTJLeanWin() : TitledDialog("Atitle_wjtjlean") { loadUIXml(); }

  void setData(const General& general) {
    general_ = general;
    // This has to come before refresh, which would otherwise keep a book chosen for the previous
    // general.
    chosen_ = nullptr;
    refresh();
  }

 private:
  void onInitUIComplete() override {
    books_.onRows(&BookCell::picked, [this](const Book& book) { choose(book->spdata); });
    onTap("btn_lean", [this] { learn(); });
    addListener(SHOW_GXZ_END, [this] { refresh(); });
  }

  void refresh() {
    tallies_.show(stuntsOf(*general_));
    write("text_cost", "x" + std::to_string(cost()));
    books_.show(stuntBooks());
    // What he has learnt is laid aside, but not the book that the player has chosen since.
    const bool useful = chosen_ && !knows(*chosen_) && actions::getMe().getPackCount(chosen_->id);
    choose(useful ? chosen_ : nullptr);
  }

  // The book's id less STUNT_BOOKS is its stunt: 70003 teaches stunt 3.
  bool knows(const model::ShopItemDataQV& book) const {
    return std::ranges::count(stuntsOf(*general_), core::toInteger(book.id) - STUNT_BOOKS,
                              &Stunt::id) > 0;
  }

  // Each stunt already held makes the next dearer: with two held the price is 150000 + 2 * 50000 =
  // 250000.
  std::int64_t cost() const {
    return 150000 + 50000 * std::ranges::count_if(stuntsOf(*general_),
                                                  [](const Stunt& stunt) { return stunt.id != 0; });
  }

  void choose(const model::ItemLib::Definition& book) {
    chosen_ = book;
    ui("image_book")->setVisible(book != nullptr);
    if (book) ui<display::Image>("image_book")->setTexture(ui::itemPicture(book.get()));
    write("text_book", book ? book->title : "");
  }

  void learn() {
    // The whole list is built before met looks at it, so the last check must itself allow for no
    // book being chosen. The command below reads chosen_ only after the third check has passed.
    if (ui::met({ui::need(std::ranges::any_of(stuntsOf(*general_), &Stunt::open), "qv_ac_602"),
                 ui::silver(static_cast<double>(cost()), "qv_ac_230"),
                 ui::need(chosen_ != nullptr, "qv_ac_603"),
                 ui::need(!chosen_ || !knows(*chosen_), "qv_ac_604")}))
      WjLeanTj(general_->severid, core::toInteger(chosen_->id));
  }

  StuntTallies tallies_{*this, "panel_stunts"};
  BookList books_{*this, "list", "wj_no_stunt_books", {.onWood = true}};
  General general_;
  // Null while no book is chosen.
  model::ItemLib::Definition chosen_;
};

using namespace frame::steps;
const frame::Windows stuntLearningRows{[](frame::WindowTable& table) {
  table.reuse<QVWjTJLeanWin>("qvwjleanwin").once(add).then(name, setGeneral, show);
}};

}  // namespace
}  // namespace generals
