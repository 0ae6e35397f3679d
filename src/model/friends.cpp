/*
 * Holds the player's friends by role id, and keeps today's friend applications in a record on the
 * device. The two meet in loadFromObject(): whoever turns up in the server's list is a friend by
 * now, so his application is struck out. The applications are read from the device and written
 * back at each change, with no copy in memory.
 */
#include "model/friends.h"

#include "core/client_data.h"
#include "core/formatting.h"
#include "core/game.h"
#include "display/toolkit.h"
#include "model/team.h"
#include "model/town/friends.h"

namespace model {
namespace {

// On 20260105 a server id of "7" gives "202601057". A new day or another server thus has a record
// of its own, and older applications drop out of sight without being deleted.
std::string applicationsName() {
  return deviceDay() + core::Game::getInstance().serverid;
}

void storeApplications(const std::string& record) {
  core::ClientData::getInstance().setObject(applicationsName(), {{"value", record}});
}

}  // namespace

FriendData FriendData::fromRow(const core::Fields& row) {
  return {.zhanli = static_cast<double>(row.integer("zdl")),
          .username = row.text("username"),
          .faceurl = row.text("headurl"),
          .vip = row.integer("vip"),
          .id = row.text("sid"),
          .level = row.integer("level"),
          .online = row.integer("online"),
          .qinmi = row.integer("hot")};
}

// Where an event has both rows, "info" wins.
FriendData FriendData::read(const core::Fields& event) {
  return fromRow(event.object(event.has("info") ? "info" : "data"));
}

std::string FriendData::toString() const {
  return core::join({id, UID, std::to_string(level), username, faceurl, std::to_string(guildid)},
                    ",");
}

// Takes back the six fields that toString() writes; the others, such as `vip` and `online`, keep
// what they held, except `SNSID`.
void FriendData::strTodata(std::string_view text) {
  std::vector<std::string> fields = core::splitToKeep(text, ',');
  // A short text leaves its last fields empty instead of being read past the end.
  fields.resize(6);
  id = fields[0];
  UID = fields[1];
  level = core::toInteger(fields[2]);
  username = fields[3];
  faceurl = fields[4];
  guildid = core::toInteger(fields[5]);
  SNSID.clear();
}

void FriendLibQV::loadFromObject(const std::vector<core::Fields>& rows) {
  friends_.clear();
  for (const core::Fields& row : rows) {
    FriendData& added = add(row);
    removeapply(added.id);
    // Without "yz1" both aids stay 0, as add() has just filed a fresh record.
    if (!row.has("yz1")) continue;
    added.yuanzhuV3 = row.integer("yz1");
    added.yuanzhuV6 = row.integer("yz2");
  }
}

void FriendLibQV::addObject(const core::Fields& row) {
  add(row);
}

FriendData& FriendLibQV::add(const core::Fields& row) {
  FriendData added = FriendData::fromRow(row);
  // Taken before the insertion below, so the first friend gets 0.
  added.index = getTotal();
  // The id must be read here, before the move empties `added`. The reference stays good while
  // others are added, since a map doesn't move its elements.
  FriendData& filed = friends_[added.id];
  filed = std::move(added);
  return filed;
}

void FriendLibQV::markAided(const std::string& id, std::int32_t aid) {
  const auto found = friends_.find(id);
  // Any aid but 1 counts as the second; an unknown id is ignored.
  if (found != friends_.end()) (aid == 1 ? found->second.yuanzhuV3 : found->second.yuanzhuV6) = 1;
}

const FriendData* FriendLibQV::getItem(const std::string& id) const {
  const auto found = friends_.find(id);
  return found == friends_.end() ? nullptr : &found->second;
}

std::string FriendLibQV::getApplyClient() {
  return core::Fields(core::ClientData::getInstance().getObject(applicationsName())).text("value");
}

void FriendLibQV::saveapply2client(const std::string& id) {
  // Each entry brings both its commas, so removeapply() can cut one out whole: ",12,,112," without
  // 12 is ",112,".
  storeApplications(getApplyClient() + "," + id + ",");
}

void FriendLibQV::removeapply(const std::string& id) {
  std::string record = getApplyClient();
  const std::string entry = "," + id + ",";  // with both commas, or 12 would be found in 112
  if (const std::size_t at = record.find(entry); at != std::string::npos)
    record.erase(at, entry.size());
  storeApplications(record);
}

std::string deviceDay() {
  return core::getToday(display::Toolkit::get().clock);
}

void registerFriendStores(Tables& tables) {
  tables.add<FriendLibQV>();
  tables.add<FriendLib>();
  tables.add<TeamLibQV>();
}

}  // namespace model
