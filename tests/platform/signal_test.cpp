/*
 * Checks that a signal keeps delivering correctly when its listeners subscribe, unsubscribe or
 * destroy it in mid-delivery, and that an exception thrown by a listener, a timer's tick or an
 * inbox message is logged and stops nothing else. Each test builds its own objects and collects
 * what was heard in a local string or counter. The last one drives its timers with a clock that
 * moves only by hand.
 */
#include "platform/signal.h"

#include <gtest/gtest.h>
#include <optional>
#include <string>

#include "platform/inbox.h"
#include "platform/log.h"
#include "platform/timers.h"

namespace platform {
namespace {

TEST(SignalTest, ListenersMayComeAndGoWhileItIsDelivered) {
  Signal<std::string&> signal;
  Subscription last, late;
  const Subscription first = signal.subscribe([&](std::string& heard) {
    heard += 'a';
    last.end();
    if (!late.active()) late = signal.subscribe([](std::string& again) { again += 'c'; });
  });
  last = signal.subscribe([](std::string& heard) { heard += 'b'; });
  std::string heard;
  signal(heard);
  EXPECT_EQ(heard, "a") << "one that went is skipped, one that came waits for the next time";
  // The string is not cleared: this round appends 'a' from the first listener and 'c' from the
  // late one, so "a" becomes "aac".
  signal(heard);
  EXPECT_EQ(heard, "aac");
}

TEST(SignalTest, EndsQuietlyWhileItIsDelivered) {
  std::optional<Signal<>> signal(std::in_place);
  int calls = 0;
  const Subscription first = signal->subscribe([&] {
    ++calls;
    // From here both subscriptions outlive their signal, so their destructors must cope with its
    // absence.
    signal.reset();
  });
  const Subscription second = signal->subscribe([&] { ++calls; });
  (*signal)();
  EXPECT_EQ(calls, 1);
}

// One window's fault must neither end the client nor keep the others from hearing.
TEST(SignalTest, AFailureEndsNothingButItself) {
  std::string log, told;
  setLogSink([&](std::string_view line) { log += std::string(line) + "\n"; });
  const auto fail = [] { throw std::runtime_error("no such record"); };

  Signal<> signal;
  signal.listen(fail);
  signal.listen([&] { told += "signal "; });
  signal();

  VirtualClock clock;
  Timers timers{clock};
  Timer first{timers, std::chrono::seconds{1}, fail};
  Timer second{timers, std::chrono::seconds{1}, [&] { told += "timer "; }};
  first.start();
  second.start();
  clock.advance(std::chrono::seconds{1});
  timers.update();

  Inbox inbox{[] {}};
  inbox.post(fail);
  inbox.post([&] { told += "message"; });
  inbox.deliver();
  // The sink refers to the local log, so it has to be taken out before that string dies.
  setLogSink({});

  EXPECT_EQ(told, "signal timer message");
  EXPECT_EQ(std::count(log.begin(), log.end(), '\n'), 3);
  EXPECT_NE(log.find("AFailureEndsNothingButItself"), log.npos) << "it names the code: " << log;
  EXPECT_NE(log.find("no such record"), log.npos);
}

}  // namespace
}  // namespace platform
