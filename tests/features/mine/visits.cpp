/*
 * Lists the states in which the mine's windows are visited. Each is reached from the mine page by
 * a row of taps, and the states of a running dig build on dig().
 */
#include "support/play/visit.h"

namespace {

constexpr const char* PAGE = "qvkuangwin";

// The ids are copied into the returned function, which runs long after the list in the call has
// gone. They are tapped in order, so a level must come before its slots.
auto tapping(std::vector<const char*> ids) {
  return [ids](Play& play) {
    play.open(PAGE);
    play.pass(std::chrono::seconds{3});  // the strip of levels comes to rest
    for (const char* id : ids) play.tap(PAGE, id);
  };
}

void dig(Play& play) {
  tapping({"level55", "slot6"})(play);
  play.tap("qvwakuangstarwin", "btn_act");
  play.pass(std::chrono::seconds{3});
}

// Slot 6 of level 55 serves three states: its window before the dig, the page during it, and the
// window again, where the same button would now stop it. The ore for "loaded" is picked in then,
// since that tap belongs to another window than the page.
const Visits mineVisits{{
    {.window = PAGE, .name = "full"},
    {.window = PAGE, .name = "digging", .open = dig},
    {.window = PAGE, .name = "bosses", .open = tapping({"level65"})},
    {.window = PAGE, .name = "no_holders", .open = tapping({"level70"})},
    {.window = PAGE, .name = "forge", .open = tapping({"tab1"})},
    {.window = PAGE,
     .name = "loaded",
     .open = tapping({"tab1", "position_4", "ore_slot"}),
     .then = [](Play& play) { play.tapText("qvkuangxuanwin", "玄铁矿"); }},
    {.window = "qvwakuangstarwin", .name = "seize", .open = tapping({"slot2"})},
    {.window = "qvwakuangstarwin", .name = "dig", .open = tapping({"level55", "slot6"})},
    {.window = "qvwakuangstarwin",
     .name = "stop",
     .open =
         [](Play& play) {
           dig(play);
           play.tap(PAGE, "slot6");
         }},
    {.window = "qvkuangbuytime", .open = tapping({"btn_buy"})},
    {.window = "qvkuangbossinfowin", .open = tapping({"level65", "btn_boss_rank"})},
    {.window = "qvkuangxuanwin"},
    {.window = "qvkuangxuanwin", .name = "empty", .arrival = {.player = "newcomer"}},
}};

}  // namespace
