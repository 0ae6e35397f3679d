/*
 * Lists the states in which the introductions, their list, the game help and the opening sequence
 * are visited. Most entries differ in the level whose introduction is replayed or in how far the
 * text is scrolled.
 */
#include "features/guidance/commands.h"
#include "support/play/visit.h"

namespace {

using namespace std::chrono_literals;

// Marks the introduction as a replay; the default kind would make the first welcome point at the
// fight button as it closes.
guidance::Introduction replayOf(int level) {
  return {level, guidance::Introduction::REPLAY};
}

const Visits guidanceVisits{{
    {.window = "videowin", .name = "welcome", .data = replayOf(0)},
    {.window = "videowin",
     .name = "welcome_end",
     .data = replayOf(0),
     .then = [](Play& play) { play.tap("videowin", "down_btn"); }},
    {.window = "videowin", .name = "level_11", .data = replayOf(11)},
    {.window = "videowin", .name = "level_20", .data = replayOf(20)},
    {.window = "videowin", .name = "level_35", .data = replayOf(35)},
    {.window = "videowin", .name = "level_45", .data = replayOf(45)},
    {.window = "videolistwin", .name = "all"},
    {.window = "videolistwin",
     .name = "level_11",
     .arrival = {.orders = {R"(veteran {"level": 11})"}}},
    {.window = "gameshuoming", .name = "beginning"},
    {.window = "gameshuoming",
     .name = "end",
     .then = [](Play& play) { play.scroll("gameshuoming", 2000); }},
    {.window = "qvcgwin", .rest = 7s},
}};

}  // namespace
