/*
 * Lists the visits to the crafts windows. Most entries hand over a piece by its id, the stacks are
 * opened with their row from the bag, and "then" adds the taps that lead to a state worth seeing.
 */
#include "platform/json.h"
#include "support/play/visit.h"

namespace {

constexpr const char* ENHANCING = "qvzbdianhuawin";
constexpr const char* REFINING = "zhbeixilianWin";
constexpr const char* RAISING = "qvbjzbtipinwin";

platform::Json piece(int id) {
  return {{"data", id}};
}

// The item is looked up when the visit runs, because the table is built before there is a Play
// with a bag.
Visit withStack(const char* window, const char* name, int item) {
  return {.window = window, .name = name, .open = [=](Play& play) {
            play.open(window, play.me().packlib_new.getItem(item));
          }};
}

const Visits craftsVisits{{
    {.window = ENHANCING,
     .name = "hero",
     .data = piece(1007),
     .then = [](Play& play) { play.tap(ENHANCING, "bt_selct2"); }},
    {.window = ENHANCING, .name = "general", .data = piece(352)},
    withStack("qvdianhuahecheng", "first", 21100),
    withStack("qvdianhuahecheng", "vip", 21102),
    withStack("canzhangAlert", "scrolls", 21104),
    {.window = "taozhuangzhuanyi", .data = piece(301)},
    {.window = REFINING, .name = "no_skill", .data = piece(2013)},
    {.window = REFINING,
     .name = "pending",
     .data = piece(1007),
     .then =
         [](Play& play) {
           // Locks the second line and refines, so that the window is seen with a roll waiting to
           // be kept or replaced.
           play.tap(REFINING, "btn_xuan2");
           play.tap(REFINING, "btn_xilian");
         }},
    {.window = RAISING, .name = "copies", .data = piece(354)},
    {.window = RAISING,
     .name = "gold",
     .data = piece(2031),
     .then = [](Play& play) { play.tap(RAISING, "xuanze_btn"); }},
}};

}  // namespace
