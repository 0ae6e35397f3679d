#include "actions/gems.h"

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

}  // namespace actions
