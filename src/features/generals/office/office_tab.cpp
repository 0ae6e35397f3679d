#include <algorithm>

#include "core/language.h"
#include "features/generals/office/stunts.h"
#include "features/generals/rules.h"
#include "features/generals/shared/looks.h"
#include "features/generals/tabs.h"
#include "ui/blocks/fill_bar.h"

namespace generals {
namespace {

// The first office is common to all. Then come 14 military names, and 14 civil ones for advisors.
std::string officeName(std::int32_t office, bool civil) {
  const std::int32_t key = 1264 + office + (civil && office > 1 ? TOP_OFFICE - 1 : 0);
  return core::Language::getstr("qv_ac_" + std::to_string(key));
}

// The letter of appointment, and the tallies of the stunts below it.
class QVWJGuanzhiWin final : public ui::GameNewWindow {
 public:
  explicit QVWJGuanzhiWin(const General& general) : general_(general) { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    ui<display::Image>("image_head")->setTexture(headOf(*general_));
    write("text_name", nameOf(*general_));
    onTap("cur_27", [this] { core::openWindow("qvwjleanwin", general_); });
    onTap("cur_28", [this] { core::openWindow("qvwjleveupwin", general_); });
    onTap("cur_32", [this] { core::openWindow("qvwjzjgxwin", general_); });
    addListener(SHOW_GXZ_END, [this] { refresh(); });
    addListener(UI_WJ_SX, [this] { refresh(); });  // a star-up may still be under way
    refresh();
  }

  // The letter is laid out for the lowest screen. On a higher one it gains its heading, and its
  // lines move apart.
  void reSetScalingWin() override {
    constexpr double HEADING = 190;
    ui<ui::BrelPanel>("panel_letter")->lengthen(-getup);
    const bool headed = -getup >= HEADING;
    const double heading = headed ? HEADING : 0, gap = (-getup - heading) / 4;
    ui("image_heading")->setVisible(headed);
    double down = heading;
    for (const char* id : {"line_office", "line_merit", "line_attributes"}) {
      down += gap;
      ui(id)->setY(ui(id)->y() + down);
    }
  }

  void refresh() {
    const std::int32_t office = std::clamp(general_->office, 1, TOP_OFFICE);
    const std::int32_t lifePercent = 3 * std::max(0, office - 10);
    showSeal(office);
    write("text_office", officeName(office, general_->typa != VICE_GENERAL));
    write("text_rank", std::to_string(office) + core::Language::getstr("qv_ac_448"));
    write("text_life",
          core::Language::getstr("qv_ac_1022") + "+" + std::to_string(lifePercent) + "%");
    for (const Quality& quality : QUALITIES) {
      const std::int32_t share = (*general_).*quality.fromOffice;
      write(std::string("text_") + quality.mark,
            std::to_string((*general_).*quality.value - share));
      write(std::string("gain_") + quality.mark, "+" + std::to_string(share));
    }
    if (office == TOP_OFFICE)
      merit_.showComplete();
    else
      merit_.show(general_->merit, meritToLeave(office));
    tallies_.show(stuntsOf(*general_));
  }

  // The seals above the tenth are wider.
  void showSeal(std::int32_t office) {
    ui::BrelPanel& place = *ui<ui::BrelPanel>("panel_seal");
    if (DisplayObject* old = place.find("seal")) old->removeFromParent();
    auto& seal = place.add<display::Image>(ui::picture("jie_" + std::to_string(office)));
    seal.setName("seal");
    seal.moveTo((place.area().width - seal.width()) / 2, (place.area().height - seal.height()) / 2);
  }

  const General general_;
  ui::FillBar merit_{*this, "image_merit", "text_merit"};
  StuntTallies tallies_{*this, "panel_stunts"};
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> officeTab(const General& general) {
  return std::make_unique<QVWJGuanzhiWin>(general);
}

}  // namespace generals
