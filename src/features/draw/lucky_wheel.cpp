/*
 * Runs the lucky wheel's window, where the window itself credits the prize of a single spin. The
 * spin's event hands over an optional; StarEffect takes the prize out of it, turns the pointer,
 * and handOver credits it when the pointer stops or when the window leaves the stage. Ten spins go
 * through a confirmation instead and don't move this pointer.
 */
#include "core/language.h"
#include "features/bag/commands.h"
#include "features/draw/commands.h"
#include "features/draw/price_label.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/wheel.h"

namespace draw {
namespace {

using core::Language;

constexpr std::int32_t PRICE_OF_A_SPIN = 700;
constexpr std::int32_t FORMATION_FRAGMENT = 21116;

// The lucky wheel: one free spin a day, and more for gold.
class QVZhuanpanWin final : public ui::GameNewWindow {
 public:
  QVZhuanpanWin() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    wheel_ = &ui<ui::BrelPanel>("panel_2")->add<ui::Wheel>(ui::picture("bigset", "qvzp_wpyuan"));
    setTexts({{"btn_duihuan", "qv_ac_144"}, {"textarea_14", "zp_4dianshuaxin"}});
    // Words for the time before the opening reply, which then chooses between the free and the
    // priced ones.
    one_.showPrice(Language::getstr("zp_zhuan1ci30"));
    // The price contains the discount of the day, so it is written anew after replies.
    afterReplies([this] { showPriceOfTen(); });
    showPriceOfTen();

    onTap("image_15", [this] { hide(); });
    onTap("btn_starone", [this] { onStarOneClick(); });
    onTap("btn_starten", onStarTenClick);
    onTap("btn_duihuan", onDuihuanClick);
    addListener(UI_HYZP_CJ, [this](std::optional<battle::SpinPrize>& prize) {
      if (prize) StarEffect(prize);
      // Even a reply that names no prize ends the free offer.
      setButtonDis(false);
    });
    addListener(HYZP_CJ_ANSWERED, [this] { wheel_->release(); });
    // A `first` of 0 means that the free spin is still to be had; any other number means that a
    // spin costs gold.
    ui::hiddenUntil(*this, UI_HYZP_OPEN,
                    [this](const net::Reply& reply) { setButtonDis(reply.integer("first") == 0); },
                    {.ask = ui_hyzp_open_net});
  }

  // Once the prize is taken from the optional, the command no longer credits it. If the window
  // goes before the pointer stops, this is where the player gets it.
  void remove_stage_handler() override { handOver(); }

  void showPriceOfTen() {
    ten_.showPrice(Language::getstr("qv_ac_706") + " " + std::to_string(priceOfTenSpins()));
  }

  void setButtonDis(bool free) {
    free_ = free;
    if (free) return one_.showFree(Language::getstr("qv_ac_710"));
    one_.showPrice(Language::getstr("qv_ac_711"));
  }

  void onStarOneClick() {
    // A free spin is checked against 0 gold, a paid one against 700.
    if (wheel_->busy() || !ui::met({ui::gold(free_ ? 0 : PRICE_OF_A_SPIN)})) return;
    wheel_->engage();
    zhuanpanten_one();
  }

  static void onStarTenClick() {
    const auto question = [] {
      return Language::getstr("qv_ac_255", {{"num", priceOfTenSpins()}});
    };
    ui::confirm({.needs = {ui::gold(priceOfTenSpins())},
                 .titleKey = "",
                 .text = question,
                 .send = zhuanpanten});
  }

  static void onDuihuanClick() {
    const auto fragment = model::ItemLib::getInstance().getItem(FORMATION_FRAGMENT);
    core::openWindow("wupinduihuanWin", bag::ExchangeRequest{fragment});
  }

  // The optional must hold a prize. A prize still waiting from an earlier spin is credited first,
  // which leaves prize_ empty; the swap then puts the new prize there and hands the emptiness to
  // the sender, as the sign that the prize is taken.
  void StarEffect(std::optional<battle::SpinPrize>& prize) {
    handOver();
    prize_.swap(prize);
    core::send(core::HEADCOUNT_CHANGED);
    // A prize without a sector sends the pointer to the last one used, or to 0 if there was none.
    zhuandongPoint = prize_->sector.value_or(zhuandongPoint);
    wheel_->spinTo(zhuandongPoint, [this] { handOver(); });
  }

  void handOver() {
    // prize_ is emptied before the prize is credited, so a second call, say from the pointer after
    // the window has left the stage, finds nothing and can't credit it twice.
    if (const auto prize = std::exchange(prize_, {})) battle::showGet(*prize);
  }

  ui::Backdrop fair_{*this, "rootWin", "temple_fair", "jpg"};
  ui::Backdrop title_{*this, "title", "tilte_zp", "png", "title"};
  PriceLabel one_{*this, "text_btn1", "image_btn1"}, ten_{*this, "text_btn2", "image_btn2"};
  ui::Wheel* wheel_ = nullptr;
  bool free_ = true;  // true until the server says otherwise
  int zhuandongPoint = 0;
  std::optional<battle::SpinPrize> prize_;  // the running spin's, credited when the pointer stops
};

using namespace frame::steps;
const frame::Windows luckyWheelRows{[](frame::WindowTable& table) {
  table.reuse<QVZhuanpanWin>("qvzhuanpanwin").once(add).then(name);
}};

}  // namespace
}  // namespace draw
