/*
 * Runs one row of a table against a slow server: a first step sends a command, a second follows
 * before the reply, and the row says what may not be sent and whether he is told.
 */
#include <algorithm>

#include "core/language.h"
#include "support/slow_lines.h"

std::string SlowLineTest::nameOf(const testing::TestParamInfo<SlowLine>& row) {
  // GoogleTest takes only letters, digits and underscores in names. "a-b" and "a b" would both
  // become "a_b" and clash.
  std::string name = row.param.name;
  std::ranges::replace_if(
      name, [](unsigned char letter) { return !std::isalnum(letter); }, '_');
  return name;
}

void PrintTo(const SlowLine& row, std::ostream* out) {
  *out << row.name;
}

TEST_P(SlowLineTest, CostsNothingElseThanHeSaw) {
  using namespace std::chrono_literals;
  const SlowLine& row = GetParam();
  enter(row.arrival);
  if (row.reach) row.reach(*this);
  // Both reads discard what the way there has left behind.
  toasts();
  commands();
  delayReply(8s);
  row.first(*this);
  ASSERT_NE(commands(), "") << "nothing is under way";
  row.then(*this);
  EXPECT_EQ(commands(), "") << "the first reply has come too early";
  pass(12s);
  EXPECT_EQ(commands().find(row.mayNotSend), std::string::npos);
  const bool told = toasts().find(core::Language::getstr("text_changed")) != std::string::npos;
  EXPECT_EQ(told, row.isTold);
  EXPECT_EQ(logged(), row.logs);
  expectToAgreeWithTheServer(row.except);
}
