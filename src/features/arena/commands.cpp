/*
 * Sends the arena's requests and turns the replies into changes of the player's record, events and
 * windows. Steps given to done() need a good reply, while those given to always() also see a
 * refusal. Where a listener redraws from the record, the record is changed before the event is
 * sent.
 */
#include "features/arena/commands.h"

#include "actions/fights.h"
#include "actions/steps.h"
#include "core/language.h"
#include "features/arena/attempts.h"
#include "model/items.h"

namespace arena {

using namespace actions;

void ui_s_rodeo_open_net(std::int32_t t) {
  Command("s_rodeo_open").with("t", t).always(tell(UI_RODEO_OPEN)).send();
}

void ui_s_rodeo_tgopen_net(std::int32_t t) {
  // The counts are stored ahead of the event, because the page redraws its attempts from the
  // record when the event arrives.
  Command("s_rodeo_tgopen")
      .with("t", t)
      .done([](const Reply& reply) { Attempts(SAME_NATION).take(reply); })
      .done(tell(UI_RODEO_TGOPEN))
      .send();
}

void ui_s_rodeo_zudui_open_net() {
  Command("s_rodeo_zudui_open").always(tell(UI_S_RODEO_ZUDUI_OPEN)).send();
}

void ui_rodeo_individual_net(std::int32_t btzsid, std::int32_t t, std::int32_t variant) {
  // Only the command and its fields depend on `variant`; the rest of the chain serves both kinds
  // of challenge.
  Command challenge = variant == 0
                          ? Command("s_rodeo_individual").with("btzsid", btzsid).with("t", t)
                          : Command("s_rodeo_tgindividual").with("btzsid", btzsid);
  std::move(challenge)
      .ifStill(fightsShown)
      .on(2, toast("qv_ac_83"))
      .done([](const Reply& reply) {
        // One handler serves both commands, so the reply's own command name decides which battle
        // is shown.
        const bool personal = reply.text("netac") == "s_rodeo_individual";
        showFight(personal ? core::STAR_WAR_WITH_GERREN : core::STAR_WAR_WITH_TONGGUO, reply);
        spends("coin", reply, "needcoin");
      })
      .done(taskUpdate)
      .send();
}

void rodeo_zudui_pipei() {
  Command("s_rodeo_zudui")
      .ifStill(fightsShown)
      .on(3, toast("qv_ac_42"))
      .on(9, toast("qv_ac_43"))
      .on(4, toast("qv_ac_44"))
      .done([](const Reply& reply) {
        // The battle page gets the nested "info", but the task update needs the whole reply.
        showFight(core::STAR_WAR_WITH_ZUDUI, reply.object("info"));
        taskUpdate(reply);
      })
      .send();
}

void rodeo_tzbuy(std::int32_t t) {
  Command("s_rodeo_tzbuy")
      .with("t", t)
      .done([](const Reply& reply) {
        spends("money", reply, "needmoney");
        core::send(core::HEADCOUNT_CHANGED);
        const std::int32_t ladder = reply.integer("t");
        // Checked before the cast, since Attempts takes a number other than 1 and 2 for the team
        // ladder: a 0 would overwrite the team's counts.
        if (ladder < PERSONAL || ladder > TEAM) return;
        const Attempts attempts(static_cast<Ladder>(ladder));
        attempts.take(reply);
        core::send(attempts.purchased());
      })
      .send();
}

void rodeo_log(std::int32_t t) {
  Command("s_rodeo_log").with("t", t).always(openChallengeLog).send();
}

void openChallengeLog(const Reply& reply) {
  // A refusal still opens the log, flagged so that the dialog can tell it from a list that is
  // really empty.
  core::openWindow("qvjingjirizhiwin", ChallengeLog{reply.list("log"), reply.ret() != 0});
}

void ui_s_rodeo_reexc_net(std::int32_t t) {
  Command("s_rodeo_reexc")
      .with("t", t)
      .done([](const Reply& reply) { spends("money", reply, "needmoney"); })
      .done(tell(core::HEADCOUNT_CHANGED))
      .always(tell(UI_RODEO_REEXC))
      .send();
}

void rodeo_exc(std::int32_t id) {
  Command("s_rodeo_exc")
      .with("id", id)
      .done([](const Reply& reply) {
        addPairs(reply, "items", [](const Pair& pair) {
          stackChanged(pair);
          core::alertWindowQV(core::Language::getstr("qv_ac_45") +
                              model::ItemLib::getInstance().id2name(pair.id));
        });
        // The costs are booked before the final event, on which the shop redraws both balances.
        spends("sw", reply, "needsw");
        spends("rongyu", reply, "needrongy");
        if (const core::Fields token = reply.object("toki"); !token.empty())
          getMe().packlib_new.setPackLunhunData({token});
      })
      .done(toast("qv_ac_46"))
      .done([](const Reply& reply) { core::send(UPDATE_JINGJI_DUIHUAN_LIST, reply.integer("id")); })
      .send();
}

}  // namespace arena
