#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/single.h"
#include "platform/xml.h"

namespace model {

// A building of the older town. Lists have a value for each of its levels.
struct BuildItemData {
  std::string id, title, resname, fulltext;
  std::int32_t x = 0, y = 0;
  std::vector<std::array<std::int32_t, 2>> pivot;
  std::string action;
  std::vector<std::string> userlevel, tt, workcount, duration;
  std::map<std::string, std::int32_t> need;  // how many, by level and item: "2_405"
  std::int32_t maxlevel = 0;
  std::string sub;

  void setFromXml(platform::XmlElement item);
};

struct BuildLib : core::Single<BuildLib> {
  std::map<std::string, BuildItemData, std::less<>> list;
  void setItem(std::string id, BuildItemData building) {  // the first of an id stays
    list.try_emplace(std::move(id), std::move(building));
  }
};

// Reads a document of settings: remote tables, buildings, places on the map, tabs. None comes with
// the client, and without one every list is empty.
class INI : public core::Single<INI> {
 public:
  using Entry = std::map<std::string, std::string, std::less<>>;

  explicit INI(std::optional<platform::XmlDocument> document = {})
      : Single("实例化单例类出错-INI"), data(std::move(document)) {}

  std::string getPostUrl() const;  // throws where there is none
  std::vector<Entry> getResXmlUrl() const;
  std::vector<Entry> getZhiyaoTabs() const;
  std::vector<Entry> getCaifengTabs() const;
  std::vector<Entry> getPackTabs() const;
  std::vector<Entry> getShopTabs() const;
  std::vector<Entry> getShopFaceTabs() const;
  std::vector<Entry> getShopTabs2() const;
  std::vector<Entry> getShopTabs3() const;
  std::vector<Entry> getClanTabs() const;
  void setItemLib() const;  // the buildings and the places

  std::optional<platform::XmlDocument> data;

 private:
  std::vector<Entry> entries(std::string_view path, std::vector<const char*> attributes) const;
};

}  // namespace model
