/*
 * Tests the activity windows one by one, with replies written out in the tests instead of a played
 * session. A test sets the player's info, opens a window, answers its command and then compares
 * the texts, pictures, commands and toasts. The info is shared by the windows of a test, so the
 * steps build on what earlier replies and taps have left there.
 */
#include "actions/commands.h"
#include "core/entry_events.h"
#include "core/home_events.h"
#include "features/activities/commands.h"
#include "features/activities/shared/activity_dialog.h"
#include "features/activities/shared/pages.h"
#include "support/block_fixture.h"
#include "support/dialog_fixture.h"

namespace {

using namespace std::chrono_literals;
using Words = BlockFixture::Words;

struct ActivitiesTest : DialogFixture {
  ActivitiesTest()
      : DialogFixture({"qvhuodongwin", "qvhuodongkaifuwin", "qvhdzhekouwin", "qvhdhaopingwin",
                       "qvhd7daywin", "qv7dayqianggou", "qvjijinwin"}) {}

  // All that the window says, with "|" after each text.
  static std::string wordsOf(std::string_view window) {
    std::string all;
    for (const std::string& words : BlockFixture::wordsOf(*dialog(window))) all += words + "|";
    return all;
  }
  // The words may span neighbouring texts, as "|rate|确定" does, which also checks their order. The
  // window's first text has no "|" before it.
  static bool says(std::string_view window, std::string_view words) {
    return wordsOf(window).find(words) != std::string::npos;
  }
  static Words drawnIn(std::string_view window, const Words& pictures) {
    return BlockFixture::drawn(*dialog(window), pictures);
  }

  // The fixed times let a test work out the expected dates itself.
  static std::shared_ptr<model::QVHdlistData> activity(int id, std::string text) {
    return std::make_shared<model::QVHdlistData>(model::QVHdlistData{
        .numberID = id, .starttime = 1e9, .endtime = 2e9, .dis = std::move(text)});
  }
};

TEST_F(ActivitiesTest, TheFirstRechargeIsListedUntilATierThatCountsIsBought) {
  // The bought tiers stand in one text with commas between them. 101 and 104 leave the row in the
  // list, while 3 or 102 takes it out, even after an empty entry.
  const std::pair<const char*, bool> CASES[] = {
      {"", true}, {"101,104", true}, {"101,3", false}, {"101,,102", false}};
  for (const auto& [bought, listed] : CASES) {
    info.payindex = bought;
    core::openWindow("qvhuodongwin");
    // The window stays hidden until its list has come.
    EXPECT_FALSE(dialog("qvhuodongwin")->visible());
    // The third field orders the rows as a number: 2 comes before 10, though the reply has them
    // the other way round and a comparison as text would put "10" first.
    answer(R"({"ret":0,"info":["7,late,10,0,0,s,t","1001,first,2,0,0,s,t"]})");
    EXPECT_EQ(wordsOf("qvhuodongwin"), listed ? "first|s|查看|late|s|查看|" : "late|s|查看|")
        << bought;
    tapOn("close_btn");
  }
}

TEST_F(ActivitiesTest, ADotGoesWithItsFlagAndDoesNotComeBack) {
  info.ishyzp = info.isslc = 1;
  info.isPayGetItem = {"2,2"};
  core::openWindow("qvhuodongwin");
  answer(R"({"ret":0,"info":["1002,a,1","1005,b,2","1021,c,3","1008,d,4"]})");
  const auto dots = [] {
    // The window looks at the flags again on this event, so it is sent before each count.
    core::send(core::UPDATE_QIANDAO_TIP);
    return drawnIn("qvhuodongwin", {"red_image"}).size();
  };
  EXPECT_EQ(dots(), 3u);
  info.isslc = 0;
  EXPECT_EQ(dots(), 2u);
  // The flag is set again but its dot must stay away. Clearing the other list then takes one more,
  // 2 - 1 = 1; a dot that came back would make it 2.
  info.isslc = 1;
  info.isPayGetItem.clear();
  EXPECT_EQ(dots(), 1u);
}

TEST_F(ActivitiesTest, AListThatIsRefusedClosesAndKeepsTheRecords) {
  // This record is there before the refusal, so an emptied list would show in the count at the
  // end.
  info.hd_info_kf_list = {activity(1012, "")};
  for (const char* window : {"qvhuodongwin", "qvhuodongkaifuwin"}) {
    core::openWindow(window);
    answer(R"({"ret":1,"info":[]})");
    EXPECT_FALSE(dialog(window) || busy()) << window;
  }
  EXPECT_EQ(info.hd_info_kf_list.size(), 1u);
}

TEST_F(ActivitiesTest, TheTwoListsLeadToDifferentPages) {
  const auto both = [](int id) {
    std::string pages;
    for (const auto* page : {activities::pageOf(id), activities::openingServerPageOf(id)}) {
      // The cast of a pointer gives null when the page holds no int. Such a page is written by its
      // window alone, a missing page as "-", and 1005 in the second list as "qvhdhuikuikfwin2".
      const int* type = page ? std::any_cast<int>(&page->type) : nullptr;
      pages += (page ? page->window : "-") + (type ? std::to_string(*type) : "") + " ";
    }
    return pages;
  };
  EXPECT_EQ(both(1001), "qvshouchongwin - ");
  EXPECT_EQ(both(1005), "qvzhuanpanwin qvhdhuikuikfwin2 ");
  EXPECT_EQ(both(1013), "qvhd7daywinnew qvhd7daywinnewkf ");
  EXPECT_EQ(both(1015), "- - ");
  EXPECT_EQ(both(1020), "qvhdzhekouwin5 qvhdzhekouwin5 ");
  EXPECT_EQ(both(1023), "qvhdhuikuiwinnew3 - ");
}

TEST_F(ActivitiesTest, ATextPageShowsOnlyItsLastTypeAndFindsItsRecordInEitherList) {
  // Type 4 reads record 1017 from the first list and type 1 reads 1010 from the second. Types 6
  // and 2 find no record here.
  info.hd_info_list = {activity(1017, "a[/br][font color='#ff0000'font]b[/font]")};
  info.hd_info_kf_list = {activity(1010, "opening"), activity(1003, "another")};
  const std::string dates = core::getDayFromDateHd(1e9) + " - " + core::getDayFromDateHd(2e9);

  core::openWindow("qvhdzhekouwin", 6);
  EXPECT_EQ(texts({"time_num_text"}), "不限制 ");
  core::openWindow("qvhdzhekouwin", 4);
  // The line break tag becomes a real break and the font tags vanish, leaving "a", a break and
  // "b".
  EXPECT_EQ(texts({"time_num_text", "text"}), dates + " a\nb ");
  core::openWindow("qvhdzhekouwin", 1);
  EXPECT_TRUE(says("qvhdzhekouwin", "活动内容：|opening|温馨提示")) << wordsOf("qvhdzhekouwin");
  core::openWindow("qvhdzhekouwin", 2);
  // Without a record the page falls back to no time limit and an empty text, so nothing of type 1
  // may remain from the opening before.
  EXPECT_EQ(texts({"time_num_text", "text"}), "不限制  ");
  // Being in one of the lists isn't enough: 1003 is there and still isn't returned.
  EXPECT_FALSE(activities::activityRecord(1003));
}

TEST_F(ActivitiesTest, TheRatingButtonOpensOnlyARealAddress) {
  const struct {
    const char *text, *label, *address;
  } CASES[] = {{"rate", "确定", ""},
               {"rate|0", "确定", ""},
               {"rate|", "确定", ""},
               {"rate|http://shop/", "前往评价", "http://shop/"},
               {"rate|http://shop/|x", "前往评价", "http://shop/"},
               {"rate|0|x", "前往评价", ""}};
  std::string address;
  const auto browser =
      bus.addEventListener(core::OPEN_IN_BROWSER, [&](const std::string& to) { address = to; });
  for (const auto& each : CASES) {
    SCOPED_TRACE(each.text);
    info.hd_info_list = {activity(1014, each.text)};
    core::openWindow("qvhdhaopingwin");
    EXPECT_TRUE(says("qvhdhaopingwin", std::string("|rate|") + each.label));
    tapOn("chongzhi_button");
    // The exchange empties the address, so a case that opens nothing can't pass on the one before.
    EXPECT_EQ(std::exchange(address, ""), each.address);
    EXPECT_FALSE(dialog("qvhdhaopingwin"));
  }
}

TEST_F(ActivitiesTest, TheSevenDayPackNeedsVipThreeAndIsStampedWhenBought) {
  const auto stamps = [] { return drawnIn("qvhd7daywin", {"yilingqu", "weidacheng"}); };
  // He has the rank and more than enough money, so only the missing price can hold the purchase
  // back.
  info.vip = 3;
  info.money = 100;
  core::openWindow("qvhd7daywin");
  answer(R"({"ret":1})");
  tapOn("buy_btn");
  EXPECT_EQ(commands(), "") << "he hasn't been told the price";
  tapOn("close_btn");

  info.vip = 2;
  core::openWindow("qvhd7daywin");
  EXPECT_EQ(commands(), "ac=s_hd_hebdo_open&type=3000 ");
  // The reply brings the price and the goods of two days, which is why there are two stamps below.
  answer(R"({"ret":0,"price":60,"get":0,"selli":["coin,0,5","money,0,6"]})");
  tapOn("buy_btn");
  EXPECT_EQ(commands() + toasts(), "8 VIP3方可购买七日礼包|");

  info.vip = 3;
  tapOn("buy_btn");
  // A refused purchase changes neither stamp, and he may try again.
  answer(R"({"ret":4})");
  EXPECT_EQ(toasts(), "8 七日礼包只可购买一次|");
  EXPECT_EQ(stamps(), (Words{"weidacheng", "weidacheng"}));

  tapOn("buy_btn");
  // The money falls by what the reply says, 100 - 60 = 40. Only the first day's stamp changes; the
  // second day is still to come.
  answer(R"({"ret":0,"needmoney":60})");
  EXPECT_EQ(info.money, 40);
  EXPECT_EQ(stamps(), (Words{"yilingqu", "weidacheng"}));
  EXPECT_TRUE(says("qvhd7daywin", "已购买"));
  tapOn("buy_btn");
  EXPECT_EQ(commands(), "");
}

TEST_F(ActivitiesTest, TheFlashSaleTellsItsStockInThreeWays) {
  core::openWindow("qv7dayqianggou");
  // Each entry holds the goods, the price and the stock. A stock of 10 is told as a number, 9 as
  // nearly sold out and 0 as sold out. The entry that isn't a list is skipped, and empty goods add
  // no item texts.
  answer(R"({"ret":0,"data":[["coin,7,5",6,10],"damaged",["",1.5,9],["",30,0]]})");
  EXPECT_TRUE(says("qv7dayqianggou", "6元礼包|x5|银币|剩余:10|1.5元礼包|即将售罄|30元礼包|已售罄|"))
      << wordsOf("qv7dayqianggou");
}

}  // namespace
