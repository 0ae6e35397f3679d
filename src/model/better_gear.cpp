/*
 * Finds the places where the bag can improve the hero's gear. One pass over the rows notes each
 * place's best loose score and collects the worn pieces; the answer is built from both afterwards,
 * since a loose piece may come after the worn one it beats.
 */
#include "model/better_gear.h"

#include <algorithm>
#include <array>

namespace model {

std::vector<std::int32_t> placesForBetterGear(const PackItemLibQV& bag) {
  constexpr std::int32_t PLACES = 9;  // where a hero wears gear, from 1 on
  // 0 stands for no loose piece, so one that scores 0 or less never brings up its place.
  std::array<std::int32_t, PLACES + 1> best{};
  std::array<bool, PLACES + 1> taken{};
  std::vector<const PackItemDataQV*> worn;
  for (const PackItemLibQV::Row& row : bag.list) {
    if (!row->isHeroGear()) continue;
    const std::int32_t place = row->spdata->position;
    if (place < 1 || place > PLACES) continue;
    if (row->status == 0) {
      best[place] = std::max(best[place], row->NewScore());
    } else {
      taken[place] = true;
      worn.push_back(row.get());
    }
  }
  std::vector<std::int32_t> places;
  for (std::int32_t place = 1; place <= PLACES; ++place)
    if (best[place] != 0 && !taken[place]) places.push_back(place);
  for (const PackItemDataQV* row : worn) {
    const std::int32_t place = row->spdata->position;
    // A tie isn't better: a loose 120 against a worn 120 adds nothing.
    if (best[place] != 0 && row->NewScore() < best[place]) places.push_back(place);
  }
  return places;
}

}  // namespace model
