// Joining, founding, leading and leaving a guild.

#include <algorithm>

#include "core/formatting.h"
#include "practice_server/feature.h"
#include "practice_server/rules/friends.h"
#include "practice_server/rules/guilds.h"
#include "practice_server/rules/mail.h"

namespace practice::guild {
namespace {

// Keeps guild membership: players list, found, join and leave guilds, and leaders set the entry
// condition, the notice and the ranks, dismiss members or dissolve the guild. Guild records sit in
// one shared array, while a player's own role holds his guild's id and his position. Handlers
// therefore look up the guild first, then check rank and target through ledGuild and comrade, and
// only then change anything.
constexpr int FOUNDING_PRICE = 500, POSTAGE = 150'000, FIRST_FOLLOWERS = 5, OFFICERS = 4;

// The pointer leads into the shared array itself, so adding or erasing a guild may invalidate it.
// Null means that no guild has exactly this name, which s_gang_create uses to keep names unique.
Json* findGuild(World& world, const std::string& name) {
  for (Json& guild : allGuilds(world))
    if (guild["name"] == name) return &guild;
  return nullptr;
}

Json summaryOf(const World& world, const Json& guild) {
  return {{"gname", guild.at("name")},
          {"glv", guild.at("level")},
          {"gcamp", guild.at("nation")},
          {"memberc", headcount(world, guild)},
          {"maxmc", memberCap(guild)}};
}

// "online" is the time since the "away" mark. Without a mark it counts from 0, so the whole of
// `now` is sent.
Json rowOf(const Player& member, std::int64_t now) {
  const Json& role = member.role;
  return {{"sid", role.at("sid")},   {"name", role.at("username")},
          {"lv", role.at("level")},  {"headurl", role.at("headurl")},
          {"pos", role.at("gpos")},  {"gongx", member.kept.at("contr")},
          {"zhanli", power(member)}, {"online", now - member.kept.at("guild").value("away", 0)}};
}

Json identityOf(const Json& guild) {
  return {{"groupid", guild.at("id")}, {"groupname", guild.at("name")}};
}

// Another member of the sender's guild, whose id stands under `key`.
Player& comrade(Call& call, const char* key) {
  const Json& guild = ownGuild(call);
  Player* other = call.world.changeRole(call.text(key));
  // The null test must come first, as the later tests read through the pointer. An unknown id, the
  // sender himself and a player of another guild all fail with the same code.
  require(other && other != &call.player && other->role["groupid"] == guild["id"], 1);
  return *other;
}

Json& ledGuild(Call& call) {
  Json& guild = ownGuild(call);
  requirePosition(call, LEADER);
  return guild;
}

}  // namespace

ORDER(recruit, "LEVEL  the newcomer is named, serves Wei and grows to this level") {
  Player& newcomer = world.player("newcomer");
  newcomer.role.update({{"username", "新丁"}, {"headurl", "1"}, {"zheny", 1}});
  // Levels above 60 are cut to 60. Experience comes in steps of 500 until the level is reached, so
  // a newcomer already there gains nothing.
  const int level = std::min(std::stoi(rest), 60);
  while (newcomer.role["level"] < level) gainExperience(newcomer, 500);
}

COMMAND(s_gang_list) {
  Json list = Json::array();
  for (const Json& guild : allGuilds(call.world)) list.push_back(summaryOf(call.world, guild));
  // Highest level first. The stable sort leaves guilds of equal level in the order of the shared
  // array.
  std::stable_sort(list.begin(), list.end(),
                   [](const Json& one, const Json& other) { return one["glv"] > other["glv"]; });
  return {{"glist", list}};
}

COMMAND(s_gang_jiaru) {
  Json* guild = findGuild(call.world, call.text("gname"));
  require(guild != nullptr, 4);
  require(call.player.role["groupid"] == 0 && call.player.role["zheny"] == guild->at("nation"), 1);
  require(headcount(call.world, *guild) < memberCap(*guild), 2);
  // The comparison is strict: a condition of 1000 turns away a power of exactly 1000.
  require(guild->at("condition") < power(call.player), 3);
  enrol(call.player, *guild, MEMBER);
  countDeed(call.player, "s_gang_jiaru");
  Json reply = identityOf(*guild);
  reply.update(newsOfTasks(call.player));
  return reply;
}

COMMAND(s_gang_create) {
  const std::string name = call.text("name");
  const std::uint32_t width = core::getTextCount(name);
  require(call.player.role["groupid"] == 0, 1);
  // The name is checked before the price is taken. A "|" inside it would split the guild war's
  // leading line, which joins names with that sign.
  require(width >= 4 && width <= 8 && name.find_first_of(",|") == std::string::npos &&
              !findGuild(call.world, name),
          5);
  Json reply = spend(call, {Good::money(FOUNDING_PRICE)}, 2).asCosts();

  // Ids come from a running count and not from the array's size, so dissolving a guild doesn't
  // free its id for the next founder. `founded` is a reference, so the new guild gets the number
  // after the increment.
  Json& founded = call.world.state("guild")["founded"];
  add(founded, 1);
  const Json guild{{"id", founded},
                   {"name", name},
                   {"nation", call.player.role["zheny"]},
                   {"founder", call.player.role["sid"]},
                   {"level", 1},
                   {"exp", 0},
                   {"flags", 0},
                   {"strangers", FIRST_FOLLOWERS},
                   {"condition", 0},
                   {"score", 0},
                   {"last", 0}};
  // The array stores a copy. The local record serves for the rest of the command and isn't
  // affected if the array moves its elements.
  allGuilds(call.world).push_back(guild);
  enrol(call.player, guild, LEADER);
  reply.update(identityOf(guild));
  return reply;
}

COMMAND(s_gang_memberl) {
  Json& guild = ownGuild(call);
  const bool officersOnly = call.number("t") == 1;
  Json list = Json::array();
  for (const Player* member :
       officersOnly ? membersOf(call.world, guild, OFFICERS) : membersOf(call.world, guild))
    if (!officersOnly || member->role.at("gpos") != int{MEMBER})
      list.push_back(rowOf(*member, call.now));
  // Type 1 wants the officers alone. Other types also get the guild's record and the sender's own
  // contribution and sign-in mark.
  if (!officersOnly) return {{"list", list}};

  Json record = summaryOf(call.world, guild);
  record.update({{"gexp", guild["exp"]},
                 {"gmaxexp", experienceCap(guild)},
                 {"flagc", guild["flags"]},
                 {"gnotice", guild.value("notice", "同袍同泽，共图大业。")},
                 {"jiarxz", guild["condition"]}});
  return {{"gangi", record},
          {"list", list},
          {"gongx", call.player.kept["contr"]},
          {"gsign", call.player.kept["guild"]["signed"]}};
}

COMMAND(s_gang_jiarxz) {
  Json& guild = ledGuild(call);
  // s_gang_jiaru compares this with a newcomer's power, so 0 admits anyone whose power is above
  // zero.
  guild["condition"] = call.numberIn("zl", 0, std::numeric_limits<int>::max());
  return {{"jiarxz", guild["condition"]}};
}

COMMAND(s_gang_bjgg) {
  ledGuild(call)["notice"] = call.text("notice");
  return {{"notice", call.text("notice")}};
}

COMMAND(s_gang_fsyj) {
  Json& guild = ownGuild(call);
  const Json costs = spend(call, {Good::coin(POSTAGE)}, 2).asCosts();
  // The postage was taken once, however many members there are. The list gives read-only players,
  // so each is fetched again by id to get one that can be changed.
  for (const Player* member : membersOf(call.world, guild))
    postMail(*call.world.changeRole(member->role.at("sid")), call.now,
             {.title = "军团邮件", .content = call.text("content"), .from = &call.player});
  return costs;
}

COMMAND(s_gang_chpos) {
  const Json& guild = ledGuild(call);
  Player& member = comrade(call, "chsid");
  const bool up = call.numberIn("t", 1, 2) == 1;
  int position = member.role["gpos"].get<int>() + (up ? 1 : -1);
  // Nobody sinks below an ordinary member, so demoting one fails here.
  require(position >= MEMBER, 1);
  Json reply{{"chsid", member.role["sid"]}};
  // Raising a member to leader hands over the post. The sender becomes an ordinary member first,
  // so hasRoomAs already sees him in his new position.
  if (position == LEADER) reply["mypos"] = call.player.role["gpos"] = int{MEMBER};
  // A full rank refuses a promotion with code 2, but a demotion goes on down to ordinary member.
  if (!hasRoomAs(call.world, guild, position)) {
    require(!up, 2);
    position = MEMBER;  // he steps down past the rank that is full
  }
  reply["pos"] = member.role["gpos"] = position;
  return reply;
}

COMMAND(s_gang_kick) {
  ledGuild(call);
  // comrade refuses the sender's own id, so a leader can't dismiss himself.
  discharge(comrade(call, "btsid"));
  return {{"btsid", call.text("btsid")}};
}

COMMAND(s_gang_gy) {
  // Called only for its check that "fid" is another member of the guild; the player it returns
  // isn't needed.
  comrade(call, "fid");
  return hire(call, call.text("fid"), 2);
}

COMMAND(s_gang_exit) {
  ownGuild(call);
  // A leader has to hand over his post through s_gang_chpos, or dissolve the guild, before he is
  // out of it.
  require(call.player.role["gpos"] != int{LEADER}, 1);
  discharge(call.player);
  return Json::object();
}

COMMAND(wekt_gang_diss) {
  // A copy and not a reference, because the original is erased below. The search compares whole
  // records, so the guild mustn't be changed between this line and the erase.
  const Json guild = ledGuild(call);
  require(headcount(call.world, guild) == 1, 2027);
  // A guild in the middle of a war season can't be dissolved. The guild war's hook runs before
  // this command and settles finished seasons, which removes the mark.
  require(!guild.contains("signed"), 2028);
  Json& guilds = allGuilds(call.world);
  guilds.erase(std::find(guilds.begin(), guilds.end(), guild));
  discharge(call.player);
  return Json::object();
}

}  // namespace practice::guild
