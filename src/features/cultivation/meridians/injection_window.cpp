/*
 * Shows one meridian's level, experience and gain, and pours true qi into it. setData() picks the
 * meridian, and refresh() draws the numbers from info(), both on HEADCOUNT_CHANGED and after an
 * injection. inject() asks for amount(), the command handler books the reply, and UI_MERIDIAN_UPLV
 * then tells whether the bar has to run over into a new level.
 */
#include <algorithm>

#include "actions/steps.h"
#include "core/events.h"
#include "core/language.h"
#include "features/cultivation/commands.h"
#include "features/cultivation/meridians/meridian.h"
#include "frame/window_table.h"
#include "net/command_watch.h"
#include "ui/blocks/fill_bar.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/widgets/panel.h"
#include "ui/widgets/pictures.h"

namespace cultivation {
namespace {

using namespace std::chrono_literals;
using actions::info;
using core::Language;

// Pours true qi into one meridian, at most up to its next level.
class QVZhenqizhuroWin final : public ui::TitledDialog {
 public:
  QVZhenqizhuroWin() : TitledDialog("Atitle_tishxiuxing") { loadUIXml(); }

  void setData(std::int32_t number) {
    // An unknown number falls back to 1, since meridian() dereferences the result of
    // findMeridian() without a check of its own.
    typa = findMeridian(number) ? number : 1;
    showPictures();
    refresh();
  }

 private:
  static constexpr double SILVER_PER_POINT = 10;

  void onInitUIComplete() override {
    ui<ui::BrelPanel>("scene")->add<display::Image>(ui::picture("bigset", "zhenqi_zhuru_bg"));
    onTap("btn_zhuru", [this] { inject(); });
    addListener(core::HEADCOUNT_CHANGED, [this] { refresh(); });
    addListener(UI_MERIDIAN_UPLV, [this](const net::Reply& reply) {
      // A "maxexp" comes with a new level, and a reply about another meridian must not set off
      // this one's bar.
      HasLeveUp = reply.has("maxexp") && reply.integer("type") == typa;
      refresh();
    });
    // Otherwise the next refresh(), perhaps for a mere change of silver, would run the bar over
    // again.
    addListener(exp_.arrived, [this] { HasLeveUp = false; });
  }

  const Meridian& meridian() const { return *findMeridian(typa); }
  double valueOf(Meridian::Field field) const { return core::toInteger(info().*field); }

  std::int32_t amount() const {
    // With 300 true qi and 80 of 200 experience, 120 are missing, so 120 are poured in, for 1200
    // silver. Stopping at the level matters, because the reply handler sets the experience to 0 on
    // a new level and drops a surplus.
    const double missing = valueOf(meridian().maxexp) - valueOf(meridian().exp);
    return std::min(info().zhenqi_value, core::toInteger(missing));
  }

  void showPictures() {
    ui<display::Image>("img_name")->setTexture(ui::picture(meridian().namePicture));
    // Clamped so that the picture's name stays between "jie_0" and the one of the top grade.
    const int grade = std::clamp(meridian().gradeOf(info()), 0, TOP_GRADE);
    auto& picture = *ui<display::Image>("img_grade");
    picture.setTexture(ui::picture("jie_" + std::to_string(grade)));
    picture.setWidth(grade > 10 ? 139 : 92);
  }

  void refresh() {
    const double level = valueOf(meridian().level);
    showLevel("text_cur", level);
    showLevel("text_next", level + 1);
    write("text_zhenqi", std::to_string(info().zhenqi_value));
    write("text_needzhenqi", std::to_string(amount()));
    write("text_needcoin", core::toText(amount() * SILVER_PER_POINT));
    showExperience(valueOf(meridian().exp), valueOf(meridian().maxexp));
  }

  // The fuller the bar is to be, the longer it runs.
  void showExperience(double exp, double maxexp) {
    constexpr auto WHOLE_WAY = 500ms;
    // 60 of 200 gives a share of 0.3, and so a glide of 150 ms. The test keeps a maxexp of 0 from
    // being divided by.
    const double share = maxexp > 0 ? std::clamp(exp / maxexp, 0.0, 1.0) : 0;
    if (HasLeveUp)
      exp_.overflow(exp, maxexp, WHOLE_WAY);
    else
      exp_.glide(exp, maxexp, false, std::chrono::duration_cast<ui::Duration>(WHOLE_WAY * share));
  }

  void showLevel(const std::string& card, double level) {
    write(card + "_level", "Lv." + core::toText(level));
    write(card + "_attribute", Language::getstr(meridian().attributeKey) + "：");
    write(card + "_gain", "+" + core::toText(level * GAIN_PER_LEVEL));
  }

  void inject() {
    // isNet is tested first, so a second tap during an injection neither checks nor sends
    // anything. The last requirement keeps a meridian from outgrowing the player: at level 30
    // both, it takes no more.
    if (isNet || !ui::met({ui::need(info().zhenqi_value > 0, "qv_ac_687"),
                           ui::silver(amount() * SILVER_PER_POINT, "qv_ac_230"),
                           {valueOf(meridian().level) < info().level,
                            Language::getstr("qv_ac_688") + std::to_string(info().level)}}))
      return;
    isNet = net::CommandWatch::run([this] { ui_meridian_uplv(typa, amount()); },
                                   whileLiving([this](bool) { isNet = false; }));
  }

  std::int32_t typa = 1;   // the meridian's number
  bool isNet = false;      // an injection is on its way
  bool HasLeveUp = false;  // the bar is running full for a new level
  ui::FillBar exp_{*this, "img_exp", "text_exp"};
};

using namespace frame::steps;
const frame::Windows injectionRows{[](frame::WindowTable& table) {
  table.reuse<QVZhenqizhuroWin>("qvzhenqiwin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace cultivation
