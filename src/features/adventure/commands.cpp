/*
 * Sends the adventure's commands and books their replies into the player's goods. Each reply is
 * booked first and announced afterwards, so that windows listening for STATE_CAME or LUCK_RAISED
 * read counts that are already right. `Fortune` holds the luck for those windows and is brought up
 * to date from the same two events.
 */
#include "features/adventure/commands.h"

#include <algorithm>

#include "actions/command.h"
#include "actions/fights.h"
#include "actions/goods.h"
#include "actions/steps.h"
#include "core/convert.h"
#include "features/mail/commands.h"

namespace adventure {

using namespace actions;

namespace {

void takeReward(const Reply& reward) {
  for (const char* key : {"items", "addgem"}) {
    addPairs(reward, key, [](const Pair& pair) {
      stacksChanged();
      toastCounted(pair);
    });
  }
  addGiftSouls(reward);
  addGearRows(reward, "itemsmd5", addItemMsg);
  gains("money", reward, "money", If::NotZero);
  gainsGiftCounters(reward);
  if (info().clanid > 0) info().clan_my_gongxian += reward.integer("contr");
  core::send(core::HEADCOUNT_CHANGED);
  core::send(mail::UPDATE_RY_SW);
}

}  // namespace

void getQiYuData() {
  Command("qiyu_open").done(taskUpdate).done(tell(STATE_CAME)).send();
}

void getQiyu_ReceiveData() {
  Command("qiyu_receive")
      .guard(&ActionCenter::qiyu_net)
      .done([](const Reply& reply) {
        // The gains lie in a nested object under "get", while the fight and the new state are read
        // from the reply itself.
        takeReward(Reply(reply.json("get")));
        if (reply.has("warinfo")) showFight(core::STAR_WAR_WITH_QIYU, reply.object("warinfo"));
      })
      .done(taskUpdate)
      .done(tell(STATE_CAME))
      .send();
}

void getQiyu_resetData() {
  Command("qiyu_reset")
      .guard(&ActionCenter::qiyu_net)
      .done([](const Reply& reply) {
        if (spends("money", reply, "needmoney")) core::send(core::HEADCOUNT_CHANGED);
      })
      .done(taskUpdate)
      .done(tell(STATE_CAME))
      .send();
}

void TSQiYuQJFN(Luck t, Payment b) {
  Command("qiyu_add")
      .with("t", static_cast<std::int32_t>(t))
      .with("b", static_cast<std::int32_t>(b))
      .done([](const Reply& reply) {
        spends("money", reply, "needmoney");
        // The pills must be gone before LUCK_RAISED is sent, because the luck window counts them
        // again when it gets it.
        removePairs(reply, "items", toastSpent);
        taskUpdate(reply);
        stacksChanged();
        core::send(LUCK_RAISED, reply);
        core::send(core::HEADCOUNT_CHANGED);
      })
      .send();
}

void Fortune::take(const net::Reply& state) {
  actions::take(state, "xjiyuan", njy);
  actions::take(state, "xqiyun", nqy);
  actions::take(state, "gmcount", byn);
}

Luck Fortune::raise(const net::Reply& raised) {
  const Luck luck = raised.integer("t") == JIYUAN ? JIYUAN : QIYUN;
  std::int32_t& value = luck == JIYUAN ? njy : nqy;
  // A value of 95 with 10 added stops at 100. The sum is made as a double, so that it can't
  // overflow an int32 before it is capped. A "t" other than JIYUAN counts as QIYUN.
  value = core::toInteger(std::min<double>(FULL, 1.0 * value + raised.integer("addrand")));
  return luck;
}

}  // namespace adventure
