/*
 * Lists the states of the residence page and of its plaque window to visit, the latter opened
 * directly with a plaque's number.
 */
#include "support/play/visit.h"

namespace {

// The window takes the number as text under uiname.
core::Fields plaque(const char* number) {
  return core::Fields(platform::Json{{"uiname", number}});
}

const Visits residenceVisits{{
    {.window = "qvzzmainwin"},
    {.window = "qvzzmainwin",
     .name = "gates",
     .then = [](Play& play) { play.tapText("qvzzmainwin", "修身堂"); }},
    {.window = "qvzzmainwin",
     .name = "new_gates",
     .arrival = {.player = "newcomer"},
     .then = [](Play& play) { play.tapText("qvzzmainwin", "修身堂"); }},
    {.window = "qvzzqiantinginfo", .name = "longest", .data = plaque("4")},
    {.window = "qvzzqiantinginfo", .name = "contests", .data = plaque("5")},
}};

}  // namespace
