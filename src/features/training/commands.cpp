/*
 * Sends the requests of idle training and passes their replies on. Opening hands over the whole
 * reply, buying stores the new times in info() and spends the money, and claiming experience
 * reports the new figures as a ServerTime.
 */
#include "features/training/commands.h"

#include "actions/steps.h"
#include "core/home_events.h"

namespace training {

using namespace actions;

void ui_xl_open() {
  Command("s_xl_open").always(tell(UI_XL_OPEN)).send();
}

void ui_s_xl_set_net(std::int32_t tt, std::int32_t mode) {
  Command("s_xl_set")
      .with("tt", tt)
      .with("t", mode)
      .ifStill([] { return info().xltime; })  // none has begun meanwhile
      .done([](const Reply& reply) {
        // Both values are stored before core::XIULAN_SET_END is told, because the status window
        // answers that event by reading them from info().
        take(reply, "xltime", info().xltime);
        take(reply, "tt", info().xltimetype);
      })
      .done(tell(core::XIULAN_SET_END))
      .done(toast("qv_ac_109"))
      .done([](const Reply& reply) { spends("money", reply, "needmoney"); })
      .done(tell(core::HEADCOUNT_CHANGED))
      .send();
}

void xiulianserverLv(std::int32_t t) {
  Command("s_xl_getexp")
      .with("t", t)
      .done(levelUpStep)
      .done([](const Reply& reply) {
        core::send(XIULIAN_SERVER_TIME_UPDATE,
                   {.num = reply.integer("xlc"), .t_num = reply.real("xltime")});
      })
      .done(tell(core::HEADCOUNT_CHANGED))
      .on(5, toast("qv_ac_69"))
      .on(4, toast("qv_ac_70"))
      .send();
}

}  // namespace training
