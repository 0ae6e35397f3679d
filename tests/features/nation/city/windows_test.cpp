/*
 * Opens the city's windows one at a time, writes the server's replies by hand, and checks texts,
 * panels and the commands that go out. CityWindowsTest sets the clock, two generals and a full
 * purse; enterCity and enterPetitions open a window and answer the request that this sends.
 * Replies are given in the order of the requests, so a test can hold one back, move to another tab
 * or city, and then let it come late. Server time is set by hand, which makes each countdown a
 * matter of plain subtraction.
 */
#include "core/language.h"
#include "features/friends/commands.h"
#include "features/generals/shared/looks.h"
#include "features/nation/city/commands.h"
#include "model/petitions.h"
#include "support/block_fixture.h"
#include "support/dialog_fixture.h"
#include "ui/widgets/button.h"

namespace {

using namespace std::chrono_literals;
using platform::Json;

// The windows of a city whose general is on duty, with replies that the test writes.
struct CityWindowsTest : DialogFixture {
  // The start times in the replies count back from this moment: 1699994243, for example, lies 5757
  // seconds before it.
  static constexpr std::int32_t NOW = 1'700'000'000;

  CityWindowsTest()
      : DialogFixture({"qvtyinfowin", "qvtysetingwin", "qvtychenqingwin", "qvtycqgetwin",
                       "qvtyliangcangtwin", "qvtylckrwin", "qvtyzylcwin"}) {
    me.addWujiang(core::Fields(Json{{"id", 601}, {"info", {{"itemid", 11011}}}}));
    me.addWujiang(core::Fields(Json{{"id", 602}, {"info", {{"itemid", 12011}}}}));
    keys.ServerTime = NOW;
    // Enough to pay for what is bought here; a test that wants a refusal for lack of money lowers
    // the sum itself.
    info.coin = info.money = 1'000'000;
    info.vip = 5;
  }

  // He sees what he taps: a touch that follows at once would only end a double tap.
  void tapOn(std::string_view id) {
    clock.advance(display::DOUBLE_TAP);
    DialogFixture::tapOn(id);
  }
  // Opens the city with general 601 on duty. In a gathering the second value is the choice of
  // hours and the third the start in server seconds; without one the reply has no "mji" at all.
  void enterCity(std::int32_t city = 1, Json gathering = nullptr) {
    core::openWindow("qvtyinfowin", city);
    Json reply{{"ret", 0}, {"dis", 601}, {"disi", "601"}, {"type", 1}};
    if (!gathering.is_null()) reply["mji"] = std::move(gathering);
    answer(reply.dump());
  }
  // The tap on tab2 sends the request for petitions, and the reply given here is the answer to it.
  void enterPetitions(const char* reply) {
    enterCity();
    tapOn("tab2");
    answer(reply);
  }
  bool showing(std::string_view id) { return shownAs(stage, id); }
  std::string text(std::string_view id) { return named<display::Text>(stage, id).text(); }
  static std::string words(const char* key) { return core::Language::getstr(key); }
  // Reads the commands and then forgets them, so that the next check starts from nothing.
  std::string asked() {
    const std::string all = commands();
    forgetCommands();
    return all;
  }
};

TEST_F(CityWindowsTest, AGatheringWhoseTimeIsOverIsFinishedWhateverItsStatus) {
  // Choice 1 lasts four hours, which is 14400 seconds, so this gathering ends exactly now and its
  // yield is shown.
  enterCity(1, {1, 1, NOW - 14400, 1, "38400,11700,1"});
  EXPECT_EQ(texts({"text_getcoin", "text_getliangcao", "text_getother"}), "x38400 x11700 x1 ");
  enterCity(1, {1, 9, NOW - 14400, 1, "38400,11700,1"});  // an unknown time counts as the longest
  // The longest choice is twelve hours: 43200 seconds less the 14400 that have gone leave 28800,
  // or eight hours.
  EXPECT_EQ(text("text_time"), "08:00:00");
}

TEST_F(CityWindowsTest, ItsTimesAreRightAfterJanuary2038) {
  // This is beyond 2147483647, the largest signed 32-bit number; a time squeezed into one would
  // turn negative.
  keys.ServerTime = 2'200'000'000;
  core::openWindow("qvtyliangcangtwin");
  answer(R"({"ret":0,"granary":"5,120000","curdate":2200000000,"sendi":["甲,1,2199999990"]})");
  // The record is ten seconds old. The first line is the title, so the heading of its age group is
  // the second.
  EXPECT_EQ(BlockFixture::wordsOf(named(stage, "records")).at(1), words("qv_yzlcqyt"));

  enterCity(1, {1, 3, 2'199'985'600, 1, "38400,11700,1"});
  EXPECT_EQ(text("text_time"), "08:00:00");
  enterCity();
  nation::ui_s_ty_mj_start_net(1);
  answer(R"({"ret":0,"type":1,"starttime":2199996400,"gift":"38400,11700,1"})");
  // The reply to the start has its own start time, 3600 seconds ago: 14400 less 3600 leaves three
  // hours.
  EXPECT_EQ(text("text_time"), "03:00:00");

  tapOn("tab2");
  answer(R"({"ret":0,"currnum":2,"cqid":10001,"lasttime":2199999940})");
  tapOn("btn_set1");
  tapOn("button_cqqueren");
  answer(R"({"ret":0,"city":1,"curcqid":10001,"answer":1,"currnum":1,"lasttime":2199999940})");
  // A petition takes 5760 seconds to come. The last came 60 seconds ago, which leaves 5700, or one
  // hour and 35 minutes.
  EXPECT_EQ(text("text_cqtime"), "01:35:00");
}

TEST_F(CityWindowsTest, WhatComesLateShowsOnlyUnderItsOwnTab) {
  // Of the 14400 seconds 14390 have gone, so the gathering has ten seconds left.
  enterCity(1, {1, 1, NOW - 14390, 1, "38400,11700,1"});
  tapOn("tab2");
  pass(5s);  // the busy cover gives up
  tapOn("tab1");
  answer(R"({"ret":0,"currnum":2,"cqid":10001,"lasttime":0})");
  EXPECT_TRUE(showing("panel_caiji") && !showing("panel_chenqing"));
  tapOn("tab2");
  // The late reply was kept although it was not shown, so the tab has no need to ask again.
  EXPECT_EQ(asked(), "");
  // With the five seconds above this makes eleven, one more than was left. The end of the
  // gathering must not bring its panel forward over the petitions.
  pass(6s);  // the gathering ends
  EXPECT_TRUE(showing("panel_chenqing") && !showing("panel_caiji"));
  tapOn("tab1");
  EXPECT_EQ(text("text_getcoin"), "x38400");

  enterCity(3);
  tapOn("btn_dashangj");
  // The merchant's request is still open when the petitions are asked for. His reply comes first
  // and must neither show his panel now nor bring it back under tab1.
  tapOn("tab2");
  answer(R"({"ret":0,"freenum":0,"num":0})");
  EXPECT_FALSE(showing("panel_dashangjia"));
  answer(R"({"ret":0,"currnum":2,"cqid":30001,"lasttime":0})");
  tapOn("tab1");
  EXPECT_TRUE(showing("panel_caiji") && !showing("panel_dashangjia"));
}

TEST_F(CityWindowsTest, WhatWasAskedInAnotherCityShowsNothingHere) {
  enterCity(3);
  tapOn("btn_dashangj");
  tapOn("tab2");
  core::send(core::CLOSE_WINDOW, "qvtyinfowin");
  core::openWindow("qvtyinfowin", 1);
  // Three replies are due, in the order of their requests: the merchant's and the petitions of
  // city 3, then the opening of city 1. Only the last belongs to the window that is open now.
  answer(R"({"ret":0,"freenum":0,"num":0})");
  answer(R"({"ret":0,"currnum":2,"cqid":30001,"lasttime":0})");
  answer(R"({"ret":0,"dis":601,"disi":"601","type":1})");
  EXPECT_TRUE(showing("panel_caiji") && !showing("panel_dashangjia"));
  tapOn("tab2");
  // The petition of city 3 was not taken for that of city 1, so the tab has to ask.
  EXPECT_EQ(asked(), "s_ty_cq_open&city=1 ");
}

TEST_F(CityWindowsTest, AGatheringBeginsAsSoonAsHeHasChosenItsHours) {
  enterCity();
  nation::ui_s_ty_mj_chtime_net(1, 3);
  answer(R"({"ret":0,"t":3})");
  // The new hours came by a reply while the window was open. One tap is then enough, and only the
  // start is sent.
  tapOn("btn_muji");
  EXPECT_EQ(commands(), "s_ty_mj_start&city=1 ");
}

TEST_F(CityWindowsTest, OfTwoGeneralsTappedInTurnEachStandsForHimself) {
  core::openWindow("qvtyinfowin", 1);
  answer(R"({"ret":0,"dis":0,"disi":"","type":1})");
  tapOn("btn_wjadd");
  tapOn("general_601");
  pass(5s);  // the busy cover gives up
  tapOn("general_602");
  EXPECT_EQ(commands(), "s_ty_mj_dispatch&city=1&rid=601&t=1 s_ty_mj_dispatch&city=1&rid=602&t=2 ");
  // The replies answer the requests in turn: 601 is accepted and 602 refused. The refusal must not
  // undo the first dispatch, nor may the later tap put 602 in his place, so the gathering that
  // starts carries the name of 601.
  answer(R"({"ret":0,"disi":"601"})");
  answer(R"({"ret":1})");
  nation::ui_s_ty_mj_start_net(1);
  answer(R"({"ret":0,"type":1,"starttime":1700000000,"gift":"1,1,1"})");
  EXPECT_EQ(text("text_mj_name"), generals::nameOf(*generals::generalOf(601)));
}

TEST_F(CityWindowsTest, AnEarnedRewardOutlastsTheCountdownAndARefusedClaimBlocksNothing) {
  // The last petition came 5757 seconds ago, so the next is three seconds away. The four seconds
  // that pass below carry the countdown over its end.
  enterPetitions(R"({"ret":0,"currnum":2,"cqid":10001,"lasttime":1699994243})");
  tapOn("btn_set1");
  tapOn("button_cqqueren");
  answer(R"({"ret":0,"city":1,"curcqid":10001,"answer":1,"currnum":1,"lasttime":1699994243,
             "reward":"coin,0,10000"})");
  EXPECT_EQ(text("text_wenti"), words("r_10001_1"));
  pass(4s);  // one more petition comes
  EXPECT_EQ(commands(), "s_ty_cq_open&city=1 ");
  answer(R"({"ret":0,"currnum":2,"cqid":10002,"lasttime":1700000000})");
  pass(30s);
  EXPECT_EQ(commands(), "");
  // The new petition raises the count to 2, but the earned outcome stays in sight until he
  // confirms it.
  EXPECT_EQ(texts({"text_num", "text_wenti"}), "2/15 " + words("r_10001_1") + " ");
  tapOn("button_cqqueren");
  EXPECT_EQ(commands(), "s_ty_cq_reward&city=1&cqid=10001 ");
  // After the first refusal the outcome remains, so that he can try again; the second tap sends
  // the claim and the request for the next petition together.
  answer(R"({"ret":1})");
  EXPECT_EQ(text("text_wenti"), words("r_10001_1"));
  tapOn("button_cqqueren");  // he tries once more, and goes on whatever comes of it
  EXPECT_EQ(commands(), "s_ty_cq_reward&city=1&cqid=10001 s_ty_cq_open&city=1 ");
  answer(R"({"ret":1})");
  answer(R"({"ret":0,"currnum":2,"cqid":10002,"lasttime":1700000000})");
  EXPECT_EQ(text("text_wenti"), words("q_10002"));
  tapOn("button_cqqueren");  // the choice has gone with the petition that it answered
  EXPECT_EQ(asked(), "");
}

TEST_F(CityWindowsTest, ALeftRewardIsClaimedAndTheNextVisitAsksForTheNextPetition) {
  enterPetitions(R"({"ret":0,"currnum":2,"cqid":10001,"lasttime":0})");
  tapOn("btn_set1");
  tapOn("button_cqqueren");
  answer(R"({"ret":0,"city":1,"curcqid":10001,"answer":1,"currnum":1,"reward":"coin,0,10000"})");
  // Changing the tab claims the reward. The claim is refused, yet the answered petition is not
  // shown again: the next visit asks for another.
  tapOn("tab1");
  answer(R"({"ret":1})");
  tapOn("tab2");
  EXPECT_EQ(commands(), "s_ty_cq_open&city=1 ");
  answer(R"({"ret":0,"currnum":1,"cqid":10002,"lasttime":1699994243})");
  EXPECT_EQ(text("text_wenti"), words("q_10002"));

  tapOn("btn_set1");
  pass(4s);
  // The reply names the same petition, 10002, with a higher count. A choice is dropped only when
  // the petition itself changes.
  answer(R"({"ret":0,"currnum":2,"cqid":10002,"lasttime":1700000000})");  // one more has come
  tapOn("button_cqqueren");
  EXPECT_EQ(asked(), "s_ty_cq_answer&city=1&cqid=10002&answer=1 ") << "his choice stays";
}

TEST_F(CityWindowsTest, ARefusedPetitionIsAskedForAgainAndAnUnknownOneCountsAsNone) {
  enterPetitions(R"({"ret":1})");
  // A refused list is not kept, so coming back to the tab sends the request once more.
  tapOn("tab1");
  tapOn("tab2");
  EXPECT_EQ(commands(), "s_ty_cq_open&city=1 ");
  // No petition in ChenqingLib has this id. The count is shown as the server gave it, but the text
  // says that there is none and the answers are hidden.
  answer(R"({"ret":0,"currnum":2,"cqid":19999,"lasttime":0})");
  EXPECT_EQ(texts({"text_num", "text_wenti"}), "2/15 " + words("qv_ty_qmyzmy") + " ");
  EXPECT_FALSE(showing("panel_answers"));

  // A copy of the first petition is added under the unknown id, which makes the same reply
  // meaningful.
  model::ChenqingData plain = model::ChenqingLib::getInstance().list.front();
  plain.id = 19999;
  plain.answers[0].select = "qv_queding";  // its text has no note of a cost
  model::ChenqingLib::getInstance().list.push_back(plain);
  enterPetitions(R"({"ret":0,"currnum":2,"cqid":19999,"lasttime":0})");
  // The cost is split off from the words of an answer. The first answer has none, so its need is
  // empty and leaves two spaces in a row.
  EXPECT_EQ(texts({"text_ans1", "text_ans1need", "text_ans2need"}),
            words("qv_queding") + "  （银币10000） ");
}

TEST_F(CityWindowsTest, OnlyARefreshThatSucceededIsPraised) {
  const char* OFFER = R"({"ret":0,"zb":{"id":9,"itemid":90011},"refnum":1,"_num":0})";
  enterCity();
  tapOn("tab0");
  answer(OFFER);
  tapOn("btn_gf_shuaxin");
  EXPECT_EQ(commands(), "ty_zb_make&ref=1 ");
  answer(R"({"ret":1})");
  EXPECT_EQ(toasts(), "8 " + words("qv_ac_100") + "|");
  // A request with 0 only asks for the offer, so its success earns no praise; a refresh is sent
  // with 1.
  nation::ui_ty_zb_make_net(0);
  answer(OFFER);
  EXPECT_EQ(toasts(), "");
  tapOn("btn_gf_shuaxin");
  answer(OFFER);
  EXPECT_EQ(toasts(), "8 " + words("qv_ty_sxcg") + "|");
}

TEST_F(CityWindowsTest, WhatHasBeenForgedIsOfferedNoMore) {
  me.packlib_new.setOldPackData("21107,99");
  enterCity();
  tapOn("tab0");
  answer(R"({"ret":0,"zb":{"id":9,"itemid":90011},"refnum":0,"_num":0})");
  tapOn("btn_gf_dazao");
  answer(R"({"ret":0,"zb":{"id":9,"itemid":90011}})");
  // The forged piece opens a window of its own, which is closed so that the taps below reach the
  // workshop.
  core::send(core::CLOSE_WINDOW, "qvzbinfowin");
  // After the forging the next offer is asked for at once, and ten seconds after each refusal
  // again. Meanwhile no name is shown and the forge button sends nothing, or the piece that has
  // been made could be ordered twice.
  for (int refusals = 0; refusals < 3; ++refusals) {
    EXPECT_EQ(commands(), "ty_zb_make&ref=0 ") << refusals;
    answer(R"({"ret":1})");
    EXPECT_FALSE(showing("text_zbname"));
    tapOn("btn_gf_dazao");
    EXPECT_EQ(commands(), "");
    pass(10s);
  }
  answer(R"({"ret":0,"zb":{"id":10,"itemid":90012},"refnum":0,"_num":1})");
  pass(500ms);
  tapOn("btn_gf_dazao");
  EXPECT_EQ(commands(), "ty_zb_makeok&id=10 ");
}

TEST_F(CityWindowsTest, APieceThatOnlyTheServerKnowsIsNotForged) {
  info.coin = 99999;
  me.packlib_new.setOldPackData("21107,99");
  enterCity();
  tapOn("tab0");
  answer(R"({"ret":0,"zb":{"id":9,"itemid":90011},"refnum":0,"_num":0})");
  tapOn("btn_gf_shuaxin");
  // Item 90099 cannot be shown. The name of the piece before has to vanish, since it would stand
  // for something else, and the button must not send the new id.
  answer(R"({"ret":0,"zb":{"id":10,"itemid":90099},"refnum":1,"_num":0})");
  EXPECT_FALSE(shownAs(stage, "text_zbname")) << "that was the piece before";
  pass(500ms);
  tapOn("btn_gf_dazao");
  EXPECT_EQ(commands(), "");
}

TEST_F(CityWindowsTest, TheHoursAreOnlySentWhenTheyHaveChanged) {
  const struct {
    nation::GatheringTime opened;
    // The opened time is the choice of hours followed by the city, and the price goes by the city.
    // Row one picks the choice it already has and row four, with the unknown choice 7, picks none;
    // both close without sending. The rows between send the new choice.
    const char *box, *price, *sends;
  } CASES[] = {{{2, 1}, "btn_set2", "60000", ""},
               {{2, 1}, "btn_set3", "60000", "s_ty_mj_chtime&city=1&t=3 "},
               {{2, 3}, "btn_set1", "90000", "s_ty_mj_chtime&city=3&t=1 "},
               {{7, 3}, nullptr, "90000", ""}};
  for (const auto& [time, box, price, sends] : CASES) {
    core::openWindow("qvtysetingwin", time);
    EXPECT_EQ(text("textarea_15"), price);
    if (box) tapOn(box);
    tapOn("button_queren");
    EXPECT_EQ(asked(), sends);
    EXPECT_FALSE(dialog("qvtysetingwin"));
  }
}

// No screen opens this dialog, nor the next.
TEST_F(CityWindowsTest, ThePetitionDialogSendsAnAnswerThatCanBePaid) {
  const auto ask = [this](const char* reply) {
    core::openWindow("qvtychenqingwin", core::Fields(Json{{"cityid", 1}}));
    EXPECT_EQ(commands(), "s_ty_cq_open&city=1 ");
    answer(reply);
  };
  ask(R"({"ret":0,"currnum":2,"cqid":10001,"lasttime":0})");
  EXPECT_EQ(texts({"text_num", "text_wenti"}),
            words("qv_ac_1004") + "2/15 " + words("q_10001") + " ");
  // Without a choice the button sends nothing.
  tapOn("button_queren");
  EXPECT_EQ(asked(), "");
  // The third answer costs 50,000, so this is one coin short. Two boxes are tapped, and the later
  // one counts.
  info.coin = 49'999;
  tapOn("btn_set2");
  tapOn("btn_set3");
  tapOn("button_queren");
  EXPECT_EQ(toasts() + asked(), "8 " + words("qv_ac_230") + "|");
  info.coin = 50'000;
  tapOn("button_queren");
  EXPECT_EQ(asked(), "s_ty_cq_answer&city=1&cqid=10001&answer=3 ");
  tapOn("button_canle");
  EXPECT_FALSE(dialog("qvtychenqingwin"));

  ask(R"({"ret":0,"currnum":0,"lasttime":0})");
  EXPECT_EQ(text("text_wenti"), words("qv_ac_1005"));
  // With no petition to answer the same button just closes the dialog.
  tapOn("button_queren");
  EXPECT_FALSE(dialog("qvtychenqingwin"));
}

TEST_F(CityWindowsTest, BothOutcomeDialogsClaimAnEarnedRewardWhenTheyClose) {
  for (const char* name : {"qvtychenqingwin", "qvtycqgetwin"})
    for (const int earned : {1, 0}) {
      core::openWindow(name, core::Fields(Json{{"city", 1},
                                               {"curcqid", 10001},
                                               {"answer", 4},
                                               {"currnum", 2},
                                               {"answertypa", earned},
                                               {"lasttime", NOW}}));
      EXPECT_TRUE(showing("text_wenti") || showing("texet_answer"));
      // The two dialogs keep their text under different ids, so the one that shows is read. The
      // answer is 4 in both rounds; answertypa decides whether the words are those of outcome 3 or
      // 4.
      EXPECT_EQ(text(showing("text_wenti") ? "text_wenti" : "texet_answer"),
                words(earned ? "r_10001_3" : "r_10001_4"));
      tapOn("button_queren");
      EXPECT_FALSE(dialog(name));
      // The claim follows the closing a moment later, not within the tap.
      pass(10ms);
      EXPECT_EQ(commands(), earned ? "s_ty_cq_reward&city=1&cqid=10001 " : "") << name;
      // A claim without its reply would hold back the next one, and the following round would see
      // nothing sent.
      if (earned) answer(R"({"ret":0})");
    }
}

TEST_F(CityWindowsTest, TheGranaryGroupsItsRecordsByTheirAgeAndKeepsNamesOutOfTheMarkup) {
  core::openWindow("qvtyliangcangtwin");
  // The ages against curdate are: 60 seconds in the future, 10 and 20 seconds, 90000 seconds,
  // which is over a day, and 10 again.
  answer(R"({"ret":0,"granary":"5,120000","curdate":1000000,"lqNum":0,
             "sendi":["<b>甲,1,1000060","乙,1,999990","丙,2,999980","丁,1,910000","戊,1,999990"]})");
  const auto& lines = named(stage, "records");
  const std::string first = words("qv_yzlcqyt"), helped = words("qv_yzlcjeji");
  // A heading is written when the age group differs from that of the record before, so the first
  // heading comes twice and the records keep the server's order. The one from the future has no
  // heading, and its name shows "<b>" as plain characters.
  EXPECT_EQ(BlockFixture::wordsOf(lines),
            (BlockFixture::Words{words("qv_yzlcxmljl"), "<b>甲" + helped, first, "乙" + helped,
                                 "丙" + words("qv_yzlcqingnang"), words("qv_yzlcqlt"),
                                 "丁" + helped, first, "戊" + helped}));
}

TEST_F(CityWindowsTest, OnlyAListSaysWhoIsAFriendAndWhomHeMayAid) {
  const auto open = [this](const char* list) {
    // The window is closed first, so that each opening sends a request for the list to answer.
    core::send(core::CLOSE_WINDOW, "qvtyzylcwin");
    core::openWindow("qvtyzylcwin");
    answer(list);
  };
  const auto active = [this](const char* aid) {
    return named<ui::BrelNewButton>(stage, aid).enabledEx();
  };
  open(R"({"ret":1})");
  // A refused list tells nothing about friends, so the text stays empty; only a list that came
  // empty says that there are none.
  EXPECT_EQ(text("empty_text"), "");
  open(R"({"ret":0,"list":[]})");
  EXPECT_EQ(text("empty_text"), words("qv_ty_no_friends"));

  info.vip = 6;
  open(R"({"ret":0,"list":[{"sid":7,"yz1":0,"yz2":0,"level":9},{"sid":8,"yz1":0,"yz2":0}]})");
  tapOn("yuanzhuBtn2");
  answer(R"({"ret":0,"fid":7,"t":2})");
  friends::friend_del("8");
  answer(R"({"ret":0,"sid":8})");
  // The aid of kind 2 to friend 7 is spent, and taking friend 8 off the list must not give it
  // back. Only the fresh list below, with yz2 at 0, does.
  EXPECT_TRUE(active("yuanzhuBtn1") && !active("yuanzhuBtn2"));
  friends::friend_YZinitlist();
  answer(R"({"ret":0,"list":[{"sid":7,"yz1":0,"yz2":0}]})");
  EXPECT_TRUE(active("yuanzhuBtn2"));
}

TEST_F(CityWindowsTest, TheMerchantSellsTheOtherGoodsOnceTheirPriceIsKnown) {
  enterCity(3);
  tapOn("btn_dashangj");
  answer(R"({"ret":0,"freenum":0,"num":0})");
  tapOn("btn_sj_gm1");
  tapOn("btn_sj_gm2");
  // The second tap sends nothing while the first purchase waits for its reply. Even a refusal ends
  // the wait.
  EXPECT_EQ(commands(), "ty_dsj&index=1 ");
  answer(R"({"ret":1})");
  tapOn("btn_sj_gm2");
  EXPECT_EQ(commands(), "ty_dsj&index=2 ");
}

TEST_F(CityWindowsTest, TheGranaryIsEmptiedAndEnlargedWithinItsLimits) {
  const auto open = [this](const char* granary, int today) {
    core::send(core::CLOSE_WINDOW, "qvtyliangcangtwin");
    core::openWindow("qvtyliangcangtwin");
    answer(Json{{"ret", 0}, {"granary", granary}, {"lingquNum", today}}.dump());
  };
  // The granary holds its stock, then its capacity. An empty one and a day's total of 750,000 each
  // open an alert; one below that total, the whole stock of 5 is still asked for.
  const struct {
    const char* granary;
    int today;
    const char *sends, *alert;
  } COLLECTED[] = {{"0,100000", 0, "", "qv_liangcangts"},
                   {"5,100000", 750'000, "", "qv_ac_235"},
                   {"5,100000", 749'999, "s_ty_lc_get&count=5 ", nullptr}};
  for (const auto& [granary, today, sends, alert] : COLLECTED) {
    open(granary, today);
    // Forgets the granary's own opening, so that only an alert can be counted.
    opened.clear();
    tapOn("button_kuozhan");
    EXPECT_EQ(asked(), sends);
    // It has to stop here on a mismatch, because the next lines read opened[0].
    ASSERT_EQ(opened.size(), alert ? 1u : 0u);
    if (alert) {
      EXPECT_EQ(std::any_cast<core::Alert>(opened[0].data).text(), words(alert));
    }
    core::send(core::CLOSE_WINDOW, "alert");
  }

  const struct {
    int capacity, gold;
    const char *shown, *cost, *refusal;
  } ENLARGED[] = {{120'000, 200, "100000 150000 ", "200", "qv_ty_tsybbz"},
                  {100'000, 201, "100000 150000 ", "200", nullptr},
                  {450'000, 9999, "450000 500000 ", "1500", nullptr},
                  {500'000, 9999, "500000 - ", nullptr, "qv_yidaoshangxian"}};
  for (const auto& [capacity, gold, shown, cost, refusal] : ENLARGED) {
    info.money = gold;
    core::openWindow("qvtylckrwin", capacity);
    EXPECT_EQ(texts({"text_curzhenqi", "text_nextzhenqi"}), shown);
    EXPECT_EQ(showing("text_needmony") ? text("text_needmony") : "none", cost ? cost : "none");
    tapOn("btn_cuilian");
    EXPECT_EQ(toasts() + asked(), refusal ? "8 " + words(refusal) + "|" : "s_ty_lc_up ");
    core::send(core::CLOSE_WINDOW, "qvtylckrwin");
  }
}

}  // namespace
