#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "core/single.h"
#include "model/tables.h"

namespace model {

struct StageData {
  std::int32_t id = 0;
  std::string stagename, miaoshu;
  std::int32_t level = 0;     // the level that a player needs to enter it
  std::int32_t x = 0, y = 0;  // its place on the campaign's map
  std::string monsterhead;
  std::string bossPTId, bossJYId;  // its boss and its elite boss among the monsters
  std::int32_t winexp = 0, lostexp = 0, getcoin = 0, taskid = 0, reward = 0;

  void setFromXml(platform::XmlElement stage);
};

struct MonsterData {
  std::string id, name;
  std::int32_t level = 0;
  std::int32_t force = 0;  // fighting power
  std::string headstr;

  void setXmlData(platform::XmlElement monster);
};

// The campaign: its stages, and the monsters of every fight.
class FubenLib : public core::Single<FubenLib> {
 public:
  std::map<std::int32_t, StageData> StageLib;
  std::map<std::string, MonsterData, std::less<>> MonsterLib;

  void setStageLib(platform::XmlElement root);  // of two with one id the later stays
  void setMonsterLib(platform::XmlElement root);
  void freedata() {
    StageLib.clear();
    MonsterLib.clear();
  }

  // Null where there is none. The pointers are valid until the return to the login.
  const StageData* getStageById(double id) const;
  const MonsterData* getMonster(std::string_view id) const;
  const MonsterData* getMonster(std::int32_t id) const { return getMonster(std::to_string(id)); }
};

void registerStageTables(Tables& tables);

}  // namespace model
