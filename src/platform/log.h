#pragma once

#include <functional>
#include <sstream>
#include <string_view>

namespace platform {

// Lines for whoever looks after the client, on the error output. Never a secret, never a player's
// text.
void logLine(std::string_view line);

// Redirects the lines to `sink`; an empty function restores the error output.
void setLogSink(std::function<void(std::string_view)> sink);

template <class... Pieces>
void log(const Pieces&... pieces) {
  std::ostringstream line;
  (line << ... << pieces);
  logLine(line.view());
}

}  // namespace platform
