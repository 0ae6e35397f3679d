/*
 * Lists the team dungeons, shows how many tries are left and sells further ones. The counts live
 * in the player's shared info, and the small functions at the top work out tries, limit and price
 * from it at each use. A purchase runs from the list's button through the alert to the server
 * command, whose event makes the list write its number anew. A tap on a tile opens the difficulty
 * dialog for its dungeon.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "core/war_events.h"
#include "features/team_dungeon/commands.h"
#include "frame/window_table.h"
#include "model/team_dungeons.h"
#include "ui/blocks/monster_head.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/item_window.h"

namespace team_dungeon {
namespace {

using actions::info;
using core::Language;

constexpr double FREE_TRIES = 4, MOST_BOUGHT = 3, PRICE_STEP = 40;

// With fbteambuyc at 1 and fbteamwinc at 3 this is 1 + 4 - 3 = 2.
double triesLeft() {
  return info().fbteambuyc + FREE_TRIES - info().fbteamwinc;
}

bool mayBuyATry() {
  return info().fbteambuyc < MOST_BOUGHT;
}

// The price rises with each purchase: 40, 80, then 120 for the third and last.
double priceOfATry() {
  return (info().fbteambuyc + 1.0) * PRICE_STEP;
}

class IconQvzuduifubenitem final : public ui::GameItemWindow {
 public:
  IconQvzuduifubenitem() { loadUIXml(); }

  void setData(const model::ZuduiFbDataQV& dungeon) {
    // Has to be stored before isOpen is asked, which compares this dungeon's id.
    dungeon_ = dungeon;
    portrait_.show(dungeon.iconname);
    write("title_text", dungeon.title);
    ui("locked")->setVisible(!isOpen());
  }

 private:
  void onInitUIComplete() override {
    ui("portrait")->setTouchable(false);  // the portrait and the next one lie over the button
    ui("locked")->setTouchable(false);
    onTap("btn_face", [this] {
      // The tries are counted at the tap, so a tile needs no redraw after a purchase or a fight.
      if (ui::met({ui::need(triesLeft() > 0, "qv_ac_83"), ui::need(isOpen(), "qv_ac_294")}))
        core::openWindow("zuduifubenguanqia", dungeon_);
    });
  }

  // With sxzd at 3, dungeons 1 and 2 are open and 3 is still locked.
  bool isOpen() const { return dungeon_.id < info().sxzd; }

  model::ZuduiFbDataQV dungeon_;
  ui::MonsterHead portrait_{*this, "portrait"};
};

// All dungeons, and the tries that are left today.
class Qvzuduifubenwin final : public ui::TitledDialog {
 public:
  Qvzuduifubenwin() : TitledDialog("Atitle_zuduifuben") { loadUIXml(); }

  void setData() { updateNumtext(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_195", "zd_fubenshuoming"},
              {"tishi_static_text", "zd_wenxintishi"},
              {"textarea_200", "zd_lingchencishu"},
              {"btn_taozhuangtujian", "zd_tujian"},
              {"btn_buynum", "jingji_goumaicishu"}});
    onTap("btn_taozhuangtujian", [] { core::openWindow("taozhuangtujian"); });
    onTap("btn_buynum", [] {
      // After three purchases the alert isn't opened at all.
      if (ui::met({ui::need(mayBuyATry(), "qv_ac_723")})) core::openWindow("fubenAlert");
    });
    addListener(UPDATE_ZUDUI_NUM, [this] { updateNumtext(); });
    addListener(core::STAR_ZUDUI_FB_WAR, [this] { hide(); });
    tiles_.show(model::ZuduiFbLibQV::getInstance().list);
  }

  void updateNumtext() {
    write("text_cishu", Language::getstr("qv_ac_472", {{"num", triesLeft()}}));
  }

  ui::RowList<IconQvzuduifubenitem, model::ZuduiFbDataQV> tiles_{*this, "container"};
};

// Buys one more try.
class QvzuduifubenAlert final : public ui::TitledDialog {
 public:
  QvzuduifubenAlert() : TitledDialog("Atitle_buy") { loadUIXml(); }

  void setData() {
    const std::string question =
        Language::getstr("qv_ac_724", {{"money", priceOfATry()}, {"num", info().fbteambuyc + 1.0}});
    // The limit can be reached while the alert exists, and then the refusal takes the place of the
    // question.
    const std::string words = mayBuyATry() ? question : Language::getstr("qv_ac_723");
    write("text_buy", words);
    ui<ui::BrelNewButton>("btn_queren")->actsOn(words);
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_257", "zd_lingchenshuaxin"},
              {"btn_quxiao", "text_cancel"},
              {"btn_queren", "text_ok"}});
    onTap("btn_quxiao", [this] { hide(); });
    onTap("btn_queren", [this] { buy(); });
    // A reply may change the count, and with it the price and the question.
    afterReplies([this] { setData(); });
  }

  void buy() {
    ui::Need gold = ui::gold(priceOfATry());
    // The refusal names the sum that is needed, so the price is put at its end.
    gold.refusal += core::toText(priceOfATry());
    // The limit is checked again here, as the count may have changed since the alert was opened.
    if (!ui::met({gold, ui::need(mayBuyATry(), "qv_ac_725")})) return;
    ui_s_fuben_zdtzbuy_net();
    // Closes without waiting for the answer; the list learns of the new count through
    // UPDATE_ZUDUI_NUM.
    hide();
  }
};

using namespace frame::steps;
const frame::Windows dungeonListRows{[](frame::WindowTable& table) {
  table.recreate<Qvzuduifubenwin>("zuduifubenwin").then(add, setData, name, show);
  table.recreate<QvzuduifubenAlert>("fubenAlert").then(add, setData, name, show);
}};

}  // namespace
}  // namespace team_dungeon
