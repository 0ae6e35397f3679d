/*
 * Sends the welfare commands and carries their replies into the player's info, his pack and the
 * view events. Where a command both changes data and raises an event, the handler that changes the
 * data is chained first, so that listeners read the new state. Both sign-ins pay out through one
 * shared function, while the level gifts have handlers of their own for the newer and the older
 * reply. Commands that use `always` pass on failed replies too, and leave the check to the
 * receiver.
 */
#include "features/welfare/commands.h"

#include <algorithm>

#include "actions/goods.h"
#include "core/home_events.h"
#include "core/language.h"
#include "model/gifts.h"
#include "model/rewards.h"
#include "model/vip.h"

namespace welfare {

using namespace actions;
using core::Language;

namespace {

// Currency is added to a counter in the player's info; every other kind of reward is treated as a
// pack item.
bool isCurrency(const model::Reward& reward) {
  return reward.kind == "money" || reward.kind == "coin";
}

// Both sign-ins pay "kind,id,count,kind,id,count". A list with a field too many or too few pays
// nothing.
void takeSignItems(const Reply& reply) {
  const std::string triples = reply.text("signitem");
  // "coin,0,100,pack,21100,2" has six fields and pays twice; with one field missing, the triples
  // could no longer be told apart.
  if (core::split(triples, ',').size() % 3 != 0) return;
  for (const model::Reward& reward : model::readRewards(triples)) {
    if (isCurrency(reward)) {
      info().countAdd(reward.kind, reward.count);
      core::send(core::HEADCOUNT_CHANGED);
    } else {
      const std::int32_t held = getMe().buySetPack(reward.id, reward.count);
      // The event's count is the result of buySetPack, not the number gained.
      core::send(PACK_ITEM_CHANGE, {.type = "pack2", .id = reward.id, .count = held});
      addItemMsg(reward.id);
    }
  }
}

// The sign-in's reply also tells what the player's recharges have changed since the login.
void takeVipState(const Reply& reply) {
  // An empty text leaves the stored index as it is.
  if (!reply.text("payindex").empty()) info().payindex = reply.text("payindex");
  if (!reply.text("doubleindex").empty()) info().doubleindex = reply.text("doubleindex");
  if (take(reply, "daypaynum", info().daypaynum) && info().daypaynum >= info().vip)
    core::send(core::HIDE_DAY_GIFT_ICON);
  // The old level is kept before `take` overwrites it, so that the message appears only for a real
  // change. The pill caps are set whenever the reply names a level, even the same one.
  if (const std::int32_t before = info().vip; take(reply, "vip", info().vip)) {
    if (info().vip != before)
      core::alertWindowQV(Language::getstr("qv_ac_97", {{"num", info().vip}}));
    model::setPillCaps(info());
  }
  take(reply, "vipexp", info().vipexp);
  take(reply, "vipcard1", info().vipcard1);
  take(reply, "vipcard2", info().vipcard2);
}

void takeSignIn(const Reply& reply) {
  info().signcount = reply.integer("signcount");
  // Set without asking the reply, because this handler runs only after a success.
  info().daysign = 1;
  takeSignItems(reply);
  if (reply.has("abt")) resetAttributes(reply);
  // A value of zero keeps the strength already stored.
  if (reply.integer("zdl") > 0) info().zhanli = reply.integer("zdl");
  takeVipState(reply);
  taskUpdate(reply);
  core::send(core::UPDATE_QIANDAO_TIP);
  // takeSignItems sends this event for currency only, while the VIP figures may have changed as
  // well.
  core::send(core::HEADCOUNT_CHANGED);
}

void noteClaimedLevel(const std::string& level) {
  std::string& claimed = info().getgiftlevel;
  // Whole entries are compared, so "5" is not taken for part of "15". With "5,10" stored, "15"
  // makes "5,10,15" and a second "10" changes nothing.
  if (level.empty() || std::ranges::count(core::split(claimed, ','), level) > 0) return;
  claimed += (claimed.empty() ? "" : ",") + level;
}

void takeLevelGift(const Reply& reply) {
  noteClaimedLevel(reply.text("index"));
  addGearRows(reply, "itemsmd5", addItemMsg);
  for (const model::Reward& reward : model::readRewards(reply.text("gift"))) {
    if (isCurrency(reward)) {
      info().countAdd(reward.kind, reward.count);
    } else {
      // No event per item here, unlike takeSignItems: one stacksChanged after the loop serves all
      // of them.
      getMe().buySetPack(reward.id, reward.count);
      addItemMsg(reward.id);
    }
  }
  addDragonSoulRows(reply, "toki");
  stacksChanged();
  core::send(core::HEADCOUNT_CHANGED);
}

void takeOlderLevelGift(const Reply& reply) {
  // A gift of money ends the handling here; gear and items are looked for only in a reply without
  // it.
  if (gains("money", reply, "money", If::AboveZero)) {
    alertWindow(Language::getstr("text_lingqushengji", {{"count", reply.integer("money")}}));
    return core::send(core::HEADCOUNT_CHANGED);
  }
  ReceivedItems received;
  if (reply.has("itemsmd5")) {
    received.addOlderGear(reply);
  } else if (reply.has("itemid")) {
    const std::int32_t item = reply.integer("itemid");
    // This form of the reply names an item but no number, so one piece is added.
    stackChanged({item, 1, getMe().buySetPack(item, 1)});
    received.listItem(item, 1);
  }
  received.show();
}

}  // namespace

void ui_s_sign_net() {
  // takeSignIn must stay before the event, since the calendar reads signcount when it hears it.
  Command("s_sign").done(takeSignIn).done(tell(UI_S_SIGN)).otherwise(toast("qv_ac_99")).send();
}

void getQiandaoData() {
  Command("getqiandao")
      .always([](const Reply& reply) {
        core::openWindow("qiandaowin", core::Fields({{"isget", reply.json("isget")},
                                                     {"num", reply.json("num")},
                                                     {"item", reply.json("items")},
                                                     {"currget", reply.json("currget")}}));
      })
      .send();
}

void qiandao_open_net() {
  Command("wekt_osa_osing")
      .done([](const Reply& reply) {
        take(reply, "osaSign", info().osaSign);
        take(reply, "osaSignCount", info().osaSignCount);
      })
      .done(tell(UI_HD_QIANDAO_OPEN))
      .send();
}

void qiandao_kaifu() {
  Command("wekt_osa_sign")
      .done([](const Reply& reply) {
        // The count is taken only if the reply has it, but the day is marked in any case. The rows
        // read both when the event refreshes them or a button is pressed.
        info().osaSign = 1;
        take(reply, "osaSignCount", info().osaSignCount);
        takeSignItems(reply);
      })
      .done(tell(UI_HD_QIANDAO_CUM))
      .on(1, toast("kaifu_yiqiandao1"))
      .on(4005, toast("kaifu_jieshu"))
      .send();
}

void ui_getlevelgiftlist() {
  Command("getlevelgiftlist").busy().always(tell(UI_GETLEVELGIFTLIST)).send();
}

void ui_chengzhang_getlevelgift_net(std::int32_t index) {
  Command("getlevelgift")
      .with("index", index)
      .done(takeLevelGift)
      .done(tell(UI_CHENGZHANG_GETLEVELGIFT))
      .otherwise(toast("qv_ac_91"))
      .send();
}

void getLevelGift() {
  Command("memberLevelGift")
      .done([](const Reply& reply) {
        // These gifts are entered in the gift library, not in the pack.
        for (const model::Reward& gift : model::readItemPairs(reply.text("getitems"))) {
          model::GiftLib::getInstance().addGift(
              core::Fields({{"itemid", gift.id}, {"fromid", 0}, {"itemcount", gift.count}}));
        }
      })
      .done(toast("text_pgiftcoderesult", core::ToastColour::Gain))
      .send();
}

void ui_getlevelgift_net(std::int32_t t, std::int32_t index) {
  // The handler sees failed replies too, so it acts only on the fields it finds.
  Command("getlevelgift").with("t", t).with("index", index).always(takeOlderLevelGift).send();
}

void ui_hd_daygift() {
  // The gift window checks the result itself and hides after a failure, so it has to hear of one.
  Command("s_hd_daypay").always(tell(UI_HD_DAY_GIFT)).send();
}

}  // namespace welfare
