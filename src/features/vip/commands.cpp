/*
 * Sends the requests for the VIP packs and books, the daily gift and the contact gift. The helpers
 * at the top book what a reply brings into the player's goods and money, and events then tell the
 * windows to redraw.
 */
#include "features/vip/commands.h"

#include "actions/goods.h"
#include "core/language.h"

namespace vip {

using namespace actions;

namespace {

void takePack(const Reply& reply) {
  spends("money", reply, "needmoney", If::NotZero);
  core::send(core::HEADCOUNT_CHANGED);
  addPairs(reply, "getitems", toastDrawn);
  stacksChanged();
}

void takeDailyGift(const Reply& reply) {
  // Set before any event goes out, because the daily gift's window reads this flag to draw its
  // button.
  info().vipdgf = 1;
  addGiftStacks(reply, "items");
  addGearRows(reply, "itemsmd5", addItemMsg);
  addGiftStacks(reply, "addgem");
  addGiftSouls(reply);
  gains("money", reply, "money", If::NotZero);
  gainsGiftCounters(reply);
  core::send(core::HEADCOUNT_CHANGED);
}

void takeContactGift(const Reply& reply) {
  addPairs(reply, "items", [](const Pair& pair) {
    stacksChanged();
    toastCounted(pair);
  });
}

}  // namespace

void ui_vip_lb_opennet() {
  Command("vip_lb_open").always(tell(UI_VIP_LB_OPEN)).send();
}

bool setVipLib(std::int32_t t) {
  // 0 is the default and stands for nothing chosen, so no request is made.
  if (t == 0) return false;
  return Command("vip_lb")
      .with("t", t)
      .done(takePack)
      .on(2, toast("qv_ac_64"))
      .on(3, toast("qv_ac_65"))
      .always([t](const Reply& reply) {
        // The event carries `t` so that the window can take back the mark it set on that pack at
        // the tap. A refused book sends its id, which matches no pack's level and so changes
        // nothing there.
        if (reply.ret() != 0) core::send(VIP_LB_REFUSED, t);
      })
      .send();
}

void GetVipDayF() {
  Command("s_get_vipdgf")
      .guard(&ActionCenter::getVipDayNet)
      .done(takeDailyGift)
      .done(tell(VIP_DAY_HAS_GET))
      .send();
}

void ui_viphuikui_daygift() {
  Command("z_vip_fwOpen").always(tell(UI_HD_VIPHUIKUI_GIFT)).send();
}

void ui_viphuikui_qq(const std::string& qq) {
  Command("z_vip_fwQq")
      .with("qq", qq)
      .always(takeContactGift)
      .done([] { info().getVipFw = 1; })
      .done(tell(UI_HIDE_VIPHUIKUI_BTN))
      .always(tell(UI_HD_VIPHUIKUI_QQ))
      .send();
}

}  // namespace vip
