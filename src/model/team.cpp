/*
 * Keeps the player's team: the raw rows of the replies, the line-up of those who fight beside him,
 * and a map of members by id. The line-up and hire queries scan their lists, while the member
 * methods work on the map and a separate counter. Setting the line-up also writes to the player's
 * own record in `JData`.
 */
#include "model/team.h"

#include <algorithm>

#include "model/friends.h"
#include "model/jdata.h"

namespace model {

void TeamLibQV::setShangzhenlist(std::string_view ids) {
  sz_list = core::splitToKeep(ids, ',');
  // This counts places, not fighters: "0,0,10003,0" gives 4.
  JData::getInstance().getMe().info.szcount = static_cast<std::int32_t>(sz_list.size());
}

bool TeamLibQV::isshangzhen(std::int32_t sid) const {
  // Ids are compared as numbers, so asking for 0 tells whether a place is empty.
  return std::ranges::any_of(sz_list,
                             [sid](const std::string& id) { return core::toReal(id) == sid; });
}

bool TeamLibQV::hasHired(const std::string& sid) const {
  return std::ranges::any_of(list2,
                             [&sid](const core::Fields& row) { return row.text("sid") == sid; });
}

void TeamLibQV::freedata() {
  list1.clear();
  list2.clear();
  sz_list.clear();
}

void TeamLibQV::loadFromObject(const std::vector<core::Fields>& rows) {
  // This empties `list1` and `list2` too, so they have to be filled after this call, not before.
  clearItem();
  addObjectList(rows);
}

void TeamLibQV::addObjectList(const std::vector<core::Fields>& rows) {
  for (const core::Fields& row : rows) addObject(row);
}

void TeamLibQV::addObject(const core::Fields& row) {
  setItem(row.text("sid"), {.id = row.text("sid"),
                            .level = row.integer("level"),
                            .username = row.text("username"),
                            .faceurl = row.text("headurl"),
                            .vip = row.integer("vip"),
                            .zhanli = static_cast<double>(row.integer("zdl")),
                            .zheny = row.text("zheny")});
  // `setItem` leaves the counter alone, so it is raised here.
  ++total_;
}

void TeamLibQV::removeItem(const std::string& id) {
  // An unknown id erases nothing and leaves the total as it is.
  if (members_.erase(id) > 0 && total_ > 0) --total_;
}

void TeamLibQV::clearItem() {
  members_.clear();
  total_ = 0;
  list1.clear();
  list2.clear();
}

const TeamData* TeamLibQV::getItem(const std::string& id) const {
  const auto found = members_.find(id);
  // The pointer leads into the map: adding other members leaves it valid, but removing this one or
  // clearing the map ends it.
  return found == members_.end() ? nullptr : &found->second;
}

std::vector<TeamData> TeamLibQV::getItemArray() const {
  return inDisplayOrder(members_);
}

std::optional<std::string> TeamLibQV::id2name(double id) const {
  const TeamData* member = getItem(core::toText(id));
  // An unknown id gives no value, which a caller can tell from a member whose name is empty.
  return member ? std::optional(member->username) : std::nullopt;
}

}  // namespace model
