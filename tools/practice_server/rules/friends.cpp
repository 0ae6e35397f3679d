/*
 * Keeps a player's friends and hires helpers for the day. A hired id stands in two forms: as text
 * in `kept["hired"]` and as a number among the places of "szsids". The first list tells the daily
 * step which places to empty.
 */
#include "practice_server/rules/friends.h"

#include <algorithm>

#include "core/formatting.h"
#include "practice_server/feature.h"

namespace practice {
namespace {

constexpr std::size_t DEPLOYED_PLACES = 4, FIRST_HIRED_PLACE = 2;

// Pads a short list with zeros, so that the places can be indexed without a check.
std::vector<int> deployedPlaces(const Player& player) {
  std::vector<int> places = numbersOf(player.role.at("szsids"));
  places.resize(DEPLOYED_PLACES);
  return places;
}

}  // namespace

Json& friendsOf(Player& player) {
  return player.kept["friends"]["list"];
}

// The pointer leads into the list itself, so use it before rows are added or removed.
Json* findFriend(Player& player, const std::string& sid) {
  for (Json& row : friendsOf(player))
    if (row.at("sid") == sid) return &row;
  return nullptr;
}

Json hire(Call& call, const std::string& sid, int full) {
  Json& role = call.player.role;
  Json& hired = call.player.kept["hired"];
  require(std::ranges::count(hired, Json(sid)) == 0, 3);
  require(hired.size() < DEPLOYED_PLACES - FIRST_HIRED_PLACE, full);
  const auto price = static_cast<std::int64_t>(core::getGuyongCoin(role["level"]));
  Json reply = spend(call, {Good::coin(price)}, 4).asCosts();

  hired.push_back(sid);
  std::vector<int> places = deployedPlaces(call.player);
  // With 51,0,0,0 the id 77 gives 51,0,77,0, and the next one goes to the last place.
  places[places[FIRST_HIRED_PLACE] == 0 ? FIRST_HIRED_PLACE : FIRST_HIRED_PLACE + 1] =
      core::toInteger(sid);
  role["szcount"] = places.size();
  reply["szsids"] = role["szsids"] = listOf(places);
  return reply;
}

NEW_DAY(hires) {
  Json& hired = call.player.kept["hired"];
  if (hired.empty()) return;
  std::vector<int> places = deployedPlaces(call.player);
  for (const Json& sid : hired) std::ranges::replace(places, core::toInteger(sid), 0);
  call.player.role["szsids"] = listOf(places);
  hired.clear();
}

}  // namespace practice
