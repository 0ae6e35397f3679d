/*
 * Sends the craft commands and applies their replies to the bag, the money and the generals. The
 * sending functions build a Command from the ids they get, and the handlers that change a piece
 * look it up again by the id in the reply, since it may be gone by then. They write the new values
 * into the row and send events on which the windows redraw. Enhancing and raising quality share
 * helpers at the top, while the shorter replies are handled in lambdas next to their command.
 */
#include "features/crafts/commands.h"

#include <cmath>

#include "actions/gems.h"
#include "actions/goods.h"
#include "actions/rewards.h"
#include "core/home_events.h"
#include "core/language.h"
#include "features/equipment/commands.h"

namespace crafts {
namespace {

using namespace actions;

constexpr std::int32_t HERO_GEAR = 0, GENERALS_GEAR = model::ShopItemDataQV::GENERALS_GEAR;
constexpr double LAST_LEVEL_BY_PRACTICE = 9;  // a tactic's tenth level takes a book

// The piece of that kind whose id stands under `key`, or null.
Row pieceIn(const Reply& reply, std::string_view key, std::int32_t kind) {
  // An id of 0 stands for no piece and skips the search. Callers have to allow for null in either
  // case.
  const std::int32_t id = reply.integer(key);
  return id == 0 ? nullptr : getMe().packlib_new.getItembyphpid(id, kind);
}

// The bag is searched by id and kind together, so an id taken from a row must be paired with this
// value.
std::int32_t kindOf(const Row& piece) {
  return piece->isOfKind(GENERALS_GEAR) ? GENERALS_GEAR : HERO_GEAR;
}

// The id of the set that the hero's piece has; 0 for none.
std::int32_t setOf(std::int32_t id) {
  const Row piece = getMe().packlib_new.getItembyphpid(id, HERO_GEAR);
  return piece ? piece->effect : 0;
}

void takeEnhancement(const Reply& reply, std::int32_t kind) {
  const Row piece = pieceIn(reply, "id", kind);
  if (!piece) return;
  // `add` is a gain and not a new total: an sxv of 4 with an `add` of 2 becomes 6. Applying the
  // same reply twice would count it twice.
  piece->sxv += reply.integer("add");
  take(reply, "dhnum", piece->dhnum);
}

void on_player_ui_zb_dhFn(const Reply& reply) {
  takeEnhancement(reply, HERO_GEAR);
  // A reply without `zhanli` leaves the attributes alone and sends no attribute event.
  if (reply.has("zhanli")) {
    resetAttributes(reply);
    take(reply, "zhanli", info().zhanli);
    core::send(model::UPDATE_ME_ATTRIBUTE);
  }
  removePairs(reply, "item", stackChanged);
  core::send(equipment::UPDATE_DIANHUA_BAOSHI);
  // The enhancement window redraws its piece on this event, so sxv, dhnum and the charm stacks
  // have to be up to date before it goes out.
  core::send(UI_S_ZB_DH, reply);
  model::MyGameData::checkNewWear();
}

void on_wj_ui_zb_dhFn(const Reply& reply) {
  if (spends("money", reply, "needmoney")) core::send(core::HEADCOUNT_CHANGED);
  takeEnhancement(reply, GENERALS_GEAR);
  powerCheck(reply);
  if (const General general = generalUpdate(reply)) core::send(WJ_HUAN_ZB_END, general);
  removePairs(reply, "item", stackChanged);
  core::send(equipment::UPDATE_DIANHUA_BAOSHI);
  core::send(UI_WJ_ZB_DH, reply);
}

// What a raise is about: each piece's item, and whether somebody has put it on.
std::vector<std::pair<std::int32_t, std::int32_t>> piecesOf(const std::string& ids) {
  std::vector<std::pair<std::int32_t, std::int32_t>> pieces;
  // An id that the bag doesn't find adds nothing, so the list gets shorter once a copy has been
  // used up, and it changes as well when a piece's status does.
  for (const std::string_view id : core::split(ids, ','))
    if (const Row piece = getMe().packlib_new.getwjzbItembyphpid(core::toInteger(id)))
      pieces.emplace_back(piece->itemid, piece->status);
  return pieces;
}

void takeRaisedPiece(const Reply& reply, model::PackItemDataQV& piece) {
  // The item id, its data and the score change together or not at all, so an item that the library
  // doesn't know can't leave them at odds. The values below are taken either way.
  if (const auto raised = model::ItemLib::getInstance().getItem(reply.integer("itemid"))) {
    piece.itemid = reply.integer("itemid");
    piece.spdata = raised;
    piece.score = core::toInteger(raised->score);
  }
  piece.sxid = reply.integer("sxid");
  piece.sxv = reply.integer("sxv");
  take(reply, "zdv", piece.zdv);
  take(reply, "bs", piece.bs);
}

void use_wj_zb_tpFn(const Reply& reply) {
  const Row piece = pieceIn(reply, "pid", GENERALS_GEAR);
  if (piece) takeRaisedPiece(reply, *piece);
  // Empty parts are passed over, so "12,15," spends one each of 12 and 15 and the trailing comma
  // does no harm.
  for (const std::string& copy : core::splitToKeep(reply.text("ids"), ','))
    if (!copy.empty()) getMe().packlib_new.spendwjzbItemphpid(core::toInteger(copy), 1);
  powerCheck(reply);
  const General general = generalUpdate(reply);
  if (piece) core::send(equipment::WJ_TIN_PIN_ZB_END, piece);
  if (general) core::send(WJ_HUAN_ZB_END, general);

  spends("coin", reply, "needcoin");
  spends("money", reply, "needmoney");
  // The callback shows one notice, with the gem's name, for each call that it gets.
  returnSingleGems(reply.json("bsxx"), [](std::int32_t gem, bool) {
    core::alertWindowQV(core::Language::getstr("qv_ac_90") +
                        model::ItemLib::getInstance().id2name(gem));
  });
  stacksChanged();
  core::send(core::HEADCOUNT_CHANGED);
}

void takeScrollProficiency(const Reply& reply) {
  bool mayRise = false;
  takeProficiencies(reply, [&](const model::WarSkillDataQV& tactic) {
    // The callback only sets a flag, so several tactics that qualify still give a single tip. A
    // tactic at level 8 with enough shuliandu counts, while one at level 9 doesn't, however much
    // it has.
    if (tactic.level < LAST_LEVEL_BY_PRACTICE && tactic.shuliandu >= tactic.proficiency)
      mayRise = true;
  });
  if (mayRise) core::send(core::JINENG_UP_TIP);
  core::alertWindowQV(core::Language::getstr("qv_ac_41"));
}

}  // namespace

// Only the general's command carries `wjid`, and only the hero's runs taskUpdate, which is tied to
// `always` and not to `done`. For a hero the `wjid` argument is ignored.
void ui_zb_dh(Wearer variant, std::int32_t id, std::int32_t t, std::int32_t wjid) {
  if (variant == Wearer::Hero)
    Command("s_zb_dh")
        .with("id", id)
        .with("t", t)
        .done(on_player_ui_zb_dhFn)
        .always(taskUpdate)
        .send();
  else
    Command("wj_zb_dh")
        .with("id", id)
        .with("t", t)
        .with("wjid", wjid)
        .done(on_wj_ui_zb_dhFn)
        .send();
}

void ui_s_dianhua_hecheng_net(std::int32_t t, std::int32_t itemNum) {
  Command("z_dianHuaFu_compose")
      .with("t", t)
      .with("itemNum", itemNum)
      .done([](const Reply& reply) {
        spends("money", reply, "needmoney");
        // The charms are taken and the products added before stacksChanged, so that it reports the
        // finished exchange and not the state halfway.
        removePairs(reply, "needitem");
        addPairs(reply, "items");
        stacksChanged();
        core::send(core::HEADCOUNT_CHANGED);
      })
      .always(tell(UI_DIANHUA_HECHENG, t))
      .send();
}

void ui_dz_zy_net(std::int32_t id, std::int32_t id2) {
  Command("dz_zy")
      .with("id", id)
      .with("id2", id2)
      // A set that the target is just being forged into would be lost.
      .ifStill([id, id2] { return std::pair(setOf(id), setOf(id2)); })
      .done([](const Reply& reply) {
        const Row source = pieceIn(reply, "id", HERO_GEAR);
        const Row target = pieceIn(reply, "id2", HERO_GEAR);
        // The target gets its set from the reply and not from the source row, so clearing the
        // source first loses nothing.
        if (source) source->effect = source->effect_num = 0;
        if (target) {
          target->effect = reply.integer("effect");
          target->effect_num = reply.integer("effect_num");
        }
        resetAttributes(reply);
        spends("coin", reply, "needcoin", If::NotZero);
        core::send(core::HEADCOUNT_CHANGED);
        core::send(PACK_ITEM_CHANGE, {.type = "pack1"});
        core::send(equipment::TAOZHUANG_ZHUANYI_UPDATE, source, target);
      })
      .send();
}

void use_canjuan(std::int32_t itemc) {
  Command("s_use_canjuan")
      .with("itemc", itemc)
      .done([](const Reply& reply) {
        removePairs(reply, "needitems", {}, OddList::WholePairs);
        // The scrolls that were used and the proficiency gained are handled separately, because a
        // reply may carry either one without the other.
        if (reply.has("needitems")) stacksChanged();
        if (reply.has("jnsld")) takeScrollProficiency(reply);
      })
      .send();
}

// `ids` must end with a comma or be empty, because `zid` is appended to it: "12,15," and 9 become
// "12,15,9". piecesOf then covers the copies and the piece itself. Without the last comma, 15 and
// 9 would run together into 159.
void ui_wj_zb_tp_net(std::int32_t zid, const std::string& ids, std::int32_t wjid) {
  Command("wj_zb_tp")
      .with("zid", zid)
      .with("ids", ids)
      .with("wjid", wjid)
      .ifStill([all = ids + std::to_string(zid)] { return piecesOf(all); })
      .done(use_wj_zb_tpFn)
      .send();
}

// Rounded to a millionth, which removes the noise of binary fractions and nothing else.
double refiningPrice(const Row& piece, std::size_t locked) {
  constexpr std::int32_t GOLD_PER_LOCK = 30, GOLD_PER_LEVEL = 2;
  // Two locked lines on a piece of level 50 cost 30 * 2 + 2 * 50 = 160 gold, and a discount of 0.7
  // makes that 112. The discount is thus the share still to pay, and 0 or less means that there is
  // none, not that the roll is free.
  const double full = GOLD_PER_LOCK * static_cast<double>(locked) + GOLD_PER_LEVEL * piece->level;
  const double discount = info().getzhekou("xilian");
  return discount > 0 ? std::round(full * discount * 1e6) / 1e6 : full;
}

// The price callback passes 0 locks, since the locks are already fixed in `ids`. What can still
// change the price is the piece's level and the discount.
void refine(const Row& piece, const std::string& ids) {
  Command("zb_xl")
      .with("id", piece->id)
      .with("ids", ids)
      .with("itemid", piece->itemid)
      .guard(&ActionCenter::is_xl)
      .ifStill([piece] { return piece->anjin; })
      .ifNoDearer([piece] { return refiningPrice(piece, 0); })
      .done([piece](const Reply& reply) {
        info().countDecrease("money", reply.integer("needmoney"));
        const Row refined = pieceIn(reply, "id", kindOf(piece));
        // The added line is joined to the dark gold of the piece that was sent and stored in the
        // row that the reply names: "a|b" with an `add` of "c" becomes "a|b|c".
        if (const std::string added = reply.text("add"); refined && !added.empty()) {
          refined->anjin = piece->anjin + "|" + added;
          core::send(equipment::UPDATE_XILIAN_ITEM_INFO);
        }
        // This has to follow the update event. The window first redraws the stored lines, with the
        // added one among them, and then puts the rolled values beside them.
        core::send(REFINED, reply, piece, refined);
        core::send(core::HEADCOUNT_CHANGED);
      })
      .send();
}

void settleRefining(const Row& piece, Settling t, std::function<void(const Row&)> then) {
  Command("zb_xl_set")
      .with("id", piece->id)
      .with("t", static_cast<int>(t))
      .done([kind = kindOf(piece), then = std::move(then)](const Reply& reply) {
        // The kind was worked out before sending and is captured by value, so this handler doesn't
        // need the original row.
        resetAttributes(reply);
        core::send(core::HEADCOUNT_CHANGED);
        const Row settled = pieceIn(reply, "id", kind);
        if (settled && take(reply, "new", settled->anjin))
          core::send(equipment::UPDATE_XILIAN_ITEM_INFO);
        // Runs last, so that the caller can redraw from a row that already has its new dark gold.
        // It is called without a test, and an empty std::function would throw here.
        then(settled);
      })
      .send();
}

void an_xl(double id, const std::string& ids, double itemid) {
  // Rolling and settling shut each other out through two flags: no roll starts while is_xl_set is
  // set, and an_xl_set does nothing while is_xl is. The call then returns without sending or
  // telling the caller.
  if (ActionCenter::getInstance().is_xl_set) return;
  Command("zb_xl")
      .with("id", id)
      .with("ids", ids)
      .with("itemid", itemid)
      .guard(&ActionCenter::is_xl)
      .done([](const Reply& reply) {
        spends("money", reply, "needmoney");
        core::send(core::HEADCOUNT_CHANGED);
      })
      .send();
}

void an_xl_set(double id, Settling t) {
  if (ActionCenter::getInstance().is_xl) return;
  Command("zb_xl_set")
      .with("id", id)
      .with("t", static_cast<int>(t))
      .guard(&ActionCenter::is_xl_set)
      .done([](const Reply& reply) {
        if (const Row piece = pieceIn(reply, "id", HERO_GEAR)) take(reply, "new", piece->anjin);
      })
      .send();
}

}  // namespace crafts
