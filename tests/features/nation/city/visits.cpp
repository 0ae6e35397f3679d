/*
 * Lists the states in which the city windows are visited, each with what it takes to get there: an
 * arrival, data for the window, taps or a prepared reply. The wrappers nest: overTheMap opens the
 * map before it runs its taps, and told prepares a reply before it runs its own. With
 * overTheMap(told(...)) the order is therefore map, reply, taps, and the reply is in place when
 * the taps send their command.
 */
#include "features/nation/city/commands.h"
#include "support/play/visit.h"
#include "taps.h"

namespace {

using namespace city_taps;

// The city's view lies in the map's atlas.
std::function<void(Play&)> overTheMap(std::function<void(Play&)> taps) {
  // The taps are captured by value, since the returned function is called long after the parameter
  // has gone.
  return [taps](Play& play) {
    play.open("qvtymainwin");
    taps(play);
  };
}

void startGathering(Play& play) {
  play.open(CITY, 4);
  // A general has to be on duty before the button can start a gathering, so he is dispatched
  // first.
  dispatch(play, "general_601");
  play.tap(CITY, "btn_muji");
}

// Opens the window with a reply that the practice server would not give.
std::function<void(Play&)> told(const char* command, const char* reply,
                                std::function<void(Play&)> taps) {
  return [=](Play& play) {
    // The reply is prepared before the taps, as they send the command that it answers. The command
    // and the reply are kept as pointers, so they should be literals.
    play.answerNext(command, reply);
    taps(play);
  };
}

void meetAProudMerchant(Play& play) {
  model::UserInfo& player = Play::info();
  // All four titles get the same long name before the merchant's panel opens, which gives its
  // texts the most to hold.
  player.chenghao1 = player.chenghao2 = player.chenghao3 = player.chenghao4 = "百战百胜大将军";
  toMerchant(play);
}

const Visits cityVisits{{
    {.window = CITY, .name = "finished", .open = overTheMap(toTaoyuan)},
    {.window = CITY, .name = "idle", .open = overTheMap(toChengdu)},
    {.window = CITY,
     .name = "strip",
     .arrival = {.orders = {R"(veteran {"zheny": 1})"}},
     .open = overTheMap([](Play& play) { play.open(CITY, 2); }),
     .then = [](Play& play) { play.tap(CITY, "btn_wjadd"); }},
    {.window = CITY,
     .name = "running",
     .arrival = {.orders = {R"(veteran {"zheny": 3})"}},
     .open = overTheMap(startGathering)},
    {.window = CITY, .name = "workshop", .open = overTheMap(toWorkshop)},
    {.window = CITY, .name = "petition", .open = overTheMap(toPetitions)},
    {.window = CITY, .name = "outcome", .open = overTheMap(toPetitions), .then = answer},
    {.window = CITY, .name = "merchant", .open = overTheMap(toMerchant)},
    {.window = CITY, .name = "longest", .open = overTheMap([](Play& play) {
                                          // The stunt is changed before the city opens and the
                                          // reply names general 601, so that the panel is first
                                          // drawn with the long values.
                                          Play::me().QVWujiangLis.front()->stunt = "1,9,0|2,9,0";
                                          play.answerNext("s_ty_mj_open",
                                                          R"({"ret":0,"dis":601,"type":3})");
                                          toChengdu(play);
                                        })},
    {.window = CITY,
     .name = "longest_petition",
     .open =
         overTheMap(told("s_ty_cq_open", R"({"ret":0,"currnum":16,"cqid":19001})", toPetitions))},
    {.window = CITY,
     .name = "no_petition",
     .open = overTheMap(told("s_ty_cq_open", R"({"ret":0,"currnum":0})", toPetitions))},
    {.window = CITY,
     .name = "costly_merchant",
     .open = overTheMap(told("ty_dsj", R"({"ret":0,"freenum":2,"num":499})", meetAProudMerchant))},
    {.window = HOURS, .name = "taoyuan", .data = nation::GatheringTime{2, 1}},
    {.window = AID, .name = "friends"},
    {.window = AID, .name = "none", .arrival = {.player = "newcomer"}},
    {.window = AID,
     .name = "longest",
     .open = told("fd_list", R"({"ret":0,"list":[
       {"sid":1,"username":"八百里分麾下炙","vip":15,"level":150,"headurl":3,"online":1,"yz1":1,"yz2":0},
       {"sid":2,"username":"WWWWWWWWWWWWWW","vip":0,"level":1,"headurl":8,"yz1":1,"yz2":1}]})",
                  [](Play& play) { play.open(AID); })},
    {.window = GRANARY, .name = "records"},
    {.window = GRANARY, .name = "empty", .arrival = {.player = "newcomer"}},
    {.window = CAPACITY, .name = "second", .data = 150000},
    {.window = "qvtychenqingwin", .name = "question"},
    {.window = "qvtycqgetwin",
     .name = "outcome",
     .data = nation::PetitionOutcome{.city = 1, .curcqid = 10002, .answer = 2, .currnum = 3}},
}};

}  // namespace
