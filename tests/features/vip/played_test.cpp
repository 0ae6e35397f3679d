/*
 * Plays the VIP windows by taps, as a player would, and compares the client's state with the
 * server's at the end of each story. The table at the end pairs each command with its window and
 * the step that sends it. bindANumber serves both a story and that table.
 */
#include "core/entry_events.h"
#include "support/dead_ends.h"

namespace {

using namespace std::chrono_literals;

using VipPlayedTest = PlayedFixture;

// The typed text has two letters in it, yet the command expected further down carries qq=123456:
// only the digits are sent.
void bindANumber(Play& play) {
  play.tap("qvviphuikuiwin", "input_text");
  play.type("12ab3456");
  play.tap("qvviphuikuiwin", "bangding_btn");
}

TEST_F(VipPlayedTest, ARechargeMovesTheBarAndTheVeteranBuysAPackAndChoosesABook) {
  enter();
  tap("bar", "btFight");
  open("qvkuaisuwar", std::string("kuaisu"));
  tap("qvkuaisuwar", "btn_vip");
  EXPECT_EQ(text("gameVip", "text_vip_exp"), "360/500");

  core::send(core::GAME_OTHER_START);  // back to the login
  pass(1s);
  // The bar counts the recharge one for one: 360 + 98 = 458 of 500.
  enter({.orders = {"recharge 98"}});
  open("gameVip");
  EXPECT_EQ(text("gameVip", "text_vip_exp"), "458/500");
  goHome();

  tap("mainwin", "activity_1004");
  EXPECT_EQ(text("qvvipgiftwin", "buy_btn", 0), "已购买");
  const double gold = info().money;
  tap("qvvipgiftwin", "buy_btn", 1);
  EXPECT_EQ(info().money, gold - 999);
  // The second tap replaces the first choice, so the last toast must name the second book.
  tapText("qvvipgiftwin", "连环秘本");
  tapText("qvvipgiftwin", "空城秘本");
  tap("qvvipgiftwin", "chongzhi_btn");
  EXPECT_TRUE(toasts().ends_with("获得空城秘本1|"));

  // Leaving and coming back proves that both states were kept and not merely drawn at the tap.
  goHome();
  tap("mainwin", "activity_1004");
  EXPECT_EQ(text("qvvipgiftwin", "buy_btn", 1) + text("qvvipgiftwin", "chongzhi_btn"),
            "已购买已领取");
  expectToAgreeWithTheServer();
}

TEST_F(VipPlayedTest, TheDailyGiftAndTheContactGiftArePaidOnce) {
  enter();
  open("qvvipdaywin");
  tap("qvvipdaywin", "lingqu_btn");
  EXPECT_EQ(text("qvvipdaywin", "lingqu_btn"), "已领取");
  goHome();

  open("qvviphuikuiwin");
  // Drops the z_vip_fwOpen that opening the window sends, so that the next check sees the bind
  // alone.
  commands();
  bindANumber(*this);
  EXPECT_EQ(commands(), "z_vip_fwQq&qq=123456 ");
  open("qvviphuikuiwin");
  bindANumber(*this);
  EXPECT_TRUE(toasts().ends_with("已经绑定过了|"));
  expectToAgreeWithTheServer();
}

const DeadEnd VIP_COMMANDS[] = {
    {.command = "vip_lb_open",
     .window = "qvvipgiftwin",
     .send = [](Play& play) { play.open("qvvipgiftwin"); }},
    {.command = "vip_lb",
     .window = "qvvipgiftwin",
     .reach = [](Play& play) { play.open("qvvipgiftwin"); },
     .send = [](Play& play) { play.tap("qvvipgiftwin", "buy_btn", 1); },
     .once = true},
    {.command = "s_get_vipdgf",
     .window = "qvvipdaywin",
     .reach = [](Play& play) { play.open("qvvipdaywin"); },
     .send = [](Play& play) { play.tap("qvvipdaywin", "lingqu_btn"); },
     .once = true},
    {.command = "z_vip_fwOpen",
     .window = "qvviphuikuiwin",
     .send = [](Play& play) { play.open("qvviphuikuiwin"); }},
    {.command = "z_vip_fwQq",
     .window = "qvviphuikuiwin",
     .reach = [](Play& play) { play.open("qvviphuikuiwin"); },
     .send = bindANumber,
     .once = true},
};
NO_DEAD_END(vip, VIP_COMMANDS);

}  // namespace
