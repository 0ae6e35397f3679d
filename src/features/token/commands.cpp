/*
 * Sends the token commands to the server and, on success, writes the reply into the rows of the
 * player's bag. Each command chains its steps in order: the data changes first and the events
 * follow, so a listener that reads a row finds the new values. The helpers look a token up by the
 * server's id at the time of the reply, since the bag may have changed after the command was sent.
 */
#include "features/token/commands.h"

#include "actions/goods.h"
#include "features/equipment/commands.h"
#include "ui/blocks/pack_icon.h"

namespace token {

using namespace actions;

namespace {

// Null if the bag doesn't hold the token that the reply names.
Row tokenOf(const Reply& reply) {
  return getMe().packlib_new.getItembyphpid(reply.integer("id"), model::ShopItemDataQV::TOKEN);
}

// A token that has left the bag counts as having a luck of 0.
std::int32_t luckOf(std::int32_t id) {
  const Row token = getMe().packlib_new.getItembyphpid(id, model::ShopItemDataQV::TOKEN);
  return token ? token->tokexp : 0;
}

// Comes after putOn() or takeOff() in the chains, so whoever listens finds `isuse` already
// settled.
void tellOfTheSlot() {
  stacksChanged();
  core::send(equipment::HUAN_ZB_END_LONGHUN);
  core::send(model::UPDATE_ME_ATTRIBUTE);
}

void putOn(const Reply& reply) {
  take(reply, "zhanli", info().zhanli);
  if (reply.has("abt") || reply.has("xyabt")) resetAttributes(reply);
  // One dragon-soul token is worn at a time: the one that the reply names gets 1 and the others 0,
  // so the token it replaces needs no reply of its own.
  for (const Row& row : getMe().packlib_new.list)
    if (ui::isDragonSoulToken(*row)) row->isuse = row->id == reply.integer("id") ? 1 : 0;
}

void takeOff(const Reply& reply) {
  take(reply, "zhanli", info().zhanli);
  if (reply.has("abt")) resetAttributes(reply);
  if (const Row token = tokenOf(reply); token && ui::isDragonSoulToken(*token)) token->isuse = 0;
}

void takeStone(const Reply& reply) {
  // The row may be null. The used stones, the coins and the attributes are brought up to date all
  // the same, and only the steps that need the row are skipped.
  const Row token = tokenOf(reply);
  if (token) take(reply, "stone", token->stone);
  removePairs(reply, "items", {}, OddList::WholePairs);
  spends("coin", reply, "needcoin");
  resetAttributes(reply);
  core::send(core::HEADCOUNT_CHANGED);
  stacksChanged();
  if (token) core::send(LONG_ZHURU_SUCEES, token);
}

void takeRefine(const Reply& reply) {
  if (const Row token = tokenOf(reply)) {
    take(reply, "tokexp", token->tokexp);
    take(reply, "tokme", token->tokme);
    take(reply, "refinec", token->refinec);
    // A try can be answered with success and still raise nothing. Comparing the lists tells the
    // two apart: "3,0,0,0" turning into "4,0,0,0" sends the event, an unchanged list does not.
    const std::string before = token->addv;
    take(reply, "addv", token->addv);
    if (token->addv != before) core::send(LONG_TILIAN_SUCEES, token);
  }
  spends("money", reply, "needmoney");
  if (reply.has("abt")) resetAttributes(reply);
  spends("coin", reply, "needcoin", If::NotZero);
  core::send(core::HEADCOUNT_CHANGED);
}

}  // namespace

void ui_s_token_wear_net(std::int32_t id) {
  Command("s_token_wear")
      .with("id", id)
      .done(putOn)
      .done(tellOfTheSlot)
      .done(tell(UI_S_TOKEN_WEAR))
      .send();
}

void ui_s_token_wearoff_net(std::int32_t id) {
  Command("s_token_wearoff")
      .with("id", id)
      .done(takeOff)
      .done(tellOfTheSlot)
      .done(tell(UI_S_TOKEN_WEAROFF))
      .send();
}

void ui_s_token_inj_net(std::int32_t itemid, std::int32_t id) {
  Command("s_token_inj")
      .with("itemid", itemid)
      .with("id", id)
      .guard(&ActionCenter::stone_net)
      .done(takeStone)
      .done(toast("qv_ac_107"))
      .done(tell(UI_S_TOKEN_INJ, itemid))
      .on(2, toast("qv_ac_39"))
      .send();
}

// The condition captures the luck of this moment and compares it with the luck found when it is
// called. Made at 30 and checked at 0, it gives 0 >= 30, which is false, and the try is not sent.
void ui_s_token_refine_net(std::int32_t t, std::int32_t id) {
  Command("s_token_refine")
      .with("t", t)
      .with("id", id)
      // The success of an earlier try, for any aptitude, uses up the luck.
      .onlyIf([id, seen = luckOf(id)] { return luckOf(id) >= seen; })
      .done(takeRefine)
      .done(tell(UI_TOKEN_REFINE))
      .on(4, toast("qv_ac_39"))
      .send();
}

}  // namespace token
