#include "actions/goods.h"

#include "core/language.h"

namespace actions {
namespace {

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

void toastGift(const Pair& pair) {
  const std::string name = model::ItemLib::getInstance().id2name(pair.id);
  core::alertWindowQV(core::Language::getstr("qv_ac_3", {{"num", pair.count}, {"name", name}}));
}

void toastObtained(const Pair& pair) {
  const std::string name = model::ItemLib::getInstance().id2name(pair.id);
  core::alertWindowQV(core::Language::getstr("qv_ac_60") + name + "x" + std::to_string(pair.count));
}

void gainsSupplies(const Reply& reply) {
  gainsSupply(reply, "grain", "qv_ac_6", info().ty_grain);
  gainsSupply(reply, "gredit", "qv_ac_7", info().ty_gredit);
}

}  // namespace actions
