#include "platform/signal.h"

#include <gtest/gtest.h>
#include <optional>
#include <string>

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
  signal(heard);
  EXPECT_EQ(heard, "aac");
}

TEST(SignalTest, EndsQuietlyWhileItIsDelivered) {
  std::optional<Signal<>> signal(std::in_place);
  int calls = 0;
  const Subscription first = signal->subscribe([&] { ++calls, signal.reset(); });
  const Subscription second = signal->subscribe([&] { ++calls; });
  (*signal)();
  EXPECT_EQ(calls, 1);
}

}  // namespace
}  // namespace platform
