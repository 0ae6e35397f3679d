/*
 * Runs a prize wheel whose spins are paid for with merit. Building the window sends the command to
 * open, and the answering event refreshes the numbers and makes it visible. A tap engages the
 * wheel and sends a spin; the prize then arrives by event and is held here while the pointer
 * turns. It is handed over once, when the pointer stops, when another prize arrives or when the
 * window leaves the stage.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "core/war_events.h"
#include "features/battle/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/picture_file.h"
#include "ui/blocks/wheel.h"

namespace battle {
namespace {

using core::Language;

std::int32_t curnetNum() {
  return std::max(0, actions::info().zpnum);
}

std::int32_t leftNum() {
  // Whole spins only; merit left over stays for the next one.
  return curnetNum() / MERIT_A_SPIN;
}

// Spends the spins that the idle fight has earned. It stays invisible until the server has said how
// many there are.
class QVZhuanpanWarWin final : public ui::GameNewWindow {
 public:
  QVZhuanpanWarWin() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setVisible(false);
    ui<ui::BrelPanel>("rootWin")->hideBackground();
    wheel_ = &ui<ui::BrelPanel>("panel_2")->add<ui::Wheel>(ui::picture("bigset", "qvgjzp"));
    setTexts({{"btn_starone", "qv_ac_705"}, {"btn_starten", "qv_ac_706"}});
    title_.load("tilte_zp_fb", "png", [this](const display::Texture& title) {
      if (title && !disposed()) ui<ui::BrelPanel>("title")->add<display::Image>(title);
    });
    ui("title")->setTouchable(false);

    onTap("image_15", [this] { hide(); });
    onTap("btn_starone", [this] { spin(1, "qv_ac_707", ui_zp_cj_net); });
    onTap("btn_starten", [this] { spin(10, "qv_ac_709", ui_zp_cj_ten_net); });
    addListener(UI_ZP_CJ_OPEN, [this] {
      refresh();
      show();
    });
    addListener(ZP_CJ_OPEN_FAILED, [this] { hide(); });
    addListener(core::UPDATE_FB_ZHUANPAN_NUM, [this] { refresh(); });
    addListener(UI_ZP_CJ, [this](std::optional<SpinPrize>& prize) { StarEffect(prize); });
    // Frees the wheel that `spin` engaged and shows the spins that remain.
    addListener(ZP_CJ_ANSWERED, [this] {
      wheel_->release();
      refresh();
    });
    // If the command can't be sent the window closes, but only after it has been built.
    if (!ui_zp_cj_open_net()) after(ui::Duration{1}, [this] { hide(); });
  }

  // Leaving the stage in the middle of a spin would otherwise cut off the prize, since the
  // pointer's callback is what normally hands it over.
  void remove_stage_handler() override { handOver(); }

  void refresh() {
    // If a spin cost 100 and 250 were held, 50 would be lacking. At an exact multiple the result
    // is a full spin's merit, not zero.
    const std::int32_t next = MERIT_A_SPIN - curnetNum() % MERIT_A_SPIN;
    ui<ui::BrelNewText>("textarea_14")
        ->setText(Language::getstr("qv_ac_703", {{"num", next}}) + "\n" +
                  Language::getstr("qv_ac_704") + "：" + std::to_string(leftNum()) + "/20");
  }

  void spin(std::int32_t times, std::string_view refusalKey, void (*send)()) {
    // A busy wheel refuses without a message; too few spins give the reason under `refusalKey`.
    if (wheel_->busy() || !ui::met({ui::need(leftNum() >= times, refusalKey)})) return;
    wheel_->engage();
    send();
  }

  void StarEffect(std::optional<SpinPrize>& prize) {
    // Pays out a prize still held, so that the swap leaves the sender's optional empty. The prize
    // passed in must hold a value, as it is read right after.
    handOver();
    prize_.swap(prize);
    // A prize without a sector stops the pointer where the last one did.
    zhuandongPoint = prize_->sector.value_or(zhuandongPoint);
    wheel_->spinTo(zhuandongPoint, [this] { handOver(); });
  }

  void handOver() {
    // Emptying the field first makes a second call do nothing, such as the pointer's callback
    // after the prize was already handed over.
    if (const auto prize = std::exchange(prize_, {})) showGet(*prize);
  }

  ui::Wheel* wheel_ = nullptr;
  ui::PictureFile title_;
  int zhuandongPoint = 0;
  std::optional<SpinPrize> prize_;  // the running spin's prize, credited when the pointer stops
};

using namespace frame::steps;
const frame::Windows rewardWheelRows{[](frame::WindowTable& table) {
  // There is no show step, because the window shows itself once the server has answered.
  table.reuse<QVZhuanpanWarWin>("qvzhuanpanwarwin").once(add).then(name);
}};

}  // namespace
}  // namespace battle
