/*
 * Raises the level of a stunt that a general holds, using one of its books and some silver for
 * each step. The ticked box picks the slot, studyOf gives the price and the degree to reach, and
 * study checks the means and sends the command. A change of tick and the SHOW_GXZ_END event both
 * lead back to refresh, which reads the stunts afresh.
 */
#include <algorithm>

#include "features/generals/office/stunts.h"
#include "features/generals/rules.h"
#include "frame/window_table.h"
#include "ui/blocks/fill_bar.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/tick_box.h"
#include "ui/blocks/titled_dialog.h"

namespace generals {
namespace {

struct Study {
  std::int32_t silver;  // what one book costs
  std::int32_t degree;  // the degree that fills the level
};

// Nothing for no stunt, and at the top level.
Study studyOf(const Stunt& stunt) {
  constexpr Study LEVELS[] = {{4000, 30},   {8000, 60},   {12000, 90},   {22000, 150},
                              {44000, 270}, {66000, 360}, {128000, 480}, {200000, 600}};
  if (stunt.id == 0 || stunt.level >= TOP_STUNT_LEVEL) return {};
  // Level 1 takes the first row and level 8 the last, {200000, 600}. A level below 1 is treated as
  // 1, which keeps the index from going negative.
  return LEVELS[std::max(stunt.level, 1) - 1];
}

// Books of a stunt that the general holds raise its level.
class QVWjTJLeveUpWin final : public ui::TitledDialog {
 public:
  QVWjTJLeveUpWin() : TitledDialog("Atitle_wjtjleveup") { loadUIXml(); }

  void setData(const General& general) {
    general_ = general;
    refresh();
  }

 private:
  void onInitUIComplete() override {
    onTap("btn_leveup", [this] { study(); });
    addListener(slot_.changed, [this] { refresh(); });
    addListener(SHOW_GXZ_END, [this] { refresh(); });
  }

  // With no box ticked this is a stunt with id 0, which the callers handle like an empty slot.
  Stunt ticked() const { return slot_.chosen() ? stuntsOf(*general_)[*slot_.chosen()] : Stunt{}; }

  void refresh() {
    const Stunts stunts = stuntsOf(*general_);
    tallies_.show(stunts);
    for (std::size_t slot = 0; slot < stunts.size(); ++slot)
      ui("btn_choise" + std::to_string(slot + 1))->setVisible(stunts[slot].id != 0);

    const Stunt stunt = ticked();
    const Study next = studyOf(stunt);
    if (stunt.level >= TOP_STUNT_LEVEL)
      degree_.showComplete();
    else
      degree_.show(stunt.degree, next.degree);
    write("text_cost", "x" + std::to_string(next.silver));
    // The degree is zero for no stunt and at the top level, so the button shows only where there
    // is a level to fill.
    ui("btn_leveup")->setVisible(next.degree > 0);
    ui<ui::BrelNewButton>("btn_leveup")
        ->actsOn(std::to_string(stunt.id) + " " + std::to_string(next.silver));
    // With nothing ticked the id is 0, and the list shows the books of every stunt.
    books_.show(stuntBooks(stunt.id));
  }

  void study() {
    const Stunt stunt = ticked();
    // For no stunt or a full one the silver asked is 0, so it falls to the later checks to refuse.
    if (ui::met({ui::silver(studyOf(stunt).silver, "qv_ac_230"),
                 ui::need(stunt.id != 0, "qv_ac_605"),
                 ui::items(STUNT_BOOKS + stunt.id, 1, "qv_ac_93"),
                 ui::need(stunt.level < TOP_STUNT_LEVEL, "qv_ac_606")}))
      WjLeveUpTj(general_->severid, stunt.id);
  }

  StuntTallies tallies_{*this, "panel_stunts"};
  // The order matters: the position of the ticked box is used as the index of the slot.
  ui::TickChoice slot_{
      *this,
      {"btn_choise1", "btn_choise2", "btn_choise3", "btn_choise4", "btn_choise5", "btn_choise6"}};
  ui::FillBar degree_{*this, "image_degree", "text_degree"};
  BookList books_{*this, "list", "wj_no_stunt_books", {.onWood = true}};
  General general_;
};

using namespace frame::steps;
const frame::Windows stuntLevelRows{[](frame::WindowTable& table) {
  table.reuse<QVWjTJLeveUpWin>("qvwjleveupwin").once(add).then(name, setGeneral, show);
}};

}  // namespace
}  // namespace generals
