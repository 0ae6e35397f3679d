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

  // On the device when this returns. Where that fails, the earlier value stays. `time` is when the
  // value expires, in milliseconds since 1970; 0 is never.
  void setObject(const std::string& name, platform::Json value, double time = 0, bool isid = true);
  void setObject(const std::string& name, platform::Json value,
                 std::same_as<bool> auto isid) = delete;  // is no time

  platform::Json getObject(const std::string& name, bool isid = true) const;  // null: none

  // Takes the whole name, that of a role's own value with the ids before it. The device forgets it
  // when the next value is set.
  void clearObject(const std::string& name) { entries_.erase(name); }

 private:
  std::string fullName(const std::string& name, bool isid) const;

  const platform::Clock& clock_;
  platform::Files& files_;
  const Role role_;
  platform::Json entries_ = platform::Json::object();
  std::string saved_;  // as the device has them
};

}  // namespace core
