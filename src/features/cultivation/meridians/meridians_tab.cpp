/*
 * Shows level, grade and attribute gain for each of the four meridians, with the store of true qi,
 * and opens their dialogs. The figures come from the player's record through the member pointers
 * in MERIDIANS, so one method serves all four. Labels and taps are set once, when the layout is
 * ready; refresh() rewrites the figures then and again at each HEADCOUNT_CHANGED.
 */
#include "actions/steps.h"
#include "core/events.h"
#include "core/formatting.h"
#include "core/language.h"
#include "features/cultivation/meridians/meridian.h"
#include "features/cultivation/tab.h"
#include "model/meridian_grades.h"
#include "ui/widgets/pictures.h"

namespace cultivation {
namespace {

using actions::info;
using core::Language;

// The chart of the four meridians and the dantian, from which their dialogs open.
class QVBingfaSkill4Win final : public Tab {
 public:
  QVBingfaSkill4Win() : Tab("cultivation_chart") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"btn_cuilian", "qv_ac_896"},
              {"btn_jinjie", "jingmai_jinjie"},
              {"btn_shuoming", "qv_ac_895"}});
    ui<ui::BrelPanel>("figure")->add<display::Image>(ui::picture("bigset", "jingmaibg"));

    // In the order of MERIDIANS. The ids have no even step, so they are listed, and a fifth
    // meridian would need a fifth id here or the loop would read past the end.
    constexpr const char* PLATES[] = {"image_78", "image_80", "image_83", "image_85"};
    for (std::size_t at = 0; at < MERIDIANS.size(); ++at) {
      write("textarea_" + std::to_string(22 + at), Language::getstr("jingmai_pinjie"));
      write("textarea_" + std::to_string(29 + at), Language::getstr("jingmai_jiacheng"));
      // The dialog gets the number counted from 1, so index 0 sends "1". The tap comes after the
      // loop has ended, hence the copy of `at`.
      const auto inject = [at] { core::openWindow("qvzhenqiwin", std::to_string(at + 1)); };
      onTap(nth("zhurubtn_", at), inject);
      onTap(PLATES[at], inject);
    }
    onTap("bt_dantian", [] { core::openWindow("qvcuilian"); });
    onTap("btn_cuilian", [] { core::openWindow("qvcuilian"); });
    onTap("btn_jinjie", [] { core::openWindow("qvjingmaijinwin"); });
    onTap("btn_shuoming", [] { core::openWindow("qvjingmaiinfowin"); });
    // The rules button keeps its size on a low screen, and so stands outside the band.
    addListener(fitted, [this] { ui<ui::BrelPanel>("rootWin")->put(*ui("btn_shuoming")); });

    addListener(core::HEADCOUNT_CHANGED, [this] { refresh(); });
    refresh();
  }

  void refresh() {
    write("text_maxinfo", Language::getstr("qv_ac_894", {{"num", info().level}}));
    write("text_dantian", Language::getstr("qv_ac_587") + "\n" +
                              std::to_string(info().zhenqi_value) + "/" +
                              core::toText(info().zhenqi_max));
    for (std::size_t at = 0; at < MERIDIANS.size(); ++at) showMeridian(at);
  }

  void showMeridian(std::size_t at) {
    const Meridian& meridian = MERIDIANS[at];
    const std::int32_t level = core::toInteger(info().*meridian.level);
    const std::string numeral = core::getDx(meridian.gradeOf(info()));
    const auto grade = model::JingMaiLibQV::getInstance().getData(meridian.gradeOf(info()));
    // A grade without a row in the library gives no bonus, and the gain is then the plain 5 points
    // a level.
    const std::int64_t bonus = grade ? grade->per : 0;
    // Dividing last drops only the final fraction: level 3 with a bonus of 10 gives 110 * 3 * 5 /
    // 100, which is 16.
    const std::int64_t gain = (100 + bonus) * level * GAIN_PER_LEVEL / 100;

    write(nth("zhurubtn_", at), std::to_string(level));
    write(nth("text_jm", at),
          Language::getstr(meridian.nameKey) + "\n" + Language::getstr("qv_ac_897") + numeral);
    write(nth("text_add_jm", at),
          Language::getstr(meridian.attributeKey) + "+" + std::to_string(gain));
    write(nth("text_pj_jm", at), numeral + Language::getstr("qv_ac_448"));
    write(nth("text_jc_jm", at), std::to_string(bonus) + "%");
  }
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> meridiansTab() {
  return std::make_unique<QVBingfaSkill4Win>();
}

}  // namespace cultivation
