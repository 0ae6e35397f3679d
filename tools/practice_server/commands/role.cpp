#include "core/formatting.h"
#include "practice_server/feature.h"

namespace practice::role {
namespace {

// A comma or a bar in a name would break the lines of the chat.
std::string widened(const std::string& name) {
  std::string wide;
  for (const char c : name) wide += c == ',' ? "，" : c == '|' ? "｜" : std::string(1, c);
  return wide;
}

}  // namespace

COMMAND(getGameData) {
  call.player.kept["reported"] = false;
  storeAttributes(call.player);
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
  info["failt"] = info["failtime"];  // two things have another name in a profile
  info["toki"] = Json::array();      // the page would show a spare token as if it were worn
  for (const Json& token : other->role.at("tokeni"))
    if (token.at("isuse") == 1) info["toki"].push_back(token);
  for (const char* his : {"tokeni", "packdata", "gems", "taski"}) info.erase(his);
  return {{"info", info}};
}

COMMAND(s_reabt) {
  Json reply = Json::object();
  for (const char* list : {"abt", "sqabt", "xyabt", "ajabt"}) reply[list] = call.player.role[list];
  return reply;
}

// Only the first naming, which is free. Its page can't say why a name is refused.
COMMAND(modifyName) {
  Json& role = call.player.role;
  const std::string name = widened(call.text("name"));
  const std::int64_t face = call.number("face"), camp = call.number("camp");
  if (call.number("t") != 1) return {{"ret", UNKNOWN}};
  if (role["username"] != "" || name.empty() || call.world.isTaken(name) || face < 1 || face > 8 ||
      camp < 1 || camp > 3)
    return {{"error", 1}};
  role.update({{"username", name},
               {"headurl", std::to_string(face)},
               {"zheny", camp},
               {"cretime", std::to_string(call.now)}});
  return {{"useranme", name},
          {"face", face},
          {"camp", camp},
          {"cretime", call.now},
          {"abt", abt(call.player)}};
}

COMMAND(s_rename) {
  const std::string name = call.text("rename");
  const std::uint32_t width = core::getTextCount(name);
  require(width >= 4 && width <= 12 && name == widened(name));
  require(!call.world.isTaken(name));
  Json reply = spend(call, {Good::money(5000)}).asCosts();
  reply["rename"] = call.player.role["username"] = name;
  return reply;
}

COMMAND(setshowrank) {
  constexpr const char* RANKINGS[] = {"order_coin", "order_level", "order_zdl"};
  const std::int64_t index = call.number("index");
  if (index < 1 || index > 3) return {{"ret", 1}};
  call.player.role[RANKINGS[index - 1]] = 1;
  return {{"index", index}};
}

}  // namespace practice::role
