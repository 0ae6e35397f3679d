/*
 * Lists the states of the guild's windows that are visited, as entries of window, arrival, way in
 * and last step. The two helpers return closures that run later against a Play and tap their way
 * in through the bar, so most windows are reached as a player reaches them. Entries whose content
 * matters queue a reply of their own before they open the window.
 */
#include "support/play/visit.h"

namespace {

const Arrival GUILDLESS{.orders = {R"(veteran {"groupid": 0, "groupname": "", "gpos": 0})"}};
const Arrival LEADER{.orders = {R"(veteran {"gpos": 4})"}};

// Opens a window with a button of the guild's page.
std::function<void(Play&)> fromTheHall(const char* button) {
  return [button](Play& play) {
    play.tap("bar", "btClan");
    play.tap("Group", button);
  };
}

// Runs fromTheHall's closure on the spot, because the button it needs stands in the member window.
std::function<void(Play&)> fromTheMembers(const char* button) {
  return [button](Play& play) {
    fromTheHall("chengyuan")(play);
    play.tap("banghuichengyuan", button);
  };
}

// Fills the page with wide and long values: eight W's as the name, a notice of thirty characters,
// full membership at 100 of 100 and experience above its maximum. The reply must be queued before
// the open that asks for it.
void openTheLongest(Play& play) {
  play.answerNext("s_gang_memberl", R"({"ret":0,"gongx":1,"gsign":1,
    "gangi":{"gname":"WWWWWWWW","glv":100,"gexp":99999999,"gmaxexp":88888888,"memberc":100,
             "maxmc":100,"flagc":9999999,
             "gnotice":"一二三四五六七八九十一二三四五六七八九十一二三四五六七八九十"},
    "list":[{"sid":10002,"name":"八百里分麾下炙","lv":150,"headurl":1,"pos":4,"gongx":99999999}]})");
  play.open("Group");
}

const Visits guildVisits{{
    {.window = "Group"},
    {.window = "Group", .name = "longest", .open = openTheLongest},
    {.window = "Groupno", .arrival = GUILDLESS},
    {.window = "Groupno",
     .name = "empty",
     .arrival = GUILDLESS,
     .open =
         [](Play& play) {
           // Queued first, so that the list asked for on opening comes back empty.
           play.answerNext("s_gang_list", R"({"ret":0,"glist":[]})");
           play.open("Groupno");
         }},
    {.window = "banghuichengyuan", .open = fromTheHall("chengyuan")},
    {.window = "banghuichengyuan",
     .name = "leader",
     .arrival = LEADER,
     .open = fromTheHall("chengyuan"),
     .then = [](Play& play) { play.tap("banghuichengyuan", "text_online", 2); }},
    {.window = "banghuicangku", .name = "shop", .open = fromTheHall("cangku")},
    {.window = "banghuicangku",
     .name = "warehouse",
     .open = fromTheHall("cangku"),
     .then = [](Play& play) { play.tap("banghuicangku", "tab1"); }},
    {.window = "banghuiqizi",
     .open = fromTheHall("juanqi"),
     .then = [](Play& play) { play.tap("banghuiqizi", "add_btn"); }},
    {.window = "bptuibang", .name = "leave", .open = fromTheHall("tuihui")},
    {.window = "bptuibang", .name = "dissolve", .arrival = LEADER, .open = fromTheHall("tuihui")},
    {.window = "bpgonggaoAlert", .arrival = LEADER, .open = fromTheHall("gonggao_btn")},
    {.window = "bprubangAler", .arrival = LEADER, .open = fromTheMembers("btn_tiaojian")},
    {.window = "bpyoujianAler", .open = fromTheMembers("btn_qunfayoujian")},
    {.window = "qvbangpaisousuowin", .arrival = GUILDLESS},
    {.window = "qvbangpaichuangjianwin", .arrival = GUILDLESS},
}};

}  // namespace
