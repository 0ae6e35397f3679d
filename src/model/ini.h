#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/single.h"
#include "platform/xml.h"

namespace model {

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
  void setItemLib() const;  // fills the buildings and the places

  std::optional<platform::XmlDocument> data;

 private:
  std::vector<Entry> entries(std::string_view path, std::vector<const char*> attributes) const;
};

}  // namespace model
