/*
 * Calls the nation's commands directly and checks the query on the wire, the event that follows a
 * reply, the toasts and alerts, and the player's amounts. Tables cover what the commands have in
 * common, and single tests play those that change a general, the bag, the map or a siege.
 * NationCommandsTest starts with empty purses, so each amount comes from the test itself.
 * NationNoticesTest adds a message server to the same fixture and reads the notices that a success
 * sends to the other players.
 */
#include "features/nation/commands.h"

#include "core/language.h"
#include "core/public_data.h"
#include "features/generals/commands.h"
#include "features/nation/city/commands.h"
#include "features/nation/stronghold/commands.h"
#include "support/dialog_fixture.h"
#include "support/message_server.h"

namespace nation {
namespace {

using stronghold::Gift;
using namespace stronghold;

struct NationCommandsTest : DialogFixture {
  NationCommandsTest() : DialogFixture({"qvtymainwin", "qvtyjudianwin"}) {
    info.coin = info.money = info.ty_grain = info.ty_gredit = 0;
    // The refusals check that this nation stays as it is, and the notices name it and read its
    // count.
    info.zhenying = 2;
  }

  // The title and the text of the alert that has opened, if any.
  std::string alerted() {
    std::string all;
    // The exchange empties the list, so each alert is reported once. Windows that carry other data
    // are passed over, as the pointer form of any_cast gives null for them.
    for (const core::WindowRequest& request : std::exchange(opened, {}))
      if (const auto* alert = std::any_cast<core::Alert>(&request.data))
        all += alert->title + ": " + alert->text();
    return all;
  }
  static std::string words(const char* key) { return core::Language::getstr(key); }
};

// What goes on the wire, and after which replies the windows hear of it.
TEST_F(NationCommandsTest, EachHasItsKeysInOrderAndItsEvent) {
  // EveryReply is for commands whose event comes after a refusal too; with Success, the default,
  // only a reply with "ret" 0 raises it.
  enum Hears { EveryReply, Success };
  const struct {
    std::function<void()> send;
    const char *query, *event;
    Hears hears = Success;
  } CASES[] = {
      {onGeTYMainData, "s_ty_open", "GetTyMainData"},
      {[] { ui_s_ty_mj_open_net(3); }, "s_ty_mj_open&city=3", "UI_s_ty_mj_open", EveryReply},
      {[] { ui_s_ty_mj_dispatch_net(3, 601, 2); }, "s_ty_mj_dispatch&city=3&rid=601&t=2",
       "UI_s_ty_mj_dispatch", EveryReply},
      {[] { ui_s_ty_mj_chtime_net(3, 2); }, "s_ty_mj_chtime&city=3&t=2", "SETTYTIMETYPAEND"},
      {[] { ui_s_ty_mj_start_net(3); }, "s_ty_mj_start&city=3", "UI_s_ty_mj_start"},
      {[] { ui_s_ty_mj_reward_net(3); }, "s_ty_mj_reward&city=3", "UI_s_ty_mj_reward"},
      {[] { ui_s_ty_cq_open_net(3); }, "s_ty_cq_open&city=3", "UI_s_ty_cq_open", EveryReply},
      {[] { answerChenqing(3, 30001, 2); }, "s_ty_cq_answer&city=3&cqid=30001&answer=2",
       "ANSWERCQEND"},
      {[] { ChenqingGet(3, 30001); }, "s_ty_cq_reward&city=3&cqid=30001", "CQANSWEREND"},
      {[] { ui_ty_zb_make_net(1); }, "ty_zb_make&ref=1", "UI_ty_zb_make"},
      {ui_ty_dsj_opennet, "ty_dsj&index=open", "UI_ty_dsjopen", EveryReply},
      {[] { ui_ty_dsj_net(2); }, "ty_dsj&index=2", "UI_ty_dsj"},
      {ui_s_ty_lc_open_net, "s_ty_lc_open", "UI_s_ty_lc_open", EveryReply},
      {[] { ui_s_ty_lc_get_net(64000); }, "s_ty_lc_get&count=64000", "UI_s_ty_lc_get"},
      {ui_s_ty_lc_up_net, "s_ty_lc_up", "TYLCUPEND"},
      {[] { ui_s_ty_lc_send_net(2, "30001"); }, "s_ty_lc_send&t=2&fid=30001", "Get_ty_lc_send"},
      {[] { ui_s_ty_shop_buy_net("10", 21124); }, "s_ty_shop_buy&count=10&itemid=21124",
       "update_baoxiang_info"},
      {[] { zhuanhuan_guoji(3); }, "z_ctry_ch&camp=3", "UpdateZhenyingInfo"},
      {[] { ui_ty_gzlist_net(1, 7); }, "ty_gzlist&city=1&t=1&page=7", "UI_ty_gzlist", EveryReply},
      {[] { ui_ty_gz_net(1); }, "ty_gz&city=1", "UI_ty_gz"},
      {[] { ui_ty_gzgift_net(1); }, "ty_gzgift&city=1", "UI_ty_gzgift"},
      {[] { ui_ty_gj_net(1, "30001"); }, "ty_gj&city=1&t=1&othersid=30001", "UI_ty_gj"},
      {[] { ui_ty_zk_1net(1); }, "ty_zk&city=1&t=1", "UI_ty_zk1", EveryReply},
      {[] { ui_ty_zk_2net(1); }, "ty_zk&city=1&t=2", "UI_ty_zk2", EveryReply},
      {[] { ui_ty_zk_3net(1); }, "ty_zk&city=1&t=3", "UI_ty_zk3", EveryReply},
      {[] { ui_ty_wingift_net(1, Gift::Bag); }, "ty_wingift&city=1&t=1", "UI_ty_wingift1_3",
       EveryReply},
      {[] { ui_ty_wingift_net(1, Gift::Status); }, "ty_wingift&city=1&t=4", "UI_ty_wingift4",
       EveryReply},
  };
  for (const auto& [send, query, event, hears] : CASES) {
    SCOPED_TRACE(query);
    const std::string heard = event + std::string(" ");
    // A refusal, an error without "ret", and a success that pays nothing.
    for (const char* reply :
         {R"({"ret":1})", R"({"errorNum":9000})", R"({"ret":0,"addgrain":0})"}) {
      send();
      EXPECT_EQ(commands(), query + std::string(" "));
      // Drops the events raised by the sending, so that only those of the reply are compared.
      sent();
      answer(reply);
      const bool done = std::string_view(reply).starts_with(R"({"ret":0)");
      EXPECT_EQ(sentOf({event}), done || hears == EveryReply ? heard : "") << reply;
      // The busy cover must go after a failure as well, or the player could tap nothing more.
      EXPECT_FALSE(busy()) << reply;
    }
  }
}

TEST_F(NationCommandsTest, ARefusalIsToldByItsCode) {
  const auto aid = [] { ui_s_ty_lc_send_net(1, "30001"); };
  const auto occupy = [] { ui_ty_gz_net(1); };
  const auto emigrate = [] { zhuanhuan_guoji(3); };
  const struct {
    std::function<void()> send;
    int ret;
    const char *title, *text;  // a toast has no title
  } CASES[] = {
      {[] { ui_ty_zb_make_net(1); }, 9, nullptr, "qv_ac_100"},
      {aid, 7, "qv_ac_140", "qv_ac_141"},
      {aid, 8, "qv_ac_140", "qv_ac_142"},
      {occupy, 4, nullptr, "qv_ty_gzrsml"},
      {occupy, 99, nullptr, "qv_ty_jdbzlq"},
      {emigrate, 2003, "qv_ac_129", "qv_ac_123"},
      {emigrate, 2020, "qv_ac_129", "qv_ac_124"},
      {emigrate, 2021, "qv_ac_129", "qv_ac_125"},
      {emigrate, 2022, "qv_ac_129", "qv_ac_126"},
      {emigrate, 2023, "qv_ac_129", "qv_ac_127"},
      {emigrate, 2024, "qv_ac_129", "qv_ac_128"},
  };
  for (const auto& [send, ret, title, text] : CASES) {
    send();
    // The refusal also names a cost, an item and a camp; the last check shows that neither the
    // nation nor the grain is touched when "ret" is not 0.
    answer(R"({"needitem":"21137,1","camp":3,"needgrain":5,"ret":)" + std::to_string(ret) + "}");
    EXPECT_EQ(toasts(), title ? "" : "8 " + words(text) + "|") << ret;
    // Each refusal is told in one way only: as an alert if the row has a title, otherwise as a
    // toast.
    EXPECT_EQ(alerted(), title ? words(title) + ": " + words(text) : "") << ret;
    EXPECT_EQ(std::pair(info.zhenying, info.ty_grain), std::pair(2, 0.0)) << ret;
  }
}

// The amounts on the way in and out, each with the toast that names it.
TEST_F(NationCommandsTest, RepliesPayAndCostWhatTheyName) {
  // Everything starts at 1000 and the rows run on one another, so the sums at the end cover the
  // whole table.
  info.coin = info.money = info.ty_grain = info.ty_gredit = 1000;
  me.buySetPack(21107, 60);
  const struct {
    std::function<void()> send;
    const char *reply, *toasts;
  } CASES[] = {
      {[] { ui_s_ty_mj_start_net(); }, R"({"ret":0,"needcoin":10})", "1 银币\t-10|"},
      {[] { ui_ty_zb_make_net(); }, R"({"ret":0,"needmoney":0})", "8 已另换一件|"},
      {[] { ui_ty_dsj_net(); }, R"({"ret":0,"needmoney":20,"addgrain":5,"addcoin":7})",
       "1 金币\t-20|2 获得粮草5|2 银币\t+7|"},
      {[] { ui_s_ty_lc_get_net(9); }, R"({"ret":0,"addgrain":9})", "2 获得粮草9|"},
      {ui_s_ty_lc_up_net, R"({"ret":0,"needmoney":200,"maxnum":150000})", "1 金币\t-200|"},
      {[] { ui_s_ty_lc_send_net(); }, R"({"ret":0,"addcoin":30})", "2 银币\t+30|"},
      {[] { ui_s_ty_shop_buy_net("1", 21124); },
       R"({"ret":0,"needgredit":100,"additem":"21124,1"})", "1 消耗战功:100|8 获得金钥匙|"},
      {[] { ui_ty_gz_net(1); }, R"({"ret":0,"needgrain":50})", "1 消耗粮草50|"},
      {[] { ui_ty_gzgift_net(1); }, R"({"ret":0,"addcoin":3,"addgredit":30,"zld":"1,599,2,599"})",
       "2 银币\t+3|2 获得战功30|"},
      {[] { ui_ty_wingift_net(1, Gift::Bag); },
       R"({"ret":0,"needgredit":100,"addgrain":4,"addrongy":2,"addsw":1,"items":"21122,1"})",
       "1 消耗战功100|2 获得粮草4|2 荣誉\t+2|2 声望\t+1|8 获得金宝箱1个|"},
      {[] { ui_ty_wingift_net(1, Gift::Bag); }, R"({"ret":0,"items":"21122"})", ""},
  };
  for (const auto& [send, reply, told] : CASES) {
    send();
    // The command names the row when a check fails.
    SCOPED_TRACE(commands());
    answer(reply);
    EXPECT_EQ(toasts(), told);
  }
  // Coin: 1000 - 10 + 7 + 30 + 3 = 1030. Gold: 1000 - 20 - 200 = 780. Grain: 1000 + 5 + 9 - 50 + 4
  // = 968. Merit in war: 1000 - 100 + 30 - 100 = 830.
  EXPECT_EQ(std::tuple(info.coin, info.money, info.ty_grain, info.ty_gredit),
            std::tuple(1030, 780, 968, 830));
  // One 21122 came from "21122,1"; the last row names the item without a count and adds nothing.
  EXPECT_EQ(std::pair(me.getPackCount(21122), me.getPackCount(21124)), std::pair(1, 1));
}

TEST_F(NationCommandsTest, AGatheringPaysItsYieldItsWindfallAndTheGeneralsMerit) {
  me.addWujiang(core::Fields(platform::Json{{"id", 601}, {"info", {{"itemid", 11011}}}}));
  const generals::General general = generals::generalOf(601);
  general->office = 3;
  general->merit = 250;
  shared.istymjr = 1;
  ui_s_ty_mj_reward_net(3);
  // The grain comes as a string and is still added as a number. In the windfall, money and grain
  // are 0 and get no toast.
  answer(R"({"ret":0,"addcoin":48000,"addgrain":"19200","additem":"21107,20",
             "rand":{"items":"21105,1","itemsmd5":[{"id":7,"itemid":10141}],"addgem":"20016,2",
                     "money":0,"coin":5,"grain":0,"gredit":20},
             "wjinfo":{"wjid":601,"office":4,"merit":20,"pol":9}})");
  // A rise in office begins the merit anew, and is still a gain.
  EXPECT_EQ(toasts(),
            "2 银币\t+48000|2 获得粮草19200|8 获得陨铁X20|8 获得领悟果x1|8 获得【初】虎头盔|"
            "8 获得1级赤玉x2|2 银币\t+5|2 获得战功20|8 获得功勋70|");
  EXPECT_EQ(std::tuple(general->office, general->merit, general->pol), std::tuple(4, 20, 9));
  EXPECT_EQ(std::tuple(info.ty_grain, info.ty_gredit, shared.istymjr), std::tuple(19200, 20, 0));

  ui_s_ty_mj_reward_net(3);
  sent();
  // An empty item and a general whom the player does not have pay nothing and tell nothing, but
  // the bag is still announced as changed.
  answer(R"({"ret":0,"additem":"","wjinfo":{"wjid":9,"merit":99}})");
  EXPECT_EQ(sentOf({"PackItemChange"}), "PackItemChange ");
  EXPECT_EQ(toasts(), "");
}

TEST_F(NationCommandsTest, AnAnswerIsPaidForAndItsRewardClaimedOnce) {
  info.coin = info.ty_grain = 9000;
  me.buySetPack(21105, 3);
  PetitionOutcome outcome;
  const auto hearing =
      bus.addEventListener(ANSWER_CQ_END, [&](const PetitionOutcome& heard) { outcome = heard; });
  answerChenqing(1, 10001, 3);
  answer(
      R"({"ret":0,"city":1,"curcqid":10001,"answer":3,"currnum":4,"lasttime":77,"reward":"sw,0,9",
             "needcoin":5000,"needgrain":2000,"needitem":"21105,2"})");
  // The answer takes only its costs. The reward is handed on as text in the outcome, with
  // answertypa at 1, and is paid by the claim below.
  EXPECT_EQ(toasts(), "1 银币\t-5000|1 消耗粮草2000|1 消耗领悟果2|");
  EXPECT_EQ(std::tuple(outcome.city, outcome.curcqid, outcome.answer, outcome.currnum,
                       outcome.answertypa, outcome.lasttime, outcome.answerget),
            std::tuple(1, 10001, 3, 4, 1, 77, "sw,0,9"));

  ChenqingGet(1, 10001);
  ChenqingGet(1, 10002);  // sends nothing before the first has its reply
  EXPECT_EQ(commands(), "s_ty_cq_reward&city=1&cqid=10001 ");
  answer(
      R"({"ret":0,"items":"21105,5","othcoin":10,"grain":30,"addgem":"20017,1","exp":40,"sw":0})");
  EXPECT_EQ(toasts(), "8 获得领悟果5|2 银币\t+10|2 获得粮草30|8 获得1级黄玉|2 经验\t+40|");
  // Items: 3 - 2 + 5 = 6. Grain: 9000 - 2000 + 30 = 7030.
  EXPECT_EQ(std::pair(me.getPackCount(21105), info.ty_grain), std::pair(6, 7030.0));
  // The reply to the first claim has freed the way, so the same call now sends.
  ChenqingGet(1, 10002);
  EXPECT_EQ(commands(), "s_ty_cq_reward&city=1&cqid=10002 ");
}

TEST_F(NationCommandsTest, AForgedPieceGoesIntoTheBagAndTheNextOfferIsAskedFor) {
  info.coin = 30'000;
  me.buySetPack(21107, 60);
  ui_ty_zb_makeok_net(9);
  EXPECT_EQ(commands(), "ty_zb_makeok&id=9 ");
  // The last item of the cost has no count and takes nothing: 60 - 50 leaves 10 of item 21107, and
  // 30,000 - 20,000 leaves 10,000 coins.
  answer(R"({"ret":0,"zb":{"id":9,"itemid":90011},"needcoin":20000,"needitems":"21107,50,21105"})");
  EXPECT_TRUE(me.packlib_new.getwjzbItembyphpid(9));
  EXPECT_EQ(opened.back().windowName, "qvzbinfowin");
  EXPECT_EQ(std::pair(info.coin, me.getPackCount(21107)), std::pair(10'000.0, 10));
  // The offer that was forged is used up, so the next one is asked for without a tap and with
  // ref=0, which is not a refresh.
  EXPECT_EQ(commands(), "ty_zb_make&ref=0 ");
}

TEST_F(NationCommandsTest, TheMapLearnsOfAGatheringThoughItsCityWindowHasClosed) {
  keys.ServerTime = 2'200'000'000;  // after January 2038
  core::openPage("qvtymainwin");
  filesCome();
  // The first values belong to stronghold 1, whose time is checked at the end.
  answer(R"({"ret":0,"jdi":"2,0,0","addtime":"2199999000,0,0"})");
  ui_s_ty_mj_start_net(3);
  answer(R"({"ret":0,"needcoin":20000,"starttime":2199999400,"type":1})");
  // No city window is open here. The gathering began 600 seconds ago, so 13800 of its 14400
  // seconds are left.
  EXPECT_EQ(texts({"textarea_4"}), "03:50:00 ");
  ui_s_ty_mj_reward_net(3);
  answer(R"({"ret":0})");
  EXPECT_FALSE(shownAs(stage, "textarea_4"));
  tapOn("btnjudian_1");
  // The stronghold keeps its own time, unharmed by the gathering in city 3 and whole, though it
  // does not fit in a signed 32-bit number.
  EXPECT_EQ(std::any_cast<StatusRequest>(opened.back().data).zltime, 2'199'999'000);
}

TEST_F(NationCommandsTest, TheListOfCampsShowsThePageThatItIsOf) {
  core::openPage("qvtyjudianwin", 1);
  filesCome();
  answer(R"({"ret":0})");
  ui_ty_gz_net(1);
  tapOn("btn_right");
  EXPECT_FALSE(shownAs(stage, "btn_attack") || shownAs(stage, "empty")) << "they were page 1's";
  // This answers the occupation sent before he turned the page, and the next line answers the
  // request for page 2. After both, only page 2 and its camp may show.
  answer(R"({"ret":0,"page":4,"list":[{"pos":25,"username":"甲","addtime":0}]})");
  answer(R"({"ret":0,"status":1,"list":[{"pos":9,"username":"乙","addtime":0}]})");
  EXPECT_EQ(texts({"text_page", "text_name"}), "2/7 乙 ");
}

TEST_F(NationCommandsTest, AnEarlierListDoesNotTurnThePageBack) {
  core::openPage("qvtyjudianwin", 1);
  filesCome();
  answer(R"({"ret":0})");
  ui_ty_gzlist_net(1, 1);  // a countdown has run out
  tapOn("btn_right");
  // The list of page 1 was asked for first and comes after the turn. Its status still counts and
  // shows the button, but its page must not replace page 2.
  answer(R"({"ret":0,"status":2,"list":[{"pos":1,"username":"甲","addtime":0}]})");
  EXPECT_EQ(texts({"text_page"}), "2/7 ");
  EXPECT_TRUE(shownAs(stage, "btn_lingqu"));
  answer(R"({"ret":0,"status":2,"list":[{"pos":9,"username":"乙","addtime":0}]})");
  EXPECT_EQ(texts({"text_page", "text_name"}), "2/7 乙 ");
}

TEST_F(NationCommandsTest, TimeAwayCountsForTheSiegeAndItsCamps) {
  // At the time set below the siege has run for 3500 of its 3600 seconds, and the camp for 14340
  // of its 14400.
  constexpr const char* OCCUPYING = R"({"ret":0,"status":1,"mytime":1699996500,
      "list":[{"pos":1,"username":"甲","addtime":1699985660}]})";
  keys.ServerTime = 1'700'000'000;
  core::openPage("qvtyjudianwin", 1);
  filesCome();
  answer(OCCUPYING);
  EXPECT_EQ(texts({"text_time", "text_name"}), "00:01:40 甲 ");
  core::send(core::STOP_WAR_PROCESS);
  // The time away is set between the stop and the reset, since the reset is what takes it into
  // account: 90 seconds leave the siege 10 of its 100, and the camp's 60 are over.
  model::JData::getInstance().timeAdd = 90;
  core::send(core::RESET_WAR_PROCESS);
  EXPECT_EQ(texts({"text_time"}), "00:00:10 ");
  EXPECT_FALSE(shownAs(stage, "text_name"));

  // Now mytime lies a full 3600 seconds back, so each further reply describes a siege that is over
  // and the window has to ask again.
  keys.ServerTime += 100;
  int asked = 0;
  for (int seconds = 0; seconds < 30; ++seconds) {
    pass(std::chrono::seconds(1));
    if (commands().empty()) continue;
    ++asked;
    answer(OCCUPYING);
  }
  // Ten of the thirty seconds run out the countdown, and the other twenty hold ten requests. The
  // tolerance of 1 allows for the edges.
  EXPECT_NEAR(asked, 10, 1) << "every two seconds after its end";
}

TEST_F(NationCommandsTest, OnlyItsOwnDecisionEndsASiege) {
  core::openPage("qvtyjudianwin", 1);
  filesCome();
  answer(R"({"ret":0})");
  sent();
  // City 2 comes first: its decision must leave the window of city 1 open, which the second round
  // then closes.
  for (const int city : {2, 1}) {
    ui_ty_zk_1net(city);
    answer(R"({"ret":0,"list":[{"gjinfo":"1,600,2,90"}]})");
    EXPECT_EQ(sentOf({core::OPEN_MAINWINDOW.type}), city == 1 ? "open_mainwindow " : "");
  }
}

TEST_F(NationCommandsTest, AClaimThatEndsTheSiegeLeavesHimWhereHeHasGone) {
  for (const bool stays : {false, true}) {
    core::openPage("qvtyjudianwin", 1);
    filesCome();
    answer(R"({"ret":0,"status":2})");
    tapOn("btn_lingqu");
    // He goes elsewhere before the reply comes. The toast is told in both cases, but only a player
    // who stayed is taken to the map.
    if (!stays) core::openPage("mainwin");
    pass(display::DOUBLE_TAP);
    sent();
    answer(R"({"ret":0,"zld":"1,90,2,600"})");
    EXPECT_EQ(sentOf({core::OPEN_MAINWINDOW.type}), stays ? "open_mainwindow " : "");
    EXPECT_EQ(toasts(), "8 " + words("qv_ty_gjdybzl") + "|");
  }
}

// Only the counts that are hit exactly are told to the server's players.
struct NationNoticesTest : NationCommandsTest {
  MessageServer server{*this};

  NationNoticesTest() {
    game.serverid = "21";
    info.myName = "<b>云";
    server.connect();
  }
  std::string notices() {
    // A closing mark is sent after whatever the command sent. Messages are then read until the
    // mark has come, which proves that none is still under way, and the mark is cut off. A check
    // for no notice therefore needs no waiting time.
    actions::sendSystemNotice("完");
    std::string all;
    while (!all.ends_with("ggmsg,21,完")) all += server.heard();
    return all.substr(0, all.size() - std::string_view("ggmsg,21,完").size());
  }
  static std::string notice(const char* key, const char* user) {
    return "ggmsg,21," +
           core::Language::getstr(key, {{"name", "蜀国"}, {"judian", "汉中据点"}, {"user", user}});
  }
};

TEST_F(NationNoticesTest, TheOwnNationsDegreesAreProclaimed) {
  core::openPage("qvtyjudianwin", 1);
  filesCome();
  answer(R"({"ret":0,"status":2})");
  // The player's nation is 2, so the second pair counts: the 600 of nation 1 proclaims nothing,
  // and neither does 210, which is past 200 but not on a mark.
  for (const auto& [zld, key] : {std::pair{"1,600,2,90", (const char*)nullptr},
                                 {"1,90,2,100", "qv_ty_xxzld1"},
                                 {"1,90,2,200", "qv_ty_xxzld2"},
                                 {"1,90,2,210", nullptr},
                                 {"1,90,2,400", "qv_ty_xxzld3"},
                                 {"1,90,2,600", "qv_ty_xxzld4"}}) {
    forgetCommands();  // drops the map's, for example, which opens at 600
    ui_ty_gzgift_net(1);
    answer(R"({"ret":0,"firstn":"<i>羽","zld":")" + std::string(zld) + "\"}");
    // The name comes from the reply as "<i>羽" and has to be escaped, or other players' windows
    // would read it as markup.
    EXPECT_EQ(notices(), key ? notice(key, "&lt;i&gt;羽") : "") << zld;
  }
}

TEST_F(NationNoticesTest, ADegreeIsProclaimedForItsOwnStrongholdWhicheverIsInSight) {
  // Stronghold 3 is in sight while the reply is for number 1, and the notice must name the latter.
  core::openPage("qvtyjudianwin", 3);
  filesCome();
  forgetCommands();
  ui_ty_gzgift_net(1);
  answer(R"({"ret":0,"firstn":"羽","zld":"1,90,2,100"})");
  EXPECT_EQ(notices(), notice("qv_ty_xxzld1", "羽"));
}

TEST_F(NationNoticesTest, NotableVictoriesAreProclaimed) {
  // The number is the count of victories before this one: 4 and a win make 5, which is a mark,
  // while 5 and a win make 6, which is not. The other marks are 15, 20, 30 and 60. A lost fight at
  // 14 adds nothing and stays silent.
  for (const auto& [before, result, key] : {std::tuple{4, "win", "qv_ty_judjs1"},
                                            {5, "win", (const char*)nullptr},
                                            {14, "lost", nullptr},
                                            {14, "win", "qv_ty_judjs2"},
                                            {19, "win", "qv_ty_judjs5"},
                                            {29, "win", "qv_ty_judjs3"},
                                            {59, "win", "qv_ty_judjs4"}}) {
    ui_ty_gj_net(1, "30001", before);
    answer(R"({"ret":0,"info":{"result":")" + std::string(result) + "\"}}");
    EXPECT_EQ(notices(), key ? notice(key, "&lt;b&gt;云") : "") << before;
  }
}

}  // namespace
}  // namespace nation
