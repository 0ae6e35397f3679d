/*
 * Plays the draw windows through a whole game whose test server answers by itself, except where a
 * test puts in a reply with answerNext. The tests press the buttons a player would press and
 * finish by comparing the game's figures with the server's. opening() and pressing() build steps
 * that take a Play, so the same step runs directly on a fixture or sits in the tables at the end,
 * which try each command for dead ends and slow lines.
 */
#include "actions/commands.h"
#include "model/jdata.h"
#include "support/dead_ends.h"
#include "support/slow_lines.h"

namespace {

using namespace std::chrono_literals;

constexpr const char *FAIR = "qvzhuanpanwin", *IMMORTAL = "qvnanhuawin";
constexpr const char *CAT = "qvzhuanpanzhaocaiwin", *CAT_SHOP = "qvzhuanpaizhaocaishopwin";

using DrawPlayedTest = PlayedFixture;

std::function<void(Play&)> opening(const char* window) {
  return [window](Play& play) { play.open(window); };
}

// Presses the button, says yes where it asks, and waits until a pointer has stopped.
std::function<void(Play&)> pressing(const char* window, const char* button, int nth = 0) {
  // Captures by copy, since the step is stored in tables and runs long after the arguments are
  // gone.
  return [=](Play& play) {
    play.tap(window, button, nth);
    if (play.shows("alert")) play.tapText("alert", "确定");
    play.pass(2100ms);
  };
}

TEST_F(DrawPlayedTest, TheVeteranSpinsAndDrawsOnceAndTenTimesAtTheDiscount) {
  enter();
  const struct {
    const char *icon, *window, *once, *tenTimes, *command;
    // Indexed by press: the first single is free, the second costs the full price, and the ten is
    // discounted, 7000 * 0.8 = 5600 on one page and 4700 * 0.9 = 4230 on the other.
    int prices[3];
  } PAGES[] = {{"activity_1005", FAIR, "btn_starone", "btn_starten", "hyzp_cj", {0, 700, 5600}},
               {"activity_1002", IMMORTAL, "chou_btn1", "chou_btn2", "slc", {0, 500, 4230}}};
  for (const auto& page : PAGES) {
    tap("mainwin", page.icon);
    EXPECT_NE(text(page.window).find(std::to_string(page.prices[2])), std::string::npos);
    for (int press = 0; press < 3; ++press) {
      pressing(page.window, press < 2 ? page.once : page.tenTimes)(*this);
      EXPECT_EQ(lastReply(page.command).integer("needmoney"), page.prices[press]);
    }
    // Draws ten more from the result window; the comparison with the server at the end covers what
    // this costs and brings.
    tap("qvnanhuagetwin", "chou_btn2");
    goHome();
  }
  tap("mainwin", "activity_1005");
  tap(FAIR, "btn_duihuan");
  EXPECT_TRUE(shows("wupinduihuanWin"));
  expectToAgreeWithTheServer();
}

TEST_F(DrawPlayedTest, TheVeteranTurnsTheCatAndPaysInItsShopWithCouponsPrestigeAndHonour) {
  enter();
  // The veteran may own coupons already, so later counts are relative to this one: 10 + 1 turns
  // add 11, and the two offers together take 35.
  const int coupons = me().getPackCount(21129);
  tap("mainwin", "activity_1022");
  pressing(CAT, "btn_starten")(*this);
  pressing(CAT, "btn_starone")(*this);
  EXPECT_EQ(text(CAT, "num_text"), "剩余次数:8");

  tap(CAT, "btn_duihuan");
  EXPECT_EQ(text(CAT_SHOP, "zhaocai_num_text"), "招财币:" + std::to_string(coupons + 11));
  for (const int gemAndSoul : {5, 6}) pressing(CAT_SHOP, "duihuan_btn", gemAndSoul)(*this);
  EXPECT_EQ(text(CAT_SHOP, "zhaocai_num_text"), "招财币:" + std::to_string(coupons + 11 - 35));

  const auto before = std::pair(info().sw, info().rongyu);
  scroll(CAT_SHOP, 2000);
  for (const char* name : {"领悟果", "功勋令"}) {
    // Rows are found by name, counting from 0 for each offer, so the test does not depend on where
    // the shop lists them. Both names have to be on the list for the search to end.
    int nth = 0;
    while (text(CAT_SHOP, "name_text", nth) != name) ++nth;
    pressing(CAT_SHOP, "duihuan_btn", nth)(*this);
  }
  EXPECT_EQ(std::pair(info().sw + 100, info().rongyu + 200), before);
  expectToAgreeWithTheServer();
}

TEST_F(DrawPlayedTest, ADiscountThatEndsWhileThePhoneSleepsIsNotOfferedAnyMore) {
  enter();
  // These are the full prices. They must be absent from the question at first and appear once the
  // discount is over.
  for (const auto& [window, tenTimes, price] :
       {std::tuple(FAIR, "btn_starten", "7000"), {IMMORTAL, "chou_btn2", "4700"}}) {
    open(window);
    tap(window, tenTimes);
    EXPECT_EQ(text("alert", "text").find(price), std::string::npos);
    // Both replies are set before the clock restarts, because the restart is what makes the game
    // ask again. The question stays open meanwhile and has to change its price in place.
    answerNext("s_hd_info", R"({"ret":0,"disi":"0,0,0,0,0,0"})");
    answerNext("s_war_guaji", R"({"ret":1})");
    model::JData::getInstance().ServerTimeStop();
    model::JData::getInstance().ServerTimeUpdate();
    settle();
    EXPECT_NE(text("alert", "text").find(price), std::string::npos);
    EXPECT_NE(text(window).find(price), std::string::npos);
    // Brings the discount back, without which the second window would fail its first check.
    enterAgain();
  }
}

TEST_F(DrawPlayedTest, NoPrizeIsLostOrDoubledWhenAWheelClosesBeforeItsReplyOrInMidTurn) {
  enter();
  for (int round = 0; round < 4; ++round) {  // so that the dice bring silver as well as items
    for (const auto& [window, command] : {std::pair(FAIR, "hyzp_cj"), {CAT, "z_luckyCat_trta"}}) {
      open(window);
      // Closes the wheel just before its reply is delivered, so that prize arrives with no pointer
      // to turn. The second spin below is answered normally and the window is closed while the
      // pointer moves.
      beforeReplyTo(command, [this, window] { leave(window); });
      tap(window, "btn_starone");
      open(window);
      tap(window, "btn_starone");
      tap(window, "image_15");
    }
  }
  // Proves that some silver was won; otherwise the rounds would say nothing about prizes that wait
  // for the pointer.
  EXPECT_NE(toasts().find("银币\t+"), std::string::npos);
  pass(3s);
  expectToAgreeWithTheServer();
}

// Rows with a reach step open the window first, so that send covers just the button. Commands that
// go out on opening have no reach. The name tells apart the two rows that share hyzp_cj.
const DeadEnd DRAW_COMMANDS[] = {
    {.command = "hyzp_open", .window = FAIR, .send = opening(FAIR)},
    {.command = "hyzp_cj",
     .name = "once",
     .window = FAIR,
     .reach = opening(FAIR),
     .send = pressing(FAIR, "btn_starone")},
    {.command = "hyzp_cj",
     .name = "ten",
     .window = FAIR,
     .reach = opening(FAIR),
     .send = pressing(FAIR, "btn_starten")},
    {.command = "getslc", .window = IMMORTAL, .send = opening(IMMORTAL)},
    {.command = "slc",
     .window = IMMORTAL,
     .reach = opening(IMMORTAL),
     .send = pressing(IMMORTAL, "chou_btn2")},
    {.command = "z_luckyCat_trtaopen", .window = CAT, .send = opening(CAT)},
    {.command = "z_luckyCat_trta",
     .window = CAT,
     .reach = opening(CAT),
     .send = pressing(CAT, "btn_starone")},
    {.command = "z_luckyCat_shOpen", .window = CAT_SHOP, .send = opening(CAT_SHOP)},
    {.command = "z_luckyCat_shExc",
     .window = CAT_SHOP,
     .reach = opening(CAT_SHOP),
     .send = pressing(CAT_SHOP, "duihuan_btn")},
};
NO_DEAD_END(draw, DRAW_COMMANDS);

SlowLine afterTheDiscount(const char* window, const char* tenTimes, const char* command) {
  return {.name = std::string("a discount that has ended ") + command,
          .reach = opening(window),
          .first =
              [](Play& play) {
                // The reply has to be queued before ui_hd_info asks for it, and settle lets it
                // land before the button is pressed.
                play.answerNext("s_hd_info", R"({"ret":0,"disi":"0,0,0,0,0,0"})");
                actions::ui_hd_info();
                play.settle();
              },
          .then = pressing(window, tenTimes),
          .mayNotSend = command};
}

// Just the buttons for ten are listed, as the single draws keep their price of 700 or 500 during a
// discount.
const SlowLine DRAWS_IN_A_HURRY[] = {
    afterTheDiscount(FAIR, "btn_starten", "hyzp_cj"),
    afterTheDiscount(IMMORTAL, "chou_btn2", "slc"),
};
NO_SURPRISE(draw, DRAWS_IN_A_HURRY);

}  // namespace
