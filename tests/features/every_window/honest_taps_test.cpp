/*
 * Plays short rounds with late replies, and counts in how many of them the player's tap still
 * sends its command. A row says how to get to the place, which step the player takes there and
 * which taps follow. commandLeaves plays one round in a new Play and listens from just before that
 * step; the test repeats it for three reply times and four pauses, then compares the count with
 * the row's atLeast. Some rows put up with a few lost rounds, others with none.
 */
#include <gtest/gtest.h>
#include <span>

#include "../nation/city/taps.h"
#include "net/jconnector.h"
#include "support/play/play.h"

namespace {

using namespace std::chrono_literals;
using platform::Duration;

constexpr Duration REPLIES[] = {100ms, 500ms, 900ms};  // each takes so long
constexpr Duration SLOW_REPLIES[] = {1300ms, 1500ms, 1700ms};
constexpr Duration PAUSES[] = {700ms, 900ms, 1200ms, 1500ms};  // between his step and the tap
constexpr Duration BEAT = 600ms;                               // at which commands leave
constexpr Duration GLANCE = 250ms;  // he aims at where he saw the thing so long before

struct Spot {
  const char *window, *id;
};

// About a second after a step of his own, the player taps what he has made it for. That tap may not
// be lost because of what he has just asked for himself, or because it has become better for him.
struct HonestTap {
  std::string name;
  int atLeast;                       // in so many of the twelve rounds the command leaves
  std::string sends;                 // the command, with what tells it from those of other taps
  std::function<void(Play&)> reach;  // from the home page, with quick replies
  std::function<void(Play&)> own;    // his step
  std::vector<Spot> then;            // the tap, and what follows it
  Arrival arrival{};
  std::span<const Duration> replies{REPLIES};
  Duration glance = GLANCE;
};
void PrintTo(const HonestTap& row, std::ostream* out) {
  *out << row.name << (row.glance == GLANCE ? "" : ", where it lies as he taps");
}

// Keeps the two pointers and not the text, so the names must live as long as the row, as string
// literals do.
std::function<void(Play&)> touching(const char* window, const char* id) {
  return [=](Play& play) { play.tapAtOnce(window, id); };
}

constexpr const char *BATTLE = "qvwarwindow", *OFFER = "qvkuaisuwar", *SALE = "qvsallequipwin",
                     *GEMS = "qvbaoshixqwinin", *STONES = "zhurulonghun";
using city_taps::CITY, city_taps::HOURS;

const Arrival WITHOUT_A_TRY{.orders = {R"(veteran {"winc": 3})"}};  // but with two tickets

void toTheBoss(Play& play) {
  play.tap("bar", "btFight");
}

// Stops with the offer open and unconfirmed, because confirming it is the step that the rows time.
void toTheOfferOfATry(Play& play) {
  toTheBoss(play);
  play.tap(BATTLE, "btn_buy");
}

void fightTheBoss(Play& play) {
  toTheBoss(play);
  play.tap(BATTLE, "btn_tiaozhan");
  // Long enough to leave the countdown behind, so that what follows happens during the fight.
  play.pass(6s);
}

void toAMannedCity(Play& play) {
  city_taps::toChengdu(play);
  city_taps::dispatch(play, "general_601");
}

// The gem taken first is the only one of its kind, so its stack goes and the others may move. With
// GLANCE the finger goes to where the next stack lay 250ms before; with 0ms it goes to where the
// stack lies at the touch.
HonestTap nextGem(Duration glance) {
  return {.name = "a gem after the only one of its kind",
          .atLeast = 10,
          .sends = "itemid=20196",
          .reach = [](Play& play) { play.open(GEMS, 307); },
          .own = touching(GEMS, "stack_20207"),
          .then = {{GEMS, "stack_20196"}},
          .glance = glance};
}

HonestTap nextStone(Duration glance) {
  return {.name = "a soul stone after the only one of its kind",
          .atLeast = 12,
          .sends = "itemid=30401",
          .reach =
              [](Play& play) {
                play.open(STONES, 401);
                play.tap(STONES, "stack_30503");
              },
          .own = touching(STONES, "btn_zhuru"),
          .then = {{STONES, "stack_30401"}, {STONES, "btn_zhuru"}},
          .glance = glance};
}

const HonestTap HONEST_TAPS[] = {
    {.name = "a gathering for other hours",
     .atLeast = 12,
     .sends = "s_ty_mj_start",
     .reach =
         [](Play& play) {
           toAMannedCity(play);
           play.tap(CITY, "btn_biangeng");
           // Chooses other hours without confirming them. The confirmation is the player's own
           // step, and its reply may still be under way when he taps to gather.
           play.tap(HOURS, "btn_set3");
         },
     .own = touching(HOURS, "button_queren"),
     .then = {{CITY, "btn_muji"}}},
    {.name = "a gathering by another general",
     .atLeast = 10,
     .sends = "s_ty_mj_start",
     .reach =
         [](Play& play) {
           toAMannedCity(play);
           // The city already has general_601, so picking general_602 in the step changes who is
           // to gather.
           play.tap(CITY, "btn_wjadd");
         },
     .own = touching(CITY, "general_602"),
     .then = {{CITY, "btn_muji"}}},
    {.name = "a fight for a try that he has bought",
     .atLeast = 12,
     .sends = "s_war_fuben&t=2",
     .reach = toTheOfferOfATry,
     .own = touching(OFFER, "btn_queren"),
     .then = {{BATTLE, "btn_tiaozhan"}},
     .arrival = WITHOUT_A_TRY},
    {.name = "a sweep for a try that he has bought",
     .atLeast = 12,
     .sends = "s_fuben_sweep",
     .reach = toTheOfferOfATry,
     .own = touching(OFFER, "btn_queren"),
     .then = {{BATTLE, "btn_zaodang"}},
     .arrival = WITHOUT_A_TRY},
    {.name = "a fight for a ticket, until he buys a try during the countdown",
     .atLeast = 12,
     .sends = "s_war_fuben&t=2",
     .reach = toTheBoss,
     .own = touching(BATTLE, "btn_tiaozhan"),
     .then = {{BATTLE, "btn_buy"}, {OFFER, "btn_queren"}},
     .arrival = WITHOUT_A_TRY},
    {.name = "a sweep for a bought try during a fight for a ticket",
     .atLeast = 12,
     .sends = "s_fuben_sweep",
     .reach =
         [](Play& play) {
           fightTheBoss(play);
           // The offer is opened while the fight goes on, so the bought try arrives in the middle
           // of it.
           play.tap(BATTLE, "btn_buy");
         },
     .own = touching(OFFER, "btn_queren"),
     .then = {{BATTLE, "btn_zaodang"}},
     .arrival = WITHOUT_A_TRY},
    {.name = "a sweep for the last try, after one whose reply has counted the fight's",
     .atLeast = 12,
     .sends = "s_fuben_sweep",
     .reach =
         [](Play& play) {
           fightTheBoss(play);
           play.tap(BATTLE, "btn_zaodang");
         },
     .own = touching("qvwarsaodangwin", "ok_btn"),
     .then = {{BATTLE, "btn_zaodang"}},
     .arrival = {.orders = {R"(veteran {"winc": 0})"}}},
    nextGem(GLANCE),
    nextGem(0ms),
    {.name = "a gem in place of one that he has taken out",
     .atLeast = 8,
     .sends = "itemid=20036",
     .reach = [](Play& play) { play.open(GEMS, 301); },
     .own = touching(GEMS, "bg_baoshi1"),
     .then = {{GEMS, "stack_20036"}}},
    nextStone(GLANCE),
    nextStone(0ms),
    {.name = "a sweep for which a sale has made room",
     .atLeast = 12,
     .sends = "s_fuben_sweep",
     .reach =
         [](Play& play) {
           const int pieces = play.me().packlib_new.getPackEquipNum();
           // Fills the bag exactly: with 40 pieces the limit becomes 40. The order below gives the
           // server the same limit, or the two would disagree on whether there is room.
           play.info().pack_max = pieces;
           play.order("veteran {\"bagmax\": " + std::to_string(pieces) + "}");
           toTheBoss(play);
           play.open(SALE);
         },
     .own = touching(SALE, "all_sall_btn"),
     .then = {{SALE, "close_btn"}, {BATTLE, "btn_zaodang"}},
     .replies = SLOW_REPLIES},
    {.name = "a bounty that takes fewer substitutes, since the idle fight has won iron",
     .atLeast = 12,
     .sends = "s_taskxs_getreward",
     .reach =
         [](Play& play) {
           toTheBoss(play);  // the idle fight begins
           play.tap("bar", "btTask");
           play.tap("Task", "tab3");
           play.tap("Task", "claim_btn", 2);
         },
     .own =
         [](Play& play) {
           play.answerNext("s_fuben_reward", R"({"ret": 0, "items": "21107,5"})");
           // Throws away the commands so far, so that the wait below ends at a new s_fuben_reward
           // and not at one that left earlier.
           play.commands();
           // The step ends as the command leaves, with its reply still on the way. After a pause
           // of 700ms the tap comes before a reply that takes 1300ms, after one of 1500ms it comes
           // later than that reply.
           play.until([&] { return play.commands().find("s_fuben_reward") != std::string::npos; });
         },
     .then = {{"alert", "ok_btn"}},
     .arrival = {.orders = {R"(veteran {"packdata": "21107,150|21127,90"})"}},
     .replies = SLOW_REPLIES},
};

void touch(Play& play, const Spot& spot, Duration pause, Duration glance) {
  // Splits the pause around the look, so the touch still begins after the whole of it: 700ms
  // become 450ms before and 250ms after. The glance must not be longer than the pause; the
  // shortest, 500ms, leaves 250ms.
  play.pass(pause - glance);
  const display::Point place = play.bringIntoView(play.part(spot.window, spot.id));
  play.pass(glance);
  // The finger rests for 100ms, and another 100ms pass after it lifts, before the next pause
  // starts.
  for (const auto phase : {platform::TouchPhase::Began, platform::TouchPhase::Ended}) {
    play.touch(phase, place);
    play.pass(100ms);
  }
}

// Plays a round, and tells whether the command has left.
bool commandLeaves(const HonestTap& row, Duration reply, Duration pause, Duration sinceBeat) {
  Play play;
  play.enter(row.arrival);
  row.reach(play);
  play.serverRecord();  // returns at a beat
  play.pass(sinceBeat);
  bool left = false;
  // Subscribed after reach, so commands from the way there neither count nor get slow replies. It
  // is declared after play and left, which it refers to, and so is destroyed before them.
  const auto watching =
      net::JConnector::getInstance().leaving.subscribe([&](const std::string& query) {
        // Set anew at each command that leaves, so the replies to the step and to the taps after
        // it are all late.
        play.delayReply(reply);
        left |= query.find(row.sends) != query.npos;
      });
  row.own(play);
  for (const Spot& spot : row.then) {
    touch(play, spot, pause, row.glance);
    // The round's own pause counts for the first tap alone; those after it follow at 500ms.
    pause = 500ms;
  }
  // Waits on after the last tap, since a command may be held until a beat or until a late reply.
  // Stops as soon as the command has left.
  for (Duration waited = 0ms; waited < 8s && !left; waited += 100ms) play.pass(100ms);
  return left;
}

struct HonestTapTest : testing::TestWithParam<HonestTap> {};

TEST_P(HonestTapTest, SendsItsCommand) {
  int sent = 0;
  Duration sinceBeat = 0ms;
  for (const Duration reply : GetParam().replies)
    for (const Duration pause : PAUSES) {
      sent += commandLeaves(GetParam(), reply, pause, sinceBeat);
      // Moves the step by 100ms against the beat from round to round: 0, 100, up to 500, then 0
      // again. The pauses repeat after four rounds and the offsets after six, so none of the
      // twelve rounds has the same pair of both.
      sinceBeat = (sinceBeat + 100ms) % BEAT;
    }
  // Puts the count in the test report, where it shows how near a passing row is to its limit.
  RecordProperty("sent", sent);
  EXPECT_GE(sent, GetParam().atLeast);
}

INSTANTIATE_TEST_SUITE_P(Every, HonestTapTest, testing::ValuesIn(HONEST_TAPS));

}  // namespace
