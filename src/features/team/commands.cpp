#include "features/team/commands.h"

#include "actions/steps.h"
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
    info().zuduicount = static_cast<std::int32_t>(members.size());
  }
  if (const auto hired = reply.list("list2"); !hired.empty()) store.list2 = hired;
}

void takeThreeLists(const Reply& reply) {
  takeMembers(reply);
  if (reply.json("list3").is_string())
    TeamLibQV::getInstance().setShangzhenlist(reply.text("list3"));
}

}  // namespace

void takeDeployment(const Reply& reply) {
  if (reply.has("szsids")) TeamLibQV::getInstance().setShangzhenlist(reply.text("szsids"));
}

void takeHire(const Reply& reply) {
  spends("coin", reply, "needcoin");
  takeDeployment(reply);
  core::send(core::HEADCOUNT_CHANGED);
}

void team_login() {
  Command("zd_login")
      .done([](const Reply& reply) {
        TeamLibQV::getInstance().freedata();
        info().zuduicount = 0;
        takeThreeLists(reply);
        core::openPage("qvzudui");
      })
      .otherwise([] { core::openPage("qvzudui", 2); })
      .send();
}

void team_showsz() {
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

void juntuan_gy(const std::string& fid) {
  Command("s_gang_gy")
      .with("fid", fid)
      .done(takeHire)
      .on(1, toast("guyong_wufa"))
      .on(2, toast("guyong_wufa1"))
      .on(3, toast("qv_ac_36"))
      .on(4, toast("qv_ac_39"))
      .send();
}

}  // namespace team
