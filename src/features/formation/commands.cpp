/*
 * Sends the formation's commands and passes the replies on as events, from which the windows
 * redraw. A sweep is settled here from its reply, while a fight is handed to the battle page.
 */
#include "features/formation/commands.h"

#include "actions/fights.h"
#include "actions/goods.h"
#include "actions/steps.h"
#include "ui/blocks/needs.h"

namespace formation {

using namespace actions;

namespace {

void takeSweep(const Reply& reply) {
  if (reply.integer("t") != SWEEP) return;
  addPairs(reply, "items", toastCounted);
  taskUpdate(reply);
  // The goods are added before the events go out, so that a listener reading the player's data
  // finds them there.
  core::send(PACK_ITEM_CHANGE, {});
  core::send(core::HEADCOUNT_CHANGED);
  core::send(BAGUAZHEN_WAR_UPDATE, reply);
}

}  // namespace

void ui_z_bgz_dakai_net() {
  Command("z_bgz_dakai").always(tell(UI_Z_BGZ_DAKAI)).send();
}

void ui_z_bgz_war_net(Attack t) {
  if (t != FIGHT)
    Command("z_bgz_war").with("t", static_cast<std::int32_t>(t)).done(takeSweep).send();
  else if (ui::met({noFightRuns()}))
    showFight(core::STAR_WAR_WITH_BAGUAZHEN);
}

void ui_z_bgz_restage_net() {
  Command("z_bgz_restage")
      .done([](const Reply& reply) { spends("money", reply, "needmoney"); })
      .done(tell(core::HEADCOUNT_CHANGED))
      .done(tell(BAGUAZHEN_RESET_UPDATE))
      .send();
}

}  // namespace formation
