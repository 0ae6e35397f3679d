/*
 * Sends the mine's requests and carries their replies into the player's data. The handlers change
 * the data first and then send events, so that listeners find the new state. Login, dig and boss
 * rank pass on refusals too, because their views must react to them; stopping and buying time tell
 * their views of a success.
 */
#include "features/mine/commands.h"

#include "actions/commands.h"
#include "actions/fights.h"
#include "actions/steps.h"

namespace mine {

using namespace actions;

namespace {

constexpr double BOUGHT_SECONDS = 3600;

// Serves a seizure that was won and one that was lost: either adds to the count of seizures and
// shows the fight.
void showSeizure(const Reply& reply) {
  ++info().wakuangqd;
  showFight(core::STAR_WAR_WITH_KUANG, reply.object("info"));
}

void paySlot(const Reply& reply) {
  if (spends("coin", reply, "needcoin")) core::send(core::HEADCOUNT_CHANGED);
}

void beginDig(Slot slot, const Reply& reply) {
  model::UserInfo& digger = info();
  digger.kuangCanWa = false;
  if (reply.json("info").is_object()) showSeizure(reply);  // "info" is "no" for an empty slot
  // The start time has to be stored before the record below is built, since "w_time" is read from
  // it.
  digger.wakuangstar = reply.real("start_time");
  paySlot(reply);
  taskUpdate(reply);
  const platform::Json record{{"uname", digger.myName},
                              {"sid", digger.sid},
                              {"w_time", digger.wakuangstar},
                              {"w_time_curr", digger.wakuangHas}};
  // Sent last, when the coins and the dig's fields are up to date.
  core::send(HAS_ZHANLING_KUANG, {slot, core::Fields(record)});
}

BagRow takeMadeGear(const Reply& reply) {
  if (!reply.has("zb")) return nullptr;
  model::PackItemLibQV& bag = getMe().packlib_new;
  // A row counts as the new gear only if the bag has grown, say from 40 to 41. Otherwise the last
  // row would be some older piece, and null is returned.
  const std::size_t before = bag.list.size();
  bag.setData({reply.object("zb")});
  const BagRow made = bag.list.size() > before ? bag.list.back() : nullptr;
  core::send(PACK_ITEM_CHANGE, {.type = "pack1"});
  return made;
}

void takeSynthesis(const Reply& reply, std::int32_t ore) {
  const BagRow made = takeMadeGear(reply);
  // "needys" is the number of meteor irons used, "kid" and "needNum" the ore and its number.
  // Without "needys" neither is taken from the bag.
  if (reply.has("needys")) {
    getMe().packlib_new.spendItem(METEOR_IRON, reply.integer("needys"));
    getMe().packlib_new.spendItem(reply.real("kid"), reply.integer("needNum"));
    core::send(PACK_ITEM_CHANGE, {.type = "pack2"});
  }
  spends("coin", reply, "needcoin");
  // The listeners are told after the bag and the coins have changed. The gear may be null even
  // though the request succeeded.
  core::send(KUANG_HECHENG_END, made, ore);
  core::send(core::HEADCOUNT_CHANGED);
  taskUpdate(reply);
  model::MyGameData::checkNewWear();
  model::MyGameData::checkPackMax();
}

}  // namespace

// The player's tick sends the same query. Whichever of the two is under way ends with the event.
void ui_kuang_chk_end_net() {
  kuang_chk_end();
}

void ui_kuang_login(std::int32_t k_index) {
  // Sent on for refusals as well, since the dig tab takes a non-zero code to mean that the level
  // is closed. "qNum" feeds the price of a contest for a boss.
  Command("kuang_login")
      .with("k_index", k_index)
      .always([](const Reply& reply) { take(reply, "qNum", info().QDBoosNum); })
      .always(tell(UI_KUANG_LOGIN, k_index))
      .send();
}

void ui_kuang_wanet(Slot slot) {
  // A lost seizure shows the fight and takes the coins, but doesn't pass through beginDig, so no
  // dig starts. The two values given to ifStill are ones that beginDig and showSeizure change.
  Command("kuang_wa")
      .with("k_index", slot.lev)
      .with("k_place", slot.indx)
      .ifStill([] { return std::pair(info().kuangCanWa, info().wakuangqd); })
      .done([slot](const Reply& reply) { beginDig(slot, reply); })
      .on(SEIZURE_LOST, showSeizure)
      .on(SEIZURE_LOST, paySlot)
      .always(tell(UI_KUANG_WA, slot))
      .send();
}

void ui_kuang_stopnet(Slot slot) {
  Command("kuang_stop")
      .done([slot](const Reply& reply) {
        info().kuangCanWa = true;
        info().wakuangstar = 0;
        // Both counters of remaining time take the server's value, so they agree again once the
        // dig has ended.
        info().wakuangHas = info().wakuangCurHas = reply.real("shengyu_time");
        core::send(HAS_STOP_KUANG, slot);
      })
      .done(tell(UI_KUANG_STOP, slot))
      .send();
}

void ui_kuang_buy_time_net() {
  Command("kuang_buy_time")
      .ifNoDearer([] { return info().wakuangbuy; })
      .done([](const Reply& reply) {
        spends("money", reply, "needmoney");
        take(reply, "curr_buy_num", info().wakuangbuy);
        // The hour goes to both counters, which keeps their difference: 1200 and 1500 seconds
        // become 4800 and 5100.
        info().wakuangCurHas += BOUGHT_SECONDS;
        info().wakuangHas += BOUGHT_SECONDS;
      })
      .done(tell(core::HEADCOUNT_CHANGED))
      .done(tell(GOUSHI_TRUE))
      .send();
}

void ui_kuang_boss_rank_net() {
  Command("kuang_boss_rank").always(tell(UI_KUANG_BOSS_RANK)).send();
}

void kd_hc(std::int32_t itemid, std::int32_t p) {
  Command("zb_hc")
      .with("itemid", itemid)
      .with("p", p)
      .done([itemid](const Reply& reply) { takeSynthesis(reply, itemid); })
      .otherwise(toast("qv_ac_40"))
      .send();
}

}  // namespace mine
