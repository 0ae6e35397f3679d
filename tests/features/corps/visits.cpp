#include "support/play/visit.h"
#include "taps.h"

namespace {

using namespace corps_taps;

void toAnEmptyStage(Play& play) {
  play.answerNext("s_biwu_open", R"({"ret":0,"stage":2,"integral":0,"status":"0,0,1,4",
      "wardate":1767589200,"bmnum":3,"bmnames":"八百里分麾下、五十弦翻塞外、沙场秋点兵客"})");
  toTheTournament(play);
}

const Visits corpsVisits{{
    {.window = HALL, .name = "list", .arrival = withoutACorps(), .open = toTheHall},
    {.window = HALL, .name = "chronicle", .open = toTheHall},
    {.window = HALL, .name = "management", .open = toTheManagement},
    {.window = HALL, .name = "exchange", .open = toTheExchange},
    {.window = CREATION},
    {.window = LETTERS, .name = "applications", .open = toTheApplications},
    {.window = LETTERS,
     .name = "invitations",
     .arrival = withoutACorps(),
     .open = toTheInvitations},
    {.window = LETTERS, .name = "empty"},
    {.window = "myfriend"},
    {.window = "lishizhanji"},
    {.window = "chakanlishizhanji",
     .data = std::string("关山月、风满楼登台比武，三场战罢，一场轮空，共得九分。")},
    {.window = TOURNAMENT, .name = "fought", .open = toTheTournament},
    {.window = TOURNAMENT, .name = "empty", .open = toAnEmptyStage},
    {.window = STANDINGS},
}};

}  // namespace
