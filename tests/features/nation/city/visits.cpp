#include "features/nation/city/commands.h"
#include "support/play/visit.h"
#include "taps.h"

namespace {

using namespace city_taps;

// The city's view lies in the map's atlas.
std::function<void(Play&)> overTheMap(std::function<void(Play&)> taps) {
  return [taps](Play& play) {
    play.open("qvtymainwin");
    taps(play);
  };
}

void startGathering(Play& play) {
  play.open(CITY, 4);
  dispatch(play, "general_601");
  play.tap(CITY, "btn_muji");
}

const Visits cityVisits{{
    {.window = CITY, .name = "finished", .open = overTheMap(toTaoyuan)},
    {.window = CITY, .name = "idle", .open = overTheMap(toChengdu)},
    {.window = CITY,
     .name = "strip",
     .open = overTheMap([](Play& play) { play.open(CITY, 2); }),
     .then = [](Play& play) { play.tap(CITY, "btn_wjadd"); }},
    {.window = CITY, .name = "running", .open = overTheMap(startGathering)},
    {.window = CITY, .name = "workshop", .open = overTheMap(toWorkshop)},
    {.window = CITY, .name = "petition", .open = overTheMap(toPetitions)},
    {.window = CITY, .name = "outcome", .open = overTheMap(toPetitions), .then = answer},
    {.window = CITY, .name = "merchant", .open = overTheMap(toMerchant)},
    {.window = HOURS, .name = "taoyuan", .data = nation::GatheringTime{2, 1}},
    {.window = AID, .name = "friends"},
    {.window = AID, .name = "none", .arrival = {.player = "newcomer"}},
    {.window = GRANARY, .name = "records"},
    {.window = CAPACITY, .name = "second", .data = 150000},
    {.window = "qvtychenqingwin", .name = "question"},
    {.window = "qvtycqgetwin",
     .name = "outcome",
     .data = nation::PetitionOutcome{.city = 1, .curcqid = 10002, .answer = 2, .currnum = 3}},
}};

}  // namespace
