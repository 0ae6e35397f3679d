#pragma once

#include <filesystem>

// Where tests find their files. Only one source is compiled with these paths, so that the
// compiler's cache serves all others in every copy of the project.
namespace tests {

std::filesystem::path sourceFolder();    // the project's root
std::filesystem::path builtFolder();     // where the built art, fonts and sounds are
std::filesystem::path practiceFolder();  // where the practice server's players and news are

}  // namespace tests
