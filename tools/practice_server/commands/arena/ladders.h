#pragma once

#include <string>
#include <vector>

#include "practice_server/feature.h"
#include "practice_server/fight/simulator.h"

// Orders of places: the personal ladder, one for each nation, and one for each domain.
namespace practice::arena {

constexpr int FREE_ATTEMPTS = 5;
int priceOfAttempt(int bought);

// A role, or a rival without a profile who is a weaker copy of one.
struct Holder {
  std::string sid, name;
  const Player* model;
  double strength = 1;

  static Holder of(const World& world, const std::string& sid);
  int type() const { return strength < 1 ? 2 : 1; }
  int face() const;
  int power() const;
  Fighter fighter() const;
};

// A ladder is filled when it is first used. Players who have `kept.arena.first_places` stand there
// from then on; others join at the last place.
class Ladder {
 public:
  static Ladder personal(World& world);
  static Ladder ofNation(World& world, const Player& player);
  static Ladder ofDomain(World& world, int domain);  // 0 poison, 1 water, 2 fire

  int size() const { return static_cast<int>(ids_.size()); }
  Holder at(int place) const { return Holder::of(world_, ids_.at(place - 1)); }
  int placeOf(const std::string& sid) const;  // 0 for none
  int join(const Player& player);             // gives his place
  void swap(int place, int other) { std::swap(ids_[place - 1], ids_[other - 1]); }

 private:
  Ladder(World& world, const std::string& name, int nation, int copiesOfEach, int firstShift = 0);

  World& world_;
  Json& ids_;
};

// Writes a challenge into the log of its holder, if he is a role.
void logChallenge(Call& call, const Holder& holder, const char* log, bool held);

}  // namespace practice::arena
