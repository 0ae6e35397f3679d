/*
 * Sends the commands for tactics, insight points and meridians, and brings the player's data into
 * line with the replies. The reply handlers change the shared records, namely the tactic table,
 * info() and the bag, and send the events by which windows refresh. A tactic has one record per
 * level: the one at the level held has the SeverId, place and shuliandu, and the base record
 * points to it through curId.
 */
#include "features/cultivation/commands.h"

#include <algorithm>
#include <utility>

#include "actions/command.h"
#include "actions/commands.h"
#include "actions/goods.h"
#include "actions/steps.h"
#include "core/convert.h"
#include "core/events.h"
#include "core/home_events.h"
#include "core/language.h"
#include "features/cultivation/meridians/meridian.h"
#include "features/cultivation/points.h"

namespace cultivation {
namespace {

using namespace actions;
using Skill = model::WarSkillLibQV::Skill;

// A tactic that the table lacks gets a record of its own, which nobody keeps. So the rest of the
// reply, such as its costs, is still applied.
Skill recordOf(std::int32_t id) {
  const Skill skill = model::WarSkillLibQV::getInstance().getById(id);
  return skill ? skill : std::make_shared<model::WarSkillDataQV>();
}

// Makes the reply's "jid" the level that the player holds of its tactic.
Skill takeLearned(const Reply& reply) {
  const std::int32_t id = reply.integer("jid");
  const Skill skill = recordOf(id);
  skill->SeverId = reply.integer("id");
  // Rounding down to the hundred gives the base record: 101103 / 100 * 100 is 101100, whose curId
  // then leads to 101103.
  recordOf(id / 100 * 100)->curId = id;
  model::WarSkillLibQV::getInstance().AddHasLeanList(id);
  return skill;
}

void skill_studyFn(const Reply& reply) {
  const Skill skill = takeLearned(reply);
  skill->place = 0;
  skill->shuliandu = 0;
  core::send(SKILL_STAR_SUCESS, reply.integer("jid"));
  spends("coin", reply, "needcoin");
  if (reply.has("needmj")) {
    getMe().sellSetPack(reply.integer("needmj"), 1);
    stacksChanged();
  }
  taskUpdate(reply);
  core::send(core::HEADCOUNT_CHANGED);
  if (skill->name.empty()) return;
  sendSystemNotice(core::Language::getstr("notice_msg_skill",
                                          {{"name", info().myName}, {"name1", skill->name}}));
}

void skill_upFn(const Reply& reply) {
  const Skill old = recordOf(reply.integer("old"));
  // Cleared before takeLearned() runs: should "old" and "jid" name the same record, the new
  // SeverId written there has to survive.
  old->SeverId = 0;
  const Skill raised = takeLearned(reply);
  // The place moves along with the tactic, so raising it doesn't empty its slot. The old level has
  // to give the place up, or two records would claim it.
  raised->place = std::exchange(old->place, 0);
  const std::int32_t gathered = std::exchange(old->shuliandu, 0);
  // What the step up didn't use is carried over: 130 gathered and 100 needed leave 30.
  if (reply.has("needsld")) raised->shuliandu = core::toInteger(gathered - reply.real("needsld"));
  spends("coin", reply, "needcoin");
  if (reply.has("needpack")) {
    removePairs(reply, "needpack", {}, OddList::WholePairs);
    stacksChanged();
  }
  taskUpdate(reply);
  core::send(SKILL_LEVE_UP_SUCESS, reply.integer("old"));
}

void takeOff(std::int32_t id) {
  recordOf(id)->place = 0;
  core::send(OFF_SKILL_SUCESS, id);
}

void place(std::string_view command, std::int32_t p, std::int32_t id,
           core::ViewEvent<const Placing&> placed) {
  Command(command)
      .with("p", p)
      .with("id", id)
      .done([placed](const Reply& reply) {
        // The tactic named by "rid" goes first, so the search below finds its place already 0 and
        // doesn't report it a second time.
        if (reply.integer("rid") != 0) takeOff(reply.integer("rid"));
        // Place 0 stands for no place, so it isn't searched for: it would match every tactic that
        // is not in use. A tactic put back onto its own place is skipped as well, and so isn't
        // taken off.
        const Placing placing{reply.integer("p"), reply.integer("jid")};
        // Not every reply names the tactic that has to make way.
        for (const auto& [other, skill] : model::WarSkillLibQV::getInstance().list)
          if (placing.place != 0 && skill->place == placing.place && other != placing.skillid)
            takeOff(other);
        recordOf(placing.skillid)->place = placing.place;
        core::send(placed, placing);
      })
      .done(tell(model::GET_NEW_WAR_EFFCT_DATA))
      .send();
}

void tellOfTrueQi() {
  core::send(core::HEADCOUNT_CHANGED);
  if (info().zhenqi_value < info().zhenqi_max) core::send(core::LILIAN_MAN_REMOVE_TIP);
}

void onmeridian_uplvFn(const Reply& reply) {
  const double injected = reply.real("needzq");
  info().zhenqi_value = std::max(0, core::toInteger(info().zhenqi_value - injected));
  spends("coin", reply, "needcoin", If::NotZero);
  if (reply.has("abt")) resetAttributes(reply);
  take(reply, "zhanli", info().zhanli);
  if (const Meridian* meridian = findMeridian(reply.integer("type"))) {
    // A "maxexp" in the reply means a new level, which starts from 0 and carries nothing over; the
    // injection window asks for no more than the level lacks. Without it the injected amount is
    // added: 80 and 30 make 110.
    if (take(reply, "maxexp", info().*meridian->maxexp)) {
      info().*meridian->level += 1;
      info().*meridian->exp = 0;
    } else {
      info().*meridian->exp += injected;
    }
  }
  tellOfTrueQi();
}

void onmeridian_advancedFn(const Reply& reply) {
  spends("coin", reply, "needcoin", If::NotZero);
  spends("money", reply, "needmoney", If::NotZero);
  if (const Meridian* meridian = findMeridian(reply.integer("type"))) {
    double& grade = info().*meridian->grade;
    // Compared before take() overwrites the grade. From grade 3, a reply of 4 counts as risen and
    // one of 3 doesn't.
    const bool rose = reply.integer("pinjie") > grade;
    core::alertWindowQV(core::Language::getstr(rose ? "qv_ac_79" : "qv_ac_80"));
    take(reply, "pinjie", grade);
  }
  if (!reply.text("abt").empty()) resetAttributes(reply);
  // One piece of each item is taken, whatever the count behind it says.
  const std::vector<std::string> spent = core::splitToKeep(reply.text("needitems"), ',');
  // Ids stand at the even positions: "7,5,9,2" takes one of item 7 and one of item 9. An empty
  // entry is passed over instead of being read as an id.
  for (std::size_t at = 0; at < spent.size(); at += 2)
    if (!spent[at].empty()) getMe().sellSetPack(core::toInteger(spent[at]), 1);
  stacksChanged();
  taskUpdate(reply);
  core::send(core::HEADCOUNT_CHANGED);
}

}  // namespace

void skill_study(std::int32_t jid) {
  Command("s_jn_xx").with("jid", jid).done(skill_studyFn).otherwise(toast("qv_ac_9")).send();
}

void skill_add(std::int32_t p, std::int32_t id) {
  place("s_jn_add", p, id, ADD_SKILL_SUCESS);
}

void skill_add2(std::int32_t p, std::int32_t id) {
  place("s_jn_add2", p, id, ADD_SKILL_SUCESS2);
}

void skill_off(std::int32_t id) {
  Command("s_jn_off")
      .with("id", id)
      .done([](const Reply& reply) { takeOff(reply.integer("jid")); })
      .done(tell(model::GET_NEW_WAR_EFFCT_DATA))
      .send();
}

void skill_up(std::int32_t id) {
  Command("s_jn_up")
      .with("id", id)
      .done(skill_upFn)
      .done(tell(model::GET_NEW_WAR_EFFCT_DATA))
      .on(2, toast("qv_ac_39", core::ToastColour::Gain))
      .send();
}

// The event goes out for a refusal too, so listeners have to check the code before they read the
// counts.
void xf_open() {
  Command("xf_open")
      .done([](const Reply& reply) {
        info().xflis(reply.text("ids"));
        info().xfleft = reply.integer("xf");
      })
      .always(tell(GET_XINFA_END))
      .send();
}

void xf_add(const std::string& ids) {
  Command("xf_add")
      .with("ids", ids)
      .done([placed = sumOf(readPoints(ids))](const Reply& reply) {
        info().xflis(reply.text("xfjd"));
        // The sum was taken from `ids` when the command was built, so it doesn't depend on the
        // reply: "1,5,2,0,3,0,4,2" lowers xfleft by 7.
        info().xfleft -= placed;
        resetAttributes(reply);
        core::send(SET_XINFA_END, reply);
        core::send(core::HEADCOUNT_CHANGED);
      })
      .send();
}

void ui_use_item21105_net(std::int32_t num) {
  Command("use_item")
      .with("itemid", INSIGHT_FRUIT)
      .with("num", num)
      .done([](const Reply& reply) {
        // The count in the reply is booked, not the number asked for, so the bag and the points
        // follow what was really eaten.
        const std::int32_t eaten = reply.integer("count");
        getMe().sellSetPack(INSIGHT_FRUIT, eaten);
        info().xfleft = core::toInteger(double(info().xfleft) + eaten);
        core::send(PACK_ITEM_CHANGE, {.type = "pack2", .id = INSIGHT_FRUIT, .count = eaten});
        core::send(UI_USE_ITEM21105, reply);
      })
      .send();
}

void ui_meridian_uplv(std::int32_t t, std::int32_t xhzq) {
  Command("s_meridian_uplv")
      .with("t", t)
      .with("xhzq", xhzq)
      .done(onmeridian_uplvFn)
      .done(tell(UI_MERIDIAN_UPLV))
      .send();
}

void ui_meridian_advanced(std::int32_t t, std::int32_t isuse) {
  Command("s_meridian_advanced")
      .with("t", t)
      .with("isuse", isuse)
      .guard(&ActionCenter::jinjieNet)
      .done(onmeridian_advancedFn)
      .always(tell(UI_MERIDIAN_ADVANCED))
      .send();
}

void ui_s_meridian_dantian_net() {
  Command("s_meridian_dantian")
      .done([](const Reply& reply) {
        spends("money", reply, "needmoney");
        info().zhenqi_max = reply.integer("maxzq");
        tellOfTrueQi();
      })
      .send();
}

}  // namespace cultivation
