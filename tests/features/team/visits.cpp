/*
 * Lists the states in which the team's windows are to be visited, from full to empty ones, up to a
 * battle in a dungeon. Where the server's own data would not give the wanted state, a prepared
 * reply is set before the step that asks for it.
 */
#include "support/play/visit.h"
#include "taps.h"

namespace {

using namespace team_taps;

void asAMemberWithLongNames(Play& play) {
  // Tries the page's limits: long names, four titles at once and the largest 32-bit number as zdl.
  // Both rows name sid 1 as zid, so the first one leads.
  play.answerNext("zd_login", R"({"ret":0,"list":[
      {"sid":1,"zid":1,"username":"八百里分麾下炙客","level":200,"headurl":3,"zdl":2147483647,
       "chenghao":{"1":"骠骑大将军","2":"名门贵胄","3":"百战老兵","4":"天下无双"}},
      {"sid":10002,"zid":1,"username":"关山月","level":62,"headurl":1,"zdl":186420,"online":1}]})");
  toTheTeam(play);
}

void findingNobody(Play& play) {
  play.answerNext("zd_autolist", R"({"ret":0,"list":[]})");
  play.open(MATCHING);
  // Filtering asks the server again, so it needs an empty answer of its own. The first one was
  // used up by opening the window.
  play.answerNext("zd_autolist", R"({"ret":0,"list":[]})");
  play.tap(MATCHING, "btn_shaixuan");
}

void toTheLastSets(Play& play) {
  // Counts pages and not taps: from page 1 it takes 34 steps to reach page 35, the last.
  for (int page = 1; page < 35; ++page) play.tap("taozhuangtujian", "btn_right");
}

const Visits teamVisits{{
    {.window = PAGE, .name = "leader", .open = toTheTeam},
    {.window = PAGE,
     .name = "empty_place",
     .open = toTheTeam,
     .then = [](Play& play) { play.tap(PAGE, "btn_kick"); }},
    {.window = PAGE, .name = "member", .open = asAMemberWithLongNames},
    {.window = PAGE, .name = "none", .arrival = withoutATeam(), .open = toTheTeam},
    {.window = DEPLOYMENT, .name = "full", .open = byTheTeamsButton("btn_chakan")},
    {.window = DEPLOYMENT, .name = "empty"},
    {.window = MATCHING, .name = "full"},
    {.window = MATCHING, .name = "nobody", .open = findingNobody},
    {.window = "qiuzuxinxi"},
    {.window = "qiuzuxinxi",
     .name = "nobody",
     .open =
         [](Play& play) {
           play.answerNext("zd_applylist", R"({"ret":0,"list":[]})");
           play.open("qiuzuxinxi");
         }},
    {.window = "liuyanban", .open = byTheTeamsButton("btn_liuyan")},
    {.window = "zuiduiliuyanAlert"},
    {.window = "zuiduiliuyannullAlert"},
    {.window = "zuduiAlert"},
    {.window = "zuduiguize"},
    {.window = DUNGEONS},
    {.window = "fubenAlert"},
    {.window = PASSES,
     .open = toRedCliff,
     .then = [](Play& play) { play.tap(PASSES, "btn_pass", 4); }},
    {.window = "taozhuangtujian", .name = "first"},
    {.window = "taozhuangtujian", .name = "last", .then = toTheLastSets},
    {.window = "qvwarwindow",
     .name = "dungeon",
     .open =
         [](Play& play) {
           // The battle starts from the dungeon's passes, and the nine seconds of rest let it get
           // under way.
           toRedCliff(play);
           play.tap(PASSES, "btn_tiaozhan");
         },
     .rest = std::chrono::seconds{9}},
}};

}  // namespace
