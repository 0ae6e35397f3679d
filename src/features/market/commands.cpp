#include "features/market/commands.h"

#include "actions/steps.h"

namespace market {

using namespace actions;

namespace {

Command opening() {
  return Command("s_jysc_open").always([](const Reply& reply) {
    core::openPage("qvsellmainwin", reply);
  });
}

}  // namespace

void getshichangjiaoyiData() {
  opening().send();
}

void getshichangjiaoyiData2() {
  opening().always(tell(SHOW_SPECIAL_OFFERS)).send();
}

}  // namespace market
