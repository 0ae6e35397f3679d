#include "features/corps/commands.h"

#include "actions/goods.h"

namespace corps {

using namespace actions;

void ZZ_s_pespect_coupon(const std::string& id) {
  Command("s_pespect_coupon")
      .with("id", id)
      .done([](const Reply& reply) {
        addPairs(reply, "additems", [](const Pair& pair) {
          stacksChanged();
          toastObtained(pair);
        });
        spends("pespect", reply, "needpespect");
        core::send(core::HEADCOUNT_CHANGED);
      })
      .send();
}

}  // namespace corps
