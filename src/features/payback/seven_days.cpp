/*
 * Shows seven tiers, one for each day with a recharge. The two windows at the end differ only in
 * title, picture, command and event; the base class does the work. setData draws a bar with labels
 * alone and sends the command, and the reply's event leads to getInfoFn, which draws the real
 * state.
 */
#include "core/language.h"
#include "features/payback/commands.h"
#include "features/payback/tier_dialog.h"
#include "frame/window_table.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/rules_text.h"

namespace payback {
namespace {

using core::Language;

// On how many of seven days the player has recharged, and what each day has earned him.
class SevenDaysDialog : public TierDialog {
 public:
  void setData() {
    // Until the reply comes no day may look reached: the plan for 0 has no fill, and `onlyLabels`
    // hides the chests and markers.
    BarPlan unknown = planDays(0);
    unknown.onlyLabels = true;
    showTiers(unknown, {}, "");
    ui::hiddenUntil(*this, {.ask = ask_});
  }

 protected:
  // `ask` and `answered` must belong together. With the event of another command the reply would
  // pass this dialog by.
  SevenDaysDialog(std::string title, const std::string& picture, void (*ask)(),
                  const DaysEvent& answered)
      : TierDialog({std::move(title)}), ask_(ask) {
    loadUIXml();
    scene(picture);
    addListener(answered, [this](const net::Reply& reply) {
      // The event carries failed replies as well; those have no days to show and leave the dialog
      // as it is.
      if (reply.ret() == 0) getInfoFn(reply);
    });
  }

 private:
  void getInfoFn(const net::Reply& reply) {
    const std::int32_t reached = reply.integer("paynum");
    writeDates(reply.text("actiont"));
    write("neirong_text", reply.text("accon"));

    const BarPlan plan = planDays(reached);
    // The plan sets the number of tiers, so list and bar agree. A `paynum` of 3 marks days 1 to 3
    // as reached and 4 to 7 as not.
    std::vector<Tier> days;
    for (std::int32_t day = 1; day <= std::ssize(plan.stops); ++day)
      days.push_back({.title = Language::getstr("qv_ac_962") +
                               ui::inked(std::to_string(day), TIER_RED) +
                               Language::getstr("ui_tian"),
                      .reached = reached >= day});
    showTiers(plan, std::move(days), reply.text("hditemi"));
  }

  void (*const ask_)();
};

class QVHd7DayWinNew final : public SevenDaysDialog {
 public:
  QVHd7DayWinNew()
      : SevenDaysDialog("hd_7day_title", "payback_week", ui_s_hd_sevpay_open_net,
                        UI_HD_SEVPAY_OPEN) {}
};

class QVHd7DayWinNewKF final : public SevenDaysDialog {
 public:
  QVHd7DayWinNewKF()
      : SevenDaysDialog("huodong_kflc_title", "payback_opening_week", ui_s_hd_sevpay_open_kf_net,
                        UI_HD_SEVPAY_KF_OPEN) {}
};

using namespace frame::steps;
const frame::Windows sevenDaysRows{[](frame::WindowTable& table) {
  table.reuse<QVHd7DayWinNew>("qvhd7daywinnew").once(add).then(name, setData);
  table.reuse<QVHd7DayWinNewKF>("qvhd7daywinnewkf").once(add).then(name, setData);
}};

}  // namespace
}  // namespace payback
