// The guild war. A guild's season begins when it signs up, and one battle is fought each hour. The
// battles are worked out when somebody asks for them, and kept for their replays.

#include <algorithm>

#include "practice_server/feature.h"
#include "practice_server/fight/fighters.h"
#include "practice_server/fight/records.h"
#include "practice_server/fight/run.h"
#include "practice_server/rules/guilds.h"

namespace practice::guild {
namespace {

constexpr int BATTLES = 15, WIN_SCORE = 3, WIN_EXPERIENCE = 100, CHAMPIONS = 3;
constexpr std::int64_t SEASON = DAY;  // from the sign-up until the guild may sign up again

// The battle records of each battle so far; none for a battle without an opponent.
Json& battlesOf(World& world, const Json& guild) {
  Json& battles = world.state("guild_war")[guild.at("id").dump()];
  if (battles.is_null()) battles = Json::array();
  return battles;
}

Side championsOf(World& world, Json& guild, const char* own) {
  std::vector<const Player*> members = membersOf(world, guild, CHAMPIONS);
  std::ranges::stable_sort(members, std::greater(),
                           [](const Player* member) { return power(*member); });
  members.resize(std::min<std::size_t>(members.size(), CHAMPIONS));
  Side side;
  for (const Player* member : members) side.push_back(hero(*member, member->role.at("sid"), own));
  return side;
}

// Opponents are the guilds of about the same level, in turn.
Json& opponentOf(World& world, const Json& guild, int number) {
  std::vector<Json*> others;
  for (Json& other : allGuilds(world))
    if (other["id"] != guild.at("id")) others.push_back(&other);
  std::ranges::stable_sort(others, {}, [&](const Json* other) {
    return std::abs(other->at("level").get<int>() - guild.at("level").get<int>());
  });
  return *others.at((number - 1) % others.size());
}

// The opponent's two lesser champions come first, and then its strongest.
Json fightBattle(World& world, Json& guild, int number) {
  Json& opponent = opponentOf(world, guild, number);
  const Side foes = championsOf(world, opponent, "other");
  std::vector<Side> waves{{foes.front()}};
  if (foes.size() > 1) waves.insert(waves.begin(), Side(foes.begin() + 1, foes.end()));
  Chance chance(100 * guild["id"].get<int>() + number);
  Json records = fightRun(championsOf(world, guild, "self"), waves, chance, "oppsyc");
  for (Json& record : records) record["oppsgn"] = opponent["name"];
  return records;
}

void fightWhatIsDue(Call& call, Json& guild) {
  if (!guild.contains("signed")) return;
  Json& battles = battlesOf(call.world, guild);
  const std::int64_t since = call.now - guild["signed"].get<std::int64_t>();
  for (int number = battles.size() + 1; number <= BATTLES && number * HOUR <= since; ++number) {
    const bool bye = number % 5 == 3;
    battles.push_back(bye ? Json::array() : fightBattle(call.world, guild, number));
    if (!bye && battles.back().back()["warresult"] != "win") continue;
    add(guild["score"], WIN_SCORE);
    gainGuildExperience(call.world, guild, WIN_EXPERIENCE);
  }
  if (since < SEASON) return;
  guild["last"] = std::exchange(guild["score"], 0);
  guild.erase("signed");
  battles.clear();
}

void fightAllThatIsDue(Call& call) {
  for (Json& guild : allGuilds(call.world)) fightWhatIsDue(call, guild);
}

// An ordinary member can't sign his guild up. Its made-up officers did it as the day began.
void signUpForTheDay(Call& call, Json& guild) {
  if (call.player.role["gpos"] != MEMBER || guild.contains("signed")) return;
  guild["signed"] = dayOf(call.now) * DAY - 4 * HOUR;
  fightWhatIsDue(call, guild);
}

std::string statesOf(World& world, const Json& guild) {
  std::vector<int> states(BATTLES, guild.contains("signed") ? 1 : 0);
  const Json& battles = battlesOf(world, guild);
  for (std::size_t n = 0; n < battles.size(); ++n) states[n] = battles[n].empty() ? 3 : 2;
  return listOf(states);
}

// The guilds that have a score under `key`, the highest first.
std::vector<Json*> standings(World& world, const char* key) {
  std::vector<Json*> guilds;
  for (Json& guild : allGuilds(world))
    if (guild[key] > 0) guilds.push_back(&guild);
  std::ranges::stable_sort(guilds, std::greater(),
                           [key](const Json* guild) { return guild->at(key).get<int>(); });
  return guilds;
}

Json rankingBy(Call& call, const char* key) {
  fightAllThatIsDue(call);
  Json reply{{"rank", Json::array()}, {"myrank", ""}};
  for (const Json* guild : standings(call.world, key)) {
    const std::string line = joined(guild->at("id"), guild->at("name"), guild->at(key));
    reply["rank"].push_back(joined(line, guild->at("nation")));
    if (guild->at("id") == call.player.role["groupid"])
      reply["myrank"] = joined(line, reply["rank"].size());
  }
  return reply;
}

std::string leadingLine(World& world) {
  const std::vector<Json*> guilds = standings(world, "score");
  if (guilds.empty()) return "";
  const std::vector<const Player*> members = membersOf(world, *guilds[0], 2);
  const Player* second = members.at(members.size() > 1 ? 1 : 0);
  return listOf(std::vector<Json>{guilds[0]->at("name"), second->role.at("username"),
                                  headcount(world, *guilds[0]), members[0]->role.at("username")},
                '|');
}

}  // namespace

COMMAND(s_gang_waropen) {
  Json& guild = ownGuild(call);
  fightAllThatIsDue(call);
  signUpForTheDay(call, guild);
  const int signedUp = guild.contains("signed") ? 1 : 0;
  return {{"firsti", leadingLine(call.world)},
          {"jifen", guild["score"]},
          {"bmis", statesOf(call.world, guild)},
          {"isbm", signedUp},
          {"isend", signedUp},
          {"isxz", 1},
          {"istaot", 0}};
}

COMMAND(s_gang_warbm) {
  Json& guild = ownGuild(call);
  requirePosition(call, ELDER);
  require(!guild.contains("signed"), 2);
  guild["signed"] = call.now;
  return {{"bmis", statesOf(call.world, guild)}};
}

COMMAND(s_gang_warlx) {
  Json& guild = ownGuild(call);
  fightWhatIsDue(call, guild);
  const Json& battles = battlesOf(call.world, guild);
  const Json& records = battles[call.numberIn("numb", 1, battles.size(), NO_FIGHT) - 1];
  return records[call.numberIn("stage", 1, records.size(), NO_FIGHT) - 1];
}

COMMAND(s_gang_jfrank) {
  return rankingBy(call, "score");
}

COMMAND(s_gang_sqrank) {
  return rankingBy(call, "last");
}

// A guild whose season is over may be dissolved.
BEFORE(wekt_gang_diss, guildWar) {
  fightAllThatIsDue(call);
}

AFTER(s_fuben_reward, guildWar) {
  const Json& role = call.player.role;
  const bool officer = role["groupid"] != 0 && role["gpos"] >= int{ELDER};
  reply["isgwarr"] = officer && !ownGuild(call).contains("signed") ? 1 : 0;
}

// The veteran's guild is four battles into its season.
AT_START(guildWar) {
  needRow(allGuilds(world), world.player("veteran").role["groupid"])["signed"] =
      world.start - 4 * HOUR;
}

}  // namespace practice::guild
