/*
 * Reads the rows of an XML document into a map ordered by level, which answers for an exact level
 * or for the nearest one at or below it.
 */
#include "model/levels.h"

#include <iterator>
#include <limits>

#include "core/convert.h"

namespace model {

void UseLeveData::setXmlData(const PropertyRow& row) {
  leve = core::toInteger(row.key);
  // Without a second string the value is NaN, and no experience compares as greater than, less
  // than or equal to that.
  maxExp = row.strings.size() > 1 ? core::toReal(row.strings[1])
                                  : std::numeric_limits<double>::quiet_NaN();
}

void UseLeveMaxExpLib::init(platform::XmlElement root) {
  for (const PropertyRow& row : readPropertyList(root)) {
    UseLeveData data;
    data.setXmlData(row);
    setItem(data.leve, data);
  }
}

void UseLeveMaxExpLib::setItem(std::int32_t level, const UseLeveData& data) {
  levels_.try_emplace(level, data);
}

const UseLeveData* UseLeveMaxExpLib::getItem(std::int32_t level) const {
  const auto found = levels_.find(level);
  return found == levels_.end() ? nullptr : &found->second;
}

const UseLeveData* UseLeveMaxExpLib::lastUpTo(std::int32_t level) const {
  // Steps back from the first level beyond the one asked for: with rows 1 to 3, level 5 gives row
  // 3, and level 0 gives null.
  const auto next = levels_.upper_bound(level);
  return next == levels_.begin() ? nullptr : &std::prev(next)->second;
}

void registerLevelTables(Tables& tables) {
  UseLeveMaxExpLib& levels = tables.add<UseLeveMaxExpLib>();
  tables.document("Game_upgradeexpconfig", [&](platform::XmlElement root) { levels.init(root); });
}

}  // namespace model
