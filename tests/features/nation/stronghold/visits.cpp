/*
 * Lists the states in which the pages of the stronghold war are visited, from an empty ranking to
 * rows filled to their widest. Each visit names a window and, where one window has several states,
 * a name to tell them apart. The state comes from the arrival's orders, from data handed to the
 * window, or from replies that the helpers build and lay ready before the page asks for them.
 */
#include "features/nation/stronghold/commands.h"
#include "support/play/visit.h"

namespace {

using nation::stronghold::StatusRequest;

// The rewards and rankings are reached by way of the map, as a player would reach them.
void openJingzhou(Play& play) {
  play.open("qvtymainwin");
  play.tap("qvtymainwin", "btnjudian_3");
}

// Needs the siege page open and the place free to occupy. The five seconds let the page move on
// from the moment of the tap.
void occupyHanzhong(Play& play) {
  play.tap("qvtyjudianwin", "btn_gongzhan");
  play.tapText("alert", "确定");
  play.pass(std::chrono::seconds(5));
}

// Rows of the longest names and the highest figures. `fields` is what the list has beside them.
std::string longestList(const char* fields) {
  // The text must be a JSON object. It brings no list of its own; the first push_back creates it.
  platform::Json reply = platform::Json::parse(fields);
  // Odd rows have Chinese names and nation 2, even rows have wide Latin letters and nation 1. A
  // row carries the fields of sieges and rankings alike, so one builder serves both.
  for (int row = 1; row <= 8; ++row)
    reply["list"].push_back({{"pos", row},
                             {"sid", row},
                             {"username", row % 2 ? "八百里分麾下炙" : "WWWWWWWWWWWWWW"},
                             {"gname", row % 2 ? "一二三四五六七八" : "WWWWWWWW"},
                             {"headurl", row},
                             {"level", 150},
                             {"zheny", 1 + row % 2},
                             {"zdl", 888888888},
                             {"gredit", 88888888},
                             {"num", 88888888},
                             {"addtime", 2000000000}});
  return reply.dump();
}

// A ranking of Jingzhou, as this reply tells it.
std::function<void(Play&)> ranking(const char* tab, const std::string& reply) {
  // The function runs long after this call, so it holds its own copy of the reply. The tab is kept
  // as a bare pointer and should be a literal.
  return [=](Play& play) {
    // Laid ready before the tap, because the tap on the tab sends ty_zk.
    play.answerNext("ty_zk", reply);
    play.tap("qvtyzhankuangwin", tab);
  };
}

// Data is passed to the window as it opens, an open of its own replaces the plain opening, and
// then runs on the opened page.
const Visits strongholdVisits{{
    {.window = "qvtymainwin"},
    {.window = "qvtymainwin", .name = "new_role", .arrival = {.player = "newcomer"}},
    {.window = "qvtyshuomingwin"},
    {.window = "qvtyzhangongwin"},
    {.window = "qvtyzhangongwin",
     .name = "longest",
     .open =
         [](Play& play) {
           // Written straight into the client's model, and before the window opens, so that the
           // page is built with these values.
           Play::info().myName = "WWWWWWWWWWWWWW";
           Play::info().ty_gredit = 88888888;
           play.open("qvtyzhangongwin");
         }},
    {.window = "qvzhuanhuanguojiwin"},
    {.window = "qvzhuanhuanguojialartwin", .data = 3},
    {.window = "qvtyjudianwin", .name = "free", .data = 1},
    {.window = "qvtyjudianwin",
     .name = "occupying",
     .arrival = {.orders = {"muster"}},
     .data = 1,
     .then = occupyHanzhong},
    {.window = "qvtyjudianwin",
     .name = "defeated",
     .arrival = {.orders = {"dislodge 1"}},
     .data = 1},
    {.window = "qvtyjudianwin",
     .name = "longest",
     .open =
         [](Play& play) {
           // Opening the siege asks for ty_gzlist, so the long list must be waiting by then.
           play.answerNext("ty_gzlist", longestList(R"({"ret":0,"status":2,"winnum":9999,
                                                        "killnum":9999})"));
           play.open("qvtyjudianwin", 3);
         }},
    {.window = "qvtyzhankuangwin",
     .name = "degrees",
     .data = StatusRequest{1, StatusRequest::CONTESTED}},
    {.window = "qvtyzhankuangwin", .name = "rewards", .open = openJingzhou},
    {.window = "qvtyzhankuangwin",
     .name = "merits",
     .open = openJingzhou,
     .then = [](Play& play) { play.tap("qvtyzhankuangwin", "tab1"); }},
    {.window = "qvtyzhankuangwin",
     .name = "guilds",
     .open = openJingzhou,
     .then = [](Play& play) { play.tap("qvtyzhankuangwin", "tab2"); }},
    {.window = "qvtyzhankuangwin",
     .name = "longest_merits",
     .open = openJingzhou,
     .then = ranking("tab1", longestList(R"({"ret":0,"myrank":10000,"mygredit":88888888})"))},
    {.window = "qvtyzhankuangwin",
     .name = "longest_guilds",
     .open = openJingzhou,
     .then = ranking("tab2", longestList(R"({"ret":0})"))},
    {.window = "qvtyzhankuangwin",
     .name = "no_merits",
     .open = openJingzhou,
     .then = ranking("tab1", R"({"ret":0,"list":[],"myrank":0,"mygredit":0})")},
}};

}  // namespace
