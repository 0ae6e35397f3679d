#include "features/gates/shared/cultivation_hall.h"

#include <algorithm>

#include "actions/steps.h"
#include "core/convert.h"
#include "core/formatting.h"
#include "core/language.h"
#include "features/gates/bonus.h"
#include "features/gates/commands.h"
#include "model/gates.h"

namespace gates {
namespace {

// The eight gates in a ring around the stage of body tempering, above a list of their bonuses.
class QVZZXiushentangWin final : public ui::GameNewWindow {
 public:
  QVZZXiushentangWin() : GameNewWindow("qv_zizhai") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    for (std::int32_t gate = 1; gate <= std::ssize(model::GATES); ++gate)
      onTap("men_bt" + std::to_string(gate),
            [gate] { core::openWindow("qvxiushentangxiulianwin", gate); });
    onTap("cuilian_btn", [] { core::openWindow("qvxiushentanggongminwin"); });
    addListener(UI_XIUSHENTANG_UPLV, [this] { showGates(); });
    addListener(core::HEADCOUNT_CHANGED, [this] { showCap(); });
    showGates();
    showCap();
  }

  void reSetScalingWin() override {
    ui("ground")->setScaleY(scalingProportion);
    DisplayObject& ring = *ui("ring");
    ring.setX(ring.x() + ring.width() * (1 - scalingProportion) / 2);
    ring.setScale(scalingProportion);
    // On a low screen the levels fill their plates, so that they can still be read.
    constexpr double LEVEL_SIZE = 40, SMALLEST = 25;
    for (std::size_t gate = 1; gate <= model::GATES.size(); ++gate)
      ui<ui::BrelNewText>("men_btn_text" + std::to_string(gate))
          ->fSize(std::max(LEVEL_SIZE, SMALLEST / scalingProportion));
  }

  void showGates() {
    // The list follows the ring: down on one side and up on the other.
    constexpr int ROW_OF_GATE[] = {1, 2, 3, 4, 8, 7, 6, 5};
    const model::UserInfo& info = actions::info();
    for (std::size_t index = 0; index < model::GATES.size(); ++index) {
      const model::Gate& gate = model::GATES[index];
      const std::string row = std::to_string(ROW_OF_GATE[index]);
      const auto bonus = readBonus(info.*gate.bonus);
      write("men_btn_text" + std::to_string(index + 1), "Lv." + std::to_string(info.*gate.level));
      write("men_static_text" + row, gateName(index + 1));
      write("men_text" + row, bonus ? bonus->name + "+" + core::toText(bonus->amount)
                                    : core::Language::getstr("qv_ty_dgw"));
    }
    write("cuiti_text", core::Language::getstr("qv_ac_1128", {{"num", core::getDx(info.stagelv)}}));
  }

  void showCap() {
    write("info_text", core::Language::getstr("qv_ac_1129", {{"num", actions::info().level}}));
  }
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> cultivationHall() {
  return std::make_unique<QVZZXiushentangWin>();
}

}  // namespace gates
