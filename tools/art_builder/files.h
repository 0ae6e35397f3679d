#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

namespace art {

std::string readFile(const std::filesystem::path& file);

// Whoever reads the file meanwhile, such as another build, finds the old one or the new one.
void replaceFile(const std::filesystem::path& file,
                 const std::function<void(const std::filesystem::path& draft)>& write);
void writeFile(const std::filesystem::path& file, std::string_view bytes);

}  // namespace art
