/*
 * Shows the guild's record, its officers and whether the player has signed in, and opens the
 * guild's other windows. It asks with bangpai_info and stays hidden until its data comes. The
 * update handlers take nothing from the events themselves: they read info() afresh and redraw
 * their part. showOfficers also writes to info(), and the members' window, the warehouse and the
 * leader's buttons depend on what it notes.
 */
#include <algorithm>

#include "actions/commands.h"
#include "actions/steps.h"
#include "core/language.h"
#include "features/guild/commands.h"
#include "features/guild/member_face.h"
#include "features/guild/roll.h"
#include "features/role/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/fill_bar.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/row_list.h"
#include "ui/item_window.h"

namespace guild {
namespace {

using namespace std::chrono_literals;
using actions::info;
using core::Fields;
using core::Language;

class Iconbanghuiwinitem final : public ui::GameItemWindow {
 public:
  Iconbanghuiwinitem() { loadUIXml(); }

  void setData(const Fields& officer) {
    face_.show(officer);
    write("text_name", officer.text("name"));
    write("text_level", "Lv" + officer.text("lv"));
    write("text_post", Language::getstr("clan_pos_" + officer.text("pos")));
    write("text_gongxian", Language::getstr("qv_ac_785") + ":" + officer.text("gongx"));
  }

 private:
  MemberFace face_{*this};
};

// The guild's hall.
class Qvbangpaiwin final : public ui::GameNewWindow {
 public:
  Qvbangpaiwin() : GameNewWindow("jutuan") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    coverCloses = false;
    setTexts({{"gonggao_btn", "bp_gonggao"}});
    // Both buttons depend on the player's position, which showOfficers finds out, so they stay out
    // of sight until then.
    ui("tuihui")->setVisible(false);
    ui("gonggao_btn")->setVisible(false);
    ui("signed")->setTouchable(false);  // the seal lies over the medal
    onTap("qiandao", signIn);
    onTap("paiming", openRanking);
    onTap("chengyuan", [] { core::openWindow("banghuichengyuan"); });
    onTap("juanqi", [] { core::openWindow("banghuiqizi"); });
    onTap("cangku", [] { core::openWindow("banghuicangku"); });
    onTap("gonggao_btn", editNotice);
    onTap("tuihui", leave);

    addListener(UPDATE_BANGPAI_INFO, [this] { refresh(); });
    addListener(UPDATE_INFO_BANGPAI_PLAYERS, [this] { recount(); });
    addListener(UPDATE_BANGPAI_NOTICE, [this] { showRecord(); });
    addListener(role::UPDATE_ZHENYING_INFO, [this] { showEmblem(); });
    addListener(actions::COLSE_BANGPAI_WIN, [this] {
      giveUp();  // while this page is still opening, the home page couldn't be opened
      hide();
    });
    showEmblem();
    ui::hiddenUntil(*this,
                    {.ask = [] { bangpai_info(1); }, .givesUp = true, .toastKey = "bp_wuyinxun"});
  }

  // A low screen hides the hall's roof, and the lowest ones its steps too, so that more officers
  // are in sight.
  void reSetScalingWin() override {
    // With getup 60 and scalingHeight 500, roof is 60 and steps 30, as 590 - 560 leaves 30. The
    // hall then rises by 60 and the officers' panel by 90, which is also what the panel gains in
    // length. The shifts are added to the current positions, so a second run on the same window
    // would move everything again.
    constexpr double ROOF = 92, STEPS = 50, ROOM_FOR_THREE = 590;
    const double roof = std::clamp(getup, 0.0, ROOF);
    const double steps = std::clamp(ROOM_FOR_THREE - (scalingHeight + roof), 0.0, STEPS);
    for (const char* id : {"hall", "panel_2"}) ui(id)->setY(ui(id)->y() - roof);
    for (const char* id : {"terrace", "scalingWin"}) ui(id)->setY(ui(id)->y() - roof - steps);
    ui("tuihui")->setY(ui("tuihui")->y() + roof);
    ui<ui::BrelPanel>("scalingWin")->lengthen(roof + steps);
  }

  void refresh() {
    const Fields record(info().claninfo);
    showRecord();
    experience_.glide(record.real("gexp"), record.real("gmaxexp"), false, 300ms);
    showOfficers();
  }

  // Writes the list's length into the record first, because showRecord takes the number of members
  // from there.
  void recount() {
    // Without the full list there is nothing to count.
    if (info().clanplayers.is_array()) patchRecord("memberc", info().clanplayers.size());
    showRecord();
    showOfficers();
  }

  void showRecord() {
    const Fields record(info().claninfo);
    write("text_bhname", record.text("gname"));
    write("qizinum", record.text("flagc"));
    write("renshu", record.text("memberc") + "/" + record.text("maxmc"));
    write("bplevel", record.text("glv"));
    write("gonggao_text", record.text("gnotice"));
    ui("signed")->setVisible(info().clan_qiandao != 0);
  }

  // The old badge goes before the new one is looked up, so a nation without a badge leaves the
  // place empty. The pointer is cleared with it and can't refer to a removed image.
  void showEmblem() {
    ui::BrelPanel& place = *ui<ui::BrelPanel>("emblem");
    if (emblem_) std::exchange(emblem_, nullptr)->removeFromParent();
    const display::Texture badge = ui::nationBadge(info().zhenying);
    if (!badge) return;
    emblem_ = &place.add<display::Image>(badge);
    emblem_->resize(place.area().width, place.area().height);
  }

  // The members' window relies on what is noted here: the officers' numbers, and who leads.
  void showOfficers() {
    const std::vector<Fields> officers = sortRoll(info().clanplayers_post);
    // Counted anew each time, or every update would add the same officers again.
    info().clan_pos2_num = info().clan_pos3_num = 0;
    for (const Fields& officer : officers) {
      const std::int32_t position = officer.integer("pos");
      if (position == ELDER) ++info().clan_pos2_num;
      if (position == VICE_LEADER) ++info().clan_pos3_num;
      if (!isMe(officer)) continue;
      // Just the player's own row gets this far. The warehouse compares this contribution with its
      // prices.
      info().clan_my_gongxian = officer.integer("gongx");
      if (position != LEADER) continue;
      info().clanpost = LEADER;
      ui("gonggao_btn")->setVisible(true);
    }
    ui("tuihui")->setVisible(true);
    // 解散 dissolves the guild and 退团 leaves it; leave() makes the same distinction with 2 and 1.
    write("tuihui", info().clanpost == LEADER ? "解散" : "退团");
    officers_.show(officers);
  }

  static void signIn() {
    if (ui::met({ui::need(info().clan_qiandao == 0, "qv_ac_334")})) bangpai_sign();
  }

  static void openRanking() {
    if (ui::met({ui::need(info().level >= RANKING_LEVEL, "qv_ac_332")}))
      core::openWindow("paihangwin", Fields(platform::Json{{"type", "3"}}));
  }

  // Tested at the tap as well, because this class shows the button once it finds the player
  // leading and has no step that hides it later.
  static void editNotice() {
    if (ui::met({ui::need(info().clanpost == LEADER, "qv_ac_335")}))
      core::openWindow("bpgonggaoAlert");
  }

  static void leave() {
    // The value is made a std::string because that is what the dialog's setData takes.
    core::openWindow("bptuibang", std::string(info().clanpost == LEADER ? "2" : "1"));
  }

  display::Image* emblem_ = nullptr;
  ui::FillBar experience_{*this, "img_exp", "text_jingyan"};
  ui::RowList<Iconbanghuiwinitem, Fields> officers_{
      *this, "scalingWin", "", {.gap = 14, .leastGap = 0}};
};

using namespace frame::steps;
const frame::Windows guildPageRows{[](frame::WindowTable& table) {
  table.page<Qvbangpaiwin>("Group").atlas("jutuan").once(add).then(name, add);
}};

}  // namespace
}  // namespace guild
