#include "features/ranking/commands.h"

#include "actions/steps.h"

namespace ranking {

using namespace actions;

void uploadranking(int index) {
  Command("setshowrank")
      .with("index", index)
      .done([](const Reply& reply) {
        const std::int32_t agreed = reply.integer("index");
        if (agreed == 1) info().order_coin = 1;
        if (agreed == 2) info().order_level = 1;
        if (agreed == 3) info().order_zdl = 1;
      })
      .send();
}

}  // namespace ranking
