#pragma once

#include <concepts>
#include <functional>
#include <optional>
#include <string>

#include "core/single.h"
#include "platform/clock.h"
#include "platform/files.h"
#include "platform/json.h"

namespace core {

// Small values that the device remembers from run to run, by name. In the game each role has values
// of its own, unless `isid` is false: then, as before the game is entered, all share one.
class ClientData : public Single<ClientData> {
 public:
  // The player's id while the game is entered, otherwise nothing.
  using Role = std::function<std::optional<std::string>()>;

  ClientData(const platform::Clock& clock, platform::Files& files, Role role);

  // Writes the value to the device before it returns; if that fails, the earlier value stays.
  // `time` is when the value expires, in milliseconds since 1970; 0 is never.
  void setObject(const std::string& name, platform::Json value, double time = 0, bool isid = true);
  void setObject(const std::string& name, platform::Json value,
                 std::same_as<bool> auto isid) = delete;  // `isid` must not pass for `time`

  platform::Json getObject(const std::string& name, bool isid = true) const;  // null: none stored

  // Takes the full name: a role's own value has the server's and the role's id before its name. The
  // file on the device changes only with the next `setObject`.
  void clearObject(const std::string& name) { entries_.erase(name); }

 private:
  std::string fullName(const std::string& name, bool isid) const;

  const platform::Clock& clock_;
  platform::Files& files_;
  const Role role_;
  platform::Json entries_ = platform::Json::object();
  std::string saved_;  // the text of the file on the device
};

}  // namespace core
