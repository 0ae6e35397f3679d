/*
 * Buys one more dungeon try. The price and the new count are booked before the events go out,
 * because the dungeon list redraws from them.
 */
#include "features/team_dungeon/commands.h"

#include "actions/steps.h"

namespace team_dungeon {

using namespace actions;

void ui_s_fuben_zdtzbuy_net() {
  Command("s_fuben_zdtzbuy")
      .done([](const Reply& reply) {
        spends("money", reply, "needmoney", If::Always);
        info().fbteambuyc = reply.integer("fbteambuyc");
        core::send(core::HEADCOUNT_CHANGED);
        core::send(UPDATE_ZUDUI_NUM);
      })
      .otherwise(toast("qv_ac_108"))
      .send();
}

}  // namespace team_dungeon
