/*
 * Lists the friends' windows and the states worth a look: filled, empty, answered and stretched to
 * the longest texts. Empty and longest lists come from replies planted just before the window
 * opens, since the opening asks for them. The dialogs about one friend are given `NEIGHBOUR` as
 * their data instead.
 */
#include "features/friends/commands.h"
#include "support/play/visit.h"

namespace {

// Five rows below copy this record while they are built at start-up, so it has to be defined
// before them.
const model::FriendData NEIGHBOUR{.zhanli = 152300,
                                  .username = "风满楼",
                                  .faceurl = "4",
                                  .vip = 3,
                                  .id = "10003",
                                  .level = 58,
                                  .qinmi = 3};

const Visits friendsVisits{{
    {.window = "friendQV"},
    {.window = "friendQV", .name = "empty", .arrival = {.player = "newcomer"}},
    {.window = "friendQV",
     .name = "longest",
     .open =
         [](Play& play) {
           // Tries the layout at its widest, with a name of twelve characters and a strength of
           // 2100000000, which still fits in 32 bits with a sign. The line break inside the reply
           // falls between two members, where JSON allows it.
           play.answerNext("fd_list",
                           R"({"ret":0,"list":[{"sid":9,"username":"八百里快哉风八百里快哉风",
           "headurl":77,"vip":99,"level":120,"zdl":2100000000,"online":1,"hot":99999}]})");
           play.open("friendQV");
         }},
    {.window = "friendshenqing"},
    {.window = "friendshenqing",
     .name = "answered",
     .then = [](Play& play) { play.tap("friendshenqing", "btn_refuse"); }},
    {.window = "friendshenqing",
     .name = "empty",
     .open =
         [](Play& play) {
           // An empty list with ret 0 is a success, so the window has to show that there is
           // nothing, and not an error.
           play.answerNext("fd_appmsg", R"({"ret":0,"list":[]})");
           play.open("friendshenqing");
         }},
    {.window = "friendtuijian",
     .name = "empty",
     .open =
         [](Play& play) {
           play.answerNext("fd_online", R"({"ret":0,"list":[]})");
           play.open("friendtuijian");
         }},
    {.window = "friendtuijian", .then = [](Play& play) { play.tap("friendtuijian", "btn_add"); }},
    {.window = "friendinfo", .data = NEIGHBOUR},
    {.window = "friendguyong", .data = friends::HireRequest{NEIGHBOUR}},
    {.window = "friendhuhui", .data = NEIGHBOUR},
    {.window = "friendzengli", .data = NEIGHBOUR},
    {.window = "friendshanchu", .data = NEIGHBOUR},
}};

}  // namespace
