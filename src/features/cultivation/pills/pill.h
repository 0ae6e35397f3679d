#pragma once

#include <cstdint>

#include "model/user_info.h"

namespace cultivation {

// A pill that changes the aptitudes. Its dialogs and its command number them 悟性, 机缘, 意志,
// 气运.
struct Pill {
  enum Kind {
    Fixed,   // adds `plus` to the aptitude `row`; these four pills share one count of uses
    Random,  // adds `plus` to an aptitude that the client draws
    Spread,  // the player spreads `plus` points as he likes
    Traded,  // he chooses one aptitude for `plus` and another for `minus`
  };

  std::int32_t id;
  Kind kind;
  std::int32_t model::UserInfo::*used;
  std::int32_t model::UserInfo::*cap;
  const char* extra;  // what the pill gives besides
  int plus, minus = 0;
  int row = 0;  // the aptitude's number, from 1

  std::int64_t usesLeft() const;
};

const Pill* findPill(std::int32_t id);  // null for any other item

}  // namespace cultivation
