// The message hub's commands for the older town's gifts, shops and bag.

#include "actions/goods.h"
#include "actions/message_hub.h"
#include "core/language.h"
#include "core/town_events.h"
#include "model/gifts.h"

namespace actions {
namespace {

void olderAlert(const std::string& text, const std::string& icon = "nui_icon_alert") {
  VadodiCenter::getInstance().alertWindow(text, icon);
}

Step alertOfError(std::string key) {
  return [key](const Reply& reply) {
    if (!reply.result) olderAlert(core::Language::getstr(key), "nui_icon_error");
  };
}

Command olderTrade(std::string_view name, double iid, double count) {
  return Command::inOrder({{"type", 5000}, {"iid", iid}, {"count", count}, {"ac", name}});
}

}  // namespace

void VadodiCenter::openGift(std::int32_t id) {
  Command::inOrder({{"type", 5000}, {"id", id}, {"ac", "opengift"}})
      .always(alertOfError("text_vadodi7"))
      .answered([](const Reply& reply) {
        // A gift without gold holds an item of the older catalogue, which can't be looked up.
        if (!reply.has("id") || !gains("money", reply, "money")) return;
        addOlderRows(reply);
        core::send(core::HEADCOUNT_CHANGED);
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
        gains("money", reply, "money");
        addOlderRows(reply);
        olderAlert(core::Language::getstr("get_all_gift"));
        core::send(core::HEADCOUNT_CHANGED);
        model::GiftLib::getInstance().deleteAll();
        core::send(core::GIFT_CHANGE);
      })
      .send();
}

void VadodiCenter::buyBuildItem(double iid, double count, double /*price*/) {
  olderTrade("buybuilditem", iid, count).send();
}

void VadodiCenter::buyBgItem(double iid, double count, double /*price*/) {
  olderTrade("buybgitem", iid, count).send();
}

void VadodiCenter::shopBuyItem(double iid, double count, double /*price*/) {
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
  if (t == 0) return;
  olderTrade("makeitemstart", iid, 1).with("t", t).always(alertOfError("text_vadodi9")).send();
}

// The older bag's rows have no titles, so the sale of one item is told like that of several.
void VadodiCenter::sellTimeItem(const std::string& k) {
  Command::inOrder({{"type", 5000}, {"k", k}, {"count", 1}, {"ac", "selltimeitem"}})
      .always([](const Reply& reply) {
        if (!reply.has("key")) return;
        for (const std::string& key : core::splitToKeep(reply.text("key"), ',')) {
          if (!getMe().packlib.findBykey(key)) return;
          getMe().packlib.deleteByKey(key);
        }
        gains("coin", reply, "coin");
        core::send(core::HEADCOUNT_CHANGED);
        core::send(UPDATE_TIME_ITEMS);
        olderAlert(
            core::Language::getstr("text_vadodi3", {{"goldcount", reply.real("coin")},
                                                    {"name", core::Language::getstr("coin")}}),
            "nui_icon_coin");
      })
      .send();
}

}  // namespace actions
