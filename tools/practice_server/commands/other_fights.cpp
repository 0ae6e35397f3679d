// The fights that the battle panel asks for on behalf of other features. Those features keep no
// state here yet, so comrades and rivals are made up, as strong as the player, and nothing is won.

#include <algorithm>

#include "core/convert.h"
#include "practice_server/feature.h"
#include "practice_server/fight/campaign.h"
#include "practice_server/fight/fighters.h"

namespace practice::other_fights {
namespace {

constexpr int NO_FIGHT = 2;
constexpr int WAVES = 3;
constexpr const char* STRANGERS[] = {"江上客", "燕双飞", "铁戟郎", "穿云箭",
                                     "卧云生", "杏林春", "凉州雪", "焦尾琴"};  // by their faces

Fighter stranger(const Player& player, int face, const char* own) {
  return peerOf(player, std::to_string(30'000 + face), STRANGERS[face - 1], face, own);
}

// The player's real id stands in these records, since his card is made anew for them.
Side team(const Player& player) {
  return {hero(player, player.role.at("sid")), stranger(player, 6, "self"),
          stranger(player, 4, "self")};
}

int powerOf(const Player& player, double times) {
  return static_cast<int>(times * power(player));
}

int bossOf(std::int64_t number) {
  return STAGES.at(1 + static_cast<std::uint64_t>(number - 1) % STAGES.size()).boss;
}

// Three bosses with their guards, beginning with the boss of stage `first`.
std::vector<Side> bosses(const Player& player, std::int64_t first, double strength) {
  std::vector<Side> waves;
  for (int n = 0; n < WAVES; ++n)
    waves.push_back(boss(player, bossOf(first % 1000 + n), powerOf(player, strength + 0.05 * n)));
  return waves;
}

// The player's team meets wave after wave. The whole run is fought when its first stage is asked
// for, and kept for the requests that follow.
Json stageOfRun(Call& call, std::vector<Side> waves, Chance& chance, const char* countOfOthers) {
  Json& run = call.player.kept["run"];
  const std::int64_t stage = call.number("stage");
  if (stage == 1) {
    run = Json::array();
    Side own = team(call.player);
    std::size_t others = 0;
    for (const Side& wave : waves) others += wave.size();
    for (Side& wave : waves) {
      const Json counts{{"gsyc", own.size()}, {countOfOthers, others}};
      others -= wave.size();
      Fight result = fight(own, wave, chance);
      result.record.update(counts);
      result.record["islast"] = !result.won || others == 0 ? 1 : 0;
      run.push_back(result.record);
      if (!result.won) break;
    }
  }
  if (stage < 1 || stage > std::ssize(run)) return {{"ret", NO_FIGHT}};
  return run[stage - 1];
}

Json named(Json record, const char* key, const std::string& name) {
  record[key] = name;
  return record;
}

Json alone(Call& call, Side others) {
  Side own{hero(call.player, "0")};
  Json record = fight(own, others, call.world.chance).record;
  countDeed(call.player, call.text("ac"));
  record.update(newsOfTasks(call.player));
  return record;
}

}  // namespace

COMMAND(s_fuben_team) {
  const double strength = 0.7 + 0.08 * std::clamp<std::int64_t>(call.number("nandu"), 0, 5);
  return named(stageOfRun(call, bosses(call.player, call.number("fbid"), strength),
                          call.world.chance, "fbsyc"),
               "fbname", "群雄大营");
}

// A replay shows the same fight each time: its number is its seed.

COMMAND(s_sjtz_cklx) {
  Chance chance(call.number("vtime"));
  return named(stageOfRun(call, bosses(call.player, call.number("vtime"), 0.9), chance, "fbsyc"),
               "fbname", "神将挑战");
}

COMMAND(s_gang_warlx) {
  Chance chance(call.number("numb"));
  std::vector<Side> waves;
  for (const int face : {3, 5, 7}) waves.push_back({stranger(call.player, face, "other")});
  return named(stageOfRun(call, waves, chance, "oppsyc"), "oppsgn", "陷阵营");
}

COMMAND(z_jsrh_war) {
  return alone(call, {stranger(call.player, 1 + call.world.chance.below(8), "other")});
}

COMMAND(z_bgz_war) {
  return alone(call, boss(call.player, bossOf(1 + call.world.chance.below(1000)),
                          powerOf(call.player, 0.9)));
}

COMMAND(s_user_qiecuo) {
  const Player* other = call.world.findRole(call.text("qcid"));
  if (!other || other == &call.player) return {{"ret", NO_FIGHT}};
  return alone(call, {hero(*other, call.text("qcid"), "other")});
}

COMMAND(kuang_boss_start) {
  const int id = core::toInteger(call.text("bossid"));
  if (!MONSTERS.contains(id)) return {{"ret", NO_FIGHT}};
  Json record = alone(call, boss(call.player, id));
  record["needmoney"] = 0;
  return record;
}

}  // namespace practice::other_fights
