/*
 * Lets the player pick one of three lengths of training for a mode and buys it with gold. The mode
 * comes in through setData(), which also writes the prices; buy() turns the ticked row into a
 * `tt`, checks the gold and sends the request.
 */
#include "features/training/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/tick_box.h"
#include "ui/blocks/titled_dialog.h"

namespace training {
namespace {

// Sells two, four or eight hours of one mode.
class XiulianSetingWindow final : public ui::TitledDialog {
 public:
  XiulianSetingWindow() : TitledDialog("Atitle_xiulian_server") { loadUIXml(); }

  void setData(std::int32_t mode) {
    mode_ = mode;
    for (std::int32_t tt = 1; tt <= 3; ++tt)
      write("price_" + std::to_string(tt), "x" + std::to_string(price(tt)));
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"text_heading", "qv_ac_780"},
              {"hours_1", "qv_ac_781"},
              {"hours_2", "qv_ac_782"},
              {"hours_3", "qv_ac_783"},
              {"cost_1", "qv_xiaohao"},
              {"cost_2", "qv_xiaohao"},
              {"cost_3", "qv_xiaohao"},
              {"btn_cancel", "qv_quxiao"},
              {"btn_ok", "qv_ac_138"}});
    onTap("btn_cancel", [this] { hide(); });
    onTap("btn_ok", [this] { buy(); });
  }

  // Each step of `tt` doubles the price: TRIPLE_EXP costs 100, 200 or 400, and the other modes
  // 200, 400 or 800.
  std::int32_t price(std::int32_t tt) const { return (mode_ == TRIPLE_EXP ? 50 : 100) << tt; }

  void buy() {
    // Rows count from 0 and `tt` from 1. With no row ticked the window just closes; with too
    // little gold it stays open.
    if (const auto row = hours_.chosen()) {
      const auto tt = static_cast<std::int32_t>(*row) + 1;
      if (!ui::met({ui::gold(price(tt))})) return;
      ui_s_xl_set_net(tt, mode_);
    }
    hide();
  }

  ui::TickChoice hours_{*this, {"btn_1", "btn_2", "btn_3"}};
  std::int32_t mode_ = NONE;
};

using namespace frame::steps;
const frame::Windows trainingHoursRows{[](frame::WindowTable& table) {
  table.reuse<XiulianSetingWindow>("xiuliansetwin").once(setData, add).then(name);
}};

}  // namespace
}  // namespace training
