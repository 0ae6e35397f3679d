/*
 * Turns the command line into Options in one pass, stopping at the first argument that makes no
 * sense. Where an option is repeated, the last one wins.
 */
#include "app/options.h"

#include <cstdio>

namespace app {

std::optional<Options> Options::read(const std::vector<std::string>& arguments,
                                     std::string& fault) {
  Options options;
  for (std::size_t i = 0; i < arguments.size(); ++i) {
    const std::string& name = arguments[i];
    if (name == "--headless" || name == "--gallery") {
      (name == "--headless" ? options.headless : options.gallery) = true;
      continue;
    }
    // Leaves `fault` untouched, which tells a wish for help from an error.
    if (name == "--help") return std::nullopt;
    const bool known =
        name == "--settings" || name == "--storage" || name == "--size" || name == "--script";
    if (!known || i + 1 == arguments.size()) {
      fault = known ? name + " wants a value" : "unknown argument " + name;
      return std::nullopt;
    }
    // Steps over the value, which is taken as it stands, even if it looks like an option.
    const std::string& value = arguments[++i];
    if (name == "--settings") options.settings = value;
    if (name == "--storage") options.storage = value;
    if (name == "--script") options.script = value;
    if (name == "--size") {
      int end = 0;
      // `%n` notes where reading stopped and isn't counted in `read`: 1080x1920px gives 2 numbers
      // but ends at 9 of 11 characters, so it is refused.
      const int read =
          std::sscanf(value.c_str(), "%5dx%5d%n", &options.width, &options.height, &end);
      if (read != 2 || end != static_cast<int>(value.size()) || options.width < 64 ||
          options.height < 64 || options.width > 8192 || options.height > 8192) {
        fault = "a size is WIDTHxHEIGHT, such as 1080x1920, not " + value;
        return std::nullopt;
      }
    }
  }
  return options;
}

}  // namespace app
