// The eight gates of the residence's cultivation hall, and the stage that they reach together.
#include <algorithm>
#include <array>

#include "practice_server/feature.h"

namespace practice::gates {
namespace {

// A gate's index is the command's `t` and, plus one, its column in the table. Its name is the
// prefix of its fields, as in "openlv" and "open_abt".
constexpr std::array<const char*, 8> GATES{"open", "hugh", "living",    "injury",
                                           "du",   "view", "surprised", "die"};
// With the lowest gate at level 27, the stage is 2 and the bonus 4 percent.
constexpr int LEVELS_A_STAGE = 10, PERCENT_A_STAGE = 2;

struct Level {
  std::string cost;
  std::array<std::string, GATES.size()> gains{};  // "attribute,amount"
};
const Table<Level> LEVELS({"Game_sausantongxml"}, [](const TableRow& row) {
  Level level{row.text(0)};
  for (int gate = 0; gate < std::ssize(GATES); ++gate) level.gains[gate] = row.text(gate + 1);
  return level;
});

// The members for the stage that the lowest gate has reached.
Json stageOf(const Json& hall) {
  int lowest = LEVELS.size();
  for (const std::string gate : GATES) lowest = std::min<int>(lowest, hall.at(gate + "lv"));
  const int stage = lowest / LEVELS_A_STAGE, percent = stage * PERCENT_A_STAGE;
  return {{"stagelv", stage},
          {"stage_abt", joined(static_cast<int>(Attribute::LifePercent), percent,
                               static_cast<int>(Attribute::AttackPercent), percent)}};
}

}  // namespace

COMMAND(z_sst_uplv) {
  const int index = call.numberIn("t", 0, GATES.size() - 1);
  const std::string gate = GATES[index];
  Json& hall = call.player.role.at("sansauto").at(0);
  // The level to be reached, which is also the table's key. The role's own level must be at least
  // as high.
  const int level = hall.at(gate + "lv").get<int>() + 1;
  require(call.player.role.at("level") >= level, 3);
  const Level& next = LEVELS.need(level, 3);
  Json reply = spend(call, readGoods(next.cost), 2).asCosts("needitem");

  const std::vector<int> gain = numbersOf(next.gains[index]);
  const std::vector<int> before = numbersOf(hall.at(gate + "_abt"));
  // The stored text holds the running total: "3,40" and a gain of "3,15" make "3,55". Before the
  // first gain there is no old amount, and 0 is used.
  Json changes{
      {gate + "lv", level},
      {gate + "_abt", joined(gain.at(0), gain.at(1) + (before.empty() ? 0 : before.at(1)))}};
  hall.update(changes);
  // Compared after the new level is in the hall, because stageOf reads the levels from there. The
  // stage's members join the reply only when the stage changes.
  if (const Json stage = stageOf(hall); stage.at("stagelv") != hall.at("stagelv")) {
    hall.update(stage);
    changes.update(stage);
  }
  storeAttributes(call.player);
  reply.update(changes);
  reply.update({{"t", index},
                {"abt", abt(call.player)},
                {"sqabt", call.player.role.at("sqabt")},
                {"zhanli", power(call.player)}});
  return reply;
}

SHARE(gates) {
  // Halls without a text for a gate or stage pass an empty one.
  for (const Json& hall : player.role.at("sansauto")) {
    for (const std::string gate : GATES) share.addPairs(hall.value(gate + "_abt", ""));
    share.addPairs(hall.value("stage_abt", ""));
  }
}

}  // namespace practice::gates
