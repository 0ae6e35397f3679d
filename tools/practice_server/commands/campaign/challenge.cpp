// The world's state has an entry for each guild, by its id: its "log" of fights, the newest first,
// and the "declared" challenge, which stays until its fight's day is over.

#include <algorithm>
#include <ctime>

#include "practice_server/feature.h"
#include "practice_server/fight/fighters.h"
#include "practice_server/fight/records.h"
#include "practice_server/rules/guilds.h"
#include "practice_server/rules/mail.h"
#include "practice_server/rules/people.h"

namespace practice::challenge {
namespace {

// One difficulty of a general: the monsters' ids, the soul item that a victory yields, and how
// many banners it costs to declare it.
struct Difficulty {
  std::vector<int> monsters;  // three waves of three
  int soul, banners;
};
struct General {
  std::string name;
  int type;
  std::vector<Difficulty> difficulties{};
};
// Each general has five child elements, monster1 to monster5, one for each difficulty. They are
// pushed in that order, so difficulty n stands at index n - 1, and value() throws if one is
// absent.
const Table<General> GENERALS({"Game_shenjiangstage", "stage"}, [](const TableRow& row) {
  General general{row.text("name"), row.number("type")};
  for (int number = 1; number <= 5; ++number) {
    const TableRow terms{row.id, row.element.first("monster" + std::to_string(number)).value()};
    general.difficulties.push_back({numbersOf(terms.text("monsterid")),
                                    numbersOf(terms.text("getitem")).at(0),
                                    terms.number("needitem")});
  }
  return general;
});

constexpr std::int64_t CHINA = 8 * HOUR, HOUR_OF_THE_FIGHT = 20 * HOUR;
// The difficulty alone decides how a fight ends: 1 to 3 are won, 4 and 5 are lost, whoever takes
// part.
constexpr int HARDEST_WON = 3;

// The next 20:00 in China, strictly after now. The remainder is the time since the last 20:00: at
// 19:00 it is 23 hours, so the fight is one hour away. At 20:00 sharp it is 0, which gives
// tomorrow's fight.
std::int64_t nextFight(std::int64_t now) {
  return now + DAY - (now + CHINA - HOUR_OF_THE_FIGHT) % DAY;
}

// Shifting the time by eight hours lets gmtime_r give China's wall clock whatever the server's own
// zone. The 14 digits serve as a log row's "tztime", by which s_sjtz_cklx finds the fight again.
std::string keyOf(std::int64_t time) {
  const std::time_t inChina = time + CHINA;
  std::tm parts{};
  char digits[16];
  std::strftime(digits, sizeof digits, "%Y%m%d%H%M%S", gmtime_r(&inChina, &parts));
  return digits;
}

Json logRow(int general, int difficulty, std::int64_t time) {
  return {{"fbid", general},
          {"stageid", difficulty},
          {"fbname", GENERALS.at(general).name},
          {"tztime", keyOf(time)},
          {"jieguo", difficulty <= HARDEST_WON ? 1 : 0}};
}

// Takes a declared challenge, a log row or a reply alike, since they all carry "fbid" and
// "stageid". The latter counts from 1.
const Difficulty& termsOf(const Json& challenge) {
  return GENERALS.at(challenge.at("fbid")).difficulties.at(challenge.at("stageid").get<int>() - 1);
}

bool hasGuild(const Player& player) {
  return player.role.at("groupid") != 0;
}

// Creates the guild's entry and its empty log on first use, so callers can rely on "log" but must
// still check for "declared".
Json& guildOf(World& world, const Player& player) {
  Json& guild = world.state("challenge")[player.role.at("groupid").dump()];
  if (!guild.contains("log")) guild["log"] = Json::array();
  return guild;
}

Json& guildOf(Call& call) {
  require(hasGuild(call.player), 10);
  return guildOf(call.world, call.player);
}

Json& veteransGuild(World& world) {
  return guildOf(world, world.player("veteran"));
}

// The check for "declared" must come first, since the list of the signed exists only within a
// challenge.
bool hasSigned(const Json& guild, const Json& sid) {
  return guild.contains("declared") && std::ranges::count(guild["declared"]["signed"], sid) > 0;
}

// The eager among the made-up members sign up as soon as there is a challenge.
Json members(Call& call) {
  const Json& guild = guildOf(call);
  Json rows = Json::array();
  for (const Player* member : guild::membersOf(call.world, guild::ownGuild(call))) {
    // Being eager only shows in the rows and is never written to "signed", so these members get no
    // mail after a victory.
    const bool eager = guild.contains("declared") && isMadeUp(*member) && isOnline(*member);
    rows.push_back({{"name", member->role.at("username")},
                    {"lv", member->role.at("level")},
                    {"zhanli", power(*member)},
                    {"isbm", eager || hasSigned(guild, member->role.at("sid")) ? 1 : 0}});
  }
  return rows;
}

// Holds the declared fight once its time has come. The "fought" mark keeps it from being logged
// and rewarded again by the calls that follow on the same day.
void fightIfDue(Call& call, Json& guild) {
  Json& declared = guild["declared"];
  if (call.now < declared["due"] || declared.contains("fought")) return;
  declared["fought"] = true;
  // Dated by the time it was due, not by the call that happens to bring it about, which may come
  // much later.
  const Json row = logRow(declared["fbid"], declared["stageid"], declared["due"]);
  guild["log"].insert(guild["log"].begin(), row);
  if (row["jieguo"] == 0) return;
  // As many souls as the difficulty's number: a victory on difficulty 3 sends each of the signed
  // three.
  const Mail reward{"神将挑战",
                    "军团得胜而归，将魂分与参战诸君。",
                    {Good::item(termsOf(row).soul, row["stageid"])}};
  for (const Json& sid : declared["signed"])
    postMail(*call.world.changeRole(sid), call.now, reward);
}

}  // namespace

// Replaces any challenge that stands. It is of difficulty 1 and so will be won, and nobody has
// signed up yet.
ORDER(declare, "GENERAL  another officer of the veteran's guild declares a challenge, 1 to 8") {
  veteransGuild(world)["declared"] = {{"fbid", std::clamp(std::stoi(rest), 1, 8)},
                                      {"stageid", 1},
                                      {"due", nextFight(now)},
                                      {"signed", Json::array()}};
}

AT_START(challenge) {
  Json& log = veteransGuild(world)["log"];
  // From the most recent day back, to keep the newest first. Two days back gives general 1 + 6 % 8
  // = 7 on difficulty 3, a victory; three days back gives general 2 on difficulty 4, a defeat.
  for (int days = 2; days <= 7; ++days)
    log.push_back(logRow(1 + days * 3 % 8, 1 + days % 5, nextFight(world.start) - days * DAY));
}

BEFORE(any, challenge) {
  for (Json& guild : call.world.state("challenge")) {
    if (!guild.contains("declared")) continue;
    // The fight comes before the removal, so a challenge still reaches the log and the mail if
    // nobody called until days later.
    fightIfDue(call, guild);
    if (dayOf(call.now) > dayOf(guild["declared"]["due"])) guild.erase("declared");
  }
}

AFTER(s_fuben_reward, challenge) {
  // hasGuild is asked first because guildOf(call) would refuse a player without a guild, and his
  // reward with it.
  if (hasGuild(call.player) && !guildOf(call).contains("declared")) reply["issjtzr"] = 1;
}

COMMAND(s_sjtz_dk) {
  const Json& guild = guildOf(call);
  if (!guild.contains("declared")) return {{"isxz", 0}, {"isbaom", 0}, {"baomc", 0}};
  const auto signedUp = [](const Json& row) { return row["isbm"] != 0; };
  return {{"isxz", 1},
          {"isbaom", hasSigned(guild, call.player.role["sid"]) ? 1 : 0},
          {"fbid", guild["declared"]["fbid"]},
          {"stageid", guild["declared"]["stageid"]},
          {"baomc", std::ranges::count_if(members(call), signedUp)}};
}

COMMAND(s_sjtz_xz) {
  const Json& role = call.player.role;
  const General& general = GENERALS.need(call.number("fbid"));
  // The reply doubles as the challenge: termsOf reads the price from it, and it is stored as
  // "declared" before the date and the signed are added.
  Json reply{{"fbid", call.number("fbid")}, {"stageid", call.numberIn("stageid", 1, 5)}};
  Json& guild = guildOf(call);
  require(role["gpos"] >= 3, 5);
  // A general of type 3, for example, needs a guild of level 6.
  require(role["glv"] >= 2 * general.type, 6);
  require(!guild.contains("declared"), 7);
  // Paid after all the checks, so a refused declaration costs no banners.
  spend(call, {Good::of("flagc", termsOf(reply).banners)});
  guild["declared"] = reply;
  guild["declared"].update({{"due", nextFight(call.now)}, {"signed", Json::array({role["sid"]})}});
  return reply;
}

COMMAND(s_sjtz_bm) {
  Json& guild = guildOf(call);
  require(guild.contains("declared") && !guild["declared"].contains("fought"), 2);
  require(!hasSigned(guild, call.player.role["sid"]), 3);
  guild["declared"]["signed"].push_back(call.player.role["sid"]);
  return {{"isbaom", 1}};
}

COMMAND(s_sjtz_czmd) {
  return {{"czmd", members(call)}};
}

COMMAND(s_sjtz_jqzk) {
  return {{"log", guildOf(call)["log"]}};
}

// The waves are made so weak or so strong that the replay ends as its row says.
COMMAND(s_sjtz_cklx) {
  // row points into this copy, which therefore has to last until the end.
  const Json log = guildOf(call)["log"];
  const auto row = std::ranges::find_if(
      log, [&](const Json& fight) { return fight["tztime"] == call.text("vtime"); });
  require(row != log.end(), NO_FIGHT);
  const std::vector<int>& monsters = termsOf(*row).monsters;
  std::vector<Side> waves;
  // The number of monsters must be a multiple of three, or leader would step over the end.
  for (auto leader = monsters.begin(); leader != monsters.end(); leader += 3) {
    // Only the last wave of a lost fight is fatal. For a player with a power of 3000 the waves
    // have 1000, 1000 and then 15000.
    const bool fatal = leader + 3 == monsters.end() && (*row)["jieguo"] == 0;
    const int force = fatal ? 5 * power(call.player) : power(call.player) / 3;
    waves.push_back(band(call.player, {leader, leader + 3}, force));
  }
  // The seed is the fight's own time, so the replay draws on nothing that changes between two
  // viewings.
  Chance chance(call.number("vtime"));
  Json record = stageOfRun(call, waves, chance, "fbsyc");
  record["fbname"] = (*row)["fbname"];
  return record;
}

}  // namespace practice::challenge
