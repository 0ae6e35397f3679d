/*
 * Lists the guild's members and lets the player hire the chosen one or, as leader, promote, demote
 * or expel him. The window asks with bangpai_players, and UPDATE_BANGPAI_PLAYERS makes it sort
 * info().clanplayers and rebuild the rows. A tapped row sends its index, and the window keeps that
 * member's fields in chosen_, on which the buttons act. The limits on promotion depend on
 * clan_pos2_num and clan_pos3_num, which the guild's hall counts from its officers.
 */
#include <optional>

#include "actions/commands.h"
#include "actions/steps.h"
#include "core/language.h"
#include "core/snsdata.h"
#include "features/friends/commands.h"
#include "features/guild/commands.h"
#include "features/guild/member_face.h"
#include "features/guild/roll.h"
#include "frame/window_table.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/item_window.h"

namespace guild {
namespace {

using actions::info;
using core::Fields;
using core::Language;

constexpr std::int32_t MOST_ELDERS = 2, MOST_VICE_LEADERS = 1, HIRING_LEVEL = 11;

struct ListedMember {
  Fields sdata;
  bool isSelect = false;
};

class IconQvbpchengyuan final : public ui::GameItemWindow {
 public:
  IconQvbpchengyuan() { loadUIXml(); }

  platform::Signal<std::size_t> picked;

  void setData(const ListedMember& listed, std::size_t index) {
    index_ = index;
    const Fields& member = listed.sdata;
    const double away =
        core::getOnlineTime(member.real("online"), core::snsdata::getInstance().ServerTime);
    // The player's own row counts as online whatever its stored time says.
    const bool online = away == 0 || isMe(member);
    ui::BrelPanel& paper = *ui<ui::BrelPanel>("rootWin");
    paper.setBG(away == 0 ? "zhenqibg2" : "zhenqibg1");
    paper.refurbishSize();
    face_.show(member);
    write("text_name", member.text("name"));
    write("text_level", "Lv" + member.text("lv"));
    write("text_zhanli", member.text("zhanli"));
    write("text_online", online ? "在线" : core::timeStrExJuntuan(away) + "前");
    ui<ui::BrelNewText>("text_online")->inColor(online ? 0x1C6238 : 0x6A5034);
    ui("chosen")->setVisible(listed.isSelect);
  }

 private:
  void onInitUIComplete() override {
    ui("chosen")->setTouchable(false);
    // Reads index_ at the tap, so a cell that has been given another row reports the one it shows
    // now.
    onTap("rootWin", [this] { picked(index_); });
  }

  std::size_t index_ = 0;
  MemberFace face_{*this, [](const std::string& sid) { friends::friend_playerinfo(sid); }};
};

class Qvbpchengyuan final : public ui::TitledDialog {
 public:
  Qvbpchengyuan() : TitledDialog("Atitle_juntuanguanli") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"text_heading", "bp_cy_suoyouchengyuan"},
              {"text_hint", "bp_cy_dianxuan"},
              {"btn_tiaojian", "bp_tianjian"},
              {"btn_qunfayoujian", "bp_cy_qunfayoujian"},
              {"btn_guyong", "bp_cy_guyong"},
              {"shengzhi_btn", "bp_cy_shengzhi"},
              {"jiangzhi_btn", "bp_cy_jiangzhi"},
              {"tichu_btn", "bp_cy_tichu"}});
    onTap("btn_tiaojian", [] { core::openWindow("bprubangAler"); });
    onTap("btn_qunfayoujian", [] { core::openWindow("bpyoujianAler"); });
    onTap("btn_guyong", [this] { withChosen(hire); });
    onTap("shengzhi_btn", [this] { withChosen(promote); });
    onTap("jiangzhi_btn", [this] { withChosen(demote); });
    onTap("tichu_btn", [this] { withChosen(expel); });
    list_.onRows(&IconQvbpchengyuan::picked, [this](std::size_t index) { choose(index); });

    addListener(UPDATE_BANGPAI_PLAYERS, [this] { refresh(); });
    addListener(actions::COLSE_BANGPAI_WIN, [this] { hide(); });
    ui("btn_qunfayoujian")->setVisible(info().clanpost == LEADER);
    showButtons();
    // Asked last, when the listener that takes the answer is in place.
    bangpai_players(2);
  }

  // New rows replace the old ones, so the choice is dropped and the command buttons go with it
  // until another tap. sortRoll also leaves info().clanplayers in the order shown.
  void refresh() {
    std::vector<ListedMember> members;
    for (const Fields& member : sortRoll(info().clanplayers)) members.push_back({member});
    list_.show(std::move(members));
    chosen_.reset();
    ui("btn_qunfayoujian")->setVisible(true);
    showButtons();
  }

  // Clears every mark before setting one, so no more than one row is chosen. chosen_ gets a copy,
  // because the records are then moved into the list. An index out of range throws at at().
  void choose(std::size_t index) {
    std::vector<ListedMember> members = list_.records();
    for (ListedMember& member : members) member.isSelect = false;
    members.at(index).isSelect = true;
    chosen_ = members[index].sdata;
    list_.show(std::move(members));
    showButtons();
  }

  void showButtons() {
    const bool leads = info().clanpost == LEADER;
    const bool another = chosen_ && !isMe(*chosen_);
    // Only a leader gets the three commands, and not for himself or for anybody whose position is
    // already LEADER. Hiring is offered for anyone but the player himself.
    const bool commands = another && leads && chosen_->integer("pos") < LEADER;
    ui("btn_tiaojian")->setVisible(leads);
    ui("text_hint")->setVisible(!another);
    ui("btn_guyong")->setVisible(another);
    // The hire button moves aside to make room for the leader's three buttons.
    ui("btn_guyong")->setX(commands ? ALONGSIDE : ALONE);
    for (const char* id : {"shengzhi_btn", "jiangzhi_btn", "tichu_btn"})
      ui(id)->setVisible(commands);
  }

  // A reply may have dropped the choice while the button was pressed.
  void withChosen(void (*act)(const Fields& member)) const {
    if (chosen_) act(*chosen_);
  }

  static void hire(const Fields& member) {
    if (!ui::met({ui::need(info().level >= HIRING_LEVEL, "qv_ac_133")})) return;
    friends::HireRequest request{.info = {}, .type = 1};
    request.info.id = member.text("sid");
    request.info.level = member.integer("lv");
    core::openWindow("friendguyong", request);
  }

  // A vice leader's promotion has to be confirmed, and no limit applies to it. The others need a
  // vacancy: with 2 elders a member can't rise, though an elder still can while clan_pos3_num is
  // 0. The lambda holds the sid by value, since the confirmation may be answered after the choice
  // has changed.
  static void promote(const Fields& member) {
    const auto send = [sid = member.integer("sid")] { bangpai_chpos(PROMOTE, sid); };
    const std::int32_t position = member.integer("pos");
    if (position == VICE_LEADER)
      return ui::confirm({.titleKey = "qv_ac_186",
                          .text = Language::getstr("qv_ac_187"),
                          .okKey = "qv_ac_186",
                          .send = send});
    const bool full = (position == MEMBER && info().clan_pos2_num >= MOST_ELDERS) ||
                      (position == ELDER && info().clan_pos3_num >= MOST_VICE_LEADERS);
    if (ui::met({ui::need(!full, "qv_ac_188")})) send();
  }

  // A plain member has no lower position to go to, so nothing is sent for him.
  static void demote(const Fields& member) {
    if (ui::met({ui::need(member.integer("pos") > MEMBER, "qv_ac_189")}))
      bangpai_chpos(DEMOTE, member.integer("sid"));
  }

  static void expel(const Fields& member) {
    // The handler holds its own sid, so a refresh that resets chosen_ while the question is open
    // doesn't change who is expelled.
    ui::confirm({.titleKey = "qv_ac_190",
                 .text = Language::getstr("qv_ac_191"),
                 .okKey = "qv_ac_192",
                 .send = [sid = member.integer("sid")] { bangpai_kick(sid); }});
  }

  static constexpr double ALONGSIDE = 48, ALONE = 402;  // where the hire button stands

  std::optional<Fields> chosen_;
  ui::RowList<IconQvbpchengyuan, ListedMember> list_{*this, "container", "", {.gap = 6}};
};

using namespace frame::steps;
const frame::Windows memberRows{[](frame::WindowTable& table) {
  table.reuse<Qvbpchengyuan>("banghuichengyuan").once(add).then(name, show);
}};

}  // namespace
}  // namespace guild
