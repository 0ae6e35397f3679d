#pragma once

#include <string>

namespace platform {

// Shows a page in the system's browser, and tells whether that began. Only an http or https
// address without blanks and control characters is opened: others may start any program.
bool openInBrowser(const std::string& address);

}  // namespace platform
