/*
 * Plays the battle page as a whole, with replies from a server that can be told to answer wrongly,
 * late or not at all. Two tests follow a player through his taps and compare the game with the
 * server at the end. The two tables below them describe further courses: one lists commands with
 * the way to reach them, the other lists pairs of actions in which the second follows on the first
 * and a given command may not be sent.
 */
#include "actions/commands.h"
#include "net/jconnector.h"
#include "support/dead_ends.h"
#include "support/slow_lines.h"

namespace {

using namespace std::chrono_literals;

using BattlePlayedTest = PlayedFixture;

TEST_F(BattlePlayedTest, TheVeteranBuysATryAndFightsQuickly) {
  enter();
  tap("bar", "btFight");
  tap("qvwarwindow", "btn_buy");
  // Read after the offer is open and before it is confirmed, so the difference is the price of the
  // try alone.
  const double gold = info().money;
  tap("qvkuaisuwar", "btn_queren");
  EXPECT_EQ(info().money, gold - 20);
  EXPECT_EQ(text("qvwarwindow", "text_bosstznum").back(), '3');

  tap("qvwarwindow", "btn_kssj");
  tap("qvkuaisuwar", "btn_queren");
  EXPECT_TRUE(shows("qvbaogaowin"));
  expectToAgreeWithTheServer();
}

// For the server a fight ends the absence, and what hasn't been told by then is lost.
TEST_F(BattlePlayedTest, TheWinningsOfAnAbsenceAreToldBeforeTheNextFight) {
  // wart counts seconds: two hours asleep are 7200, hence the bound of 7000 below, and three hours
  // are 10800.
  const auto told = [this] { return lastReply("s_war_guaji").real("wart"); };
  // The first request for the winnings fails, so the game has to ask again before its idle fight
  // may end the absence.
  answerNext("s_war_guaji", R"({"ret":1})");
  enter({.idleFight = true});
  EXPECT_GT(told(), 7700);

  tap("bar", "btFight");
  // One reply refuses and the other breaks off in the middle of its JSON; only the second leaves a
  // line in the log.
  for (const char* answer : {R"({"ret":1,"netac":0})", R"({"ret":)"}) {
    pass(30s);
    orderAt("s_war_guaji", std::string("answer ") + answer);
    net::JConnector::getInstance().postRequest(  // the idle fight had just asked for it
        "type=3000&ac=s_war_fuben&t=1&isnew=1&warres=1", [](const net::Reply&) {});
    sleep(2h);
    delayReply(8s);
    pass(20s);
    EXPECT_GT(told(), 7000) << answer;
  }
  EXPECT_EQ(logged(), "s_war_guaji: its reply can't be read\n");

  // This reply was made before the sleep, so it knows nothing of the three hours. The game must
  // ask once more after it instead of taking the matter as settled.
  answerNext("s_war_guaji", R"({"ret":0})");
  actions::GetLixianData();
  delayReply(8s);
  pass(1s);
  sleep(3h);  // that answer is still under way, and can't tell of it
  pass(20s);
  EXPECT_GT(told(), 10'000);
  expectToAgreeWithTheServer();
}

void toTheBattlePage(Play& play) {
  play.tap("bar", "btFight");
}

// For buttons that open an offer first: the returned step taps the button and then confirms.
// tapping() below is for those that act at once.
auto confirming(const char* button) {
  return [button](Play& play) {
    play.tap("qvwarwindow", button);
    play.tap("qvkuaisuwar", "btn_queren");
  };
}

void toTheWheel(Play& play) {
  play.open("qvzhuanpanwarwin");
}

// reach brings the player to the place and send makes the command go out. Opening the wheel's page
// is itself what sends zp_cj_open, so that row has no reach.
const DeadEnd BATTLE_COMMANDS[] = {
    {.command = "s_fuben_buytz",
     .window = "qvwarwindow",
     .reach = toTheBattlePage,
     .send = confirming("btn_buy")},
    {.command = "s_war_guaji",
     .window = "qvwarwindow",
     .reach = toTheBattlePage,
     .send = confirming("btn_kssj"),
     .refusal = R"({"ret":3})"},
    {.command = "s_fuben_sweep",
     .window = "qvwarwindow",
     .reach = toTheBattlePage,
     .send = [](Play& play) { play.tap("qvwarwindow", "btn_zaodang"); }},
    {.command = "zp_cj_open", .window = "qvzhuanpanwarwin", .send = toTheWheel},
    {.command = "zp_cj",
     .window = "qvzhuanpanwarwin",
     .reach = toTheWheel,
     .send = [](Play& play) { play.tap("qvzhuanpanwarwin", "btn_starone"); }},
};
NO_DEAD_END(battle, BATTLE_COMMANDS);

auto tapping(const char* button) {
  return [button](Play& play) { play.tap("qvwarwindow", button); };
}

const Arrival AT_STAGE_FIVE{.orders = {R"(veteran {"curfbid": 5})"}};
// The same stage as above, with winc raised so that a single try remains to be used up by the
// first action.
const Arrival WITH_ONE_TRY{.orders = {R"(veteran {"curfbid": 5, "winc": 2})"}};

// In each row first sets a command going and then acts on what the page shows; mayNotSend is the
// request that would rest on an outdated state. Rows with isTold false expect no word to the
// player about it.
const SlowLine BATTLE_AFTER_A_COMMAND[] = {
    {.name = "the boss of the next stage",
     .arrival = AT_STAGE_FIVE,
     .reach = toTheBattlePage,
     .first = tapping("btn_nextfb"),
     .then = tapping("btn_tiaozhan"),
     .mayNotSend = "s_war_fuben&t=2"},
    {.name = "a sweep of the next stage",
     .arrival = AT_STAGE_FIVE,
     .reach = toTheBattlePage,
     .first = tapping("btn_nextfb"),
     .then = tapping("btn_zaodang"),
     .mayNotSend = "s_fuben_sweep"},
    {.name = "a quick battle at the next stage",
     .arrival = AT_STAGE_FIVE,
     .reach = toTheBattlePage,
     .first = tapping("btn_nextfb"),
     .then = confirming("btn_kssj"),
     .mayNotSend = "s_war_guaji"},
    {.name = "the elite boss whom he only looks at",
     .arrival = AT_STAGE_FIVE,
     .reach = toTheBattlePage,
     .first = confirming("btn_buy"),
     .then =
         [](Play& play) {
           play.tap("qvwarwindow", "btn_tiaozhan");
           // He leaves for the other tab after the tap, so the tap must not come to life there as
           // a fight with the elite boss, t=3.
           play.tap("qvwarwindow", "tab1");
         },
     .mayNotSend = "s_war_fuben&t=3",
     .isTold = false},
    {.name = "a ticket while the boss is fought with the last try",
     .arrival = WITH_ONE_TRY,
     .reach = toTheBattlePage,
     .first =
         [](Play& play) {
           play.tap("qvwarwindow", "btn_tiaozhan");
           // Gives the fight with the boss time to begin, so that the sweep is tapped in the
           // middle of it.
           play.pass(std::chrono::seconds{5});
         },
     .then = tapping("btn_zaodang"),
     .mayNotSend = "s_fuben_sweep",
     .isTold = false},
    {.name = "a ticket for the boss after a sweep with the last try",
     .arrival = WITH_ONE_TRY,
     .reach = toTheBattlePage,
     .first = tapping("btn_zaodang"),
     .then = tapping("btn_tiaozhan"),
     .mayNotSend = "s_war_fuben&t=2"},
    {.name = "a sweep whose gear finds no room",
     .reach =
         [](Play& play) {
           // Exactly one place is left free. The limit is set in the game and on the server alike,
           // or the two would disagree about the room.
           const int room = play.me().packlib_new.getPackEquipNum() + 1;
           play.info().pack_max = room;
           play.order("veteran {\"bagmax\": " + std::to_string(room) + "}");
           play.tap("mainwin", "btn_1");
         },
     .first =
         [](Play& play) {
           // The bought gear fills that last place. It exists only in this prepared answer, so the
           // server doesn't know it, and the row excepts it from the comparison.
           play.answerNext("s_jysc_buy",
                           R"({"ret": 0, "itemsmd5": [{"id": 9999, "itemid": 10011}]})");
           play.tap("qvsellmainwin", "btn_buy");
           play.tap("alert", "ok_btn");
         },
     .then =
         [](Play& play) {
           toTheBattlePage(play);
           play.tap("qvwarwindow", "btn_zaodang");
         },
     .mayNotSend = "s_fuben_sweep",
     .except = {"gear 9999", "item 10011"}},
};
NO_SURPRISE(battle, BATTLE_AFTER_A_COMMAND);

}  // namespace
