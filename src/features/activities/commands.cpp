/*
 * Sends the requests of the activity windows and passes their outcome on as view events. The three
 * fetches hand over the reply itself; the purchase books the money spent, shows a toast and raises
 * events without data, with another toast for code 4.
 */
#include "features/activities/commands.h"

#include "actions/steps.h"

namespace activities {

using actions::Command;
using actions::tell;
using actions::toast;

void ui_hd_kf_info() {
  Command("wekt_osa_list").busy().always(tell(UI_HD_KF_INFO)).send();
}

void ui_s_hd_hebdo_open_net() {
  Command::inOrder({{"ac", "s_hd_hebdo_open"}, {"type", 3000}}).always(tell(UI_HEBDO_OPEN)).send();
}

void ui_s_7_day_qianggou_net() {
  Command("z_hd_sevPanBuy").always(tell(UI_7_DAY_QIANGGOU)).send();
}

void hd_7day_buy() {
  Command("s_hd_hebdo_buy")
      .done([](const net::Reply& reply) { actions::spends("money", reply, "needmoney"); })
      .done(toast("qv_ac_73"))
      .done(tell(HD_7DAY_GIFT_BUY))
      .done(tell(core::HEADCOUNT_CHANGED))
      .on(4, toast("qv_ac_74"))
      .send();
}

void huodong_list() {
  Command("s_hd_info").send();
}

}  // namespace activities
