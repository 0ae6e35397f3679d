#include "practice_server/command.h"

using namespace practice;

COMMAND(getGameData) {
  Json reply = call.player.role;
  reply["stime"] = call.now;
  reply["disi"] = call.world.news["discounts"];
  return reply;
}

COMMAND(getuserinfo) {
  const Player* other = call.world.findRole(call.text("otherid"));
  if (!other) return {{"ret", 1}};
  Json info = other->role;
  info["stime"] = call.now;
  info["toki"] = info["tokeni"];  // two things have another name in a profile
  info["failt"] = info["failtime"];
  return {{"info", info}};
}

COMMAND(s_reabt) {
  Json reply = Json::object();
  for (const char* list : {"abt", "sqabt", "xyabt", "ajabt"}) reply[list] = call.player.role[list];
  return reply;
}
