/*
 * Lists the states in which the arena and its smaller windows are visited, from the tabs with the
 * usual replies to long names, a missing first team and an empty log. An entry may open its window
 * by itself, or act on it once it is open.
 */
#include "features/arena/commands.h"
#include "support/play/visit.h"

namespace {

// Chooses a tab of the arena; with a command, that is answered as given.
std::function<void(Play&)> arenaTab(std::string tab, std::string command = "",
                                    std::string reply = "") {
  return [=](Play& play) {
    // The answer must be ready before the tap, because choosing the tab is what sends the command.
    if (!command.empty()) play.answerNext(command, reply);
    play.tap("jingjiWin", tab);
  };
}

const Visits arenaVisits{{
    {.window = "jingjiWin", .name = "personal"},
    {.window = "jingjiWin",
     .name = "longest",
     .open =
         [](Play& play) {
           // Prepared before the window opens, to fill it with wide values: a six-digit place,
           // names of six characters and eight-digit numbers.
           play.answerNext("s_rodeo_open", R"({"ret":0,"myrank":100000,
               "rank1":"1,30031,八百里快哉风,7,1,99999999","list":"2,1,八百里快哉风,2,2,99999999|99999,1,甲,3,2,1"})");
           play.open("jingjiWin");
         }},
    {.window = "jingjiWin", .name = "team", .then = arenaTab("tab1")},
    {.window = "jingjiWin",
     .name = "no_first_team",
     .then = arenaTab("tab1", "s_rodeo_zudui_open", R"({"ret":0,"currscore":0,"befrank":0})")},
    {.window = "jingjiWin", .name = "nation_leader", .then = arenaTab("tab2")},
    {.window = "jingjiWin",
     .name = "nation",
     .arrival = {.player = "newcomer"},
     .then = arenaTab("tab2")},
    {.window = "jingjiWin", .name = "shop", .then = arenaTab("tab3")},
    {.window = "qvjingjicishuwin", .data = std::int32_t{arena::PERSONAL}},
    {.window = "qvjingjirizhiwin", .name = "empty"},
    {.window = "qvjingjirizhiwin",
     .name = "full",
     .open =
         [](Play& play) {
           // The log is reached through the arena's own button, so it shows what the server sends.
           play.open("jingjiWin");
           play.tap("jingjiWin", "button_rizhi");
         }},
    {.window = "biwujiangliAlert"},
}};

}  // namespace
