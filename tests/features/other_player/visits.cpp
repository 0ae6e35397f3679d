/*
 * Lists the states in which another player's page, and four windows reached from it, are to be
 * visited. An entry opens the page either by asking for a player id or with a forged reply built
 * on the player's own record. Taps that need the open page come afterwards, in then or at the end
 * of the opener.
 */
#include "support/play/visit.h"
#include "taps.h"

namespace {

using namespace other_player_taps;

std::function<void(Play&)> lookingAt(std::string sid, int server = 0) {
  return [sid, server](Play& play) {
    friends::friend_playerinfo(sid, server);
    play.settle();
  };
}

// The item id follows from the face and stays within 1 to 3: face 3 gives 1, face 7 gives 2 and
// face 8 gives 3.
Visit wingedFace(int face) {
  return {.window = PAGE, .name = "face" + std::to_string(face), .open = [face](Play& play) {
            lookAtADouble(
                play, {{"headurl", face}, {"zbWings", {{{"itemid", 1 + face % 3}, {"isuse", 1}}}}});
          }};
}

// The button is kept as a bare pointer, so pass a literal or something else that outlives the
// visit.
Visit openedFromThePage(const char* window, const char* button) {
  return {.window = window, .name = "viewed", .open = [button](Play& play) {
            lookingAt("10003")(play);
            play.tap(PAGE, button);
          }};
}

const Visits otherPlayerVisits{{
    {.window = PAGE, .open = lookingAt("10003")},
    {.window = PAGE,
     .name = "papers",
     .open = lookingAt("30040"),
     .then =
         [](Play& play) {
           play.tap(PAGE, "bingfa_btn");
           play.tap(PAGE, "xiangqing_btn");
         }},
    {.window = PAGE,
     .name = "generals",
     .open = lookingAt("10003"),
     .then = [](Play& play) { play.tap(PAGE, "wujiang_btn"); }},
    openedFromThePage("zhbeilonghun", "icon_7"),
    openedFromThePage("guantongbamaiAlert", "btn_guantong"),
    openedFromThePage("baoshigongmingAlert", "btn_gongmin"),
    openedFromThePage("qvzbinfowinex", "icon_3"),
    {.window = PAGE, .name = "has_nothing", .open = lookingAt("30001")},
    {.window = PAGE, .name = "other_server", .open = lookingAt("30031", 2)},
    wingedFace(1),
    wingedFace(2),
    wingedFace(3),
    wingedFace(5),
    wingedFace(6),
    wingedFace(7),
    wingedFace(8),
}};

}  // namespace
