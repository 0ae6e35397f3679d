#pragma once

namespace core {

// Gives the system back what memory is no longer in use. Called when much of it has been let go,
// such as the pictures of a screen: it takes some milliseconds.
void GC();

}  // namespace core
