#include "net/command_watch.h"

#include <utility>

#include "platform/signal.h"

namespace net {
namespace {

std::shared_ptr<CommandWatch> currentWatch;

}  // namespace

bool CommandWatch::run(const std::function<void()>& ask, Ended ended) {
  const auto watch = std::make_shared<CommandWatch>();
  watch->ended_ = std::move(ended);
  const auto outer = std::exchange(currentWatch, watch);
  platform::attempt(ask);
  currentWatch = outer;
  return watch->awaited_ > 0;
}

std::shared_ptr<CommandWatch> CommandWatch::current() {
  return currentWatch;
}

void CommandWatch::answered(bool succeeded) {
  if (!succeeded) succeeded_ = false;
  if (--awaited_ == 0) ended_(succeeded_);
}

}  // namespace net
