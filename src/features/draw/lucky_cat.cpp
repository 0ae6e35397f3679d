/*
 * Runs the lucky cat's wheel, from a tap on a button to the toasts that tell the winnings. A tap
 * engages the wheel and sends the command; UI_ZHAOCAI_ZP then brings the reply, which renews the
 * turns left and starts the pointer. ZHAOCAI_ANSWERED comes last, even on failure, and releases
 * the wheel. The toasts are composed when the reply arrives but held back until the pointer stops,
 * so they don't give the result away.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/activities/shared/activity_dialog.h"
#include "features/draw/commands.h"
#include "features/draw/price_label.h"
#include "frame/window_table.h"
#include "model/rewards.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/wheel.h"

namespace draw {
namespace {

using core::Language;

constexpr std::int32_t LUCKY_CAT = 1022;  // the activity
// The buttons show these and turn() checks them against the player's gold. The command is told
// only 0 or 1, not a price.
constexpr std::int32_t PRICE_OF_A_TURN = 2000, PRICE_OF_TEN_TURNS = 20000;

// What is told when the pointer stops: the gold, and the last of the items.
std::vector<std::string> winningsOf(const net::Reply& reply) {
  std::vector<std::string> toasts;
  if (reply.has("money"))
    toasts.push_back(Language::getstr("qv_ac_712", {{"num", reply.text("money")}}));
  // The list must be known to hold something before back() is called on it.
  if (const auto items = model::readItemPairs(reply.text("items")); !items.empty()) {
    toasts.push_back(Language::getstr("draw_congratulations") +
                     model::ItemLib::getInstance().id2name(items.back().id));
  }
  return toasts;
}

// The lucky cat's wheel. The command has credited a turn before the pointer moves, so the window
// may close at any time.
class QVZhuanpanZhaocaiWin final : public ui::GameNewWindow {
 public:
  QVZhuanpanZhaocaiWin() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    wheel_ = &ui<ui::BrelPanel>("panel_2")->add<ui::Wheel>(ui::picture("item1", "qvzp_mao"));
    setTexts(
        {{"btn_duihuan", "qv_ac_144"}, {"one_text", "zhaocai_one"}, {"ten_text", "zhaocai_ten"}});
    write("huodong_time_text", Language::getstr("hd_shijian") + ":" +
                                   activities::period(activities::activityRecord(LUCKY_CAT)));
    write("info_text", Language::getstr("qv_ac_714") + "\n" + Language::getstr("qv_ac_715") + "\n" +
                           Language::getstr("qv_ac_716") + "\n" + Language::getstr("qv_ac_717"));
    one_.showPrice(std::to_string(PRICE_OF_A_TURN));
    ten_.showPrice(std::to_string(PRICE_OF_TEN_TURNS));

    onTap("image_15", [this] { hide(); });
    onTap("btn_starone", [this] { turn(0, PRICE_OF_A_TURN); });
    onTap("btn_starten", [this] { turn(1, PRICE_OF_TEN_TURNS); });
    onTap("btn_duihuan", [] { core::openWindow("qvzhuanpaizhaocaishopwin"); });
    addListener(UI_ZHAOCAI_ZP, [this](const net::Reply& reply) { showTurn(reply); });
    addListener(ZHAOCAI_ANSWERED, [this] { wheel_->release(); });
    ui::hiddenUntil(*this, UI_ZHAOCAIMAO_OPEN,
                    [this](const net::Reply& reply) { showTurnsLeft(reply); },
                    {.ask = ui_zhaocaimao_open_net, .givesUp = true});
  }

  // Serves the opening reply and the reply to a turn alike, so the label and the limit that turn()
  // checks stay in step.
  void showTurnsLeft(const net::Reply& reply) {
    actions::take(reply, "oveNum", turnsLeft_);
    write("num_text", Language::getstr("qv_ac_565") + ":" + std::to_string(turnsLeft_));
  }

  // Ten turns, too, need only one turn left.
  void turn(std::int32_t t, std::int32_t price) {
    // A busy wheel ends the test first, so a second tap during a turn neither checks the needs nor
    // sends anything.
    if (wheel_->busy() || !ui::met({ui::gold(price), ui::need(turnsLeft_ > 0, "qv_ac_120")}))
      return;
    // Engaged before the command goes out, so that the release on ZHAOCAI_ANSWERED can't come
    // ahead of it.
    wheel_->engage();
    ui_z_luckyCat_trta_net(t);
  }

  void showTurn(const net::Reply& reply) {
    showTurnsLeft(reply);
    // Without an index there is nowhere to point: the turns left are renewed, but the pointer
    // rests and no toast follows.
    if (!reply.has("trtaIndex")) return;
    // The reply counts sectors from 1 and the wheel from 0: 1 becomes 0 and 8 becomes 7, while 0
    // or less is raised to 1 and so also gives 0. The toasts are captured by value because the
    // reply is only a reference, which may be gone when the pointer stops.
    wheel_->spinTo(std::max(reply.integer("trtaIndex"), 1) - 1, [toasts = winningsOf(reply)] {
      for (const std::string& toast : toasts) core::alertWindowQV(toast);
    });
  }

  ui::Backdrop cat_{*this, "rootWin", "lucky_cat", "jpg"};
  PriceLabel one_{*this, "text_btn1", "image_btn1"}, ten_{*this, "text_btn2", "image_btn2"};
  ui::Wheel* wheel_ = nullptr;
  std::int32_t turnsLeft_ = 0;
};

using namespace frame::steps;
const frame::Windows luckyCatRows{[](frame::WindowTable& table) {
  table.reuse<QVZhuanpanZhaocaiWin>("qvzhuanpanzhaocaiwin").once(add).then(name);
}};

}  // namespace
}  // namespace draw
