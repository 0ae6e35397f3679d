/*
 * Lists the states in which the gem windows are visited: spare and worn pieces, full, empty or
 * overfull bags, a gem in the bag or in a socket, and several levels of resonance. Orders to the
 * veteran set up what his usual record lacks.
 */
#include "features/gems/commands.h"
#include "support/play/visit.h"

namespace {

// Makes a bag with 80 stacks, levels 1 to 20 in four kinds. The number is 20000 + 10 * level +
// kind, so the first is 20016 and the last 20209.
std::string allGems() {
  std::string stacks;
  for (int level = 1; level <= 20; ++level)
    for (int kind = 6; kind <= 9; ++kind)
      stacks += std::to_string(20000 + 10 * level + kind) + ",9999,0|";
  // Drops the separator after the last stack, which would otherwise end the list with an empty
  // entry.
  stacks.pop_back();
  return R"(veteran {"gems": ")" + stacks + R"("})";
}

const Visits gemVisits{{
    {.window = "qvbaoshixqwin", .name = "spare", .data = 1006},
    {.window = "qvbaoshixqwin",
     .name = "all_gems",
     .arrival = {.orders = {allGems()}},
     .data = 352,
     .then = [](Play& play) { play.scroll("qvbaoshixqwin", 1500); }},
    {.window = "qvbaoshixqwinin", .name = "full", .data = 304},
    {.window = "qvbaoshixqwinin",
     .name = "no_gems",
     .arrival = {.orders = {R"(veteran {"gems": ""})"}},
     .data = 303},
    {.window = "qvbaoshileveupwin", .name = "bag", .data = 20036},
    {.window = "qvbaoshileveupwin",
     .name = "socket",
     .open =
         [](Play& play) {
           play.open("qvbaoshixqwinin", 304);
           play.tap("qvbaoshixqwinin", "button_2");
         },
     .then = [](Play& play) { play.tap("qvbaoshileveupwin", "btn_sel"); }},
    {.window = "qvbaoshiFenjie", .data = 20067},
    {.window = "qvbaoshiZhuanhua", .data = 20016},
    {.window = "baoshigongmingAlert", .name = "veteran"},
    {.window = "baoshigongmingAlert", .name = "new_role", .arrival = {.player = "newcomer"}},
    {.window = "baoshigongmingAlert",
     .name = "highest",
     .arrival = {.orders = {R"(veteran {"gemres": 20})"}}},
    {.window = "baoshigongmingAlert",
     .name = "viewed",
     .arrival = {.orders = {R"(veteran {"gemres": 12})"}},
     .data = 1},
}};

}  // namespace
