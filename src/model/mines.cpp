/*
 * Reads two XML documents, the levels of the mine and the places among their bosses, into maps by
 * key. Levels can also be searched for by their number, which is a column apart from the key.
 */
#include "model/mines.h"

#include "core/convert.h"

namespace model {

void QVKuangdongData::setXmlData(const PropertyRow& row) {
  // The index is the boss's place and the value is the string that names him: monsters[1] comes
  // from string 7. Strings 0, 4 and 6 belong to the fields read below.
  constexpr std::size_t PLACES_OF_BOSSES[BOSSES] = {1, 7, 5, 3, 2, 9, 8};
  id = row.key;
  needlv = core::toInteger(row.string(0));
  lv = core::toInteger(row.string(4));
  team = row.string(6);
  for (std::size_t boss = 0; boss < BOSSES; ++boss)
    monsters[boss] = row.string(PLACES_OF_BOSSES[boss]);
}

void QVKuangBossData::setXmlData(const PropertyRow& row) {
  id = row.key;
  num = row.string(0);
  description = row.string(1);
  name = row.string(2);
}

void QVKuangdongLib::setData(platform::XmlElement root) {
  // A key that is already there has its record overwritten in place. setXmlData() doesn't touch
  // isOpen, so that flag outlasts a second reading unless freedata() comes between.
  for (const PropertyRow& row : readPropertyList(root)) list[std::string(row.key)].setXmlData(row);
}

QVKuangdongData* QVKuangdongLib::ofLevel(std::int32_t lv) {
  // The keys are in text order, "10" before "2", and the first match in that order is returned.
  for (auto& [key, level] : list)
    if (level.lv == lv) return &level;
  return nullptr;
}

void QVKuangBossList::setData(platform::XmlElement root) {
  for (const PropertyRow& row : readPropertyList(root)) list[std::string(row.key)].setXmlData(row);
}

void registerMineTables(Tables& tables) {
  QVKuangdongLib& levels = tables.add<QVKuangdongLib>();
  QVKuangBossList& bosses = tables.add<QVKuangBossList>();
  tables.document("Game_kuangdongxml", [&](platform::XmlElement root) { levels.setData(root); });
  tables.document("Game_kuangdongboss", [&](platform::XmlElement root) { bosses.setData(root); });
}

}  // namespace model
