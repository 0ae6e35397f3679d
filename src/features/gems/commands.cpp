/*
 * Sends the requests that set, take out, raise, convert and break up gems, and applies the replies
 * to the player's bag and gear. Each command is a chain of handlers: the first ones change the
 * data, the later ones tell the events, so that listeners find the new state. Gear of the hero and
 * of the generals goes through separate commands and update steps, but both share the helpers for
 * sockets and stacks. A gem's luck is kept on its stack while it is in the bag and on the piece
 * while it is in a socket.
 */
#include "features/gems/commands.h"

#include <algorithm>

#include "actions/gems.h"
#include "actions/goods.h"
#include "core/language.h"
#include "core/sound_control.h"
#include "features/equipment/commands.h"
#include "features/gems/rules.h"

namespace gems {

using namespace actions;

namespace {

using core::SoundControl;

constexpr std::int32_t HERO_GEAR = 0, GENERALS_GEAR = model::ShopItemDataQV::GENERALS_GEAR;

model::PackItemLibQV& ownBag() {
  return getMe().packlib_new;
}

void playSocketSound() {
  SoundControl::getInstance().playSound(SoundControl::SOUND_baoshi_xiangqian);
}

// Does nothing if the bag has no stack of this gem.
void setStackLuck(std::int32_t gem, std::int32_t luck) {
  if (const Row stack = ownBag().getItem(gem)) stack->baoshiExp = luck;
}

// Looks the piece up by the server's id within one family of gear. If it is not in the bag, the
// reply's socket data is dropped and the handlers that follow still run.
void takeSockets(const Reply& reply, std::int32_t family) {
  const Row piece = ownBag().getItembyphpid(reply.integer("id"), family);
  if (!piece) return;
  take(reply, "bs", piece->bs);
  take(reply, "tsxyz", piece->tsxyz);
  take(reply, "wlxyz", piece->wlxyz);
  take(reply, "zlxyz", piece->zlxyz);
  take(reply, "polxyz", piece->polxyz);
}

void takeResonance(const Reply& reply) {
  take(reply, "gemres", info().gemres);
}

void updateHeroPiece(const Reply& reply) {
  takeSockets(reply, HERO_GEAR);
  takeResonance(reply);
  resetAttributes(reply);
}

// Unlike the hero's version, this one does not take the resonance; a command that needs it must
// add that step itself. The event goes out only if the reply led to a general.
void updateGeneralsPiece(const Reply& reply) {
  takeSockets(reply, GENERALS_GEAR);
  powerCheck(reply);
  if (const General general = generalUpdate(reply)) core::send(WJ_HUAN_ZB_END, general);
}

// The stack's luck goes into the socket with the gem.
void takeFromStack(const Reply& reply) {
  // Luck belongs to the whole stack, so the gems that stay behind start again from 0.
  setStackLuck(reply.integer("itemid"), 0);
  getMe().sellSetPack(reply.integer("itemid"), 1);
}

void putBack(const Reply& reply) {
  const std::int32_t gem = reply.integer("baoshiid"), luck = reply.integer("baoshilucky");
  // With no such gem left, a new stack is made with the count and luck from the reply. Otherwise
  // the stack gains one gem and its luck is overwritten by the reply's, not added to it.
  if (getMe().getPackCount(gem) <= 0)
    return ownBag().addBaoshiItem(gem, reply.integer("baoshicount"), luck);
  setStackLuck(gem, luck);
  getMe().buySetPack(gem, 1);
}

void putAllBack(const Reply& reply) {
  returnGems(reply.text("gems"));
}

// What counts towards the gem's next level; -1 if the gem has gone.
std::int32_t luckOf(std::int32_t gem, const Row& piece) {
  // A given piece means that the gem is looked for in its sockets, otherwise in the bag.
  const Row row = piece ? inlaidGem(*piece, gem) : ownBag().getItem(gem);
  return row ? row->baoshiExp : -1;
}

void cheer() {
  core::alertWindowQV(core::Language::getstr("text_shengjichenggong"));
  SoundControl::getInstance().playSound(SoundControl::SOUND_baoshi_shengji_success);
}

// A failed try changes only the luck. A success takes one gem from the stack and adds one of the
// next level, either to a stack that is there or as a new one with no luck.
void takeTryInBag(const Reply& reply) {
  const std::int32_t gem = reply.integer("itemid"), next = reply.integer("upitemid");
  if (reply.integer("uplv") != 1) return setStackLuck(gem, reply.integer("luckyv"));

  setStackLuck(gem, 0);
  const std::int32_t left = getMe().sellSetPack(gem, 1);
  if (ownBag().getItem(next)) {
    // Both stacks existed before, so each change can be told with its new count; a new stack calls
    // for the general notice below.
    stackChanged({gem, 1, left});
    stackChanged({next, 1, getMe().buySetPack(next, 1)});
  } else {
    ownBag().addBaoshiItem(next, 1, 0);
    stacksChanged();
  }
  cheer();
}

// The same try for a gem in a socket. Here no stack changes: the new id replaces the old one in
// the piece's socket list.
void takeTryInPiece(const Reply& reply, model::PackItemDataQV& piece, std::int32_t gem) {
  if (reply.integer("uplv") != 1) return setLuck(piece, gem, reply.integer("luckyv"));

  // Must come before the list is rewritten, because the luck is addressed by the old gem's id.
  setLuck(piece, gem, 0);
  std::vector<std::string> sockets = core::splitToKeep(piece.bs, ',');
  // Only the first match is replaced, so a twin in another socket stays: "21,21,0" raised from 21
  // to 22 becomes "22,21,0".
  if (const auto socket = std::ranges::find(sockets, reply.text("itemid")); socket != sockets.end())
    *socket = reply.text("upitemid");
  piece.bs = core::join(sockets, ",");
  takeResonance(reply);
  powerCheck(reply);
  core::send(equipment::UPDATE_ZB_INFO_BAOSHI);  // the piece's card may be open underneath
  cheer();
}

// Of a list of pairs only the first counts in these replies.
std::optional<Pair> firstPair(const Reply& reply, std::string_view key) {
  // "7,3,9,1" gives item 7 with count 3; an empty text or a lone "7" gives nothing.
  const std::vector<std::string> fields = core::splitToKeep(reply.text(key), ',');
  if (fields.size() < 2 || fields[0].empty()) return std::nullopt;
  return Pair{core::toInteger(fields[0]), core::toInteger(fields[1]), 0};
}

// Books the price whether or not the try succeeded. Without a pair in the reply the material is
// left alone, and the coin and money are still handled.
void payForTry(const Reply& reply) {
  if (const auto used = firstPair(reply, "needitems"))
    stackChanged({used->id, used->count, getMe().sellSetPack(used->id, used->count)});
  spends("coin", reply, "needcoin");
  spends("money", reply, "needmoeny");  // the server spells the key so here
  core::send(core::HEADCOUNT_CHANGED);
  taskUpdate(reply);
}

void convert(const Reply& reply) {
  const std::int32_t gem = reply.integer("itemid"), wanted = reply.integer("zhitemid");
  const std::int32_t total = reply.integer("zhitemcount");
  setStackLuck(gem, 0);
  // A reply that does not say how many gems were used counts as one.
  getMe().sellSetPack(gem, reply.has("itemc") ? reply.integer("itemc") : 1);
  if (const Row stack = ownBag().getItem(wanted)) {
    stack->baoshiExp = 0;
    // The reply carries the new total and not the gain, so it is assigned: with 4 in the stack and
    // a total of 6, the stack holds 6, not 10.
    stack->itemcount = total;
  } else {
    ownBag().addBaoshiItem(wanted, total, 0);
  }
  spends("coin", reply, "needcoin");
  stacksChanged();
  core::send(core::HEADCOUNT_CHANGED);
}

void decompose(const Reply& reply) {
  spends("money", reply, "needmoney");
  if (const auto used = firstPair(reply, "needitem")) getMe().sellSetPack(used->id, used->count);
  // Here the reply gives the gain, which is added to a stack that exists or starts a new one.
  if (const auto gained = firstPair(reply, "addgem")) {
    if (ownBag().getItem(gained->id))
      getMe().buySetPack(gained->id, gained->count);
    else
      ownBag().addBaoshiItem(gained->id, gained->count, 0);
  }
  stacksChanged();
  core::send(core::HEADCOUNT_CHANGED);
}

// The common start of setting and taking out a gem of the hero's gear. The generals' commands
// below use other field names for the gem and its kind, so the two cannot be merged.
Command onHeroSocket(std::string_view name, std::int32_t id, std::int32_t gem) {
  return Command(name).with("id", id).with("itemid", gem).with("t", kindCode(gem)).busy();
}

Command onGeneralsSocket(std::string_view name, std::int32_t id, std::int32_t gem,
                         std::int32_t wjid) {
  return Command(name)
      .with("id", id)
      .with("gemid", gem)
      .with("gemtype", kindCode(gem))
      .with("wjid", wjid)
      .busy();
}

}  // namespace

// The socket is updated before the gem leaves the bag, and both before any event. The last event
// also follows a failure, so a waiting dialog gets its answer either way.
void ui_gem_xq_net(std::int32_t id, std::int32_t gem) {
  onHeroSocket("s_gem_xq", id, gem)
      .done(updateHeroPiece)
      .done(takeFromStack)
      .done(tell(equipment::UPDATE_ZB_INFO_BAOSHI))
      .done(tell(model::UPDATE_ME_ATTRIBUTE))
      .done(playSocketSound)
      .always(tell(UI_GEM_XQ))
      .send();
}

void ui_wj_zb_gemxq_net(std::int32_t id, std::int32_t gem, std::int32_t wjid) {
  onGeneralsSocket("wj_zb_gemxq", id, gem, wjid)
      .done(updateGeneralsPiece)
      .done(takeFromStack)
      .done(tell(equipment::UPDATE_ZB_INFO_BAOSHI))
      .done(playSocketSound)
      .always(tell(UI_WJ_GEM_XQ))
      .send();
}

// The mirror of setting a gem, with the gem going back into the bag. Its own event is told last,
// and only on success.
void ui_s_gem_xiex_net(std::int32_t id, std::int32_t gem) {
  onHeroSocket("s_gem_xiex", id, gem)
      .done(updateHeroPiece)
      .done(putBack)
      .done(tell(equipment::UPDATE_ZB_INFO_BAOSHI))
      .done(tell(model::UPDATE_ME_ATTRIBUTE))
      .done(playSocketSound)
      .done(tell(UI_GEM_XIEX))
      .send();
}

void ui_wj_zb_gemxx_net(std::int32_t id, std::int32_t gem, std::int32_t wjid) {
  onGeneralsSocket("wj_zb_gemxx", id, gem, wjid)
      .done(updateGeneralsPiece)
      .done(putBack)
      .done(tell(equipment::UPDATE_ZB_INFO_BAOSHI))
      .done(playSocketSound)
      .done(tell(UI_WJ_GEM_XIEX))
      .send();
}

void ui_s_gem_allxx_net(std::int32_t id) {
  Command("s_gem_allxx")
      .with("id", id)
      .done(updateHeroPiece)
      .done(tell(model::UPDATE_ME_ATTRIBUTE))
      .done(putAllBack)
      .done(tell(equipment::UPDATE_ZB_INFO_BAOSHI))
      .done(tell(UI_GEM_ALLXX))
      .send();
}

// Takes the resonance in a step of its own, since the update of a general's piece leaves it out.
void ui_wj_zb_gemallxx_net(std::int32_t id, std::int32_t wjid) {
  Command("wj_zb_gemallxx")
      .with("id", id)
      .with("wjid", wjid)
      .done(takeResonance)
      .done(updateGeneralsPiece)
      .done(putAllBack)
      .done(tell(equipment::UPDATE_ZB_INFO_BAOSHI))
      .done(tell(UI_WJ_GEM_ALLXX))
      .send();
}

void ui_gem_uplv(std::int32_t gem, bool usemoney, const Row& piece) {
  Command command = Command("s_gem_uplv")
                        .with("itemid", gem)
                        .with("t", kindCode(gem))
                        .with("usemoney", usemoney ? 1 : 0);
  // The piece's id is sent only for a gem in a socket. Each step of the chain hands the command
  // on, so it is moved out and assigned back.
  if (piece) command = std::move(command).with("id", piece->id);
  // The luck is noted now and compared again when the condition runs. If it was 30 and a success
  // has since reset it to 0, the try is not sent; a gem that has gone counts as -1 and fails in
  // the same way. The gem and the piece are captured by value, so the reply is applied to what was
  // sent.
  std::move(command)
      // The success of an earlier try uses up the luck.
      .onlyIf([=, seen = luckOf(gem, piece)] { return luckOf(gem, piece) >= seen; })
      .done([gem, piece](const Reply& reply) {
        if (piece)
          takeTryInPiece(reply, *piece, gem);
        else
          takeTryInBag(reply);
        payForTry(reply);
        if (piece) core::send(BAOSHI_IN_LEVEUP, piece);
        core::send(UI_BAOSHI_UPLV, reply, gem, piece);
      })
      .on(4, toast("qv_ac_78"))
      .on(5, toast("qv_ac_76"))
      .on(6, toast("qv_ac_77"))
      .send();
}

// Sends the kind of both gems, the one given and the one wanted.
void ui_s_gem_zh_net(std::int32_t gem, std::int32_t wanted, std::int32_t count) {
  Command("s_gem_zh")
      .with("itemid", gem)
      .with("t", kindCode(gem))
      .with("zhitemid", wanted)
      .with("zhtype", kindCode(wanted))
      .with("itemc", count)
      .done(convert)
      .done(tell(UI_GEM_ZH, gem))
      .send();
}

// The bag changes only on success, but the event is told after every reply.
void ui_s_gem_fj_net(std::int32_t gem, std::int32_t count) {
  Command("z_gem_decompose")
      .with("gemId", gem)
      .with("gemNum", count)
      .done(decompose)
      .always(tell(UI_GEM_FENJIE, gem))
      .send();
}

}  // namespace gems
