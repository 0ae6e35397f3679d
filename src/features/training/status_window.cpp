/*
 * Shows which training is running and how long it lasts, and lets the player start one of four
 * modes when none is. The server's reply to ui_xl_open() fills info(), from which countDown()
 * works out the time left and whether a new training may be bought. showMode() then sets every
 * panel to match. A purchase made in the hours window comes back through core::XIULAN_SET_END, and
 * the end of the countdown frees the buttons again.
 */
#include "actions/steps.h"
#include "core/home_events.h"
#include "core/language.h"
#include "core/snsdata.h"
#include "features/training/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/countdown.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/marks.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/titled_dialog.h"

namespace training {
namespace {

using actions::info;
using core::Language;
using namespace std::chrono_literals;

constexpr double LENGTHS[] = {7200, 14400, 28800};  // seconds, for `tt` 1 to 3

// One row of the window: the ids of its parts in the layout, the language keys of its texts, and
// the level gate if it has one. A null gateKey means that the mode is open to players of every
// level.
struct ModePanel {
  Mode mode;
  const char *button, *icon, *caption, *description;
  const char *captionKey, *descriptionKey, *labelKey;
  std::int32_t levelsBehind = 0;  // how far below the server's level a player must be for it
  const char* gateKey = nullptr;
};
constexpr ModePanel MODE_PANELS[] = {
    {DOUBLE_SILVER, "button_3yl", "icon_1", "caption_1", "info_1", "xiulian_info9",
     "xiulian_info10", "qv_ac_777"},
    {DOUBLE_QI, "button_3ll", "icon_2", "caption_2", "info_2", "xiulian_info11", "xiulian_info12",
     "qv_ac_778"},
    {TRIPLE_EXP, "button_3jy", "icon_3", "caption_3", "info_3", "xiulian_info13", "xiulian_info14",
     "qv_ac_776", 5, "qv_ac_770"},
    {FIVEFOLD_EXP, "button_5jy", "icon_4", "caption_4", "info_4", "xiulian_info15",
     "xiulian_info16", "qv_ac_779", 30, "qv_ac_771"}};

std::string timeLeftLine(double seconds) {
  return Language::getstr("qv_ac_768") + core::timeStr(seconds);
}

// Shows the running training, and offers the four modes.
class XiulianServerWindow final : public ui::TitledDialog {
 public:
  XiulianServerWindow() : TitledDialog("Atitle_xiulian_server") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"text_intro_heading", "qv_ac_1329"},
              {"text_intro", "xiulian_info5"},
              {"text_group", "xiulian_info4"},
              {"text_mode_caption", "xiulian_info6"},
              {"text_modes_heading", "qv_ac_1330"},
              {"btn_guoji", "qv_guojizhuanhuan"}});
    write("text_group_heading", "<" + Language::getstr("xiulian_info3") + ">");
    for (const ModePanel& panel : MODE_PANELS) {
      setTexts({{panel.caption, panel.captionKey}, {panel.description, panel.descriptionKey}});
      ui(panel.icon)->setTouchable(false);
      // The lambda may hold a reference, since the panels are constants that outlive the window.
      onTap(panel.button, [this, &panel] { choose(panel.mode); });
    }
    onTap("btn_guoji", [] { core::openWindow("qvzhuanhuanguojiwin"); });
    // The red dot is a hint for one visit: the flag is cleared as soon as the dot is put up.
    if (info().isvideoHint == 1) {
      info().isvideoHint = 0;
      ui<ui::BrelNewButton>("btn_guoji")->add<ui::RedDot>(226, -12).show();
    }

    addListener(core::XIULAN_SET_END, [this](const core::Fields& reply) { bought(reply); });
    // The last second stays in sight before the buttons are free again.
    addListener(left_.ended, [this] { after(1s, [this] { finish(); }); });
    ui::hiddenUntil(*this, UI_XL_OPEN, [this](const net::Reply& reply) { refresh(reply); },
                    {.ask = ui_xl_open, .givesUp = true});
  }

  // The order matters. countDown() needs the two values stored in info() and sets canStar_, which
  // decides the mode shown at the end; closeGate() must come before showMode(), which asks each
  // button whether it is still enabled.
  void refresh(const net::Reply& reply) {
    info().xltime = reply.real("xltime");
    info().xltimetype = reply.integer("tt");
    core::send(core::UP_DATA_MAIN_XIULIAN);
    countDown();
    const std::int32_t curserlv = reply.integer("curserlv");
    write("text_cap", Language::getstr("qv_ac_766") + std::to_string(info().notexp));
    write("text_server_level", Language::getstr("qv_ac_767") + std::to_string(curserlv));
    setTexts({{"text_group", "qv_ac_772"}});
    // With the server at level 60, TRIPLE_EXP is open up to player level 55 and closed from 56,
    // and FIVEFOLD_EXP is open up to level 30.
    for (const ModePanel& panel : MODE_PANELS)
      if (panel.gateKey && curserlv - panel.levelsBehind < info().level) closeGate(panel);
    // Once the time is up, no mode is shown as running, whatever mode the reply still names.
    showMode(canStar_ ? NONE : reply.integer("xlt"));
  }

  // Each part is refreshed only if the reply carries its field. The times themselves are already
  // in info(), stored by ui_s_xl_set_net().
  void bought(const core::Fields& reply) {
    if (reply.has("xlt")) showMode(reply.integer("xlt"));
    if (reply.has("xltime")) countDown();
  }

  // The time left is the length bought less the time since xltime. With `tt` 2 and a start 3600
  // seconds ago, 14400 - 3600 leaves 10800. The range check guards the index into LENGTHS, and any
  // other `tt` starts no countdown.
  void countDown() {
    if (const std::int32_t tt = info().xltimetype; tt >= 1 && tt <= std::ssize(LENGTHS))
      left_.start(LENGTHS[tt - 1] - (core::snsdata::getInstance().ServerTime - info().xltime));
    canStar_ = left_.left() == 0;
  }

  void finish() {
    canStar_ = true;
    showMode(NONE);
  }

  void closeGate(const ModePanel& panel) {
    ui<ui::BrelNewButton>(panel.button)->enabledEx(false);
    ui(panel.icon)->setGrey(1);
    setTexts({{panel.description, panel.gateKey}});
  }

  // NONE marks no panel as running, so all of them offer their mode; numbers outside Mode change
  // nothing.
  void showMode(std::int32_t mode) {
    if (mode < NONE || mode > FIVEFOLD_EXP) return;
    // This is the text for no training; the panel that is running, if any, overwrites it below.
    setTexts({{"text_mode", "qv_ac_523"}});
    for (const ModePanel& panel : MODE_PANELS) {
      const bool running = panel.mode == mode;
      if (running) setTexts({{"text_mode", panel.labelKey}});
      setTexts({{panel.button, running ? "qv_ac_775" : "qv_ac_774"}});
      ui::BrelNewButton& button = *ui<ui::BrelNewButton>(panel.button);
      button.ResetBgImg(running ? "AbuttonCommonYellow" : "AbuttonCommonRed");
      // A button closed by its level gate must stay untouchable even when its mode isn't running.
      button.setTouchable(!running && button.enabledEx());
      ui(panel.icon)->setVisible(!running);
    }
  }

  // While a training runs, the tap only brings up the unmet need, and the hours window stays shut.
  void choose(std::int32_t mode) const {
    if (ui::met({ui::need(canStar_, "qv_ac_765")})) core::openWindow("xiuliansetwin", mode);
  }

  ui::Countdown left_{*this, "text_time", timeLeftLine};
  bool canStar_ = false;  // a training may be bought
};

using namespace frame::steps;
const frame::Windows trainingStatusRows{[](frame::WindowTable& table) {
  table.reuse<XiulianServerWindow>("xiulianserverwin").once(add).then(name);
}};

}  // namespace
}  // namespace training
