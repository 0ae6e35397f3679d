/*
 * Finds, sorts, changes and removes members in the stored JSON lists, which the guild's windows
 * share through info(). The lists are changed in place, so a pointer from findMember may be lost
 * once its list gains or loses rows.
 */
#include "features/guild/roll.h"

#include <algorithm>

#include "actions/steps.h"
#include "features/guild/commands.h"

namespace guild {
namespace {

using actions::info;
using platform::Json;

Json::iterator placeOf(Json& roll, std::int32_t sid) {
  // A list that isn't an array gives end(), the same answer as a missing sid.
  if (!roll.is_array()) return roll.end();
  return std::find_if(roll.begin(), roll.end(), [sid](const Json& row) {
    return row.contains("sid") && core::toInteger(row.at("sid")) == sid;
  });
}

}  // namespace

bool isMe(const core::Fields& member) {
  return member.integer("sid") == core::toInteger(info().sid);
}

std::vector<core::Fields> sortRoll(Json& roll) {
  std::vector<core::Fields> members;
  if (!roll.is_array()) return members;
  // Rows are moved out and the list is refilled from the sorted ones, so entries that aren't
  // objects are dropped.
  for (Json& row : roll)
    if (row.is_object()) members.emplace_back(std::move(row));
  // Members equal in both keep their stored order.
  std::ranges::stable_sort(members, std::greater(), [](const core::Fields& member) {
    return std::pair(member.integer("pos"), member.real("zhanli"));
  });
  roll.clear();
  for (const core::Fields& member : members) roll.push_back(member.json());
  return members;
}

Json* findMember(Json& roll, std::int32_t sid) {
  const auto place = placeOf(roll, sid);
  return place == roll.end() ? nullptr : &*place;
}

void removeMember(Json& roll, std::int32_t sid) {
  if (const auto place = placeOf(roll, sid); place != roll.end()) roll.erase(place);
}

void appoint(std::int32_t sid, std::int32_t position) {
  Json* member = findMember(info().clanplayers, sid);
  if (member) (*member)["pos"] = position;

  Json& officers = info().clanplayers_post;
  if (position == MEMBER) {
    removeMember(officers, sid);
  } else if (Json* officer = findMember(officers, sid)) {
    (*officer)["pos"] = position;
  } else if (member && position >= ELDER) {
    if (!officers.is_array()) officers = Json::array();
    // The copy already has the new position, set above in clanplayers. Someone missing from that
    // list has no row to copy and isn't added.
    officers.push_back(*member);
  }
}

void patchRecord(const char* key, Json value) {
  if (info().claninfo.is_object()) info().claninfo[key] = std::move(value);
}

}  // namespace guild
