#pragma once

#include <cstdint>
#include <functional>
#include <string_view>

#include "platform/json.h"

namespace actions {

// Puts gems that have left their sockets back into the bag: "item,count,experience|...". The count
// is added to the stack, and the experience replaces the stack's. `each` is called for every gem
// that the catalogue knows, after the bag has changed.
void returnGems(std::string_view gems, const std::function<void(std::int32_t itemid)>& each = {});

// The same for the gems of a piece that is used up: an array of "item,experience", one gem each.
// Here the stack keeps the higher experience.
void returnSingleGems(const platform::Json& gems,
                      const std::function<void(std::int32_t itemid, bool wasHeld)>& each);

}  // namespace actions
