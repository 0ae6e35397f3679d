/*
 * Sends the challenge's commands to the server and passes the replies on as events, so that the
 * windows needn't know about the commands' handling.
 */
#include "features/challenge/commands.h"

#include "actions/steps.h"
#include "core/public_data.h"

namespace challenge {

using namespace actions;

void ui_s_sjtz_dk_net() {
  Command("s_sjtz_dk").done(tell(UI_S_SJTZ_DK)).send();
}

// The event is sent for every reply, because the page itself tells the refusals apart.
void ui_s_sjtz_bm_net() {
  Command("s_sjtz_bm").done(taskUpdate).always(tell(UI_S_SJTZ_BM)).send();
}

// A reply leads to just one of two events: XUANZHAN_END on success, XUANZHAN_OVER for any other
// code. Either one closes the declaring dialogs.
void ui_s_sjtz_xz_net(const std::string& fbid, std::int32_t stageid) {
  Command("s_sjtz_xz")
      .with("fbid", fbid)
      .with("stageid", stageid)
      .with("t", 1)
      .done([](const Reply& reply) {
        core::send(XUANZHAN_END, {reply.integer("fbid"), reply.integer("stageid")});
      })
      .done(taskUpdate)
      .done(toast("qv_ac_85"))
      .done([] { core::PublicData::getInstance().issjtzr = 0; })
      .done(tell(core::CHANGE_ISSJTZR))
      .on(5, toast("qv_ac_86"))
      .on(6, toast("qv_ac_87"))
      .on(7, toast("qv_ac_88"))
      .otherwise(toast("qv_ac_89"))
      .always([](const Reply& reply) {
        if (reply.ret() != 0) core::send(XUANZHAN_OVER);
      })
      .send();
}

void ui_s_sjtz_czmd_net() {
  Command("s_sjtz_czmd").always(tell(UI_SJTZ_CZMD)).send();
}

void ui_s_sjtz_jqzk_net() {
  Command("s_sjtz_jqzk").always(tell(UI_S_SJTZ_JQZK)).send();
}

}  // namespace challenge
