/*
 * Ranks the named roles by level, coin or fighting power, as `t` chooses, and sends the first
 * thirty.
 */
#include <algorithm>

#include "practice_server/feature.h"
#include "practice_server/rules/people.h"

namespace practice::rankings {

COMMAND(rank) {
  constexpr const char* SORTED_BY[] = {"level", "coin", "zdl"};
  constexpr std::size_t PLACES = 30;
  const int t = call.numberIn("t", 1, 3);
  std::vector<Json> list;
  for (const Player* player : call.world.roles()) {
    if (player->role.at("username") == "") continue;
    list.push_back(cardOf(*player));
    // Added to the card because the sort below reads its key from there. Equal values keep the
    // order of the roles.
    list.back()["coin"] = player->role.at("coin");
  }
  std::ranges::stable_sort(list, std::greater(), [key = SORTED_BY[t - 1]](const Json& card) {
    return card.at(key).get<std::int64_t>();
  });
  list.resize(std::min(list.size(), PLACES));
  return {{"t", t}, {"list", list}};
}

}  // namespace practice::rankings
