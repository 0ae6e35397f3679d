#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>

#include "core/single.h"
#include "model/property_list.h"
#include "model/tables.h"

namespace model {

// A level of the mine.
struct QVKuangdongData {
  static constexpr std::size_t BOSSES = 7;

  std::string id;
  std::int32_t needlv = 0;
  std::array<std::string, BOSSES> monsters{};  // the bosses that guard it, by their ids
  std::int32_t lv = 0;                         // 40, 45, 50 and so on
  std::string team;
  bool isOpen = false;  // the player may dig here; the dig tab writes it

  void setXmlData(const PropertyRow& row);
};

// One of the seven places among the bosses of a level, and the blessing that its holder has.
struct QVKuangBossData {
  std::string id, num, description, name;

  void setXmlData(const PropertyRow& row);
};

class QVKuangdongLib : public core::Single<QVKuangdongLib> {
 public:
  std::map<std::string, QVKuangdongData> list;  // by their keys

  void setData(platform::XmlElement root);  // of two with one key the later stays
  void freedata() { list.clear(); }
  QVKuangdongData* ofLevel(std::int32_t lv);  // null where there is none
};

class QVKuangBossList : public core::Single<QVKuangBossList> {
 public:
  std::map<std::string, QVKuangBossData> list;  // its keys are "1" to "7"

  void setData(platform::XmlElement root);
  void freedata() { list.clear(); }
};

void registerMineTables(Tables& tables);

}  // namespace model
