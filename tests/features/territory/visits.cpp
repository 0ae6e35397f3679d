/*
 * Lists the states in which the territory windows are visited: with the server's own reply, with
 * replies made to be empty or very long, and after a further tap.
 */
#include "support/play/visit.h"

namespace {

// The reply is captured by value because the returned function runs after this call has ended. It
// must be set before the window opens, since the opening sends z_jsrh_open.
std::function<void(Play&)> domainsAnswered(std::string reply) {
  return [=](Play& play) {
    play.answerNext("z_jsrh_open", reply);
    play.open("qvjiangshanruhuawin");
  };
}

// An entry without .open relies on the window's name alone, and .then acts on the opened window.
// The longest texts combine names of seven characters, five-digit servers and seven-digit places.
const Visits territoryVisits{{
    {.window = "qvjiangshanruhuawin", .name = "domains"},
    {.window = "qvjiangshanruhuawin",
     .name = "empty",
     .open = domainsAnswered(R"({"ret":0,"rankFir":[],"myRank":[]})")},
    {.window = "qvjiangshanruhuawin",
     .name = "longest",
     .open = domainsAnswered(R"({"ret":0,"surc":12345,"buymoney":10,
         "rankFir":[{"serverid":12345,"name":"八百里分麾下炙","headurl":3},
                    {"serverid":12345,"name":"五十弦翻塞外声","headurl":4},
                    {"serverid":12345,"name":"沙场秋点兵马客","headurl":5}],
         "myRank":[{"yedayRank":1,"todayRank":9999999},{"yedayRank":1,"todayRank":9999999},
                   {"yedayRank":9999999,"todayRank":9999999}]})")},
    {.window = "qvjiangshanruhuawin",
     .name = "ranking",
     .then = [](Play& play) { play.tap("qvjiangshanruhuawin", "tab1"); }},
    {.window = "qvjiangshanjianglialert"},
    {.window = "qvjiangshanruhuabuywin",
     .name = "attempt",
     .open =
         [](Play& play) {
           play.open("qvjiangshanruhuawin");
           play.tap("qvjiangshanruhuawin", "button_buy");
         }},
}};

}  // namespace
