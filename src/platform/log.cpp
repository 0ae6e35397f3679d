#include "platform/log.h"

#include <algorithm>
#include <cstdio>
#include <mutex>
#include <utility>

#include "platform/utf8.h"

namespace platform {
namespace {

std::mutex guard;
std::function<void(std::string_view)> sink;

// A line may quote what a server has sent. Its control codes would command the terminal, and begin
// lines that look like ours.
std::string harmless(std::string_view line) {
  std::u32string characters = fromUtf8(line);
  std::ranges::replace_if(
      characters, [](char32_t c) { return c < 0x20 || (c >= 0x7F && c < 0xA0); }, U' ');
  return toUtf8(characters);
}

}  // namespace

void logLine(std::string_view written) {
  const std::string line = harmless(written);
  const std::lock_guard lock(guard);
  if (sink) return sink(line);
  std::fprintf(stderr, "morvane: %.*s\n", static_cast<int>(line.size()), line.data());
}

void setLogSink(std::function<void(std::string_view)> newSink) {
  const std::lock_guard lock(guard);
  sink = std::move(newSink);
}

}  // namespace platform
