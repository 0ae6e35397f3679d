#pragma once

#include <string_view>

namespace role {

// Whether a name is 4 to 12 wide, a Chinese character counting twice. If not, an alert says so.
[[nodiscard]] bool checkNameWidth(std::string_view name);

}  // namespace role
