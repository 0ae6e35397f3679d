/*
 * Plays the bag from login on: items are used, sold, exchanged and taken apart through the
 * windows, and afterwards the player's data is compared with the server's. Items are found and
 * tapped by the shared helpers, which take the item and the buttons of the alerts to press. The
 * tables at the end reuse these helpers to check each command of the bag, and one pair of quick
 * taps.
 */
#include "support/dead_ends.h"
#include "support/slow_lines.h"
#include "taps.h"

namespace {

using namespace bag_taps;
using namespace std::chrono_literals;

struct BagPlayedTest : PlayedFixture {
  // Looks the count up at each call, so it can be compared before and after a tap.
  static int held(int item) { return me().getPackCount(item); }
};

TEST_F(BagPlayedTest, TheVeteranUsesSellsAndTakesApartWhileTheIdleFightPays) {
  enter({.idleFight = true});
  toTheItems(*this);
  // The rows build on each other and must stay in this order. For 41001 one piece is used and 2
  // are left, so there were 3; the next row then uses these up. With -1 the item leads elsewhere
  // or is declined, and the stack has to stay whole.
  const struct {
    int item;
    std::string_view buttons;
    int left;  // -1: as many as before
  } CASES[] = {{41001, "L", 2},  {41001, "R", 0},  {80014, "R", 0},   {40008, "L", 1},
               {40008, "R", 0},  {40051, "R", 0},  {42003, "L", 2},   {42003, "R", 0},
               {42001, "R", -1}, {42001, "LL", 3}, {42001, "LR", 0},  {42002, "R", -1},
               {42002, "LR", 0}, {26015, "LR", 0}, {30101, "LR", 0},  {30902, "LL", -1},
               {30902, "LR", 1}, {30103, "LR", 0}, {21108, "R", -1},  {21129, "R", -1},
               {50003, "R", -1}, {405, "R", -1},   {60094, "LR", -1}, {60094, "LL", 1}};
  const double experience = info().exp;
  for (const auto& each : CASES) {
    // Read before the item is used, for the rows that expect no change.
    const int before = held(each.item);
    useItem(*this, each.item, each.buttons);
    EXPECT_EQ(held(each.item), each.left < 0 ? before : each.left) << each.item;
    pass(4s);
  }
  // The fight went on paying while the bag was in use.
  EXPECT_GT(info().exp, experience);
  expectToAgreeWithTheServer();
}

TEST_F(BagPlayedTest, OtherItemsLeadToTheWindowsThatNeedThem) {
  enter();
  const struct {
    int item;
    std::string_view buttons, window;
  } CASES[] = {{20001, "", "danyaoAlert"},
               {20016, "", "qvbaoshileveupwin"},
               {21106, "", "zhbeilonghun"},
               {21104, "", "canzhangAlert"},
               {20211, "", "qvbingfaleanwin"},
               {21100, "L", "qvdianhuahecheng"},
               {51001, "R", "wujiangwupinduihuanWin"},
               {26015, "R", "qvkuangwin"}};
  for (const auto& each : CASES) {
    // Goes home for each item, so that a window left by the one before cannot pass for the one
    // expected.
    goHome();
    opening(each.item, each.buttons)(*this);
    EXPECT_TRUE(shows(each.window)) << each.window;
  }
}

TEST_F(BagPlayedTest, TheGearTabLeadsToTheCardTheSaleAndTheSmithy) {
  enter();
  const std::pair<const char*, const char*> WAYS[] = {{"item_11054", "qvzbinfowin"},
                                                      {"maichu_btn", "qvsallequipwin"},
                                                      {"ronglian_btn", "qvronglianwin"}};
  // All three ways start from the first tab of the bag, without choosing another.
  for (const auto& [button, window] : WAYS) {
    goHome();
    tap("bar", "btPackn");
    tap("pack", button);
    EXPECT_TRUE(shows(window)) << window;
  }
}

TEST_F(BagPlayedTest, HeOpensChestsUntilTheKeysRunOutAndExchangesOnEachPage) {
  enter();
  opening(21123)(*this);
  // Stops after five chests at the latest, even if keys were left; the check of the caption after
  // it then fails instead of the loop running on.
  for (int chest = 0; chest < 5 && held(21125) > 0; ++chest) tap("baoxiangAlert", "btn_dakai");
  EXPECT_EQ(text("baoxiangAlert", "yaoshinum"), "现有：0");
  toasts();
  tap("baoxiangAlert", "btn_dakai");
  EXPECT_EQ(toasts(), "没有银钥匙了|");
  tap("baoxiangAlert", "close_btn");

  useItem(*this, 21116, "R");
  // These are the first goods of the three pages. His materials are enough for one of each, so the
  // second try on a page must be refused.
  for (const int first : {20225, 20011, 30102}) {
    const int before = held(first);
    tap("wupinduihuanWin", "btn_duihuan");
    tap("alert", "ok_btn");
    EXPECT_EQ(held(first), before + 1);
    toasts();
    tap("wupinduihuanWin", "btn_duihuan");
    EXPECT_EQ(toasts(), "材料不足|");
    // Turns to the next page, where the loop expects the next good.
    tap("wupinduihuanWin", "btn_right");
  }
  expectToAgreeWithTheServer();
}

TEST_F(BagPlayedTest, ANewRoleFillsHisBagIsRefusedAtTheMarketAndExpandsIt) {
  enter({.player = "newcomer"});
  tap("bar", "btFight");  // as his guide asks
  // Lets up to three hours of play pass until the fights have brought 50 pieces of gear, the size
  // of a new role's bag.
  until([] { return me().packlib_new.getPackEquipNum() >= 50; }, 3h);
  goHome();
  EXPECT_EQ(text("bar", "btPackn"), "满");
  tap("mainwin", "btn_1");
  // Drops earlier toasts, so that the refusal found below belongs to this purchase.
  toasts();
  tap("qvsellmainwin", "btn_buy");
  EXPECT_NE(toasts().find("行囊已满，请先腾出空位"), std::string::npos);

  tap("bar", "btPackn");
  EXPECT_EQ(text("pack", "item_num_text"), "50/50");
  tap("pack", "kuozhan_btn");
  tap("qvpackalertwin", "queding_btn");
  // One expansion adds ten places, from 50 to 60. Just the end is compared, so the number of
  // pieces held does not matter here. The mark for a full bag goes away with it.
  EXPECT_TRUE(text("pack", "item_num_text").ends_with("/60"));
  EXPECT_EQ(text("bar", "btPackn"), "");
  expectToAgreeWithTheServer();
}

// The function keeps a view of the buttons and not a copy, so the text has to outlive it, as the
// literals in the tables do.
auto tapping(int item, std::string_view buttons) {
  return [=](Play& play) { useItem(play, item, buttons); };
}

// Each entry reaches the window that sends the command and then presses the buttons that make it
// do so; for most of them that is an item with the answers to its alerts.
const DeadEnd BAG_COMMANDS[] = {
    {.command = "use_item", .window = "pack", .reach = toTheItems, .send = tapping(40008, "L")},
    {.command = "getfeitem", .window = "pack", .reach = toTheItems, .send = tapping(41001, "L")},
    {.command = "wekt_item_exc",
     .window = "pack",
     .reach = toTheItems,
     .send = tapping(42003, "L")},
    {.command = "s_fenjie", .window = "pack", .reach = toTheItems, .send = tapping(30902, "LR")},
    {.command = "s_item_sell",
     .window = "pack",
     .reach = toTheItems,
     .send = tapping(42001, "LR"),
     .once = true},
    {.command = "s_zb_max",
     .window = "pack",
     .reach = [](Play& play) { play.tap("bar", "btPackn"); },
     .send =
         [](Play& play) {
           // The first button only opens the question; the command is sent by the second.
           play.tap("pack", "kuozhan_btn");
           play.tap("qvpackalertwin", "queding_btn");
         }},
    {.command = "s_box_open",
     .window = "baoxiangAlert",
     .reach = opening(21122),
     .send = [](Play& play) { play.tap("baoxiangAlert", "btn_dakai"); }},
    {.command = "s_exchange",
     .window = "wupinduihuanWin",
     .reach = opening(21116, "R"),
     .send =
         [](Play& play) {
           // The exchange too is sent when the alert is agreed to, not by the first tap.
           play.tap("wupinduihuanWin", "btn_duihuan");
           play.tap("alert", "ok_btn");
         },
     .once = true},
};
NO_DEAD_END(bag, BAG_COMMANDS);

// One piece is being used when the whole stack is asked for. The second request must not go out,
// since its count would still include the piece that is under way.
const SlowLine BAG_ON_A_SLOW_LINE[] = {
    {.name = "all of a stack that is in use",
     .reach = toTheItems,
     .first = tapping(41001, "L"),
     .then = tapping(41001, "R"),
     .mayNotSend = "getfeitem"},
};
NO_SURPRISE(bag, BAG_ON_A_SLOW_LINE);

}  // namespace
