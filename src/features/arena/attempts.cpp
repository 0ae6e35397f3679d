/*
 * Ties a ladder to its two counters in the player's record, attempts bought and attempts used, and
 * to the event that announces a purchase. No count is kept here: bought() and used() return
 * references into the record, so what take() stores from a reply is what left(), line() and
 * price() read next.
 */
#include "features/arena/attempts.h"

#include <algorithm>

#include "actions/steps.h"
#include "core/language.h"
#include "ui/blocks/needs.h"

namespace arena {

std::int32_t& Attempts::bought() const {
  model::UserInfo& info = actions::info();
  if (ladder_ == PERSONAL) return info.gerenbuyc;
  return ladder_ == SAME_NATION ? info.menpaibuyc : info.zuduibuyc;
}

std::int32_t& Attempts::used() const {
  model::UserInfo& info = actions::info();
  if (ladder_ == PERSONAL) return info.gerendekc;
  return ladder_ == SAME_NATION ? info.menpaidekc : info.zuduidekc;
}

const core::ViewEvent<>& Attempts::purchased() const {
  if (ladder_ == PERSONAL) return UPDATE_JINGJI_NUM_TEXT1;
  return ladder_ == SAME_NATION ? UPDATE_JINGJI_NUM_TEXT2 : UPDATE_JINGJI_NUM_TEXT3;
}

std::int32_t Attempts::left() const {
  constexpr std::int64_t FREE_A_DAY = 5;
  // With 2 bought and 3 used, 5 + 2 - 3 leaves 4.
  return static_cast<std::int32_t>(FREE_A_DAY + bought() - used());
}

std::string Attempts::line() const {
  return core::Language::getstr(ladder_ == TEAM ? "qv_ac_426" : "qv_ac_433") + "：" +
         std::to_string(left());
}

void Attempts::take(const core::Fields& reply, std::string_view boughtKey,
                    std::string_view usedKey) const {
  actions::take(reply, boughtKey, bought());
  actions::take(reply, usedKey, used());
}

std::int32_t Attempts::price() const {
  constexpr std::int32_t needmoneylist[] = {10, 30, 50, 70, 100, 150, 200};
  // Indexed by the attempts already bought: 0 gives 10, 2 gives 50, and 6 or more stay at 200. The
  // clamp keeps the index inside the table.
  return needmoneylist[std::clamp(bought(), 0, 6)];
}

void Attempts::offerOneMore() const {
  if (ui::met({ui::gold(price())}))
    core::openWindow("qvjingjicishuwin", static_cast<std::int32_t>(ladder_));
}

}  // namespace arena
