#pragma once

#include <cstddef>

namespace core {

// Gives the system back what memory is no longer in use. Called when much of it has been let go,
// such as the pictures of a screen: it takes some milliseconds.
void GC();

std::size_t memoryInKilobytes();  // that the client takes now; 0 where the system doesn't tell

}  // namespace core
