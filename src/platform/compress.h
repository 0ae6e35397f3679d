#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

// One zlib stream. Unpacking gives none for damaged bytes, and for more than `most` bytes: a small
// stream could otherwise fill all memory.
std::string pack(std::string_view bytes);
std::optional<std::string> unpack(std::string_view packed, std::size_t most);

}  // namespace platform
