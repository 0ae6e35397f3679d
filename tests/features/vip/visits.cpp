/*
 * Lists the visits to the VIP windows for an ordinary player, a newcomer and one at VIP 20. The
 * daily gifts need a table read under another channel, so two visits open their window through
 * openWithDailyGifts, and the others take the table as it is.
 */
#include "core/documents.h"
#include "core/public_data.h"
#include "model/vip.h"
#include "support/play/visit.h"

namespace {

using namespace std::chrono_literals;

const Arrival HIGHEST_VIP{.orders = {R"(veteran {"vip": 20, "vipexp": 6000000})"}};

// The visits' own channel has no daily gifts, so the table is read again as another would read it.
void openWithDailyGifts(Play& play) {
  std::string& channel = core::PublicData::getInstance().Loginplatform;
  // The channel is borrowed while the table is read and put back before the window opens. Only the
  // channel is restored; QVVipList keeps the table that was read under "za3".
  const std::string own = std::exchange(channel, "za3");
  std::string fault;
  const auto table = platform::XmlDocument::parse(*core::builtInDocument("Game_vipxml"), fault);
  model::QVVipList::getInstance().setData(table->root());
  channel = own;
  play.open("qvvipdaywin");
}

const Visits vipVisits{{
    {.window = "gameVip", .rest = 3s},
    {.window = "gameVip", .name = "new_role", .arrival = {.player = "newcomer"}, .rest = 3s},
    {.window = "gameVip", .name = "highest", .arrival = HIGHEST_VIP, .rest = 3s},
    {.window = "gameVip10"},
    {.window = "qvvipdaywin", .open = openWithDailyGifts},
    {.window = "qvvipdaywin", .name = "other_channel"},
    {.window = "qvvipdaywin", .name = "new_role", .arrival = {.player = "newcomer"}},
    {.window = "qvvipdaywin",
     .name = "highest",
     .arrival = HIGHEST_VIP,
     .open = openWithDailyGifts},
    {.window = "qvvipgiftwin",
     .then = [](Play& play) { play.tapText("qvvipgiftwin", "连环秘本"); }},
    {.window = "qvvipgiftwin",
     .name = "end",
     .then = [](Play& play) { play.scroll("qvvipgiftwin", 2000); }},
    {.window = "qvviphuikuiwin"},
}};

}  // namespace
