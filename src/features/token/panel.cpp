/*
 * Shows a dragon-soul token with its stones and aptitudes, and leads on to injecting, refining,
 * the market, and putting the token on or taking it off. The main panel changes no token data
 * itself: its buttons open another window or send a command, and the event that follows makes it
 * redraw or close. Two smaller dialogs go with it, one for an empty slot and one for the rules.
 */
#include "features/market/commands.h"
#include "features/token/parts.h"
#include "frame/window_frame.h"
#include "frame/window_table.h"
#include "ui/blocks/rules_text.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/item_window.h"

namespace token {
namespace {

// A token between its seven stones, and the ways on from it.
class Qvzhbeilonghun final : public ui::TitledDialog {
 public:
  Qvzhbeilonghun() : TitledDialog("Atitle_longhun") { loadUIXml(); }

  void setData(const TokenView& view) {
    token_ = view.data;
    // Any `typa` but "fre" counts as the player's own token, and so does an empty one, as when the
    // panel is opened with a bare Row.
    const bool own = view.typa != TokenView::OF_ANOTHER;
    ui("own_buttons")->setVisible(own);
    ui("only_shown")->setVisible(!own);
    refresh();
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_48", "longhun_tigaozizhi"},
              {"button_shuoming", "qv_ac_895"},
              {"button_baodian", "longhun_shangdian"},
              {"button_zhuru", "longhun_zhuru"},
              {"button_tilian", "longhun_tilian"}});
    ring_.addDragon(462, 410).setAlpha(0.4);
    // Stays hidden until setData() knows whose token is shown.
    ui("own_buttons")->setVisible(false);
    onTap("button_shuoming", [] { core::openWindow("longhunshuoming"); });
    onTap("button_baodian", [] { goShopping(); });
    onTap("button_xiezai", [this] { wearOrTakeOff(); });
    // A bare Row is enough here, because requestedToken() wraps it in a TokenView.
    onTap("button_zhuru", [this] { core::openWindow("zhurulonghun", token_); });
    onTap("button_tilian", [this] { core::openWindow("longhuntilian", token_); });
    // A late reply may be about another token, so the panel keeps to its own.
    for (const auto* event : {&UI_S_TOKEN_WEAR, &UI_S_TOKEN_WEAROFF})
      addListener(*event, [this](const net::Reply& reply) {
        // A reply about this token closes the panel. One about another token only redraws it,
        // which is still needed: putting on another sets `isuse` of this one to 0, and with it the
        // caption of the button changes.
        if (token_ && token_->id != reply.integer("id")) return refresh();
        hide();
      });
    addListener(CLOSE_LONGHUN_ZB, [this] { hide(); });
    addListener(LONG_ZHURU_SUCEES, [this] { refresh(); });
    addListener(LONG_TILIAN_SUCEES, [this] { refresh(); });
  }

  void refresh() {
    if (!token_) return;
    // The caption follows the same test of `isuse` as wearOrTakeOff(), so the two have to change
    // together.
    setTexts({{"button_xiezai", token_->isuse == 0 ? "qv_ac_1031" : "qv_ac_1032"}});
    showOn(*ui<ui::BrelNewButton>("button_0"), token_->spdata.get(), 180);
    ring_.show(*token_);
    showAptitudes(*this, *token_);
  }

  void wearOrTakeOff() {
    if (token_->isuse == 0)
      ui_s_token_wear_net(token_->id);
    else
      ui_s_token_wearoff_net(token_->id);
  }

  // The market is a page, so every dialog makes way but the popups, such as that of a new level.
  static void goShopping() {
    market::getshichangjiaoyiData1();
    // The cast gives null for a window that is no GameItemWindow, and those are the ones to close.
    frame::WindowFrame::getInstance().closeWhere([](const frame::WindowFrame::Open& dialog) {
      return !dynamic_cast<ui::GameItemWindow*>(dialog.window);
    });
  }

  StoneRing ring_{*this, "longhunfeng"};
  Row token_;
};

// Shown for the empty slot of the equipment page.
class Qvzhbeilonghunno final : public ui::TitledDialog {
 public:
  Qvzhbeilonghunno() : TitledDialog("Atitle_longhun") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_14", "longhun_shuoming"}, {"btn_queding", "qv_ac_1033"}});
    onTap("btn_queding", [this] {
      core::openPage("pack", 1);  // with data, the bag opens on its items
      hide();
    });
  }

  ui::Backdrop altar_{*this, "altar", "token_altar", "png"};
};

class QvlonghunshuomingAlert final : public ui::TitledDialog {
 public:
  QvlonghunshuomingAlert() : TitledDialog("Atitle_shuoming") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    rules_.show({{"longhun_shuoming1"},
                 {"longhun_shuoming2"},
                 {"longhun_shuoming3"},
                 {"longhun_shuoming4"}});
  }

  ui::RulesText rules_{*this, "container"};
};

using namespace frame::steps;
const frame::Windows panelRows{[](frame::WindowTable& table) {
  // `setToken` stands before `show`, so the panel has its token when it appears. The other two
  // dialogs show fixed texts and take no data.
  table.reuse<Qvzhbeilonghun>("zhbeilonghun").once(add).then(name, setToken, show);
  table.reuse<Qvzhbeilonghunno>("zhbeilonghunno").once(add).then(name, show);
  table.reuse<QvlonghunshuomingAlert>("longhunshuoming").once(add).then(name, show);
}};

}  // namespace
}  // namespace token
