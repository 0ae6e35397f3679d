/*
 * Takes a fight from its start to its rewards, except for playing it. A start event puts a new
 * `Fight` into the shared state and jumps to the end phase; `onGetnextWarClick` then gets the
 * record, from the start data or from the server, and `apply` stores it in the fight. `settle`
 * later writes the end text, after asking for the rewards if the record calls for that. Requests
 * hold their fight by shared pointer, so a late reply can be compared with the current fight and
 * set aside if another has taken its place. `warres`, `isnew` and `refreshWarOn` outlive the
 * single fight and shape the next campaign request.
 */
#include "features/battle/fight_modes.h"

#include <algorithm>

#include "actions/steps.h"
#include "core/home_events.h"
#include "core/language.h"
#include "core/public_data.h"
#include "core/war_events.h"
#include "features/battle/commands.h"
#include "model/canned_records.h"
#include "model/guide_flags.h"
#include "net/form.h"

namespace battle {
namespace {

using actions::Command;
using actions::info;
using core::PublicData;
using net::Reply;

// The codes in the reply to a request for a fight. AS_BEFORE shows the record kept in `selfData`
// again, and CANNED takes one from the client's own table. For a mine boss, anything but RECORD
// aborts the fight.
enum Code { RECORD = 0, REFUSED = 2, AS_BEFORE = 77, CANNED = 99 };

struct Mode {
  core::WarStart event;
  FightKind kind;
  const char* title = nullptr;  // the key of its title
  EndKind typa = EndKind::Plain;
};
// Idle and Boss fights have no entry, so `modeOf` returns null for them and callers must test it.
// The mine boss starts as Plain and becomes MineBossWon only in `take`, once the record shows a
// victory.
constexpr Mode MODES[] = {
    {core::STAR_ZUDUI_FB_WAR, FightKind::TeamDungeon},
    {core::STAR_JUNTUAN_WAR, FightKind::JunTuanWar},
    {core::STAR_MINGMEN_FB_WAR, FightKind::mingmenWar},
    {core::STAR_WAR_WITH_KUANG_BOSS, FightKind::kuangWarWithBoos},
    {core::STAR_WAR_WITH_JIANGSHAN, FightKind::JiangshanWar, "qv_ac_572"},
    {core::STAR_WAR_WITH_BAGUAZHEN, FightKind::BaguazhenWar, "qv_ac_573"},
    {core::STAR_WAR_WITH_USER, FightKind::UseFight, "qv_ac_574"},
    {core::STAR_WAR_WITH_KUANG, FightKind::kuangWar},
    {core::STAR_WAR_WITH_QIYU, FightKind::qiyuWar},
    {core::STAR_WAR_WITH_JUDIAN, FightKind::judianWar, "qv_ac_567", EndKind::Stronghold},
    {core::STAR_WAR_WITH_GERREN, FightKind::geRenWar, "qv_ac_568", EndKind::Arena},
    {core::STAR_WAR_WITH_TONGGUO, FightKind::TonguoWar, "qv_ac_569", EndKind::NationArena},
    {core::STAR_WAR_WITH_ZUDUI, FightKind::ZuduiWar, "qv_ac_570", EndKind::TeamArena},
    {core::STAR_WAR_WITH_KUAFU, FightKind::KuafuiWar, "qv_ac_571", EndKind::Tournament}};

const Mode* modeOf(FightKind kind) {
  const Mode* mode = std::ranges::find(MODES, kind, &Mode::kind);
  return mode == std::end(MODES) ? nullptr : mode;
}

// No title means that the name now shown stays as it is.
std::optional<std::string> titleOf(const Fight& fight) {
  if (fight.kind == FightKind::TeamDungeon) return fight.start.text("curName");
  if (fight.kind == FightKind::JunTuanWar) return "军团战斗";
  const Mode* mode = modeOf(fight.kind);
  if (mode && mode->title) return core::Language::getstr(mode->title);
  return std::nullopt;
}

// The boss of stage 3 is the first that can beat the player. The client decides that fight from the
// shown win rate, and tells the server the result.
constexpr std::int32_t FIRST_HURDLE = 3;
// At a shown rate of 55 the player still loses, at 56 he wins. `requestFor` and `cannedRecord`
// must both ask here, or the record on show could contradict the result told to the server.
bool fallsAtTheHurdle(const Fight& fight) {
  return info().curfbid == FIRST_HURDLE && fight.shenlv <= 55;
}

struct HomeDot {
  const char* key;
  std::int32_t PublicData::*flag;
  core::ViewEvent<> changed;
};
constexpr HomeDot HOME_DOTS[] = {{"isgwarr", &PublicData::isgwarr, core::CHANGE_ISGWARR},
                                 {"isjyscr", &PublicData::isjyscr, core::CHANGE_ISJYSCR},
                                 {"istymjr", &PublicData::istymjr, core::CHANGE_ISTYMJR},
                                 {"issjtzr", &PublicData::issjtzr, core::CHANGE_ISSJTZR},
                                 {"isziZhai", &PublicData::isziZhai, core::CHANGE_ISZIZHAI}};

// Tests and marks in one step, so the caller must show the hint when this returns true.
bool firstTime(const std::string& guide) {
  if (!model::JuqingLib::canJuqing(guide)) return false;
  model::JuqingLib::saveClientData(guide);
  return true;
}

}  // namespace

FightModes::FightModes(ui::Window& page, WarState& state, WarField& field, WarSpekTextItem& log)
    : Block(page), state_(state), field_(field), log_(log) {
  // The listeners keep a reference to the table's entry, which is fine because MODES lives as long
  // as the program. `started` is sent after `StarOtherWar`, so its listeners find the new fight in
  // the state.
  for (const Mode& mode : MODES)
    page.addListener(mode.event, [this, &mode](const core::Fields& data) {
      StarOtherWar(mode.kind, data);
      started(mode.kind);
    });
  // The names of the two events are nearly the same, but the flags differ in force: while the page
  // is hidden, `requestFor` ignores `isnew` and still obeys `refreshWarOn`.
  page.addListener(model::GET_NEW_WAR_EFFCT_DATA, [this] { isnew = 2; });
  page.addListener(core::GET_NEW_WAR_EFFCT_DATA_AC, [this] { refreshWarOn = 2; });
}

// Jumps into the end phase: before its result if a fight was being played, after it if only a
// countdown was running.
void FightModes::StarOtherWar(FightKind kind, const core::Fields& data) {
  // Must be read before `enter` changes the phase.
  const bool counting = state_.phase == Phase::ReadyWar;
  if (counting) state_.shown.reset();
  const Held replaced = std::exchange(state_.fight, std::make_shared<Fight>(kind, data));
  state_.fight->BoosTypa = state_.BoosTypa;
  state_.fight->shenlv = state_.shenlv;
  state_.fight->terms = Attempt::now();
  state_.enter(Phase::endWar, counting ? 4 : 3);
  if (const Mode* mode = modeOf(kind)) state_.fight->typa = mode->typa;
  if (kind == FightKind::JunTuanWar || kind == FightKind::mingmenWar)
    field_.stageName(data.text("curName"));
  // Comes last, when the new fight is already in place. A fight that is still on show is left
  // alone; one that was only waiting behind the countdown is given up, as `shown` was cleared
  // above.
  if (replaced && replaced != state_.shown) giveUp(replaced);
}

// Settles a fight that won't be shown, because the server has already fought and paid it. An idle
// fight needs nothing: its winnings come with the next one's rewards.
void FightModes::giveUp(const Held& fight) {
  // `settle` does nothing while there is no result, so a record that came with the start data has
  // to be taken first. A fight whose request is still under way has no result either; `setAside`
  // deals with it when the reply comes.
  if (fight->broughtRecord() && fight->win == Result::None)
    take(*fight, Reply(fight->start.json()));
  if (fight->otherWar()) settle(fight);
}

void FightModes::onGetnextWarClick() {
  if (!state_.fight) state_.fight = std::make_shared<Fight>(FightKind::Idle);
  const Held fight = state_.fight;
  if (fight->getWarData) return;
  // Stays true if the method leaves early below, because another request is running or fights are
  // stopped. `setAside` looks at it to ask again once the old reply is in.
  fight->due = true;
  if (fight->broughtRecord()) {
    apply(*fight, Reply(fight->start.json()));
  } else {
    if (getWarDataIng || PublicData::getInstance().stop_war) return;
    getWarDataIng = requestFor(*fight)
                        .always(owner_.whileLiving([this, fight](const Reply& reply) {
                          onGetNextWarDataFn(fight, reply);
                        }))
                        .send();
    if (!getWarDataIng) return;  // the countdown asks again
    // Counted only after the request has left, so that repeated attempts by the countdown don't
    // count one fight several times.
    if (!fight->otherWar()) {
      fight->typa = EndKind::Idle;
      ++state_.fightNum;
    }
  }
  fight->due = false;
  if (const auto title = titleOf(*fight)) field_.stageName(*title);
}

Command FightModes::requestFor(const Fight& fight) const {
  const core::Fields& keys = fight.start;
  const auto campaign = [](std::int32_t kind, std::int32_t anew, std::int32_t result) {
    return Command("s_war_fuben").with("t", kind).with("isnew", anew).with("warres", result);
  };
  switch (fight.kind) {
    case FightKind::TeamDungeon:
      return Command("s_fuben_team")
          .with("fbid", keys.integer("fbid"))
          .with("nandu", keys.integer("nandu"))
          .with("stage", fight.stageNum);
    case FightKind::JunTuanWar:
      return Command("s_gang_warlx").with("numb", keys.text("fbid")).with("stage", fight.stageNum);
    case FightKind::mingmenWar:
      return Command("s_sjtz_cklx").with("vtime", keys.text("fbid")).with("stage", fight.stageNum);
    case FightKind::kuangWarWithBoos:
      return Command("kuang_boss_start")
          .with("k_index", keys.integer("k_index"))
          .with("k_num", keys.integer("k_num"))
          .with("bossid", keys.integer("bossid"));
    case FightKind::JiangshanWar:
      return Command("z_jsrh_war").with("t", keys.integer("s_type"));
    case FightKind::BaguazhenWar:
      return Command("z_bgz_war").with("t", 1);
    case FightKind::UseFight:
      return Command("s_user_qiecuo").with("qcid", keys.text("sid"));
    case FightKind::Boss: {
      // Only this fight is decided here. At stage 3 a rate of 55 sends 2 and a rate of 60 sends 1;
      // at other stages the result of the last record goes out.
      const bool decided =
          info().curfbid == FIRST_HURDLE && fight.BoosTypa == WarState::NORMAL_BOSS;
      const std::int32_t result = !decided ? warres : fallsAtTheHurdle(fight) ? 2 : 1;
      // The terms are copied into the condition, since it is asked when the command leaves and
      // must not depend on this reference to the fight.
      return campaign(fight.BoosTypa, isnew, result).onlyIf([terms = fight.terms] {
        return terms.holds();
      });
    }
    default:  // while the page is hidden, a repeat of the last idle fight will do
      return campaign(1, refreshWarOn == 2 ? 2 : owner_.visible() ? isnew : 1, warres);
  }
}

void FightModes::onGetNextWarDataFn(const Held& fight, const Reply& reply) {
  // Cleared before anything else, because `setAside` may send the next request from within this
  // call.
  getWarDataIng = false;
  fight->terms = Attempt::now();
  fight->winc = info().winc;
  actions::taskUpdate(reply);
  const bool mineBoss = fight->kind == FightKind::kuangWarWithBoos;
  // Booked before the test for a replaced fight: the price is due for the contest even if its
  // fight won't be shown.
  if (mineBoss && reply.ret() == RECORD &&
      actions::spends("money", reply, "needmoney", actions::If::NotZero))
    ++info().QDBoosNum;  // the next contest costs twice as much
  // Must precede the handling of refusals and errors, which would otherwise abort the newer fight
  // for the failure of an older one.
  if (fight != state_.fight) return setAside(fight, reply);
  if (reply.unsent) return refused(reply);
  if (mineBoss && reply.ret() != RECORD) return ResGetWarData();

  switch (reply.ret()) {
    case RECORD:
      if (reply.has("warTime")) {
        selfData = reply;
        isnew = refreshWarOn = 1;
      }
      return apply(*fight, reply);
    case AS_BEFORE:
      if (!selfData.empty()) return apply(*fight, selfData);
      // There is nothing to repeat, so both flags make a further campaign request ask for a new
      // fight.
      isnew = refreshWarOn = 2;
      return;
    case CANNED:
      if (const Reply record = cannedRecord(*fight); !record.empty()) apply(*fight, record);
      return;
    case REFUSED:
      return refused(reply);
    default:
      fail("RET_ERROR#DataInfoRET:" + (reply.has("ret") ? reply.text("ret") : "none") +
           "#ErrorInfo:");
  }
}

// Handles the reply for a fight that a newer one has replaced: it isn't shown, but its rewards are
// given. If a fight of several stages was cut short, only its last stage brings any.
void FightModes::setAside(const Held& fight, const Reply& reply) {
  // Without a result, no stage of this fight has been taken yet, so this record counts. Once an
  // earlier stage has been taken, a middle stage is dropped and only the one with `islast` 1 is
  // paid.
  if (reply.ret() == RECORD && (fight->win == Result::None || reply.integer("islast") == 1)) {
    // A separate fight takes the record, so the replaced one keeps its own result and `settled`
    // flag.
    const Held unseen = std::make_shared<Fight>(fight->kind, fight->start);
    take(*unseen, reply);
    giveUp(unseen);
  }
  // The newer fight may have asked for its record while this request was blocking it.
  if (state_.fight && state_.fight->due) onGetnextWarClick();
}

// The server has refused the fight. A running countdown continues, but now leads to the idle fight.
void FightModes::refused(const Reply& reply) {
  actions::toast("qv_ac_575")(reply);
  if (state_.phase != Phase::ReadyWar) return ResGetWarData();
  // With no fight left in the state, the next `onGetnextWarClick` creates an idle one.
  state_.fight.reset();
  PublicData::getInstance().isWar = false;
  field_.dropCover();
  field_.removeBossMapBg();
  field_.showCurrentStage();
}

Reply FightModes::cannedRecord(const Fight& fight) const {
  const std::string stage = std::to_string(info().curfbid);
  // At stage 3 the key is "3" for an ordinary fight, "boss3" for a boss that is beaten and
  // "boss3loss" when the rate is 55 or less. A missing or unreadable entry gives an empty reply,
  // which the caller tests for.
  const auto* canned = model::QVWarRizhiLibs::getInstance().getData(
      !fight.BossWar ? stage : "boss" + stage + (fallsAtTheHurdle(fight) ? "loss" : ""));
  const auto record = canned ? net::parseReply(canned->desc) : std::nullopt;
  return record ? Reply(*record) : Reply();
}

void FightModes::take(Fight& fight, const Reply& record) {
  fight.severdata = record;
  // Any text but "win" is a defeat, even a missing one. After this the result is never None, which
  // `giveUp` and `settle` take as the sign that a record has arrived.
  fight.win = record.text("warresult") == "win" ? Result::Won : Result::Lost;
  fight.deuce = record.integer("deuce") == 1;
  if (record.integer("islast") == 1) fight.stageWarEnd = true;
  if (fight.kind == FightKind::kuangWarWithBoos && fight.win == Result::Won)
    fight.typa = EndKind::MineBossWon;
}

void FightModes::apply(Fight& fight, const Reply& record) {
  take(fight, record);
  fight.getWarData = true;
  // Set by other kinds of fight too, so the next campaign request reports whichever record was
  // applied last. The count of victories below leaves those kinds out.
  warres = fight.win == Result::Won ? 1 : 2;
  if (!fight.otherWar() && fight.win == Result::Won) ++state_.fightWinNum;
  // Qualified because the member `take` hides the function of that name, which copies a field only
  // if it was sent.
  actions::take(record, "fbteamwinc", info().fbteamwinc);
  if (record.has("fbname")) field_.stageName(record.text("fbname"));
  actions::take(record, "warTime", state_.onceTime);
  core::send(core::HEADCOUNT_CHANGED);
}

void FightModes::ResGetWarData() {
  // With the state emptied, a reply still on its way no longer matches the current fight and goes
  // to `setAside`.
  const Held aborted = std::exchange(state_.fight, nullptr);
  isnew = 2;
  state_.shown.reset();
  state_.enter(Phase::endWar, 4);
  field_.dropCover();
  field_.showCurrentStage();
  // A record that came with the start data is already paid by the server, so its rewards are still
  // given, though the fight is aborted.
  if (aborted && aborted->broughtRecord()) giveUp(aborted);
}

void FightModes::fail(const std::string& what, const std::string& cause) {
  // Precedes the test below, so that later faults abort their fight as well, even though they
  // aren't reported. The cause is cut to 500 bytes.
  ResGetWarData();
  if (std::exchange(hasSendError, true)) return;
  const std::string report = what + core::getDayFromDate(core::snsdata::getInstance().ServerTime) +
                             "|" + info().sid + "|" + cause.substr(0, 500);
  Command("errormsg").with("errorinfo", actions::Value::encoded(net::uriComponent(report))).send();
}

void FightModes::settle(const Held& fight) {
  // The order matters: without a result the first test ends the method before `settled` is set, so
  // the fight can still be settled once its record arrives.
  if (fight->win == Result::None || std::exchange(fight->settled, true)) return;
  fight->severdata.has("usef") ? NeedGetDataFn(fight) : writeEndText(*fight, fight->severdata);
}

void FightModes::NeedGetDataFn(const Held& fight) {
  const bool asked = Command("s_fuben_reward")
                         .always(owner_.whileLiving(
                             [this, fight](const Reply& reply) { onNeedGetDataFn(*fight, reply); }))
                         .send();
  // If the command can't leave, the record itself serves as the rewards, so the fight still gets
  // its end text. A reply with an error code is treated the same way.
  if (!asked) writeEndText(*fight, fight->severdata);
}

void FightModes::onNeedGetDataFn(const Fight& fight, const Reply& reply) {
  if (reply.ret() != 0) return writeEndText(fight, fight.severdata);
  if (std::exchange(info().hasZPNum, reply.integer("iszp")) != reply.integer("iszp"))
    core::send(core::ZP_HAS_NO);
  if (actions::take(reply, "zpnum", info().zpnum)) core::send(core::UPDATE_FB_ZHUANPAN_NUM);
  if (reply.integer("jlfbid") == 6) {
    if (firstTime("hint_qv_kuaisu_99")) core::send(core::SHOW_HINT_ZHANDOU_BTN_LV6);
    if (firstTime("hint_qv_kuaisu_2")) quickBattleOpened();
  }
  writeEndText(fight, reply);
  if (reply.has("istj")) {
    actions::take(reply, "exp", state_.onceExp);
    actions::take(reply, "coin", state_.onceCoin);
    actions::take(reply, "zhenqi", state_.onceLilian);
  }
  // A key that wasn't sent leaves its dot alone. With the flag at 0, a 1 sets it and sends the
  // event; another 1 changes nothing and sends none.
  for (const auto& [key, flag, changed] : HOME_DOTS) {
    std::int32_t& dot = PublicData::getInstance().*flag;
    if (reply.has(key) && std::exchange(dot, reply.integer(key)) != reply.integer(key))
      core::send(changed);
  }
}

void FightModes::writeEndText(const Fight& fight, const Reply& rewards) {
  // `bossid` matters only for MineBossWon; the end text ignores it for the other kinds.
  log_.addWarEndText(fight.win, rewards, fight.typa, fight.start.integer("bossid"), fight.deuce);
}

}  // namespace battle
