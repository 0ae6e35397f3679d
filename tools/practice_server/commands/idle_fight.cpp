#include <algorithm>

#include "practice_server/command.h"

using namespace practice;

namespace {

constexpr std::int64_t FIGHT = 30;  // seconds
constexpr std::int64_t LONGEST = 12 * 60 * 60;

}  // namespace

// What the idle fight has won since it was last asked for, but only while the player was away
// (`t` 1): quick battles aren't fought here yet.
COMMAND(s_war_guaji) {
  if (call.number("t") != 1) return {{"ret", UNKNOWN}};
  Json &role = call.player.role, &kept = call.player.kept;
  const std::int64_t since = kept.value("idle_since", call.now);
  kept["idle_since"] = call.now;
  const std::int64_t fights = std::min(call.now - since, LONGEST) / FIGHT;
  if (fights == 0) return {{"ret", 1}};

  const std::int64_t level = role["level"];
  const std::int64_t coins = 20 * level * fights;
  const std::int64_t qi = std::min(
      2 * level * fights, role["zqmax"].get<std::int64_t>() - role["zhenq"].get<std::int64_t>());
  role["coin"] = role["coin"].get<std::int64_t>() + coins;
  role["zhenq"] = role["zhenq"].get<std::int64_t>() + qi;
  return {{"wart", fights * FIGHT},     {"warc", fights},          {"coin", coins}, {"zhenq", qi},
          {"curfbid", role["curfbid"]}, {"kswarc", role["kswarc"]}};
}
