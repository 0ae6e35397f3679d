/*
 * Gives the visits of the campaign's windows: the stage map at three scroll positions, and two
 * windows that are opened with a stage's data. The two factories return callables that copy their
 * arguments, so each visit can run on its own later.
 */
#include "model/stages.h"
#include "support/play/visit.h"

namespace {

// The stage is looked up when the visit runs, not while this static table is built. The result is
// dereferenced at once, so the id must exist in the library.
auto opening(const char* window, int stage) {
  return
      [=](Play& play) { play.open(window, *model::FubenLib::getInstance().getStageById(stage)); };
}

auto scrolling(double points) {
  return [=](Play& play) { play.scroll("qvstagemap", points); };
}

const Visits campaignVisits{{
    {.window = "qvstagemap", .name = "east"},
    {.window = "qvstagemap", .name = "middle", .then = scrolling(-1080)},
    {.window = "qvstagemap",
     .name = "west",
     .arrival = {.orders = {R"(veteran {"fubenid": 76, "curfbid": 73})"}},
     .then = scrolling(-2159)},
    {.window = "qvstagerk", .name = "open", .open = opening("qvstagerk", 31)},
    {.window = "qvstagerk", .name = "closed", .open = opening("qvstagerk", 73)},
    {.window = "qvstagetishiwin", .open = opening("qvstagetishiwin", 5)},
}};

}  // namespace
