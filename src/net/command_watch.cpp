/*
 * Counts the replies that each watch still waits for and reports when the last is in. `run` makes
 * its watch current while `ask` runs, so `sent` and `join` can enter it under their queries, and
 * `answered` later takes these entries out. The state is global and has no lock, so all calls
 * belong on one thread.
 */
#include "net/command_watch.h"

#include <map>
#include <utility>
#include <vector>

#include "platform/signal.h"

namespace net {
namespace {

using Watches = std::vector<std::shared_ptr<CommandWatch>>;

std::shared_ptr<CommandWatch> currentWatch;
std::map<std::string, Watches> onTheirWay;  // by their queries
int entry = 0;                              // into the game

}  // namespace

bool CommandWatch::run(const std::function<void()>& ask, Ended ended) {
  const auto watch = std::make_shared<CommandWatch>();
  watch->ended_ = std::move(ended);
  // The outer watch is put back afterwards, so a `run` inside another's `ask` works.
  const auto outer = std::exchange(currentWatch, watch);
  platform::attempt(ask);
  currentWatch = outer;
  if (watch->awaited_ > 0) return true;
  platform::attempt(watch->ended_, false);
  return false;
}

void CommandWatch::sent(const std::string& query) {
  // Also creates the entry, without which `join` does nothing.
  onTheirWay[query].clear();
  join(query);
}

void CommandWatch::join(const std::string& query) {
  const auto earlier = onTheirWay.find(query);
  if (!currentWatch || earlier == onTheirWay.end()) return;
  earlier->second.push_back(currentWatch);
  ++currentWatch->awaited_;
}

CommandWatch::Ended CommandWatch::answered(const std::string& query) {
  Watches watches;
  if (const auto asked = onTheirWay.extract(query)) watches = asked.mapped();
  return [watches = std::move(watches), asked = entry](bool succeeded) {
    // `forgetAll` has raised `entry` since, so a result made before it reports nothing.
    if (asked != entry) return;  // the steps have ended it
    for (const auto& watch : watches) watch->end(succeeded);
  };
}

void CommandWatch::forgetAll() {
  ++entry;
  std::exchange(onTheirWay, {}).clear();
}

void CommandWatch::end(bool succeeded) {
  // One failure sticks, whatever the later replies bring.
  if (!succeeded) succeeded_ = false;
  if (--awaited_ == 0) platform::attempt(ended_, succeeded_);
}

}  // namespace net
