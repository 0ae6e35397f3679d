#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/single.h"
#include "platform/xml.h"

namespace model {

// A building of the older town. Lists have an entry for each of its levels.
struct BuildItemData {
  struct Product {
    std::int32_t count = 0, shiwu = 0, time = 0, exp = 0, money = 0;
  };
  // What a cost counts: gold, points and wood. A wood is an item of the bag.
  static constexpr std::int32_t GOLD = 10, POINT = 11, WOOD = 450;

  std::string title;
  std::string id;  // its kind, such as "kuang"
  std::string resname, fulltext;
  std::int32_t x = 0, y = 0;
  std::map<std::string, std::string> need;      // how many, by level and kind: "2_450"
  std::map<std::string, std::int32_t> restore;  // what `getRestoreItemText` has found
  std::string action;
  std::vector<std::array<std::int32_t, 2>> pivotArr;
  std::int32_t level = 0;
  std::int32_t duration = 0;  // what is left of the level's full duration
  std::int32_t maxlevel = 0;
  std::int32_t buildtime = 0;  // seconds left
  bool canbuild = false;
  std::vector<std::string> time;  // seconds that it takes to build
  std::vector<std::string> userlevel, workcount, allduration;
  std::string sub;
  std::vector<std::vector<Product>> produce;  // one list for each age of the game
  std::int32_t buildid = 0;                   // the placed object that it stands on, and its key
  std::string buildkey;

  void setFromXml(platform::XmlElement item);
  void setProduce(platform::XmlElement element);

  // Gold, wood, points and time, joined by "|". What the player lacks is red.
  std::string getNeedItemText(std::int32_t level) const;
  std::string getRestoreItemText();
  std::string getDescript() const { return fulltext + "\n"; }

  std::int32_t getUserLevel(std::int32_t level) const;  // the player's level that this level needs
  std::int32_t getMaxDuration() const;
  std::int32_t getCurrentWorkCount() const;
  std::int32_t getNextWorkCount() const;
  std::int32_t count2time(
      std::int32_t count) const;  // the time of the product that brings so many, or twice as many

 private:
  std::int32_t cost(std::int32_t ofLevel, std::int32_t kind) const;
};

class BuildLib : public core::Single<BuildLib> {
 public:
  BuildLib() : Single("Create StaticObjectList Faild!") {}

  std::map<std::string, BuildItemData, std::less<>> list;

  const BuildItemData* getItem(std::string_view id) const;  // null where there is none
  void setItem(std::string id, BuildItemData building) {    // the first of an id stays
    list.try_emplace(std::move(id), std::move(building));
  }
  std::string id2res(std::string_view id) const;  // nothing where there is none
  std::string id2name(std::string_view id) const;
};

}  // namespace model
