/*
 * Asks for the state of the front hall and claims plaque rewards, announcing both replies as
 * events.
 */
#include "features/residence/commands.h"

#include "actions/command.h"
#include "actions/steps.h"

namespace residence {

using namespace actions;

void getQianTingData() {
  Command("s_lobby_open")
      .done([](const Reply& reply) {
        core::send(LOBBY_OPENED, {.getstr = reply.text("v"), .cid = reply.text("cid")});
      })
      .send();
}

void getQianTingGetData(const std::string& t) {
  Command("s_lobby_get")
      .with("t", t)
      .done([](const Reply& reply) {
        if (gains("money", reply, "addmoney")) core::send(core::HEADCOUNT_CHANGED);
        // Converts from the server's count to the hall's: 3 announces plaque 2, and 0 announces
        // nothing.
        if (reply.integer("t") > 0) core::send(PLAQUE_CLAIMED, reply.integer("t") - 1);
      })
      .send();
}

}  // namespace residence
