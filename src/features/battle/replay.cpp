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

const model::WarSkillDataQV* skillOf(const ActionLine& line) {
  if (line.skill == 0) return nullptr;
  if (const auto skill = model::WarSkillLibQV::getInstance().getById(line.skill))
    return skill.get();
  throw std::runtime_error("there is no tactic " + std::to_string(line.skill));
}

}  // namespace

void Replay::onActionTimerTry() {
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
  if (++TimeNum % 2 == 0 && state_.phase == Phase::isWar) fightStep();
  if (state_.phase == Phase::Interlude) interlude();
  if (state_.phase == Phase::endWar) endPhase();
  if (state_.phase == Phase::ReadyWar) state_.isOtherWar() ? challengeCountdown() : idleCountdown();
}

void Replay::fightStep() {
  if (warDataArr[actTimeNum].empty()) {
    ++actTimeNum;
  } else {
    const auto action = readAction(std::span(warDataArr).subspan(actTimeNum), actions::info().sid);
    play(action);
    actTimeNum += action.size();
  }
  if (actTimeNum < warDataArr.size()) return;

  Fight& fight = *state_.shown;
  fight.getWarData = false;
  if (!fight.stageWarEnd) {
    ++fight.stageNum;
    state_.enter(Phase::Interlude);
    return modes_.onGetnextWarClick();
  }
  if (!fight.otherWar()) TimeNum = 0;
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
  switch (++state_.ticks) {
    case 4:
      return lineUp_.stageClearOtherWarcher(oldDeuce);
    case 5:
      if (recordReady()) {
        placeFighters();
        return;
      }
      --state_.ticks;  // repeats this tick until the next stage's record has come
      return modes_.onGetnextWarClick();
    case 6:
      return begin();
  }
}

void Replay::endPhase() {
  field_.hideSearch();
  switch (++state_.ticks) {
    case 4:
      if (!state_.isOtherWar()) field_.showCurrentStage();
      lineUp_.hideCounters();
      if (const auto fight = state_.shown; fight && !fight->settled) {
        field_.showResult(fight->win == Result::Won);
        modes_.settle(fight);
      }
      return;
    case 5:
      state_.shown.reset();
      lineUp_.hideCounters();
      lineUp_.clearOtherWarcher(state_.fight && state_.fight->ofGroups());
      return state_.isOtherWar() ? field_.beginChallenge() : field_.removeBossMapBg();
    case 6:
      core::PublicData::getInstance().isWar = state_.isOtherWar();
      return state_.enter(Phase::ReadyWar);
  }
}

// Without a record at their fifth tick, both countdowns begin anew.
void Replay::idleCountdown() {
  const int tick = ++state_.ticks;
  if (tick < 5) field_.showSearch(6 - tick);
  if (tick == 3) modes_.onGetnextWarClick();
  if (tick == 5 && !recordReady()) return state_.enter(Phase::ReadyWar);
  if (tick == 5) {
    field_.hideSearch();
    placeFighters();
  }
  if (tick == 6) {
    field_.showStart();
    begin();
  }
}

void Replay::challengeCountdown() {
  const int tick = ++state_.ticks;
  if (tick <= 3) field_.showDigit(4 - tick);
  if (tick == 2) modes_.onGetnextWarClick();
  if (tick == 4) field_.liftCover();
  if (tick == 5 && !recordReady()) return state_.enter(Phase::ReadyWar);
  if (tick == 5 && placeFighters()) {
    field_.showStart();
    begin();
  }
}

bool Replay::placeFighters() {
  const std::shared_ptr<Fight> fight = state_.fight;
  const net::Reply record = fight->severdata;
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
  oldDeuce = state_.shown->deuce;
  state_.shown->BossWar = false;
  state_.enter(Phase::isWar);
}

}  // namespace battle
