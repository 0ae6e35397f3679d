/*
 * Lists the states in which the formation window is visited, and the dialog that asks before a
 * reset.
 */
#include "features/formation/commands.h"
#include "support/play/visit.h"

namespace {

// The reply is planted before the window opens, because the opening sends the command it answers.
// Only the pointer is captured, so `reply` has to be a literal or something else that outlives the
// visit.
auto answeredWith(const char* reply) {
  return [reply](Play& play) {
    play.answerNext("z_bgz_dakai", reply);
    play.open("qvbaguazhenwin");
  };
}

const Visits formationVisits{{
    {.window = "qvbaguazhenwin"},
    {.window = "qvbaguazhenwin",
     .name = "last",
     .open = answeredWith(R"({"ret":0,"id":64,"maxStage":63})")},
    {.window = "qvbaguazhenwin", .name = "refused", .open = answeredWith(R"({"ret":1})")},
    {.window = "qvjiangshanruhuabuywin", .data = std::int32_t{formation::FORMATION_RESET}},
}};

}  // namespace
