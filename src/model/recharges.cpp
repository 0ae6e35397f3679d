/*
 * Loads the payment tiers and the ids of the gift packs, each from its own XML document through a
 * callback registered below.
 */
#include "model/recharges.h"

#include "core/convert.h"

namespace model {

void PayData::setFromXml(platform::XmlElement tier) {
  id = core::toInteger(tier.attribute("id").value_or(""));
  // Price and amount stay text as written; only the id becomes a number.
  money = tier.attribute("money").value_or("");
  num = tier.attribute("num").value_or("");
}

void PayLib::init(platform::XmlElement root) {
  list.clear();
  for (const platform::XmlElement& tier : root.all("values/value"))
    list.emplace_back().setFromXml(tier);
}

// Adds to the ids already held, whereas PayLib::init starts from an empty list.
void CZGiftLib::setData(platform::XmlElement root) {
  for (const platform::XmlElement& pack : root.all("items/item"))
    list.push_back(core::toInteger(pack.attribute("id").value_or("")));
}

void registerRechargeTables(Tables& tables) {
  PayLib& tiers = tables.add<PayLib>();
  tables.document("Game_payxml", [&](platform::XmlElement root) { tiers.init(root); });
  CZGiftLib& packs = tables.add<CZGiftLib>();
  tables.document("Game_czgiftxml", [&](platform::XmlElement root) { packs.setData(root); });
}

}  // namespace model
