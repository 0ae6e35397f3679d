#include "features/campaign/commands.h"

#include "actions/steps.h"
#include "core/war_events.h"

namespace campaign {

void ui_s_fuben_map_net(std::int32_t fbid) {
  actions::Command("s_fuben_map")
      .with("fbid", fbid)
      .done([](const net::Reply& reply) {
        actions::take(reply, "fbid", actions::info().curfbid);
        if (actions::info().level >= 5) core::send(core::GET_NEW_WAR_EFFCT_DATA_AC);
        core::send(core::CHAGE_CUR_STAGE_ID);
      })
      .send();
}

}  // namespace campaign
