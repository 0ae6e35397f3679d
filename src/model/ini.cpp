/*
 * Answers questions about an optional settings document. The getters go through entries, which
 * turns the elements at a path into maps of attribute name to text. setItemLib instead pushes data
 * outwards: buildings into BuildLib, map positions into PublicData and pet positions into JData.
 */
#include "model/ini.h"

#include <stdexcept>

#include "core/convert.h"
#include "core/public_data.h"
#include "model/jdata.h"
#include "model/town/buildings.h"

namespace model {
namespace {

using core::split;

// "x,y|x,y"
core::PublicData::Places places(std::string_view list) {
  core::PublicData::Places places;
  for (const std::string_view pair : split(list, '|')) {
    auto place = core::splitToKeep(pair, ',');
    // Forces exactly two parts, so that both indexes below exist: "5" gets a default second part,
    // and "1,2,3" loses its third.
    place.resize(2);
    places.push_back({place[0], place[1]});
  }
  return places;
}

}  // namespace

std::vector<INI::Entry> INI::entries(std::string_view path,
                                     std::vector<const char*> attributes) const {
  std::vector<Entry> entries;
  if (!data) return entries;
  for (const platform::XmlElement& element : data->root().all(path)) {
    Entry& entry = entries.emplace_back();
    // A missing attribute is stored as empty text, so callers may use at() with any name they
    // asked for.
    for (const char* name : attributes) entry[name] = element.attribute(name).value_or("");
  }
  return entries;
}

std::string INI::getPostUrl() const {
  const auto found = entries("postUrl", {"url"});
  // The emptiness test must come first, since front() on an empty list is undefined. A missing
  // element and an empty address both throw.
  if (found.empty() || found.front().at("url").empty()) throw std::runtime_error("请求地址出错");
  return found.front().at("url");
}

std::vector<INI::Entry> INI::getResXmlUrl() const {
  return entries("xmlreslist/xmlres", {"name", "url", "statusText"});
}
// An entry holds just the attributes named here; at() with another name throws, so a screen that
// needs one more must have it added to the list.
std::vector<INI::Entry> INI::getZhiyaoTabs() const {
  return entries("zhiyao/tab", {"title", "resname", "itemnumber"});
}
std::vector<INI::Entry> INI::getCaifengTabs() const {
  return entries("caifeng/tab", {"title", "resname", "itemnumber"});
}
std::vector<INI::Entry> INI::getPackTabs() const {
  return entries("pack/packtab", {"title", "resname", "type"});
}
std::vector<INI::Entry> INI::getShopTabs() const {
  return entries("shop/shoptab", {"title", "resname", "itemnumber", "type"});
}
std::vector<INI::Entry> INI::getShopFaceTabs() const {
  return entries("faceshop/shoptab", {"title", "resname", "itemnumber", "type"});
}
std::vector<INI::Entry> INI::getShopTabs2() const {
  return entries("shop2/shoptab", {"title", "resname", "itemnumber"});
}
std::vector<INI::Entry> INI::getShopTabs3() const {
  return entries("shop3/shoptab", {"title", "resname", "type"});
}
std::vector<INI::Entry> INI::getClanTabs() const {
  return entries("clan/clantab", {"title", "resname", "type"});
}

void INI::setItemLib() const {
  if (!data) return;
  for (const platform::XmlElement& item : data->root().all("builds/item")) {
    BuildItemData building;
    building.setFromXml(item);
    // The copy keeps the key intact while the building is moved away in the same call.
    const std::string id = building.id;
    BuildLib::getInstance().setItem(id, std::move(building));
  }
  core::PublicData& settings = core::PublicData::getInstance();
  // Maps the document's ids to the lists they fill. The pointers let the loop assign straight into
  // the shared settings.
  const std::map<std::string, core::PublicData::Places*, std::less<>> lists{
      {"kuang", &settings.KUANG_POS},       {"yangzhi", &settings.YANGZHI_POS},
      {"famu", &settings.FAMU_POS},         {"yanjiu", &settings.YANJIU_POS},
      {"nongtian", &settings.NONGTIAN_POS}, {"pickup", &settings.pickup_pos},
      {"charpos", &settings.home_pos}};
  for (const Entry& entry : entries("poslist/pos", {"id", "xy"})) {
    const std::string& id = entry.at("id");
    const std::string& xy = entry.at("xy");
    // Replaces the whole list, so for a repeated id the last element counts. Ids not in the map
    // are passed over here.
    if (const auto list = lists.find(id); list != lists.end()) *list->second = places(xy);
    // Pet positions stay unparsed text, unlike the lists above.
    if (id == "pets") JData::getInstance().petstrpos = xy;
    if (id == "bigpets") JData::getInstance().petbigstrpos = xy;
  }
}

}  // namespace model
