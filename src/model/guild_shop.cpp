/*
 * Turns the guild shop's property list into offers: a row's key becomes the id, and its first
 * three values the price, the item and the name.
 */
#include "model/guild_shop.h"

#include "core/convert.h"

namespace model {

void ClanCangkuDataQV::setXmlData(const PropertyRow& row) {
  id = core::toReal(row.key);
  number = core::toReal(row.string(0));
  itemid = core::toReal(row.string(1));
  name = row.string(2);
  itemnum = 1;
}

void ClanCangkuLib::setData(platform::XmlElement root) {
  // Without this, reading the document again would double the offers.
  complist.clear();
  for (const PropertyRow& row : readPropertyList(root)) complist.emplace_back().setXmlData(row);
}

void registerGuildTables(Tables& tables) {
  ClanCangkuLib& shop = tables.add<ClanCangkuLib>();
  tables.document("Game_gangstorageconfigxml",
                  [&](platform::XmlElement root) { shop.setData(root); });
}

}  // namespace model
