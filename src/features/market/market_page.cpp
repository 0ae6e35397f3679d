/*
 * Builds the market page with its four tabs, its backdrop and the player's balances. The reply
 * that opens the page goes to the stall, while the coin and dragon-soul tabs ask for their own
 * data. Events from the commands turn the page to a shop or have the balances written again.
 */
#include "actions/steps.h"
#include "features/market/commands.h"
#include "features/market/tabs.h"
#include "frame/window_table.h"
#include "ui/blocks/picture_file.h"
#include "ui/blocks/tab_pages.h"

namespace market {
namespace {

// These are places in the lists of labels and of pages below, which must keep the same order;
// place 1 is the coin shop.
constexpr std::size_t STALL_TAB = 0, DRAGON_SOUL_TAB = 2, SPECIAL_OFFER_TAB = 3;
constexpr ui::TabSet::Skin SHOP_SIGNS{"Aframejiaoyiyeqian1", "Aframejiaoyiyeqian2"};

// The street with its four shops, and the player's gold and silver.
class QVSellMainWindow final : public ui::GameNewWindow {
 public:
  QVSellMainWindow() { loadUIXml(); }

  void setData(const net::Reply& opening) {
    // The cast gives null when the stall's page isn't there, and the reply is then passed over.
    if (auto* stall = dynamic_cast<QVsellwindowEx*>(pages_.page(STALL_TAB)))
      stall->setData(opening);
  }

 private:
  void onInitUIComplete() override {
    coverCloses = false;
    setTexts({{"title", "Atitle_jiaoyi"}});
    street_.load("big", "market_street", "jpg", [this](const display::Texture& street) {
      // If the picture can't be had, the image keeps the texture it has.
      if (street) ui<display::Image>("street")->setTexture(street);
    });
    ui("awning")->setTouchable(false);  // goods hang below it
    ui::BrelNewButton& sign = tabs_.button(SPECIAL_OFFER_TAB);
    sign.add<display::Image>(ui::picture("cn_newui2", "zhekou")).moveTo(sign.width() - 52, -24);

    addListener(tabs_.chosen, [this] { enlargeChosenSign(); });
    addListener(core::HEADCOUNT_CHANGED, [this] { updateMoneyText(); });
    addListener(SHOW_DRAGON_SOULS, [this] { tabs_.choose(DRAGON_SOUL_TAB); });
    addListener(SHOW_SPECIAL_OFFERS, [this] { pages_.renew(SPECIAL_OFFER_TAB); });
    // The listeners answer only to later changes, so the first state is drawn here.
    enlargeChosenSign();
    updateMoneyText();
  }

  void enlargeChosenSign() {
    // Goes through all four signs, so that the one chosen before shrinks back to 45.
    for (std::size_t tab = STALL_TAB; tab <= SPECIAL_OFFER_TAB; ++tab)
      tabs_.button(tab).fontSize(tab == tabs_.current() ? 52 : 45);
  }

  void updateMoneyText() {
    write("money_text", core::toText(actions::info().money));
    write("coin_text", core::toText(actions::info().coin));
  }

  ui::TabSet tabs_{
      *this, "tabs", {"qv_ac_1148", "qv_ac_1149", "qv_ac_1150", "qv_ac_1151"}, SHOP_SIGNS};
  // `pages_` takes `tabs_` in its constructor. Members are made in the order of their declaration,
  // so `tabs_` has to stay above it.
  ui::TabPages pages_{
      *this,
      tabs_,
      "scalingWin",
      {ui::tabPage<QVsellwindowEx>, coinShop, dragonSoulShop, ui::anew(specialOfferShop)}};
  ui::PictureFile street_;
};

using namespace frame::steps;
const frame::Windows marketRows{[](frame::WindowTable& table) {
  table.page<QVSellMainWindow>("qvsellmainwin").once(add).then(setData, name, show, add);
}};

}  // namespace
}  // namespace market
