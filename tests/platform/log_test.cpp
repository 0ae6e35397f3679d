/*
 * Checks that control characters in a logged text are replaced before the line reaches the log's
 * sink.
 */
#include "platform/log.h"

#include <gtest/gtest.h>

namespace platform {
namespace {

TEST(LogTest, AQuotedTextCommandsNoTerminalAndBeginsNoLine) {
  std::string logged;
  setLogSink([&](std::string_view line) { logged = line; });
  // Controls become blanks, one for each character, and a byte that isn't UTF-8 becomes U+FFFD.
  // The literals are split before "31m" because a hex escape would swallow the digits.
  constexpr std::pair<const char*, const char*> CASES[] = {{"赵云 <b>88</b>", "赵云 <b>88</b>"},
                                                           {"a\nmorvane: b\r\n", "a morvane: b  "},
                                                           {"\x1B[2J\x1B]0;x\a\x7F", " [2J ]0;x  "},
                                                           {"\xC2\x9B"
                                                            "31m",
                                                            " 31m"},  // the same in one character
                                                           {"\x9B"
                                                            "31m",
                                                            "\uFFFD31m"}};
  for (const auto& [written, line] : CASES) {
    log("the server says: ", written);
    EXPECT_EQ(logged, std::string("the server says: ") + line);
  }
  // The sink writes to a local variable, so it must go before the test returns.
  setLogSink({});
}

}  // namespace
}  // namespace platform
