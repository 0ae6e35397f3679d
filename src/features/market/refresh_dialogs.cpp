/*
 * Holds the dialogs around refreshing the stall's goods and registers each under the name it is
 * opened by. The first carries an offer, made of a price and a callback: it keeps the price up to
 * date from refresh replies, checks the gold on OK and leaves the refresh itself to the callback.
 * The other two only show fixed texts and need no data.
 */
#include "core/language.h"
#include "features/market/commands.h"
#include "features/market/tabs.h"
#include "frame/window_table.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/rules_text.h"
#include "ui/blocks/titled_dialog.h"

namespace market {
namespace {

constexpr core::ViewEvent<> YUANBAO_XIAOFEI{"yuanbaoxiaofei"};  // nobody listens to it

// Asks before a refresh that costs gold.
class QvsellAlert final : public ui::TitledDialog {
 public:
  QvsellAlert() : TitledDialog("Atitle_tishi") { loadUIXml(); }

  // The dialog is used again for later questions, so each opening replaces the whole offer,
  // callback included.
  void setdata(RefreshOffer offer) {
    offer_ = std::move(offer);
    showPrice();
  }

 private:
  void onInitUIComplete() override {
    onTap("button_quxiao", [this] { hide(); });
    onTap("button_queding", [this] { quedingClick(); });
    addListener(UI_JYSC_REFRESH, [this](const net::Reply& reply) {
      // A reply without "renum" tells nothing about the next price, so the one on show stays.
      if (!reply.has("renum")) return;
      // The new price goes into the offer as well as into the text, so OK checks the sum that the
      // player sees.
      offer_.data = refreshPrice(reply.integer("renum"));
      showPrice();
    });
  }

  void showPrice() {
    const std::string words = core::Language::getstr("qv_ac_510", {{"num", offer_.data}});
    ui<display::Text>("text_info")->setMarkup(words);
    ui<ui::BrelNewButton>("button_queding")->actsOn(words);
  }

  void quedingClick() {
    // When the gold falls short the dialog stays open and the callback isn't run.
    if (!ui::met({ui::gold(offer_.data)})) return;
    // An offer may come without a callback; OK then just closes the dialog.
    if (offer_.backfunction) offer_.backfunction();
    hide();
  }

  RefreshOffer offer_;
};

// An older form of that question, which no screen opens.
class QvsellshuaxinAlert final : public ui::TitledDialog {
 public:
  QvsellshuaxinAlert() : TitledDialog("Atitle_tishi") { loadUIXml(); }
  // Empty, but the window's row below names `setData` among its steps.
  void setData() {}

 private:
  void onInitUIComplete() override {
    setTexts({{"text_info", "market_refresh_question"},
              {"btn_quxiao", "qv_ac_139"},
              {"btn_queren", "qv_ac_138"}});
    onTap("btn_quxiao", [this] { hide(); });
    onTap("btn_queren", [] { core::send(YUANBAO_XIAOFEI); });
  }
};

// The rules of refreshing. No screen opens it.
class Qvsellshuoming final : public ui::TitledDialog {
 public:
  Qvsellshuoming() : TitledDialog("Atitle_shuaxinshuoming") { loadUIXml(); }

  void setData() {
    rules_.show({ui::heading("market_rule_1"),
                 {"market_rule_2"},
                 ui::heading("market_rule_3"),
                 {"market_rule_4"}});
  }

 private:
  ui::RulesText rules_{*this, "container"};
};

using namespace frame::steps;
// The first dialog is kept between openings and so is added only once. The others are made anew
// each time, which is why `add` stands among their repeated steps.
const frame::Windows refreshDialogRows{[](frame::WindowTable& table) {
  table.reuse<QvsellAlert>("sellAlerted").once(add).then(name, setdata, show);
  table.recreate<QvsellshuaxinAlert>("sellshuaxin").then(add, setData, name, show);
  table.recreate<Qvsellshuoming>("sellshuoming").then(add, setData, name, show);
}};

}  // namespace
}  // namespace market
