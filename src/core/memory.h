#pragma once

#include <cstddef>

namespace core {

// Returns freed memory to the system. It takes some milliseconds, so call it only after freeing
// much, such as the pictures of a screen.
void GC();

std::size_t memoryInKilobytes();  // the client's resident memory; 0 if the system doesn't tell

}  // namespace core
