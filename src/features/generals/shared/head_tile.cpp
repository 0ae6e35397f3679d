/*
 * Draws one place in a row of heads, and passes the frame between tiles by events, so that no tile
 * needs to know its neighbours. A tap in the roster's row, or setChoise, sends an event that the
 * tiles themselves hear; those of the same mode with another general then drop their frames. For
 * an inheritance the tap's own event goes to outside listeners alone, and the tiles yield only to
 * the one from setChoise.
 */
#include "features/generals/shared/head_tile.h"

#include "actions/steps.h"
#include "core/language.h"
#include "features/generals/shared/looks.h"
#include "ui/blocks/single_line.h"

namespace generals {

QVWJHeadItemWin::QVWJHeadItemWin()
    : frame_(add<display::Image>(ui::picture("cn_newui1", "wujiang_select"))) {
  frame_.resize(SIDE, SIDE);
  frame_.setVisible(false);
  // The frame is added after face_ and lies over it, so it must let taps through to the face.
  frame_.setTouchable(false);
  onTap(face_, [this] { tap(); });
  addListener(CHANG_SELCET_WJ, [this](const General& chosen) { yieldTo(chosen, TileMode::wjwin); });
  addListener(CHANG_SELCET_WJ_SS,
              [this](const General& chosen, TileMode row) { yieldTo(chosen, row); });
}

void QVWJHeadItemWin::setData(std::int32_t slot, General general, TileMode mode, std::int32_t list,
                              bool selectable) {
  wjData = std::move(general);
  mode_ = mode;
  selectable_ = selectable;
  setName(wjData ? "general_" + std::to_string(wjData->severid) : "place_" + std::to_string(slot));
  frame_.setVisible(false);
  face_.clear();
  // If wjopos allows 2 places, an empty slot 2 shows the blank picture and slot 3 the lock.
  if (!wjData && mode == TileMode::wjwin && slot > actions::info().wjopos[list == 0 ? 0 : 1])
    showLock(slot);
  else
    face_.add<display::Image>(wjData ? headOf(*wjData) : ui::picture("wujiangkong"))
        .resize(SIDE, SIDE);
}

void QVWJHeadItemWin::showLock(std::int32_t slot) {
  constexpr double LOCK = 186;
  constexpr std::int32_t OPENS_AT[] = {1, 20, 40};
  auto& lock = face_.add<display::Image>(ui::picture("wujiangLock"));
  lock.resize(LOCK, LOCK);
  lock.moveTo((SIDE - LOCK) / 2, (SIDE - LOCK) / 2);
  // The table reaches slot 3: slot 2 tells 20, while a slot 4 would have the lock without a text.
  if (slot < 1 || slot > std::ssize(OPENS_AT)) return;
  ui::addSingleLine(face_, {9, 93, SIDE - 18, 56}, 50, 0xFF0000,
                    core::Language::getstr("wj_seat_opens", {{"num", OPENS_AT[slot - 1]}}))
      .outColor(0x000000);
}

void QVWJHeadItemWin::setChoise(bool chosen) {
  frame_.setVisible(chosen && selectable_);
  // This goes out even if the tile isn't selectable and so shows no frame itself.
  if (chosen) core::send(CHANG_SELCET_WJ_SS, General(wjData), mode_);
}

void QVWJHeadItemWin::yieldTo(const General& chosen, TileMode row) {
  if (row != mode_ || mode_ == TileMode::cjwj || !wjData || !chosen) return;
  // A tile hears its own event too; the equal server id lets it keep its frame.
  if (chosen->severid != wjData->severid) frame_.setVisible(false);
}

// The event goes out with a copy of the general, because its listener may fill this tile anew.
void QVWJHeadItemWin::tap() {
  if (mode_ == TileMode::cjwj && framed())
    return core::alertWindowQV(core::Language::getstr("qv_ac_320"));
  const General general = wjData;
  if (!general) return;
  const TileMode mode = mode_;
  core::send(mode == TileMode::wjwin        ? CHANG_SELCET_WJ
             : mode == TileMode::chuancheng ? CHANG_SELCET_CHUANCHENG_WJ
                                            : CHANG_SELCET_CJ_WJ,
             general);
  // If a listener has put another general here, the frame would mark the wrong one.
  if (wjData == general) frame_.setVisible(true);
  if (mode == TileMode::cjwj) core::send(core::SHOW_BUSY);
}

}  // namespace generals
