#include "platform/attempt.h"

#include <cstdlib>
#include <cxxabi.h>
#include <memory>

#include "platform/log.h"

namespace platform {

// A lambda's type names the function that it was written in.
void logFailure(const std::type_info& code, const std::exception& fault) {
  const std::unique_ptr<char, decltype(&std::free)> name(
      abi::__cxa_demangle(code.name(), nullptr, nullptr, nullptr), &std::free);
  log(name ? name.get() : code.name(), " broke off: ", fault.what());
}

}  // namespace platform
