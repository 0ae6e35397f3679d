/*
 * Keeps the bag as a list of shared rows. The set methods turn the server's records and texts into
 * rows, and these enter through addItem(), which drops the ones without `spdata`. Lookups search
 * the list by item, id or key and hand out the row itself, so a change to it shows in the bag.
 * Spending goes through spend(), which also removes a row once it is used up.
 */
#include "model/bag.h"

#include <algorithm>

#include "core/convert.h"
#include "model/records.h"

namespace model {
namespace {

using Row = PackItemLibQV::Row;

template <class Test>
std::int32_t number(const std::vector<Row>& list, Test test) {
  return static_cast<std::int32_t>(
      std::count_if(list.begin(), list.end(), [&](const Row& row) { return test(*row); }));
}

Row ofItem(const std::vector<Row>& list, double item) {
  return findRecord(list, [&](const PackItemDataQV& row) { return row.isOf(item); });
}

// Calls `take` with the three first numbers of each entry.
template <class Take>
void eachEntry(std::string_view text, Take take) {
  for (const std::string_view entry : core::split(text, '|')) {
    auto fields = core::split(entry, ',');
    // Pads short entries with empty fields and cuts long ones, so the three reads below stay in
    // range: "301,2" has an empty third field, and in "301,2,50,7" the 7 is ignored.
    fields.resize(3);
    take(core::toInteger(fields[0]), core::toInteger(fields[1]), core::toInteger(fields[2]));
  }
}

}  // namespace

// Appends to the list without clearing it or merging equal items; so do the three loaders below.
void PackItemLibQV::setData(const std::vector<core::Fields>& gear) {
  for (const core::Fields& fields : gear) {
    const auto row = std::make_shared<PackItemDataQV>();
    row->setData(fields);
    addItem(row);
  }
}

void PackItemLibQV::setPackLunhunData(const std::vector<core::Fields>& tokens) {
  for (const core::Fields& fields : tokens) {
    const auto row = std::make_shared<PackItemDataQV>();
    row->setLongHunData(fields);
    addItem(row);
  }
}

// "301,2,50|302,1,0" gives two rows: item 301 with count 2 and experience 50, and item 302 with
// count 1 and experience 0.
void PackItemLibQV::setBaoshiData(std::string_view gems) {
  eachEntry(gems, [&](auto item, auto count, auto experience) {
    addBaoshiItem(item, count, experience);
  });
}

void PackItemLibQV::setOldPackData(std::string_view stacks) {
  eachEntry(stacks, [&](auto item, auto count, auto) {
    const auto row = std::make_shared<PackItemDataQV>();
    row->setOldPackData(item, count);
    addItem(row);
  });
}

void PackItemLibQV::addBaoshiItem(std::int32_t item, std::int32_t count, std::int32_t experience) {
  const auto row = std::make_shared<PackItemDataQV>();
  row->setBaoshiData(item, count, experience);
  addItem(row);
}

void PackItemLibQV::addItem(Row row) {
  if (row && row->spdata) list.push_back(std::move(row));
}

// Returns the new total if the item was there already, so 5 and 3 more give 8. For a new row it
// returns `count`, or 0 if addItem() refused the row.
std::int32_t PackItemLibQV::addItemOld(double item, std::int32_t count) {
  // Added as doubles, because the sum of two 32-bit counts might overflow.
  if (const Row row = ofItem(list, item))
    return row->itemcount = core::toInteger(static_cast<double>(row->itemcount) + count);
  const auto row = std::make_shared<PackItemDataQV>();
  row->setOldPackData(core::toInteger(item), count);
  addItem(row);
  return row->spdata ? count : 0;
}

// `row` must be the caller's own pointer, not a reference into `list`: it is read again after the
// erase. The lookups return copies, which fits.
std::int32_t PackItemLibQV::spend(const Row& row, std::int32_t count) {
  if (!row) return 0;
  // Spending more than there is stops at 0: 2 less 3 leaves 0, and the row goes.
  row->itemcount = std::max(0, core::toInteger(static_cast<double>(row->itemcount) - count));
  if (row->itemcount == 0) std::erase(list, row);
  return row->itemcount;
}

std::int32_t PackItemLibQV::spendItem(double item, std::int32_t count) {
  return spend(getItem(item), count);
}

std::int32_t PackItemLibQV::spendItemphpid(std::int32_t id, std::int32_t count, std::int32_t kind) {
  return spend(getItembyphpid(id, kind), count);
}

std::int32_t PackItemLibQV::spendwjzbItemphpid(std::int32_t id, std::int32_t count) {
  return spend(getwjzbItembyphpid(id), count);
}

std::int32_t PackItemLibQV::getCountByItemid(double item) const {
  const Row row = ofItem(list, item);
  return row ? row->itemcount : 0;
}

// Looks at a single row; the counts of several rows of one item aren't added up.
bool PackItemLibQV::checkPackItemCount(double item, std::int32_t count) const {
  const Row row = ofItem(list, item);
  return row && row->itemcount >= count;
}

bool PackItemLibQV::isHaveItemtype(std::int32_t kind) const {
  return findRecord(list, [&](const PackItemDataQV& row) { return row.isOfKind(kind); }) != nullptr;
}

// Compares `itemid` directly, whereas getCountByItemid() and checkPackItemCount() ask isOf().
Row PackItemLibQV::getItem(double item) const {
  return findRecord(list, [&](const PackItemDataQV& row) { return row.itemid == item; });
}

Row PackItemLibQV::getItembyphpid(std::int32_t id, std::int32_t kind) const {
  return findRecord(list,
                    [&](const PackItemDataQV& row) { return row.id == id && row.isOfKind(kind); });
}

Row PackItemLibQV::getwjzbItembyphpid(std::int32_t id) const {
  return getItembyphpid(id, ShopItemDataQV::GENERALS_GEAR);
}

Row PackItemLibQV::findBykey(std::string_view key) const {
  // An empty key and "0" never find a row, even if some row carries them.
  if (key.empty() || key == "0") return nullptr;
  return findRecord(list, [&](const PackItemDataQV& row) { return row.itemkey == key; });
}

void PackItemLibQV::deleteByKey(std::string_view key) {
  // An unknown key gives null, and addItem() lets no null into the list, so nothing is erased
  // then.
  std::erase(list, findBykey(key));
}

// Null if the key isn't found. A row with this status no longer counts in getEquipNum() and
// getPackEquipNum().
Row PackItemLibQV::setUse(std::string_view key) {
  const Row row = findBykey(key);
  if (row) row->status = 1;
  return row;
}

Row PackItemLibQV::setUnUse(std::string_view key) {
  const Row row = findBykey(key);
  if (row) row->status = 0;
  return row;
}

// Finds the row by id alone, whatever its kind. Unlike spend(), it keeps a row whose count becomes
// 0.
void PackItemLibQV::setItemCunt(std::int32_t id, std::int32_t count) {
  const Row row = findRecord(list, [&](const PackItemDataQV& each) { return each.id == id; });
  if (row) row->itemcount = count;
}

std::int32_t PackItemLibQV::getEquipNum(std::int32_t quality) const {
  return number(list, [&](const PackItemDataQV& row) {
    return row.isHeroGear() && row.pinzhi() == quality && !row.is_lock && !row.status;
  });
}

// Counts locked gear too, which getEquipNum() leaves out. The stored number is only as fresh as
// the last call.
std::int32_t PackItemLibQV::getPackEquipNum() {
  packEquipNum_ =
      number(list, [](const PackItemDataQV& row) { return row.isHeroGear() && !row.status; });
  return packEquipNum_;
}

}  // namespace model
