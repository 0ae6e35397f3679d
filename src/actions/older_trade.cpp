// The message hub's commands for the older town's gifts, shops and bag.

#include "actions/goods.h"
#include "actions/message_hub.h"
#include "core/language.h"
#include "core/town_events.h"
#include "model/gifts.h"
#include "model/records.h"
#include "model/town/home.h"
#include "model/town/tasks.h"

namespace actions {
namespace {

void olderAlert(const std::string& text, const std::string& icon = ui::ICON_DEFAULT) {
  VadodiCenter::getInstance().alertWindow(text, icon);
}

// Takes the key by value and copies it into the step, which runs long after this call has
// returned.
Step alertOfError(std::string key) {
  return [key](const Reply& reply) {
    if (!reply.result) olderAlert(core::Language::getstr(key), ui::ICON_ERROR);
  };
}

// Puts the fields together in a set order, with the type first and the command's name last.
// Anything a caller adds by `with` comes on top of these four.
Command olderTrade(std::string_view name, double iid, double count) {
  return Command::inOrder({{"type", 5000}, {"iid", iid}, {"count", count}, {"ac", name}});
}

// A reply counts only if the older town knows the item that it names.
Step ifItemIsKnown(std::string_view key, Step then) {
  // `key` is kept as a view until the reply arrives, so it must point to text that lasts, like the
  // literals passed below. The reply's item is looked up at that moment, and `then` is skipped if
  // the lookup finds nothing.
  return [key, then](const Reply& reply) {
    if (model::OlderItemLib::getInstance().getItem(reply.real(key))) then(reply);
  };
}

void takePlacedObjects(const Reply& reply) {
  // A reply without "csbg" leaves the placed objects as they are; otherwise the library is made if
  // needed and filled from the text.
  if (reply.has("csbg")) model::made(getMe().bglib).setData(reply.text("csbg"));
}

void takeTasks(const Reply& reply) {
  if (reply.has("tasklist")) model::GameTaskLib::getInstance().setTaskList(reply.list("tasklist"));
}

std::string textOfSale(const Reply& reply, const std::string& title) {
  const double silver = reply.real("coin");
  const std::string coin = core::Language::getstr("coin");
  // Without a title the text names only the silver: selling two items for 50 says 50 silver, while
  // a single named item is mentioned with the count 1.
  if (title.empty())
    return core::Language::getstr("text_vadodi3", {{"goldcount", silver}, {"name", coin}});
  return core::Language::getstr(
      "text_vadodi2", {{"itemcount", 1}, {"item", title}, {"goldcount", silver}, {"name", coin}});
}

}  // namespace

void VadodiCenter::openGift(std::int32_t id) {
  // The error alert hangs on `always` because it has to see failed replies; it does nothing when
  // the result is good.
  Command::inOrder({{"type", 5000}, {"id", id}, {"ac", "opengift"}})
      .always(alertOfError("text_vadodi7"))
      .answered([](const Reply& reply) {
        // A gift without gold holds an item of the older catalogue, which can't be looked up.
        if (!reply.has("id") || !gains("money", reply, "money")) return;
        // Reached only when the reply named a gift and brought gold. Any other gift stays in the
        // library, and its rows aren't added.
        addOlderRows(reply);
        core::send(core::HEADCOUNT_CHANGED);
        // Removed by the id in the reply, and before GIFT_CHANGE, so that views listening to it no
        // longer find the gift.
        model::GiftLib::getInstance().deleteGift(reply.integer("id"));
        core::send(core::GIFT_CHANGE);
        olderAlert(
            core::Language::getstr("text_giftbg", {{"item", core::Language::getstr("money")}}),
            "nui_icon_money");
      })
      .send();
}

void VadodiCenter::openGiftAll() {
  Command("opengiftall", 5000)
      .answered([](const Reply& reply) {
        // Unlike in openGift, the result of `gains` isn't tested: a reply without gold still adds
        // the gear and empties the gift library.
        gains("money", reply, "money");
        addOlderRows(reply);
        olderAlert(core::Language::getstr("get_all_gift"));
        core::send(core::HEADCOUNT_CHANGED);
        model::GiftLib::getInstance().deleteAll();
        core::send(core::GIFT_CHANGE);
      })
      .send();
}

// The price is accepted but not sent, here and in the three purchases that follow.
void VadodiCenter::buyBuildItem(double iid, double count, double /*price*/) {
  olderTrade("buybuilditem", iid, count)
      .answered(ifItemIsKnown("itemid", takePlacedObjects))
      .send();
}

void VadodiCenter::buyBgItem(double iid, double count, double /*price*/) {
  olderTrade("buybgitem", iid, count)
      .answered(ifItemIsKnown("itemid",
                              [](const Reply& reply) {
                                // Objects and tasks are independent: each is taken only if the
                                // reply has its key.
                                takePlacedObjects(reply);
                                takeTasks(reply);
                              }))
      .send();
}

void VadodiCenter::shopBuyItem(double iid, double count, double /*price*/) {
  // No step is attached, so the reply changes nothing here; the next two commands work the same
  // way.
  olderTrade("buyitem", iid, count).send();
}

void VadodiCenter::buy621item(double iid, double count, double /*price*/) {
  olderTrade("buy621item", iid, count).send();
}

void VadodiCenter::packSellItem(double iid, double count) {
  olderTrade("sellitem", iid, count).send();
}

void VadodiCenter::wearRepaire(double iid) {
  Command::inOrder({{"type", 5000}, {"iid", iid}, {"ac", "wearrepaire"}}).send();
}

void VadodiCenter::makeItemStart(double iid, double /*count*/, std::int32_t t) {
  // Stops before anything is sent, so the caller gets no alert either.
  if (t == 0) return;
  // Sends a count of 1 whatever the caller passed.
  olderTrade("makeitemstart", iid, 1)
      .with("t", t)
      .always(alertOfError("text_vadodi9"))
      .answered(ifItemIsKnown("makeid",
                              [](const Reply& reply) {
                                // The new durations must be in the map before BUILD_NEED_RESTORE,
                                // which tells the buildings to refresh.
                                if (reply.has("csduration"))
                                  model::made(getMe().map).setDuration(reply.text("csduration"));
                                core::send(core::BUILD_NEED_RESTORE);
                                takeTasks(reply);
                              }))
      .send();
}

void VadodiCenter::sellTimeItem(const std::string& k) {
  Command::inOrder({{"type", 5000}, {"k", k}, {"count", 1}, {"ac", "selltimeitem"}})
      .always([](const Reply& reply) {
        // The keys in the reply, not those that were asked for, decide what leaves the bag.
        if (!reply.has("key")) return;
        const std::vector<std::string> keys = core::splitToKeep(reply.text("key"), ',');
        std::string title;  // only a single item is named
        for (const std::string& key : keys) {
          const model::PackItemLib::Row sold = getMe().packlib.findBykey(key);
          if (!sold) return;
          // The title is copied before the row is deleted. With several keys it stays empty, which
          // makes textOfSale leave out the name.
          if (keys.size() == 1 && sold->spdata) title = sold->spdata->title;
          getMe().packlib.deleteByKey(key);
        }
        // The silver is added before the events, so that views reading the counter show the new
        // sum.
        gains("coin", reply, "coin");
        core::send(core::HEADCOUNT_CHANGED);
        core::send(UPDATE_TIME_ITEMS);
        olderAlert(textOfSale(reply, title), "nui_icon_coin");
      })
      .send();
}

}  // namespace actions
