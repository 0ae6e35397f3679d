/*
 * Checks the welfare dialogs and their commands without a server: a test opens a window or calls a
 * command, then feeds in the reply as JSON and looks at the credited items, the toasts and the
 * events sent. The last tests cover the older level gifts, which use the list in GiftLib.
 */
#include "features/welfare/commands.h"
#include "model/gifts.h"
#include "support/dialog_fixture.h"

namespace {

struct WelfareTest : DialogFixture {
  WelfareTest() : DialogFixture({"qiandaowin", "qvhdqiandaowin", "qvchengzhangwin", "qvdaywin"}) {}

  // The windows stay invisible until their pictures have come, so filesCome() belongs to each
  // opening.
  void openAndLoad(const char* window, std::any data = {}) {
    core::openWindow(window, std::move(data));
    filesCome();
  }
};

TEST_F(WelfareTest, ASignInCreditsItsTriplesAndTakesTheVipState) {
  info.vip = 4;
  welfare::ui_s_sign_net();
  EXPECT_EQ(commands(), "s_sign ");
  // signitem is read in threes of kind, id and count: "money,0,500" pays 500 gold and
  // "gem,20036,2" two of item 20036. The step from VIP 4 to 5 brings the last toast.
  answer(R"({"ret":0,"signcount":3,"signitem":"money,0,500,gem,20036,2","zdl":77,"payindex":"2,7",
             "doubleindex":"","daypaynum":4,"vip":5,"vipexp":40000,"vipcard2":9})");
  EXPECT_EQ(std::tuple(info.signcount, info.daysign, info.money, me.getPackCount(20036)),
            std::tuple(3, 1, 500, 2));
  EXPECT_EQ(std::tuple(info.zhanli, info.payindex, info.vip, info.vipexp, info.vipcard2),
            std::tuple(77, "2,7", 5, 40000, 9));
  EXPECT_EQ(std::pair(info.dan_zizhi_max, info.dan_yijin_max), std::pair(18, 8));
  EXPECT_EQ(toasts(), "2 金币\t+500|8 获得3级赤玉|8 恭喜晋升VIP5|");
  EXPECT_EQ(sentOf({"HideDayGiftIcon", "UpdateQiandaoTip", "UI_s_sign"}),
            "HideDayGiftIcon UpdateQiandaoTip UI_s_sign ");

  welfare::ui_s_sign_net();
  // Four fields are no whole number of triples, so even the complete first one pays nothing.
  answer(R"({"ret":0,"signcount":4,"signitem":"money,0,500,coin","vip":5})");
  EXPECT_EQ(toasts(), "") << "a list of four fields pays nothing, and the level is the same";
}

TEST_F(WelfareTest, AVipDayWarnsThePlayerWhoseLevelIsTooLow) {
  info.signcount = 4;  // the fifth day asks for VIP 2
  info.vip = 1;
  openAndLoad("qiandaowin");
  tapOn("qiandao_btn");
  ASSERT_TRUE(dialog("alert"));
  EXPECT_EQ(commands(), "");
  // The alert is closed without consent, so no sign-in has been sent up to here.
  core::send(core::CLOSE_WINDOW, "alert");

  info.vip = 2;
  tapOn("qiandao_btn");
  answer(R"({"ret":0,"signcount":5})");
  tapOn("qiandao_btn");  // the button stays enabled, and the server refuses
  answer(R"({"ret":1})");
  EXPECT_EQ(toasts(), "8 " + core::Language::getstr("qv_ac_99") + "|");
}

TEST_F(WelfareTest, AWindowWhosePictureFailsShowsAllTheSame) {
  keys.RES_PATH = "./nowhere/";
  // The window waits for its picture whether the file exists or not; a failed load has to end the
  // wait too.
  core::openWindow("qiandaowin");
  EXPECT_FALSE(dialog("qiandaowin")->visible());
  core::openWindow("qvdaywin");
  // The reply alone does not show the window, which still waits for its picture.
  answer(R"({"ret":0})");
  EXPECT_TRUE(busy() && !dialog("qvdaywin")->visible());
  filesCome();
  EXPECT_TRUE(dialog("qiandaowin")->visible() && dialog("qvdaywin")->visible());
  EXPECT_FALSE(busy());
  logged();
}

TEST_F(WelfareTest, TheOpeningSignInTellsWhyItDoesNotSign) {
  openAndLoad("qvhdqiandaowin");
  answer(R"({"ret":0,"osaSign":0,"osaSignCount":0})");
  EXPECT_EQ(texts({"shijian_text"}), core::Language::getstr("hd_buxianzhi") + " ");
  tapOn("qiandao_btn");
  answer(R"({"ret":4005})");
  EXPECT_EQ(toasts(), "8 活动结束|");

  // With the flag set, the client refuses by itself and sends no command.
  info.osaSign = 1;
  tapOn("qiandao_btn");
  EXPECT_EQ(commands() + toasts(), "8 今日已签到，请明日再来|");
}

TEST_F(WelfareTest, OnlyWholeLevelsCountAsClaimedAndAClaimOutlastsItsWindow) {
  info.level = 9;
  // The digit 5 occurs in both "50" and "15", so a search in the plain text would take gift 5 for
  // claimed. It must still be offered.
  info.getgiftlevel = "50";
  openAndLoad("qvchengzhangwin");
  answer(R"({"ret":0,"is":"50,15"})");
  tapOn("lingqu_btn");
  EXPECT_EQ(commands(), "getlevelgift&index=5 ");
  tapOn("close_btn");
  const char* paid = R"({"ret":0,"index":5,"gift":"coin,0,40000,pack,21104,50"})";
  answer(paid);
  EXPECT_EQ(std::tuple(info.getgiftlevel, info.coin, me.getPackCount(21104)),
            std::tuple("50,5", 40000, 50));

  // The same reply comes a second time, and the 5 must not be added to the list again.
  welfare::ui_chengzhang_getlevelgift_net(5);
  answer(paid);
  EXPECT_EQ(info.getgiftlevel, "50,5");
}

TEST_F(WelfareTest, TheDailyGiftOfTheReportAsksNothingAndShowsOnlyItsFirstTier) {
  info.vip = 3;
  const auto gift = [](const char* json) { return core::Fields(platform::Json::parse(json)); };
  // The report hands its data over at the opening, so no command is sent. What follows the
  // underscore is a triple: item 21100, ten times.
  openAndLoad("qvdaywin", gift(R"({"info":{"daypaynum":3,"step":["6|1200_pack,21100,10"]}})"));
  EXPECT_EQ(commands() + sentOf({"HideDayGiftIcon"}), "HideDayGiftIcon ");
  EXPECT_EQ(texts({"name_text", "num_text"}), "初阶点化符 10 ");

  openAndLoad("qvdaywin");
  // Without data the window asks and waits for this reply. The 8 coins belong to the second tier
  // and must not show.
  answer(R"({"ret":0,"step":["1|2_sw,0,5|money,0,7","1|2_coin,0,8"]})");
  EXPECT_EQ(texts({"name_text", "num_text"}), "金币 7 ");
}

TEST_F(WelfareTest, TheOlderLevelGiftsGoToTheGiftListAndTheOlderBag) {
  welfare::getLevelGift();
  // The list is read in pairs of item and count, so four numbers make two gifts.
  answer(R"({"ret":0,"getitems":"101,2,205,1"})");
  const auto& gifts = model::GiftLib::getInstance().list;
  ASSERT_EQ(gifts.size(), 2u);
  EXPECT_EQ(gifts[0].toString(), "id=0,itemid=101,itemcount=2");

  welfare::ui_getlevelgift_net(2, 5);
  EXPECT_EQ(commands(), "getlevelgift&t=2&index=5 ");
  // A reply with money pays only the money: its itemid is not put into the bag, and no window is
  // asked for.
  answer(R"({"money":30,"itemid":21104})");
  EXPECT_EQ(std::pair(info.money, me.getPackCount(21104)), std::pair(30.0, 0));
  EXPECT_TRUE(opened.empty());

  welfare::ui_getlevelgift_net();
  answer(R"({"itemid":21104})");
  welfare::ui_getlevelgift_net();
  // With itemsmd5 the entry goes into the older bag under its key, and itemid is not counted
  // again: the pack stays at the 1 of the reply before.
  answer(R"({"itemid":21104,"itemsmd5":[{"itemkey":"k","itemid":10011}]})");
  EXPECT_EQ(me.getPackCount(21104), 1);
  EXPECT_TRUE(me.packlib.findBykey("k"));
  EXPECT_EQ(sentOf({"openwindow"}), "openwindow openwindow ");
  logged();  // the older town's window may not be there
}

TEST_F(WelfareTest, AListOfGiftsAsksForItsWindowUnlessTheLoginBroughtOne) {
  const std::vector rows{core::Fields(platform::Json{{"id", 1}})};
  model::GiftLib& gifts = model::GiftLib::getInstance();
  info.isFirst = false;
  gifts.init({});
  info.loginfirst = 1;
  gifts.init(rows);
  EXPECT_TRUE(opened.empty());
  info.loginfirst = 0;
  gifts.init(rows);
  // This fixture has no giftwin, so the logged line is the proof that the window was asked for.
  EXPECT_EQ(logged(), "no window is called giftwin\n");
}

}  // namespace
