#pragma once

// How a window is seen with its data. A feature registers its visits in its `visits.cpp`:
//
//   const Visits bagVisits{{
//       {.window = "qvpackalertwin", .data = 3},
//       {.window = "pack", .name = "gems", .then = [](Play& play) { play.tap("pack", "tab2"); }},
//       {.window = "pack", .name = "empty", .arrival = {.player = "newcomer"}},
//   }};
//
// The tests, the program `visits` and the benchmark all make these visits.

#include <source_location>

#include "support/play/play.h"

struct Visit {
  std::string window;
  std::string name{};  // tells it from the window's other visits: letters, digits and "_"
  Arrival arrival{};
  std::any data{};                    // the window is opened with it
  std::function<void(Play&)> open{};  // replaces `data`: the way to the window from the home page
  std::function<void(Play&)> then{};  // runs once the window shows
  platform::Duration rest = std::chrono::milliseconds{1500};  // the time before it is looked at
  std::string feature{};                                      // the folder that registers it

  // All visits that are registered, and one without data for each other window.
  static std::vector<Visit> all();
  std::string title() const;  // "bag_pack_gems"

  // The three parts of a visit, in this order. They throw where the window doesn't show.
  void arrive(Play& play) const { play.enter(arrival); }
  void reach(Play& play) const;
  void stay(Play& play) const;
};

struct Visits {
  explicit Visits(std::vector<Visit> visits,
                  std::source_location file = std::source_location::current());
};
