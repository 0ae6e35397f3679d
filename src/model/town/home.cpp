/*
 * Holds the state of the older town: MapData fills its buildings from comma lists of a reply, and
 * BgLib keeps the placed objects and their remaining time. The lists carry no names for most
 * values, so an entry belongs to a building by its position in BUILDINGS. setBuildTime has to run
 * before setBuildData, which turns the stored end times into time left. BgLib::timedown links the
 * two halves: it looks up in the player's town which objects are in use.
 */
#include "model/town/home.h"

#include <algorithm>

#include "core/formatting.h"
#include "core/public_data.h"
#include "model/columns.h"
#include "model/jdata.h"
#include "model/records.h"

namespace model {
namespace {

// This is the order of the entries in the lists; changing it would give buildings each other's
// values.
constexpr const char* BUILDINGS[] = {"kuang",   "fangwu",  "yanjiu", "nongtian",
                                     "yangzhi", "caifeng", "zhiyao", "famu"};
constexpr std::size_t LISTED = 2 * std::size(BUILDINGS);  // a pair for each building

constexpr Column<BgData> PLACED_OBJECT[] = {
    {"id", &BgData::itemid},     {"type", &BgData::type},   {"endtime", &BgData::endtime},
    {"target", &BgData::target}, {"value", &BgData::value}, {"posx", &BgData::posx},
    {"posy", &BgData::posy}};

// A comma list of which any entry may be missing.
class CommaList {
 public:
  // The parts are views into the given text, which must outlive this object. That is why
  // setBuildData keeps its texts in named strings.
  explicit CommaList(std::string_view list) : parts_(core::split(list, ',')) {}
  explicit CommaList(std::vector<std::string_view> parts) : parts_(std::move(parts)) {}

  std::string_view operator[](std::size_t index) const {
    return index < parts_.size() ? parts_[index] : "";
  }
  std::size_t size() const { return parts_.size(); }

 private:
  std::vector<std::string_view> parts_;
};

// Of another player's town, not all is told.
CommaList listOr(const char* untold, std::string_view list) {
  // Sixteen entries suffice for the longest list, the one of pairs. The player's own town gets no
  // such filling.
  if (list.empty() && JData::getInstance().isFriend)
    return CommaList(std::vector<std::string_view>(LISTED, untold));
  return CommaList(list);
}

std::size_t orderOf(std::string_view building) {
  return static_cast<std::size_t>(std::ranges::find(BUILDINGS, building) - std::begin(BUILDINGS));
}

// Walks the pairs and the buildings side by side: a building whose turn finds an empty pair is
// passed over, though its own pair may be filled.
void takePairs(std::map<std::string, BuildItemData, std::less<>>& builds, const CommaList& pairs) {
  std::size_t place = 0;
  for (auto& [id, building] : builds) {
    if (pairs[place].empty() || pairs[place + 1].empty()) continue;
    // The map runs by name, with "caifeng" ahead of "kuang", so the building's own pair is looked
    // up by its fixed order: "nongtian" is fourth and has entries 6 and 7.
    building.buildid = core::toInteger(pairs[2 * orderOf(id)]);
    building.buildkey = pairs[2 * orderOf(id) + 1];
    place += 2;
  }
}

}  // namespace

void MapData::setData(const core::Fields& reply) {
  core::PublicData::getInstance().resetBuildCount();
  bgid = reply.integer("bgid");
  bgkey = reply.text("bgkey");
}

BuildItemData* MapData::getBuildData(std::string_view id) {
  const auto found = builds.find(id);
  return found == builds.end() ? nullptr : &found->second;
}

void MapData::setBuildData(const core::Fields& reply) {
  const std::string told = reply.text("csduration");
  const CommaList durations = listOr("1", told);
  for (auto& [id, building] : builds) {
    // A building that the reply leaves out keeps its level, duration and time.
    if (!reply.has(id)) continue;
    building.level = reply.integer(id);
    building.duration = core::toInteger(durations[orderOf(id)]);
    const auto end = endtimes_.find(id);
    building.buildtime =
        end == endtimes_.end() ? 0 : core::toInteger(core::getLeftTime(core::toReal(end->second)));
  }
  // Without this field the buildings keep the objects they had.
  if (!reply.has("moneybuild")) return;
  const std::string pairs = reply.text("moneybuild");
  takePairs(builds, listOr("0", pairs));
}

void MapData::changeBuild(std::string_view pairs) {
  takePairs(builds, CommaList(pairs));
}

void MapData::setDuration(std::string_view list) {
  const CommaList durations(list);
  for (auto& [id, building] : builds) building.duration = core::toInteger(durations[orderOf(id)]);
}

// Works from the levels as they stand, so it has to run again after they change. A building may be
// raised only in the player's own town, below its highest level and once the player's level
// suffices for the next one; "yangzhi" also needs "fangwu" at level 1 or more.
void MapData::setBuildEnable() {
  const JData& session = JData::getInstance();
  const BuildItemData* houses = getBuildData("fangwu");
  const bool hasHouses = houses && houses->level > 0;
  for (auto& [id, building] : builds)
    building.canbuild = !session.isFriend && building.level < building.maxlevel &&
                        (id != "yangzhi" || hasHouses) &&
                        building.getUserLevel(building.level + 1) <= session.getMe().info.level;
}

std::int32_t MapData::setBuildTime(std::string_view pairs) {
  const CommaList entries(pairs);
  endtimes_.clear();
  // A last name without a time is left out: "kuang,100,fangwu" stores only "kuang".
  for (std::size_t n = 0; n + 1 < entries.size(); n += 2)
    endtimes_[std::string(entries[n])] = entries[n + 1];
  return 0;
}

void BgData::setDataStr(std::string_view entry) {
  const CommaList parts(entry);
  key = parts[0];
  itemid = core::toInteger(parts[1]);
  isused = core::toInteger(parts[2]) == 1;
  endtime = core::toReal(parts[3]);
  // For an object in use the entry gives the moment of its end, turned here into seconds left;
  // otherwise the number is a duration and stays. So isused must be read first.
  if (isused) endtime = core::getLeftTime(endtime);
}

void BgData::setDataXml(platform::XmlElement element) {
  // The table fills no key, so one from an earlier use would otherwise stay.
  key.clear();
  fillFromChildren(*this, PLACED_OBJECT, element);
}

void BgLib::setData(std::string_view text) {
  list.clear();
  for (const std::string_view entry : core::split(text, '|')) addBg(entry);
}

const BgData* BgLib::addBg(std::string_view entry) {
  BgData object;
  object.setDataStr(entry);
  // The pointer leads into the vector, so adding or erasing objects can make it invalid.
  return object.key.empty() ? nullptr : &list.emplace_back(std::move(object));
}

std::vector<std::int32_t> BgLib::timedown(double seconds) {
  std::vector<std::int32_t> ended;
  const std::shared_ptr<MapData> town = JData::getInstance().getMe().map;
  if (!town) return ended;
  // Goes from the last object to the first; `uses` says how often the town makes use of the object.
  const auto pass = [&](auto uses) {
    // Going backwards, an erased object shifts only those already handled.
    for (std::size_t n = list.size(); n-- > 0;) {
      BgData& object = list[n];
      bool over = false;
      // Time is taken off once for each use: with 30 seconds left, three buildings using it and 10
      // seconds passed, it falls to 20, 10 and 0, and is over as it drops below 1.
      for (std::ptrdiff_t left = uses(object.key); left > 0 && !over; --left)
        over = (object.endtime -= seconds) < 1;
      if (!over) continue;
      ended.push_back(object.itemid);
      list.erase(list.begin() + static_cast<std::ptrdiff_t>(n));
    }
  };
  // However many of the four keys match, this pass counts one use. An object that also serves
  // buildings loses more time in the second pass.
  pass([&](const std::string& key) {
    return key == town->bgkey || key == town->pvpkey || key == town->marrykey ||
           key == town->babykey;
  });
  pass([&](const std::string& key) {
    return std::ranges::count_if(town->builds,
                                 [&](const auto& each) { return each.second.buildkey == key; });
  });
  return ended;
}

std::string BgLib::getBgTime() const {
  const std::shared_ptr<MapData> town = JData::getInstance().getMe().map;
  const BgData* object = town ? find(town->bgkey) : nullptr;
  return object ? core::timeStr(object->endtime) : "";
}

bool BgLib::findById(std::int32_t itemid) const {
  // Unlike findByIdEx, this passes over items that are placed in the list but not in use.
  return findRecord(list, [=](const BgData& each) { return each.isused && each.itemid == itemid; });
}

const BgData* BgLib::find(std::string_view key) const {
  return findRecord(list, [=](const BgData& each) { return each.key == key; });
}

const BgData* BgLib::findByIdEx(std::int32_t itemid) const {
  return findRecord(list, [=](const BgData& each) { return each.itemid == itemid; });
}

}  // namespace model
