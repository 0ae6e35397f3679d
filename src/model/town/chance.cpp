/*
 * Seeds a private generator once, then draws every number from it.
 */
#include "model/town/chance.h"

#include <random>

namespace model {

Chance evenChance() {
  return [dice = std::minstd_rand(std::random_device()())]() mutable {
    return std::uniform_real_distribution<>()(dice);
  };
}

}  // namespace model
