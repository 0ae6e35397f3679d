/*
 * Sends the older town's commands and turns their replies into model changes, events and alerts.
 * The two queries store or pass on the answer, while `buysw` books a purchase whose goods come
 * either as an item or as coins. Callers get nothing back: results reach the screens through view
 * events once the reply is in.
 */
#include "features/town/commands.h"

#include "actions/goods.h"
#include "core/language.h"
#include "model/town/activities.h"
#include "model/town/items.h"

namespace town {

using namespace actions;

namespace {

// An item whose rows came with the same reply is in the older bag already.
void takeStack(const Reply& reply) {
  // Nothing is booked for an empty id, for an item the older catalogue lacks, or when the reply's
  // last row is the item itself. Only that last row is compared.
  const std::vector<core::Fields> rows = reply.list("itemsmd5");
  const std::string item = reply.text("getitemid");
  if (item.empty() || !model::OlderItemLib::getInstance().getItem(core::toReal(item)) ||
      (!rows.empty() && rows.back().text("itemid") == item))
    return;
  const std::int32_t id = core::toInteger(item);
  const std::int32_t count = getMe().buySetPack(id, reply.integer("getitemcount"));
  core::send(PACK_ITEM_CHANGE, {.id = id, .count = count});
  alertWindow("Congratulations you gain items+count " + model::ItemLib::getInstance().id2name(id));
}

}  // namespace

void gethuodonginfo() {
  Command("gethuodonginfo")
      .answered([](const Reply& reply) {
        model::HuodongLib::getInstance().addData(reply.list("hd"));
        // The model is given the list either way, but listeners are told only when "hd" is an
        // array.
        if (reply.json("hd").is_array()) core::send(UI_GETHUODONGINFO);
      })
      .send();
}

void getswlist() {
  Command("getswlist").answered(tell(UI_GETSWLIST)).send();
}

void buysw(const std::string& index) {
  Command("buysw")
      .with("index", index)
      .always([](const Reply& reply) {
        if (!reply.has("ret")) alertWindow("Purchase failed");
      })
      .done([index](const Reply& reply) {
        // The rows go in before `takeStack`, which counts on that when it passes over an item that
        // came as a row.
        addOlderRows(reply);
        reply.has("getitemid") ? takeStack(reply) : void(gains("coin", reply, "coin"));
        spends("sw", reply, "getitemprice");
        alertWindow("purchase succeeded");
        core::send(UI_BUYSW, index);
        core::send(core::HEADCOUNT_CHANGED);
      })
      .on(2, [] { alertWindow(core::Language::getstr("sw_buzu")); })
      .send();
}

}  // namespace town
