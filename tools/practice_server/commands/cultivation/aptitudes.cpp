// Insight and pills: what raises the four aptitudes, and the base attributes with them.

#include <algorithm>
#include <array>
#include <numeric>

#include "practice_server/feature.h"

namespace practice::cultivation {
namespace {

constexpr int FRUIT = 21105;

using Four = std::array<int, 4>;

int totalOf(const Four& points) {
  return std::accumulate(points.begin(), points.end(), 0);
}

// "1,120,3,60", in any order. Refuses what is no such list.
Four readFour(const std::string& pairs) {
  const std::vector<int> numbers = numbersOf(pairs);
  // Four pairs at most, so with the cap on amounts below, a sum can't exceed 4,000,000 and fits an
  // int.
  require(numbers.size() % 2 == 0 && numbers.size() <= 8);
  Four points{};
  for (std::size_t at = 0; at < numbers.size(); at += 2) {
    const int number = numbers[at], amount = numbers[at + 1];
    require(number >= 1 && number <= 4 && amount >= 0 && amount <= 1'000'000);
    // A number that occurs twice adds up: "1,5,1,7" puts 12 on the first.
    points[number - 1] += amount;
  }
  return points;
}

// Writes all four numbers, zeros included, in a form that readFour accepts again.
std::string writeFour(const Four& points) {
  return joined(1, points[0], 2, points[1], 3, points[2], 4, points[3]);
}

// Every fruit that he has eaten is a point, placed or not.
Json fruitCounts(const Player& player) {
  const Json& role = player.role;
  return {{"currnum", totalOf(readFour(role.at("xfjd"))) + role.at("xf").get<int>()},
          {"max", 10 * role.at("level").get<int>()}};
}

// Pills with the same counter share one allowance: 20011 to 20014 can be taken 15 times together,
// not 15 times each.
struct Pill {
  const char* counter;  // the role's key for its uses
  int uses;             // how many he may take, before the VIP's bonus
  Four attributes;      // 统帅, 武力, 智力, 政治
};
const std::map<std::int64_t, Pill> PILLS{
    {20011, {"20011", 15, {0, 0, 1, 0}}}, {20012, {"20011", 15, {1, 0, 0, 0}}},
    {20013, {"20011", 15, {0, 1, 0, 0}}}, {20014, {"20011", 15, {0, 0, 0, 1}}},
    {20001, {"20001", 5, {5, 5, 5, 5}}},  {20002, {"20002", 5, {5, 5, 5, 5}}},
    {20003, {"20003", 5, {3, 3, 3, 3}}},  {20004, {"20004", 5, {3, 3, 3, 3}}}};

// `ids` names the aptitude that rises and the one that falls.
Four traded(const std::string& ids, int plus, int minus) {
  const std::vector<int> rows = numbersOf(ids);
  require(rows.size() == 2 && rows[0] != rows[1]);
  for (const int row : rows) require(row >= 1 && row <= 4);
  Four change{};
  change[rows[0] - 1] = plus;
  change[rows[1] - 1] = minus;
  return change;
}

// In the order 悟性, 机缘, 意志, 气运.
Four aptitudesOf(int pill, const std::string& ids) {
  if (pill == 20011) return {1, 0, 0, 0};
  if (pill == 20012) return {0, 1, 0, 0};
  if (pill == 20013) return {0, 0, 0, 1};
  if (pill == 20014) return {0, 0, 1, 0};
  if (pill == 20001) return traded(ids, 5, -2);
  if (pill == 20002) return traded(ids, 3, -1);
  // Only 20003 and 20004 get here, and for them the player's list is itself the change.
  const Four change = readFour(ids);
  // 20003 spreads 2 points freely, on one aptitude or two. 20004 must put all 3 on a single one,
  // so a split such as 2 and 1 is refused.
  require(pill == 20003 ? totalOf(change) == 2
                        : totalOf(change) == 3 && std::ranges::count(change, 3) == 1);
  return change;
}

}  // namespace

SHARE(aptitudes) {
  using enum Attribute;
  // The same index means a different aptitude in the two lists: placed points follow the order of
  // the base attributes, pill_aptitudes the order that aptitudesOf uses. Swapping the lists would
  // credit the wrong aptitude.
  constexpr Attribute OF_INSIGHT[] = {Chance, Fortune, Insight, Will};
  constexpr Attribute OF_PILLS[] = {Insight, Chance, Will, Fortune};
  const Four placed = readFour(player.role.at("xfjd"));
  const Json& mine = player.kept.at("cultivation");
  for (int at = 0; at < 4; ++at) {
    share.add(at + 1, placed[at] + mine.at("pill_attributes").at(at).get<int>());
    // Every full 50 points placed on a base attribute also give 1 aptitude: 120 points in the
    // first place add 120 to attribute 1 and 2 to Chance.
    share.add(OF_INSIGHT[at], placed[at] / 50);
    share.add(OF_PILLS[at], mine.at("pill_aptitudes").at(at).get<int>());
  }
}

COMMAND(xf_open) {
  Json reply = fruitCounts(call.player);
  reply.update({{"ids", call.player.role["xfjd"]}, {"xf", call.player.role["xf"]}});
  return reply;
}

COMMAND(xf_add) {
  Json& role = call.player.role;
  const Four added = readFour(call.text("ids"));
  // `xf` holds the points that are eaten but not yet placed, so no more than that can be placed.
  require(totalOf(added) > 0 && totalOf(added) <= role["xf"]);
  Four placed = readFour(role["xfjd"]);
  for (int at = 0; at < 4; ++at) placed[at] += added[at];
  add(role["xf"], -totalOf(added));
  role["xfjd"] = writeFour(placed);
  // `ids` echoes what was added just now, with repeated numbers summed, while `xfjd` is the new
  // total.
  return {{"ids", writeFour(added)}, {"xfjd", role["xfjd"]}, {"abt", abt(call.player)}};
}

COMMAND_CASE(use_item, fruit, call.number("itemid") == FRUIT) {
  const int count = call.numberIn("num", 1, 10);
  spend(call, {Good::item(FRUIT, count)});
  add(call.player.role["xf"], count);
  Json reply = fruitCounts(call.player);
  // Checked with the new fruits already counted: at level 30 the cap is 300, so with 295 eaten, 5
  // more pass and 6 don't.
  require(reply["currnum"] <= reply["max"]);
  reply["count"] = count;
  return reply;
}

COMMAND_CASE(use_item, pill, PILLS.contains(call.number("itemid"))) {
  const int id = call.number("itemid"), vip = call.player.role["vip"];
  const Pill& pill = PILLS.at(id);
  // Worked out before anything is spent, so a bad choice in `ids` costs no pill.
  const Four aptitudes = aptitudesOf(id, call.text("ids"));
  // The bonus starts at VIP 5 with 3 more uses and grows by 1 a level: pill 20001 can be taken 8
  // times at VIP 5.
  require(call.player.role[pill.counter] < pill.uses + (vip >= 5 ? vip - 2 : 0));
  spend(call, {Good::item(id)});

  add(call.player.role[pill.counter], 1);
  Json& mine = call.player.kept["cultivation"];
  for (int at = 0; at < 4; ++at) {
    add(mine["pill_aptitudes"][at], aptitudes[at]);
    add(mine["pill_attributes"][at], pill.attributes[at]);
  }
  return {{"itemid", id}, {"abt", abt(call.player)}};
}

}  // namespace practice::cultivation
