/*
 * Drives the four VIP dialogs without a server. A test sets fields of info, opens a window, taps,
 * hands in the reply through answer() and compares texts, commands and toasts. Reading commands or
 * toasts also empties them, so each check covers what came since the last one.
 */
#include "features/vip/commands.h"
#include "support/dialog_fixture.h"

namespace {

using namespace std::chrono_literals;

struct VipWindowsTest : DialogFixture {
  VipWindowsTest() : DialogFixture({"gameVip", "qvvipdaywin", "qvvipgiftwin", "qvviphuikuiwin"}) {}
};

TEST_F(VipWindowsTest, TheProgressIsShownInYuanAndTheBrowserStaysWithinTheLevels) {
  // The page shows vipexp divided by 200: 250 reads 1.25, and 6 - 1.25 leaves 4.75 to pay. With 45
  // of 30 the rest stops at 0.00. The browser starts at the next level, so from VIP 1 an arrow
  // leads to 1 or 3, while at either end it stays where it is.
  const struct {
    int vip;
    double vipexp;
    const char* arrow;
    std::string shown;
  } CASES[] = {{0, 250, "btn_lift", "1.25/6 再充值4.75元即可升级，最高VIP20 VIP1 "},
               {1, 2500, "btn_lift", "12.5/30 再充值17.50元即可升级，最高VIP20 VIP1 "},
               {1, 9000, "btn_right", "45/30 再充值0.00元即可升级，最高VIP20 VIP3 "},
               {20, 0, "btn_right", "-/- 已达最高VIP等级 VIP20 "}};
  for (const auto& each : CASES) {
    info.vip = each.vip;
    info.vipexp = each.vipexp;
    core::openWindow("gameVip");
    tapOn(each.arrow);
    EXPECT_EQ(texts({"text_vip_exp", "text_left", "text_vnum2"}), each.shown);
  }
}

TEST_F(VipWindowsTest, ALevelBeyondTheTableGrantsWhatItsLastOneGrants) {
  const auto grants = [this](std::int32_t vip) {
    info.vip = vip;
    // Both windows are opened because the three texts are spread over them.
    for (const char* window : {"gameVip", "qvvipdaywin"}) core::openWindow(window);
    return texts({"text_infoself", "text_curInfo", "text_nextInfo"});
  };
  EXPECT_EQ(grants(21), grants(20));
  // Without this check the one before would also pass if the texts did not depend on the level at
  // all.
  EXPECT_NE(grants(21), grants(19));
}

TEST_F(VipWindowsTest, ThePrivilegesFadeInOneAfterTheOther) {
  core::openWindow("gameVip");
  pass(500ms);
  const auto alpha = [this](const char* id) { return named(stage, id).alpha(); };
  EXPECT_EQ(
      std::tuple(alpha("text_infooter_1"), alpha("text_infooter_2"), alpha("text_infooter_3")),
      std::tuple(1, 0.5, 0));
  pass(2s);
  EXPECT_EQ(alpha("text_infooter_5"), 1);
  // Turning to another level starts the fading again from the first line.
  tapOn("btn_right");
  EXPECT_EQ(alpha("text_infooter_1"), 0);
}

TEST_F(VipWindowsTest, TheDailyGiftFollowsTheLevelAndItsClaimOutlastsTheWindow) {
  info.vip = 3;
  core::openWindow("qvvipdaywin");
  EXPECT_EQ(texts({"text_curLev", "text_curInfo"}), "（VIP3专享） 银币*6w、陨铁*30、首领挑战卷*1 ");
  info.vip = 20;
  // The window is already open, so the new level shows only once this event has made it refresh.
  // Level 20 has no next one, hence the dashes.
  core::send(core::HEADCOUNT_CHANGED);
  EXPECT_EQ(texts({"text_nextLev", "text_nextInfo"}), "- - - - ");

  tapOn("lingqu_btn");
  // The second tap comes before the reply and must not send the command again.
  tapOn("lingqu_btn");
  EXPECT_EQ(commands(), "s_get_vipdgf ");
  // The reply arrives after the window has gone, and its items and the claim must be booked all
  // the same.
  tapOn("close_btn");
  answer(R"({"ret":0,"items":"21107,30","money":0,"coin":0,"rongy":4})");
  EXPECT_EQ(toasts(), "8 获得陨铁x30|2 银币\t+0|2 荣誉\t+4|");
  EXPECT_EQ(info.vipdgf, 1);
}

TEST_F(VipWindowsTest, APackIsBoughtAtTheTapAndGivenBackAtARefusal) {
  core::openWindow("qvvipgiftwin");
  answer(R"({"ret":0,"getitems":"12,0"})");
  tapOn("buy_btn");
  info.vip = 4;
  // One short of the price of 99, so this tap passes the check of the level and fails at the gold.
  info.money = 98;
  tapOn("buy_btn");
  tapOn("chongzhi_btn");
  EXPECT_EQ(commands() + toasts(), "8 VIP等级不足|8 金币不足|8 请先选择秘籍|");

  const auto label = [this] { return named<ui::BrelNewButton>(stage, "buy_btn").text(); };
  info.money = 99;
  tapOn("buy_btn");
  // The label changes with the tap, before the reply; the refusal below has to bring the old one
  // back.
  EXPECT_EQ(commands() + label(), "vip_lb&t=4 " + core::Language::getstr("qv_ac_524"));
  answer(R"({"ret":2})");
  EXPECT_EQ(toasts() + label(), "8 VIP等级或金币不足|购买");
}

TEST_F(VipWindowsTest, ABindReplyCreditsItsItemsWhateverItsCodeAndSomeCodesCloseThePage) {
  const struct {
    int ret;
    bool closes;
    int bound;
  } CASES[] = {{7, false, 0}, {4008, true, 0}, {2018, true, 0}, {0, true, 1}};
  for (int held = 0; const auto& each : CASES) {
    core::openWindow("qvviphuikuiwin");
    // Opening may send a query. It is answered first, so that the reply further down belongs to
    // the bind.
    if (!commands().empty()) answer(R"({"ret":1})");
    tapOn("bangding_btn");
    EXPECT_EQ(commands(), "") << "no number has been typed";

    vip::ui_viphuikui_qq("123");
    answer(R"({"items":"21104,1","ret":)" + std::to_string(each.ret) + "}");
    // Each round credits one more item 21104, so held runs from 1 to 4, while getVipFw is set by
    // code 0 alone.
    EXPECT_EQ(std::tuple(!dialog("qvviphuikuiwin"), info.getVipFw, me.getPackCount(21104)),
              std::tuple(each.closes, each.bound, ++held));
  }
}

}  // namespace
