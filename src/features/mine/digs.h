#pragma once

// What the tiles and the slot window both need to know of a dig.

#include <algorithm>

#include "actions/steps.h"
#include "core/snsdata.h"

namespace mine {

inline constexpr double LONGEST_DIG = 14400;  // the most seconds, however much time the digger has
inline constexpr std::int32_t FIRST_LEVEL = 40, LEVEL_STEP = 5;

// The stage that must be open for the first level; each further level needs two stages more.
inline constexpr std::int32_t FIRST_STAGE = 19, STAGES_A_LEVEL = 2;

inline bool isOwn(const core::Fields& record) {
  return record.has("sid") && record.text("sid") == actions::info().sid;
}

// Reads the player's fields, which also know of the hours that he has bought since the dig began.
inline double ownSecondsLeft() {
  const model::UserInfo& digger = actions::info();
  return digger.wakuangCurHas - std::max(0.0, digger.wakuangHas - LONGEST_DIG);
}

inline double recordedSecondsLeft(const core::Fields& record) {
  return std::min(LONGEST_DIG, record.real("w_time_curr")) -
         (core::snsdata::getInstance().ServerTime - record.real("w_time"));
}

// The closed level whose bosses can be fought.
inline std::int32_t nextLevel() {
  return actions::info().kuangIsOpenNum + LEVEL_STEP;
}

}  // namespace mine
