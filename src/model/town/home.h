#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/fields.h"
#include "model/town/buildings.h"

namespace model {

// The older town itself: what lies behind it, its special objects and its buildings.
struct MapData {
  std::int32_t bgid = 0;  // the picture behind the town, and the placed object that it belongs to
  std::string bgkey;
  std::int32_t pvpid = 0, marryid = 0, babyid = 0;  // three more placed objects, as above
  std::string pvpkey, marrykey, babykey;
  std::map<std::string, BuildItemData, std::less<>> builds;  // the buildings by their kinds

  void setData(const core::Fields& reply);           // takes the whole home
  BuildItemData* getBuildData(std::string_view id);  // null where there is none

  // For the buildings that the town already has. A list has an entry, or a pair of entries, for
  // each of the eight kinds, in their fixed order.
  void setBuildData(const core::Fields& reply);
  void changeBuild(std::string_view pairs);
  void setDuration(std::string_view list);
  void setBuildEnable();  // finds out which buildings the player may raise by a level
  std::int32_t setBuildTime(std::string_view pairs);  // when each one is finished; always returns 0

 private:
  std::map<std::string, std::string, std::less<>> endtimes_;
};

// Something that the player has placed in the town, such as a decoration.
struct BgData {
  std::string key;
  std::int32_t itemid = 0;
  bool isused = false;
  double endtime = 0;  // seconds left, or how long it will last once it is used
  double type = 0;
  std::string target, value;
  std::int32_t posx = 0, posy = 0;

  void setDataStr(std::string_view entry);  // "key,item,used,time"
  void setDataXml(platform::XmlElement element);
};

class BgLib {
 public:
  std::vector<BgData> list;

  void setData(std::string_view text);          // entries with "|" between them
  const BgData* addBg(std::string_view entry);  // null for one without a key

  // Lets time pass for what the player's town makes use of. Gives the items that have run out.
  std::vector<std::int32_t> timedown(double seconds);
  std::string getBgTime() const;  // what is left of the object behind the town: "01:00:00"

  bool findById(std::int32_t itemid) const;        // is such an item in use?
  const BgData* find(std::string_view key) const;  // null where there is none
  const BgData* findByIdEx(std::int32_t itemid) const;
};

}  // namespace model
