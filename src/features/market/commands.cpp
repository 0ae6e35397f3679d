#include "features/market/commands.h"

#include "actions/steps.h"

namespace market {

using namespace actions;

void getshichangjiaoyiData() {
  Command("s_jysc_open")
      .always([](const Reply& reply) { core::openPage("qvsellmainwin", reply); })
      .send();
}

}  // namespace market
