// A training's start and length stand in the role's "xlinfo", and its mode in kept["training"].

#include "practice_server/feature.h"
#include "practice_server/fight/spoils.h"

namespace practice::training {
namespace {

// The modes from 1 to 4 are the client's "t", and the kept value is sent back as "xlt".
enum Mode { NONE, TRIPLE_EXP, DOUBLE_SILVER, DOUBLE_QI, FIVEFOLD_EXP };
constexpr int SERVER_LEVEL = 70;

// "xlinfo" reads start|tt, and stoll stops at the bar. A training lasts HOUR << tt: two, four or
// eight hours for tt 1 to 3. Nothing clears it at its end; the mode is simply reported as NONE
// from then on.
Json state(const Call& call) {
  const std::string told = call.player.role.at("xlinfo");
  const std::int64_t start = std::stoll(told);
  const int tt = numbersOf(told, '|').at(1);
  const bool running = tt > 0 && call.now < start + (HOUR << tt);
  return {{"xltime", start},
          {"tt", tt},
          {"xlt", running ? call.player.kept.value("training", 0) : NONE}};
}

void begin(Player& player, std::int64_t start, int tt, int mode) {
  player.role["xlinfo"] = std::to_string(start) + '|' + std::to_string(tt);
  player.kept["training"] = mode;
}

}  // namespace

AT_START(training) {
  // One hour into a training of four, so three are left.
  begin(world.player("veteran"), world.start - HOUR, 2, DOUBLE_QI);
}

COMMAND(s_xl_open) {
  Json reply = state(call);
  reply["curserlv"] = SERVER_LEVEL;
  return reply;
}

COMMAND(s_xl_set) {
  const int tt = call.numberIn("tt", 1, 3), mode = call.numberIn("t", TRIPLE_EXP, FIVEFOLD_EXP);
  const int behind = SERVER_LEVEL - call.player.role["level"].get<int>();
  require(state(call)["xlt"] == NONE, 3);
  // The stronger modes are for those who lag behind: triple experience up to level 65, fivefold up
  // to level 40.
  require((mode != TRIPLE_EXP || behind >= 5) && (mode != FIVEFOLD_EXP || behind >= 30), 4);
  // Triple experience costs 100, 200 or 400 by length, the other modes 200, 400 or 800.
  Json reply = spend(call, {Good::money((mode == TRIPLE_EXP ? 50 : 100) << tt)}, 2).asCosts();
  begin(call.player, call.now, tt, mode);
  reply.update(state(call));
  return reply;
}

COMMAND(s_xl_getexp) {
  return {{"ret", 4}};
}

LOOT(training) {
  // Goes through state, so a training that has run out leaves the spoils as they are.
  const int mode = state(call)["xlt"];
  if (mode == TRIPLE_EXP) spoils.experience *= 3;
  if (mode == FIVEFOLD_EXP) spoils.experience *= 5;
  if (mode == DOUBLE_SILVER) spoils.coins *= 2;
  if (mode == DOUBLE_QI) spoils.qi *= 2;
}

}  // namespace practice::training
