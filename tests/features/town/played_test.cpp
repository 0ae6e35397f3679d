/*
 * Plays the older town bars, their three windows and the prestige shop against a server that
 * replies. The bars and the shop are reached through gallery pages, whose buttons send the signals
 * that the bars wait for. Purchases are checked by the button's caption and by the player's
 * figures before and after. beforeReplyTo runs a step between a command and its answer, which is
 * how the last test looks at another offer or leaves the shop in that moment.
 */
#include "core/convert.h"
#include "core/events.h"
#include "core/public_data.h"
#include "display/container.h"
#include "model/town/tasks.h"
#include "support/dead_ends.h"
#include "support/played_fixture.h"
#include "ui/item_window.h"

namespace {

using namespace std::chrono_literals;
using TownPlayedTest = PlayedFixture;

TEST_F(TownPlayedTest, TheVeteranUsesTheOlderBars) {
  enter();
  open("gallery_town");
  const std::string words = text("gallery_town");
  for (const std::string& figure : {info().myName, "LV:" + std::to_string(info().level),
                                    core::toText(info().money), core::toText(info().coin)})
    EXPECT_NE(words.find(figure), words.npos) << figure << " isn't among " << words;

  tap("gallery_town", "INIT_TOP_BTN");
  EXPECT_EQ(commands(), "gethuodonginfo ");
  // The tray holds the buttons and is kept by reference, so its position can be read again after
  // it has moved. It starts beyond the left edge; btHuodong slides it in, which takes up to a
  // second, and a later tap sends it back.
  const display::DisplayObject& tray = *part("gallery_town", "bgtop1").parent();
  EXPECT_LT(tray.x() + tray.width(), 0);
  tap("gallery_town", "btHuodong");
  pass(1s);
  EXPECT_GT(tray.x(), 0);
  EXPECT_TRUE(shows("gallery_town", "bgtop6"));
  EXPECT_TRUE(shows("gallery_town", "bgtop8"));
  EXPECT_FALSE(shows("gallery_town", "bgtop7")) << "that activity is over";

  tap("gallery_town", "bgtop1");
  EXPECT_TRUE(shows("qiandaowin"));
  close("qiandaowin");
  tap("gallery_town", "btHuodong");
  pass(1s);

  EXPECT_GT(part("gallery_town", "task10022").y(), part("gallery_town", "task10013").y());
  // Resetting moves task 10022 from below 10013 to the top and makes it the current one, which
  // asks for a window that doesn't exist here.
  tap("gallery_town", "reset_task");
  EXPECT_EQ(part("gallery_town", "task10022").y(), 0);
  EXPECT_EQ(me().cur_task_data->taskid, 10022);
  EXPECT_EQ(logged(), "no window is called hztaskwin\n");

  tap("gallery_town", "Update_gift_time_items");
  EXPECT_EQ(text("gallery_town", "gift_time"), "00:00:05");
  EXPECT_FALSE(shows("gallery_town", "gift_glow"));
  // Two seconds more than the gift needs, because the glow comes after the countdown has reached
  // zero.
  pass(7s);
  EXPECT_EQ(text("gallery_town", "gift_time"), "00:00:00");
  EXPECT_TRUE(shows("gallery_town", "gift_glow"));

  // The main window must drop what the older bars left behind, the current task and baozangid.
  open("mainwin");
  EXPECT_EQ(me().cur_task_data, nullptr);
  EXPECT_EQ(info().baozangid, 0);
  expectToAgreeWithTheServer();
}

TEST_F(TownPlayedTest, TheThreeWindowsOpenAndClose) {
  enter();
  open("gallery_town");
  tap("gallery_town", "xiulian");
  tap("xiulian", "button_shuoming");
  EXPECT_EQ(toasts(), "说明|");
  tap("xiulian", "close_btn");
  EXPECT_FALSE(shows("xiulian"));

  tap("gallery_town", "gifttimewin");
  EXPECT_FALSE(shows("gifttimewin")) << "there is no gift yet";
  tap("gallery_town", "Update_gift_time_items");
  EXPECT_EQ(text("gifttimewin", "item_name"), "银币*500");
  EXPECT_EQ(text("gifttimewin", "get_btn"), "稍后领取");
  // At zero the button still says "later"; one more second turns it into "collect".
  pass(5s);
  EXPECT_EQ(text("gifttimewin", "time_text"), "00:00:00");
  EXPECT_EQ(text("gifttimewin", "get_btn"), "稍后领取");
  pass(1s);
  EXPECT_EQ(text("gifttimewin", "get_btn"), "领取");
  tap("gifttimewin", "close_btn");
  EXPECT_FALSE(shows("gifttimewin"));

  // A reference, so that each check reads the present value. The flag must fall again on both ways
  // of closing, by the button and by the signal, or it would stay set with no window open.
  const bool& backKeyIsDead = core::PublicData::getInstance().isopenNoticeWin;
  tap("gallery_town", "noticewin");
  // The page isn't there as soon as the window opens, so the test waits for its words.
  until([&] { return text("noticewin").find("桃园春宴") != std::string::npos; });
  EXPECT_TRUE(backKeyIsDead);
  tap("noticewin", "close_btn");
  EXPECT_FALSE(shows("noticewin"));
  EXPECT_FALSE(backKeyIsDead);
  tap("gallery_town", "noticewin");
  core::send(core::CLOSE_WINDOW, "noticewin");
  EXPECT_FALSE(backKeyIsDead) << "closed by its name";
}

TEST_F(TownPlayedTest, TheVeteranBuysForPrestige) {
  enter();
  open("gallery_shop");
  // Returns the caption after the purchase: 已购买 if it succeeded, 购买 if the offer is still for
  // sale.
  const auto buy = [&](const char* title) {
    tapText("gallery_shop", title);
    tap("gallery_shop", "shiyong_btn");
    return text("gallery_shop", "shiyong_btn");
  };
  const double prestige = info().sw, silver = info().coin, books = me().getPackCount(21104);
  EXPECT_EQ(buy("玄铁重剑"), "已购买");
  EXPECT_NE(me().packlib.getItem(501), nullptr);
  // Another offer must show its own state, not that of the one just bought.
  tapText("gallery_shop", "藤编甲");
  EXPECT_EQ(text("gallery_shop", "shiyong_btn"), "购买");
  EXPECT_EQ(buy("兵法残卷"), "已购买");
  EXPECT_EQ(me().getPackCount(21104), books + 3);
  EXPECT_EQ(buy("银票"), "已购买");
  EXPECT_EQ(info().coin, silver + 8000);
  // The three purchases together cost 500 prestige.
  EXPECT_EQ(info().sw, prestige - 500);
  // Reads away the toasts of the earlier purchases, so that the next check sees the refusal alone.
  toasts();
  EXPECT_EQ(buy("凤翅铁盔"), "购买");
  EXPECT_EQ(toasts(), "声望不足|");
  expectToAgreeWithTheServer();
}

// The player looks at the next offer before the answer comes, and then closes the shop too early.
TEST_F(TownPlayedTest, APurchaseCountsForTheOfferThatWasSent) {
  enter();
  open("gallery_shop");
  beforeReplyTo("buysw", [this] {
    // The second name in the list. The loop climbs from the text to the row around it, which is
    // what takes the touch.
    display::DisplayObject* cell = &part("gallery_shop", "item_name_text", 1);
    while (!dynamic_cast<ui::ListItem*>(cell)) cell = cell->parent();
    display::Touch lifted;
    lifted.phase = display::TouchPhase::Ended;
    // A point inside the row, turned into stage coordinates as a touch carries them.
    lifted.position = cell->toStage({50, 50});
    display::TouchEvent event(lifted);
    cell->touched(event);
  });
  tap("gallery_shop", "shiyong_btn");
  // The button now speaks for the second offer, which wasn't bought, although the answer arrived
  // while it was chosen. The purchase shows up at the first one.
  EXPECT_EQ(text("gallery_shop", "shiyong_btn"), "购买");
  tapText("gallery_shop", "玄铁重剑");
  EXPECT_EQ(text("gallery_shop", "shiyong_btn"), "已购买");

  const double prestige = info().sw;
  // The shop is gone when the answer comes, yet the 300 prestige must still be booked.
  beforeReplyTo("buysw", [this] { leave("gallery_shop"); });
  tap("gallery_shop", "shiyong_btn");
  EXPECT_EQ(info().sw, prestige - 300);
  expectToAgreeWithTheServer();
}

// For buysw one tap is enough, because an offer is already chosen when the shop opens.
const DeadEnd TOWN_COMMANDS[] = {
    {.command = "gethuodonginfo",
     .window = "gallery_town",
     .reach = [](Play& play) { play.open("gallery_town"); },
     .send = [](Play& play) { play.tap("gallery_town", "INIT_TOP_BTN"); }},
    {.command = "getswlist",  // the opening sends it
     .window = "gallery_shop",
     .send = [](Play& play) { play.open("gallery_shop"); }},
    {.command = "buysw",
     .window = "gallery_shop",
     .reach = [](Play& play) { play.open("gallery_shop"); },
     .send = [](Play& play) { play.tap("gallery_shop", "shiyong_btn"); }},
};
NO_DEAD_END(town, TOWN_COMMANDS);

}  // namespace
