/*
 * Works out waits, petition limits and answer costs from the server's clock and the player's
 * present state, and keeps no state of its own.
 */
#include "features/nation/city/rules.h"

#include <algorithm>

#include "actions/steps.h"
#include "core/snsdata.h"

namespace nation {

// A span of 600 that began 200 ago leaves 400; one that is over gives 0, not a negative rest.
double restOfWait(double span, double began) {
  return std::max(0.0, span - (core::snsdata::getInstance().ServerTime - began));
}

std::int32_t mostPetitions() {
  return 10 + actions::info().vip;
}

std::string petitionCount(std::int32_t waiting) {
  return std::to_string(waiting) + "/" + std::to_string(mostPetitions());
}

ui::Need answerCost(const std::string& cost, const CostRefusals& refusals) {
  // The cost reads "kind,id,count", and only "pack" uses the id. Missing fields become empty, and
  // an unlisted kind counts as met.
  std::vector<std::string_view> parts = core::split(cost, ',');
  parts.resize(3);
  const std::int32_t count = core::toInteger(parts[2]);
  if (parts[0] == "coin") return ui::silver(count, refusals.coin);
  if (parts[0] == "money") return ui::gold(count, refusals.money);
  if (parts[0] == "grain") return ui::need(actions::info().ty_grain >= count, refusals.grain);
  if (parts[0] == "pack") return ui::items(core::toInteger(parts[1]), count, refusals.pack);
  return {true, ""};
}

}  // namespace nation
