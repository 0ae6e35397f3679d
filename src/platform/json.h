#pragma once

#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

// Members keep the order of the text, since servers also send lists as objects: "1", "2" ... "10".
// They are looked up one by one, which is quicker than a tree up to a thousand of them. Adding a
// member invalidates references to the others.
using Json = nlohmann::ordered_json;

// None for anything but one whole JSON value, and for one nested more than 64 deep: copying and
// writing are recursive, and could overflow the stack.
std::optional<Json> parseJson(std::string_view text);

// Compact. Json::dump throws for a text that isn't whole UTF-8; here the broken bytes are replaced.
std::string writeJson(const Json& json);

}  // namespace platform
