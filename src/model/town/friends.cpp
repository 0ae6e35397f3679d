/*
 * Keeps two sets of records for the older town, the friends in objLib_ and the meflow records in
 * flowobjLib_, both keyed by id, and a text list of visited players. Rows of a reply or a stored
 * text become FriendData and are filed in these maps. The lookups hand out pointers into the maps,
 * good only until the record is erased or its map is cleared. save2client and loadFromClient carry
 * the friends to the device and back as one text.
 */
#include "model/town/friends.h"

#include <algorithm>

#include "core/client_data.h"
#include "core/game.h"
#include "core/public_data.h"

namespace model {
namespace {

constexpr const char* STORED_FRIENDS = "friend";

FriendData olderFriend(const core::Fields& row) {
  return {.guildid = row.integer("clanid"),
          .username = row.text("username"),
          .faceurl = row.text("headurl"),
          .vip = row.integer("vip"),
          .id = row.text("sid"),
          .level = row.integer("level")};
}

const FriendData* filedUnder(const FriendsById& records, const std::string& id) {
  const auto found = records.find(id);
  return found == records.end() ? nullptr : &found->second;
}

std::string footprintsName() {
  // Server and day are part of the name, so another server or another day has a list of its own.
  return core::Game::getInstance().serverid + deviceDay() + "localfootlist";
}

}  // namespace

void FriendLib::loadFromJSObject(const std::vector<core::Fields>& rows) {
  // Only the friends are replaced here; the meflow records stay, unlike in clearItem.
  objLib_.clear();
  total_ = 0;
  for (const core::Fields& row : rows) {
    FriendData record = olderFriend(row);
    // The index is the row's place in the reply, from 0. Rows that share an id overwrite one
    // another, yet each counts: ids 7, 8, 7 leave two friends and a total of 3.
    record.index = total_++;
    setItem(record.id, record);
  }
}

void FriendLib::loadFromObject(const std::vector<core::Fields>& rows) {
  clearItem();
  for (const core::Fields& row : rows)
    setItem(row.text("id"), {.UID = row.text("id"),
                             .username = row.text("name"),
                             .faceurl = row.text("345345"),
                             .id = row.text("id"),
                             .level = row.integer("level")});
}

void FriendLib::loadFromStr(std::string_view text) {
  clearItem();
  for (const std::string_view piece : core::split(text, '|')) {
    // save2client puts "|" after the last record too, which can leave an empty piece at the end.
    if (piece.empty()) continue;
    FriendData record;
    record.strTodata(piece);
    setItem(record.id, record);
  }
}

void FriendLib::clearItem() {
  objLib_.clear();
  flowobjLib_.clear();
  total_ = 0;
}

void FriendLib::save2client() const {
  std::string list;
  for (const auto& [id, record] : objLib_) list += record.toString() + "|";
  core::ClientData::getInstance().setObject(STORED_FRIENDS, {{"list", list}});
}

void FriendLib::loadFromClient() {
  const core::Fields stored(core::ClientData::getInstance().getObject(STORED_FRIENDS));
  if (!stored.json().is_null()) loadFromStr(stored.text("list"));
}

const FriendData* FriendLib::getItem(const std::string& id) const {
  const FriendData* found = filedUnder(objLib_, id);
  return found ? found : getmeflowItem(id);
}

std::optional<std::string> FriendLib::id2name(const std::string& id) const {
  const FriendData* found = filedUnder(objLib_, id);
  return found ? std::optional(found->username) : std::nullopt;
}

const FriendData* FriendLib::getRandFriend(const std::string& a, const std::string& b,
                                           const std::string& c) {
  std::vector<const FriendData*> candidates;
  for (const auto& [key, record] : objLib_) {
    const std::string& id = record.id;
    const bool inMeflow =
        std::ranges::any_of(flowobjLib_, [&id](const auto& each) { return each.second.id == id; });
    if (!inMeflow && id != a && id != b && id != c) candidates.push_back(&record);
  }
  // Must come before the draw: without candidates, size() - 1 would wrap round to a huge index.
  if (candidates.empty()) return nullptr;
  return candidates[std::uniform_int_distribution<std::size_t>(0, candidates.size() - 1)(dice_)];
}

void FriendLib::loadFromJSObject2meflow(const std::vector<core::Fields>& rows) {
  flowobjLib_.clear();
  for (const core::Fields& row : rows) addmeflowItem(row.text("sid"), olderFriend(row));
}

std::vector<FriendData> FriendLib::getmeflowItemArray() const {
  std::vector<FriendData> sorted;
  for (const auto& [id, record] : flowobjLib_) sorted.push_back(record);
  // The sort is stable, so records of equal level keep the order of the map.
  std::ranges::stable_sort(sorted, std::greater(), &FriendData::level);
  return sorted;
}

const FriendData* FriendLib::getmeflowItem(const std::string& id) const {
  return filedUnder(flowobjLib_, id);
}

void FriendLib::addmeflowItem(const std::string& id, FriendData record) {
  flowobjLib_[id] = std::move(record);
}

void FriendLib::saveFootClientData(const std::string& id) {
  std::string& footlist = core::PublicData::getInstance().footlist;
  // The comma comes first even in an empty list: after 7 and 9 it holds ",7,9". The shared list is
  // written out whole, so without loadFootClientData beforehand the day's earlier visits would be
  // missing from it.
  footlist += "," + id;
  core::ClientData::getInstance().setObject(footprintsName(), {{"list", footlist}});
}

void FriendLib::loadFootClientData() {
  core::PublicData::getInstance().footlist =
      core::Fields(core::ClientData::getInstance().getObject(footprintsName())).text("list");
}

}  // namespace model
