/*
 * Fills a map of VIP levels from the loader's callback, answers lookups in it and derives a
 * player's pill caps from the level. Lookups return pointers into the map, so none may be kept
 * past freedata().
 */
#include "model/vip.h"

#include "core/convert.h"
#include "core/public_data.h"
#include "model/user_info.h"

namespace model {

void QVVipData::setXmlData(const PropertyRow& row) {
  id = core::toInteger(row.key);
  price = core::toInteger(row.string(2));
  challenge = core::toInteger(row.string(4));
  description = row.string(5);
  speednum = core::toInteger(row.string(8));
  const std::string& channel = core::PublicData::getInstance().Loginplatform;
  // On other channels `getdayData` stays without a value, which differs from a daily gift whose
  // text is empty.
  if (channel == "dovi" || channel == "za3" || channel == "me") getdayData = row.string(9);
}

void QVVipList::setData(platform::XmlElement root) {
  for (const PropertyRow& row : readPropertyList(root)) {
    QVVipData data;
    data.setXmlData(row);
    list.insert_or_assign(std::string(row.key), std::move(data));
  }
}

const QVVipData* QVVipList::getData(std::int32_t level) const {
  const auto found = list.find(std::to_string(level));
  return found == list.end() ? nullptr : &found->second;
}

const QVVipData* QVVipList::lastUpTo(std::int32_t level) const {
  const QVVipData* last = nullptr;
  // The keys are text, so "10" sorts before "2". The whole map is walked and the numeric ids are
  // compared instead.
  for (const auto& [key, data] : list)
    if (data.id <= level && (!last || data.id > last->id)) last = &data;
  return last;
}

void setPillCaps(UserInfo& info) {
  // Below level 5 the caps are 15 and 5. Level 5 adds 3 at once, giving 18 and 8, and each further
  // level adds one.
  const double more = info.vip >= 5 ? info.vip - 2.0 : 0;
  info.dan_zizhi_max = core::toInteger(15 + more);
  info.dan_yijin_max = info.dan_huangu_max = info.dan_dabuwan_max = info.dan_huntianwan_max =
      core::toInteger(5 + more);
}

void registerVipTables(Tables& tables) {
  QVVipList& levels = tables.add<QVVipList>();
  tables.document("Game_vipxml", [&](platform::XmlElement root) { levels.setData(root); });
}

}  // namespace model
