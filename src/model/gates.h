#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/fields.h"
#include "core/single.h"
#include "model/tables.h"
#include "model/user_info.h"
#include "platform/xml.h"

namespace model {

// One level of all eight gates: its cost, and what it adds to each gate, as "attribute,amount".
struct XiushentangData {
  std::int32_t id = 0;    // the level
  std::string needitems;  // "pack,21138,2|coin,0,3000"
  std::string openattribute, hughattribute, livingattribute, injuryattribute;
  std::string duattribute, viewattribute, surprisedattribute, dieattribute;
};

// Where replies, the player's record and the table keep one gate.
struct Gate {
  std::string_view levelKey, bonusKey;
  std::int32_t UserInfo::*level;
  std::string UserInfo::*bonus;
  std::string XiushentangData::*increment;
};
extern const std::array<Gate, 8> GATES;

// Stores each gate, and the stage of body tempering, whose level the row has.
void readGates(UserInfo& info, const core::Fields& row);

class Xiushentanglib : public core::Single<Xiushentanglib> {
 public:
  static constexpr std::int32_t TOP_LEVEL = 200;

  void setData(platform::XmlElement root);  // appends
  void freedata() { infolist.clear(); }
  // A level beyond the top counts as the top. Null where the table has no row.
  const XiushentangData* getData(std::int32_t level) const;

  std::vector<XiushentangData> infolist;
};

void registerGateTables(Tables& tables);

}  // namespace model
