/*
 * Checks how rewards of idle fights are credited and told: those of a sweep, of an absence and of
 * a quick battle, and the hourly statistics. The tests of replies hand JSON to the code, directly
 * through sweep() and report() or by answer() after a command, and then read the window's texts,
 * the toasts, the events sent and the fields of info and me. Expected sums build on the values
 * that the fixture's constructor sets, and within one test a later reply acts on what the earlier
 * ones left behind.
 */
#include "actions/commands.h"
#include "features/battle/commands.h"
#include "features/battle/windows/idle_dialog.h"
#include "features/draw/commands.h"
#include "model/levels.h"
#include "model/stages.h"
#include "model/war_skills.h"
#include "support/dialog_fixture.h"

namespace {

using namespace std::chrono_literals;

struct ReportsTest : DialogFixture {
  ReportsTest()
      : DialogFixture({"qvbaogaowin", "qvwarsaodangwin", "qvwarzdinfowin", "qvleveupwin"}) {
    // 80 of 100 true qi leaves room for exactly 20, and 900 points are missing to the next level;
    // the sums below depend on both.
    info.level = 12;
    info.exp = 100;
    info.expMax = 1000;
    info.money = 100;
    info.zhenqi_value = 80;
    info.zhenqi_max = 100;
  }

  void sweep(std::string_view json) { battle::takeSweep(reply(json)); }
  // Type 1 is the report of an absence and type 0 that of a quick battle, as the titles further
  // down show.
  void report(std::string_view json, int type = 0) {
    actions::reportIdleFights({reply(json), type});
    if (type == 1) core::send(actions::BT_LIXIAN);
  }
  static std::string titleOf(int item) { return model::ItemLib::getInstance().id2name(item); }
  static auto skill(int id) { return model::WarSkillLibQV::getInstance().getById(id); }
};

TEST_F(ReportsTest, ADurationShowsDaysHoursAndMinutes) {
  // Left-over seconds are dropped: 7559 is 2 hours, 5 minutes and 59 seconds, told as 02 and 05.
  // Hours lose their leading zero once there are days. NaN and plus infinity give the zero of the
  // usual form, while anything negative gives 00:00:00.
  const std::pair<double, const char*> CASES[] = {
      {0, "00小时00分"},       {7559, "02小时05分"},     {43200, "12小时00分"},
      {86400, "1天0小时00分"}, {90000, "1天1小时00分"},  {-5, "00:00:00"},
      {NAN, "00小时00分"},     {INFINITY, "00小时00分"}, {-INFINITY, "00:00:00"}};
  for (const auto& [seconds, text] : CASES) EXPECT_EQ(battle::timeStrEx(seconds, "war_fen"), text);
}

TEST_F(ReportsTest, ASweepCreditsAllThatItKnowsAndSkipsTheRest) {
  // Gives xhitems "20100,1" something to take away. Once the last one is used up, getItem finds no
  // entry at all.
  me.buySetPack(20100, 1);
  // Id 7 is unknown to the libraries and turns up in items, md5, sellid, jn and jnsld. Only that
  // entry is passed over; the rest of the same list still counts.
  sweep(R"({"ret":0,"exp":50,"coin":200,"zhenqi":20,"items":"21107,30,21105,1,21104,2,7,7",
      "gem":"20016,3","md5":[{"itemkey":"a","itemid":12111,"id":1},{"itemid":7}],
      "xhitems":"20100,1","zbprice":15,"sellid":"7,10858","curfbid":12,"fubenid":12,"winc":2,
      "buyc":1,"jn":[{"jid":7},{"jid":101105,"id":9,"sld":4,"place":1}],"jnsld":"7,1,101105,6"})");
  EXPECT_EQ(texts({"text_exp", "text_coin", "text_lilian", "text_yuntie", "text_other",
                   "text_baoshi", "text_zhuanbei"}),
            "50 200 20 30 兵法残卷 " + titleOf(20016) + " " + titleOf(10858) + " ");
  const auto sold = model::ItemLib::getInstance().getItem(10858);
  EXPECT_EQ(named<display::Text>(stage, "text_zhuanbei").style().colour,
            core::qualityInk(sold->type));
  EXPECT_EQ(toasts(), "2 经验\t+50|2 银币\t+200|2 历练\t+20|8 获得装备：Lv.105" + titleOf(12111) +
                          "|2 银币\t+15|8 获得装备：Lv." + core::toText(sold->level) + sold->title +
                          "|");
  // Coin is 200 from the fights plus 15 for the piece sold. True qi goes from 80 to exactly 100,
  // which still gets the plain toast.
  EXPECT_EQ(std::tuple(info.exp, info.coin, info.zhenqi_value), std::tuple(150, 215, 100));
  // The fubenid 12 of the reply is stored as 13, whereas curfbid is taken as it was sent.
  EXPECT_EQ(std::tuple(info.curfbid, info.fubenid, info.winc, info.buyc), std::tuple(12, 13, 2, 1));
  // 30 of 21107, 3 of the gem and 1 piece of equipment.
  EXPECT_EQ(me.getPackCount(21107) + me.getPackCount(20016) + me.getPackCount(12111), 34);
  EXPECT_FALSE(me.packlib_new.getItem(20100));
  // The skill learnt, 101105, is noted as curId in the entry 101100. Its sld of 4 in jn gives way
  // to the 6 from jnsld.
  EXPECT_EQ(skill(101100)->curId, 101105);
  EXPECT_EQ(skill(101105)->shuliandu, 6);
  EXPECT_EQ(sentOf({"ChageCurStageID", "PackItemChange", "SaodangUpdateNum"}),
            "ChageCurStageID PackItemChange SaodangUpdateNum ");
}

TEST_F(ReportsTest, ASweepStopsAtTheCapOfTrueQiAndMayBringALevel) {
  sweep(R"({"ret":0})");
  EXPECT_EQ(texts({"text_coin", "text_baoshi", "text_zhuanbei"}) + toasts(), "0 无 无 ");

  // 80 + 21 would be 101, so true qi is cut to 100 and the toast names the limit instead of the
  // gain. With a new level, curexp replaces the experience outright: the result is 7, not 5100,
  // though the toast still tells the 5000 gained.
  sweep(R"({"ret":0,"zhenqi":21,"exp":5000,"curlevel":13,"curexp":7})");
  EXPECT_EQ(toasts(), "2 经验\t+5000|8 历练已达上限|");
  EXPECT_EQ(std::tuple(info.zhenqi_value, info.level, info.exp), std::tuple(100, 13, 7));
  EXPECT_EQ(info.expMax, model::UseLeveMaxExpLib::getInstance().getItem(13)->maxExp);
  EXPECT_EQ(dialogs().windows().back().name, "qvleveupwin");
}

TEST_F(ReportsTest, TheReportOfAnAbsenceTellsAndCreditsItsFights) {
  actions::GetLixianData();
  // Without ptfail all 12 fights count as won. getpz lists the numbers of equipment by position,
  // and a position it doesn't reach shows 0.
  answer(R"({"ret":0,"exp":125,"coin":800,"zhenq":20,"warc":12,"wart":7500,"iszp":1,"kswarc":2,
      "items":"21107,3,21104,5,7,9","gem":"20016,1","md5":[{"itemkey":"a","itemid":12111,"id":1}],
      "getpz":"1,0,2","zbprice":150,"curfbid":2,"jn":[{"jid":101105,"id":9,"sld":4,"place":1}]})");
  EXPECT_EQ(texts({"title", "text_time", "text_warnum", "text_winnum", "text_failnum",
                   "text_expnum", "text_cionnum", "text_liliannum", "text_zbmony"}),
            "离线战报 02小时05分 12 12 0 125 800 20 150 ");
  EXPECT_EQ(texts({"text_zb1num", "text_zb2num", "text_zb3num", "text_zb4num", "text_itemnum",
                   "text_curlev", "text_mapname"}),
            "1 0 2 0 5 当前等级 LV.12 " +
                model::FubenLib::getInstance().getStageById(2)->stagename + " ");
  EXPECT_EQ(toasts(), "2 经验\t+125|2 银币\t+800|8 " + core::Language::getstr("war_lilianyiman") +
                          "|2 银币\t+150|");
  // Coin is 800 from the fights and 150 for the equipment sold, 950 together.
  EXPECT_EQ(std::tuple(info.exp, info.coin, info.zhenqi_value, info.hasZPNum, info.kswarc),
            std::tuple(225, 950, 100, 1, 2));
  // Averages of one fight, cut to whole numbers: 7500 / 12 = 625 seconds, 800 / 12 = 66 coin, 125
  // / 12 = 10 experience and 20 / 12 = 1 true qi. The 150 from the sale is not part of them.
  EXPECT_EQ(std::tuple(info.onceTime, info.onceCoin, info.onceExp, info.onceLilian),
            std::tuple(625, 66, 10, 1));
  EXPECT_EQ(std::tuple(me.getPackCount(21107), me.getPackCount(21104), me.getPackCount(20016),
                       me.getPackCount(12111)),
            std::tuple(3, 5, 1, 1));
  EXPECT_EQ(skill(101100)->curId, 101105);
  EXPECT_EQ(sentOf({"LilianManTip", "ZPHASNO", "GetOneCEnd", "PackItemChange", "HeadCountChange"}),
            "LilianManTip ZPHASNO GetOneCEnd PackItemChange HeadCountChange HeadCountChange ");
}

// Its windows are stand-ins, which show nothing.
struct UnseenRewardsTest : DialogFixture {
  UnseenRewardsTest() : DialogFixture({}) {}
};

TEST_F(UnseenRewardsTest, RewardsAreCreditedWhateverBecomesOfTheWindowThatShowsThem) {
  // Both shapes of a reward are covered: a plain coin field, and an items list whose entries are
  // "kind,id,count". Coin goes back to 0 before each case, so that no credit can hide the lack of
  // another.
  const std::pair<void (*)(), const char*> CASES[] = {
      {actions::GetLixianData, R"({"ret":0,"coin":5})"},
      {battle::ui_s_war_guaji_kuaisu_net, R"({"ret":0,"coin":5})"},
      {battle::ui_zp_cj_ten_net, R"({"ret":0,"items":["coin,0,5"]})"},
      {draw::zhuanpanten, R"({"ret":0,"items":["coin,0,5"]})"}};
  for (const auto& [ask, reply] : CASES) {
    info.coin = 0;
    ask();
    SCOPED_TRACE(commands());
    answer(reply);
    EXPECT_EQ(info.coin, 5);
  }
}

TEST_F(ReportsTest, ALaterReportFillsTheOpenOneAndKeepsWhatItLacks) {
  // Here ptfail is present and 0, which turns all 12 fights into losses. A price of 0 hides its
  // text, needmoney 45 is taken from the 100, and a stage number without an entry must do no harm.
  report(R"({"coin":5,"warc":12,"ptfail":0,"zbprice":0,"needmoney":45,"curfbid":999})");
  EXPECT_EQ(texts({"title", "text_winnum", "text_failnum", "textarea_info"}),
            "快速战报 0 12 此行没有缴获装备 ");
  EXPECT_FALSE(shownAs(stage, "text_zbmony"));
  EXPECT_EQ(info.money, 55);

  info.onceCoin = 9;
  // With no fights there is nothing to divide by, so the averages become 0 rather than keep the 9
  // set above. The coin text stays at 5, since this reply has no coin. The sixth number in getpz
  // has no text to go to, and level 999 is accepted as sent.
  report(R"({"wart":60,"warc":0,"zbprice":7,"getpz":"0,0,0,0,1,8","curlevel":999,"curexp":3})");
  EXPECT_EQ(texts({"text_cionnum", "text_zbmony", "text_zb5num", "text_itemnum", "textarea_info"}),
            "5 7 1 0 " + core::Language::getstr("war_maichuzbyl") + " ");
  EXPECT_EQ(std::tuple(info.onceTime, info.onceCoin, info.level, info.exp),
            std::tuple(0, 0, 999, 3));
  EXPECT_TRUE(dialog("qvleveupwin"));

  // A shorter getpz replaces only the first number; the fifth keeps its 1, and an empty reply
  // changes nothing.
  report(R"({"getpz":"3"})");
  report("{}");
  EXPECT_EQ(texts({"text_zb1num", "text_zb5num"}), "3 1 ");
}

// On a slow line he may have bought a quick battle before he hears of his absence.
TEST_F(ReportsTest, AnAbsenceAndAQuickBattleAreToldOneAfterTheOther) {
  // Both orders are tried. A report of the other kind doesn't touch the open window but waits
  // until that closes; of the two waiting, the 60 of the later one is shown. The 0 fights prove
  // that the second window starts afresh instead of keeping the 12.
  for (const int first : {1, 0}) {
    const std::string titles[] = {"快速战报 ", "离线战报 "};
    report(R"({"coin":800,"warc":12})", first);
    report(R"({"coin":50})", 1 - first);
    report(R"({"coin":60})", 1 - first);
    EXPECT_EQ(texts({"title", "text_cionnum", "text_warnum"}), titles[first] + "800 12 ");
    tapOn("ok_btn");
    ASSERT_TRUE(dialog("qvbaogaowin"));
    EXPECT_EQ(texts({"title", "text_cionnum", "text_warnum"}), titles[1 - first] + "60 0 ");
    pass(500ms);
    tapOn("ok_btn");
    EXPECT_FALSE(dialog("qvbaogaowin"));
    pass(500ms);
  }
}

TEST_F(ReportsTest, OnlyTheReportOfAnAbsenceOffersTheDailyGiftAndOnlyInItsTime) {
  // Both ends of actime count as inside, 100 as well as 200. Level 12 with vip 2 is enough for the
  // gift, and one less of either hides the icon. Outside the time, or after a quick battle,
  // neither event is sent and daypaynum stays as it was.
  const struct {
    int type, now, level, vip;
    const char* told;
  } CASES[] = {{1, 200, 12, 2, "ShowDayGiftIcon "},
               {1, 100, 11, 2, "HideDayGiftIcon "},
               {1, 150, 12, 1, "HideDayGiftIcon "},
               {1, 201, 12, 2, ""},
               {0, 150, 12, 2, ""}};
  for (const auto& [type, now, level, vip, told] : CASES) {
    keys.ServerTime = now;
    info.level = level;
    info.vip = vip;
    info.daypaynum = 0;
    report(R"({"daypi":{"actime":"100,200","daypaynum":1}})", type);
    pass(500ms);
    tapOn("ok_btn");
    EXPECT_FALSE(dialog("qvbaogaowin"));
    EXPECT_EQ(sentOf({"ShowDayGiftIcon", "HideDayGiftIcon"}), told);
    // The first letter tells the cases apart: S for the icon shown, H for it hidden, and the
    // terminating zero of the empty string for no event.
    EXPECT_EQ(opened.back().windowName == "qvdaywin", *told == 'S');
    EXPECT_EQ(info.daypaynum, *told ? 1 : 0);
    core::send(core::CLOSE_WINDOW, "qvdaywin");
    core::send(core::HIDE_BUSY);
  }
}

TEST_F(ReportsTest, TheLimitOnPlayIsToldWhenTheFirstReportCloses) {
  info.fanChenmiBool = true;
  // Only the first closing may bring the alert, although nothing here resets fanChenmiBool between
  // the two.
  for (const bool first : {true, false}) {
    report("{}");
    tap(5, 5);
    EXPECT_EQ(dialog("alert") != nullptr, first);
    core::send(core::CLOSE_WINDOW, "alert");
  }
}

TEST_F(ReportsTest, TheStatisticsCountWholeFightsAnHour) {
  const auto shown = [&](std::string_view json) {
    core::openWindow("qvwarzdinfowin", core::Fields(reply(json)));
    return texts({"text_zdnum", "text_zdtime", "text_coin", "text_exp", "text_lilian",
                  "text_shenglv", "text_info"});
  };
  // Zeros all through must not reach the texts as a failed division.
  EXPECT_EQ(
      shown(R"({"onetime":0,"onecoin":0,"oneexp":0,"onelilian":0,"winop":1})"),
      "0/小时 0秒/场 0/小时 0/小时 0/小时 100% 人物升级至LV.13还需要900经验，\n约00小时00分钟 ");
  // 3600 / 29 is cut to 124 whole fights, and the hourly sums are multiples of that: 1240 coin and
  // 248 experience. 0.667 is cut to 66%. The missing 900 points need 450 fights of 29 seconds, or
  // 13050 seconds, told as 3 hours 37 minutes.
  const char* FIGHT = R"({"onetime":29,"onecoin":10,"oneexp":2,"onelilian":1,"winop":0.667})";
  EXPECT_EQ(shown(FIGHT),
            "124/小时 29秒/场 1240/小时 248/小时 124/小时 66% "
            "人物升级至LV.13还需要900经验，\n约03小时37分钟 ");
  // One point beyond expMax: the need is held at 0, and the time takes the form that a negative
  // duration has.
  info.exp = 1001;
  EXPECT_TRUE(shown(FIGHT).ends_with("还需要0经验，\n约00:00:00 "));
}

}  // namespace
