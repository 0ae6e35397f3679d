#pragma once

#include <cstdint>
#include <map>

#include "core/single.h"
#include "model/property_list.h"
#include "model/tables.h"

namespace model {

struct UseLeveData {
  std::int32_t leve = 0;
  double maxExp = 0;  // the experience needed for the next level

  void setXmlData(const PropertyRow& row);
};

// How much experience each level of a player takes.
class UseLeveMaxExpLib : public core::Single<UseLeveMaxExpLib> {
 public:
  void init(platform::XmlElement root);
  void setItem(std::int32_t level, const UseLeveData& data);  // the first of a level stays
  const UseLeveData* getItem(std::int32_t level) const;       // null for a level that isn't there
  // The highest that the table has up to this level, since players may rise beyond it.
  const UseLeveData* lastUpTo(std::int32_t level) const;

 private:
  std::map<std::int32_t, UseLeveData> levels_;
};

void registerLevelTables(Tables& tables);

}  // namespace model
