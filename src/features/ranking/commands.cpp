/*
 * Fetches ranking lists, passing them on as an event with their type, and records which rankings
 * the player agreed to join.
 */
#include "features/ranking/commands.h"

#include "actions/steps.h"

namespace ranking {

using namespace actions;

void rank_list(std::int32_t t) {
  Command("rank")
      .with("t", t)
      .done([](const Reply& reply) {
        core::send(RANK_INIT_LIST, RankList{reply.json("list"), reply.integer("t")});
      })
      .otherwise(tell(core::HIDE_BUSY))
      .send();
}

void uploadranking(int index) {
  Command("setshowrank")
      .with("index", index)
      .done([](const Reply& reply) {
        // The flag follows the index in the reply, not the one sent, and changes only once the
        // server has answered.
        const std::int32_t agreed = reply.integer("index");
        if (agreed == 1) info().order_coin = 1;
        if (agreed == 2) info().order_level = 1;
        if (agreed == 3) info().order_zdl = 1;
      })
      .send();
}

}  // namespace ranking
