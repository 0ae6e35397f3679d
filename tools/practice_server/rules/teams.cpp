/*
 * Looks up a player's team in the world's state, and turns the roles he has deployed into cards
 * for a fight. Deployment is read from his own "szsids" and does not depend on the team.
 */
#include "practice_server/rules/teams.h"

#include <algorithm>

#include "practice_server/fight/fighters.h"
#include "practice_server/lists.h"

namespace practice {

// Points into the list in the world's state, so do not hold it across a change to that list.
Json* teamOf(World& world, const Player& player) {
  for (Json& team : world.state("teams")["list"])
    if (std::ranges::count(team.at("members"), player.role.at("sid")) > 0) return &team;
  return nullptr;
}

std::vector<const Player*> teamMates(World& world, const Player& player) {
  std::vector<const Player*> mates;
  if (const Json* team = teamOf(world, player))
    for (const Json& sid : team->at("members"))
      if (sid != player.role.at("sid")) mates.push_back(world.findRole(sid));
  return mates;
}

Side companionsOf(const World& world, const Player& player) {
  constexpr std::size_t ROOM = 2;  // places on the field beside the player
  Side companions;
  // A 0 is skipped, as is an id without a role; neither uses up room.
  for (const int sid : numbersOf(player.role.at("szsids"))) {
    const Player* other = sid == 0 ? nullptr : world.findRole(std::to_string(sid));
    if (!other || companions.size() == ROOM) continue;
    const Json& role = other->role;
    companions.push_back(peerOf(player, role.at("sid"), role.at("username"),
                                core::toInteger(role.at("headurl")), "self"));
    // The card is made from the player's strength; only the level shown is the companion's own.
    companions.back().level = role.at("level");
  }
  return companions;
}

}  // namespace practice
