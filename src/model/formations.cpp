/*
 * Loads the stages of the formations from a property list. A row's key is the id and its strings
 * are taken by position, so their order in the document must match setFromXml().
 */
#include "model/formations.h"

#include <algorithm>

#include "core/convert.h"

namespace model {

void BaguazhenData::setFromXml(const PropertyRow& row) {
  id = core::toReal(row.key);
  zhenming = row.string(0);
  chongshu = core::toInteger(row.string(1));
  describe = row.string(2);
  nextstage = core::toInteger(row.string(3));
  monsters = row.string(4);
  winitems = row.string(5);
}

void BaugazhenLib::setData(platform::XmlElement root) {
  for (const PropertyRow& row : readPropertyList(root)) infolist.emplace_back().setFromXml(row);
}

const BaguazhenData* BaugazhenLib::getData(std::int32_t id) const {
  // The ids are doubles, so one with a fraction matches no whole number. The pointer holds only
  // until `infolist` next grows or is cleared.
  const auto found = std::ranges::find(infolist, id, &BaguazhenData::id);
  return found == infolist.end() ? nullptr : &*found;
}

void registerFormationTables(Tables& tables) {
  BaugazhenLib& stages = tables.add<BaugazhenLib>();
  tables.document("Game_baguazhenxml", [&](platform::XmlElement root) { stages.setData(root); });
}

}  // namespace model
