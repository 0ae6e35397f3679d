#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "core/single.h"
#include "model/tables.h"

namespace model {

// A dungeon for a team of three.
struct ZuduiFbDataQV {
  static constexpr std::int32_t DIFFICULTIES = 5;

  std::int32_t id = 0;
  std::string title;                           // its name and its level: "长坂坡:50级"
  std::string iconname;                        // a portrait of the atlas "char_head"
  std::array<std::string, DIFFICULTIES> desc;  // the rewards of each difficulty; "%" ends a line

  void setFromXml(platform::XmlElement row);
  std::string shortName() const { return title.substr(0, title.find(':')); }
};

class ZuduiFbLibQV : public core::Single<ZuduiFbLibQV> {
 public:
  std::vector<ZuduiFbDataQV> list;

  void setData(platform::XmlElement root);  // appends its rows
  void freedata() { list.clear(); }
};

void registerTeamDungeonTables(Tables& tables);

}  // namespace model
