#pragma once

#include <exception>
#include <functional>
#include <typeinfo>

namespace platform {

void logFailure(const std::type_info& code, const std::exception& fault);

// Calls a callback, and catches and logs any exception, so that one faulty handler doesn't stop the
// rest of the turn.
template <class... Parameters, class... Args>
void attempt(const std::function<void(Parameters...)>& call, Args&&... args) {
  try {
    call(std::forward<Args>(args)...);
  } catch (const std::exception& fault) {
    logFailure(call.target_type(), fault);
  }
}

}  // namespace platform
