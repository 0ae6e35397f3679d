#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/single.h"
#include "model/property_list.h"
#include "model/tables.h"

namespace model {

// A stage of the eight-trigram formation: one layer of one of its formations.
struct BaguazhenData {
  double id = 0;
  std::string zhenming;       // the formation's name
  std::int32_t chongshu = 0;  // the layer
  std::string describe;
  std::int32_t nextstage = 0;
  std::string monsters;  // "6001,6101": the boss comes first
  std::string winitems;  // "pack,21107,200|pack,21138,2"

  void setFromXml(const PropertyRow& row);
};

class BaugazhenLib : public core::Single<BaugazhenLib> {
 public:
  std::vector<BaguazhenData> infolist;

  void setData(platform::XmlElement root);  // appends
  void freedata() { infolist.clear(); }
  const BaguazhenData* getData(std::int32_t id) const;  // the first of that id, or null
};

void registerFormationTables(Tables& tables);

}  // namespace model
