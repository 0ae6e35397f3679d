#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>

#include "core/single.h"
#include "model/property_list.h"
#include "model/tables.h"

namespace model {

struct QVVipData {
  std::int32_t id = 0;         // the level
  std::int32_t price = 0;      // the `vipexp` at which it is reached
  std::int32_t challenge = 0;  // tries at a boss that may be bought in a day
  std::string description;     // its privileges, joined by "|"
  std::int32_t speednum = 0;   // quick battles in a day
  // "kind,id,count|...", of "coin" and "pack". Only some channels have a daily gift.
  std::optional<std::string> getdayData;

  void setXmlData(const PropertyRow& row);
};

// What each VIP level grants.
class QVVipList : public core::Single<QVVipList> {
 public:
  std::map<std::string, QVVipData, std::less<>> list;  // by the level as it is written

  void setData(platform::XmlElement root);                 // the last of a level stays
  const QVVipData* getData(std::int32_t level = 1) const;  // null for a level that isn't there
  // The highest that the table has up to this level: a level beyond it grants the same.
  const QVVipData* lastUpTo(std::int32_t level) const;
  void freedata() { list.clear(); }
};

struct UserInfo;
void setPillCaps(UserInfo& info);  // how many pills may be taken goes by the VIP level

void registerVipTables(Tables& tables);

}  // namespace model
