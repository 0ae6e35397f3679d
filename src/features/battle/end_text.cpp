// The end of a fight: its last lines, and all that it brings the player. What the tables don't know
// is skipped, and the rest still arrives.

#include <algorithm>

#include "actions/commands.h"
#include "actions/rewards.h"
#include "core/home_events.h"
#include "core/language.h"
#include "core/war_events.h"
#include "features/battle/war_log.h"
#include "features/market/commands.h"
#include "model/guide_flags.h"
#include "model/stages.h"

namespace battle {
namespace {

using actions::info;
using actions::take;
using core::Language;
using core::ToastColour;

constexpr std::string_view VIOLET = "aa00aa", GREEN = "108822";

// The famous bosses. A tip window announces each when its stage comes next, and a victory over
// those from FIRST_FAMOUS on is broadcast to all players.
constexpr std::int32_t MILESTONES[] = {305, 309, 313, 318, 322, 326, 331, 333,
                                       334, 335, 336, 337, 338, 339, 340, 341};
constexpr std::int32_t FIRST_FAMOUS = 313;
constexpr std::int32_t STAGE_OF_GEMS = 8;

void baoshi_alert_function() {
  market::getshichangjiaoyiData2();
}

// Accepts a null stage, so callers can pass the result of `getStageById` straight in. MILESTONES
// lists boss ids, not stage ids. The result is also null when the tables don't know the boss.
const model::MonsterData* milestoneOf(const model::StageData* stage) {
  if (!stage || !std::ranges::count(MILESTONES, core::toInteger(stage->bossPTId))) return nullptr;
  return model::FubenLib::getInstance().getMonster(stage->bossPTId);
}

// Lives for one call of `addWarEndText`. It refers to the log and the reply without owning them,
// so it must not be stored. Its methods are const although they change the player's record, which
// they reach through `info()`.
struct Ending {
  WarSpekTextItem& log;
  const net::Reply& reply;
  const Result result;
  const EndKind mode;

  void say(std::string_view colour, std::string text) const {
    log.addLine(Channel::Battle, {{colour, std::move(text)}});
  }
  void sayGot(std::string_view colour, const std::string& title, std::int32_t count) const {
    say(colour, Language::getstr("qv_ac_4") + " " + title + "x" + std::to_string(count));
  }
  // Tells whether the key was sent, so that the caller credits nothing for an absent one. An
  // amount of zero that was sent still gets its line and returns true.
  bool sayAmount(const char* textKey, const char* key) const {
    if (reply.has(key)) say(WHITE, Language::getstr(textKey) + "  " + reply.text(key));
    return reply.has(key);
  }
  std::string whole(const char* key) const { return std::to_string(reply.integer(key)); }

  // A draw writes two lines, whatever the result is: the one for a defeat, then its own. A victory
  // writes one. A defeat writes one too, except in the idle fight, where it passes in silence.
  void outcome(bool draw) const {
    if (draw || (result == Result::Lost && mode != EndKind::Idle))
      say(VIOLET, Language::getstr("qv_ac_750"));
    if (draw || result == Result::Won)
      say(VIOLET, Language::getstr(draw ? "qv_ac_751" : "qv_ac_752"));
  }

  static void mineBossBeaten(std::int32_t bossId) {
    actions::reGetAbt();
    if (const auto* boss = model::FubenLib::getInstance().getMonster(bossId))
      actions::sendSystemNotice(Language::getstr("notice_msg_kuangdong",
                                                 {{"name", info().myName}, {"boss", boss->name}}));
  }

  void counters() const {
    if (sayAmount("qv_ac_754", "exp")) actions::toastGain("qv_ac_585", reply.text("exp"));
    if (sayAmount("qv_ac_755", "coin")) actions::gains("coin", reply, "coin");
    // The last of the three because it returns early. Below the limit the gain is a plain toast;
    // any other answer of `gainZhenqi` opens the alert and sends the event in its place.
    if (!sayAmount("qv_ac_756", "zhenqi")) return;
    if (actions::gainZhenqi(reply.integer("zhenqi")) == actions::Qi::Below)
      return actions::toastGain("qv_ac_587", reply.text("zhenqi"));
    core::alertWindowQV(Language::getstr("qv_ac_757"));
    core::send(core::LILIAN_MAN_TIP);
  }

  void stacks() const {
    const auto tell = [this](const actions::Pair& pair) {
      if (const auto item = model::ItemLib::getInstance().getItem(pair.id))
        sayGot(VIOLET, item->title, pair.count);
    };
    actions::addPairs(reply, "items", tell, actions::OddList::WholePairs);
    // What `xhitems` lists leaves the bag without a line in the log, hence the empty callback.
    actions::removePairs(reply, "xhitems", {}, actions::OddList::WholePairs);
    actions::addPairs(reply, "gem", tell, actions::OddList::WholePairs);
  }

  void gear() const {
    actions::takeGear(reply, [this](const model::PackItemDataQV& piece) {
      actions::toastGear(*piece.spdata, piece.level);
      sayGot(WarSpekTextItem::getPinzhiColor(piece.pinzhi()), piece.spdata->title, 1);
    });
    // These pieces get a line but aren't put into the bag here; `zbprice` below brings their
    // price. An id that occurs twice gets two lines.
    for (const std::string& id : core::splitToKeep(reply.text("sellid"), ','))
      if (const auto item = model::ItemLib::getInstance().getItem(id))
        sayGot(WarSpekTextItem::getPinzhiColor(core::toInteger(item->type)), item->title, 1);
    // Written as a negation so that a NaN ends here as well, which a test for `<= 0` would let
    // through.
    if (!(reply.real("zbprice") > 0)) return;
    say(GREEN, " " + Language::getstr("qv_ac_758", {{"num", reply.text("zbprice")}}) + " ");
    actions::gains("coin", reply, "zbprice");
  }

  void currentStage() const {
    // Kept before `take` overwrites the record, since the events go out only if the stage has
    // really changed. The guide to the gems below is checked even when the same stage is sent
    // again.
    const std::int32_t before = info().curfbid;
    if (!take(reply, "curfbid", info().curfbid)) return;
    if (info().curfbid != before) {
      core::send(core::CHAGE_CUR_STAGE_ID);
      if (info().level >= 5) core::send(model::GET_NEW_WAR_EFFCT_DATA);
    }
    if (info().curfbid != STAGE_OF_GEMS || !model::JuqingLib::canJuqing("baoshizhiyin")) return;
    // Saved before the window opens, so the guide counts as seen whichever way the player closes
    // it.
    model::JuqingLib::saveClientData("baoshizhiyin");
    core::alertWindowTitle(Language::getstr("qv_ac_140"), Language::getstr("qv_ac_182"),
                           baoshi_alert_function, false, {}, Language::getstr("qv_ac_183"));
  }

  void clearedStage() const {
    if (!actions::takeClearedStage(reply)) return;
    // As a double it can be increased by one below without overflowing, however large the id is.
    const double cleared = reply.integer("fubenid");
    const model::FubenLib& campaign = model::FubenLib::getInstance();
    // Beating boss 309 is a milestone but lies below FIRST_FAMOUS, so nothing is broadcast;
    // beating 318 is.
    if (const auto* boss = milestoneOf(campaign.getStageById(cleared));
        boss && core::toInteger(boss->id) >= FIRST_FAMOUS)
      actions::sendSystemNotice(Language::getstr(
          "qv_fb_tongguanOK", {{"bsname", boss->name}, {"usname", info().myName}}));
    // After the last stage there may be no next one; `milestoneOf` turns that null into no window.
    if (const auto* next = campaign.getStageById(cleared + 1); milestoneOf(next))
      core::openWindow("qvstagetishiwin", *next);
  }

  void tries() const {
    // `bosst` is read only together with `failtime`; sent alone, it is ignored. The other counters
    // below stand on their own.
    if (take(reply, "failtime", info().failtime)) {
      take(reply, "bosst", info().bosst);
      core::send(core::CHAGE_CUR_STAGE_ID);
    }
    take(reply, "buyc", info().buyc);
    if (take(reply, "winc", info().winc)) core::send(core::CHAGE_CUR_STAGE_ID);
    take(reply, "fbteamwinc", info().fbteamwinc);
    take(reply, "fbteambuyc", info().fbteambuyc);
  }

  void skills() const {
    // Used for learned skills and for those that gained proficiency. At level 8 the tip comes as
    // soon as `shuliandu` equals `proficiency`; from level 9 on it never does.
    const auto hint = [](const model::WarSkillDataQV& skill) {
      if (skill.level < 9 && skill.shuliandu >= skill.proficiency) core::send(core::JINENG_UP_TIP);
    };
    actions::takeSkills(reply, [&](const model::WarSkillDataQV& skill) {
      model::WarSkillLibQV::getInstance().AddHasLeanList(core::toInteger(skill.id));
      hint(skill);
    });
    actions::takeProficiencies(reply, hint);
  }

  void ranks() const {
    if (reply.has("tgnowrank") && mode == EndKind::NationArena)
      say(WHITE, Language::getstr("qv_ac_759", {{"num", reply.text("tgnowrank")}}));
    // Depends on the rank alone, whereas the lines in the log also depend on the kind of fight.
    if (reply.integer("nowrank") == 1)
      actions::sendSystemNotice(Language::getstr("notice_msg_jingji", {{"name", info().myName}}));
    if (reply.has("nowrank") && mode == EndKind::Arena)
      say(WHITE, Language::getstr("qv_ac_760", {{"num", reply.text("nowrank")}}));
    if (reply.has("score") && mode == EndKind::TeamArena)
      say(WHITE, Language::getstr("qv_ac_761") + whole("score"));
  }

  void honours() const {
    if (actions::gains("sw", reply, "addsw"))
      say(WHITE, Language::getstr("zdjj_huodeshengwang") + whole("addsw"));
    const auto supply = [this](const char* key, const char* textKey, double& stock) {
      // The stock grows by the amount read as a double. The toast repeats the text as it was sent,
      // and the log shows the integer.
      double amount = 0;
      if (!take(reply, key, amount)) return;
      stock += amount;
      core::alertWindowQV(Language::getstr(textKey) + reply.text(key), ToastColour::Gain);
      say(WHITE, Language::getstr(textKey) + whole(key));
    };
    supply("addgredit", "qv_ac_7", info().ty_gredit);
    supply("addgrain", "qv_ac_6", info().ty_grain);
    if (mode != EndKind::Stronghold || result != Result::Won) return;
    // These two are only shown: the reply to the attack has credited them already.
    say(WHITE, Language::getstr("qv_ac_7") + "100");
    say(WHITE, Language::getstr("qv_ac_755") + "：200000 ");
  }

  void level() const {
    const bool risen = actions::takeLevel(reply);
    if (risen) actions::reGetAbt();
    if (risen || reply.has("exp")) core::send(core::HEADCOUNT_CHANGED);
    if (risen) actions::celebrateLevel(reply);
  }
};

}  // namespace

// Credits the reply without checking whether that was done before, so each reply must come here
// only once; `FightModes::settle` sees to that with its `settled` flag. The outcome and the notice
// about the mine boss don't need the reply, so they come before the test for null.
void WarSpekTextItem::addWarEndText(Result result, const net::Reply& reply, EndKind mode,
                                    std::int32_t bossId, bool draw) {
  const Ending end{*this, reply, result, mode};
  end.outcome(draw);
  if (mode == EndKind::MineBossWon) end.mineBossBeaten(bossId);
  if (reply.json().is_null()) return;
  end.counters();
  end.stacks();
  end.gear();
  end.currentStage();
  end.clearedStage();
  end.tries();
  end.skills();
  end.ranks();
  take(reply, "daysign", info().daysign);
  take(reply, "kswarc", info().kswarc);
  take(reply, "zpnum", info().zpnum);
  end.honours();
  // Sent once the stacks and the gear are in the bag, so that listeners and the two checks below
  // see its final contents.
  core::send(actions::PACK_ITEM_CHANGE, {});
  core::send(core::HEADCOUNT_CHANGED);
  model::MyGameData::checkNewWear();
  model::MyGameData::checkPackMax();
  // Stays last, so that a rise in level is celebrated after the rest of the reply has reached the
  // record.
  end.level();
}

}  // namespace battle
