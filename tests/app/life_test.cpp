// The first days of a new role. He does everything by taps, and follows every guide that he is
// shown; nothing but time comes to him by an order.

#include "features/battle/taps.h"
#include "features/cultivation/taps.h"
#include "features/equipment/taps.h"
#include "features/generals/taps.h"
#include "model/stages.h"
#include "support/played_fixture.h"
#include "ui/widgets/button.h"

namespace {

using namespace std::chrono_literals;
using battle_taps::watchTheFight;

constexpr const char *BATTLE = "qvwarwindow", *GEAR = "qvzhuangbeiwin", *SMITHY = "qvronglianwin";

struct LifeTest : PlayedFixture {
  static constexpr int LIAO_HUA = 11011;  // the first general whose souls a new role wins

  void begin() { enter({.player = "newcomer", .idleFight = true, .firstGuide = true}); }

  // He leaves the game for the night, and finds everything as he left it.
  void sleep() {
    goHome();
    followTheGuides();
    expectToAgreeWithTheServer();
    const std::string before = standing();
    enterAgain({.player = "newcomer", .idleFight = true, .firstGuide = true});
    expectToAgreeWithTheServer();
    EXPECT_EQ(standing(), before);
    enterAgain(
        {.player = "newcomer", .orders = {"later 86400"}, .idleFight = true, .firstGuide = true});
  }

  // What the comparison with the game data leaves out.
  std::string standing() {
    goHome();
    tap("bar", "btFriend");
    std::string friends = text("friendQV", "container");
    goHome();
    return friends;
  }

  // The bar guides him only if he came home by its own button.
  void comeHome() {
    goHome();
    tap("bar", "btMain");
  }

  // Taps wherever an arrow points, for as long as one does.
  void followTheGuides() {
    for (const char* view : {"bar", BATTLE})
      for (int steps = 0; shows(view, "guide"); ++steps) {
        ASSERT_LT(steps, 5) << "a guide of " << view << " doesn't end";
        tap(view, "glow");
      }
  }

  void waitForLevel(int level) {
    until([&] { return info().level >= level; }, 1h);
    pass(5s);  // in which the game celebrates it
  }

  // From one boss to the next, as soon as his level allows it.
  void beatTheBossesTo(int stage) {
    tap("bar", "btFight");
    while (info().fubenid <= stage) {
      if (info().curfbid < info().fubenid) {
        const int next = static_cast<int>(info().curfbid) + 1;
        waitForLevel(model::FubenLib::getInstance().getStageById(next)->level);
        tap(BATTLE, "btn_nextfb");
      }
      const double beaten = info().fubenid;
      tap(BATTLE, "btn_tiaozhan");
      watchTheFight(*this);
      pass(5s);
      ASSERT_GT(info().fubenid, beaten)
          << "the boss of stage " << info().curfbid << " is too strong";
      if (shows("qvstagetishiwin")) tap("qvstagetishiwin", "btn_ok");
    }
  }

  void wearWhatIsBetter() {
    goHome();
    tap("bar", "btWujiang");
    const double power = info().zhanli;
    for (int button = 1; button <= 10; ++button) {
      const std::string slot = "icon_" + std::to_string(button);
      if (text(GEAR, slot).find("新") == std::string::npos) continue;
      tap(GEAR, slot);
      if (shows("qvzbwearwin")) {
        equipment_taps::takeTheFirstPiece(*this);
      } else {
        tap("qvzbwearwinhas", "btn_tihuan");
        if (shows("alert")) tapText("alert", "移入宝石");
      }
      EXPECT_EQ(text(GEAR, slot).find("新"), std::string::npos) << slot;
    }
    EXPECT_GT(info().zhanli, power);
  }

  void recruitAndDeploy(int general) {
    goHome();
    const double power = info().zhanli;
    generals_taps::openRoster(*this);
    tap("alert", "ok_btn");
    generals_taps::recruitByTaps(*this, general);
    close(generals_taps::EXCHANGE);
    tap(GEAR, "wujiang_btn");
    generals_taps::deployFirst(*this);
    EXPECT_GT(info().zhanli, power);
  }

  // The guide has brought him to the page, where a hand shows how.
  void placeTheFirstTactic() {
    using namespace cultivation_taps;
    ASSERT_TRUE(shows(PAGE, "hand"));
    until([this] { return !shows(PAGE, "hand"); });
    dropTile(*this, "tactic_1", "slot_1");
    EXPECT_EQ(text(PAGE, "tactic_1"), text(PAGE, "caption_1") + "LV.1");
  }

  void claimTheTasks() {
    goHome();
    tap("bar", "btTask");
    for (const char* tab : {"tab0", "tab1", "tab2"}) {
      tap("Task", tab);
      while (shows("Task", "claim_btn")) tap("Task", "claim_btn");
    }
  }

  void takeTheGifts() {
    goHome();
    tap("mainwin", "btn_qiandao");
    tap("qiandaowin", "qiandao_btn");
    if (shows("alert")) tapText("alert", "继续签到");
    EXPECT_EQ(info().daysign, 1);
    goHome();
    tap("mainwin", "btn_chengzhang");
    while (shows("qvchengzhangwin", "lingqu_btn")) tap("qvchengzhangwin", "lingqu_btn");
    goHome();
    tap("bar", "btYoujia");
    if (shows("youxiang", "lingqubtu")) tap("youxiang", "lingqubtu");
  }

  void makeFriends() {
    goHome();
    tap("bar", "btFriend");
    tap("friendQV", "btn_shenqing");
    tap("friendshenqing", "btn_accept");
    tap("friendshenqing", "close_btn");
    tap("friendQV", "btn_tuijian");
    for (int stranger = 0; stranger < 2; ++stranger) tap("friendtuijian", "btn_add");
    comeHome();
    tap("bar", "btFriend");
    EXPECT_EQ(text("friendQV", "num_text"), "3/5");
  }

  void smeltAsTheHandShows() {
    goHome();
    tap("mainwin", "btn_7");
    for (const char* button : {"btn_9", "btn_8"}) {
      EXPECT_TRUE(shows(SMITHY, "hand"));
      tap(SMITHY, button);
    }
    EXPECT_GT(info().ronglian, 0);
  }
};

TEST_F(LifeTest, ANewRoleIsLedThroughHisFirstDayAndWakesStronger) {
  begin();
  followTheGuides();
  beatTheBossesTo(2);
  recruitAndDeploy(LIAO_HUA);
  wearWhatIsBetter();
  makeFriends();
  comeHome();
  waitForLevel(5);
  followTheGuides();
  placeTheFirstTactic();
  takeTheGifts();
  claimTheTasks();

  const double level = info().level;
  sleep();
  EXPECT_GT(info().level, level);
  smeltAsTheHandShows();
}

}  // namespace
