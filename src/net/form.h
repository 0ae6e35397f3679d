#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace net {

// Texts as forms and commands carry them: all but letters, digits and "-._," as %XX.
std::string formEncoded(std::string_view text);
std::string uriComponent(std::string_view text);  // also encodes the comma, but not "!~*'()"

using Form = std::vector<std::pair<std::string, std::string>>;
std::string formBody(const Form& members);

}  // namespace net
