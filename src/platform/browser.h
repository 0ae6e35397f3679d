#pragma once

#include <string>

namespace platform {

// Shows a page in the system's browser, and tells whether that began. Only an address of the web or
// of a phone's store is opened, without blanks and control characters: any other could make the
// system run an arbitrary program.
bool openInBrowser(const std::string& address);

}  // namespace platform
