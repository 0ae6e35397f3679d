/*
 * Connects the three places that know a gate: the server's reply, the player's record and the
 * level table. One array of member pointers drives both the reading of replies and the filling of
 * table rows, so neither loop names a gate. Table rows arrive through the callback registered at
 * the end, and getData then finds them by level.
 */
#include "model/gates.h"

#include <algorithm>

#include "core/convert.h"
#include "model/property_list.h"

namespace model {

// The order must match the table's columns: setData gives the gate at index i the value i + 1.
const std::array<Gate, 8> GATES{{
    {"openlv", "open_abt", &UserInfo::openlv, &UserInfo::open_abt, &XiushentangData::openattribute},
    {"hughlv", "hugh_abt", &UserInfo::hughlv, &UserInfo::hugh_abt, &XiushentangData::hughattribute},
    {"livinglv", "living_abt", &UserInfo::livinglv, &UserInfo::living_abt,
     &XiushentangData::livingattribute},
    {"injurylv", "injury_abt", &UserInfo::injurylv, &UserInfo::injury_abt,
     &XiushentangData::injuryattribute},
    {"dulv", "du_abt", &UserInfo::dulv, &UserInfo::du_abt, &XiushentangData::duattribute},
    {"viewlv", "view_abt", &UserInfo::viewlv, &UserInfo::view_abt, &XiushentangData::viewattribute},
    {"surprisedlv", "surprised_abt", &UserInfo::surprisedlv, &UserInfo::surprised_abt,
     &XiushentangData::surprisedattribute},
    {"dielv", "die_abt", &UserInfo::dielv, &UserInfo::die_abt, &XiushentangData::dieattribute},
}};

void readGates(UserInfo& info, const core::Fields& row) {
  for (const Gate& gate : GATES) {
    // The level's key decides for both members, so a row without it leaves the old level and bonus
    // together.
    if (!row.has(gate.levelKey)) continue;
    info.*gate.level = row.integer(gate.levelKey);
    info.*gate.bonus = row.text(gate.bonusKey);
  }
  if (row.has("stagelv")) {
    info.stagelv = row.integer("stagelv");
    info.stage_abt = row.text("stage_abt");
  }
}

void Xiushentanglib::setData(platform::XmlElement root) {
  for (const PropertyRow& row : readPropertyList(root)) {
    XiushentangData& level = infolist.emplace_back();
    level.id = core::toInteger(row.key);
    level.needitems = row.string(0);
    // Value 0 is the cost, so gate 0 takes value 1 and gate 7 takes value 8.
    for (std::size_t gate = 0; gate < GATES.size(); ++gate)
      level.*GATES[gate].increment = row.string(gate + 1);
  }
}

const XiushentangData* Xiushentanglib::getData(std::int32_t level) const {
  // Level 250 is looked up as 200. The result points into the vector, so a later setData or
  // freedata makes it invalid.
  const auto row = std::ranges::find(infolist, std::min(level, TOP_LEVEL), &XiushentangData::id);
  return row == infolist.end() ? nullptr : &*row;
}

void registerGateTables(Tables& tables) {
  Xiushentanglib& levels = tables.add<Xiushentanglib>();
  tables.document("Game_sausantongxml", [&](platform::XmlElement root) { levels.setData(root); });
}

}  // namespace model
