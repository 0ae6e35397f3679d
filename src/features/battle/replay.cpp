/*
 * Plays battle records on a timer, going from a countdown through the blows and any interludes to
 * the result and back to a countdown. `placeFighters` takes the fight in `state_.fight`, puts its
 * fighters on the field and makes it `state_.shown`; `begin` then starts the blows, which
 * `fightStep` takes from `warDataArr` at `actTimeNum`. The phase and its tick count in `state_`
 * decide what a tick does. Exceptions from a tick end up in `onActionTimerTry`, which reports them
 * with the record.
 */
#include "features/battle/replay.h"

#include "actions/steps.h"
#include "core/language.h"
#include "core/public_data.h"

namespace battle {
namespace {

constexpr const char* A_RECORD = "[record]";  // stands for the record in a fault report

std::string joinedRows(const core::Fields& record) {
  return core::join(fighterRows(record), ",");
}

// Null stands for a plain attack, so an unknown id throws rather than passing for one.
const model::WarSkillDataQV* skillOf(const ActionLine& line) {
  if (line.skill == 0) return nullptr;
  if (const auto skill = model::WarSkillLibQV::getInstance().getById(line.skill))
    return skill.get();
  throw std::runtime_error("there is no tactic " + std::to_string(line.skill));
}

}  // namespace

void Replay::onActionTimerTry() {
  // Taken before the tick, which may reset both pointers; the copy keeps the fight alive for the
  // report.
  const std::shared_ptr<Fight> playing = state_.shown ? state_.shown : state_.fight;
  try {
    onActionTimer();
  } catch (const std::exception& fault) {
    const core::Fields record = playing ? playing->severdata : core::Fields();
    modes_.fail(record.has("warLog")
                    ? "WARLOG_ERROR#DataInfo:" + record.text("warLog") + "#" + joinedRows(record) +
                          "#ErrorInf:"
                    : std::string("NOHASWARLOG_ERROR#DataInfo:") + A_RECORD + "#ErrorInfo:",
                fault.what());
  }
}

// A phase that ends lets the next one begin in the same tick.
void Replay::onActionTimer() {
  // The increment stands first so that it happens in every phase; blows are played on even counts.
  if (++TimeNum % 2 == 0 && state_.phase == Phase::isWar) fightStep();
  if (state_.phase == Phase::Interlude) interlude();
  if (state_.phase == Phase::endWar) endPhase();
  if (state_.phase == Phase::ReadyWar) state_.isOtherWar() ? challengeCountdown() : idleCountdown();
}

void Replay::fightStep() {
  // An empty entry uses up a turn without a blow.
  if (warDataArr[actTimeNum].empty()) {
    ++actTimeNum;
  } else {
    const auto action = readAction(std::span(warDataArr).subspan(actTimeNum), actions::info().sid);
    play(action);
    // The lines of an action are played together: one with 3 targets at entry 4 is followed by
    // entry 7.
    actTimeNum += action.size();
  }
  if (actTimeNum < warDataArr.size()) return;

  Fight& fight = *state_.shown;
  fight.getWarData = false;
  // The next stage's record is asked for at once, which gives it the ticks of the interlude to
  // arrive.
  if (!fight.stageWarEnd) {
    ++fight.stageNum;
    state_.enter(Phase::Interlude);
    return modes_.onGetnextWarClick();
  }
  if (!fight.otherWar()) TimeNum = 0;
  // `state_.shown` stays, since `endPhase` still needs it to show and settle the result.
  state_.fight.reset();
  state_.enter(Phase::endWar);
}

// An action has one line for each target. The attacker's outcome is that of the last line, except
// reflected damage and stolen life, which are summed. With several targets the HP are shown as
// recorded, without `shownHp`.
void Replay::play(const std::vector<ActionLine>& action) {
  const bool single = action.size() == 1;
  const bool ownSide = lineUp_.card(action.front().attacker).manData.onOwnSide();
  LineUp::Card::Targets targets;
  // Summed as doubles, since several 32-bit values together may overflow an integer.
  double reflected = 0, stolen = 0;
  for (const ActionLine& line : action) {
    const auto* skill = skillOf(line);
    LineUp::Card& target = lineUp_.card(line.target);
    log_.addWarText(lineUp_.card(line.attacker).manData.name,
                    skill ? skill->name : core::Language::getstr("qv_ac_577"), target.manData.name,
                    std::to_string(line.hit.damage), !ownSide);
    targets.emplace_back(target);
    reflected += line.strike.reflected;
    stolen += line.strike.lifeSteal;
  }

  LineUp::Card& attacker = lineUp_.card(action.back().attacker);
  Strike strike = action.back().strike;
  strike.reflected = core::toInteger(reflected);
  strike.lifeSteal = core::toInteger(stolen);
  if (single) strike.hpAfter = lineUp_.shownHp(attacker.manData, strike.hpAfter);
  if (strike.reflected > 0)
    log_.addWarFantanText(attacker.manData.name, std::to_string(strike.reflected), ownSide);
  field_.ground().put(attacker);
  // The order differs with the number of targets. If the attacker is also a target, both calls go
  // to the same card: with one target the Hit is given last, with several the Strike.
  if (single) attacker.SetAtkData(strike);
  for (std::size_t at = 0; at < action.size(); ++at) {
    Hit hit = action[at].hit;
    if (single) hit.hpAfter = lineUp_.shownHp(targets[at]->manData, hit.hpAfter);
    targets[at]->setBeAtkData(hit);
  }
  if (!single) attacker.SetAtkData(strike);
  attacker.Atk(skillOf(action.back()), std::move(targets));
}

void Replay::interlude() {
  constexpr int DEAD_LEAVE = 4, NEXT_ENTER = 5, FIGHT_GOES_ON = 6;
  // Ticks without a case are a pause, in which the cards can finish their animations.
  switch (++state_.ticks) {
    case DEAD_LEAVE:
      return lineUp_.stageClearOtherWarcher(oldDeuce);
    case NEXT_ENTER:
      if (recordReady()) {
        placeFighters();
        return;
      }
      --state_.ticks;  // repeats this tick until the next stage's record has come
      return modes_.onGetnextWarClick();
    case FIGHT_GOES_ON:
      return begin();
  }
}

void Replay::endPhase() {
  constexpr int RESULT_SHOWS = 4, FIELD_CLEARS = 5, COUNTDOWN_BEGINS = 6;
  field_.hideSearch();
  switch (++state_.ticks) {
    case RESULT_SHOWS:
      if (!state_.isOtherWar()) field_.showCurrentStage();
      lineUp_.hideCounters();
      // `settled` keeps a fight from being settled here a second time.
      if (const auto fight = state_.shown; fight && !fight->settled) {
        field_.showResult(fight->win == Result::Won);
        modes_.settle(fight);
      }
      return;
    case FIELD_CLEARS:
      state_.shown.reset();
      lineUp_.hideCounters();
      // `fightStep` has let go of the finished fight, so `state_.fight` is the one that follows,
      // if it is already there. Before a group fight the player's card goes too, because he then
      // takes a slot in the order of the rows.
      lineUp_.clearOtherWarcher(state_.fight && state_.fight->ofGroups());
      return state_.isOtherWar() ? field_.beginChallenge() : field_.removeBossMapBg();
    case COUNTDOWN_BEGINS:
      core::PublicData::getInstance().isWar = state_.isOtherWar();
      return state_.enter(Phase::ReadyWar);
  }
}

// Both countdowns begin anew if there is no record when the fighters should enter.
void Replay::idleCountdown() {
  constexpr int RECORD_IS_ASKED = 3, FIGHTERS_ENTER = 5, FIGHT_STARTS = 6;
  const int tick = ++state_.ticks;
  // Ticks 1 to 4 show 5, 4, 3 and 2.
  if (tick < FIGHTERS_ENTER) field_.showSearch(FIGHT_STARTS - tick);
  if (tick == RECORD_IS_ASKED) modes_.onGetnextWarClick();
  if (tick == FIGHTERS_ENTER && !recordReady()) return state_.enter(Phase::ReadyWar);
  if (tick == FIGHTERS_ENTER) {
    field_.hideSearch();
    placeFighters();
  }
  if (tick == FIGHT_STARTS) {
    field_.showStart();
    begin();
  }
}

void Replay::challengeCountdown() {
  constexpr int RECORD_IS_ASKED = 2, COVER_LIFTS = 4, FIGHTERS_ENTER = 5;
  const int tick = ++state_.ticks;
  // Ticks 1 to 3 show 3, 2 and 1, and the cover lifts on tick 4.
  if (tick < COVER_LIFTS) field_.showDigit(COVER_LIFTS - tick);
  if (tick == RECORD_IS_ASKED) modes_.onGetnextWarClick();
  if (tick == COVER_LIFTS) field_.liftCover();
  if (tick == FIGHTERS_ENTER && !recordReady()) return state_.enter(Phase::ReadyWar);
  // Here the fight starts in the same tick as the fighters enter, and only if they could be
  // placed.
  if (tick == FIGHTERS_ENTER && placeFighters()) {
    field_.showStart();
    begin();
  }
}

// The callers ask `recordReady` first, since `state_.fight` is used without a check. On failure it
// reports the fault and returns false, leaving `state_.shown` and the log being played as they
// were; cards may already have changed.
bool Replay::placeFighters() {
  const std::shared_ptr<Fight> fight = state_.fight;
  const net::Reply record = fight->severdata;
  // In an interlude survivors keep their cards, and no new starting line with the enemies' names
  // is logged.
  const bool nextStage = state_.phase == Phase::Interlude;
  for (const auto& [key, name] : {std::pair("warLog", "WARLOG"), std::pair("warchar", "WARCHAR")})
    if (!record.has(key)) {
      modes_.fail(std::string("NOHAS") + name + "_ERROR#DataInfo:" + (nextStage ? A_RECORD : "") +
                  "#ErrorInfo:");
      return false;
    }

  std::string enemies;
  try {
    if (nextStage)
      lineUp_.stageNewWarCharItem(*fight);
    else
      enemies = lineUp_.newWarCharItem(*fight);
  } catch (const std::exception& fault) {
    modes_.fail("WARCHAR_ERROR#DataInfo:" + joinedRows(record) + "#ErrorInf:", fault.what());
    return false;
  }
  state_.shown = fight;
  warDataArr = core::splitToKeep(record.text("warLog"), '|');
  actTimeNum = 0;
  if (fight->kind == FightKind::KuafuiWar)
    log_.addKuafuiWarStarText("S" + record.text("otherServer") + ":" + record.text("otherName"));
  else if (!nextStage)
    log_.addWarStarText(enemies);
  return true;
}

void Replay::begin() {
  // Kept for the interlude, which removes the cards after the next record has been asked for.
  oldDeuce = state_.shown->deuce;
  // Cleared only after the fighters are placed, because `newWarCharItem` reads it to choose their
  // size.
  state_.shown->BossWar = false;
  state_.enter(Phase::isWar);
}

}  // namespace battle
