/*
 * Sends the team's commands and turns their replies into changes of the team store, view events
 * and open pages. The store keeps the members in list1, the player among them, and the hires in
 * list2; info().zuduicount follows the size of list1. Steps that change the store do so before
 * they send an event or open a window, because the listeners read the store and not the reply.
 */
#include "features/team/commands.h"

#include <algorithm>

#include "actions/steps.h"
#include "core/formatting.h"
#include "model/team.h"

namespace team {

using namespace actions;
using model::TeamLibQV;

namespace {

// A list that the reply brings empty leaves the stored one as it is.
void takeMembers(const Reply& reply) {
  TeamLibQV& store = TeamLibQV::getInstance();
  if (const auto members = reply.list("list"); !members.empty()) {
    store.list1 = members;
    // Changes together with list1, so a reply without members leaves both at their old values.
    info().zuduicount = static_cast<std::int32_t>(members.size());
  }
  if (const auto hired = reply.list("list2"); !hired.empty()) store.list2 = hired;
}

void takeThreeLists(const Reply& reply) {
  takeMembers(reply);
  // Unless list3 is a JSON string, the stored deployment stays as it was.
  if (reply.json("list3").is_string())
    TeamLibQV::getInstance().setShangzhenlist(reply.text("list3"));
}

void eraseFirst(Rows& rows, double sid) {
  const auto found =
      std::ranges::find(rows, sid, [](const core::Fields& row) { return row.real("sid"); });
  // find gives end() if no row has the sid, and erasing end() is undefined.
  if (found != rows.end()) rows.erase(found);
}

// A leave ends here, and so does a kick that leaves the player alone. The event goes last, so its
// listeners find no members and a count of 0.
void disband() {
  TeamLibQV::getInstance().list1.clear();
  info().zuduicount = 0;
  core::send(TEAM_DELETE);
}

}  // namespace

double priceOfAHire() {
  return core::getGuyongCoin(info().level);
}

void takeDeployment(const Reply& reply) {
  if (reply.has("szsids")) TeamLibQV::getInstance().setShangzhenlist(reply.text("szsids"));
}

void takeHire(const Reply& reply) {
  // The cost is taken from the reply and not from priceOfAHire. It is booked before the event goes
  // out, since the purse on the tasks page redraws from info() when it hears that event.
  spends("coin", reply, "needcoin");
  takeDeployment(reply);
  core::send(core::HEADCOUNT_CHANGED);
}

void team_login() {
  Command("zd_login")
      .done([](const Reply& reply) {
        // takeMembers ignores an empty list, so without this clearing the members of an earlier
        // team would outlast a reply that brings none.
        TeamLibQV::getInstance().freedata();
        info().zuduicount = 0;
        takeThreeLists(reply);
        core::openPage("qvzudui");
      })
      .otherwise([] { core::openPage("qvzudui", 2); })
      .send();
}

void team_showsz() {
  // The order of the two steps matters: the dialog copies the members, hires and deployment from
  // the store while it is set up, so the store must be filled first.
  Command("zd_showsz").done(takeThreeLists).done([] { core::openWindow("zuduishangzhen"); }).send();
}

void team_add(const std::string& otherid) {
  Command("zd_add")
      .with("otherid", otherid)
      .done([](const Reply& reply) {
        takeMembers(reply);
        takeDeployment(reply);
        if (TeamLibQV::getInstance().is_zudui_ui_open)
          core::send(TEAM_SHOW_TEAM_CREATE_NEW);
        else
          core::openPage("qvzudui", 1);
      })
      .on(1, toast("qv_ac_29"))
      .on(2, toast("qv_ac_30"))
      .on(3, toast("qv_ac_31"))
      .on(4, toast("qv_ac_32"))
      .on(6, toast("qv_ac_33"))
      .on(7, toast("qv_ac_34"))
      .on(8, toast("qv_ac_35"))
      .on(9, toast("qv_ac_36"))
      .on(10, toast("qv_ac_37"))
      .send();
}

void team_leave() {
  Command("zd_leave")
      .done([](const Reply& reply) {
        // disband leaves list2 alone, so the hires are cleared here, before its event goes out.
        TeamLibQV::getInstance().list2.clear();
        takeDeployment(reply);
        disband();
      })
      .send();
}

void team_kick(std::int32_t otherid) {
  Command("zd_kick")
      .with("otherid", otherid)
      .done([](const Reply& reply) {
        Rows& members = TeamLibQV::getInstance().list1;
        // The sid comes from the reply, not from the argument of the call.
        eraseFirst(members, reply.real("otherid"));
        takeDeployment(reply);
        // The player counts as a member. A kick in a team of three leaves 2, and the team goes on;
        // in a team of two it leaves 1, and the team ends.
        if (members.size() <= 1) return disband();
        info().zuduicount = static_cast<std::int32_t>(members.size());
        core::send(TEAM_SHOW_TEAM_CREATE_NEW);
      })
      .send();
}

// Stores the ids that the reply brings back, so the stored deployment changes only after a
// success.
void team_sz(const std::string& ids) {
  Command("zd_sz")
      .with("ids", ids)
      .done(
          [](const Reply& reply) { TeamLibQV::getInstance().setShangzhenlist(reply.text("ids")); })
      .send();
}

void team_autolist() {
  Command("zd_autolist")
      .guard(&ActionCenter::is_team_net)
      .busy()
      .done([](const Reply& reply) {
        Rows candidates = reply.list("list");
        // The player is no mate for himself. His sid is turned into a number because eraseFirst
        // compares numbers. The event goes out even if no candidate is left.
        eraseFirst(candidates, core::toReal(info().sid));
        core::send(TEAM_AUTO_LIST, candidates);
      })
      .send();
}

void team_applylist() {
  Command("zd_applylist")
      .guard(&ActionCenter::is_apply_net)
      .done([](const Reply& reply) {
        if (const Rows seekers = reply.list("list"); !seekers.empty())
          core::send(TEAM_APPLY_LIST, seekers);
      })
      .send();
}

void team_apply() {
  Command("zd_apply")
      .guardUntilReply(&ActionCenter::apply_net)
      .done(toast("qv_ac_26"))
      .on(1, toast("qv_ac_27"))
      .on(2, toast("qv_ac_28"))
      .send();
}

void team_showly(std::int32_t id) {
  Command("zd_showly")
      .with("id", id)
      .done([](const Reply& reply) { core::send(TEAM_LIUYAN_LIST, reply.list("list")); })
      .send();
}

void team_liuyan(const std::string& msg) {
  Command("zd_liuyan").with("msg", msg).done(toast("qv_ac_38")).send();
}

void juntuan_gy(const std::string& fid) {
  Command("s_gang_gy")
      .with("fid", fid)
      .ifNoDearer(priceOfAHire)
      .done(takeHire)
      .on(1, toast("guyong_wufa"))
      .on(2, toast("guyong_wufa1"))
      .on(3, toast("qv_ac_36"))
      .on(4, toast("qv_ac_39"))
      .send();
}

}  // namespace team
