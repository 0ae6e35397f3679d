/*
 * Builds the market tab that sells silver for gold. The count of purchases left, kept in `synum_`,
 * drives it: replies to opening and to buying both set it, and the price, the question and the
 * checks are worked out from it. A tap leads through the checks and a question to the command,
 * whose reply comes back as an event and renews the count.
 */
#include <algorithm>

#include "core/language.h"
#include "features/market/commands.h"
#include "features/market/tabs.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/picture_file.h"

namespace market {
namespace {

constexpr std::int32_t GOLD_PER_PURCHASE = 20;
constexpr std::int32_t BUY_ONCE = 1, BUY_ALL = 2;

// Sells silver for gold, a few times a day.
class QVDuihuanSYWin final : public ui::GameNewWindow {
 public:
  QVDuihuanSYWin() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    using core::Language;
    setTexts({{"child_3", "Atitle_yiliang"},
              {"child_1", "Atitle_shoujia"},
              {"child_5", "qv_ac_912"},
              {"child_6", "qv_ac_911"}});
    write("child_8", Language::getstr("qv_ac_913", {{"temp", std::string("\n")}}));
    write("child_4", std::to_string(GOLD_PER_PURCHASE) + Language::getstr("info_money"));
    onTap("child_6", [this] { buy(BUY_ONCE); });
    onTap("child_5", [this] { buy(BUY_ALL); });
    // A negative count from the opening reply is raised to 0.
    addListener(UI_COINSHOP_OPEN,
                [this](const net::Reply& reply) { showLeft(std::max(reply.integer("synum"), 0)); });
    addListener(UI_COINSHOP_BUY,
                [this](const net::Reply& reply) { showLeft(reply.integer("synum")); });
    // Until the server has answered the count is 0, which makes `buy` refuse. The listeners are
    // added before the question goes out, so its answer finds them.
    showLeft(0);
    ui::hiddenUntil(*this, {.ask = ui_s_coinshop_open_net});
  }

  void reSetScalingWin() override {
    ui::BrelPanel& counter = *ui<ui::BrelPanel>("counter");
    // The counter may shrink but doesn't grow. Half of the width it loses becomes its left margin,
    // which keeps it centred: 640 wide at scale 0.8 it starts at 64. Its top is set so that the
    // scaled layout ends at the bottom.
    const double width = counter.area().width, scale = std::min(scalingProportion, 1.0);
    counter.setScale(scale);
    counter.moveTo(width * (1 - scale) / 2, scalingHeight - scalingoldHeight * scale);
    ui("hint")->setScale(scale);
    ui("hint")->setX(counter.x());
    god_.load("caishenbg", "jpg", [this](const display::Texture& god) { showGod(god); });
  }

  // The picture fills the tab without being squeezed: what is too much is cut off, mostly below.
  void showGod(const display::Texture& picture) {
    if (!picture) return;
    ui::BrelPanel& place = *ui<ui::BrelPanel>("god");
    const double width = place.area().width;
    auto& god = place.add<display::Image>(picture);
    // The larger ratio covers both directions. A picture of 600 by 1200 in a tab of 600 by 900
    // keeps scale 1; its top then lies at -60, so 60 are cut off above and 240 below.
    god.setScale(std::max(width / picture.width, scalingHeight / picture.height));
    god.moveTo((width - god.width()) / 2, (scalingHeight - god.height()) * 0.2);
    place.setClip(display::Rect{0, 0, width, scalingHeight});
  }

  void showLeft(std::int32_t purchases) {
    synum_ = purchases;
    write("child_7", core::Language::getstr("qv_ac_196", {{"num", synum_}}));
  }

  void buy(std::int32_t kind) {
    // Reads `synum_` anew at each call, so the check after OK uses the count of that moment and
    // not that of the tap. With 3 purchases left, buying all costs 60. The product is a double, so
    // a large count can't overflow an integer.
    const auto price = [this, kind] {
      return GOLD_PER_PURCHASE * (kind == BUY_ALL ? double(synum_) : 1);
    };
    const auto question = [this, price] {
      return synum_ > 0 ? core::Language::getstr("qv_ac_195", {{"num", price()}}) : "";
    };
    ui::confirm(*this, {.needs = {ui::need(synum_ > 0, "qv_ac_409"), ui::gold(price())},
                        .titleKey = "qv_ac_149",
                        .text = question,
                        .needsAfterOk = [price] { return std::vector{ui::gold(price())}; },
                        .send = [kind] { ui_s_coinshop_buy_net(kind); }});
  }

  std::int32_t synum_ = 0;  // purchases left today
  ui::PictureFile god_;
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> coinShop() {
  return std::make_unique<QVDuihuanSYWin>();
}

}  // namespace market
