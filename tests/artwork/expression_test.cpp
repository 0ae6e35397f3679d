/*
 * Fills texts whose braces hold expressions and compares the results, then checks that malformed
 * ones throw a Fault. Names are looked up in a Scope, whose values are strings even where they are
 * numbers.
 */
#include "art_builder/expression.h"

#include <gtest/gtest.h>

namespace art {
namespace {

TEST(Expression, GivesWhatItSays) {
  // In the second case 2 + 12 - 1.5, 4 and 3 join to "12.543". Letters are counted as characters
  // from 0, not as bytes, so 200 / 4 gives 50.
  const std::pair<const char*, const char*> cases[] = {
      {"M{w / 2 - 4} 0h{h}", "M96 0h10"},
      {"{2 + 3 * 4 - 6 / 4}{-(1 + 1) * -2}{7 % 4}", "12.543"},
      {"{min(size, w / letters(label))}", "50"},
      {"{letter(label, 1)}{label}", "册注册帐号"},
      {"{none ? 'a' : h = 10 ? 'b' : 'c'}{h > 10 ? 1 : 2}{h < 11}", "b21"},
      {"{1 / 3} {0 - 0.0001}", "0.333 0"},
  };
  Scope scope{{{"w", "200"}, {"h", "10"}, {"size", "60"}, {"label", "注册帐号"}, {"none", ""}}, {}};
  for (const auto& [text, result] : cases) EXPECT_EQ(fill(text, scope), result) << text;
  EXPECT_EQ(fill("{random(0, 9)}", scope), [&] {
    Scope same;
    return fill("{random(0, 9)}", same);
  }()) << "a picture must not change from build to build";
}

TEST(Expression, FaultsAreTold) {
  Scope scope;
  for (const char* text : {"{1 +}", "{(1}", "{1 2}", "{'a}", "{1", "{}", "{max(1)}", "{w}",
                           "{'a' * 2}", "{letter('a', 1)}", "{1 ? 2}", "{1.2.3}"}) {
    EXPECT_THROW(fill(text, scope), Fault) << text;
  }
}

}  // namespace
}  // namespace art
