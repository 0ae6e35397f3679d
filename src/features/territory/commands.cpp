/*
 * Sends the territory mode's requests and passes the answers on as events. What a purchase changes
 * is kept in the player's shared info, while a ranking travels inside its event.
 */
#include "features/territory/commands.h"

#include "actions/fights.h"
#include "actions/steps.h"
#include "features/arena/commands.h"

namespace territory {

using namespace actions;

void ui_z_jsrh_open_net() {
  Command("z_jsrh_open").always(tell(UI_S_Z_JSRH_OPEN)).send();
}

void jiangshan__pipei_war(std::int32_t s_type) {
  showFight(core::STAR_WAR_WITH_JIANGSHAN, core::Fields(platform::Json{{"s_type", s_type}}));
}

void jiangshan_tiaozhan_log() {
  Command("z_jsrh_deklog").always(arena::openChallengeLog).send();
}

void ui_z_jsrh_buynum() {
  Command("z_jsrh_buynum")
      .done([](const Reply& reply) {
        spends("money", reply, "needmoney");
        core::send(core::HEADCOUNT_CHANGED);
        // The domain tab redraws from these values on UPDATE_JIANGSHAN_BUY, so they are set before
        // it is sent.
        take(reply, "surc", info().jingshan_shengyu_cishu);
        take(reply, "buyc", info().jingshan_buyc_cishu);
        take(reply, "buymoney", info().jingshan_buymoney);
        core::send(UPDATE_JIANGSHAN_BUY);
      })
      .send();
}

void jingshan_rank_list(std::int32_t t) {
  Command("z_jsrh_ranking")
      .with("t", t)
      .done([](const Reply& reply) {
        // The type comes from the reply and not from the request, so that the ranking tab can file
        // a late answer under the right domain.
        core::send(RANK_JIANGSHAN_INIT_LIST,
                   DomainRanking{reply.json("ranking"), reply.integer("t")});
      })
      .otherwise(tell(core::HIDE_BUSY))
      .send();
}

}  // namespace territory
