/*
 * Lists the visits to the notice and to the gift window, the latter with gifts of three kinds.
 */
#include "core/events.h"
#include "core/snsdata.h"
#include "core/town_events.h"
#include "support/play/visit.h"

namespace {

Visit gift(const char* name, const char* items, double seconds) {
  return {.window = "gifttimewin", .name = name, .open = [=](Play&) {
            core::openWindow("gifttimewin");
            // Read when the visit runs, not when the table is built, so that the remaining time is
            // right.
            const double now = core::snsdata::getInstance().ServerTime;
            core::send(core::UPDATE_GIFT_TIME_ITEMS, {.items = items, .lasttime = now + seconds});
          }};
}

const Visits townVisits{{
    {.window = "noticewin"},
    gift("silver", "9,coin,500", 3600),
    gift("gold", "9,money,1", 0),
    gift("item", "9,item,21104,100", 400'000),
}};

}  // namespace
