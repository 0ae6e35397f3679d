/*
 * Asks for confirmation of one of two purchases and sends the matching command. The number given
 * to setData picks an offer, which joins question, price and command. It is built anew for each
 * use, both when the price is shown and when the player agrees, so no price is stored in the
 * window.
 */
#include <optional>

#include "actions/steps.h"
#include "core/language.h"
#include "features/formation/commands.h"
#include "features/territory/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/titled_dialog.h"

namespace formation {
namespace {

// Asks before gold is spent on an attempt in the territory mode, or on a reset of the formation.
class QVJiangshanruhuaBuyWin final : public ui::TitledDialog {
 public:
  QVJiangshanruhuaBuyWin() : TitledDialog("Atitle_tishi") { loadUIXml(); }

  void setData(std::int32_t purchase) {
    purchase_ = purchase;
    showPrice();
  }

 private:
  struct Offer {
    const char* questionKey;
    std::int32_t price;
    void (*send)();
  };

  void onInitUIComplete() override {
    setTexts({{"btn_queding", "qv_queding"}, {"btn_quxiao", "qv_quxiao"}});
    onTap("btn_queding", [this] { buy(); });
    onTap("btn_quxiao", [this] { hide(); });
    // A reply may change the price in info(), so the question is written again with the current
    // one.
    afterReplies([this] { showPrice(); });
    addListener(BAGUAZHEN_RESET_UPDATE, [this] {
      // A window that is open for a territory attempt stays, since the reset doesn't concern it.
      if (purchase_ == FORMATION_RESET) hide();  // a day has only one
    });
  }

  std::optional<Offer> offer() const {
    if (purchase_ == TERRITORY_TRY)
      return Offer{"qv_ac_963", actions::info().jingshan_buymoney, territory::ui_z_jsrh_buynum};
    if (purchase_ == FORMATION_RESET) return Offer{"qv_ac_964", RESET_PRICE, ui_z_bgz_restage_net};
    // For any other number there is no offer: showPrice then leaves the text as it was, and buy
    // closes the window without sending.
    return std::nullopt;
  }

  void showPrice() {
    const auto offered = offer();
    if (!offered) return;
    const std::string words =
        core::Language::getstr(offered->questionKey, {{"num", offered->price}});
    write("text_info", words);
    ui<ui::BrelNewButton>("btn_queding")->actsOn(words);
  }

  void buy() {  // the server decides whether he can pay
    // The command takes no argument, so the price shown isn't sent along.
    if (const auto offered = offer()) offered->send();
    hide();
  }

  std::int32_t purchase_ = 0;
};

using namespace frame::steps;
const frame::Windows purchaseRows{[](frame::WindowTable& table) {
  // setData comes before show, so the window appears with its question already written.
  table.reuse<QVJiangshanruhuaBuyWin>("qvjiangshanruhuabuywin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace formation
