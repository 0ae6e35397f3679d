/*
 * Keeps the activities of the latest load. Each row is turned into a record through the column
 * table, and the lookups then go through the list by id.
 */
#include "model/town/activities.h"

#include "model/columns.h"
#include "model/records.h"

namespace model {
namespace {

// The row's "id" is just the index; the id that getData and indexlist work with comes from "id2".
constexpr Column<HuodongData> ACTIVITY[] = {{"id", &HuodongData::index},
                                            {"id2", &HuodongData::id},
                                            {"start", &HuodongData::startday},
                                            {"end", &HuodongData::endday},
                                            {"title", &HuodongData::title}};

}  // namespace

void HuodongLib::addData(const std::vector<core::Fields>& rows) {
  list.clear();
  for (const core::Fields& row : rows) fill(list.emplace_back(), ACTIVITY, row);
}

// The record belongs to `list`, which addData clears, so don't keep the pointer across a load.
const HuodongData* HuodongLib::getData(std::int32_t id) const {
  return findRecord(list, [id](const HuodongData& activity) { return activity.id == id; });
}

std::vector<std::int32_t> HuodongLib::indexlist() const {
  std::vector<std::int32_t> ids;
  for (const HuodongData& activity : list) ids.push_back(activity.id);
  return ids;
}

}  // namespace model
