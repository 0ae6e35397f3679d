/*
 * Turns the compiler's encoded type names into readable ones, in full or as the bare class name.
 */
#include "platform/type_name.h"

#include <algorithm>
#include <cstdlib>
#include <cxxabi.h>
#include <memory>

namespace platform {

std::string fullName(const std::type_info& type) {
  const std::unique_ptr<char, decltype(&std::free)> name(
      abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
  return name ? name.get() : type.name();
}

std::string className(const std::type_info& type) {
  std::string name = fullName(type);
  // Cut first, as template arguments may hold colons: `a::B<c::D>` becomes `a::B`, then `B`.
  name.erase(std::min(name.find('<'), name.size()));
  return name.substr(name.rfind(':') + 1);
}

}  // namespace platform
