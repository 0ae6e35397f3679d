/*
 * Sells extra mining hours for gold, at a price that rises with each hour already bought. The text
 * and the check both read the player's present fields, and the price is shown again after replies.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/mine/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/titled_dialog.h"

namespace mine {
namespace {

using actions::info;

constexpr double HOURS_A_DAY = 4;

// The first hour costs 50, the third 50 * (1 + 2) = 150 and the fourth 200.
double priceOfAnHour() {
  return 50 * (1 + info().wakuangbuy);
}

// Sells one more hour of mining time.
class QVKuangBuyTimeWin final : public ui::TitledDialog {
 public:
  QVKuangBuyTimeWin() : TitledDialog("Atitle_buy") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"btn_ok", "text_ok"}, {"btn_cancel", "text_cancel"}});
    onTap("btn_ok", [this] { buy(); });
    onTap("btn_cancel", [this] { hide(); });
    afterReplies([this] { showPrice(); });
    showPrice();
  }

  void showPrice() {
    const std::string words = core::Language::getstr(
        "qv_ac_464", {{"num", priceOfAnHour()}, {"count", HOURS_A_DAY - info().wakuangbuy}});
    write("text_info", words);
    ui<ui::BrelNewButton>("btn_ok")->actsOn(words);
  }

  void buy() {
    // With four hours bought the limit refuses a fifth, however much gold there is.
    if (!ui::met(
            {ui::gold(priceOfAnHour()), ui::need(info().wakuangbuy < HOURS_A_DAY, "qv_ac_463")}))
      return;
    // The request carries no price, and the window closes without waiting for the answer.
    ui_kuang_buy_time_net();
    hide();
  }
};

using namespace frame::steps;
const frame::Windows buyTimeRows{[](frame::WindowTable& table) {
  table.reuse<QVKuangBuyTimeWin>("qvkuangbuytime").once(add).then(name, show);
}};

}  // namespace
}  // namespace mine
