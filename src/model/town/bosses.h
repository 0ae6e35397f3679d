#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/fields.h"
#include "core/single.h"
#include "model/town/chance.h"
#include "platform/xml.h"

namespace model {

// What a boss of the older town is, and what it leaves behind.
struct MapBossXmlData {
  struct Item {
    std::string id, count;
    double rate = 0;  // in percent
  };

  std::int32_t bossid = 0, level = 0;
  double lifetime = 0;
  std::int32_t hp = 0, winhp = 0, skin = 0, stage = 0, posx = 0, posy = 0;
  std::string name, dialog;
  std::array<std::int32_t, 4> levellist{};    // the score that each of the four levels needs
  std::array<std::vector<Item>, 4> getitems;  // what each level may bring

  void setXmlData(platform::XmlElement boss);
  std::int32_t getWarLevel(std::int32_t score) const;  // 0: not even the first
  // "id,count,id,count"; nothing below the second level.
  std::string getItems(std::int32_t score, const Chance& random = evenChance()) const;
};

// All kinds of bosses. No document comes with the client.
class MapBossXmlLib : public core::Single<MapBossXmlLib> {
 public:
  using Boss = std::shared_ptr<const MapBossXmlData>;

  std::vector<Boss> list;
  std::vector<std::string> bosslist1, bosslist2, bosslist3;  // ids to draw from

  void init(platform::XmlElement root);  // adds to the bosses that it has
  Boss getBoss(std::int32_t id) const;   // null where there is none
  Boss getRandBoss(std::int32_t kind, const Chance& random = evenChance()) const;
};

// A boss that stands in somebody's town.
struct MapBossData {
  std::int32_t type = 0;  // its place, from 1 to 3
  std::int32_t ownerid = 0, bossid = 0;
  double endtime = 0;  // seconds left
  std::int32_t curhp = 0, maxhp = 0;
  double skin = 0;
  std::string msgarray{};  // ids, with commas between
  MapBossXmlLib::Boss bossdata{};

  void setFromObj(const core::Fields& object);  // what the object lacks stays as it is
  void setNull();                               // clears all but its place
};

// The bosses of one town. The second and the third place are never filled together.
class MapBossLib {
 public:
  // One that is nobody's: each player's record has its own.
  static MapBossLib& getInstance();

  void loadData(std::string_view text);  // replaces all that it held
  void addData(std::int32_t type, const core::Fields& object);
  bool deleteData(std::int32_t type = 1);  // false if there is none in that place

  bool isHaveBoss() const;  // looks at the second and the third place
  const std::optional<MapBossData>& getBoss1() const { return bosses_[0]; }
  const std::optional<MapBossData>& getBoss2() const { return bosses_[1]; }
  const std::optional<MapBossData>& getBoss3() const { return bosses_[2]; }

 private:
  std::array<std::optional<MapBossData>, 3> bosses_;
};

}  // namespace model
