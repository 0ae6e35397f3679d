/*
 * Checks the event bus: the order of calls, listeners that leave during a send, the type of data
 * tied to a name, and the rule of one bus at a time. send() isn't handed a bus, so each test first
 * makes the ViewControl that it is to reach.
 */
#include <gtest/gtest.h>

#include "core/events.h"

namespace core {
namespace {

constexpr ViewEvent<const std::string&> NEWS{"news"};

TEST(ViewControlTest, ListenersAreCalledInTheirOrderAndMayGoMeanwhile) {
  ViewControl bus;
  std::string heard;
  platform::Subscription second;
  const auto first = bus.addEventListener(NEWS, [&](const std::string& text) {
    heard += "1" + text;
    second.end();
    if (text == "a") send(NEWS, "b");
  });
  second = bus.addEventListener(NEWS, [&](const std::string&) { heard += "2"; });
  const auto third =
      bus.addEventListener(NEWS, [&](const std::string& text) { heard += "3" + text; });
  send(NEWS, "a");
  // The first listener hears "a", ends the second and sends "b", which runs through the first and
  // third before "a" goes on to the third. The second is skipped in both rounds.
  EXPECT_EQ(heard, "1a1b3b3a");
  EXPECT_TRUE(bus.hasEventListener("news"));
  EXPECT_FALSE(bus.hasEventListener("News"));
}

TEST(ViewControlTest, OneNameCarriesOneKindOfData) {
  ViewControl bus;
  const auto listener = bus.addEventListener(NEWS, [](const std::string&) {});
  // The listener expects a string and this event carries none, so the send is refused. Without a
  // listener there is nothing to contradict.
  EXPECT_THROW(send(ViewEvent<>{"news"}), std::logic_error);
  send(ViewEvent<>{"nobody listens"});
}

TEST(ViewControlTest, ThereIsOneAtATime) {
  ViewControl first;
  EXPECT_THROW(ViewControl second, std::logic_error);
  // This frees the place although the object itself lives on to the end of the test, so another
  // may be built.
  ViewControl::destroyInstance();
  {
    ViewControl next;
    EXPECT_EQ(&ViewControl::getInstance(), &next);
  }
  EXPECT_FALSE(ViewControl::exists());
}

}  // namespace
}  // namespace core
