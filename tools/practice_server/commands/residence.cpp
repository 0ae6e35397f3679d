// The residence's front hall: each plaque pays gold once.
#include "practice_server/feature.h"

namespace practice::residence {
namespace {

constexpr int PLAQUES = 8, REWARD = 50;
constexpr int CLOSED_PLAQUE = 7;  // it needs a level that nobody reaches

Json& plaquesOf(Player& player) {
  return player.kept["residence"]["plaques"];
}

}  // namespace

COMMAND(s_lobby_open) {
  return {{"v", listOf(plaquesOf(call.player))}, {"cid", "0"}};  // the corps adds its own id
}

COMMAND(s_lobby_get) {
  const int plaque = call.numberIn("t", 1, PLAQUES);
  Json& claimed = plaquesOf(call.player).at(plaque - 1);
  require(plaque != CLOSED_PLAQUE && claimed == 0, 2);
  claimed = 1;
  Json reply = give(call, {Good::money(REWARD)}).asGains({.prefix = "add"});
  reply["t"] = plaque;
  return reply;
}

AFTER(s_fuben_reward, residence) {
  reply["isziZhai"] = 0;
  for (int plaque = 1; plaque <= PLAQUES; ++plaque)
    if (plaque != CLOSED_PLAQUE && plaquesOf(call.player).at(plaque - 1) == 0)
      reply["isziZhai"] = 1;
}

}  // namespace practice::residence
