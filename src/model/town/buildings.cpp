/*
 * Reads the buildings and works out what each level costs, allows and takes to repair. Attributes
 * with one value per level become lists indexed by level, and prices go into `need` under keys
 * made of level and kind; `entry` and `cost` read them back and give 0 for what is missing. The
 * price texts are coloured by what the player holds at that moment, so they must be made again
 * when his stock changes. Products are loaded by a call of their own, setProduce, and count2time
 * finds nothing before it.
 */
#include "model/town/buildings.h"

#include <algorithm>
#include <cmath>

#include "core/formatting.h"
#include "model/columns.h"
#include "model/jdata.h"

namespace model {
namespace {

constexpr Column<BuildItemData> BUILDING[] = {
    {"title", &BuildItemData::title},     {"id", &BuildItemData::id},
    {"resname", &BuildItemData::resname}, {"fulltext", &BuildItemData::fulltext},
    {"action", &BuildItemData::action},   {"sub", &BuildItemData::sub},
};
constexpr Column<BuildItemData::Product> PRODUCT[] = {{"count", &BuildItemData::Product::count},
                                                      {"shiwu", &BuildItemData::Product::shiwu},
                                                      {"time", &BuildItemData::Product::time},
                                                      {"exp", &BuildItemData::Product::exp},
                                                      {"money", &BuildItemData::Product::money}};
constexpr std::size_t PRODUCTS = 6;  // the most that an age has

// A text without a comma gives 0 for y: "12" becomes 12 and 0.
std::array<std::int32_t, 2> pointOf(std::string_view text) {  // "x,y"
  const auto parts = core::split(text, ',');
  return {core::toInteger(parts[0]), parts.size() > 1 ? core::toInteger(parts[1]) : 0};
}

// The level is the index, counted from 0. The sign is tested first because a negative level turns
// into a huge index in the cast.
std::int32_t entry(const std::vector<std::string>& list, std::int32_t level) {
  const auto index = static_cast<std::size_t>(level);
  return level >= 0 && index < list.size() ? core::toInteger(list[index]) : 0;
}

// Halves go up: 2.5 becomes 3 and -2.5 becomes -2.
std::int32_t nearest(double value) {
  return core::toInteger(std::floor(value + 0.5));
}

// Gives gold, wood, points and time with "|" between, in that order. A price above what the player
// holds is red; holding exactly the price is enough. Wood is counted in the pack, gold and points
// in the player's info, and the time is never red.
std::string costText(std::int32_t gold, std::int32_t wood, std::int32_t point, double seconds) {
  const JData& session = JData::getInstance();
  const UserInfo& player = session.getMe().info;
  const auto coloured = [](const std::string& text, bool lacking) {
    return "<font color='" + std::string(lacking ? "#FF0000" : "#543333") + "'>" + text + "</font>";
  };
  const std::int32_t woodHeld = session.getMyData().getPackCount(BuildItemData::WOOD);
  return coloured(std::to_string(gold), player.gold < gold) + "|" +
         coloured(std::to_string(wood), woodHeld < wood) + "|" +
         coloured(std::to_string(point), player.point < point) + "|" +
         coloured(core::timeStr(seconds), false);
}

}  // namespace

void BuildItemData::setFromXml(platform::XmlElement item) {
  fill(*this, BUILDING, item);
  const auto attribute = [&](const char* name) { return item.attribute(name).value_or(""); };
  const auto levels = [&](const char* name) { return core::splitToKeep(attribute(name), ','); };
  time = levels("tt");
  userlevel = levels("userlevel");
  workcount = levels("workcount");
  allduration = levels("duration");

  const auto [left, top] = pointOf(attribute("pos"));
  x = left;
  y = top;
  pivotArr.clear();
  for (const std::string_view point : core::split(attribute("pivot"), '|'))
    pivotArr.push_back(pointOf(point));

  need.clear();
  // Without prices the work ends here, and maxlevel keeps its former value.
  if (attribute("need").empty()) return;
  const auto groups = core::split(attribute("need"), '|');
  // The groups count from level 0, so three groups make a maxlevel of 2.
  maxlevel = static_cast<std::int32_t>(groups.size()) - 1;
  for (std::size_t group = 0; group < groups.size(); ++group) {
    // A group lists kind and amount in turn: if group 1 is "4,500,6,30", it gives "1_4" the value
    // 500 and "1_6" the value 30. An odd part at the end is ignored.
    const auto pairs = core::split(groups[group], ',');
    for (std::size_t n = 0; n + 1 < pairs.size(); n += 2)
      need[std::to_string(group) + "_" + std::string(pairs[n])] = pairs[n + 1];
  }
}

// An age without items still gets an empty list, so the index keeps matching the order of the
// ages.
void BuildItemData::setProduce(platform::XmlElement element) {
  produce.clear();
  for (const platform::XmlElement& age : element.all("age"))
    fillList(produce.emplace_back(), PRODUCT, age.all("item"));
}

// The key must be built just as setFromXml builds it. Kinds are compared as text, so one written
// "01" in the document isn't found as 1.
std::int32_t BuildItemData::cost(std::int32_t ofLevel, std::int32_t kind) const {
  const auto found = need.find(std::to_string(ofLevel) + "_" + std::to_string(kind));
  return found == need.end() ? 0 : core::toInteger(found->second);
}

std::string BuildItemData::getNeedItemText(std::int32_t ofLevel) const {
  return costText(cost(ofLevel, GOLD), cost(ofLevel, WOOD), cost(ofLevel, POINT),
                  entry(time, ofLevel));
}

std::string BuildItemData::getRestoreItemText() {
  const double full = getMaxDuration();
  // A level without a durability has 0 here, and the test avoids a division by it.
  const double share = full == 0 ? 0 : (full - duration) / full;
  const auto part = [&](std::int32_t kind) { return nearest(cost(level, kind) * share); };
  // Only points may cost nothing.
  const auto atLeastOne = [&](std::int32_t kind) {
    // A small share can round down to nothing: 10 gold at 0.04 is 0.4, so 0, and is raised to 1. A
    // kind whose full price is 0 stays at 0.
    return part(kind) == 0 && cost(level, kind) > 0 ? 1 : part(kind);
  };
  const std::int32_t seconds = nearest(level * 1200 * share);
  restore = {{"gold", atLeastOne(GOLD)},
             {"point", part(POINT)},
             {"mutou", atLeastOne(WOOD)},
             {"time", seconds == 0 ? 1 : seconds}};
  return costText(restore["gold"], restore["mutou"], restore["point"], restore["time"]);
}

std::int32_t BuildItemData::getUserLevel(std::int32_t ofLevel) const {
  return entry(userlevel, ofLevel);
}

std::int32_t BuildItemData::getMaxDuration() const {
  return entry(allduration, level);
}

std::int32_t BuildItemData::getCurrentWorkCount() const {
  return entry(workcount, level);
}

// The last level has no next one and gives its own count again: with three entries, level 2 reads
// entry 2.
std::int32_t BuildItemData::getNextWorkCount() const {
  const bool isLast = level + 1 >= static_cast<std::int32_t>(workcount.size());
  return entry(workcount, isLast ? level : level + 1);
}

// Looks at the first age alone. A product fits if its count is the wanted one or twice that, and
// the first that fits wins: for 10, a product of 20 listed before one of 10 gives its time.
std::int32_t BuildItemData::count2time(std::int32_t count) const {
  if (produce.empty()) return 0;
  for (std::size_t n = 0; n < std::min(produce.front().size(), PRODUCTS); ++n) {
    const Product& product = produce.front()[n];
    if (product.count == count * 2 || product.count == count) return product.time;
  }
  return 0;
}

// The pointer leads into `list`, so it is good just as long as that entry stays there.
const BuildItemData* BuildLib::getItem(std::string_view id) const {
  const auto found = list.find(id);
  return found == list.end() ? nullptr : &found->second;
}

// An unknown id gives an empty text, so the caller has no null to deal with.
std::string BuildLib::id2res(std::string_view id) const {
  const BuildItemData* building = getItem(id);
  return building ? building->resname : "";
}

std::string BuildLib::id2name(std::string_view id) const {
  const BuildItemData* building = getItem(id);
  return building ? building->title : "";
}

}  // namespace model
