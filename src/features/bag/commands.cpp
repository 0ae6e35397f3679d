/*
 * Sends the bag's requests and applies their replies to the local player data. A public function
 * fills a Command and, where the reply matters, gives it a handler that changes the pack, the
 * purse or the attributes. The handlers go by the item ids in the reply, not by the caller's
 * arguments, and announce the changes through events on which windows such as the chest and
 * exchange dialogs redraw themselves.
 */
#include "features/bag/commands.h"

#include <algorithm>

#include "actions/goods.h"
#include "actions/rewards.h"
#include "core/language.h"

namespace bag {

using namespace actions;

namespace {

constexpr std::int32_t LARGEST_BAG = 200;

std::string itemName(std::int32_t item) {
  return model::ItemLib::getInstance().id2name(item);
}

// Raises the counter of one pill and holds it at its limit: 9 of 10 becomes 10, and 10 stays 10.
// The ids 20011 to 20014 share one counter, so 20012 and 20014 both raise dan_zizhi. An id that is
// not listed here changes nothing.
void countPill(std::int32_t pill) {
  const auto count = [](std::int32_t& taken, std::int32_t most) {
    taken = std::min(taken + 1, most);
  };
  if (pill >= 20011 && pill <= 20014) count(info().dan_zizhi, info().dan_zizhi_max);
  if (pill == 20001) count(info().dan_yijin, info().dan_yijin_max);
  if (pill == 20002) count(info().dan_huangu, info().dan_huangu_max);
  if (pill == 20003) count(info().dan_dabuwan, info().dan_dabuwan_max);
  if (pill == 20004) count(info().dan_huntianwan, info().dan_huntianwan_max);
}

void takePill(const Reply& reply) {
  const std::int32_t pill = reply.integer("itemid");
  resetAttributes(reply);
  countPill(pill);
  take(reply, "zhanli", info().zhanli);
  core::send(model::UPDATE_ME_ATTRIBUTE);
  // The pill leaves the bag while this event is being built, so the event can carry the count that
  // sellSetPack() returns.
  core::send(PACK_ITEM_CHANGE,
             {.type = "pack2", .id = pill, .count = getMe().sellSetPack(pill, 1)});
}

// The used packs are taken off first, then each kind of content is added. The general pack event,
// which names no single item, waits until all of that is done.
void openGiftPack(const Reply& reply) {
  getMe().sellSetPack(reply.integer("itemid"), reply.integer("itemc"));
  addPairs(reply, "items", toastGift);
  removePairs(reply, "needitem", [](const Pair&) { stacksChanged(); });
  takeSkills(reply);
  addGearRows(reply, "itemsmd5", addItemMsg);
  addPairs(reply, "addgem", toastGift);
  if (reply.has("toki")) {
    addDragonSoulRows(reply, "toki");
    core::alertWindowQV(core::Language::getstr("qv_ac_5"));
  }
  gains("money", reply, "money", If::NotZero);
  gainsGiftCounters(reply);
  levelUpStep(reply);
  core::send(PACK_ITEM_CHANGE, {.type = "pack"});
  core::send(core::HEADCOUNT_CHANGED);
}

void openSoulPack(const Reply& reply) {
  addGiftStacks(reply, "items");
  addGiftStacks(reply, "addgem");
  addGiftSouls(reply);
  addGearRows(reply, "itemsmd5", addItemMsg);
  // The field holds an item id and a count: "20225,2" takes away two of item 20225. With fewer
  // than two parts nothing is taken, which keeps used[1] from being read past the end.
  if (const auto used = core::splitToKeep(reply.text("needitem"), ','); used.size() >= 2)
    getMe().sellSetPack(core::toInteger(used[0]), core::toInteger(used[1]));
  stacksChanged();
  gains("money", reply, "money", If::NotZero);
  gains("pespect", reply, "pespect");
  gainsGiftCounters(reply);
  core::send(core::HEADCOUNT_CHANGED);
}

void openOlderChest(const Reply& reply) {
  // The chest and its key are treated alike: one piece is taken of whichever the reply names, and
  // an absent field is skipped.
  for (const char* key : {"baoxiang", "yaoshi"}) {
    if (!reply.has(key)) continue;
    const std::int32_t item = reply.integer(key);
    core::send(PACK_ITEM_CHANGE, {.id = item, .count = getMe().sellSetPack(item, 1)});
  }

  // All finds are collected in one list and shown once at the end. Silver is listed only if
  // gains() returns true.
  ReceivedItems received;
  received.addOlderGear(reply);
  if (gains("coin", reply, "coin")) received.listSilver(reply.integer("coin"));
  addPairs(reply, "items", [&](const Pair& pair) {
    stackChanged(pair);
    received.listItem(pair.id, pair.count);
  });
  received.show();
  core::send(core::HEADCOUNT_CHANGED);
}

}  // namespace

// A script may give the id as sdata or as data; sdata wins if both are there.
ExchangeRequest ExchangeRequest::read(const core::Fields& event) {
  return {model::ItemLib::getInstance().getItem(event.real(event.has("sdata") ? "sdata" : "data"))};
}

void use_item(double itemid, const std::string& ids) {
  Command command = Command("use_item").with("itemid", itemid);
  // The default "0" means that there is no distribution to send, so the field is left out.
  if (ids != "0") command = std::move(command).with("ids", ids);
  std::move(command).guard(&ActionCenter::useitem_net).done(takePill).send();
}

// Sends the same command as use_item(), but with a count and with the handler for gift packs.
void use_thlbitem(double itemid, double itemc) {
  Command("use_item")
      .with("itemid", itemid)
      .with("itemc", itemc)
      .ifNoDearer(lacking(itemid, itemc))
      .guard(&ActionCenter::useitem_net)
      .done(openGiftPack)
      .on(2, toast("qv_ac_8"))
      .on(4022, toast("dengji_max"))
      .send();
}

void use_items(double itemid, double itemc) {
  Command("getfeitem")
      .with("itemid", itemid)
      .with("itemc", itemc)
      .ifNoDearer(lacking(itemid, itemc))
      .done([](const Reply& reply) {
        const std::int32_t item = reply.integer("itemid");
        // The message belongs to the ids 80009 to 80016, both ends included; 80008 and 80017 do
        // not bring it.
        if (item >= 80009 && item <= 80016) core::alertWindowQV(core::Language::getstr("qv_ac_75"));
        getMe().sellSetPack(item, reply.integer("itemc"));
        stacksChanged();
        gains("coin", reply, "addcoin", If::AboveZero);
        gains("money", reply, "addmoney", If::AboveZero);
        core::send(core::HEADCOUNT_CHANGED);
      })
      .send();
}

void use_wekt_items(double id, double count) {
  Command("wekt_item_exc")
      .with("id", id)
      .with("count", count)
      .ifNoDearer(lacking(id, count))
      .done(openSoulPack)
      .send();
}

void box_open(std::int32_t t) {
  Command("s_box_open")
      .with("t", t)
      .done([](const Reply& reply) {
        removePairs(reply, "needitems", {}, OddList::WholePairs);
        addPairs(reply, "items", toastGift, OddList::WholePairs);
        gains("coin", reply, "coin");
        core::send(core::HEADCOUNT_CHANGED);
        stacksChanged();
        // Comes last, because the chest dialog counts chests and keys on this event and must find
        // both lists already applied.
        core::send(UPDATE_BAOXIANG_INFO);
      })
      .send();
}

void sell_items(double itemid, double count) {
  Command("s_item_sell")
      .with("itemid", itemid)
      .with("count", count)
      .ifNoDearer(lacking(itemid, count))
      .done([](const Reply& reply) {
        getMe().sellSetPack(reply.integer("itemid"), reply.integer("count"));
        stacksChanged();
        gains("coin", reply, "coin");
        core::send(core::HEADCOUNT_CHANGED);
      })
      .send();
}

void item_fenjie(const std::string& itemid) {
  // Without a piece in the bag the call ends silently, with neither a request nor a message.
  if (getMe().getPackCount(core::toReal(itemid)) <= 0) return;
  Command("s_fenjie")
      .with("itemid", itemid)
      .done([](const Reply& reply) {
        addPairs(reply, "items", toastObtained);
        getMe().sellSetPack(reply.integer("itemid"), 1);
        stacksChanged();
      })
      .send();
}

void packKuochong() {
  if (info().pack_max >= LARGEST_BAG) return core::alertWindowQV(core::Language::getstr("qv_ac_1"));
  Command("s_zb_max")
      .done([](const Reply& reply) {
        // The new size is stored before the events go out, so that a listener that reads pack_max
        // finds it.
        take(reply, "max2", info().pack_max);
        spends("money", reply, "needmoney", If::Always);
        core::send(UPDATE_PACK_MAX_NUM);
        core::send(core::HEADCOUNT_CHANGED);
        core::send(model::PACK_HAS_ROOM);
      })
      .otherwise(toast("qv_ac_2"))
      .send();
}

void ui_s_exchange_net(std::int32_t t, std::int32_t itemid, std::int32_t itemlv) {
  Command("s_exchange")
      .with("t", t)
      .with("itemid", itemid)
      .with("itemlv", itemlv)
      .done([](const Reply& reply) {
        removePairs(reply, "items", [](const Pair& paid) {
          core::alertWindowQV(core::Language::getstr("qv_ac_84") + itemName(paid.id) + "x" +
                              std::to_string(paid.count));
        });
        // The received item is optional: without itemid nothing is added and no toast appears for
        // it. Otherwise one piece is added, and the result of buySetPack() goes into the toast's
        // data.
        if (std::int32_t item = 0; take(reply, "itemid", item))
          toastObtained({item, 1, getMe().buySetPack(item, 1)});
        stacksChanged();
        // The exchange dialog counts its fragments again on this event, so the payment and the
        // received item must be booked before it.
        core::send(DUIHUAN_COMPLETE);
      })
      .send();
}

void item_exchange(std::int32_t t, std::int32_t itemid, std::int32_t lv) {
  Command("s_exchange").with("t", t).with("itemid", itemid).with("lv", lv).send();
}

bool useItemBaoxiang(std::int32_t itemid) {
  Command::inOrder({{"type", 5000}, {"itemid", itemid}, {"ac", "baoxiang"}})
      .always(openOlderChest)
      .send();
  return true;
}

}  // namespace bag
