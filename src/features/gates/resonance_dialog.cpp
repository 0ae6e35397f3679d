/*
 * Shows the present stage of body tempering beside the next one, with the condition and the two
 * bonuses of each. The window listens to no event, so its figures are those of the moment when
 * setData ran.
 */
#include "actions/steps.h"
#include "core/convert.h"
#include "core/formatting.h"
#include "core/language.h"
#include "features/gates/bonus.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/titled_dialog.h"

namespace gates {
namespace {

using core::Language;

// From this stage on there is no next one, and the right-hand side shows question marks.
constexpr std::int32_t LAST_STAGE = 20;
constexpr double LEVELS_A_STAGE = 10, PERCENT_A_STAGE = 2;

std::string stageName(std::int32_t stage) {
  return "淬体" + core::getDx(stage) + "阶";
}

std::string conditionOf(std::int32_t stage) {
  if (stage == 0) return Language::getstr("qv_zz_xiushentang_jihuono");
  // Stage 3 asks for level 30, as each stage stands for ten levels. Stage 0 has a text of its own.
  return Language::getstr("qv_zz_xiushentang_jihuo", {{"num", stage * LEVELS_A_STAGE}});
}

// What the stage of body tempering gives, and what the next one will.
class QVZZXiushentangGongming final : public ui::TitledDialog {
 public:
  QVZZXiushentangGongming() : TitledDialog("Atitle_cuitijiewei") { loadUIXml(); }

  void setData() {
    const std::int32_t stage = actions::info().stagelv;
    const bool last = stage >= LAST_STAGE;
    write("stage_now", stageName(stage));
    write("condition_now", conditionOf(stage));
    write("stage_next", last ? "????" : stageName(stage + 1));
    write("condition_next", last ? "" : conditionOf(stage + 1));
    // The two percentages are the second and fourth fields of the list, so "1,6,2,8" gives 6 and
    // 8.
    showBonus("first", "qv_ac_1126", fieldOf(actions::info().stage_abt, 1), last);
    showBonus("second", "qv_ac_1127", fieldOf(actions::info().stage_abt, 3), last);
  }

 private:
  void showBonus(const std::string& line, std::string_view key, double percent, bool last) {
    const std::string name = Language::getstr(key);
    write(line + "_now", name + core::toText(percent) + "%");
    // The next figure is worked out, not read: 6% now gives 8% next.
    write(line + "_next", name + (last ? "????" : core::toText(percent + PERCENT_A_STAGE) + "%"));
  }

  ui::Backdrop scene_{*this, "scene", "cuiti_scene", "jpg"};
};

using namespace frame::steps;
// The window is reused, so setData has to run at each opening, before show.
const frame::Windows temperingRows{[](frame::WindowTable& table) {
  table.reuse<QVZZXiushentangGongming>("qvxiushentanggongminwin")
      .once(add)
      .then(name, setData, show);
}};

}  // namespace
}  // namespace gates
