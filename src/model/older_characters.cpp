/*
 * Keeps the people of a player's older town: fills and clears their map, and keeps the leader's id
 * in the record in step with the flag on each person.
 */
#include <algorithm>

#include "core/convert.h"
#include "core/formatting.h"
#include "model/jdata.h"
#include "model/my_game_data.h"

namespace model {

void MyGameData::clearMan() {
  man.clear();
  mancount = 0;
  _havaBoss.clear();
}

// Adds to what is there, so clearMan() comes first when the people are to be replaced.
// info.leaderid must be set by then, because the flags are derived from it. A reply without people
// changes nothing, not even the couple.
void MyGameData::setMan(const core::Fields& reply) {
  std::vector<core::Fields> rows = reply.list("chardata");
  if (rows.empty()) return;
  setJiehunData(reply.text("csjiehun"));
  std::stable_sort(rows.begin(), rows.end(), [](const core::Fields& a, const core::Fields& b) {
    return a.integer("cid") < b.integer("cid");
  });
  // The limit comes from the record that JData has in view, which must exist. Of five rows with a
  // limit of 3, the three lowest "cid" stay; a negative limit counts as 0 instead of becoming huge
  // in the cast.
  const std::int32_t most = std::max(0, JData::getInstance().getMyData().info.newcharmax);
  rows.resize(std::min(rows.size(), static_cast<std::size_t>(most)));
  for (const core::Fields& row : rows) {
    CharData character;
    character.setData(row);
    character.isleader = character.id == info.leaderid;
    man[core::toInteger(character.id)] = std::move(character);
    // Counts rows, not map entries: a person who is read twice is counted twice.
    ++mancount;
  }
}

void MyGameData::setJiehunData(std::string_view text) {
  auto parts = core::split(text, ',');
  // Pads a short or empty text, so that the three reads below stay within the list.
  parts.resize(3);
  jiehun1 = core::toInteger(parts[0]);
  jiehun2 = core::toInteger(parts[1]);
  jiehuntime = core::getLeftTime(core::toReal(parts[2]));
}

void MyGameData::setMyLeader(double id) {
  info.leaderid = id;
  for (auto& [key, character] : man) character.isleader = character.id == id;
}

// The reverse of setMyLeader(): the id is taken from the flags, from the lowest key if several are
// set, and is 0 if none is.
void MyGameData::resetLeader() {
  const auto leader =
      std::find_if(man.begin(), man.end(), [](const auto& entry) { return entry.second.isleader; });
  info.leaderid = leader == man.end() ? 0 : leader->first;
}

std::int32_t MyGameData::countCharInDotype(std::int32_t kind) const {
  return static_cast<std::int32_t>(std::count_if(
      man.begin(), man.end(), [&](const auto& entry) { return entry.second.dotype == kind; }));
}

}  // namespace model
