#pragma once

#include <memory>

#include "features/battle/attempt.h"
#include "features/battle/war_log.h"

namespace battle {

enum class FightKind {
  Idle,
  Boss,
  // Fights of several stages ("runs")
  TeamDungeon,
  JunTuanWar,  // a guild war, seen again
  mingmenWar,  // the challenge of a divine general, seen again
  // The page asks for their record
  kuangWarWithBoos,
  JiangshanWar,
  BaguazhenWar,
  UseFight,  // sparring
  // Their record comes with their event
  kuangWar,
  qiyuWar,
  judianWar,
  geRenWar,
  TonguoWar,
  ZuduiWar,
  KuafuiWar
};

// One fight, from its start to its rewards. The handlers of its requests hold a pointer to it, so
// that a late reply is never applied to another fight.
struct Fight {
  const FightKind kind;
  const core::Fields start{};  // what its event carried

  net::Reply severdata{};   // the fight's record; in a run, that of the latest stage
  bool getWarData = false;  // the record waits to be played, or is being played
  bool due = false;         // the record is needed, but the request hasn't been sent yet
  Result win = Result::None;
  EndKind typa = EndKind::Plain;
  bool deuce = false;
  bool settled = false;  // the rewards have been given or asked for

  // The boss as the player saw him when it began
  std::int32_t BoosTypa = 0, shenlv = 0;
  Attempt terms{};        // once the server has fought it, those that held then
  std::int32_t winc = 0;  // the tries that were counted by then

  std::int32_t stageNum = 1;
  bool stageWarEnd = !stageWar();  // no stage follows
  // True for a boss fight, until its first action is played.
  bool BossWar = kind == FightKind::Boss || kind == FightKind::mingmenWar;

  bool otherWar() const { return kind != FightKind::Idle; }
  bool stageWar() const { return kind >= FightKind::TeamDungeon && kind <= FightKind::mingmenWar; }
  bool broughtRecord() const { return kind >= FightKind::kuangWar; }
  // Whether groups fight, so that the player's card has no fixed place on the field.
  bool ofGroups() const {
    return kind == FightKind::JunTuanWar || kind == FightKind::mingmenWar ||
           kind == FightKind::KuafuiWar;
  }
};

enum class Phase {
  ReadyWar,   // the countdown, in which the record is asked for
  isWar,      // an action every second tick
  Interlude,  // between the stages of a run
  endWar      // the result shows, and the field is cleared
};

// What the parts of the battle page share.
struct WarState {
  Phase phase = Phase::ReadyWar;
  int ticks = 0;  // counted since the phase began
  void enter(Phase next, int tick = 0) {
    phase = next;
    ticks = tick;
  }

  std::shared_ptr<Fight> fight;  // the next or current fight; null between two idle fights
  std::shared_ptr<Fight> shown;  // the fight whose fighters are on the field
  bool isOtherWar() const { return fight && fight->otherWar(); }

  static constexpr std::int32_t NORMAL_BOSS = 2, ELITE_BOSS = 3;
  std::int32_t BoosTypa = NORMAL_BOSS;
  std::int32_t shenlv = 0;  // the chance of beating the boss, in percent

  // The statistics of the idle fight
  std::int32_t fightNum = 1, fightWinNum = 1;
  double onceTime = 0, onceCoin = 0, onceExp = 0, onceLilian = 0;
};

}  // namespace battle
