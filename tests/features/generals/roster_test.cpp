/*
 * Checks whom the roster page shows and frames, which slots, skills and buttons it opens for him,
 * and how its lists and popups behave. Most tests open the page over a roster made here, tap, and
 * answer the command with a new order. A recurring rule is that a late reply or event may refresh
 * the page but not replace what the player has chosen since. The head tiles are tested on the page
 * and also alone on the stage.
 */
#include "actions/steps.h"
#include "features/generals/shared/head_tile.h"
#include "fixture.h"

namespace {

using generals::General;

struct GeneralsRosterTest : GeneralsFixture {
  bool framed(const char* tile) { return named<generals::QVWJHeadItemWin>(stage, tile).framed(); }
  // Returns the numbers of the slots that react to a tap, so "134" means that only the second is
  // locked.
  std::string openSlots() {
    std::string open;
    for (const std::string slot : {"1", "2", "3", "4"})
      if (named(stage, "cunrt_" + slot).touchable()) open += slot;
    return open;
  }
  int skillsInColour() {
    int count = 0;
    for (const std::string frame : {"1", "2", "3", "4", "5"})
      count += named(named<display::Container>(stage, "cunrtl_" + frame), "skill").grey() == 0;
    return count;
  }
};

TEST_F(GeneralsRosterTest, TheLastOfTheOrderIsShownAndAGearChangeKeepsTheSelection) {
  const General last = recruit(1, 11011, R"({"status":1,"tongs":11})");
  recruit(2, 11021, R"({"status":1,"tongs":22})");
  // This replaces the order "1,2" that recruit has built. The general 1 now stands last, so the
  // page must go by the order and not by the ids.
  info.wjpos[0] = "2,1";
  info.wjopos = {2, 1};
  core::openPage("qvwujiangwin");
  // Two places are open, which is why the third names the level that it needs.
  EXPECT_EQ(texts({"text_name", "text_ts"}) + wordsIn("place_3"), "廖化 11 40级开启");
  EXPECT_TRUE(framed("general_1"));

  tapOn("general_2");
  EXPECT_TRUE(framed("general_2") && !framed("general_1"));
  // The event comes once with a general who isn't selected and once with none at all. Neither may
  // move the selection away from the general 2.
  for (const General& changed : {last, General()}) core::send(actions::WJ_HUAN_ZB_END, changed);
  EXPECT_EQ(texts({"text_name", "text_ts"}), "曹洪 22 ");
  EXPECT_EQ(outcomeOf("cunrt_10"), "wj_xz&id=2 ");
}

TEST_F(GeneralsRosterTest, WhomHeHasChosenSinceStaysWhenAnotherComesOrGoes) {
  for (const int id : {1, 2, 3}) recruit(id, 11011, R"({"status":1})");
  recruit(4, 11021);
  core::openPage("qvwujiangwin");
  // The general 3 is shown as the last of "1,2,3", so this sends him to rest. The general 1 is
  // chosen before the reply and must stay.
  tapOn("cunrt_10");
  tapOn("general_1");
  answer(R"({"ret":0,"id":3,"wjpos":["1,2",""]})");
  EXPECT_TRUE(framed("general_1"));
  EXPECT_EQ(outcomeOf("cunrt_10"), "wj_xz&id=1 ");
  // Now the selected general himself leaves, so the selection has to move to the one who is left
  // in the order.
  answer(R"({"ret":0,"id":1,"wjpos":["2",""]})");
  EXPECT_TRUE(framed("general_2"));

  const auto deployFirst = [this] {
    tapOn("button_98");
    tapOn("btn_deploy");
  };
  deployFirst();
  answer(R"({"ret":0,"id":1,"wjpos":["2,1",""]})");
  EXPECT_TRUE(framed("general_1"));
  deployFirst();
  // The difference from the deployment before is this tap: without it the new general is shown,
  // with it the general 2 stays.
  tapOn("general_2");
  answer(R"({"ret":0,"id":3,"wjpos":["2,1,3",""]})");
  EXPECT_TRUE(framed("general_2"));
}

TEST_F(GeneralsRosterTest, TheLastWhomHeDeploysShowsUnlessHeHasTurnedToAnother) {
  const auto onRow = [this](const char* general, const char* button) {
    tapOn("button_98");
    // The buttons have the same name in every row, so the row is found first.
    tap(named(named<display::Container>(stage, general), button));
  };
  const std::pair<const char*, std::function<void()>> TURNS[] = {
      {"魏延", [] {}},
      {"廖化", [this] { tapOn("general_1"); }},
      {"程昱", [this] { tapOn("tab1"); }},
  };
  const General generals[] = {recruit(1, 11011), recruit(2, 11021), recruit(3, 12011),
                              recruit(4, 12021)};
  recruit(6, 22011, R"({"status":1})");
  for (const auto& [shown, turn] : TURNS) {
    // The generals are the same objects in each round, so their status and the order are put back
    // by hand. The main page in between makes the roster open afresh.
    for (const General& general : generals) general->status = general->severid <= 2 ? 1 : 0;
    info.wjpos[0] = "1,2";
    core::openPage("mainwin");
    core::openPage("qvwujiangwin");
    tapOn("cunrt_10");
    onRow("general_3", "btn_deploy");
    onRow("general_4", "btn_deploy");
    // One rest and two deployments are waiting at this point. Without a turn the replies end on
    // the general 4, while a tapped tile or the other tab must survive all three.
    turn();
    answer(R"({"ret":0,"id":2,"wjpos":["1","6"]})");
    answer(R"({"ret":0,"id":3,"wjpos":["1,3","6"]})");
    answer(R"({"ret":0,"id":4,"wjpos":["1,3,4","6"]})");
    EXPECT_EQ(texts({"text_name"}), shown + std::string(" "));
  }
}

TEST_F(GeneralsRosterTest, KindAndGradeOpenSlotsAndSkills) {
  const struct {
    int type;
    const char* slots;
    // The grade is the last digit of the type here. For the first kind the slots grow from "12" to
    // "123", for the second from "34" over "134" to all four.
    int skills;
  } cases[] = {
      {11011, "12", 2}, {11012, "123", 4}, {22011, "34", 2}, {22012, "134", 4}, {22013, "1234", 5}};
  core::openPage("qvwujiangwin");
  for (const auto& [type, slots, skills] : cases) {
    core::send(generals::CHAKAN_WJ, recruit(type, type));
    EXPECT_EQ(std::pair(openSlots(), skillsInColour()), std::pair(std::string(slots), skills))
        << type;
    // The page only displays this general, so it must not offer to rest, strengthen or use him.
    EXPECT_FALSE(showing("cunrt_10") || showing("cunrt_11") || showing("cunrt_12"));
  }
}

TEST_F(GeneralsRosterTest, ATabWithNobodyToShowLeadsToWhatWouldFillIt) {
  core::openPage("qvwujiangwin");
  EXPECT_TRUE(showing("hint"));
  tapOn("tab1");
  // Nobody of this kind exists, so agreeing leads to the exchange. Further down somebody is
  // resting, and the same two taps lead to the list for deploying.
  tapOn("ok_btn");
  EXPECT_EQ(opened.back().windowName, "wujiangwupinduihuanWin");
  tapOn("btn_lift");
  EXPECT_EQ(texts({"text"}), "军师 ");
  EXPECT_FALSE(showing("jianghun_1"));
  tapOn("close_btn");

  recruit(1, 22011);
  core::send(generals::GET_WUJIANG_END);
  tapOn("tab1");
  tapOn("ok_btn");
  EXPECT_EQ(outcomeOf("btn_deploy"), "wj_sz&id=1 ");
  // The list closes with the tap and doesn't wait for the reply.
  EXPECT_FALSE(dialog("wujiangshagnzhenwin"));
  answer(R"({"ret":0,"id":1,"wjpos":["","1"]})");
  EXPECT_EQ(texts({"text_name"}), "程昱 ");
}

TEST_F(GeneralsRosterTest, AHandShowsOnceHowAGeneralIsDeployed) {
  const auto handShows = [this] {
    core::openWindow("wujiangshagnzhenwin", std::string("0"));
    const bool shows = showing("hand");
    tapOn("close_btn");
    pass(std::chrono::seconds{1});  // the next tap isn't the second half of this one
    return shows;
  };
  // An opening without anybody must not use up the one time that the hand is shown.
  EXPECT_FALSE(handShows());  // there is nobody yet
  recruit(1, 11011);
  EXPECT_TRUE(handShows());
  EXPECT_FALSE(handShows());
}

TEST_F(GeneralsRosterTest, AGeneralWhomTheTableLacksShowsByHisIdOnEveryScreen) {
  const General stranger = recruit(1, 19991, R"({"status":1})");
  core::openPage("qvwujiangwin");
  EXPECT_EQ(texts({"text_name"}), "19991 ");
  strengthen(stranger);
  // Each tab is opened in turn, since none of them may rely on a table row for his type 19991.
  EXPECT_EQ(outcomeOf("btn_once"), told("qv_ac_655"));
  tapOn("tab1");
  tapOn("tab2");
  EXPECT_EQ(texts({"text_office", "text_merit"}), "从事 0/150 ");
}

TEST_F(GeneralsRosterTest, GatheringTilesAllKeepTheirFramesAndAreChosenOnce) {
  for (const int n : {1, 2, 3}) {
    auto& tile = stage.add<generals::QVWJHeadItemWin>();
    // The third tile gets no general and is therefore found as a place.
    tile.setData(n, n < 3 ? recruit(n, 11011) : nullptr, generals::TileMode::cjwj);
    tile.moveTo(175 * n, 500);
  }
  for (const char* tile : {"general_1", "general_2", "place_3", "general_1"}) tapOn(tile);
  EXPECT_TRUE(framed("general_1") && framed("general_2") && busy());
  // Four taps give two messages: neither the empty place nor the second tap on the general 1
  // chooses anybody. The frames of both chosen tiles stay together, unlike on the roster page.
  EXPECT_EQ(sentOf({"ChangSelcetCJWJ"}), "ChangSelcetCJWJ ChangSelcetCJWJ ");
  EXPECT_EQ(toasts(), told("qv_ac_320"));
}

TEST_F(GeneralsRosterTest, ARowOfHeadsKeepsItsFrameWhateverAnotherMarks) {
  for (const int n : {1, 2, 3, 4}) recruit(n, 11011, n < 3 ? R"({"status":1})" : "{}");
  core::openPage("qvwujiangwin");
  tapOn("cunrt_12");
  tapOn("general_4");  // he is to be used up
  const auto marked = [this] {
    std::string all;
    for (const char* tile : {"general_1", "general_2", "general_3", "general_4"})
      if (framed(tile)) all += std::string(tile) + " ";
    return all;
  };
  // The roster's frame is on the general 2 as the last deployed, the one on 4 belongs to the
  // window above. Neither row may clear the other's mark.
  EXPECT_EQ(marked(), "general_2 general_4 ");
  core::send(generals::GET_WUJIANG_END);  // the roster fills its row anew
  EXPECT_EQ(marked(), "general_2 general_4 ");
}

TEST_F(GeneralsRosterTest, ThePopupUnfoldsInEachKindAndKeepsWhatItFirstShowed) {
  using Info = generals::InfoRequest;
  const struct {
    Info request;
    const char* begins;
  } cases[] = {
      {{.typa = Info::SKILL, .skillname = "1"}, "S级·统帅|将领统帅属性增加15%|"},
      {{.typa = Info::SKILL, .skillname = "999"}, "999|"},
      {{.typa = Info::ITEM, .id = 20000}, "进阶丹|部将升至五星"},
      {{.typa = Info::WING_SKILL, .name = "疾风", .skillid = "37002"}, "疾风|速度提高5%。|"},
  };
  for (const auto& [request, begins] : cases) {
    core::openWindow("qvwujiangskillinfowin", request);
    // The second request reaches a popup that is already open, so the text must remain that of the
    // first.
    core::openWindow("qvwujiangskillinfowin", Info{.typa = Info::ITEM, .id = 21128});
    pass(std::chrono::milliseconds{600});
    EXPECT_TRUE(wordsIn("panel_note").starts_with(begins)) << wordsIn("panel_note");
    tapOn("note_card");
    EXPECT_FALSE(dialog("qvwujiangskillinfowin"));
  }

  core::openWindow("qvwujiangskillinfowin",
                   Info{.typa = Info::GIFT_PACK, .itemid = 40057, .x = 600, .y = 1700});
  pass(std::chrono::milliseconds{400});
  EXPECT_TRUE(texts({"text_contents"}).starts_with("金币*10000\n银币*999999\n"));
  // The bounds are measured within the popup's own window and only after 400 ms, when the card has
  // unfolded.
  const display::Rect card = named(stage, "pack_card").boundsIn(*dialog("qvwujiangskillinfowin"));
  EXPECT_EQ(std::tie(card.x, card.y, card.height), std::tuple(218, 1333, 550));
}

TEST_F(GeneralsRosterTest, OnlyTheListOfReplacementsOffersPiecesOfASet) {
  piece(1, 90053, R"({"effect":1008,"effect_num":4})");
  piece(2, 10013);
  const auto worn = piece(3, 90043, R"({"status":3,"sxid":18,"sxv":5})");
  // The piece 1 belongs to a set, so the list for an empty slot counts as empty although the same
  // piece is offered as a replacement below.
  core::openWindow("qvwjzbwear", generals::GearSlot{.manid = 7, .sendid = 3});
  EXPECT_TRUE(showing("panel_empty"));
  // With nothing picked, confirming sends no command and just closes the window.
  EXPECT_EQ(outcomeOf("btn_queren"), "");
  EXPECT_FALSE(dialog("qvwjzbwear"));

  core::openWindow("qvwjzbwearwinhas", generals::GearSlot{.manid = 7, .packdata = worn});
  EXPECT_FALSE(showing("dianhua_btn"));
  tapOn("tipin_btn");
  EXPECT_EQ(opened.back().windowName, "qvbjzbtipinwin");
  // The other craft window has to go first, so that the tap reaches the button for replacing. The
  // command then names the piece 1 for the place 3.
  core::send(core::CLOSE_WINDOW, "qvbjzbtipinwin");
  EXPECT_EQ(outcomeOf("btn_tihuan"), "wj_zb_wear&id=1&place=3&wj_id=7 ");
}

}  // namespace
