/*
 * Sends the mailbox commands and credits what the claimed mails held. `openGift` and `openGiftAll`
 * hand their replies to `claimOne` and `claimAll`, which add the goods first and send the events
 * last, so that listeners find the new amounts. Both deletions use the same command, with `t` 1
 * and an id for one mail, and `t` 2 for all.
 */
#include "features/mail/commands.h"

#include "actions/goods.h"
#include "core/language.h"

namespace mail {

using namespace actions;

namespace {

constexpr int OLDER_COMMAND = 5000, BAG_FULL = 1;

void claimHonoursAndSupplies(const Reply& reply) {
  gains("sw", reply, "sw", If::NotZero);
  gains("rongyu", reply, "rongy", If::NotZero);
  gainsSupplies(reply);
}

// The two claims take the same steps in different orders, which the toasts show.
void claimOne(const Reply& reply) {
  addGiftStacks(reply, "items");
  addGiftStacks(reply, "addgem");
  addGiftSouls(reply);
  addGearRows(reply, "itemsmd5", addItemMsg);
  gains("money", reply, "money", If::NotZero);
  gains("pespect", reply, "pespect");
  gains("coin", reply, "coin");
  claimHonoursAndSupplies(reply);
  // The contribution counts only for a player in a clan; a `clanid` of 0 leaves it as it is.
  if (info().clanid > 0) info().clan_my_gongxian += reply.integer("contr");
  core::send(core::HEADCOUNT_CHANGED);
  core::send(UPDATE_RY_SW);
  // If the reply carries a `msg`, the mail's new status is not announced, though the goods above
  // have been added.
  if (!reply.has("msg")) core::send(YOUXIANG_UPDATE, reply.integer("id"), reply.integer("status"));
}

void claimAll(const Reply& reply) {
  addGiftStacks(reply, "items");
  addGearRows(reply, "itemsmd5", addItemMsg);
  addGiftStacks(reply, "addgem");
  addGiftSouls(reply);
  gains("money", reply, "money", If::NotZero);
  gains("coin", reply, "coin");
  gains("pespect", reply, "pespect");
  claimHonoursAndSupplies(reply);
  core::send(core::HEADCOUNT_CHANGED);
  // After a refusal the mails must not look claimed: the player might delete what they still hold.
  if (reply.ret() == 0 || !reply.has("ret")) core::send(YOUXIANG_UPDATE_GET_ALL);
}

}  // namespace

void getYoujianData() {
  Command("getGiftList")
      .busyUntilShown()
      .always([](const Reply& reply) { core::openWindow("youxiang", reply); })
      .send();
}

void openGift(std::int32_t id) {
  Command("opengift", OLDER_COMMAND)
      .with("id", id)
      .always([](const Reply& reply) {
        // Tested first, so a full bag gets its own message and nothing is credited. Any other
        // reply is credited only if `result` is set.
        if (reply.integer("ret") == BAG_FULL)
          core::alertWindowQV(core::Language::getstr("qv_ac_8"));
        else if (reply.result)
          claimOne(reply);
      })
      .send();
}

void openGiftAll() {
  Command("opengiftall", OLDER_COMMAND).answered(claimAll).send();
}

void delGift(std::int32_t id) {
  Command("s_email_delete").with("t", 1).with("id", id).send();
}

void delGiftAll() {
  Command("s_email_delete").with("t", 2).always(tell(YOUXIANG_UPDATE_DEL_ALL)).send();
}

}  // namespace mail
