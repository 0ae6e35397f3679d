#include "features/campaign/commands.h"

#include "actions/steps.h"
#include "core/war_events.h"
#include "net/command_watch.h"

namespace campaign {

using namespace actions;

// The battle page may have just asked for the same stage. Its reply then counts for both.
void ui_s_fuben_map_net(std::int32_t fbid) {
  const auto move = [](const Reply& reply) { take(reply, "fbid", info().curfbid); };
  const auto ask = [=] { Command("s_fuben_map").with("fbid", fbid).done(move).send(); };
  net::CommandWatch::run(ask, [](bool moved) {
    if (!moved) return;
    if (info().level >= 5) core::send(core::GET_NEW_WAR_EFFCT_DATA_AC);
    core::send(core::CHAGE_CUR_STAGE_ID);
  });
}

}  // namespace campaign
