#pragma once

#include <cstdint>
#include <string>

#include "core/language.h"

namespace challenge {

inline constexpr std::int32_t DIFFICULTIES = 5;

// The word for a difficulty from 1 to 5; empty for any other.
inline std::string difficultyWord(std::int32_t difficulty) {
  constexpr const char* KEYS[DIFFICULTIES] = {"qv_ac_488", "qv_ac_489", "qv_ac_490", "qv_ac_491",
                                              "qv_ac_492"};
  if (difficulty < 1 || difficulty > DIFFICULTIES) return "";
  return core::Language::getstr(KEYS[difficulty - 1]);
}

}  // namespace challenge
