#include "features/formation/commands.h"
#include "support/play/visit.h"

namespace {

const Visits territoryVisits{{
    {.window = "qvjiangshanruhuawin", .name = "domains"},
    {.window = "qvjiangshanruhuawin",
     .name = "ranking",
     .then = [](Play& play) { play.tap("qvjiangshanruhuawin", "tab1"); }},
    {.window = "qvjiangshanjianglialert"},
    {.window = "qvjiangshanruhuabuywin",
     .name = "attempt",
     .data = formation::Purchase{10, formation::Purchase::TERRITORY_TRY}},
}};

}  // namespace
