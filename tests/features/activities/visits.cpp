/*
 * Lists the states in which the activity windows are visited: as they are, after orders to the
 * server, with a prepared reply, or after a tap. Where one window has several visits, names tell
 * them apart.
 */
#include "support/play/visit.h"

namespace {

// The reply must be prepared before the window opens, because opening it sends the command.
std::function<void(Play&)> answered(const char* window, const char* command, std::string reply) {
  return [=](Play& play) {
    play.answerNext(command, reply);
    play.open(window);
  };
}

// The type chooses the page and the order supplies its record, so the two must belong together, as
// type 1 and activity 1010 do.
Visit announced(const char* name, int type, const std::string& activity) {
  return {.window = "qvhdzhekouwin",
          .name = name,
          .arrival = {.orders = {"activity " + activity}},
          .data = type};
}

const Visits activityVisits{{
    {.window = "qvhuodongwin"},
    {.window = "qvhuodongwin",
     .name = "empty",
     .open = answered("qvhuodongwin", "s_hd_info", R"({"ret":0,"info":[]})")},
    {.window = "qvhuodongkaifuwin"},
    announced("discount", 1, "1010"),
    announced("refund", 2, "1011"),
    announced("windfall", 3, "1016"),
    announced("hoard", 4, "1017"),
    announced("feast", 5, "1020"),
    {.window = "qvhdhaopingwin", .arrival = {.orders = {"activity 1014"}}},
    {.window = "qvjijinwin"},
    {.window = "qvhd7daywin", .arrival = {.orders = {"activity 1012"}}},
    {.window = "qvhd7daywin",
     .name = "bought",
     .then = [](Play& play) { play.tap("qvhd7daywin", "buy_btn"); }},
    {.window = "qv7dayqianggou"},
    {.window = "qv7dayqianggou",
     .name = "refused",
     .open = answered("qv7dayqianggou", "z_hd_sevPanBuy", R"({"ret":1})")},
}};

}  // namespace
