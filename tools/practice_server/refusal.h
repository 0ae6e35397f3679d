#pragma once

#include <utility>

#include "platform/json.h"

namespace practice {

using platform::Json;

constexpr int UNKNOWN = 98;  // the `ret` of a command that isn't known here, or not in this form

struct Refused {
  Json reply;
};

// Ends the command from any depth with this `ret`, and undoes all that it has changed.
[[noreturn]] inline void refuse(int ret = 1, Json more = Json::object()) {
  more["ret"] = ret;
  throw Refused{std::move(more)};
}

inline void require(bool condition, int ret = 1) {
  if (!condition) refuse(ret);
}

}  // namespace practice
