/*
 * Sends the request to train a gate and, on success, books its cost and results.
 */
#include "features/gates/commands.h"

#include "actions/command.h"
#include "actions/goods.h"
#include "actions/steps.h"
#include "model/gates.h"

namespace gates {

using namespace actions;

void ui_xiushentang_uplv(std::int32_t t) {
  // The first handler brings the player's data up to date before the second tells the event,
  // because the listeners redraw from that data.
  Command("z_sst_uplv")
      .with("t", t)
      .done([](const Reply& reply) {
        if (spends("coin", reply, "needcoin", If::NotZero)) core::send(core::HEADCOUNT_CHANGED);
        removePairs(reply, "needitem", [](const Pair&) { stacksChanged(); });
        resetAttributes(reply);
        if (reply.has("zhanli")) info().zhanli = reply.integer("zhanli");
        model::readGates(info(), reply);
      })
      .done(tell(UI_XIUSHENTANG_UPLV))
      .send();
}

}  // namespace gates
