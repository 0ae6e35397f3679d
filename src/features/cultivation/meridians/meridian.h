#pragma once

#include <array>
#include <cstdint>

#include "core/convert.h"
#include "model/user_info.h"

namespace cultivation {

inline constexpr int TOP_GRADE = 20;
inline constexpr int GAIN_PER_LEVEL = 5;  // points of its attribute, before the grade's bonus

// One of the four meridians: its words, and where a player's record keeps its numbers.
struct Meridian {
  using Field = double model::UserInfo::*;

  const char *nameKey, *attributeKey, *namePicture;
  Field level, exp, maxexp, grade;

  std::int32_t gradeOf(const model::UserInfo& player) const {
    return core::toInteger(player.*grade);
  }
};

inline constexpr std::array<Meridian, 4> MERIDIANS = [] {
  using Info = model::UserInfo;
  return std::array<Meridian, 4>{{
      {"qv_ac_440", "qv_ac_441", "tonghun", &Info::jingmai_1, &Info::jingmai_1_exp,
       &Info::jingmai_1_maxexp, &Info::jingmai_1_pinjie},
      {"qv_ac_442", "qv_ac_443", "wuhun", &Info::jingmai_2, &Info::jingmai_2_exp,
       &Info::jingmai_2_maxexp, &Info::jingmai_2_pinjie},
      {"qv_ac_444", "qv_ac_445", "zhihun", &Info::jingmai_3, &Info::jingmai_3_exp,
       &Info::jingmai_3_maxexp, &Info::jingmai_3_pinjie},
      {"qv_ac_446", "qv_ac_447", "zhenghun", &Info::jingmai_4, &Info::jingmai_4_exp,
       &Info::jingmai_4_maxexp, &Info::jingmai_4_pinjie},
  }};
}();

// By the number from 1 that commands and replies use; null for any other.
inline const Meridian* findMeridian(std::int32_t number) {
  return number >= 1 && number <= std::ssize(MERIDIANS) ? &MERIDIANS[number - 1] : nullptr;
}

}  // namespace cultivation
