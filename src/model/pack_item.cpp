#include "model/pack_item.h"

#include "core/convert.h"
#include "model/columns.h"

namespace model {
namespace {

using Row = PackItemDataQV;

constexpr Column<Row> GEAR[] = {
    {"itemkey", &Row::itemkey}, {"itemid", &Row::itemid},
    {"id", &Row::id},           {"zd", &Row::zd},
    {"zdv", &Row::zdv},         {"zd1", &Row::zd1},
    {"zdv1", &Row::zdv1},       {"zd2", &Row::zd2},
    {"zdv2", &Row::zdv2},       {"zd3", &Row::zd3},
    {"zdv3", &Row::zdv3},       {"zd4", &Row::zd4},
    {"zdv4", &Row::zdv4},       {"sxid", &Row::sxid},
    {"sxv", &Row::sxv},         {"dhnum", &Row::dhnum},
    {"bs", &Row::bs},           {"score", &Row::score},  // only where the item has no definition
    {"status", &Row::status},   {"islock", &Row::is_lock},
    {"tsxyz", &Row::tsxyz},     {"wlxyz", &Row::wlxyz},
    {"zlxyz", &Row::zlxyz},     {"polxyz", &Row::polxyz},
    {"effect", &Row::effect},   {"effect_num", &Row::effect_num},
    {"anjin", &Row::anjin},
};

constexpr Column<Row> TOKEN[] = {
    {"id", &Row::itemkey},      {"id", &Row::id},         {"tokid", &Row::itemid},
    {"stone", &Row::stone},     {"tokexp", &Row::tokexp}, {"tokme", &Row::tokme},
    {"refinec", &Row::refinec}, {"addv", &Row::addv},     {"isuse", &Row::isuse},
};

std::int32_t refineLimit(std::int32_t token) {
  switch (token) {
    case 21103:
      return 10;
    case 21106:
      return 8;
    default:
      return 0;
  }
}

}  // namespace

void PackItemDataQV::setData(const core::Fields& row) {
  fill(*this, GEAR, row);
  itemcount = 1;
  spdata = ItemLib::getInstance().getItem(itemid);
  if (!spdata) return;
  level = core::toInteger(spdata->level);
  score = core::toInteger(spdata->score);
}

void PackItemDataQV::setLongHunData(const core::Fields& row) {
  fill(*this, TOKEN, row);
  itemcount = 1;
  maxrefinec = refineLimit(itemid);
  spdata = ItemLib::getInstance().getItem(itemid);
}

void PackItemDataQV::setOldPackData(std::int32_t item, std::int32_t count) {
  itemkey = core::toText(item);
  itemid = item;
  itemcount = count;
  status = started = 0;
  spdata = ItemLib::getInstance().getItem(item);
  if (spdata) level = core::toInteger(spdata->level);
}

void PackItemDataQV::setBaoshiData(std::int32_t item, std::int32_t count, std::int32_t experience) {
  setOldPackData(item, count);
  baoshiExp = experience;
}

std::int32_t PackItemDataQV::NewScore() const {
  return core::toInteger(static_cast<double>(score) + sxv);
}

std::int32_t PackItemDataQV::pinzhi() const {
  return spdata ? core::toInteger(spdata->type) : 0;
}

std::int32_t PackItemDataQV::getBaoshiLv() const {
  if (!spdata) return 0;
  const std::string digits = core::toText(spdata->id);
  return digits.size() > 2 ? core::toInteger(std::string_view(digits).substr(2, 2)) : 0;
}

}  // namespace model
