/*
 * Lists the windows that are visited by a player of level 200. `seenBy200` fills in the arrival
 * that the rows share, and the last row is written out because it opens its window by its own
 * steps instead of by data.
 */
#include "../other_player/taps.h"
#include "level_200.h"
#include "support/play/visit.h"

// What a player sees who has come to level 200, in gear of that level.
namespace {

using namespace level_200;

// `name` tells apart the visits to one window, as with the four rows of `SMITHY`. An empty `data`
// opens the window without a request, and an empty `then` leaves it as it opened.
Visit seenBy200(const char* window, const char* name, std::any data = {},
                std::function<void(Play&)> then = {}) {
  return {.window = window,
          .name = name,
          .arrival = atLevel200(),
          .data = std::move(data),
          .then = std::move(then)};
}

const Visits levelVisits{{
    seenBy200("mainwin", "home"),
    seenBy200("qvzhuangbeiwin", "equipment"),
    seenBy200("qvzbwearwinhas", "worn", platform::Json{{"data", 900}, {"wjmedata", 1}}),
    seenBy200("pack", "gear"),
    seenBy200(SMITHY, "smelting"),
    seenBy200(SMITHY, "forging", FORGING, layAHelmetOnTheAnvil),
    seenBy200(SMITHY, "seclusion",
              smithy::SmithyRequest{.index = smithy::SmithyRequest::SECLUSION}),
    seenBy200(SMITHY, "lost_books",
              smithy::SmithyRequest{.index = smithy::SmithyRequest::LOST_BOOKS}),
    seenBy200("qvzbdazaowin", "making"),
    seenBy200("qvkuangxuanwin", "ores"),
    seenBy200("paihangwin", "ranking"),
    {.window = other_player_taps::PAGE,
     .name = "another",
     .arrival = atLevel200(),
     .open = [](Play& play) { other_player_taps::lookAtADouble(play); }},
}};

}  // namespace
