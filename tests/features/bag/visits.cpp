/*
 * Declares the states in which the bag page and the windows reached from it are visited. An entry
 * names its window and variant, and may prepare the account on arrival, replace the way the window
 * is opened, or act on it once it is open. The helpers above the table supply those steps from the
 * taps in taps.h.
 */
#include "features/bag/pack_window.h"
#include "support/play/visit.h"
#include "taps.h"

namespace {

using namespace bag_taps;

void switchTheGlowOn(Play& play) {
  play.tap("pack", "texiao_btn");
}

void showTheSalePanel(Play& play) {
  play.part<bag::QVPackWindowEx>("pack", "").showSalePanel();
}

void followTheGuideFirst(Play& play) {
  play.tap("bar", "btFight");
  toTheItems(play);
}

// The returned step keeps the bare pointer, so pass a string literal. The bag is filled before the
// page opens, since nothing here tells an open page of the change.
auto crammed(const char* tab) {
  return [tab](Play& play) {
    cramTheBag();
    play.open("pack");
    play.tap("pack", tab);
    play.scroll("pack", 2000);
  };
}

const Visits bagVisits{{
    {.window = "pack", .name = "gear", .then = switchTheGlowOn},
    {.window = "pack", .name = "items", .data = 1},
    {.window = "pack",
     .name = "empty",
     .arrival = {.player = "newcomer"},
     .open = followTheGuideFirst},
    {.window = "pack", .name = "overfull", .arrival = {.orders = {R"(veteran {"bagmax": 5})"}}},
    {.window = "pack", .name = "crammed_gear", .open = crammed("tab0")},
    {.window = "pack", .name = "crammed_items", .open = crammed("tab1")},
    {.window = "pack", .name = "offer", .open = opening(40051)},
    {.window = "pack", .name = "sale_panel", .then = showTheSalePanel},
    {.window = "baoxiangAlert", .name = "gold", .open = opening(21122)},
    {.window = "baoxiangAlert", .name = "silver", .open = opening(21123)},
    {.window = "wupinduihuanWin", .name = "books", .open = opening(21116, "R")},
    {.window = "wupinduihuanWin", .name = "pills", .open = opening(21120, "R")},
    {.window = "wupinduihuanWin", .name = "soul_stones", .open = opening(21118, "R")},
    {.window = "qvpackalertwin"},
}};

}  // namespace
