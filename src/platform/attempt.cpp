#include "platform/attempt.h"

#include "platform/log.h"
#include "platform/type_name.h"

namespace platform {

// A lambda's type names the function that it was written in.
void logFailure(const std::type_info& code, const std::exception& fault) {
  log(fullName(code), " broke off: ", fault.what());
}

}  // namespace platform
