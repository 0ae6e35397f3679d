/*
 * Lists the corps windows to visit, each entry pairing a window with the function that brings a
 * Play to it. Where the usual data would not do, such a function first sets the server's reply to
 * one command with answerNext and then takes the route, because the route is what makes the client
 * ask. Entries for the same window are told apart by their name.
 */
#include "support/play/visit.h"
#include "taps.h"

namespace {

using namespace corps_taps;

// This reply leaves out the "rankif" list that the longest tournament fills, so the stage has
// three signed-up names but no ranking.
void toAnEmptyStage(Play& play) {
  play.answerNext("s_biwu_open", R"({"ret":0,"stage":2,"integral":0,"status":"0,0,1,4",
      "wardate":1767589200,"bmnum":3,"bmnames":"八百里分麾下、五十弦翻塞外、沙场秋点兵客"})");
  toTheTournament(play);
}

// Shows names as long as they may be.
void toTheLongestManagement(Play& play) {
  // Both members have four titles and a nine-digit zhanli, so the widest row is drawn with pos 1
  // and also without any pos.
  play.answerNext("s_corps_admin", R"({"ret":0,"iscap":1,"isdis":1,
      "headinfo":{"cname":"江东六郡八十","capname":"八百里分麾下炙","caphead":3},
      "list":[{"sid":"1","username":"八百里分麾下炙","headurl":3,"pos":1,"online":4e9,"level":150,
               "zhanli":123456789,
               "chenghao":{"1":"征西大将军","2":"名门贵胄","3":"百战老兵","4":"天下无双"}},
              {"sid":"2","username":"五十弦翻塞外声","headurl":4,"online":1,"level":150,
               "zhanli":123456789,
               "chenghao":{"1":"征西大将军","2":"名门贵胄","3":"百战老兵","4":"天下无双"}}]})");
  toTheManagement(play);
}

void toTheLongestTournament(Play& play) {
  // The signed-up names have seven characters here against six in toAnEmptyStage, and "integral"
  // has seven digits.
  play.answerNext("s_biwu_open", R"({"ret":0,"stage":1,"integral":1234567,"status":"3,3,1,4",
      "isbm":1,"wardate":1767589200,"bmnum":3,"bmnames":"八百里分麾下炙、五十弦翻塞外声、沙场秋点兵马客",
      "rankif":[{"pm":1,"sid":12345,"corname":"江东六郡八十",
        "member":[["八百里分麾下炙",1],["五十弦翻塞外声",2],["沙场秋点兵马客",3]]}]})");
  toTheTournament(play);
}

void toTheLongestStandings(Play& play) {
  // His own row has rank 4321 and isn't in the list, so a four-digit rank has to fit as well.
  play.answerNext("s_biwu_rank", R"({"ret":0,"t":0,
      "ls":[{"jfrank":1,"cname":"江东六郡八十","serverid":12345,"integ":1234567}],
      "myinfo":{"jfrank":4321,"cname":"江东六郡八十","serverid":12345,"integ":1234567}})");
  play.open(STANDINGS);
}

void toTheLongestLetters(Play& play) {
  // One letter is still open (astatus 0) and has the long text, the other is already settled
  // (astatus 1).
  play.answerNext("s_corps_aly_open", R"({"ret":0,"list":[{"id":"1","sid":"2","sendt":1767589200,
      "astatus":0,"msg":"五十弦翻塞外声慕名而来，申请加入战队江东六郡八十，愿与诸位同袍同进同退，共赴比武大会。"},
      {"id":"2","sid":"3","sendt":1767589200,"astatus":1,"msg":"沙场秋点兵马客申请加入战队。（已同意）"}]})");
  toTheApplications(play);
}

void watchAMatch(Play& play) {
  // The button is in the tournament window, so that has to be open first.
  toTheTournament(play);
  play.tap(TOURNAMENT, "btn_see");
}

const Visits corpsVisits{{
    {.window = HALL, .name = "list", .arrival = withoutACorps(), .open = toTheHall},
    {.window = HALL, .name = "chronicle", .open = toTheHall},
    {.window = HALL, .name = "management", .open = toTheManagement},
    {.window = HALL, .name = "longest", .open = toTheLongestManagement},
    {.window = HALL, .name = "exchange", .open = toTheExchange},
    {.window = CREATION},
    {.window = LETTERS, .name = "applications", .open = toTheApplications},
    {.window = LETTERS,
     .name = "invitations",
     .arrival = withoutACorps(),
     .open = toTheInvitations},
    {.window = LETTERS, .name = "longest", .open = toTheLongestLetters},
    {.window = LETTERS, .name = "empty"},
    {.window = "myfriend"},
    {.window = "lishizhanji"},
    {.window = "chakanlishizhanji",
     .data = std::string("关山月、风满楼登台比武，三场战罢，一场轮空，共得九分。")},
    {.window = TOURNAMENT, .name = "fought", .open = toTheTournament},
    {.window = TOURNAMENT, .name = "empty", .open = toAnEmptyStage},
    {.window = TOURNAMENT, .name = "longest", .open = toTheLongestTournament},
    {.window = "qvwarwindow",
     .name = "match",
     .open = watchAMatch,
     .rest = std::chrono::seconds{8}},
    {.window = STANDINGS},
    {.window = STANDINGS, .name = "longest", .open = toTheLongestStandings},
}};

}  // namespace
