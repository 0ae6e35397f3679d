#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace net {

// Texts as forms and commands carry them: all but letters, digits and "-._," as %XX.
std::string formEncoded(std::string_view text);
std::string formBody(const std::vector<std::pair<std::string, std::string>>& members);

}  // namespace net
