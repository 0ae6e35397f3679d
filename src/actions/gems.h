#pragma once

#include <cstdint>
#include <functional>
#include <string_view>

namespace actions {

// Puts gems that have left their sockets back into the bag: "item,count,experience|...". The count
// is added to the stack, and the experience replaces the stack's. `each` is called for every gem
// that the catalogue knows, after the bag has changed.
void returnGems(std::string_view gems, const std::function<void(std::int32_t itemid)>& each = {});

}  // namespace actions
