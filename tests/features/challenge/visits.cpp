/*
 * Gives the visits of the challenge windows in their various states. Some are opened directly,
 * others by the taps of a player, because what they show depends on a declaration made before.
 */
#include "support/play/visit.h"

namespace {

// Leaves the player at the difficulties without declaring, so a visit can stop there or go on with
// declare().
void toTheDifficulties(Play& play) {
  play.open("qvmingmenwin");
  play.tap("qvmingmenwin", "scalin_4");
  play.tap("qvmingmenstagewin", "btn_choose");
}

// Index 2 takes the third difficulty.
void declare(Play& play) {
  toTheDifficulties(play);
  play.tap("qvmingmennaduwin", "btn_declare", 2);
}

const Visits challengeVisits{{
    {.window = "qvmingmenwin"},
    {.window = "qvmingmenwin",
     .name = "declared",
     .open = declare,
     .rest = std::chrono::seconds{4}},
    {.window = "qvmingmenstagewin"},
    {.window = "qvmingmenstagewin",
     .name = "second",
     .then = [](Play& play) { play.tap("qvmingmenstagewin", "tab1"); }},
    {.window = "qvmingmennaduwin", .open = toTheDifficulties},
    {.window = "qvmjcanzhanwin",
     .open =
         [](Play& play) {
           // The declaration comes first, so that the list belongs to a challenge that has been
           // declared.
           declare(play);
           play.tap("qvmingmenwin", "scalin_6");
         },
     .rest = std::chrono::seconds{4}},
    {.window = "qvmjzhankuangwin"},
    {.window = "qvmjzhankuangwin",
     .name = "empty",
     .open =
         [](Play& play) {
           // The reply must be prepared before the window opens, as opening it sends the request.
           play.answerNext("s_sjtz_jqzk", R"({"ret":0,"log":[]})");
           play.open("qvmjzhankuangwin");
         }},
    {.window = "qvmjinfowin"},
    {.window = "qvmjinfowin", .name = "corps", .data = std::string("zhandui")},
    {.window = "qvmjinfowin", .name = "tournament", .data = std::string("bwdh")},
    {.window = "qvmjinfowin", .name = "formation", .data = std::string("bzt")},
}};

}  // namespace
