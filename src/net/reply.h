#pragma once

#include <functional>
#include <optional>
#include <string>

#include "core/fields.h"

namespace net {

// What the game server answered. Cheap to copy, and may be kept.
struct Reply : core::Fields {
  using core::Fields::Fields;

  // The command's result code: 0 is success, and each command has its own codes for refusals.
  static constexpr int NO_CODE = -1;  // the server didn't say: nothing was done
  int ret() const;

  int result = 0;       // 0: an error number came, or nothing that could be read
  std::string url;      // the signing part of the request's address
  bool unsent = false;  // the command never left: what the player had seen was no longer true
};

using ReplyHandler = std::function<void(const Reply&)>;

// None if the text is no JSON. Broken UTF-8, as in a name that the server cut within a character,
// is replaced by U+FFFD, so that the rest of the reply can still be read.
std::optional<platform::Json> parseReply(std::string_view text);

}  // namespace net
