#pragma once

#include <optional>
#include <string_view>

namespace core {

// The documents of assets/documents and the tables that its recipes make are built into the client,
// each under its name without ".xml". Nothing on the device can take their place.
std::optional<std::string_view> builtInDocument(std::string_view name);

}  // namespace core
