/*
 * Shows the guild war's page: the leading guild's banner, the sign-up button, and the schedule of
 * battles under the sign-up line. The page asks for its state once it is built, and the reply
 * reaches refresh, which stores the flags before the schedule is made from them. A sign-up goes
 * out through a confirmation; its reply comes back as an event that sets the flag and redraws the
 * schedule alone. The window row at the end makes the page known under its name.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/guild/commands.h"
#include "features/guild_war/commands.h"
#include "features/guild_war/schedule_row.h"
#include "frame/window_table.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/row_list.h"

namespace guild_war {
namespace {

using core::Language;

// The banner of the guild that leads the season.
class QvJuntuanInfoitemWin final : public ui::GameItemWindow {
 public:
  QvJuntuanInfoitemWin() { loadUIXml(); }

  // "guild|a member|number of members|leader", or "" while no guild leads.
  void setData(const std::string& line) {
    ui("names")->setVisible(!line.empty());
    ui("no_leader")->setVisible(line.empty());
    std::vector<std::string> fields = core::splitToKeep(line, '|');
    // Pads a short or empty line, so that the reads below stay within the vector. "A|B|5|C" gives
    // guild A, leader C and "B 等5位将领".
    fields.resize(4);
    write("text_clanname", fields[0]);
    write("text_zhuname", fields[3]);
    write("text_othername", fields[1] + " 等" + fields[2] + "位将领");
  }

 private:
  void onInitUIComplete() override {
    auto& heading = add<display::Image>(ui::picture("jutuanzhan", "juntuantile_4"));
    heading.setX((ui<ui::BrelPanel>("rootWin")->area().width - heading.width()) / 2);
  }
};

// The field between two camps, and the own guild's fifteen battles.
class QVJuntuanzhanWindow final : public ui::GameNewWindow {
 public:
  QVJuntuanzhanWindow() : GameNewWindow("jutuanzhan") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    coverCloses = false;
    setTexts({{"text_info", "role_shuoming"},
              {"text_paihang", "juntuan_jifenpaihang"},
              {"text_shangqi", "juntuan_shangqizhankuang"},
              {"text_chenghao", "qv_ac_1259"},
              {"btn_baoming", "juntuan_baoming"},
              {"textarea_23", "juntuan_jiangli"},
              {"textarea_24", "juntuan_info1"},
              {"textarea_72", "juntuan_info2"},
              {"textarea_73", "juntuan_info3"}});
    // The panel owns the banner and leader_ only points to it. It must be set before the request
    // below, as refresh uses it unchecked.
    leader_ = &ui<ui::BrelPanel>("context_bg")->add<QvJuntuanInfoitemWin>();
    ui("context_bg")->setTouchable(false);
    ui<ui::BrelPanel>("scalingWin")->hideBackground();  // the field reaches behind its heading
    onTap("btn_info", [] { core::openWindow("juntuanshuomingAlert"); });
    onTap("chenghao_btn", [] { core::openWindow("qvjuntuanchenghaowin"); });
    onTap("btn_paihang", rank_jifenlist);
    onTap("btn_shangqi", rank_jifenlistshangqi);
    onTap("btn_baoming", [this] { btn_baomingClick(); });

    addListener(UI_S_GANG_WARBM, [this](const net::Reply& reply) {
      // Set before the schedule is redrawn, because its first line shows this flag.
      hasBaoming = true;
      showSchedule(reply.text("bmis"));
    });
    ui::hiddenUntil(*this, GET_GANG_WAROPEN, [this](const net::Reply& reply) { refresh(reply); },
                    {.ask = ui_gang_waropen, .givesUp = true, .toastKey = "bp_wuyinxun"});
  }

  void reSetScalingWin() override {
    // The list lies below the heading that its frame holds.
    ui<ui::BrelPanel>("schedule")->lengthen(-getup);
  }

  void refresh(const net::Reply& reply) {
    hasBaoming = reply.integer("isbm") != 0;
    StarBaoming = reply.integer("isend") == 0;
    firstWeek = reply.integer("isxz") == 1;
    taotaiB = reply.integer("istaot") == 1;
    leader_->setData(reply.text("firsti"));
    write("textarea_22",
          Language::getstr("qv_ac_456") + ":" + std::to_string(reply.integer("jifen")));
    showSchedule(reply.text("bmis"));
  }

  void showSchedule(const std::string& bmis) {
    std::vector<std::string> liuchengData = core::splitToKeep(bmis, ',');
    // Gives exactly fifteen entries: "2,1" leaves thirteen empty ones, which a battle's row treats
    // as state "1"; surplus entries are dropped.
    liuchengData.resize(BATTLES);
    std::vector<Appointment> rows{{.index = Appointment::SIGN_UP, .signedUp = hasBaoming}};
    for (int index = 0; index < BATTLES; ++index)
      rows.push_back({.index = index, .state = liuchengData[index], .firstWeek = firstWeek});
    schedule_.show(std::move(rows));
  }

  void btn_baomingClick() {
    // Each need names what must hold. A guild that is knocked out gets one of two messages, by
    // whether it had signed up. Sending changes nothing on the page; that waits for
    // UI_S_GANG_WARBM.
    ui::confirm(*this, {.needs = {ui::need(!taotaiB, hasBaoming ? "qv_ac_452" : "qv_ac_453"),
                                  ui::need(!hasBaoming, "qv_ac_454"),
                                  ui::need(actions::info().clanpost != guild::MEMBER, "qv_ac_455"),
                                  ui::need(StarBaoming, "qv_ac_200")},
                        .titleKey = "qv_ac_198",
                        .text = Language::getstr("qv_ac_199"),
                        .send = ui_s_gang_warbmnet});
  }

  bool hasBaoming = false;   // the guild has signed up
  bool StarBaoming = false;  // guilds may still sign up
  // battle times then go without their qv_ac_305 prefix
  bool firstWeek = false;
  bool taotaiB = false;  // the guild is knocked out
  QvJuntuanInfoitemWin* leader_ = nullptr;
  ui::RowList<QvJuntuanLiuchItemWin, Appointment> schedule_{*this, "schedule", "", {.gap = 0}};
};

using namespace frame::steps;
// The object's constructor registers the page during static initialisation. The atlas named here
// also serves the schedule's rows, which take their pictures from it.
const frame::Windows warPageRows{[](frame::WindowTable& table) {
  table.page<QVJuntuanzhanWindow>("qvjuntuanwin").atlas("jutuanzhan").once(add).then(name, add);
}};

}  // namespace
}  // namespace guild_war
