/*
 * Fights the waves in order with one `own` side, so wounds, spent mana and losses carry over.
 */
#include "practice_server/fight/run.h"

namespace practice {

platform::Json fightRun(Side own, std::vector<Side> waves, Chance& chance,
                        const char* countOfOthers) {
  platform::Json run = platform::Json::array();
  std::size_t others = 0;
  for (const Side& wave : waves) others += wave.size();
  for (Side& wave : waves) {
    // Taken before the fight, which removes the fallen from both sides. Waves of 3 and 2 are told
    // as 5, then 2.
    const platform::Json counts{{"gsyc", own.size()}, {countOfOthers, others}};
    others -= wave.size();
    Fight result = fight(own, wave, chance);
    result.record.update(counts);
    result.record["islast"] = !result.won || others == 0 ? 1 : 0;
    run.push_back(result.record);
    if (!result.won) break;
  }
  return run;
}

}  // namespace practice
