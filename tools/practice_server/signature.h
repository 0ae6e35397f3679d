#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "core/settings.h"
#include "practice_server/command.h"

namespace practice {

// What the commands of a session are signed with.
struct Keys {
  std::string session;
  std::string rolling;  // each reply brings the next one
};

// Error numbers. The client shows the first as "logged in elsewhere" and the second as trouble with
// the network.
constexpr const char* OTHER_SESSION = "7777";
constexpr const char* GARBLED = "11111";

struct Refusal {
  const char* errorNum;
  const char* reason;  // for whoever looks for the fault
};

// None if a command is signed as it should be. `address` is what stands behind "game.php?".
std::optional<Refusal> checkSignature(const core::Settings& settings, const Keys& keys,
                                      const Values& address, std::string_view body);

}  // namespace practice
