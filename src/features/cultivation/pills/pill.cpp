/*
 * Keeps the table of pills that change the aptitudes and finds them by item id; the counts of uses
 * stay in the player's record.
 */
#include "features/cultivation/pills/pill.h"

#include "actions/steps.h"

namespace cultivation {
namespace {

using Info = model::UserInfo;

// The last number is the aptitude, and it doesn't follow the ids: 20013 raises the fourth, 20014
// the third.
constexpr Pill PILLS[] = {
    {20011, Pill::Fixed, &Info::dan_zizhi, &Info::dan_zizhi_max, "智力+1", 1, 0, 1},
    {20012, Pill::Fixed, &Info::dan_zizhi, &Info::dan_zizhi_max, "统帅+1", 1, 0, 2},
    {20013, Pill::Fixed, &Info::dan_zizhi, &Info::dan_zizhi_max, "武力+1", 1, 0, 4},
    {20014, Pill::Fixed, &Info::dan_zizhi, &Info::dan_zizhi_max, "政治+1", 1, 0, 3},
    {20001, Pill::Traded, &Info::dan_yijin, &Info::dan_yijin_max, "四种属性+5", 5, -2},
    {20002, Pill::Traded, &Info::dan_huangu, &Info::dan_huangu_max, "四种属性+5", 3, -1},
    {20003, Pill::Spread, &Info::dan_dabuwan, &Info::dan_dabuwan_max, "四种属性+3", 2},
    {20004, Pill::Random, &Info::dan_huntianwan, &Info::dan_huntianwan_max, "四种属性+3", 3},
};

}  // namespace

std::int64_t Pill::usesLeft() const {
  // Widened before the subtraction, so it can't overflow. The result is negative if more were used
  // than the cap allows.
  return std::int64_t(actions::info().*cap) - actions::info().*used;
}

const Pill* findPill(std::int32_t id) {
  for (const Pill& pill : PILLS)
    if (pill.id == id) return &pill;
  return nullptr;
}

}  // namespace cultivation
