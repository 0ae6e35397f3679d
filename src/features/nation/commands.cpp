/*
 * Builds three server commands and books what their replies bring into the player's own record.
 * For a purchase and a change of nation the record is altered first and the events go out last, so
 * a listener that reads the record again, as the merit shop does, finds the new figures.
 */
#include "features/nation/commands.h"

#include "actions/goods.h"
#include "core/language.h"
#include "features/bag/commands.h"
#include "features/role/commands.h"

namespace nation {

using namespace actions;

namespace {

// The step holds the bare pointer until a reply comes, so the key must be a string literal or
// something else that lives as long.
Step changeRefused(const char* reasonKey) {
  return [reasonKey] {
    core::alertWindowTitle(core::Language::getstr("qv_ac_129"), core::Language::getstr(reasonKey));
  };
}

}  // namespace

void onGeTYMainData() {
  Command("s_ty_open").done(tell(GET_TY_MAIN_DATA)).send();
}

void ui_s_ty_shop_buy_net(const std::string& count, double itemid) {
  Command("s_ty_shop_buy")
      .with("count", count)
      .with("itemid", itemid)
      .done([](const Reply& reply) {
        // The merit goes down by what the reply says was charged; a reply without a price leaves
        // it alone.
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

void zhuanhuan_guoji(std::int32_t camp) {
  Command("z_ctry_ch")
      .with("camp", camp)
      .done([](const Reply& reply) {
        removePairs(reply, "needitem", [](const Pair&) { stacksChanged(); });
        // The new nation comes from the reply, not from the argument, and has to be stored before
        // the event below.
        take(reply, "camp", info().zhenying);
        core::send(role::UPDATE_ZHENYING_INFO);
      })
      .done(toast("qv_ac_122"))
      .on(2003, changeRefused("qv_ac_123"))
      .on(2020, changeRefused("qv_ac_124"))
      .on(2021, changeRefused("qv_ac_125"))
      .on(2022, changeRefused("qv_ac_126"))
      .on(2023, changeRefused("qv_ac_127"))
      .on(2024, changeRefused("qv_ac_128"))
      .send();
}

}  // namespace nation
