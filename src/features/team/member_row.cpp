/*
 * Draws one place of the team, either with its member's face, name, titles and power or as vacant.
 * A record passes from setData through showMember to the parts that write the texts and settle the
 * buttons. The face button is made once the layout is complete, and the kick button reads the
 * member's number only at the tap.
 */
#include "features/team/member_row.h"

#include "actions/steps.h"
#include "core/language.h"
#include "features/friends/commands.h"
#include "features/team/commands.h"

namespace team {

void lookAtPlayer(const std::string& sid) {
  friends::friend_playerinfo(sid);
}

Iconzuduiwinitem::Iconzuduiwinitem() {
  loadUIXml();
}

void Iconzuduiwinitem::onInitUIComplete() {
  face_ = &ui::addFace(*this, "face", lookAtPlayer);
  setTexts({{"btn_find", "qv_ac_832"}, {"btn_leave", "qv_ac_833"}, {"btn_kick", "qv_ac_834"}});
  onTap("btn_find", [] { core::openWindow("zuduipipei"); });
  onTap("btn_leave", team_leave);
  onTap("btn_kick", [this] { team_kick(sid_); });
}

void Iconzuduiwinitem::setData(const Seat& seat) {
  ui("taken")->setVisible(seat.has_value());
  ui("vacant")->setVisible(!seat);
  if (seat) showMember(*seat);
  for (const char* id : {"btn_find", "btn_kick"})
    ui<ui::BrelNewButton>(id)->actsOn(seat ? seat->text("sid") : "");
}

void Iconzuduiwinitem::showMember(const core::Fields& member) {
  // Comes first because showRole compares this number with the leader's and the player's own.
  sid_ = member.integer("sid");
  face_->show(faceOf(member));
  showName(member);
  showTitles(member.object("chenghao"));
  write("power_text", member.text("zdl"));
  showRole(member);
}

void Iconzuduiwinitem::showName(const core::Fields& member) {
  constexpr display::Rgb ONLINE = 0x7A482F, OFFLINE = 0x6C6C6C;
  const bool online = member.integer("online") == 1;
  const std::string state = core::Language::getstr(online ? "qv_ac_805" : "qv_ac_806");
  write("name_text",
        "Lv." + member.text("level") + " " + member.text("username") + "(" + state + ")");
  ui<ui::BrelNewText>("name_text")->inColor(online ? ONLINE : OFFLINE);
}

void Iconzuduiwinitem::showTitles(const core::Fields& titles) {
  std::string line;
  // Kinds without a title leave no gap: with only 1 and 3 set, the line reads [A][C].
  for (const char* kind : {"1", "2", "3", "4"})
    if (const std::string title = titles.text(kind); !title.empty()) line += "[" + title + "]";
  write("titles_text", line);
  ui("titles")->setVisible(!line.empty());
}

// With leader 7, the leader's own row has the badge and no button. Player 8 sees the leave button
// on his own row alone, and player 7 sees the kick button on the rows of 8 and 9.
void Iconzuduiwinitem::showRole(const core::Fields& member) {
  const std::int32_t me = core::toInteger(actions::info().sid), leader = member.integer("zid");
  const bool leads = sid_ == leader;
  ui("leader")->setVisible(leads);
  ui("btn_leave")->setVisible(!leads && sid_ == me);
  ui("btn_kick")->setVisible(!leads && leader == me);
}

}  // namespace team
