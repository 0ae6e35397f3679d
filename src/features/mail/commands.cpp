#include "features/mail/commands.h"

#include "actions/steps.h"

namespace mail {

using namespace actions;

void getYoujianData() {
  Command("getGiftList")
      .busyUntilShown()
      .always([](const Reply& reply) { core::openWindow("youxiang", reply); })
      .send();
}

}  // namespace mail
