/*
 * Hands the paths that the build sets as macros to the tests as functions.
 */
#include "support/folders.h"

namespace tests {

std::filesystem::path sourceFolder() {
  return MORVANE_SOURCE;
}

std::filesystem::path builtFolder() {
  return MORVANE_FILES;
}

std::filesystem::path practiceFolder() {
  return sourceFolder() / "tools/practice_server";
}

}  // namespace tests
