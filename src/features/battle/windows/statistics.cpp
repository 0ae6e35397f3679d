/*
 * Projects the averages of a single fight onto an hour and onto the next level. The fight's
 * figures are passed in on opening, while level and experience come from the player's current
 * data. The labels are written once, the figures each time data is set.
 */
#include <cmath>

#include "actions/steps.h"
#include "core/language.h"
#include "features/battle/windows/idle_dialog.h"
#include "frame/window_table.h"

namespace battle {
namespace {

using core::Language;

// What the idle fight brings in an hour, by what one fight brings, and how far the next level is.
class QVWarZDInfo final : public IdleDialog {
 public:
  QVWarZDInfo() : IdleDialog("Atitle_zhandoutongji") { loadUIXml(); }

  void setData(const core::Fields& fight) {
    const double onceTime = fight.real("onetime"), onceExp = fight.real("oneexp");
    // Only whole fights count: at 7 seconds each, 514 fit into an hour. Without a duration the
    // hourly figures are zero.
    const double maxNum = onceTime > 0 ? std::trunc(3600 / onceTime) : 0;
    const auto hourly = [&](double each) {
      return core::toText(each * maxNum) + "/" + Language::getstr("ui_xiaoshi");
    };
    write("text_shenglv", std::to_string(core::toInteger(fight.real("winop") * 100)) + "%");
    // One per fight gives the number of fights itself.
    write("text_zdnum", hourly(1));
    write("text_zdtime", core::toText(onceTime) + Language::getstr("qv_ac_1021"));
    write("text_coin", hourly(fight.real("onecoin")));
    write("text_exp", hourly(onceExp));
    write("text_lilian", hourly(fight.real("onelilian")));

    const model::UserInfo& player = actions::info();
    // If 1200 points are lacking and a fight brings 50 in 10 seconds, 24 fights take 240 seconds,
    // or 4 minutes. With no experience per fight the division isn't finite, which `timeStrEx`
    // shows as zero time; the points are floored at zero here, but a negative time is left to
    // `timeStrEx`.
    const double lacking = player.expMax - player.exp;
    write("text_info",
          Language::getstr("qv_ac_1020",
                           {{"num", player.level + 1.0},
                            {"num1", std::max(0.0, lacking)},
                            {"num2", timeStrEx(lacking / onceExp * onceTime, "ui_fenzhong")}}));
  }

 private:
  void onInitUIComplete() override {
    setLabels({{"textarea_84", "war_zhandoucishu"},
               {"textarea_86", "war_pingjunshichang"},
               {"textarea_89", "war_yinliang"},
               {"textarea_91", "war_shenglv"},
               {"textarea_94", "war_jingyanhuode"},
               {"textarea_96", "war_lilian"}});
  }
};

using namespace frame::steps;
const frame::Windows statisticsRows{[](frame::WindowTable& table) {
  table.reuse<QVWarZDInfo>("qvwarzdinfowin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace battle
