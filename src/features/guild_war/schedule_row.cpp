/*
 * Draws one line of the war schedule, either the sign-up or a battle, and starts the replay of a
 * battle. setData keeps the index, which the button's tap reads later, and hands over to one of
 * two drawing methods. Each of them sets or hides what the other draws, so a row can be filled
 * again with the other kind.
 */
#include "features/guild_war/schedule_row.h"

#include "actions/fights.h"
#include "core/language.h"

namespace guild_war {
namespace {

using core::Language;

constexpr const char* DAYS[] = {"qv_ac_299", "qv_ac_300", "qv_ac_301", "qv_ac_302", "qv_ac_303"};
constexpr const char* SLOTS[] = {"qv_ac_296", "qv_ac_297", "qv_ac_298"};
constexpr const char* CARD_PARTS[] = {"war_card_top", "war_card_middle", "war_card_foot"};

}  // namespace

QvJuntuanLiuchItemWin::QvJuntuanLiuchItemWin() : GameItemWindow("jutuanzhan") {
  loadUIXml();
  ui<ui::BrelNewButton>("button_53")->offsetx(-7);  // its words begin with a blank
  onTap("button_53", [this] { replay(); });
}

void QvJuntuanLiuchItemWin::setData(const Appointment& appointment) {
  index_ = appointment.index;
  if (index_ == Appointment::SIGN_UP)
    showSignUp(appointment.signedUp);
  else
    showBattle(appointment);
}

void QvJuntuanLiuchItemWin::showSignUp(bool signedUp) {
  showPicture("card", "war_card_whole");
  ui("day")->setVisible(false);
  setTexts({{"text_lunnum", "qv_ac_308"}, {"text_time", "qv_ac_307"}});
  showStatus(Language::getstr(signedUp ? "qv_ac_263" : "qv_ac_306"), signedUp);
  ui("button_53")->setVisible(false);
}

void QvJuntuanLiuchItemWin::showBattle(const Appointment& battle) {
  // The index must lie between 0 and 14, or the tables are read out of bounds. Battle 7 gives day
  // 2 and slot 1: the card's middle part, "war_day_3" and the third entry of DAYS.
  const int day = battle.index / BATTLES_A_DAY, slot = battle.index % BATTLES_A_DAY;
  showPicture("card", CARD_PARTS[slot]);
  showPicture("day", "war_day_" + std::to_string(day + 1));
  // The picture stands for the whole card, so only the middle one of its three rows shows it.
  ui("day")->setVisible(slot == 1);
  write("text_lunnum", Language::getstr("qv_ac_848", {{"num", battle.index + 1}}));
  write("text_time", (battle.firstWeek ? "" : Language::getstr("qv_ac_305")) +
                         Language::getstr(DAYS[day]) + Language::getstr(SLOTS[slot]));

  // A battle without an entry counts as still to come.
  const std::string state = battle.state.empty() ? "1" : battle.state;
  const std::string status = state == "0"   ? Language::getstr("qv_ac_306")
                             : state == "1" ? Language::getstr("qv_ac_839")
                             : state == "2" ? ""
                             : state == "3" ? Language::getstr("qv_ac_849")
                                            : "未开始";
  showStatus(status, state == "1");
  ui("button_53")->setVisible(state != "0" && state != "1" && state != "3");
}

void QvJuntuanLiuchItemWin::showStatus(const std::string& words, bool red) {
  write("text_status", words);
  ui("text_status")->setVisible(!words.empty());
  for (const char* id : {"text_status", "text_time"}) {
    ui::BrelNewText& text = *ui<ui::BrelNewText>(id);
    text.inColor(red ? 0xFF0000 : 0x5E4126);
    // Removes the outline of an earlier red status, which would otherwise stay on a row that is no
    // longer red.
    text.clearRim();
    if (red) text.outColorone(0xA80000);  // pure red alone is faint on paper
  }
}

void QvJuntuanLiuchItemWin::showPicture(const char* id, const std::string& name) {
  ui<display::Image>(id)->setTexture(ui::picture(prefix, name));
}

void QvJuntuanLiuchItemWin::replay() const {
  if (!ui::met({actions::noFightRuns("qv_ac_288")})) return;
  // fbid counts the battles from 1, index_ from 0. The sign-up's line doesn't get here, as its
  // button is hidden.
  const platform::Json battle{{"fbid", index_ + 1}, {"curName", Language::getstr("qv_ac_295")}};
  actions::showFight(core::STAR_JUNTUAN_WAR, core::Fields(battle));
}

}  // namespace guild_war
