/*
 * Fills one owned item from the different shapes in which the server reports it, and derives a few
 * values from its definition. Each filler sets the item id first and then looks up spdata by that
 * id; without a definition the item stays usable and the getters that need one return 0. Gear and
 * tokens are read through column tables, while stacks and gems are built from plain numbers.
 */
#include "model/pack_item.h"

#include "core/convert.h"
#include "model/columns.h"

namespace model {
namespace {

// The "score" read here survives only until setData finds a definition, whose score replaces it.
constexpr Column<PackItemDataQV> GEAR[] = {
    {"itemkey", &PackItemDataQV::itemkey},
    {"itemid", &PackItemDataQV::itemid},
    {"id", &PackItemDataQV::id},
    {"zd", &PackItemDataQV::zd},
    {"zdv", &PackItemDataQV::zdv},
    {"zd1", &PackItemDataQV::zd1},
    {"zdv1", &PackItemDataQV::zdv1},
    {"zd2", &PackItemDataQV::zd2},
    {"zdv2", &PackItemDataQV::zdv2},
    {"zd3", &PackItemDataQV::zd3},
    {"zdv3", &PackItemDataQV::zdv3},
    {"zd4", &PackItemDataQV::zd4},
    {"zdv4", &PackItemDataQV::zdv4},
    {"sxid", &PackItemDataQV::sxid},
    {"sxv", &PackItemDataQV::sxv},
    {"dhnum", &PackItemDataQV::dhnum},
    {"bs", &PackItemDataQV::bs},
    {"score", &PackItemDataQV::score},  // only where the item has no definition
    {"status", &PackItemDataQV::status},
    {"islock", &PackItemDataQV::is_lock},
    {"tsxyz", &PackItemDataQV::tsxyz},
    {"wlxyz", &PackItemDataQV::wlxyz},
    {"zlxyz", &PackItemDataQV::zlxyz},
    {"polxyz", &PackItemDataQV::polxyz},
    {"effect", &PackItemDataQV::effect},
    {"effect_num", &PackItemDataQV::effect_num},
    {"anjin", &PackItemDataQV::anjin},
};

// A token's "id" fills both itemkey and id, and its item number comes from "tokid", not from
// "itemid" as for gear.
constexpr Column<PackItemDataQV> TOKEN[] = {
    {"id", &PackItemDataQV::itemkey},      {"id", &PackItemDataQV::id},
    {"tokid", &PackItemDataQV::itemid},    {"stone", &PackItemDataQV::stone},
    {"tokexp", &PackItemDataQV::tokexp},   {"tokme", &PackItemDataQV::tokme},
    {"refinec", &PackItemDataQV::refinec}, {"addv", &PackItemDataQV::addv},
    {"isuse", &PackItemDataQV::isuse},
};

// Tokens that are not listed get a limit of 0.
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

// The lookup needs the itemid that fill stores. If it finds nothing, the method stops early and
// leaves level as it was and score as the row gave it.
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

// A stack has no server key, so its item number serves as one: item 21103 gets the key "21103".
// Rows of gear and tokens take their keys from the reply instead.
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

// Adding as double keeps two large 32-bit values from overflowing before the conversion.
std::int32_t PackItemDataQV::NewScore() const {
  return core::toInteger(static_cast<double>(score) + sxv);
}

std::int32_t PackItemDataQV::pinzhi() const {
  return spdata ? core::toInteger(spdata->type) : 0;
}

// The gem level is the third and fourth digit of the definition's id: "20315" gives 31. An id of
// three digits yields its last digit alone, and a shorter one 0.
std::int32_t PackItemDataQV::getBaoshiLv() const {
  if (!spdata) return 0;
  const std::string digits = core::toText(spdata->id);
  return digits.size() > 2 ? core::toInteger(std::string_view(digits).substr(2, 2)) : 0;
}

}  // namespace model
