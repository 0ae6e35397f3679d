/*
 * Plays the generals' windows by taps against a server and compares both sides at the end of each
 * test, often once more after a new login. The helpers at the top hold the taps that tests and
 * tables share. Two tables follow the tests: one lists for each command how to reach its window
 * and send it, the other sets a second action against a command that is still on its way. Most
 * expected numbers depend on the veteran's ready-made roster and bag, so a change to him reaches
 * many tests here.
 */
#include <algorithm>

#include "core/entry_events.h"
#include "features/generals/commands.h"
#include "support/dead_ends.h"
#include "support/slow_lines.h"
#include "taps.h"
#include "ui/widgets/button.h"

namespace {

using generals::generalOf;
using namespace generals_taps;
using namespace std::chrono_literals;

constexpr const char* STRENGTHEN = "qvwjqianghuawin";
constexpr const char* INHERITANCE = "wujiangchuanchengwin";
constexpr const char* MEDALS = "qvwjzjgxwin";
constexpr const char* LEARNING = "qvwjleanwin";
constexpr const char* LEVELS = "qvwjleveupwin";
constexpr const char* SPARE_GEAR = "qvwjzbwear";
constexpr const char* WORN_GEAR = "qvwjzbwearwinhas";
constexpr const char* SMITHY = "qvronglianwin";

void openSeclusion(Play& play) {
  play.open(SMITHY);
  play.tap(SMITHY, "tab2");
}

// The slot must be empty and its list of spare pieces open: the first piece is picked there and
// then confirmed.
void wearFirst(Play& play) {
  play.tap(SPARE_GEAR, "btn_chuan");
  play.tap(SPARE_GEAR, "btn_queren");
}

// Somebody to be used up must be chosen already. The command goes out only with the confirmation
// in the alert.
void inherit(Play& play) {
  play.tap(INHERITANCE, "btn_chuancheng");
  play.tap("alert", "ok_btn");
}

struct GeneralsPlayedTest : PlayedFixture {
  // The roster must be open on the tab that holds this tile, because the second tap acts on
  // whoever is selected.
  void strengthen(const char* tile) {
    tap(ROSTER, tile);
    tap(ROSTER, "cunrt_11");
  }
  // Counts the star commands since the last reading. Reading uses them up, so a call whose result
  // is ignored clears the count before a run.
  std::ptrdiff_t attempts() {
    const std::vector<std::string> sent = core::splitToKeep(commands(), ' ');
    return std::ranges::count_if(sent, [](const auto& one) { return one.starts_with("wj_sx"); });
  }
  // The first comparison covers what the replies changed in the running game, the second what the
  // server has kept and sends again. The arrival must name the same player as at the start, or
  // another role's power would be compared.
  void expectToAgreeAlsoAfterANewLogin(const Arrival& arrival = {}) {
    expectToAgreeWithTheServer();
    const int power = info().zhanli;
    core::send(core::GAME_OTHER_START);  // back to the login
    pass(1s);
    enter(arrival);
    EXPECT_EQ(info().zhanli, power);
    expectToAgreeWithTheServer();
  }
};

TEST_F(GeneralsPlayedTest, ANewRoleWinsSoulsAndRecruitsAndDeploysHisFirstGeneral) {
  enter({.player = "newcomer"});
  winTheFirstSouls(*this);
  openRoster(*this);
  // An empty roster asks whether to recruit, and agreeing leads to the exchange.
  tap("alert", "ok_btn");
  recruitByTaps(*this, 11011);
  close(EXCHANGE);
  tap("qvzhuangbeiwin", "wujiang_btn");
  const int power = info().zhanli;
  deployFirst(*this);
  EXPECT_EQ(text(ROSTER, "text_name"), "廖化");
  EXPECT_GT(info().zhanli, power);
  EXPECT_EQ(text(ROSTER, "place_2"), "20级开启");
  expectToAgreeAlsoAfterANewLogin({.player = "newcomer"});
}

TEST_F(GeneralsPlayedTest, AViceGeneralIsRefusedUntilAPlaceIsFree) {
  enter();
  openRoster(*this);
  // Toasts from entering the game are dropped, so that the refusal stands alone.
  toasts();
  deployFirst(*this);
  EXPECT_EQ(toasts(), "没有空位，请先将上阵部将休息|");
  tap(ROSTER, "cunrt_10");
  deployFirst(*this);
  EXPECT_EQ(info().wjpos[0], "601,602,603");
  expectToAgreeWithTheServer();
}

TEST_F(GeneralsPlayedTest, TheSecondPlaceOpensWhenTheIdleFightBringsLevelTwenty) {
  enter({.orders = {R"(veteran {"level": 19, "exp": 0, "wjopos": [1, 1]})"}});
  openRoster(*this);
  // Each tap sends the general shown to rest, and another takes his place on the page, so two taps
  // leave one general deployed. With a single place open, the server itself refuses the next one.
  tap(ROSTER, "cunrt_10");
  tap(ROSTER, "cunrt_10");
  deployFirst(*this);
  EXPECT_EQ(lastReply("wj_sz").ret(), 4028);
  EXPECT_EQ(text(ROSTER, "place_2"), "20级开启");

  // One point short of the level, the first gain of the idle fight is enough to reach 20.
  order(R"(veteran {"exp": )" + core::toText(info().expMax - 1) + "}");
  tap("bar", "btFight");
  openRoster(*this);
  // The list of resting generals stays open while the level rises. The place behind it must open
  // by itself, and the list must still be able to deploy.
  tap(ROSTER, "button_98");
  until([] { return info().level >= 20; }, 10min);
  close("qvleveupwin");
  EXPECT_EQ(text(ROSTER, "place_2"), "");
  tap(RESTING, "btn_deploy");
  EXPECT_EQ(info().wjpos[0], "601,602");
  expectToAgreeWithTheServer();
}

TEST_F(GeneralsPlayedTest, TheVeteranRaisesStarsAndLeavesInTheMiddleOfARun) {
  enter();
  openRoster(*this);
  tap(ROSTER, "tab1");
  strengthen("general_605");
  tap(STRENGTHEN, "btn_substitute");
  tap(STRENGTHEN, "btn_once");
  // The cost is split between one class soul and one soul of his own, so the substitute fills only
  // the gap.
  EXPECT_EQ(lastReply("wj_sx").text("needitems"), "50002,1,51030,1");
  EXPECT_EQ(generalOf(605)->xing, 2);

  tap(STRENGTHEN, "btn_fanhui");
  strengthen("general_603");
  attempts();
  tap(STRENGTHEN, "btn_five");
  pass(10s);
  const std::ptrdiff_t made = attempts();
  // The outcome of an attempt is the server's, so the count isn't fixed. A run may stop before the
  // fifth attempt only because the fifth star is reached.
  EXPECT_TRUE(made == 5 || generalOf(603)->xing == 5) << made;

  tap(STRENGTHEN, "btn_fanhui");
  strengthen("general_602");
  // The tab changes after the first attempt has been sent and before its reply arrives. The ten
  // seconds leave ample time for the other four, so a count of one shows that leaving ended the
  // run.
  beforeReplyTo("wj_sx", [this] { part<ui::BrelNewButton>(STRENGTHEN, "tab2").triggered(); });
  tap(STRENGTHEN, "btn_five");
  pass(10s);
  EXPECT_EQ(attempts(), 1);
  expectToAgreeAlsoAfterANewLogin();
}

TEST_F(GeneralsPlayedTest, AnAdvancedGeneralShowsHisNewSkillsAndSlot) {
  enter();
  openRoster(*this);
  tap(ROSTER, "tab1");
  deployFirst(*this);
  EXPECT_TRUE(shows(ROSTER, "lock") && !part(ROSTER, "cunrt_1").touchable());
  strengthen("general_3001");
  tap(STRENGTHEN, "tab1");
  // The page closes when the advancement succeeds, which ends the loop. Two attempts are the most
  // that this general may need.
  for (int attempt = 0; attempt < 2 && shows(STRENGTHEN); ++attempt) tap(STRENGTHEN, "btn_jinjie");
  tap(ROSTER, "tab1");
  EXPECT_EQ(text(ROSTER, "text_name"), "徐庶");
  EXPECT_TRUE(part(ROSTER, "cunrt_1").touchable());
  // The skills are counted from 0, so the fourth is in colour and the fifth is still grey.
  EXPECT_EQ(std::pair(part(ROSTER, "skill", 3).grey(), part(ROSTER, "skill", 4).grey()),
            std::pair(0.0, 1.0));
  expectToAgreeAlsoAfterANewLogin();
}

TEST_F(GeneralsPlayedTest, TheLetterFollowsPromotionsAndStuntsUnderItsDialogs) {
  enter();
  openRoster(*this);
  strengthen("general_603");
  tap(STRENGTHEN, "tab2");
  tap(STRENGTHEN, "cur_32");
  tap(MEDALS, "btn_show5");
  // The letter lies under the medal window and is read while that is still open, so it has to
  // follow each reply without being opened again.
  EXPECT_EQ(text(STRENGTHEN, "stunt_1"), "【尚未领悟】|尚未领悟");
  tap(MEDALS, "btn_show5");
  tap(MEDALS, "btn_isuse");
  // The gold is noted only now, so the 1500 belong to the next tap alone.
  const double gold = info().money;
  tap(MEDALS, "btn_show5");
  EXPECT_EQ(gold - info().money, 1500);
  EXPECT_EQ(text(MEDALS, "text_count"), "功勋令\n0/1");
  EXPECT_EQ(text(STRENGTHEN, "text_office"), "军司马");
  tap(MEDALS, "colse_btn");

  tap(STRENGTHEN, "cur_27");
  tap(LEARNING, "item_70005");
  tap(LEARNING, "btn_lean");
  // The window stays open after the lesson and already shows the price of the next stunt.
  EXPECT_EQ(text(LEARNING, "text_cost"), "x200000");
  close(LEARNING);
  tap(STRENGTHEN, "cur_28");
  tap(LEVELS, "btn_choise1");
  tap(LEVELS, "btn_leveup");
  EXPECT_EQ(text(STRENGTHEN, "stunt_1"), "【骁勇】2级|上阵时攻击+5%");
  expectToAgreeAlsoAfterANewLogin();
}

TEST_F(GeneralsPlayedTest, GearGoesOnAndOffAndComesBackFromAGeneralWhoIsUsedUp) {
  enter();
  openRoster(*this);
  tap(ROSTER, "general_601");
  // His politics serve as the measure: they must change with the piece and return to exactly this
  // text once it is off.
  const std::string politics = text(ROSTER, "text_zz");
  tap(ROSTER, "cunrt_3");
  wearFirst(*this);
  EXPECT_NE(text(ROSTER, "text_zz"), politics);
  const int first = generalOf(601)->zb3;
  tap(ROSTER, "cunrt_3");
  tap(WORN_GEAR, "btn_tihuan");
  EXPECT_NE(generalOf(601)->zb3, first);
  tap(ROSTER, "cunrt_3");
  tap(WORN_GEAR, "bt_xiexia");
  EXPECT_EQ(text(ROSTER, "text_zz"), politics);

  tap(ROSTER, "cunrt_12");
  tap(INHERITANCE, "general_606");
  inherit(*this);
  EXPECT_FALSE(generalOf(606));
  // The piece 3015 was worn by the general who is now used up. The status 0 shows that it is back
  // in the bag and not lost with him.
  EXPECT_EQ(me().packlib_new.getwjzbItembyphpid(3015)->status, 0);
  tap(INHERITANCE, "general_3002");
  inherit(*this);
  EXPECT_EQ(text(ROSTER, "text_ts"), "636");
  expectToAgreeAlsoAfterANewLogin();
}

TEST_F(GeneralsPlayedTest, AWornPieceLeadsToEveryCraftAndTheRosterShowsItsNewQuality) {
  enter();
  openRoster(*this);
  tap(ROSTER, "button_98");
  tap(RESTING, "btn_view", 2);
  tap(ROSTER, "cunrt_3");  // this piece has a set, dark gold and a special attribute
  for (const auto& [button, craft] :
       {std::pair("dianhua_btn", "qvzbdianhuawin"), std::pair("xilian_btn", "zhbeixilianWin"),
        std::pair("zhuanyi_btn", "taozhuangzhuanyi")}) {
    // These crafts open above the worn piece and leave its window in place, so the next button can
    // be tapped after closing one. The gems below take the place of that window instead.
    tap(WORN_GEAR, button);
    EXPECT_EQ(dialogs(), (std::vector<std::string>{WORN_GEAR, craft}));
    close(craft);
  }
  tap(WORN_GEAR, "xiangqian_btn");
  EXPECT_EQ(dialogs(), std::vector<std::string>{"qvbaoshixqwin"});
  close("qvbaoshixqwin");

  tap(ROSTER, "tab1");
  tap(ROSTER, "general_604");
  const int wits = generalOf(604)->zhiLi;
  tap(ROSTER, "cunrt_4");
  tap(WORN_GEAR, "tipin_btn");
  tap("qvbjzbtipinwin", "btn_tipin");
  // Raising the quality closes both windows, and the roster must show the new value at once, equal
  // to the one in the model.
  EXPECT_TRUE(dialogs().empty());
  EXPECT_GT(generalOf(604)->zhiLi, wits);
  EXPECT_EQ(text(ROSTER, "text_zl"), std::to_string(generalOf(604)->zhiLi));
  expectToAgreeAlsoAfterANewLogin();
}

TEST_F(GeneralsPlayedTest, TheVeteranTrainsATacticWithHisLastBookOfIt) {
  enter();
  openSeclusion(*this);
  tap(SMITHY, "item_20214");
  EXPECT_EQ(text(SMITHY, "text_proficiency"), "44");
  tap(SMITHY, "btn_train");
  EXPECT_GT(lastReply("bgxl").integer("addsld"), 0);
  // It was the last book, so both its tile and the large picture must be gone.
  EXPECT_FALSE(shows(SMITHY, "item_20214") || shows(SMITHY, "image_book"));
  expectToAgreeAlsoAfterANewLogin();
}

// The returned function keeps the two pointers and not copies of the text, so pass literals or the
// constants above.
auto tapping(const char* window, const char* id) {
  return [=](Play& play) { play.tap(window, id); };
}

// Opens a window for one of the veteran's generals, and taps what prepares the command there.
auto opening(const char* window, int general, const char* id = nullptr) {
  return [=](Play& play) {
    play.open(window, generalOf(general));
    if (id) play.tap(window, id);
  };
}

// The same slot taps lead to different windows: a filled slot such as cunrt_1 opens the worn
// piece, the empty cunrt_3 the spare ones.
auto openingSlot(const char* slot) {
  return [=](Play& play) {
    play.open(ROSTER);
    play.tap(ROSTER, "general_601");
    play.tap(ROSTER, slot);
  };
}

const DeadEnd GENERALS_COMMANDS[] = {
    {.command = "get_wj",
     .window = EXCHANGE,
     .reach = [](Play& play) { play.open(EXCHANGE); },
     .send = [](Play& play) { recruitByTaps(play, 11021); },
     .once = true},
    {.command = "wj_sz",
     .window = ROSTER,
     .reach =
         [](Play& play) {
           play.open(ROSTER);
           play.tap(ROSTER, "tab1");
         },
     .send = deployFirst,
     .once = true},
    {.command = "wj_xz",
     .window = ROSTER,
     .reach = openRoster,
     .send = tapping(ROSTER, "cunrt_10")},
    {.command = "wj_sx",
     .window = STRENGTHEN,
     .reach = opening(STRENGTHEN, 603),
     .send = tapping(STRENGTHEN, "btn_once")},
    {.command = "wj_jj",
     .window = STRENGTHEN,
     .reach =
         [](Play& play) {
           // He is deployed first, but only if he rests, so that reaching the page again doesn't
           // send a second deployment.
           if (generalOf(3001)->status == 0) generals::ui_wj_sz_net(3001);
           opening(STRENGTHEN, 3001, "tab1")(play);
         },
     .send = tapping(STRENGTHEN, "btn_jinjie"),
     .once = true},
    {.command = "wj_smriti",
     .window = INHERITANCE,
     .reach = opening(INHERITANCE, 601),
     .send = inherit},
    {.command = "s_wj_mertok",
     .window = MEDALS,
     .reach = opening(MEDALS, 601),
     .send = tapping(MEDALS, "btn_show1")},
    {.command = "s_wjstu_xuexi",
     .window = LEARNING,
     .reach = opening(LEARNING, 601, "item_70007"),
     .send = tapping(LEARNING, "btn_lean"),
     .once = true},
    {.command = "s_wjstu_uplv",
     .window = LEVELS,
     .reach = opening(LEVELS, 601, "btn_choise1"),
     .send = tapping(LEVELS, "btn_leveup")},
    {.command = "wj_zb_wear",
     .name = "replacing",
     .window = WORN_GEAR,
     .reach = openingSlot("cunrt_1"),
     .send = tapping(WORN_GEAR, "btn_tihuan")},
    {.command = "wj_zb_wear",
     .window = SPARE_GEAR,
     .reach = openingSlot("cunrt_3"),
     .send = wearFirst,
     .once = true},
    {.command = "wj_zb_off",
     .window = WORN_GEAR,
     .reach = openingSlot("cunrt_1"),
     .send = tapping(WORN_GEAR, "bt_xiexia"),
     .once = true},
    {.command = "bgxl",
     .window = SMITHY,
     .reach =
         [](Play& play) {
           openSeclusion(play);
           play.tap(SMITHY, "item_20211");
         },
     .send = tapping(SMITHY, "btn_train"),
     .once = true},
};
NO_DEAD_END(generals, GENERALS_COMMANDS);

// Two of the veteran's generals are then raised by the same souls.
void recruitATwin(Play& play) {
  play.open(EXCHANGE);
  play.tap(EXCHANGE, "btn_right");
  recruitByTaps(play, 22021);
  play.close(EXCHANGE);
  // The newcomer is the last in the list of generals, so this opens the page for him and not for
  // the general 605.
  play.open(STRENGTHEN, Play::me().QVWujiangLis.back());
}

// In each line the second action relies on something that the first has already claimed, while its
// reply is still out. The command in mayNotSend would rest on stock or on a general that is no
// longer his to use.
const SlowLine SLOW_GENERALS[] = {
    {.name = "gold for the medals that he has just used",
     .arrival = {.orders = {R"(veteran {"packdata": "21128,5"})"}},
     .reach = opening(MEDALS, 601, "btn_isuse"),
     .first = tapping(MEDALS, "btn_show5"),
     .then = tapping(MEDALS, "btn_show1"),
     .mayNotSend = "s_wj_mertok&wjid=601&count=1"},
    {.name = "class souls for the souls that another general takes",
     .arrival = {.orders = {R"(veteran {"packdata": "51030,41|50002,9"})"}},
     .reach = recruitATwin,
     .first = tapping(STRENGTHEN, "btn_once"),
     .then =
         [](Play& play) {
           play.tap(STRENGTHEN, "btn_fanhui");
           play.tap(ROSTER, "tab1");
           play.tap(ROSTER, "general_605");
           play.tap(ROSTER, "cunrt_11");
           play.tap(STRENGTHEN, "btn_substitute");
           // The command is matched with the id 605, because the twin's own wj_sx is meant to go
           // out.
           play.tap(STRENGTHEN, "btn_once");
         },
     .mayNotSend = "wj_sx&id=605"},
    {.name = "a general who is just being deployed is used up",
     .reach =
         [](Play& play) {
           play.open(ROSTER);
           play.tap(ROSTER, "tab1");
         },
     .first = deployFirst,
     .then =
         [](Play& play) {
           play.tap(ROSTER, "cunrt_12");
           // This is the general whose deployment is still on its way, so he must not be accepted
           // as one to be used up.
           play.tap(INHERITANCE, "general_3001");
           inherit(play);
         },
     .mayNotSend = "wj_smriti"},
};
NO_SURPRISE(generals, SLOW_GENERALS);

}  // namespace
