/*
 * Plays recharges against the server and follows them through the pages that report them. A
 * recharge is given as an order to the next entry, so each test goes back to the login and enters
 * again before it reads new figures. standing() gathers three pages into one line that can be
 * compared before and after. The list at the end hands the commands of these pages to the shared
 * dead-end check.
 */
#include "core/entry_events.h"
#include "support/dead_ends.h"

namespace {

struct PaybackPlayedTest : PlayedFixture {
  // What the pages behind the home page's icons say of his recharges.
  std::string standing() {
    tap("mainwin", "activity_1008");
    std::string all = text("qvhdhuikuiwin", "money_text") + " yuan, ";
    goHome();
    tap("mainwin", "activity_1013");
    // The day count is read back from the bar: 747 is the full width for 7 days, so a fill of
    // about 213.4 rounds to 2.
    all +=
        std::to_string(std::lround(part("qvhd7daywinnew", "fill").width() * 7 / 747)) + " days, ";
    goHome();
    tap("mainwin", "activity_1019");
    scroll("rankingpaywin", 2600);
    EXPECT_NE(text("rankingpaywin", "container").find(info().myName), std::string::npos);
    goHome();
    // The place comes from the server's reply: it is the text before the first bar in the line
    // that holds his name.
    for (const std::string line : lastReply("z_hd_payRank").json("info"))
      if (line.find(info().myName) != std::string::npos)
        all += "place " + line.substr(0, line.find('|'));
    return all;
  }
};

TEST_F(PaybackPlayedTest, ARechargeMovesEveryPageAndItsRebateIsClaimedOnce) {
  enter();
  EXPECT_EQ(standing(), "360 yuan, 2 days, place 19");
  const double gold = info().money;

  core::send(core::GAME_OTHER_START);  // back to the login
  pass(std::chrono::seconds{1});
  enter({.orders = {"recharge 98"}});
  EXPECT_EQ(standing(), "458 yuan, 3 days, place 17");
  EXPECT_EQ(info().payindex, "2,7,4");

  tap("mainwin", "activity_1021");
  scroll("qvshouchongfanli2beiwin", 700);
  tap("qvshouchongfanli2beiwin", "claim_btn");
  // Gold was noted before the recharge, so the growth of 39200 covers the recharge and the claim
  // together.
  EXPECT_EQ(info().money, gold + 2 * 19600);
  EXPECT_EQ(text("qvshouchongfanli2beiwin", "claim_btn"), "已领取");
  expectToAgreeWithTheServer();
}

TEST_F(PaybackPlayedTest, AFirstRechargeRaisesTheVipLevelAndEndsTheFirstGiftsOffer) {
  enter({.player = "newcomer"});
  tap("mainwin", "btn_huodong");
  EXPECT_TRUE(shows("qvshouchongwin"));

  core::send(core::GAME_OTHER_START);
  pass(std::chrono::seconds{1});
  enter({.player = "newcomer", .orders = {"recharge 30 newcomer"}});
  EXPECT_EQ(info().vip, 2);
  EXPECT_FALSE(shows("mainwin", "btn_huodong"));
  // The home page has lost its icon by now, so the window has to be opened directly.
  open("qvshouchongwin");
  EXPECT_EQ(text("qvshouchongwin", "tishi_text"), "已充值，请到邮件领取礼包");
}

DeadEnd opened(const char* command, const char* window) {
  return {
      .command = command, .window = window, .send = [window](Play& play) { play.open(window); }};
}

const DeadEnd PAYBACK_COMMANDS[] = {
    opened("s_hd_cum", "qvhdhuikuiwin"),
    opened("wekt_osa_cum", "qvhdhuikuikfwin"),
    opened("s_hd_sevpay_open", "qvhd7daywinnew"),
    opened("wekt_osa_sevpay", "qvhd7daywinnewkf"),
    opened("z_hd_payRank", "rankingpaywin"),
    {.command = "z_action_payGetItem",
     .window = "qvshouchongfanli2beiwin",
     .reach = [](Play& play) { play.tap("mainwin", "activity_1021"); },
     .send = [](Play& play) { play.tap("qvshouchongfanli2beiwin", "claim_btn"); },
     .once = true},
};
NO_DEAD_END(payback, PAYBACK_COMMANDS);

}  // namespace
