#pragma once

#include <filesystem>

namespace platform {

std::filesystem::path applicationFolder();  // where the client is installed
std::filesystem::path storageFolder();      // where the system wants this user's data

}  // namespace platform
