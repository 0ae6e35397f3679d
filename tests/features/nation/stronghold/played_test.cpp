/*
 * Plays the fight for the strongholds through its pages: attack, rest, occupation, reward,
 * rankings, merit shop and change of nation. The helpers at the top bring a Play to a certain page
 * or state, and both the tests and the table of commands at the end use them. Tests of refusals
 * lay a reply ready with answerNext just before the tap that asks for it, since a page may send
 * the same command while it opens. Results are read from the page, from the client's model and
 * from the server's record.
 */
#include "core/events.h"
#include "core/language.h"
#include "core/snsdata.h"
#include "features/nation/city/commands.h"
#include "features/nation/stronghold/commands.h"
#include "support/dead_ends.h"
#include "ui/widgets/button.h"

namespace {

constexpr const char *REALM = "qvtymainwin", *SIEGE = "qvtyjudianwin", *STATUS = "qvtyzhankuangwin";
constexpr const char *MERIT_SHOP = "qvtyzhangongwin", *NATIONS = "qvzhuanhuanguojiwin";
const Arrival MUSTERED{.orders = {"muster"}};
// The orders build on each other: the veteran is mustered first, then the fields of his guild are
// emptied.
const Arrival WITHOUT_A_GUILD{
    .orders = {"muster", R"(veteran {"groupid": 0, "groupname": "", "gpos": 0})"}};

// For buttons that ask back first. The alert's button is found by its text from the language
// table, so the alert must be up after the first tap.
void tapAndAgree(Play& play, const char* window, const char* button) {
  play.tap(window, button);
  play.tapText("alert", core::Language::getstr("qv_queding"));
}
void enterHanzhong(Play& play) {
  play.open(SIEGE, 1);
}
// Goes through the map, where the third fortress leads to the status page and not to a siege.
// Arriving there already sends ty_wingift, as the table at the end relies on, so a reply meant for
// a button must be laid ready after this call.
void openRewards(Play& play) {
  play.open(REALM);
  play.tap(REALM, "btnjudian_3");
}
// Leaves the siege page open with the reward ready to be claimed. If it is ready at once, nothing
// is done; otherwise he occupies the place and the clock is moved by its full hour, 3600 seconds.
void waitForTheReward(Play& play) {
  enterHanzhong(play);
  if (play.shows(SIEGE, "btn_lingqu")) return;
  tapAndAgree(play, SIEGE, "btn_gongzhan");
  play.order("later 3600");
  play.goHome();  // the page counts the hour by itself, and learns of the jump only when reopened
  enterHanzhong(play);
}
// Expects the choice of nations to be open. The change takes effect after a second window has been
// confirmed.
void changeToWu(Play& play) {
  if (play.shows(NATIONS, "btn_wu")) play.tap(NATIONS, "btn_wu");
  play.tap(NATIONS, "btn_zhuanhuan");
  play.tap("qvzhuanhuanguojialartwin", "queding_btn");
}

struct StrongholdPlayedTest : PlayedFixture {
  bool offered(const char* button) { return part<ui::BrelNewButton>(STATUS, button).enabledEx(); }
  // Looks for the message in the text of all toasts gathered so far, so tests empty them first
  // where an older one could be mistaken for the answer.
  bool toasted(const char* key) {
    return toasts().find(core::Language::getstr(key)) != std::string::npos;
  }
  // Grain and merit are compared field by field, in addition to the fixture's general comparison.
  void expectSuppliesToAgree() {
    EXPECT_EQ(info().ty_grain, serverRecord().real("grain"));
    EXPECT_EQ(info().ty_gredit, serverRecord().real("gredit"));
    expectToAgreeWithTheServer();
  }
};

TEST_F(StrongholdPlayedTest, TheVeteranAttacksRestsWinsHanzhongAndSpendsHisMerit) {
  enter(MUSTERED);
  open(REALM);
  tap(REALM, "btnjudian_1");
  tapAndAgree(*this, SIEGE, "btn_attack");
  EXPECT_EQ(info().ty_grain, 275'000);
  // The report of the fight arrives some time after the attack, so it is waited for.
  until([this] { return text("qvwarwindow", "infotext").find("200000") != std::string::npos; });

  enterHanzhong(*this);
  EXPECT_TRUE(shows(SIEGE, "img_xiuzheng"));
  // Drops older toasts, so that the next one found belongs to the refused attack.
  toasts();
  tap(SIEGE, "btn_attack");
  EXPECT_TRUE(toasted("qv_ty_bdxuzheng"));
  until([this] { return shows(SIEGE, "btn_gongzhan"); });

  waitForTheReward(*this);
  std::string notices;
  // Must listen before the reward is claimed, because the claim sets off the notice. The listener
  // writes into notices by reference, so that string is declared first and outlives it.
  const auto hearing = core::ViewControl::getInstance().addEventListener(
      core::OSTREL_MESSAGE, [&](const core::Fields& message) { notices += message.text("msg"); });
  tap(SIEGE, "btn_lingqu");
  EXPECT_EQ(text(REALM, "text_jdsta1"), core::Language::getstr("qv_shuguozlz"));
  EXPECT_TRUE(shows(REALM, "effect_1"));
  until([&] { return notices.find("蜀国已夺得汉中据点") != std::string::npos; });

  // The button that led to the siege at the start now leads to the status page, because the place
  // has been won. Of the two rewards checked here, the winner is offered just btn_zllingjiang.
  tap(REALM, "btnjudian_1");
  EXPECT_FALSE(offered("btn_sblingjiang"));
  tapAndAgree(*this, STATUS, "btn_zllingjiang");
  EXPECT_EQ(lastReply("ty_wingift").ret(), 0);
  EXPECT_FALSE(offered("btn_zllingjiang"));
  close(STATUS);

  tap(REALM, "buttond_1");
  const auto keys = me().getPackCount(21124);
  // Several buttons bear the same text; the number picks one of them.
  tapText(MERIT_SHOP, "购买", 2);
  EXPECT_EQ(me().getPackCount(21124), keys + 1);
  expectSuppliesToAgree();
}

TEST_F(StrongholdPlayedTest, EachRewardIsPaidOnceAndGreysItsOwnButton) {
  enter(MUSTERED);
  openRewards(*this);
  for (const char* picture : {"bag_item", "rank_item"}) tap(STATUS, picture);
  EXPECT_FALSE(shows("alert")) << "the pictures are no buttons";
  // Claimed by the command itself and not by its button. The open page must still grey the button,
  // so it has to follow the reply and not the tap.
  nation::stronghold::ui_ty_wingift_net(3, nation::stronghold::Gift::MeritRank);
  tap(STATUS, "btn_jtzlj");
  EXPECT_FALSE(offered("btn_zgphlj"));
  EXPECT_FALSE(offered("btn_jtzlj"));
  EXPECT_TRUE(offered("btn_zllingjiang"));
  EXPECT_GT(info().ty_gredit, 15'000);
  close(STATUS);
  // A reopened page must know of the claim too.
  openRewards(*this);
  EXPECT_FALSE(offered("btn_zgphlj"));
  expectSuppliesToAgree();
}

TEST_F(StrongholdPlayedTest, ARefusedPageIsTurnedBackAndFiltersEmptyTheOtherCamps) {
  enter(MUSTERED);
  enterHanzhong(*this);
  // Entering has already fetched the first page, so this refusal meets the turn to the second. The
  // number falls back to 1/7, and the next tap reaches 2/7.
  answerNext("ty_gzlist", R"({"ret":1})");
  tap(SIEGE, "btn_right");
  EXPECT_EQ(text(SIEGE, "text_page"), "1/7");
  tap(SIEGE, "btn_right");
  EXPECT_EQ(text(SIEGE, "text_page"), "2/7");
  tap(SIEGE, "tab1");
  EXPECT_TRUE(shows(SIEGE, "own_mark"));
  EXPECT_FALSE(shows(SIEGE, "btn_attack"));
  tap(SIEGE, "tab2");
  EXPECT_FALSE(shows(SIEGE, "own_mark"));
}

TEST_F(StrongholdPlayedTest, ARankingIsFetchedAgainOnlyAfterAFailure) {
  enter(MUSTERED);
  enterHanzhong(*this);
  tap(SIEGE, "button_zhankuang");
  EXPECT_EQ(text(STATUS, "text_zl1"), "590/600");
  tap(STATUS, "tab3");
  EXPECT_TRUE(toasted("qv_zljudianlq"));
  // The refused fetch leaves tab1 without his row, and the next tap on it fetches again. After
  // that success, a return from tab2 must use what is held.
  answerNext("ty_zk", R"({"ret":1})");
  tap(STATUS, "tab1");
  EXPECT_FALSE(shows(STATUS, "own_row"));
  tap(STATUS, "tab1");
  tap(STATUS, "tab2");
  // Empties the record of sent commands, so that the check below sees what the last tap sent.
  commands();
  tap(STATUS, "tab1");
  EXPECT_EQ(commands(), "");
  EXPECT_TRUE(shows(STATUS, "own_row"));
}

TEST_F(StrongholdPlayedTest, TheMapCountsGatheringsAndKeepsANationOutOfOthersPlaces) {
  enter(MUSTERED);
  const double now = core::snsdata::getInstance().ServerTime;
  // City 3 has a gathering that began at time 0 and is long over, so its label reads as finished.
  // The map has no city 8, and its row must do no harm.
  answerNext("s_ty_open", R"({"ret":0,"jdi":"3,0,2","mujii":[["3","9","0"],["8","1","0"]]})");
  open(REALM);
  EXPECT_EQ(text(REALM, "textarea_4"), core::Language::getstr("qv_mjwancheng"));
  EXPECT_FALSE(shows(REALM, "effect_1"));
  // Begun 600 seconds ago: of four hours, 14400 - 600 = 13800 seconds are left, or 03:50:00. City
  // 1 is written on textarea_6, for the numbers of cities and labels differ.
  core::send(nation::STAR_MJ_GO_FN,
             nation::GatheringNews{.cityid = 1, .starTime = now - 600, .TimeSta = 1});
  EXPECT_TRUE(text(REALM, "textarea_6").starts_with("03:"));
  core::send(nation::END_MJ_GO_FN, 1);
  EXPECT_FALSE(shows(REALM, "textarea_6"));
  // Each place refuses him for a reason of its own, told by its own message.
  for (const auto& [button, key] : {std::pair{"button_1", "qv_zanweikaf"},
                                    {"button_2", "qv_diducity"},
                                    {"btnjudian_2", "qv_diquxianzhi"}}) {
    tap(REALM, button);
    EXPECT_TRUE(toasted(key)) << button;
  }
}

TEST_F(StrongholdPlayedTest, TheChoiceBeginsAtTheOwnNationAndAChangeTakesTheToken) {
  enter(WITHOUT_A_GUILD);
  open(NATIONS);
  // Nothing has been chosen yet, so his own nation is still marked and the change is refused.
  tap(NATIONS, "btn_zhuanhuan");
  EXPECT_TRUE(toasted("qv_ac_696"));
  changeToWu(*this);
  EXPECT_EQ(info().zhenying, 3);
  EXPECT_EQ(serverRecord().integer("zheny"), 3);
  EXPECT_EQ(me().getPackCount(21137), 0);
  expectSuppliesToAgree();
}

TEST_F(StrongholdPlayedTest, ARefusedClaimIsExplainedByItsGiftAndGreysItsButton) {
  enter(MUSTERED);
  // The same code 3 is explained differently for two gifts, so the message depends on the button
  // as well as on the code.
  for (const auto& [button, reply, key] : {std::tuple{"btn_zgphlj", R"({"ret":3})", "qv_ljtsbs3"},
                                           {"btn_jtzlj", R"({"ret":3})", "qv_zgbz"},
                                           {"btn_jtzlj", R"({"ret":4})", "qv_ljtsbs1"}}) {
    openRewards(*this);
    answerNext("ty_wingift", reply);
    tap(STATUS, button);
    EXPECT_TRUE(toasted(key)) << key;
    EXPECT_FALSE(offered(button));
    goHome();
  }
}

TEST_F(StrongholdPlayedTest, TheRewardsCloseWhenThePeriodEnds) {
  enter();
  // The period lasts 48 hours, 172'800 seconds. This start leaves 5 of them, and the 7 that pass
  // below go beyond the end.
  const double nearlyOver = core::snsdata::getInstance().ServerTime - 172'800.0 + 5;
  open(STATUS, nation::stronghold::StatusRequest{3, 2, nearlyOver, 2});
  EXPECT_TRUE(shows(STATUS, "btn_jtzlj"));
  pass(std::chrono::seconds(7));
  EXPECT_FALSE(shows(STATUS));
  EXPECT_TRUE(toasted("qv_zlingjieshu"));
}

// One row for each command: arrival and reach lead to the point just before it, and send sets it
// off. Rows without reach need no more than the opening of a page.
const DeadEnd STRONGHOLD_COMMANDS[] = {
    {.command = "s_ty_open", .window = REALM, .send = [](Play& play) { play.open(REALM); }},
    {.command = "ty_gzlist", .window = SIEGE, .send = enterHanzhong},
    {.command = "ty_gz",
     .window = SIEGE,
     .arrival = MUSTERED,
     .reach = enterHanzhong,
     .send = [](Play& play) { tapAndAgree(play, SIEGE, "btn_gongzhan"); },
     .once = true},
    {.command = "ty_gzgift",
     .window = SIEGE,
     .arrival = MUSTERED,
     .reach = waitForTheReward,
     .send = [](Play& play) { play.tap(SIEGE, "btn_lingqu"); },
     .once = true},
    {.command = "ty_gj",
     .window = SIEGE,
     .arrival = MUSTERED,
     .reach = enterHanzhong,
     .send = [](Play& play) { tapAndAgree(play, SIEGE, "btn_attack"); },
     .once = true},
    {.command = "ty_zk",
     .window = STATUS,
     .send =
         [](Play& play) {
           play.open(STATUS, nation::stronghold::StatusRequest{1, 1});
         }},
    {.command = "ty_wingift", .window = STATUS, .send = openRewards},
    {.command = "s_ty_shop_buy",
     .window = MERIT_SHOP,
     .arrival = MUSTERED,
     .reach = [](Play& play) { play.open(MERIT_SHOP); },
     .send = [](Play& play) { play.tapText(MERIT_SHOP, "购买"); }},
    {.command = "z_ctry_ch",
     .window = NATIONS,
     .arrival = WITHOUT_A_GUILD,
     .reach = [](Play& play) { play.open(NATIONS); },
     .send = changeToWu,
     .once = true},
};
NO_DEAD_END(stronghold, STRONGHOLD_COMMANDS);

}  // namespace
