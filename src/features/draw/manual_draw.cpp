/*
 * Offers the secret manuals, singly or ten at once. The opening reply tells how many single draws
 * were made today, and that count decides whether a tap on the first button needs gold. Each
 * SLC_DRAWN for one draw raises it, also when the draw was made in the window of results. Ten
 * draws ask for confirmation first and leave the count alone.
 */
#include "core/language.h"
#include "features/draw/commands.h"
#include "features/draw/price_label.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/hidden_until.h"

namespace draw {
namespace {

using core::Language;

constexpr std::int32_t PRICE_OF_A_DRAW = 500;

// Gold for a draw. The refusal names the price.
ui::Need goldToDraw(std::int32_t price) {
  ui::Need need = ui::gold(price, "qv_ac_206");
  // The words hold a place for `num`; for a single draw it is filled with 500.
  need.refusal = core::fillIn(need.refusal, {{"num", price}});
  return need;
}

// The immortal's secret manuals: one free draw a day, and more for gold.
class QVNanhuaWindow final : public ui::GameNewWindow {
 public:
  QVNanhuaWindow() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"bide_static_text", "hd_bidemiji"},
              {"suoyou_static_text", "hd_suoyoumiji"},
              {"info_title_static_text", "hd_wanfashuoming"},
              {"info_static_text", "hd_shuoming"},
              {"shuaxin_static_text", "hd_lingchenshuaxin"},
              {"banquan_static_text", "hd_jieshuquan"}});
    ui<ui::BrelPanel>("item_bg")
        ->add<display::Image>(ui::picture("item", "10010"))
        .resize(150, 150);
    one_.showPrice(Language::getstr("hd_chouyici"));
    afterReplies([this] { showPriceOfTen(); });
    showPriceOfTen();

    onTap("close_btn", [this] { hide(); });
    onTap("chou_btn1", [this] { chou_btn1Click(); });
    onTap("chou_btn2", chou_btn2Click);
    addListener(SLC_DRAWN, [this](std::int32_t draws) {
      // Ten draws don't use up the free one: with num at 0 it stays 0, and the single draw remains
      // free.
      if (draws != 1) return;
      ++num;
      offerOne(false);  // the free one may have been drawn in the window of results
    });
    ui::hiddenUntil(*this, UI_GETSLC, [this](const net::Reply& reply) { getslcFn(reply); },
                    {.ask = ui_getslc_net});
  }

  void showPriceOfTen() {
    ten_.showPrice(Language::getstr("qv_ac_209") + std::to_string(priceOfTenDraws()));
  }

  void getslcFn(const net::Reply& reply) {
    num = reply.integer("num");
    // A count above 0 leaves the button's words as they stand.
    if (num == 0) offerOne(true);
  }

  void offerOne(bool free) {
    if (free)
      one_.showFree(Language::getstr("qv_ac_208"));
    else
      one_.showPrice(Language::getstr("qv_ac_207") + std::to_string(PRICE_OF_A_DRAW));
    // One button serves two meanings, so it is told which of them a tap now has.
    ui<ui::BrelNewButton>("chou_btn1")->actsOn(free ? "free" : "paid");
  }

  void chou_btn1Click() {
    // At num 0 the gold isn't looked at, because the first draw of the day is free. From 1 on, 500
    // gold is needed.
    if (num > 0 && !ui::met({goldToDraw(PRICE_OF_A_DRAW)})) return;
    setSlc(1);
    // The button turns to the price at once, without waiting for the reply; num rises only with
    // SLC_DRAWN.
    offerOne(false);
  }

  static void chou_btn2Click() {
    const auto question = [] {
      return Language::getstr("qv_ac_205", {{"num", priceOfTenDraws()}});
    };
    // The same function gives the price for the check and for the question, so both follow the
    // day's discount.
    ui::confirm(
        {.needs = {goldToDraw(priceOfTenDraws())}, .text = question, .send = [] { setSlc(10); }});
  }

  ui::Backdrop cliff_{*this, "rootWin", "immortal_cliff", "jpg"};
  ui::Backdrop title_{*this, "title_image", "nanhua_title", "png", "title"};
  PriceLabel one_{*this, "danchou_static_text", "money_image1"};
  PriceLabel ten_{*this, "lianchou_static_text", "money_image2"};
  std::int32_t num = 0;  // today's single draws; the first is free
};

using namespace frame::steps;
const frame::Windows manualDrawRows{[](frame::WindowTable& table) {
  table.reuse<QVNanhuaWindow>("qvnanhuawin").once(add).then(name);
}};

}  // namespace
}  // namespace draw
