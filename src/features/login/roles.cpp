/*
 * Keeps the roles from a login reply and takes one of them into the game. `chooseRole` stores them
 * in the shared `UserData`, then shows the choice or enters with index 0; `enterWith` reads the
 * role back from there by its index. The entries should have passed `areRoles` first, because an
 * empty array would leave index 0 without a role.
 */
#include "features/login/roles.h"

#include <algorithm>

#include "core/game.h"
#include "core/snsdata.h"
#include "features/login/loginframe.h"

namespace login {

UserData& UserData::instance() {
  static UserData roles;
  return roles;
}

void UserData::init(const platform::Json& entries) {
  records_.clear();
  for (const platform::Json& each : entries) {
    const core::Fields entry(each);
    platform::Json record;
    for (const char* key : {"gamepath", "sid", "sskey", "lid", "resserv", "stime", "lang",
                            "headurl", "username", "level"})
      record[key] = entry.json(key);
    // These two keys are copied only if the entry has them, while the ten above are set in each
    // record.
    for (const char* key : {"noticepath", "ssk"})
      if (entry.has(key)) record[key] = entry.json(key);
    records_.emplace_back(std::move(record));
  }
}

std::optional<core::Fields> UserData::getdata(std::size_t index) const {
  return index < records_.size() ? std::optional(records_[index]) : std::nullopt;
}

bool areRoles(const platform::Json& entries) {
  return entries.is_array() && !entries.empty() &&
         std::ranges::all_of(entries, [](const platform::Json& entry) {
           const std::string server = core::Fields(entry).text("gamepath");
           return server.starts_with("http://") || server.starts_with("https://");
         });
}

void chooseRole(const platform::Json& entries) {
  remember("lastserverid", core::Game::getInstance().serverid);
  UserData::instance().init(entries);
  entries.size() > 1 ? Loginframe::getInstance().showwin("char") : enterWith(0);
}

void enterWith(std::size_t role) {
  // `value()` throws on an index past the end, so no game frames are set up without a role.
  core::snsdata::getInstance().InitInfo(UserData::instance().getdata(role).value());
  Loginframe::getInstance().game().initGameFrames();
}

}  // namespace login
