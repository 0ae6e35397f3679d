/*
 * Feeds the conversions with JSON of the wrong type, form or size and checks that they answer with
 * a limit, zero or NaN instead of failing. The second test does the same for Fields, whose lookups
 * give empty results for what is missing or of another type.
 */
#include "core/convert.h"

#include <cmath>
#include <gtest/gtest.h>
#include <limits>

#include "core/fields.h"

namespace core {
namespace {

using platform::Json;

TEST(ConvertTest, WhatIsNoNumberOrTooLargeDoesNoHarm) {
  // Integers are cut towards zero, so -3.9 gives -3, and held within 32 bits, so 3e9 gives the
  // largest value. Strings come back as text unchanged, blanks included.
  const struct {
    Json value;
    std::int32_t integer;
    double real;
    const char* text;
  } CASES[] = {
      {"12111", 12111, 12111, "12111"},
      {" -3.9 ", -3, -3.9, " -3.9 "},
      {"+5", 5, 5, "+5"},
      {"", 0, 0, ""},
      {12111.0, 12111, 12111, "12111"},
      {2.5, 2, 2.5, "2.5"},
      {3'000'000'000.0, std::numeric_limits<std::int32_t>::max(), 3e9, "3000000000"},
      {-1e300, std::numeric_limits<std::int32_t>::min(), -1e300, "-1e+300"},
      {"1e400", std::numeric_limits<std::int32_t>::max(), INFINITY, "1e400"},
      {"5e-324", 0, 5e-324, "5e-324"},
      {"1e-400", 0, 0, "1e-400"},
      {true, 1, 1, "true"},
      {nullptr, 0, 0, ""},
  };
  for (const auto& [value, integer, real, text] : CASES) {
    EXPECT_EQ(toInteger(value), integer) << value;
    EXPECT_EQ(toReal(value), real) << value;
    EXPECT_EQ(toText(value), text) << value;
  }
  // As a real number these give NaN, unlike the empty string above, which gives 0.
  for (const Json& none :
       {Json("3x"), Json("x"), Json("--1"), Json("+-1"), Json("Infinity"), Json::array({1})}) {
    EXPECT_EQ(toInteger(none), 0) << none;
    EXPECT_TRUE(std::isnan(toReal(none))) << none;
  }
  EXPECT_EQ(toUnsigned(Json("4000000000")), 4'000'000'000U);
  // A negative number stops at 0 and doesn't wrap round to a huge one.
  EXPECT_EQ(toUnsigned(Json(-1)), 0U);
}

TEST(ConvertTest, FieldsOutliveTheReplyTheyCameIn) {
  Fields info;
  {
    // The reply ends with this block while info is read after it, so info must not depend on the
    // reply's lifetime.
    const Fields reply(
        Json::parse(R"({"info": {"id": "7", "none": null}, "rows": [{"a": 1}, 2]})"));
    info = reply.object("info");
    // The bare 2 is no object and is left out of the list.
    EXPECT_EQ(reply.list("rows").size(), 1U);
    EXPECT_TRUE(reply.object("rows").empty());
    EXPECT_TRUE(reply.list("missing").empty());
  }
  EXPECT_EQ(info.integer("id"), 7);
  // A null counts as absent.
  EXPECT_FALSE(info.has("none"));
  EXPECT_EQ(info.text("missing"), "");
  EXPECT_FALSE(Fields().has("anything"));
}

}  // namespace
}  // namespace core
