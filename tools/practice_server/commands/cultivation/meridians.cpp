// The four meridians, and the dantian that holds the true qi.

#include <algorithm>
#include <array>

#include "practice_server/feature.h"

namespace practice::cultivation {
namespace {

constexpr int TOP_GRADE = 20, FIRST_TIER = 4;

// The row of a grade holds the price and the chance of the step up from it, and in `percent` the
// bonus that the grade itself gives.
struct Grade {
  int item, gold, chance, coin, percent;
};
const Table<Grade> GRADES({"Game_jingmai_upxml"}, [](const TableRow& row) {
  return Grade{row.number(2), row.number(3), row.number(4), row.number(7), row.number(8)};
});

// The common bonus, from the first tier on.
constexpr int TIER_POINTS[] = {15,  25,  50,  80,  115, 155, 200, 250, 305,
                               365, 430, 500, 575, 655, 740, 830, 925};
// Like TIER_POINTS, one value for each grade from FIRST_TIER to TOP_GRADE, 17 in all. Raising
// TOP_GRADE means extending both, or the lookup runs past their end.
constexpr int TIER_PERCENTS[] = {4, 5, 6, 8, 10, 12, 14, 17, 20, 23, 26, 30, 34, 38, 42, 46, 50};

// One of the four groups of numbers in a role's `jingmai`.
struct Meridian {
  int number;
  int grade, level, exp, maxexp;

  // Returns a copy, so changes are lost without store. Meridian 3 starts at index 8 of the list.
  static Meridian of(const Player& player, int number) {
    const std::vector<int> all = numbersOf(player.role.at("jingmai"));
    const int at = 4 * (number - 1);
    return {number, all.at(at), all.at(at + 1), all.at(at + 2), all.at(at + 3)};
  }

  // Reads the list afresh and replaces only its own four numbers, which keeps the other three
  // meridians as they are.
  void store(Player& player) const {
    std::vector<int> all = numbersOf(player.role.at("jingmai"));
    std::ranges::copy(std::array{grade, level, exp, maxexp}, all.begin() + 4 * (number - 1));
    player.role["jingmai"] = listOf(all);
  }
};

}  // namespace

SHARE(meridians) {
  // Ends up as the lowest of the four grades, so a single meridian left behind holds back the
  // common bonus.
  int tier = TOP_GRADE;
  for (int number = 1; number <= 4; ++number) {  // the number is also the id of its attribute
    const Meridian meridian = Meridian::of(player, number);
    // Multiplied before it's divided, to lose no fraction early: level 20 with 15 percent gives 20
    // * 5 * 115 / 100 = 115.
    share.add(number, meridian.level * 5 * (100 + GRADES.at(meridian.grade).percent) / 100);
    tier = std::min(tier, meridian.grade);
  }
  if (tier < FIRST_TIER) return;
  share.add(Attribute::Wits, TIER_POINTS[tier - FIRST_TIER]);
  share.add(Attribute::Politics, TIER_POINTS[tier - FIRST_TIER]);
  share.addPercent(Attribute::Life, TIER_PERCENTS[tier - FIRST_TIER]);
}

COMMAND(s_meridian_uplv) {
  Meridian meridian = Meridian::of(call.player, call.numberIn("t", 1, 4));
  // No more than what the level still lacks, so a call raises one level at most and no surplus has
  // to be carried over.
  const int qi = call.numberIn("xhzq", 1, meridian.maxexp - meridian.exp);
  require(meridian.level < call.player.role["level"]);
  spend(call, {Good::of("zhenq", qi), Good::coin(10 * qi)});

  Json reply{{"type", meridian.number}, {"needzq", qi}, {"needcoin", 10 * qi}};
  meridian.exp += qi;
  if (meridian.exp == meridian.maxexp) {
    ++meridian.level;
    meridian.exp = 0;
    // The next level costs more: on reaching level 7 the bar becomes 800.
    reply["maxexp"] = meridian.maxexp = 100 * (meridian.level + 1);
  }
  meridian.store(call.player);
  reply["abt"] = abt(call.player);
  return reply;
}

COMMAND(s_meridian_advanced) {
  Meridian meridian = Meridian::of(call.player, call.numberIn("t", 1, 4));
  require(meridian.grade < TOP_GRADE);
  const Grade& grade = GRADES.at(meridian.grade);
  const Good medicine =
      call.number("isuse") == 1 ? Good::money(grade.gold) : Good::item(grade.item);
  // Paid before the roll and whatever its outcome; on a failure the reply simply repeats the old
  // `pinjie`.
  Json reply = spend(call, {Good::coin(grade.coin), medicine}).asCosts();

  if (call.world.chance.happens(grade.chance)) ++meridian.grade;
  meridian.store(call.player);
  reply.update({{"type", meridian.number}, {"pinjie", meridian.grade}, {"abt", abt(call.player)}});
  return reply;
}

COMMAND(s_meridian_dantian) {
  constexpr int STEP = 20'000, LAST_BUT_ONE = 180'000, HIGHEST = 300'000;
  const int cap = call.player.role["zqmax"];
  require(cap < HIGHEST);
  // The price grows by 50 gold with each step already taken: a cap of 40,000 costs 100 + 2 * 50 =
  // 200.
  Json reply = spend(call, {Good::money(100 + cap / STEP * 50)}).asCosts();
  // Steps are 20,000 up to 180,000, and from there a single one leads to 300,000.
  reply["maxzq"] = call.player.role["zqmax"] = cap >= LAST_BUT_ONE ? HIGHEST : cap + STEP;
  return reply;
}

}  // namespace practice::cultivation
