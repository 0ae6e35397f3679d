// The older chat, which goes through the game server: all its lines lie in one list.

#include "practice_server/feature.h"
#include "practice_server/rules/mail.h"

namespace practice::older_chat {
namespace {

constexpr int CONCH = 425;  // what a notice costs
constexpr std::size_t LINES_KEPT = 50;

Json& linesOf(World& world) {
  return world.state("older_chat")["lines"];
}

// `list` is the key under which a poll brings the line.
Json fileLine(Call& call, const char* list, const std::string& toid = "0") {
  require(!call.text("msg").empty());
  const Json& role = call.player.role;
  Json& lines = linesOf(call.world);
  // The newest line is at the front, so its number plus one is next: 74 after 73. Trimming takes
  // lines from the back and so doesn't disturb the numbering.
  const int number = lines.empty() ? 1 : lines.front()["number"].get<int>() + 1;
  // The clan is stored as it was when the line was sent, so a sender who changes clan leaves his
  // old lines with the old one.
  lines.insert(lines.begin(), Json{{"number", number},
                                   {"list", list},
                                   {"clan", role["groupid"]},
                                   {"msg", call.text("msg")},
                                   {"type", 0},
                                   {"toid", toid},
                                   {"fromid", role["sid"]},
                                   {"fromname", role["username"]},
                                   {"headurl", role["headurl"]},
                                   {"vip", role["vip"]},
                                   {"addtime", call.now},
                                   {"senddate", dateOf(call.now)}});
  // Each call adds one line, so dropping the one at index 50, the oldest, is enough to keep the
  // limit.
  if (lines.size() > LINES_KEPT) lines.erase(LINES_KEPT);
  return Json::object();
}

// Lines to the game masters come back to their sender alone, and clan lines to members of that
// clan. Lines to friends are held back here, because getfriendmessage brings them.
bool mayRead(const Json& role, const Json& line) {
  if (line.at("list") == "gmmsg") return line.at("fromid") == role.at("sid");
  if (line.at("list") == "clanmsg") return line.at("clan") == role.at("groupid");
  return line.at("list") != "friendmsg";
}

}  // namespace

COMMAND(sendgamemsg) {
  return fileLine(call, "gamemsg");
}

COMMAND(sendgmmsg) {
  return fileLine(call, "gmmsg");
}

COMMAND(sendclanmsg) {
  // Players without a clan all have `groupid` 0, so without this they would share a clan chat with
  // each other.
  require(call.player.role["groupid"] != 0);
  return fileLine(call, "clanmsg");
}

COMMAND(sendfriendgamemsg) {
  require(call.world.findRole(call.text("fid")));
  return fileLine(call, "friendmsg", call.text("fid"));
}

COMMAND(sendnoticemsg) {
  spend(call, {Good::item(CONCH)});
  fileLine(call, "noticemsg");
  return {{"itemid", CONCH}, {"count", 1}};
}

// The lines from the number `timeline` on, the newest first.
COMMAND(getmessage) {
  const Json& lines = linesOf(call.world);
  // The newest number is told even if that line isn't for this player, so his next poll can start
  // from there. The comparison below includes `timeline` itself.
  Json reply{{"timeline", lines.empty() ? Json(0) : lines.front().at("number")}};
  for (const Json& line : lines)
    if (line.at("number") >= call.number("timeline") && mayRead(call.player.role, line))
      reply[line.at("list").get<std::string>()].push_back(line);
  return reply;
}

COMMAND(getfriendmessage) {
  Json list = Json::array();
  for (const Json& line : linesOf(call.world))
    if (line.at("list") == "friendmsg" && line.at("toid") == call.text("fid")) list.push_back(line);
  return {{"friendmsg", list}};
}

}  // namespace practice::older_chat
