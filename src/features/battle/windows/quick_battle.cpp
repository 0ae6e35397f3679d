/*
 * Asks the player to confirm either a quick battle or the purchase of another boss try, and sends
 * the matching command. The mode given on opening is kept in one flag, which picks the title,
 * picture, wording, conditions and command. Prices and remaining counts are computed afresh from
 * the player's data at each use, so the text is rewritten after replies.
 */
#include <algorithm>

#include "actions/steps.h"
#include "core/language.h"
#include "features/battle/commands.h"
#include "features/battle/windows/idle_dialog.h"
#include "frame/window_table.h"
#include "model/vip.h"
#include "ui/blocks/needs.h"

namespace battle {
namespace {

using actions::info;
using core::Language;

// A VIP level without an entry in the list falls back to default allowances instead of a null
// pointer.
model::QVVipData allowances() {
  const model::QVVipData* level = model::QVVipList::getInstance().lastUpTo(info().vip);
  return level ? *level : model::QVVipData{};
}

double quickBattlesLeft() {
  // The used count may exceed the allowance; the floor keeps a negative number off the screen.
  return std::max(0.0, double(allowances().speednum) - info().kswarc);
}

double quickBattlePrice() {  // only shown: the server tells whether the gold is enough
  // After two quick battles the next is shown at 45 + 60 = 105.
  return 45 + 30.0 * info().kswarc;
}

std::int32_t tryPrice() {
  // Doubles with each try bought: 20, 40, 80, 160, then 320 from the fourth on. The clamp also
  // keeps the shift within range.
  return 20 << std::clamp(info().buyc, 0, 4);
}

// Offers a quick battle ("kuaisu"), or else one more try at the boss.
class QVKuaisuWarWin final : public IdleDialog {
 public:
  QVKuaisuWarWin() : IdleDialog("Atitle_buy", "closeImg") { loadUIXml(); }

  void setData(const std::string& mode) {
    quick_ = mode == "kuaisu";
    title(Language::getstr(quick_ ? "Atitle_kszhandou" : "Atitle_buy"));
    showOffer();
    ui("image_kuaisu")->setVisible(quick_);
    ui("icon_buy")->setVisible(!quick_);
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_57", "war_lingchenshuaxin"},
              {"btn_queren", "qv_ac_138"},
              {"btn_canle", "qv_ac_139"},
              {"btn_vip", "qv_ac_457"}});
    showIcons({{"icon_buy", "20100"}});
    onTap("btn_queren", [this] { onQerenClik(); });
    onTap("btn_canle", [this] { hide(); });
    onTap("btn_vip", [this] {
      core::openWindow("gameVip");
      hide();
    });
    // The counts behind the offer can change while the window is open.
    afterReplies([this] { showOffer(); });
  }

  void showOffer() {
    const std::string words = offer();
    write("text_info", words);
    ui<ui::BrelNewButton>("btn_queren")->actsOn(words);
  }

  std::string offer() const {
    if (!quick_)
      return Language::getstr("qv_ac_461", {{"num", info().buyc + 1.0}, {"count", tryPrice()}});
    return Language::getstr("qv_ac_459", {{"num", quickBattlePrice()}}) + "\n(" +
           Language::getstr("qv_ac_460", {{"num", info().vip}, {"count", quickBattlesLeft()}}) +
           ")";
  }

  void onQerenClik() {
    // Gold is checked here for a boss try only; a quick battle needs just a remaining use.
    const bool allowed = quick_
                             ? ui::met({ui::need(quickBattlesLeft() > 0, "qv_ac_289")})
                             : ui::met({ui::need(info().buyc < allowances().challenge, "qv_ac_458"),
                                        ui::gold(tryPrice())});
    if (!allowed) return;
    quick_ ? ui_s_war_guaji_kuaisu_net() : ui_s_fuben_buytz_net();
    hide();
  }

  bool quick_ = false;
};

using namespace frame::steps;
const frame::Windows quickBattleRows{[](frame::WindowTable& table) {
  table.reuse<QVKuaisuWarWin>("qvkuaisuwar").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace battle
