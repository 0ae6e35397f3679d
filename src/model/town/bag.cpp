/*
 * Fills the older bag from field rows or from texts of stacks and gems, then finds, uses, spends
 * and removes its pieces. The list mixes two kinds of pointers, and the searches go through
 * `first`, which sees just the Row kind. Rows are shared: what a search returns is the row in the
 * bag itself, so a change to it shows there at once. An item's definition is attached while its
 * row is filled, and the loaders drop rows that have none.
 */
#include "model/town/bag.h"

#include <algorithm>

#include "model/columns.h"

namespace model {
namespace {

constexpr Column<PackItemData> OLDER_ROW[] = {
    {"itemkey", &PackItemData::itemkey},     {"itemid", &PackItemData::itemid},
    {"itemcount", &PackItemData::itemcount}, {"lefttime", &PackItemData::lefttime},
    {"status", &PackItemData::status},       {"started", &PackItemData::started},
};
constexpr std::int32_t SLOTS = 20;

std::string slotName(std::int32_t slot) {
  return "skill" + std::to_string(slot);
}

// Needs itemid to be set already. Where no definition is found, the level stays as it was.
void define(PackItemData& row) {
  row.spdata = OlderItemLib::getInstance().getItem(row.itemid);
  if (row.spdata) row.level = core::toInteger(row.spdata->level);
}

}  // namespace

// The record is blanked first so that nothing of an earlier row, such as its level, outlives it.
// `define` comes last because it needs the itemid that `fill` has read.
void PackItemData::setData(const core::Fields& row) {
  *this = {};
  fill(*this, OLDER_ROW, row);
  for (std::int32_t slot = 1; slot <= SLOTS; ++slot)
    skills[slotName(slot)] = row.integer(slotName(slot));
  define(*this);
}

// A stack comes without a key, so the item's number serves as one: item 12 gets the key "12".
void PackItemData::setOldPackData(std::int32_t item, std::int32_t count) {
  itemkey = std::to_string(item);
  itemid = item;
  itemcount = count;
  lefttime = status = started = 0;
  define(*this);
}

std::int32_t PackItemData::getskill(std::int32_t slot) const {
  const auto found = skills.find(slotName(slot));
  return found == skills.end() ? 0 : found->second;
}

// Counts up from the present value: a missing slot becomes 1, 2 becomes 3, and 3 stays. A value
// above 3 would drop to 3.
void PackItemData::setskill(std::int32_t slot, std::int32_t /*value*/) {
  skills[slotName(slot)] = std::min(getskill(slot) + 1, 3);
}

// Searches from the front, so the order of the list decides between several matches. A gem makes
// get_if return null and is passed over. The row's pointer is followed without a check, so the
// list must not hold a null Row.
template <class Test>
PackItemLib::Row PackItemLib::first(Test test) const {
  for (const auto& each : list)
    if (const Row* row = std::get_if<Row>(&each); row && test(**row)) return *row;
  return nullptr;
}

// Compares pointers, not contents, so another row with the same key stays. Pass a pointer held
// outside the list, since the elements shift while it is being erased from.
void PackItemLib::remove(const Row& row) {
  std::erase_if(list, [&](const auto& each) {
    const Row* one = std::get_if<Row>(&each);
    return one && *one == row;
  });
}

void PackItemLib::setData(const std::vector<core::Fields>& rows) {
  list.clear();
  total = 0;
  for (const core::Fields& each : rows) {
    const auto row = std::make_shared<PackItemData>();
    row->setData(each);
    if (row->spdata) list.push_back(row);
  }
}

void PackItemLib::setOldPackData(std::string_view stacks) {
  for (const std::string_view stack : core::split(stacks, '|')) {
    auto parts = core::split(stack, ',');
    // Pads a short entry with empty parts, so that reading parts[1] can't go past the end, and
    // cuts off any surplus.
    parts.resize(2);
    const auto row = std::make_shared<PackItemData>();
    row->setOldPackData(core::toInteger(parts[0]), core::toInteger(parts[1]));
    if (row->spdata) list.push_back(row);
  }
}

// Adds to the list without clearing it, so rows loaded earlier stay.
void PackItemLib::setBaoshiData(std::string_view gems) {
  for (const std::string_view gem : core::split(gems, '|')) {
    auto parts = core::split(gem, ',');
    parts.resize(3);
    const auto row = std::make_shared<PackItemDataQV>();
    row->setBaoshiData(core::toInteger(parts[0]), core::toInteger(parts[1]),
                       core::toInteger(parts[2]));
    if (row->spdata) list.push_back(row);
  }
}

void PackItemLib::addBaoshiItem(std::int32_t item, std::int32_t count, std::int32_t experience) {
  const auto row = std::make_shared<PackItemDataQV>();
  row->setBaoshiData(item, count, experience);
  list.push_back(row);
}

// A running piece goes to the front, where the searches meet it before others of the same item.
void PackItemLib::addItem(Row row) {
  const auto place = row->started == 1 ? list.begin() : list.end();
  list.insert(place, std::move(row));
}

PackItemLib::Row PackItemLib::withKey(std::string_view key) const {
  return first([&](const PackItemData& row) { return row.itemkey == key; });
}

// These two keys stand for no piece, so they are turned away before they could match a row that
// holds one of them.
PackItemLib::Row PackItemLib::findBykey(std::string_view key) const {
  return key.empty() || key == "0" ? nullptr : withKey(key);
}

PackItemLib::Row PackItemLib::getItem(std::int32_t item) const {
  return first([&](const PackItemData& row) { return row.itemid == item; });
}

PackItemLib::Row PackItemLib::getNextSameItem(std::int32_t item) const {
  return first([&](const PackItemData& row) {
    return row.itemid == item && row.status != 1 && row.started == 1 && row.lefttime > 0;
  });
}

PackItemLib::Row PackItemLib::setUse(std::string_view key) {
  Row row = withKey(key);
  if (row) row->status = 1;
  return row;
}

// The row is found whether it was in use or not, and a negative time is stored as 0.
PackItemLib::Row PackItemLib::setUnUse(std::string_view key, std::int32_t lefttime) {
  Row row = withKey(key);
  if (!row) return nullptr;
  row->lefttime = std::max(0, lefttime);
  row->status = 0;
  return row;
}

std::int32_t PackItemLib::getSkillValue(std::string_view key, std::string_view slot) const {
  const Row row = findBykey(key);
  if (!row) return 0;
  const auto found = row->skills.find(slot);
  return found == row->skills.end() ? 0 : found->second;
}

void PackItemLib::durationJJ(std::string_view key) {
  if (const Row row = withKey(key)) --row->lefttime;
}

void PackItemLib::deleteByKey(std::string_view key) {
  if (const Row row = withKey(key)) remove(row);
}

// Running rows and gear are passed over, so gear gets a new row rather than a higher count. Adding
// 2 to a stack of 3 gives 5. If the search ends at a row without a definition, nothing is added
// and the result is 0.
std::int32_t PackItemLib::addItemOld(std::int32_t item, std::int32_t count) {
  Row row = first([&](const PackItemData& each) {
    if (each.started != 0 || (each.spdata && each.spdata->isGear())) return false;
    return !each.spdata || each.spdata->id == item;
  });
  if (!row) {
    row = std::make_shared<PackItemData>();
    row->setOldPackData(item, count);
    list.push_back(row);
    return count;
  }
  return row->spdata ? row->itemcount += count : 0;
}

// Takes from one stack and doesn't go on to the next. Spending 3 of 5 leaves 2; spending 5 or more
// removes the row and gives 0. As 0 also means that no row was found, the result doesn't tell
// whether there was enough.
std::int32_t PackItemLib::spendItem(std::int32_t item, std::int32_t count) {
  const Row row = first([&](const PackItemData& each) {
    return each.started == 0 && (!each.spdata || each.spdata->id == item);
  });
  if (!row || !row->spdata) return 0;
  row->itemcount -= count;
  if (row->itemcount > 0) return row->itemcount;
  remove(row);
  return 0;
}

// Gives the count of one row, not the sum over several stacks; unlike spendItem, it accepts a
// running row too.
std::int32_t PackItemLib::getCountByItemid(std::int32_t item) const {
  const Row row =
      first([&](const PackItemData& each) { return !each.spdata || each.spdata->id == item; });
  return row && row->spdata ? row->itemcount : 0;
}

bool PackItemLib::checkPackItemCount(std::int32_t item, std::int32_t count) const {
  const Row row =
      first([&](const PackItemData& each) { return !each.spdata || each.spdata->id == item; });
  return row && row->spdata && row->itemcount >= count;
}

}  // namespace model
