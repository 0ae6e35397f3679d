/*
 * Checks how resetAbt spreads the comma lists of a reply over the player's fields, and which
 * toasts and events follow. The fixture's `toasts` and `sent` gather these over several calls, so
 * a test has to clear them in between.
 */
#include "support/player_fixture.h"

namespace model {
namespace {

struct AttributeListsTest : PlayerFixture {
  // 25 entries: 0 to 23, and then the fighting power.
  static core::Fields power(const std::string& value) {
    std::string list;
    for (int n = 0; n < 24; ++n) list += std::to_string(n) + ",";
    return reply(R"({"abt": ")" + list + value + R"("})");
  }
};

TEST_F(AttributeListsTest, AChangeOfPowerIsShown) {
  struct Case {
    std::string power;
    bool quiet;
    std::vector<std::string> toasts;
  };
  for (const Case& each :
       {Case{"1200", false, {"2 战力 +200"}}, Case{"800", false, {"1 战力 -200"}},
        Case{"1000", false, {}}, Case{"1200", true, {}}, Case{"", false, {"1 战力 -1000"}},
        Case{"x", false, {}}}) {
    SCOPED_TRACE(each.power);
    toasts.clear();
    // The toast tells the difference from this old value: 1200 gives +200, while an empty entry
    // counts as 0 and gives -1000.
    info.zhanli = 1000;
    me.resetAbt(power(each.power), each.quiet);
    EXPECT_EQ(toasts, each.toasts);
    EXPECT_EQ(info.zhanli, core::toInteger(each.power));
  }
  // Each entry equals its own position, so a value here proves which place it was read from.
  EXPECT_EQ(info.guanzhi_exp, 0);
  EXPECT_EQ(info.guanzhi_attr, "1");
  EXPECT_EQ(info.renxing_attr, 12);
  EXPECT_EQ(info.fangyu_moulve_attr, 23);
}

TEST_F(AttributeListsTest, ListsMayBeShortOrLongOrHoldFractions) {
  me.resetAbt(reply(
      R"({"sqabt": "12.5", "xyabt": "12.5,7", "ajabt": ",1,2,3,4,5,6,7,8,9,0,1,2,3,4,5.5,6"})"));
  // `sqabt` is cut to whole numbers and a missing entry is 0, while in `xyabt` fractions stay and
  // a missing entry is NaN.
  EXPECT_EQ(info.wuli_gongji_add_per, 12);
  EXPECT_EQ(info.gongji_add_per, 0);
  EXPECT_EQ(info.xy_shipo, 12.5);
  EXPECT_EQ(info.xy_zhenjing, 7);
  EXPECT_TRUE(std::isnan(info.xy_gongji_bingfa));
  EXPECT_EQ(info.aj_bubing_add, 0);
  EXPECT_EQ(info.aj_du_dec, 5.5);
  EXPECT_EQ(info.zhanli, 0);
}

TEST_F(AttributeListsTest, TheIdleFightHearsOfItFromLevelFive) {
  const auto all = reply(R"({"abt": "1", "sqabt": "1", "xyabt": "1", "ajabt": "1"})");
  MyGameData other;
  // The level that counts is that of the fixture's `info`, not that of the object called, so 50
  // here changes nothing.
  other.info.level = 50;
  info.level = 4;
  other.resetAbt(all);
  EXPECT_EQ(sent, std::vector<std::string>{"UpdateMeAttribute"});
  sent.clear();
  other.info.level = 0;
  info.level = 5;
  other.resetAbt(all);
  EXPECT_EQ(sent, (std::vector<std::string>{"GetNewWarEffctData", "GetNewWarEffctData",
                                            "GetNewWarEffctData", "GetNewWarEffctData",
                                            "UpdateMeAttribute"}));
  sent.clear();
  other.resetAbt({});
  EXPECT_EQ(sent, std::vector<std::string>{"UpdateMeAttribute"});
}

}  // namespace
}  // namespace model
