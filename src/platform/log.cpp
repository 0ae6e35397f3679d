#include "platform/log.h"

#include <cstdio>
#include <mutex>
#include <utility>

namespace platform {
namespace {

std::mutex guard;
std::function<void(std::string_view)> sink;

}  // namespace

void logLine(std::string_view line) {
  const std::lock_guard lock(guard);
  if (sink) return sink(line);
  std::fprintf(stderr, "morvane: %.*s\n", static_cast<int>(line.size()), line.data());
}

void setLogSink(std::function<void(std::string_view)> newSink) {
  const std::lock_guard lock(guard);
  sink = std::move(newSink);
}

}  // namespace platform
