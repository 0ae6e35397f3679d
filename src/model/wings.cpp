/*
 * Loads the wing tables from XML into three lists and lays the server's rows of owned pairs over
 * the records of the first. The tables have to be in place before those rows arrive, because a row
 * only updates a record that is already there and is refused otherwise. Wing records are shared
 * and mutable, so a pointer obtained earlier shows later server values too, while stage and level
 * records are const once listed.
 */
#include "model/wings.h"

#include "core/convert.h"
#include "model/columns.h"
#include "model/jdata.h"
#include "model/records.h"

namespace model {
namespace {

// These are the fields that the table supplies. The others, such as `php_id` and `stage`, keep
// their defaults until a server row sets them.
constexpr Member<WingsData> WINGS[] = {
    &WingsData::needitems,
    &WingsData::stageid,
    &WingsData::lv,
    &WingsData::initbasabt,
};

constexpr Member<WingsStageData> STAGE[] = {
    &WingsStageData::stage,          &WingsStageData::maxlv,   &WingsStageData::maxexp,
    &WingsStageData::needitems,      &WingsStageData::addexp,  &WingsStageData::nextid,
    &WingsStageData::basicattribute, &WingsStageData::skillid, &WingsStageData::otherskillid,
};

constexpr Member<WingLevelData> LEVEL[] = {
    &WingLevelData::needitems, &WingLevelData::addexp,         &WingLevelData::maxexp,
    &WingLevelData::moneynum,  &WingLevelData::basicattribute,
};

}  // namespace

void WingsStageData::setXmlData(const PropertyRow& row) {
  // The id is the row's key, not one of its columns, so it is missing from the member lists above.
  id = core::toReal(row.key);
  fill(*this, STAGE, row.strings);
}

void WingLevelData::setXmlData(const PropertyRow& row) {
  id = core::toReal(row.key);
  fill(*this, LEVEL, row.strings);
}

void WingsData::setXmlData(const PropertyRow& row) {
  id = core::toReal(row.key);
  fill(*this, WINGS, row.strings);
  // Has to come after `fill`, which sets `initbasabt`. The four numbers then show the attributes
  // of a pair that isn't owned yet.
  showAttributes(initbasabt);
}

void WingsData::basabt(std::string attributes) {
  basabt_ = std::move(attributes);
  showAttributes(basabt_);
}

// Takes the parts at places 1, 3, 5 and 7 and ignores those between, so only the order counts.
// "1,50,2,60" gives 50 and 60 for the first two numbers and 0 for the other two, for which there
// are no parts.
void WingsData::showAttributes(std::string_view attributes) {
  const auto parts = core::split(attributes, ',');
  std::size_t place = 1;
  for (std::int32_t* shown : {&init_1, &init_2, &init_3, &init_4}) {
    *shown = place < parts.size() ? core::toInteger(parts[place]) : 0;
    place += 2;
  }
}

void WingsLib::setWingsData(platform::XmlElement root) {
  appendRecords(wing_list, root);
}

void WingsLib::setStageData(platform::XmlElement root) {
  appendRecords(up_list, root);
}

void WingsLib::setLevelData(platform::XmlElement root) {
  appendRecords(level_list, root);
}

// Records that a caller still holds live on through their shared pointers, but lookups no longer
// find them.
void WingsLib::freedata() {
  wing_list.clear();
  up_list.clear();
  level_list.clear();
}

bool WingsLib::addHTdata_init(const core::Fields& row) {
  if (!addHTdata(row)) return false;
  // The player's record gets the server's id of the pair, not its table id, so it belongs with
  // `getWDatabyphpid`. A row that the table lacks has returned before this and changes nothing.
  if (row.integer("isuse") == 1)
    JData::getInstance().getMe().info.zbWings_cur_on = row.integer("id");
  return true;
}

bool WingsLib::addHTdata(const core::Fields& row) {
  // "itemid" is matched with the table's id, while "id" is the server's own. The table's record is
  // overwritten in place, including its `lv` and `stageid`.
  const auto wings = getWData(row.integer("itemid"));
  if (!wings) return false;
  wings->php_id = row.integer("id");
  wings->isuse = row.integer("isuse");
  wings->basabt(row.text("basabt"));
  wings->lv = row.integer("lv");
  wings->lexp = row.real("lexp");
  wings->sexp = row.real("sexp");
  wings->stage = row.integer("stage");
  wings->stageid = row.integer("stageid");
  wings->skillid = row.text("skillid");
  wings->othskiid = row.text("othskiid");
  wings->othskidata = row.text("othskidata");
  return true;
}

std::shared_ptr<WingsData> WingsLib::getWData(std::int32_t id) const {
  return findRecord(wing_list, [&](const WingsData& each) { return each.id == id; });
}

std::shared_ptr<WingsData> WingsLib::getWDatabyphpid(std::int32_t id) const {
  // A pair that isn't owned has `php_id` 0, so 0 matches those pairs rather than none.
  return findRecord(wing_list, [&](const WingsData& each) { return each.php_id == id; });
}

std::shared_ptr<const WingsStageData> WingsLib::getStageData(std::int32_t id) const {
  return findRecord(up_list, [&](const WingsStageData& each) { return each.id == id; });
}

std::shared_ptr<const WingLevelData> WingsLib::getLevelData(std::int32_t level) const {
  return findRecord(level_list, [&](const WingLevelData& each) { return each.id == level; });
}

void registerWingTables(Tables& tables) {
  // The handlers below refer to this library, so it has to live as long as they can be called.
  auto& wings = tables.add<WingsLib>();
  tables.document("Game_wingsxml", [&](platform::XmlElement root) { wings.setWingsData(root); });
  tables.document("Game_wings_stagexml",
                  [&](platform::XmlElement root) { wings.setStageData(root); });
  tables.document("Game_wings_levelxml",
                  [&](platform::XmlElement root) { wings.setLevelData(root); });
}

}  // namespace model
