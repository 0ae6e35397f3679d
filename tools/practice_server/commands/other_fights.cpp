// The fights that the battle panel asks for on behalf of other features. Those features keep no
// state here yet, so comrades and rivals are made up, as strong as the player, and nothing is won.

#include <algorithm>

#include "practice_server/feature.h"
#include "practice_server/fight/campaign.h"
#include "practice_server/fight/fighters.h"
#include "practice_server/fight/records.h"

namespace practice::other_fights {
namespace {

constexpr int WAVES = 3;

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

Json named(Json record, const char* key, const std::string& name) {
  record[key] = name;
  return record;
}

}  // namespace

COMMAND(s_fuben_team) {
  const double strength = 0.7 + 0.08 * std::clamp<std::int64_t>(call.number("nandu"), 0, 5);
  return named(stageOfRun(call, bosses(call.player, call.number("fbid"), strength),
                          call.world.chance, "fbsyc"),
               "fbname", "群雄大营");
}

COMMAND(z_jsrh_war) {
  return alone(call, {stranger(call.player, 1 + call.world.chance.below(8), "other")});
}

COMMAND(s_user_qiecuo) {
  const Player* other = call.world.findRole(call.text("qcid"));
  if (!other || other == &call.player) return {{"ret", NO_FIGHT}};
  return alone(call, {hero(*other, call.text("qcid"), "other")});
}

}  // namespace practice::other_fights
