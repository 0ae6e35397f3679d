/*
 * Draws one position from its occupier, if any, and the chosen filter. Changes of either, and the
 * end of the stay, lead to refresh, which redraws the whole slot from the stored state.
 */
#include "features/nation/stronghold/slot.h"

#include "actions/steps.h"
#include "features/nation/stronghold/rules.h"
#include "ui/blocks/face_button.h"

namespace nation::stronghold {

void QVTyZLitemWin::onInitUIComplete() {
  setTexts({{"text_label", "qv_ac_808"}, {"btn_attack", "qv_ac_863"}});
  onTap("btn_attack", [this] {
    // Sends a copy, so a listener that clears this slot doesn't destroy the record it is reading.
    if (occupier_) core::send(ONATACKFN, core::Fields(*occupier_));
  });
  addListener(stay_.ended, [this] { setData(std::nullopt); });
  refresh();
}

void QVTyZLitemWin::setData(std::optional<core::Fields> occupier) {
  constexpr double STAY = 14400;  // an occupier shows for four hours
  // No occupier gives -1 and so takes the same path as a stay that has run out.
  const double left = occupier ? secondsLeft(STAY, occupier->real("addtime")) : -1;
  if (left >= 0) {
    occupier_ = std::move(occupier);
    stay_.start(left, ui::Countdown::AtZero::Ends);
  } else {
    occupier_.reset();
    stay_.stop();
  }
  refresh();
}

void QVTyZLitemWin::setVisDis(Filter filter) {
  filter_ = filter;
  refresh();
}

void QVTyZLitemWin::refresh() {
  const bool friendly = occupier_ && occupier_->integer("zheny") == actions::info().zhenying;
  // A friend is left out only by Enemies, an enemy only by OwnNation; All leaves out neither.
  const bool shown = occupier_ && filter_ != (friendly ? Filter::Enemies : Filter::OwnNation);
  ui("empty")->setVisible(!shown);
  ui("occupied")->setVisible(shown);
  if (!shown) return;
  ui<display::Image>("camp")->setTexture(ui::picture(friendly ? "ty_camp_own" : "ty_camp_enemy"));
  ui<display::Image>("face")->setTexture(ui::picture(ui::faceName(occupier_->integer("headurl"))));
  write("text_name", occupier_->text("username"));
  write("text_power", occupier_->text("zdl"));
  ui("own_mark")->setVisible(friendly);
  ui("btn_attack")->setVisible(!friendly);
}

}  // namespace nation::stronghold
