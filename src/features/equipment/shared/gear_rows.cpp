/*
 * Fills the rows of two gear lists: one lets the player tick pieces, the other replaces a worn
 * piece with the row's own. A row is given its piece by setScrollData, which draws it and returns
 * the height that the row takes up. Ticks are stored in the piece, not in the row, so they outlast
 * the row's change to another piece; rows keep in step through events.
 */
#include "features/equipment/shared/gear_rows.h"

#include "actions/steps.h"
#include "core/language.h"
#include "features/equipment/shared/pieces.h"
#include "features/generals/commands.h"
#include "ui/blocks/confirm.h"

namespace equipment {
namespace {

using core::Language;

constexpr double ROW_MARGIN = 30;
constexpr int ROW_FOOT = 34;  // the space below the detail, with the gap to the next row
constexpr std::int32_t GEM_MOVE_LEVEL = 15;  // from this level on, a replacement may move the gems

ui::GearDetail& addRowDetail(ui::Window& row, ui::GearLook look) {
  // Form and inRow are set here whatever the caller passed, so callers give only what differs
  // between the rows.
  look.form = ui::GearForm::Row;
  look.inRow = true;
  ui::BrelPanel& paper = *row.ui<ui::BrelPanel>("panel_8");
  auto& detail = paper.add<ui::GearDetail>(paper.area().width - 2 * ROW_MARGIN, std::move(look));
  detail.moveTo(ROW_MARGIN, ROW_MARGIN);
  return detail;
}

// Returns the row's height.
int showInRow(ui::Window& row, ui::GearDetail& detail, const Piece& piece) {
  constexpr double GAP = 8;
  detail.show(piece);
  // The detail starts at 30, so a content height of 300 makes the row 364 high. The paper gets
  // 356, which leaves the gap of 8 to the next row.
  const int height = static_cast<int>(detail.y() + detail.contentHeight()) + ROW_FOOT;
  ui::BrelPanel& paper = *row.ui<ui::BrelPanel>("panel_8");
  paper.setHeight(height - GAP);
  paper.refurbishSize();
  return height;
}

}  // namespace

QVWearItemWin::QVWearItemWin() {
  loadUIXml();
}

void QVWearItemWin::onInitUIComplete() {
  detail_ = &addRowDetail(*this, {.glowsAlone = true, .corner = 110});
  for (const char* box : {"btn_chuan", "btn_chuan1"})
    onTap(box, [this] { mode_ == Ticks::One ? pickAlone() : toggle(); });
  addListener(XUANZHONG_ZB, [this](const Piece& picked) {
    // The row that was picked hears its own event, too, and has to keep its tick.
    if (!piece_ || !picked || picked->id == piece_->id) return;
    piece_->is_xuanzhong = false;
    showTick();
  });
  addListener(NO_SAVE_GOON, [this] { mayTick_ = false; });
  addListener(CAN_SAVE_GOON, [this] { mayTick_ = true; });
}

int QVWearItemWin::setScrollData(const Piece& piece, const Ticks& mode) {
  piece_ = piece;
  mode_ = mode;
  showTick();
  return showInRow(*this, *detail_, piece);
}

void QVWearItemWin::pickAlone() {
  // Pieces that have scrolled out of view have no row that would hear the event.
  if (auto* list = dynamic_cast<ui::ScrollContainerTarvo<QVWearItemWin>*>(scrollContainer()))
    for (const Piece& each : list->datalist) each->is_xuanzhong = false;
  piece_->is_xuanzhong = true;
  showTick();
  // Sends a copy of the pointer, so that the event still names this piece if a listener gives the
  // row another one.
  core::send(XUANZHONG_ZB, Piece(piece_));
}

void QVWearItemWin::toggle() {
  // While ticking is barred, a ticked piece can still be unticked.
  if (!piece_->is_xuanzhong && !mayTick_) return;
  piece_->is_xuanzhong = !piece_->is_xuanzhong;
  showTick();
  core::send(piece_->is_xuanzhong ? XUANZHONG_ZB_RL : QUDIAO_ZB_RL, Piece(piece_));
}

void QVWearItemWin::showTick() {
  ui("btn_chuan")->setVisible(!piece_->is_xuanzhong);
  ui("btn_chuan1")->setVisible(piece_->is_xuanzhong);
}

QVWearItemWinHas::QVWearItemWinHas() {
  loadUIXml();
}

void QVWearItemWinHas::onInitUIComplete() {
  detail_ = &addRowDetail(*this, {.glowsAlone = true, .gemJoint = "\t\t", .corner = 186});
  setTexts({{"btn_tihuan", "qv_ac_598"}});
  onTap("btn_tihuan", [this] { replace(); });
}

int QVWearItemWinHas::setScrollData(const Piece& piece, const Replaced& replaced) {
  piece_ = piece;
  replaced_ = replaced;
  return showInRow(*this, *detail_, piece);
}

// The question holds copies of the ids: this row may show another piece before it is answered.
void QVWearItemWinHas::replace() const {
  const std::int32_t oldid = replaced_.oldid, newid = piece_->id;
  const std::int32_t position = piece_->spdata->position;
  // A general's gear has its own command, which goes by the general and the position; the old
  // piece's id isn't needed.
  if (piece_->spdata->isGeneralsGear())
    return generals::ui_wj_zb_wear(newid, position, replaced_.mainid);

  const Piece worn = actions::getMe().packlib_new.getItembyphpid(oldid);
  if (actions::info().level < GEM_MOVE_LEVEL || !worn || !holdsGems(*worn))
    return ui_zb_replace(oldid, newid, position);
  // Both answers replace the piece: the first moves the gems into the new one, and cancel sends
  // them to the bag. The handlers use local copies alone, so they don't depend on this row.
  ui::confirm({.titleKey = "qv_ac_236",
               .text = Language::getstr("qv_ac_237") + "\n" + Language::getstr("qv_ac_238"),
               .okKey = "qv_ac_239",
               .cancelKey = "qv_ac_240",
               .send = [=] { ui_zb_replace2(oldid, newid, position); },
               .cancel = [=] { ui_zb_replace(oldid, newid, position); }});
}

}  // namespace equipment
