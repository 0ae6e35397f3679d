/*
 * Sends the guild war's commands to the server and passes each reply on as an event, a window's
 * data or a toast. Callers get no result back, so a page must listen before it asks. Both rankings
 * share one window, which is renamed by event for the running season.
 */
#include "features/guild_war/commands.h"

#include "actions/steps.h"
#include "core/public_data.h"
#include "features/ranking/commands.h"

namespace guild_war {

using namespace actions;

namespace {

void openRanking(const Reply& reply) {
  core::openWindow("Juntuanzhanpaihang", reply);
}

}  // namespace

void ui_gang_waropen() {
  Command("s_gang_waropen").done(tell(GET_GANG_WAROPEN)).send();
}

void ui_s_gang_warbmnet() {
  Command("s_gang_warbm")
      .done(toast("qv_ac_95"))
      .done([](const Reply& reply) {
        // The flag goes to 0 before the event, because the home page's red dot reads it when the
        // event arrives.
        core::PublicData::getInstance().isgwarr = 0;
        core::send(core::CHANGE_ISGWARR);
        core::send(UI_S_GANG_WARBM, reply);
      })
      .on(1, toast("qv_ac_86"))
      .on(2, toast("qv_ac_88"))
      .otherwise(toast("qv_ac_96"))
      .send();
}

void rank_jifenlist() {
  Command("s_gang_jfrank")
      .done(openRanking)
      .done(tell(JUNTUANBIAOTI))
      .otherwise(tell(core::HIDE_BUSY))
      .send();
}

void rank_jifenlistshangqi() {
  Command("s_gang_sqrank").done(openRanking).otherwise(tell(core::HIDE_BUSY)).send();
}

void rank_paihang() {
  Command("s_gang_sqrank")
      .done([](const Reply& reply) {
        core::send(ranking::RANK_INIT_LIST, ranking::RankList{reply.json("rank"), 4});
      })
      .otherwise(tell(core::HIDE_BUSY))
      .send();
}

}  // namespace guild_war
