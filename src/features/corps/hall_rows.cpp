/*
 * Fills the rows of corps and of members and ties their buttons to requests. An application goes
 * out at once, while a transfer, a kick or quitting must first be confirmed. The rows don't wait
 * for an outcome: the replies go out as events, and the hall fills its lists again from them.
 */
#include "features/corps/hall_rows.h"

#include "actions/steps.h"
#include "core/formatting.h"
#include "core/language.h"
#include "core/snsdata.h"
#include "features/corps/commands.h"
#include "ui/blocks/confirm.h"

namespace corps {
namespace {

using core::Language;

// The request runs after the dialog is confirmed, when the row may already hold another member or
// be gone. So send must own what it needs, which is why the callers capture the sid by value.
void askFirst(std::string_view titleKey, std::string text, std::function<void()> send) {
  ui::confirm({.titleKey = titleKey,
               .text = std::move(text),
               .okKey = "qv_queding",
               .cancelKey = "qv_quxiao",
               .send = std::move(send)});
}

std::string nameLineOf(const core::Fields& member) {
  constexpr double ONLINE_FOR = 300;  // seconds after his last activity
  // The limit itself counts as online: at a ServerTime of 1000, a last activity at 700 passes and
  // one at 699 doesn't.
  const bool online = core::snsdata::getInstance().ServerTime - member.real("online") <= ONLINE_FOR;
  return "lv." + member.text("level") + member.text("username") + "(" +
         Language::getstr(online ? "qv_ac_805" : "qv_ac_806") + ")";
}

// Empty places among the four are skipped: "A", "", "B" and "" give "[A][B]". A member without
// titles gets an empty text.
std::string titlesOf(const core::Fields& member) {
  std::string titles;
  for (const char* key : {"1", "2", "3", "4"})
    if (const std::string title = member.object("chenghao").text(key); !title.empty())
      titles += "[" + title + "]";
  return titles;
}

}  // namespace

void QVyanwutangliebiaoitem::setData(const ListedCorps& listed) {
  write("name_text", listed.entry.text("cname"));
  write("captain_text", listed.entry.text("capname"));
  // The 3 is written out here and must agree with MOST_MEMBERS, by which applications are judged.
  write("count_text", listed.entry.text("memnum") + "/3");
  setTexts({{"btn_apply", listed.applied ? "qv_zz_ywtsqitem_applied" : "qv_zz_ywtsqitem_apply"}});
  ui<ui::BrelNewButton>("btn_apply")
      ->ResetBgImg(listed.applied ? "AbuttonCommonRed" : "AbuttonCommonBlue");
  // The handler holds its own copy of the record, so a corps already applied to ignores the tap
  // until the row is filled anew.
  onTap("btn_apply", [listed] {
    if (!listed.applied) ZZ_s_corps_aly(listed.entry.integer("id"));
  });
}

void QVZZzdglItemWin::onInitUIComplete() {
  face_ = &ui::addFace(*this, "face");
  setTexts({{"btn_kick", "qv_zz_ywtzd_out"}});
  ui<ui::BrelNewText>("titles_text")->setBold(true);
  onTap("btn_transfer", [this] {
    askFirst("qv_zz_ywtzd_zrzd",
             Language::getstr("qv_zz_ywtzd_zrstart") +
                 core::escapeMarkup(member_.text("username")) +
                 Language::getstr("qv_zz_ywtzd_zrend"),
             [sid = member_.text("sid")] { ZZ_s_corps_zhuanrang(sid); });
  });
  onTap("btn_kick", [this] {
    const std::string name = core::escapeMarkup(member_.text("username"));
    askFirst("qv_zz_ywtzd_tczd", Language::getstr("qv_zz_ywtzd_tcqr", {{"name", name}}),
             [sid = member_.text("sid")] { ZZ_s_corps_kick(sid); });
  });
  onTap("btn_quit", [] {
    askFirst("qv_zz_ywtzd_tuichuzd", Language::getstr("qv_zz_ywtzd_tuichuqr"), ZZ_s_corps_exit);
  });
}

void QVZZzdglItemWin::setData(const Member& member) {
  member_ = member.entry;
  face_->show({.face = member_.integer("headurl")});
  write("name_text", nameLineOf(member_));
  write("titles_text", titlesOf(member_));
  write("power_text", member_.text("zhanli"));

  const bool captain = member_.integer("pos") != 0;
  const bool own = member_.text("sid") == actions::info().sid;
  ui("captain")->setVisible(captain);
  // A captain sees these two on the rows of the others, and a plain member sees the button to quit
  // on his own. The captain's row has none of the three, whoever looks at it.
  for (const char* id : {"btn_transfer", "btn_kick"})
    ui(id)->setVisible(!captain && member.seenByCaptain);
  ui("btn_quit")->setVisible(!captain && !member.seenByCaptain && own);
}

}  // namespace corps
