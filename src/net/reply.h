#pragma once

#include <functional>
#include <optional>
#include <string>

#include "core/fields.h"

namespace net {

// What the game server answered. Cheap to copy, and may be kept.
struct Reply : core::Fields {
  using core::Fields::Fields;

  // How the command went: 0 is done, and each has its own refusals.
  static constexpr int NO_CODE = -1;  // the server didn't say: nothing was done
  int ret() const;

  int result = 0;   // 0: an error number came, or nothing that could be read
  std::string url;  // the signing part of the request's address
};

using ReplyHandler = std::function<void(const Reply&)>;

// None where nothing can be read. A name that the server cut within a character costs one sign, not
// all that came with it.
std::optional<platform::Json> parseReply(std::string_view text);

}  // namespace net
