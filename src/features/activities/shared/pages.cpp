/*
 * Finds the window, icon and opening data that belong to an activity's id. Both lookups search a
 * constant table from the start; the one for the opening-server list asks its own short table
 * first and falls back on the common one. The pointers they return lead into these tables, so
 * callers neither own nor free them.
 */
#include "features/activities/shared/pages.h"

#include <algorithm>
#include <span>
#include <string>

#include "core/events.h"

namespace activities {
namespace {

constexpr bool ONLY_IN_LISTS = true;

// Where several activities share a window, `type` tells them apart: 1010, 1011, 1016, 1017 and
// 1020 open "qvhdzhekouwin" with 1 to 5, which is the order of the announced activities in
// text_pages.cpp. The std::any keeps the exact type it is given, int for the plain numbers and
// std::string for 1019.
const Page PAGES[] = {
    {1001, "activity_first_gift", "qvshouchongwin", {}, ONLY_IN_LISTS},
    {1002, "new_icon_8", "qvnanhuawin"},
    {1003, "activity_first_rebate", "qvshouchongfanliwin", {}, ONLY_IN_LISTS},
    {1004, "vipBtn_day", "qvvipgiftwin"},
    {1005, "new_icon_4", "qvzhuanpanwin"},
    {1006, "activity_fund", "qvjijinwin", {}, ONLY_IN_LISTS},
    {1007, "activity_daily_gift", "qvdaywin", {}, ONLY_IN_LISTS},
    {1008, "new_icon_5", "qvhdhuikuiwin", 1},
    {1009, "new_icon_7", "qvhdhuikuiwin", 2},
    {1010, "new_icon_14", "qvhdzhekouwin", 1},
    {1011, "new_icon_12", "qvhdzhekouwin", 2},
    {1012, "activity_week_pack", "qvhd7daywin", {}, ONLY_IN_LISTS},
    {1013, "new_icon_9", "qvhd7daywinnew"},
    {1014, "activity_rating", "qvhdhaopingwin", {}, ONLY_IN_LISTS},
    {1016, "new_icon_16", "qvhdzhekouwin", 3},
    {1017, "new_icon_5", "qvhdzhekouwin", 4},
    {1018, "new_icon_10", "qv7dayqianggou"},
    {1019, "new_icon_2", "rankingpaywin", std::string("0")},
    {1020, "new_icon_13", "qvhdzhekouwin", 5},
    {1021, "new_icon_3", "qvshouchongfanli2beiwin"},
    {1022, "new_icon_15", "qvzhuanpanzhaocaiwin"},
    {1023, "new_icon_6", "qvhdhuikuiwinnew", 3},
};

// Where the opening-server list differs.
const Page OPENING_SERVER_PAGES[] = {
    {1002, "activity_opening_sign", "qvhdqiandaowin"},
    {1003, "activity_opening_week", "qvhd7daywinnewkf"},
    {1004, "activity_opening_recharge", "qvhdhuikuikfwin", 1},
    {1005, "activity_opening_spending", "qvhdhuikuikfwin", 2},
    {1008, "activity_opening_recharge", "qvhdhuikuikfwin", 1},
    {1009, "activity_opening_spending", "qvhdhuikuikfwin", 2},
    {1013, "activity_opening_week", "qvhd7daywinnewkf"},
};

const Page* findPage(std::span<const Page> pages, std::int32_t id) {
  const auto found = std::ranges::find(pages, id, &Page::id);
  return found == pages.end() ? nullptr : &*found;
}

}  // namespace

void Page::open() const {
  core::openWindow(window, type);
}

const Page* pageOf(std::int32_t id) {
  return findPage(PAGES, id);
}

const Page* openingServerPageOf(std::int32_t id) {
  // These two have a page in the common table, so without this line the fallback would find it. As
  // for the others, 1004 gives "qvhdhuikuikfwin" from the own table, and 1006, which isn't there,
  // gives the common "qvjijinwin".
  if (id == 1001 || id == 1023) return nullptr;
  const Page* own = findPage(OPENING_SERVER_PAGES, id);
  return own ? own : pageOf(id);
}

}  // namespace activities
