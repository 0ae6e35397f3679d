/*
 * Keeps the guilds of the world and their members. A guild has no list of members: whoever has its
 * id as `groupid` belongs to it, which `enrol` sets and `discharge` clears. Besides these it has a
 * number of strangers, whom `membersOf` turns into persons when they are wanted. Until then they
 * count for `headcount` but hold no position.
 */
#include "practice_server/rules/guilds.h"

#include <algorithm>

#include "practice_server/lists.h"
#include "practice_server/rules/people.h"

namespace practice::guild {
namespace {

// Highest position first; equals keep the order of `world.roles()`.
std::vector<const Player*> rolesIn(const World& world, const Json& guild) {
  std::vector<const Player*> members = world.roles();
  std::erase_if(members,
                [&](const Player* role) { return role->role.at("groupid") != guild.at("id"); });
  std::ranges::stable_sort(members, std::greater(),
                           [](const Player* member) { return member->role.at("gpos").get<int>(); });
  return members;
}

// Each newly met member is a little lower, and has been away longer, than the one before. He takes
// the highest free position, but in a guild that a player has founded he begins as a member.
void meetStranger(World& world, Json& guild) {
  const int met = guild.value("met", 0);
  guild["met"] = met + 1;
  // One stranger less and one person more leave `headcount` as it was.
  add(guild["strangers"], -1);
  // In a guild of level 2, the one met at 5 has level 38 + 12 - 7 = 43. Nobody falls below 15.
  const int level = std::max(15, 38 + 6 * guild["level"].get<int>() - met * 3 / 2);
  int position = guild.contains("founder") ? MEMBER : LEADER;
  while (!hasRoomAs(world, guild, position)) --position;

  Player& person = addPerson(world, level, {{"zheny", guild["nation"]}});
  enrol(person, guild, static_cast<Position>(position));
  person.kept["contr"] = 10 * level * (2 * position + met % 3);
  // Every third one is present. The others have been away for 9 minutes times the square of `met`:
  // 9, 36, then 144.
  person.kept["guild"]["away"] = met % 3 == 0 ? 0 : 9 * MINUTE * met * met;
}

}  // namespace

Json& allGuilds(World& world) {
  return world.state("guild")["guilds"];
}

Json& ownGuild(Call& call) {
  return needRow(allGuilds(call.world), call.player.role["groupid"], 10);
}

void requirePosition(const Call& call, Position least) {
  require(call.player.role.at("gpos").get<int>() >= least, 1);
}

// `wanted` is compared with all who were ever met, so one who has left isn't replaced.
std::vector<const Player*> membersOf(World& world, Json& guild, std::size_t wanted) {
  while (guild["strangers"] > 0 && guild.value("met", std::size_t{0}) < wanted)
    meetStranger(world, guild);
  return rolesIn(world, guild);
}

int headcount(const World& world, const Json& guild) {
  return guild.at("strangers").get<int>() + static_cast<int>(rolesIn(world, guild).size());
}

// Two elders, one holder of each other post, and no limit for MEMBER, which ends the search in
// `meetStranger`.
bool hasRoomAs(const World& world, const Json& guild, int position) {
  const auto holders = std::ranges::count_if(rolesIn(world, guild), [&](const Player* member) {
    return member->role.at("gpos") == position;
  });
  return position == MEMBER || holders < (position == ELDER ? 2 : 1);
}

int memberCap(const Json& guild) {
  return 15 + 5 * guild.at("level").get<int>();
}

int experienceCap(const Json& guild) {
  const int level = guild.at("level");
  return 500 * level * level;
}

// The surplus carries over, and one gain can raise several levels. At level 1, 400 plus 2200 is
// 2600; less 500 and then 2000, this leaves 100 at level 3.
void gainGuildExperience(World& world, Json& guild, int amount) {
  add(guild["exp"], amount);
  while (guild["exp"] >= experienceCap(guild)) {
    add(guild["exp"], -experienceCap(guild));
    add(guild["level"], 1);
    // Roles hold a copy of the guild's level, so each one must follow.
    for (const Player* member : rolesIn(world, guild))
      world.changeRole(member->role.at("sid"))->role["glv"] = guild["level"];
  }
}

void enrol(Player& player, const Json& guild, Position position) {
  player.role.update({{"groupid", guild.at("id")},
                      {"groupname", guild.at("name")},
                      {"gpos", int{position}},
                      {"glv", guild.at("level")}});
}

void discharge(Player& player) {
  player.role.update({{"groupid", 0}, {"groupname", ""}, {"gpos", 0}, {"glv", 0}});
}

}  // namespace practice::guild
