/*
 * Lists the states in which the task window is to be visited: its four tabs, a finished board, an
 * empty list, the question about substitutes and the window as a dialog. An entry's open step
 * leads to the window and its then step goes on from there.
 */
#include "support/play/visit.h"

namespace {

void byTheBar(Play& play) {
  play.tap("bar", "btTask");
}

auto tab(const char* id) {
  return [id](Play& play) { play.tap("Task", id); };
}

auto bountiesAs(const char* reply) {
  return [reply](Play& play) {
    // Prepared before the tap, because the tap is what sends the request.
    play.answerNext("s_taskxs_open", reply);
    play.tap("Task", "tab3");
  };
}

constexpr const char* FINISHED = R"({"ret":0,"reNum":9,"wcNum":100,"huanNum":10,"isget":1,
    "taskInfo":["3_pack,21107,36000_coin,0,12000000_1","7_pack,21104,5_coin,0,6000_1",
                "9_gem,20016,3_coin,0,6000_0"]})";

const Visits taskVisits{{
    {.window = "Task", .name = "daily", .open = byTheBar},
    {.window = "Task", .name = "growth", .open = byTheBar, .then = tab("tab1")},
    {.window = "Task", .name = "adventures", .open = byTheBar, .then = tab("tab2")},
    {.window = "Task", .name = "bounties", .open = byTheBar, .then = tab("tab3")},
    {.window = "Task", .name = "finished", .open = byTheBar, .then = bountiesAs(FINISHED)},
    {.window = "Task",
     .name = "empty",
     .arrival = {.orders = {R"(veteran {"taski": []})"}},
     .open = byTheBar},
    {.window = "Task",
     .name = "substitutes",
     .open = byTheBar,
     .then =
         [](Play& play) {
           play.tap("Task", "tab3");
           // The two plaques have the numbers 0 and 1, so 3 is the second poster. The visit ends
           // with its question still open.
           play.tap("Task", "claim_btn", 3);
         }},
    {.window = "Task", .name = "as_dialog"},
}};

}  // namespace
