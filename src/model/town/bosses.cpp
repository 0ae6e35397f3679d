/*
 * Reads the kinds of bosses, draws what one leaves behind, and keeps the bosses that stand in a
 * town in three places. A standing boss looks up its kind by bossid while it is filled, so the
 * kinds must be loaded before; otherwise its bossdata is null. loadData turns its text into the
 * same named fields that addData takes, so both ways end in setFromObj. Adding and deleting send
 * events to the rest of the game.
 */
#include "model/town/bosses.h"

#include <algorithm>
#include <cmath>

#include "core/formatting.h"
#include "core/town_events.h"
#include "model/columns.h"
#include "model/records.h"

namespace model {
namespace {

constexpr Column<MapBossXmlData> BOSS[] = {
    {"bossid", &MapBossXmlData::bossid}, {"level", &MapBossXmlData::level},
    {"hp", &MapBossXmlData::hp},         {"winhp", &MapBossXmlData::winhp},
    {"stage", &MapBossXmlData::stage},   {"posx", &MapBossXmlData::posx},
    {"posy", &MapBossXmlData::posy},     {"skin", &MapBossXmlData::skin},
    {"name", &MapBossXmlData::name},     {"lifetime", &MapBossXmlData::lifetime},
    {"dialog", &MapBossXmlData::dialog},
};
constexpr Column<MapBossXmlData::Item> BOSS_ITEM[] = {{"id", &MapBossXmlData::Item::id},
                                                      {"count", &MapBossXmlData::Item::count},
                                                      {"rate", &MapBossXmlData::Item::rate}};
constexpr Column<MapBossData> STANDING_BOSS[] = {
    {"type", &MapBossData::type},     {"ownerid", &MapBossData::ownerid},
    {"bossid", &MapBossData::bossid}, {"endtime", &MapBossData::endtime},
    {"curhp", &MapBossData::curhp},   {"maxhp", &MapBossData::maxhp},
    {"skin", &MapBossData::skin},     {"idlist", &MapBossData::msgarray},
};

}  // namespace

void MapBossXmlData::setXmlData(platform::XmlElement boss) {
  fillFromChildren(*this, BOSS, boss);
  // The document counts from 1: levellist[0] comes from "count1" and getitems[0] from "items1".
  for (std::size_t n = 0; n < levellist.size(); ++n) {
    const std::string number = std::to_string(n + 1);
    levellist[n] = core::toInteger(boss.textOf("count" + number));
    fillList(getitems[n], BOSS_ITEM, boss.all("items" + number + "/item"));
  }
}

// Goes from the highest level down, so the first threshold that is reached is the best one. With
// 10, 20, 30 and 40, a score of 25 gives level 2, 30 gives 3, and 5 gives 0.
std::int32_t MapBossXmlData::getWarLevel(std::int32_t score) const {
  for (std::size_t level = levellist.size(); level > 0; --level)
    if (levellist[level - 1] <= score) return static_cast<std::int32_t>(level);
  return 0;
}

std::string MapBossXmlData::getItems(std::int32_t score, const Chance& random) const {
  const std::int32_t level = getWarLevel(score);
  std::vector<std::string> won;
  // Only the reached level's own list counts, not those below it. Each item has a draw of its own,
  // so several may be won, or none: a draw of 0.2 becomes 20, which wins at a rate of 25 but not
  // at 20.
  if (level >= 2)
    for (const Item& item : getitems[static_cast<std::size_t>(level - 1)])
      if (random() * 100 < item.rate) won.insert(won.end(), {item.id, item.count});
  return core::join(won, ",");
}

// A second run replaces the three lists of ids, while the bosses themselves pile up.
void MapBossXmlLib::init(platform::XmlElement root) {
  const auto ids = [&](const char* name) { return core::splitToKeep(root.textOf(name), ','); };
  bosslist1 = ids("bosslist/boss_list1");
  bosslist2 = ids("bosslist/boss_list2");
  bosslist3 = ids("bosslist/boss_list3");
  for (const platform::XmlElement& row : root.all("bosslist/boss")) {
    auto boss = std::make_shared<MapBossXmlData>();
    boss->setXmlData(row);
    list.push_back(std::move(boss));
  }
}

MapBossXmlLib::Boss MapBossXmlLib::getBoss(std::int32_t id) const {
  return findRecord(list, [id](const MapBossXmlData& boss) { return boss.bossid == id; });
}

// Of several bosses, only the first kind's draw ever takes the last.
MapBossXmlLib::Boss MapBossXmlLib::getRandBoss(std::int32_t kind, const Chance& random) const {
  // Any kind other than 1 and 2 draws from the third list.
  const std::vector<std::string>& ids = kind == 1 ? bosslist1 : kind == 2 ? bosslist2 : bosslist3;
  if (ids.empty()) return nullptr;  // `init` hasn't run
  // The list can't be empty here, or size() - 1 would wrap round to a huge number. With four ids,
  // a draw of 0.9 gives 2.7: the first kind rounds it to index 3, the others cut it to 2.
  const double place = random() * static_cast<double>(ids.size() - 1);
  const std::string& id =
      ids[static_cast<std::size_t>(kind == 1 ? std::floor(place + 0.5) : place)];
  return id.empty() ? nullptr : getBoss(core::toInteger(id));
}

void MapBossData::setFromObj(const core::Fields& object) {
  fill(*this, STANDING_BOSS, object);
  // The field holds a server time until this line and seconds left after it. Without the check, an
  // update that lacks "endtime" would convert the seconds a second time.
  if (object.has("endtime")) endtime = core::getLeftTime(endtime);
  bossdata = MapBossXmlLib::getInstance().getBoss(bossid);
}

// The old type is read before the assignment overwrites the record, which is how the place
// survives.
void MapBossData::setNull() {
  *this = {.type = type};
}

MapBossLib& MapBossLib::getInstance() {
  static MapBossLib nobodys;
  return nobodys;
}

// An entry is seven values in the order of KEYS, then any number of ids: "2,7,5,900,40,50,3,8,9"
// is boss 5 of owner 7 in place 2, with the idlist "8,9".
void MapBossLib::loadData(std::string_view text) {
  bosses_ = {};
  for (const std::string_view entry : core::split(text, '|')) {
    constexpr const char* KEYS[] = {"type",  "ownerid", "bossid", "endtime",
                                    "curhp", "maxhp",   "skin"};
    std::vector<std::string> parts = core::splitToKeep(entry, ',');
    // A short entry sets just the keys that it reaches, so setFromObj can tell that an end time is
    // missing.
    const std::size_t told = std::min(parts.size(), std::size(KEYS));
    platform::Json object;
    for (std::size_t n = 0; n < told; ++n) object[KEYS[n]] = parts[n];
    parts.erase(parts.begin(), parts.begin() + static_cast<std::ptrdiff_t>(told));
    object["idlist"] = core::join(parts, ",");
    const core::Fields boss(std::move(object));
    // An entry with owner 0 fills no place and sends no event.
    if (boss.integer("ownerid") != 0) addData(boss.integer("type"), boss);
  }
}

void MapBossLib::addData(std::int32_t type, const core::Fields& object) {
  // Both places are emptied before one is filled, so a boss of type 3 drives out one of type 2.
  if (type == 2 || type == 3) {
    bosses_[1].reset();
    bosses_[2].reset();
  }
  // `emplace` starts from a fresh record, so nothing of the former boss stays. The place follows
  // the parameter, while the record's own type is read from the object.
  if (type >= 1 && type <= 3)
    bosses_[static_cast<std::size_t>(type - 1)].emplace().setFromObj(object);
  core::send(core::BOSS_ADD);
}

bool MapBossLib::deleteData(std::int32_t type) {
  if (type >= 1 && type <= 3) {
    std::optional<MapBossData>& boss = bosses_[static_cast<std::size_t>(type - 1)];
    if (!boss) return false;
    boss.reset();
  }
  core::send(core::BOSS_DELETE, type);
  return true;
}

// A filled place whose bossid is 0 counts as empty.
bool MapBossLib::isHaveBoss() const {
  return std::any_of(bosses_.begin() + 1, bosses_.end(),
                     [](const auto& boss) { return boss && boss->bossid > 0; });
}

}  // namespace model
