/*
 * Checks the player's own record: the counters that are added to, taken from or set by name, the
 * titles, the discounts and activities, and the talent points. The counter test runs one table of
 * cases over the same info object, and the toasts collected by the fixture show what the player is
 * told, which can differ from what happens to the counter.
 */
#include "support/player_fixture.h"

namespace model {
namespace {

struct UserInfoTest : PlayerFixture {};

TEST_F(UserInfoTest, EachCounterHasItsOwnOperations) {
  constexpr std::int32_t MOST = std::numeric_limits<std::int32_t>::max();
  struct Case {
    std::string operation, kind;
    // A case fills one of the two member pointers, as some counters are doubles and others 32-bit
    // integers; the null one tells the loop to skip it.
    double UserInfo::*real = nullptr;
    std::int32_t UserInfo::*whole = nullptr;
    std::int32_t before;
    double amount, after;
    // Left empty, it means that no toast may appear.
    std::string toast{};
  };
  // Adding drops fractions, takes NaN as 0 and stops at the largest integer. Taking stops coin at
  // 0 but lets gold fall to -5, and taking exp changes nothing although the toast says so. Names
  // are case-sensitive: expMax can be added to, expmax can be set.
  const Case cases[] = {
      {"add", "coin", &UserInfo::coin, {}, 300, 500, 800, "2 银币\t+500"},
      {"add", "coin", &UserInfo::coin, {}, 300, 0, 300, "2 银币\t+0"},
      {"add", "coin", &UserInfo::coin, {}, 300, 3e9 + 0.5, 3e9 + 300, "2 银币\t+3000000000"},
      {"add", "coin", &UserInfo::coin, {}, 300, std::nan(""), 300, "2 银币\t+0"},
      {"add", "expMax", &UserInfo::expMax, {}, 1, 2, 3, "2 \t+2"},
      {"add", "expmax", &UserInfo::expMax, {}, 1, 2, 1, "2 \t+2"},
      {"add", "sw", {}, &UserInfo::sw, 5, MOST, MOST, "2 声望\t+2147483647"},
      {"take", "coin", &UserInfo::coin, {}, 300, 500, 0, "1 银币\t-500"},
      {"take", "coin", &UserInfo::coin, {}, 300, 0, 300},
      {"take", "gold", {}, &UserInfo::gold, 5, 10, -5, "1 \t-10"},
      {"take", "exp", &UserInfo::exp, {}, 5, 3, 5, "1 经验\t-3"},
      {"take", "pespect", {}, &UserInfo::pespect, 5, 3, 2, "1 威望\t-3"},
      {"set", "pespect", {}, &UserInfo::pespect, 5, 3, 5},
      {"set", "expMax", &UserInfo::expMax, {}, 5, 3, 5},
      {"set", "expmax", &UserInfo::expMax, {}, 5, 3, 3},
      {"set", "warmax", {}, &UserInfo::warmax, 5, 3, 3},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.operation + " " + each.kind);
    toasts.clear();
    // The record carries over from case to case, so the starting value is written first.
    if (each.real) info.*each.real = each.before;
    if (each.whole) info.*each.whole = each.before;
    if (each.operation == "add") info.countAdd(each.kind, each.amount);
    if (each.operation == "take") info.countDecrease(each.kind, each.amount);
    if (each.operation == "set") info.countSet(each.kind, each.amount);
    EXPECT_EQ(each.real ? info.*each.real : info.*each.whole, each.after);
    EXPECT_EQ(toasts, each.toast.empty() ? std::vector<std::string>{} : std::vector{each.toast});
  }
  toasts.clear();
  // The false argument keeps the addition silent; setting a level to NaN leaves it at 0.
  info.countAdd("money", 5, false);
  info.countSet("level", std::nan(""));
  EXPECT_EQ(toasts.size(), 0U);
  EXPECT_EQ(info.level, 0);
}

TEST_F(UserInfoTest, TitlesStandInBracketsWithoutGaps) {
  EXPECT_EQ(info.getChenghaoEx(), "");
  info.chenghao2 = "白银贵族";
  info.chenghao4 = "万人敌";
  EXPECT_EQ(info.getChenghao(), "[白银贵族][万人敌]");
  EXPECT_EQ(info.getChenghaoEx(), "[白银贵族]\n[万人敌]");
}

TEST_F(UserInfoTest, ActivitiesAndDiscountsAreFoundOrNot) {
  EXPECT_EQ(info.getzhekou("xilian"), 0);
  info.hd_info_zhekou = {"0.8", "0", "0", "0.5"};
  EXPECT_EQ(info.getzhekou("nanhua"), 0.8);
  EXPECT_EQ(info.getzhekou("zhuanzhuan"), 0.5);
  // NaN equals nothing, itself included, so isnan() is needed here.
  EXPECT_TRUE(std::isnan(info.getzhekou("xilian")));
  EXPECT_EQ(info.getzhekou(), 0);

  info.hd_info_kf_list.push_back(std::make_shared<QVHdlistData>(QVHdlistData{.numberID = 1002}));
  EXPECT_EQ(info.getHdKFData(1002), info.hd_info_kf_list[0]);
  EXPECT_EQ(info.getHdData(1002), nullptr);
}

TEST_F(UserInfoTest, FiftyTalentPointsAddOneToTheirAptitude) {
  // The text holds pairs of talent and points: 120 points give 120 / 50 = 2, 49 give 0, and
  // neither x nor an absent fourth talent adds anything.
  info.xflis("1,120,2,49,3,x");
  EXPECT_EQ(info.xflis(), "1,120,2,49,3,x");
  EXPECT_EQ(info.xfgetjiyuan, 2);
  EXPECT_EQ(info.xfgetqiyun, 0);
  EXPECT_EQ(info.xfgetwuxing, 0);
  EXPECT_EQ(info.xfgethengxin, 0);
}

}  // namespace
}  // namespace model
