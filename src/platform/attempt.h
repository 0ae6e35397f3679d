#pragma once

#include <exception>
#include <functional>
#include <typeinfo>

namespace platform {

void logFailure(const std::type_info& code, const std::exception& fault);

// Calls what others have left to be called. A failure in there ends nothing but itself: it costs a
// line in the log, and the rest of the turn goes on.
template <class... Parameters, class... Args>
void attempt(const std::function<void(Parameters...)>& call, Args&&... args) {
  try {
    call(std::forward<Args>(args)...);
  } catch (const std::exception& fault) {
    logFailure(call.target_type(), fault);
  }
}

}  // namespace platform
