/*
 * Shows a player's VIP level with its privileges and the progress to the next level, beside a
 * browser that steps through levels 1 to 20. The player's own figures are read once, when the UI
 * is complete, and browsing reads only the privileges of the level it turns to. Each turn writes
 * the lines fully transparent and restarts a timer, whose ticks fade them in from top to bottom. A
 * second, plain window holds one picture and a button that hides it. The table at the end
 * registers both windows by name.
 */
#include <algorithm>
#include <cmath>
#include <iomanip>
#include <sstream>

#include "actions/steps.h"
#include "core/language.h"
#include "frame/window_table.h"
#include "model/vip.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/fill_bar.h"
#include "ui/blocks/titled_dialog.h"

namespace vip {
namespace {

using namespace std::chrono_literals;
using actions::info;
using core::Language;

constexpr std::int32_t HIGHEST_LEVEL = 20;
constexpr int LINE_FIELDS = 9;
// Counted in ticks of the 50 ms timer: a line starts 250 ms after the one above it and takes 500
// ms to appear.
constexpr int TICKS_BETWEEN_LINES = 5, TICKS_A_FADE = 10;

std::string levelName(std::int32_t level) {
  return "VIP" + std::to_string(level);
}

std::vector<std::string> privilegesOf(std::int32_t level) {
  const model::QVVipData* row = model::QVVipList::getInstance().lastUpTo(level);
  return row ? core::splitToKeep(row->description, '|') : std::vector<std::string>();
}

// VIP experience as the yuan that were paid for it, to two decimals.
double inYuan(double experience) {
  // 200 points make one yuan, so 1234 points give 6.17.
  return std::round(experience / 200 * 100) / 100;
}

std::string withTwoDecimals(double amount) {
  std::ostringstream text;
  text << std::fixed << std::setprecision(2) << amount;
  return text.str();
}

// The player's VIP level and his way to the next, beside a browser through all levels. It shows the
// figures of its opening.
class QvgameVip final : public ui::TitledDialog {
 public:
  QvgameVip() : TitledDialog("Atitle_chongzhi") { loadUIXml(); }

  // Empty because onInitUIComplete has filled the window already; the window's row still lists a
  // setData step.
  void setData() {}

 private:
  void onInitUIComplete() override {
    titleFont("figures");
    setTexts({{"tab_text", "vip_tequan"}});
    ui<ui::BrelNewText>("tab_text")->setBold(true);
    onTap("btn_lift", [this] { turnTo(browsed_ - 1); });
    onTap("btn_right", [this] { turnTo(browsed_ + 1); });
    for (const char* arrow : {"btn_lift", "btn_right"})
      tween(1500ms).fadeTo(*ui(arrow), 0).repeat(0).reverse();

    showOwnLevel();
    showProgress();
    // Opens on the level after the player's own: VIP 0 sees level 1 and VIP 7 sees level 8. The
    // clamp to 19 keeps VIP 20 on level 20.
    browse(std::clamp(info().vip, 0, HIGHEST_LEVEL - 1) + 1);
  }

  void showOwnLevel() {
    write("text_vnum1", levelName(info().vip));
    write("text_num1", levelName(info().vip));
    write("text_num2", levelName(HIGHEST_LEVEL));
    std::string lines;
    for (const std::string& line : privilegesOf(info().vip)) lines += line + "\n";
    ui<ui::BrelNewText>("text_infoself")->setLineGap(19);
    write("text_infoself", lines);
  }

  void showProgress() {
    const model::QVVipData* next = model::QVVipList::getInstance().getData(info().vip + 1);
    // Without a row for the next level there is nothing to measure against, so the bar is left
    // alone and both texts show the end of the road.
    if (!next) {
      write("text_vip_exp", "-/-");
      return write("text_left", Language::getstr("qv_ac_921"));
    }
    const double paid = inYuan(info().vipexp), needed = inYuan(next->price);
    progress_.show(paid, needed);
    write("text_left",
          Language::getstr("qv_ac_922", {{"num", withTwoDecimals(std::max(0.0, needed - paid))},
                                         {"count", HIGHEST_LEVEL}}));
  }

  void turnTo(std::int32_t level) {
    // The arrows pass browsed_ - 1 or + 1 unchecked; a step past either end is dropped here and
    // the page stays.
    if (level >= 1 && level <= HIGHEST_LEVEL) browse(level);
  }

  void browse(std::int32_t level) {
    browsed_ = level;
    write("text_vnum2", levelName(level));
    std::vector<std::string> lines = privilegesOf(level);
    // Counted before the resize, which pads the list with empty strings up to nine or cuts off
    // what lies beyond. Counted afterwards, it would be nine for every level.
    shownLines_ = std::min<int>(LINE_FIELDS, std::ssize(lines));
    lines.resize(LINE_FIELDS);
    for (int at = 0; at < LINE_FIELDS; ++at) {
      lineField(at).setText(lines[at]);
      lineField(at).setAlpha(0);
    }
    // A turn in the middle of a fade must begin again at tick 0, or the new lines would start half
    // visible.
    ticks_ = 0;
    fade_.stop();
    fade_.start();
  }

  // The lines appear one after the other.
  void fadeIn() {
    // At tick 12 the first line gets 1.2, the second 0.7, the third 0.2 and the fourth -0.3, so
    // the value passes below 0 before a line's turn and above 1 after its fade.
    ++ticks_;
    for (int at = 0; at < shownLines_; ++at)
      lineField(at).setAlpha(double(ticks_ - at * TICKS_BETWEEN_LINES) / TICKS_A_FADE);
    // The last line ends the fade: nine lines need 8 * 5 + 10 = 50 ticks, or 2.5 seconds.
    if (ticks_ >= (shownLines_ - 1) * TICKS_BETWEEN_LINES + TICKS_A_FADE) fade_.stop();
  }

  ui::BrelNewText& lineField(int at) const {
    return *ui<ui::BrelNewText>("text_infooter_" + std::to_string(at + 1));
  }

  ui::Backdrop hall_{*this, "scene", "vip_hall", "jpg"};
  ui::FillBar progress_{*this, "img_exp", "text_vip_exp"};
  platform::Timer& fade_ = every(50ms, [this] { fadeIn(); });
  std::int32_t browsed_ = 1;
  // With no lines counted yet, a tick before the first browse touches no field.
  int shownLines_ = 0, ticks_ = 0;
};

// A picture of what awaits a VIP. No screen opens it.
class QvgameVip10 final : public ui::GameNewWindow {
 public:
  QvgameVip10() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"ok_btn", "qv_ac_138"}});
    ui("ok_btn")->setY(ui("ok_btn")->y() + 100);
    onTap("ok_btn", [this] { hide(); });
  }

  ui::Backdrop picture_{*this, "pic_bg", "chognzhi_3", "png", ""};
};

using namespace frame::steps;
const frame::Windows privilegeRows{[](frame::WindowTable& table) {
  table.recreate<QvgameVip>("gameVip").then(add, setData, name, show);
  table.recreate<QvgameVip10>("gameVip10").then(add, name, show);
}};

}  // namespace
}  // namespace vip
