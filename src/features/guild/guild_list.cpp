/*
 * Shows the guilds that the server returns and lets the player apply to one, search, found his own
 * or look at the ranking. The window asks for the list as it opens and takes the rows from
 * UPDATE_BANGPAI_LIST. A row reports a tap on its button by index through joined, and the window
 * then checks the nation, sends the request and shows the changed records again.
 */
#include "actions/commands.h"
#include "actions/steps.h"
#include "core/language.h"
#include "features/guild/commands.h"
#include "features/guild/shared/emblem.h"
#include "features/ranking/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/item_window.h"

namespace guild {
namespace {

using actions::info;
using core::Fields;
using core::Language;

struct ListedGuild {
  Fields row;
  bool asked = false;  // the player has tried to join it
};

class IconQvbpnoitem final : public ui::GameItemWindow {
 public:
  IconQvbpnoitem() { loadUIXml(); }

  platform::Signal<std::size_t> joined;

  void setData(const ListedGuild& guild, std::size_t index) {
    index_ = index;
    write("text_level", guild.row.text("glv"));
    write("text_name", guild.row.text("gname"));
    write("text_count", guild.row.text("memberc") + "/" + guild.row.text("maxmc"));
    // The first three rows, index 0 to 2, are red. The order is the one the rows arrived in, as
    // nothing here sorts them.
    for (const char* id : {"text_level", "text_name", "text_count"})
      ui<ui::BrelNewText>(id)->inColor(index < 3 ? 0xE21111 : 0x643721);
    ui<display::Image>("emblem")->setTexture(emblemOf(guild.row.integer("gcamp")));
    ui("btn_join")->setVisible(!guild.asked);
    ui<ui::BrelNewButton>("btn_join")->actsOn(guild.row.text("gname"));
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"btn_join", "qv_ac_802"}});
    onTap("btn_join", [this] { joined(index_); });
  }

  std::size_t index_ = 0;
};

// The guilds of the server, for a player who has none.
class Qvbangpaino final : public ui::TitledDialog {
 public:
  Qvbangpaino() : TitledDialog("Atitle_juntuan") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_49", "bp_dengji"},
              {"textarea_52", "bp_mingcheng"},
              {"textarea_53", "bp_renshu"},
              {"button_shenqing", "qv_ac_872"},
              {"button_sousuo", "qv_ac_873"},
              {"button_chuangjian", "qv_ac_874"},
              {"button_paihang", "qv_ac_875"}});
    onTap("button_shenqing", [this] { askAgain(); });
    onTap("button_sousuo", [] { core::openWindow("qvbangpaisousuowin"); });
    onTap("button_chuangjian", [] { core::openWindow("qvbangpaichuangjianwin"); });
    onTap("button_paihang", openRanking);
    list_.onRows(&IconQvbpnoitem::joined, [this](std::size_t index) { join(index); });

    // Listeners come before hiddenUntil, which is given the request, so that the answer finds them
    // in place.
    addListener(UPDATE_BANGPAI_LIST, [this](const std::vector<Fields>& rows) { refresh(rows); });
    addListener(actions::COLSE_BANGPAI_WIN, [this] { hide(); });
    ui::hiddenUntil(*this, {.ask = bangpai_list, .givesUp = true, .toastKey = "bp_wuyinxun"});
  }

  // Every reply starts its guilds with asked false, so a join button hidden after an earlier
  // request is shown again.
  void refresh(const std::vector<Fields>& rows) {
    std::vector<ListedGuild> guilds;
    for (const Fields& row : rows) guilds.push_back({row});
    list_.show(std::move(guilds));
  }

  void askAgain() {
    ui<ui::BrelNewButton>("button_shenqing")->enabledEx(false);
    bangpai_list();
  }

  // Works on a copy of the records and hands it back to the list, which then shows the row without
  // its button. Another nation's guild gets an alert and nothing is sent. The mark is set on
  // sending and doesn't tell whether the guild accepted.
  void join(std::size_t index) {
    std::vector<ListedGuild> guilds = list_.records();
    ListedGuild& guild = guilds.at(index);
    if (guild.row.integer("gcamp") != info().zhenying)
      return core::alertWindowTitle(Language::getstr("qv_ac_146"), Language::getstr("qv_ac_147"));
    bangpai_jiaru(guild.row.text("gname"));
    guild.asked = true;
    list_.show(std::move(guilds));
  }

  static void openRanking() {
    if (!ui::met({ui::need(info().level >= RANKING_LEVEL, "qv_ac_332")})) return;
    core::openWindow("paihangwin");
    core::send(ranking::RANK_GUOJIA_SELSCT);
  }

  ui::RowList<IconQvbpnoitem, ListedGuild> list_{
      *this, "container", "bp_wujuntuan", {.gap = 6, .stripes = {"zhenqibg2", "zhenqibg1"}}};
};

using namespace frame::steps;
// Takes hidden where other windows take show, since hiddenUntil brings the window into sight once
// it has its list.
const frame::Windows guildListRows{[](frame::WindowTable& table) {
  table.recreate<Qvbangpaino>("Groupno").then(name, hidden, add);
}};

}  // namespace
}  // namespace guild
