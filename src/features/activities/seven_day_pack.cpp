/*
 * Sells a pack and shows which of its days have been granted. The window asks for the state when
 * it is built, and the buy button stays off until `refresh` has written the price. A purchase
 * comes back as `HD_7DAY_GIFT_BUY`, which carries no data, so the window changes the records it
 * already has instead of asking again.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/activities/commands.h"
#include "features/activities/shared/activity_dialog.h"
#include "features/activities/shared/reward_row.h"
#include "frame/window_table.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/row_list.h"

namespace activities {
namespace {

using core::Language;

struct PackDay {
  std::vector<model::Reward> rewards;
  bool granted;
};

class QVHd7DayItem final : public RewardRow {
 public:
  QVHd7DayItem() : RewardRow(50, 160) {}

  void setData(const PackDay& day, std::size_t index) {
    // `index` counts from 0, the days from 1.
    fill(Language::getstr("qv_ac_950", {{"num", index + 1}}), day.rewards);
    stamp(day.granted ? "yilingqu" : "weidacheng");
  }
};

// A pack that is bought once, and whose rewards then come day by day.
class QVHd7DayWin final : public ActivityDialog {
 public:
  QVHd7DayWin() : ActivityDialog({"hd_7day_title"}) { loadUIXml(); }

  void setData() {}  // the window has asked the server when it was built

 private:
  void onInitUIComplete() override {
    scene("activity_week_pack");
    setTexts({{"huodong_shuoming", "qv_ac_951"}, {"goumaishijian", "qv_ac_952"}});
    days_.show({});  // shows the words for an empty list, in case the server refuses
    ui<ui::BrelNewButton>("buy_btn")->enabledEx(false);  // until he is told the price
    onTap("buy_btn", [] {
      // The request is sent only from VIP level 3 up.
      if (ui::met({ui::need(actions::info().vip >= 3, "qv_ac_423")})) hd_7day_buy();
    });
    addListener(HD_7DAY_GIFT_BUY, [this] { grantTheFirstDay(); });
    ui::hiddenUntil(*this, UI_HEBDO_OPEN, [this](const net::Reply& reply) { refresh(reply); },
                    {.ask = ui_s_hd_hebdo_open_net});
  }

  void refresh(const net::Reply& reply) {
    write("time_num_text", period(activityRecord(1012), core::getDayFromDateHdEx));
    write("neirong_text", Language::getstr("qv_ac_953"));
    write("need_price_text", reply.text("price"));
    // The number of days granted so far; 1 or more also means that the pack was bought.
    const std::int32_t granted = reply.integer("get");
    // Must come before `markAsBought`, which turns the button off again for a pack that is already
    // his.
    ui<ui::BrelNewButton>("buy_btn")->enabledEx(true);
    if (granted >= 1) markAsBought();

    std::vector<PackDay> days;
    if (const platform::Json& texts = reply.json("selli"); texts.is_array())
      for (const platform::Json& text : texts)
        days.push_back({model::readRewards(core::toText(text)), std::ssize(days) < granted});
    // The size before the new day is added is that day's index. With `granted` at 2, the days with
    // index 0 and 1 are marked and the third is not.
    days_.show(std::move(days));
  }

  void markAsBought() {
    write("buy_btn", Language::getstr("qv_ac_524"));
    ui<ui::BrelNewButton>("buy_btn")->enabledEx(false);
  }

  // Buying grants the first day at once. The list is still empty if no days have been shown, and
  // then only the button changes.
  void grantTheFirstDay() {
    markAsBought();
    std::vector<PackDay> days = days_.records();
    if (!days.empty()) days.front().granted = true;
    days_.show(std::move(days));
  }

  ui::RowList<QVHd7DayItem, PackDay> days_{*this, "item_list_bg", "hd_wulibao", {.gap = 20}};
};

using namespace frame::steps;
const frame::Windows sevenDayPackRows{[](frame::WindowTable& table) {
  table.reuse<QVHd7DayWin>("qvhd7daywin").once(add).then(name, setData);
}};

}  // namespace
}  // namespace activities
