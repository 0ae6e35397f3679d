/*
 * Lists the states of the ranking window to visit, with forged replies for the empty, the longest
 * and the guild list.
 */
#include "support/play/visit.h"

namespace {

// The list is pasted into the reply as it stands, so it must be a valid JSON array.
std::function<void(Play&)> rankingWith(std::string list) {
  return [list](Play& play) {
    play.answerNext("rank", R"({"ret":0,"t":3,"list":)" + list + "}");
    play.open("paihangwin");
  };
}

const Visits rankingVisits{{
    {.window = "paihangwin", .name = "power"},
    {.window = "paihangwin", .name = "wealth", .data = 1},
    {.window = "paihangwin", .name = "empty", .open = rankingWith("[]")},
    {.window = "paihangwin",
     .name = "longest",
     .open = rankingWith(R"([{"username":"八百里快哉风","zdl":1999999999,"level":120}])")},
    {.window = "paihangwin",
     .name = "guilds",
     .then =
         [](Play& play) {
           // Must be queued before the tap, which sends the request.
           play.answerNext("s_gang_sqrank",
                           R"({"ret":0,"rank":["1,虎贲营,9800,1","2,八百里连营寨,720,2"]})");
           play.tap("paihangwin", "tab3");
         }},
}};

}  // namespace
