/*
 * Drives the two wheels, the manuals window, the cat's shop and the reward popup with canned
 * replies and a clock moved by hand. A typical test opens a window, answers the query it sends,
 * taps a button and answers the draw, then lets time pass until the pointer stops. What is
 * credited at the reply and what waits for the stop is told apart by checking before and after
 * that pause.
 */
#include <numbers>

#include "features/draw/commands.h"
#include "support/dialog_fixture.h"
#include "ui/blocks/wheel.h"

namespace {

using namespace std::chrono_literals;

struct WheelsTest : DialogFixture {
  WheelsTest()
      : DialogFixture({"qvzhuanpanwin", "qvzhuanpanzhaocaiwin", "qvzhuanpaizhaocaishopwin",
                       "qvnanhuawin", "zpgetitemwin"}) {
    loadAtlas("bigset");
    loadAtlas("item1");
  }

  void openAndAnswer(const char* window, std::string_view json) {
    core::openWindow(window);
    answer(json);
  }
  // Turns the pointer's angle into one of nine sectors of 40 degrees. Adding 9 before the
  // remainder lifts small negative angles into 0 to 8: -80 degrees gives -2 and then 7.
  int sector() {
    // Relies on the wheel being the last child of panel_2. The cast to a reference throws if
    // another object stands there.
    const auto& wheel =
        dynamic_cast<ui::Wheel&>(*named<display::Container>(stage, "panel_2").children().back());
    return (std::lround(wheel.pointer().rotation() * 9 / (2 * std::numbers::pi)) + 9) % 9;
  }
};

TEST_F(WheelsTest, ThePointerStopsAtItsPrizeAndOnlyThenGoldAndSilverAreCredited) {
  // The rows run in order on one open window, and the prize of 7 silver leaves the pointer at 5,
  // where the row before it stopped. Item 21118 has two sectors, 8 for pack and 4 for pack1.
  const struct {
    std::string prize;
    int sector, amount;
  } CASES[] = {{"money,0,80", 1, 80},  {"coin,0,50000", 0, 50000}, {"money,0,150", 5, 150},
               {"coin,0,7", 5, 7},  // not on the wheel: the pointer returns, and it is still paid
               {"pack,21118,1", 8, 0}, {"pack,21104,1", 0, 0},     {"pack1,21118,1", 4, 0}};
  // Exactly one spin's price. The replies name no needmoney, so the gold does not fall and each
  // round can be paid for.
  info.money = 700;
  openAndAnswer("qvzhuanpanwin", R"({"ret":0,"first":1})");
  for (const auto& each : CASES) {
    SCOPED_TRACE(each.prize);
    const double before = info.money + info.coin;
    tapOn("btn_starone");
    answer(R"({"ret":0,"items":[")" + each.prize + R"("]})");
    // A second tap during the turn must send nothing.
    tapOn("btn_starone");
    EXPECT_EQ(commands(), "") << "the pointer is turning";
    EXPECT_EQ(info.money + info.coin, before);
    pass(2100ms);
    EXPECT_EQ(sector(), each.sector);
    EXPECT_EQ(info.money + info.coin, before + each.amount);
  }
  EXPECT_EQ(me.getPackCount(21118), 2);
}

TEST_F(WheelsTest, TheFreeSpinNeedsNoGoldAndAReplyWithoutAPrizeFreesTheButton) {
  openAndAnswer("qvzhuanpanwin", R"({"ret":0,"first":0})");
  tapOn("btn_starone");
  answer(R"({"ret":0})");
  EXPECT_EQ(texts({"text_btn1"}), "转一次 700 ");
  // One short of the price, then exactly the price, to test both sides of the limit.
  info.money = 699;
  tapOn("btn_starone");
  EXPECT_EQ(commands() + toasts(), "8 金币不足|");
  info.money = 700;
  tapOn("btn_starone");
  EXPECT_EQ(commands(), "hyzp_cj&t=1 ");
}

TEST_F(WheelsTest, ADrawIsCheckedAgainstTheGoldOnceTheFreeOneIsTaken) {
  info.money = 499;
  info.hd_info_zhekou = {"0.8"};
  openAndAnswer("qvnanhuawin", R"({"ret":0,"num":2})");
  tapOn("chou_btn1");
  tapOn("chou_btn2");
  EXPECT_EQ(commands() + toasts(), "8 金币不足，需要500金币|8 金币不足，需要3760金币|");
}

TEST_F(WheelsTest, TheCatCreditsAtTheReplyAndNamesTheLastItemAtTheStop) {
  info.money = 21999;
  openAndAnswer("qvzhuanpanzhaocaiwin", R"({"ret":0,"oveNum":2})");
  tapOn("btn_starone");
  answer(R"({"ret":0,"oveNum":1})");  // starts no turn
  tapOn("btn_starten");
  EXPECT_EQ(commands(), "z_luckyCat_trta&t=1 ");
  // The gold becomes 21999 - 20000 + 88 = 2087 at once. trtaIndex counts from 1, so 9 is sector 8,
  // and the toast at the stop names 21129, the last id in items.
  answer(R"({"ret":0,"oveNum":0,"trtaIndex":9,"needmoney":20000,"money":88,
             "items":"21104,1,21129,10"})");
  EXPECT_EQ(std::pair(info.money, me.getPackCount(21129)), std::pair(2087.0, 10));
  toasts();
  pass(2100ms);
  EXPECT_EQ(sector(), 8);
  EXPECT_EQ(toasts(), "8 获得88金币|8 恭喜获得招财币|");

  tapOn("btn_starten");
  tapOn("btn_starone");
  EXPECT_EQ(commands() + toasts(), "8 金币不足|8 " + core::Language::getstr("qv_ac_120") + "|");
}

TEST_F(WheelsTest, AnOfferOfTheCatsShopIsRefusedForWhatItLacks) {
  for (const auto& [cost, refusal] :
       {std::pair("sw,0,5", "声望不足"), {"rongy,0,5", "荣誉不足"}, {"pack,21129,5", "材料不足"}}) {
    // An offer is a number, the goods and the cost, joined by underscores. The entry that lacks
    // these parts is skipped, so the button tapped belongs to the second one.
    openAndAnswer("qvzhuanpaizhaocaishopwin",
                  std::string(R"({"ret":0,"info":["broken","7_pack,21104,1_)") + cost + R"("]})");
    tapOn("duihuan_btn");
    EXPECT_EQ(toasts(), std::string("8 ") + refusal + "|");
    tapOn("image_15");
  }
}

TEST_F(WheelsTest, TheRewardPopupShowsWithoutItsPictureAndRunsItsActionAfterClosing) {
  keys.RES_PATH = "./nowhere/";
  std::string done;
  // The callback looks for the popup while it runs and would add a question mark if the window
  // were still there. close_btn runs neither callback, hence just two words at the end.
  const auto open = [&] {
    core::openWindow(
        "zpgetitemwin",
        draw::WheelRewards{.bo = 1,
                           .fun = [&] { done += dialog("zpgetitemwin") ? "?" : "ok "; },
                           .cancelfun = [&] { done += "cancel "; }});
    filesCome();
  };
  for (const char* button : {"ok_btn", "close_btn", "cancel_btn"}) {
    open();
    EXPECT_TRUE(shownAs(stage, "icon_x2"));
    tapOn(button);
    EXPECT_FALSE(dialog("zpgetitemwin"));
  }
  EXPECT_EQ(done, "ok cancel ");
}

}  // namespace
