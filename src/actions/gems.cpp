/*
 * Puts gems that the server lists back into the player's bag. Both functions look for a stack of
 * the gem first: a stack that is found grows, and otherwise a new row is added. The callback comes
 * last, so it can already read the changed bag.
 */
#include "actions/gems.h"

#include <algorithm>

#include "actions/steps.h"

namespace actions {

void returnGems(std::string_view gems, const std::function<void(std::int32_t)>& each) {
  model::PackItemLibQV returned;
  returned.setBaoshiData(gems);
  for (const model::PackItemLibQV::Row& gem : returned.list) {
    model::PackItemLibQV& bag = getMe().packlib_new;
    if (const auto stack = bag.getItem(gem->itemid)) {
      stack->baoshiExp = gem->baoshiExp;
      bag.addItemOld(gem->itemid, gem->itemcount);
    } else {
      bag.addItem(gem);
    }
    if (each) each(gem->itemid);
  }
}

void returnSingleGems(const platform::Json& gems,
                      const std::function<void(std::int32_t, bool)>& each) {
  if (!gems.is_array()) return;
  model::PackItemLibQV& bag = getMe().packlib_new;
  for (const platform::Json& entry : gems) {
    const std::vector<std::string> fields = core::splitToKeep(core::toText(entry), ',');
    if (fields.size() < 2) continue;
    const std::int32_t gem = core::toInteger(fields[0]), experience = core::toInteger(fields[1]);
    const auto stack = bag.getItem(gem);
    if (stack) {
      // With 120 on the stack and 80 on the gem, the stack stays at 120.
      stack->baoshiExp = std::max(stack->baoshiExp, experience);
      ++stack->itemcount;
    } else {
      bag.addBaoshiItem(gem, 1, experience);
    }
    // Looks again, because the gem may not have been added; `stack` still tells whether it was
    // held before.
    if (bag.getItem(gem)) each(gem, stack != nullptr);
  }
}

}  // namespace actions
