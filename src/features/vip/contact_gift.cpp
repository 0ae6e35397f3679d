/*
 * Shows the sum paid and a gift, and takes the player's number in return for it. The window asks
 * for its data with ui_viphuikui_daygift() and fills itself from the reply. Tapping the input
 * field opens a chat window for typing, whose text goes through takeNumber(), and the button sends
 * the number. The reply's code then decides in onBound() whether the window closes.
 */
#include "core/language.h"
#include "features/vip/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/reward_list.h"
#include "ui/chat_window.h"

namespace vip {
namespace {

using core::Language;

constexpr int NOT_PAID_ENOUGH = 4008, ALREADY_BOUND = 2018;

// Offers a gift to a player who has paid much, in return for his contact number. No screen opens
// it.
class QVVipHuikuiWin final : public ui::GameNewWindow {
 public:
  QVVipHuikuiWin() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"sum_label", "viphuikui_sum"},
              {"invitation_text", "viphuikui_invitation"},
              {"bangding_btn", "viphuikui_bind"}});
    // Created before the request is made, since refresh() uses this pointer without checking it.
    gift_ = &ui<ui::BrelPanel>("item_bg")->add<ui::RewardList>();
    gift_->setX(2);
    takeNumber("");

    ui("input_text")->setTouchable(true);
    onTap("input_text", [this] { askForNumber(); });
    onTap("close_btn", [this] { hide(); });
    onTap("bangding_btn", [this] {
      // Until a number has been typed, the button does nothing.
      if (!number_.empty()) ui_viphuikui_qq(number_);
    });
    addListener(UI_HD_VIPHUIKUI_QQ, [this](const net::Reply& reply) { onBound(reply.ret()); });
    ui::hiddenUntil(*this, UI_HD_VIPHUIKUI_GIFT,
                    [this](const net::Reply& reply) { refresh(reply); },
                    {.ask = ui_viphuikui_daygift});
  }

  void refresh(const net::Reply& reply) {
    write("sum_text", reply.text("payMoney"));
    gift_->show(model::readRewards(reply.text("gift")));
  }

  void askForNumber() {
    // Only the visible text is cleared; number_ keeps its value until the typed text arrives.
    write("input_text", "");
    ui::QVChatWindow::open(*this,
                           {.title = Language::getstr("qv_ac_530"), .maxnum = 15, .type = "qq"},
                           [this](const std::string& typed) { takeNumber(typed); });
  }

  // For an empty number the field shows the prompt instead. The prompt never gets into number_, so
  // it can't be sent as a number.
  void takeNumber(const std::string& number) {
    number_ = number;
    write("input_text", number.empty() ? Language::getstr("qv_ac_530") : number);
  }

  void onBound(int ret) {
    if (ret == NOT_PAID_ENOUGH) core::alertWindowQV(Language::getstr("qv_ac_528"));
    if (ret == ALREADY_BOUND) core::alertWindowQV(Language::getstr("qv_ac_529"));
    // Success and the two refusals named above close the window. Any other code leaves it open
    // with the number still in place, so the player can tap again.
    if (ret == 0 || ret == NOT_PAID_ENOUGH || ret == ALREADY_BOUND) hide();
  }

  ui::Backdrop card_{*this, "item_list_bg_root", "viphuikui", "png", ""};
  ui::RewardList* gift_ = nullptr;
  std::string number_;
};

using namespace frame::steps;
const frame::Windows contactGiftRows{[](frame::WindowTable& table) {
  table.reuse<QVVipHuikuiWin>("qvviphuikuiwin").once(add).then(name);
}};

}  // namespace
}  // namespace vip
