/*
 * Turns what a server reply grants into changes of the player's bag and counters, and into toasts
 * that tell of them. The newer bag is announced by PACK_ITEM_CHANGE, while rows under "itemsmd5"
 * go to the older bag without that event. For the older town, ReceivedItems gathers entries as
 * they are granted, and its window opens only once `show` is called.
 */
#include "actions/goods.h"

#include <algorithm>

#include "core/language.h"

namespace actions {
namespace {

// `stock` is a reference into the player's record, so adding here changes the record itself. A
// missing key or an amount of 0 gives neither a change nor a toast.
void gainsSupply(const Reply& reply, std::string_view key, std::string_view textKey,
                 double& stock) {
  double amount = 0;
  if (!take(reply, key, amount) || amount == 0) return;
  stock += amount;
  core::alertWindowQV(core::Language::getstr(textKey) + reply.text(key), core::ToastColour::Gain);
}

}  // namespace

void stacksChanged() {
  core::send(PACK_ITEM_CHANGE, {.type = "pack2"});
}

std::function<std::int32_t()> lacking(double item, double count) {
  // Captures both numbers by value but reads the bag at each call. Wanting 5 with 3 held gives 2;
  // with 8 held, the -3 becomes 0.
  return [=] { return std::max(0, core::toInteger(count) - getMe().getPackCount(item)); };
}

void toastPair(std::string_view key, const Pair& pair) {
  const std::string name = model::ItemLib::getInstance().id2name(pair.id);
  core::alertWindowQV(core::Language::getstr(key, {{"num", pair.count}, {"name", name}}));
}

void toastGift(const Pair& pair) {
  toastPair("qv_ac_3", pair);
}

void toastObtained(const Pair& pair) {
  const std::string name = model::ItemLib::getInstance().id2name(pair.id);
  core::alertWindowQV(core::Language::getstr("qv_ac_60") + name + "x" + std::to_string(pair.count));
}

void toastCounted(const Pair& pair) {
  toastPair("qv_ac_101", pair);
}

void toastSpent(const Pair& pair) {
  toastPair("qv_ac_113", pair);
}

void toastDrawn(const Pair& pair) {
  // This text has one place only, so title and count are joined before they fill %num%.
  if (const auto item = model::ItemLib::getInstance().getItem(pair.id))
    core::alertWindowQV(
        core::Language::getstr("qv_ac_56", {{"num", item->title + std::to_string(pair.count)}}));
}

void addGiftStacks(const Reply& reply, std::string_view key) {
  // The event goes out once for each stack, before its toast.
  addPairs(reply, key, [](const Pair& pair) {
    stacksChanged();
    toastGift(pair);
  });
}

void addGiftSouls(const Reply& reply) {
  if (!reply.has("toki")) return;
  addDragonSoulRows(reply, "toki");
  stacksChanged();
  // One toast covers all the souls of the reply, however many rows it had.
  core::alertWindowQV(core::Language::getstr("qv_ac_5"));
}

void gainsGiftCounters(const Reply& reply) {
  gains("coin", reply, "coin");
  gains("sw", reply, "sw", If::NotZero);
  gains("rongyu", reply, "rongy", If::NotZero);
  gainsSupplies(reply);
}

void gainsSupplies(const Reply& reply) {
  gainsSupply(reply, "grain", "qv_ac_6", info().ty_grain);
  gainsSupply(reply, "gredit", "qv_ac_7", info().ty_gredit);
}

void addOlderRows(const Reply& reply) {
  for (const core::Fields& row : reply.list("itemsmd5")) {
    const auto piece = std::make_shared<model::PackItemData>();
    piece->setData(row);
    getMe().packlib.addItem(piece);
  }
}

void ReceivedItems::addOlderGear(const Reply& reply) {
  addOlderRows(reply);
  // Each row is one piece of gear, hence the count of 1.
  for (const core::Fields& row : reply.list("itemsmd5")) listItem(row.integer("itemid"), 1);
}

void ReceivedItems::listItem(std::int32_t item, std::int32_t count) {
  const model::ItemLib& catalogue = model::ItemLib::getInstance();
  items_.push_back({{"itemid", item},
                    {"title", catalogue.id2name(item)},
                    {"resname", catalogue.id2res(item)},
                    {"count", count}});
}

void ReceivedItems::listSilver(std::int32_t amount) {
  // Silver isn't looked up in the catalogue, so its entry has a fixed title and picture and no
  // "itemid".
  items_.push_back(
      {{"title", core::Language::getstr("coin")}, {"resname", "nui_icon_coin"}, {"count", amount}});
}

void ReceivedItems::show() const {
  if (items_.empty()) return;
  const platform::Json shown{{"text", core::Language::getstr("text_center10")}, {"items", items_}};
  core::openWindow("getitemwin", core::Fields(shown));
}

}  // namespace actions
