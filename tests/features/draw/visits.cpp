#include "support/play/visit.h"

namespace {

void spinTenTimes(Play& play) {
  play.open("qvzhuanpanwarwin");
  play.tap("qvzhuanpanwarwin", "btn_starten");
}

const Visits drawVisits{{
    {.window = "qvnanhuagetwin",
     .name = "battle_wheel",
     .open = spinTenTimes,
     .rest = std::chrono::seconds{5}},
}};

}  // namespace
