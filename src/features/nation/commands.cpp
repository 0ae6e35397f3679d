#include "features/nation/commands.h"

#include "actions/goods.h"
#include "core/language.h"
#include "features/bag/commands.h"

namespace nation {

using namespace actions;

void ui_s_ty_shop_buy_net(const std::string& count, double itemid) {
  Command("s_ty_shop_buy")
      .with("count", count)
      .with("itemid", itemid)
      .done([](const Reply& reply) {
        if (double price = 0; take(reply, "needgredit", price)) {
          info().ty_gredit -= price;
          core::alertWindowQV(core::Language::getstr("qv_xhzg") + ":" + reply.text("needgredit"),
                              core::ToastColour::Loss);
        }
        addPairs(reply, "additem", [](const Pair& pair) {
          stacksChanged();
          addItemMsg(pair.id);
        });
        core::send(core::HEADCOUNT_CHANGED);
        core::send(bag::UPDATE_BAOXIANG_INFO);
      })
      .send();
}

}  // namespace nation
