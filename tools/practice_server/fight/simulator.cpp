/*
 * Plays out a fight and writes the log that the client replays. fight() lets the sides act by
 * turns; for each action act() gets a tactic from choose(), has strike() work out the blow on each
 * target, and writes a line. Life, mana and statuses are changed in the fighters themselves, so
 * the order of changes and log lines matters. worth() estimates an average action for fighters.cpp
 * and rests on the same tacticPercent() as choose().
 */
#include "practice_server/fight/simulator.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "practice_server/lists.h"

namespace practice {
namespace {

using enum Status;

constexpr int STATUS_LASTS = 5;  // blows, given or taken
constexpr double CRITICAL = 1.5;

// One tactic gives 35, four give 50, five or more 55.
double tacticPercent(const Fighter& fighter) {
  return fighter.tactics.empty() ? 0 : std::min(30.0 + 5 * fighter.tactics.size(), 55.0);
}

int part(double share, int whole) {
  return static_cast<int>(std::lround(share * whole));
}

std::string statusesOf(const Fighter& fighter) {
  std::string list;
  for (const auto& [status, left] : fighter.statuses) append(list, '_', static_cast<int>(status));
  return list;
}

void wearOff(Fighter& fighter) {
  for (auto& [status, left] : fighter.statuses) --left;
  std::erase_if(fighter.statuses, [](const auto& each) { return each.second == 0; });
}

// Falls back to the plain blow if he is sealed, if the roll fails, or if he lacks the mana for the
// tactic drawn. The plain blow costs nothing, so mana cannot drop below zero.
Tactic choose(const Fighter& fighter, Chance& chance) {
  if (fighter.statuses.contains(Sealed) || !chance.happens(tacticPercent(fighter))) return {};
  const Tactic& tactic = chance.oneOf(fighter.tactics);
  return tactic.cost <= fighter.fl ? tactic : Tactic{};
}

struct Blow {
  int damage = 0, poison = 0, fire = 0, water = 0;  // the damage holds the three others
  int reflected = 0, stolen = 0;
  double factor = 1;
};

Blow strike(Fighter& attacker, const Tactic& tactic, Fighter& target, Chance& chance) {
  Blow blow;
  // A dodged blow does no damage and leaves no status, but still counts in wearOff().
  if (chance.happens(target.dodges)) return blow;
  if (chance.happens(attacker.strikesCritically)) blow.factor = CRITICAL;
  double damage = attacker.blow * tactic.strength * blow.factor * chance.between(0.85, 1.15);
  if (attacker.statuses.contains(AttackUp)) damage *= 1.2;
  if (attacker.statuses.contains(Chilled)) damage *= 0.85;
  if (target.statuses.contains(DefenceUp)) damage *= 0.8;
  if (target.statuses.contains(DefenceBroken)) damage *= 1.2;
  // At least 1, because the client shows a line without damage as a miss.
  blow.damage = std::max(part(damage, 1), 1);

  // Set after the factors above, so a broken defence helps from the next blow on, while poison or
  // fire already counts below. A repeated status starts its count afresh.
  if (tactic.onTarget != None) target.statuses[tactic.onTarget] = STATUS_LASTS;
  // One element at most joins a blow. A blow of 200 against a burning target gains 30 of fire and
  // does 230.
  const int element = part(0.15, blow.damage);
  if (tactic.onTarget == Chilled)
    blow.water = element;
  else if (tactic.onTarget != Poisoned && target.statuses.contains(Burning))
    blow.fire = element;
  else if (target.statuses.contains(Poisoned))
    blow.poison = element;
  blow.damage += blow.poison + blow.fire + blow.water;
  target.hp = std::max(target.hp - blow.damage, 0);

  // Reflected damage leaves the attacker one point of life at least.
  if (target.hp > 0 && chance.happens(target.reflects))
    blow.reflected = std::min({part(0.2, blow.damage), attacker.maxHp / 20, attacker.hp - 1});
  else if (chance.happens(attacker.steals))
    blow.stolen =
        std::min({part(0.3, blow.damage), attacker.maxHp / 20, attacker.maxHp - attacker.hp});
  // At most one of the two is above zero. Stealing stops at full life: a blow of 230 by an
  // attacker with 990 of 1000 would steal 69, is capped at 50 and yields 10.
  attacker.hp += blow.stolen - blow.reflected;
  return blow;
}

// Adds a line for each target to the log.
void act(Fighter& attacker, Side& enemies, Chance& chance, std::string& log) {
  const Tactic tactic = choose(attacker, chance);
  attacker.fl -= tactic.cost;
  // One more than usual, because wearOff() at the end of this same action takes one away.
  if (tactic.onSelf != None) attacker.statuses[tactic.onSelf] = STATUS_LASTS + 1;
  const std::size_t count = std::min(tactic.targets, enemies.size());
  // Targets are neighbours: for two targets among three enemies, the first is number 0 or 1.
  const std::size_t first = chance.below(enemies.size() - count + 1);
  for (std::size_t n = 0; n < count; ++n) {
    Fighter& target = enemies[first + n];
    const Blow blow = strike(attacker, tactic, target, chance);
    wearOff(target);
    int hp = 0, fl = 0;
    if (n + 1 == count) {  // the client reads the attacker from the last line
      if (attacker.statuses.contains(Regenerating))
        hp = std::min(part(0.03, attacker.maxHp), attacker.maxHp - attacker.hp);
      fl = std::min(attacker.flRegained, attacker.maxFl - attacker.fl);
      wearOff(attacker);
    }
    attacker.hp += hp;
    append(log, '|',
           joined(attacker.id, attacker.hp, attacker.fl, tactic.id, blow.damage, blow.reflected,
                  target.id, target.hp, target.fl, count, statusesOf(attacker), statusesOf(target),
                  blow.factor, blow.stolen, hp, fl, hp, 0, blow.poison, blow.fire, blow.water));
    // Added after the line is written, so the line holds the mana before this gain, whereas its
    // life already includes the gain.
    attacker.fl += fl;
  }
  // Left until the blows are done, since removing a fallen enemy earlier would shift the places
  // that the loop counts by.
  std::erase_if(enemies, [](const Fighter& each) { return each.hp == 0; });
}

}  // namespace

// A plain blow is worth 1, and tactics add their surplus by the chance of being used. A single
// tactic of strength 1.1 with a lasting status and one target gives 1 + 0.35 * 0.45, about 1.16.
// Dodges, critical blows and mana are left out.
double Fighter::worth(std::size_t enemies) const {
  double sum = 0;
  for (const Tactic& tactic : tactics) {
    const bool lasts = tactic.onTarget != None || tactic.onSelf != None;
    // Enemies fall during the fight, so a tactic reaches fewer than its full number on average.
    const double targets = (1.0 + std::min(tactic.targets, enemies)) / 2;
    sum += (tactic.strength + (lasts ? 0.35 : 0)) * targets - 1;
  }
  return tactics.empty() ? 1 : 1 + tacticPercent(*this) / 100 * sum / tactics.size();
}

Fight fight(Side& own, Side& others, Chance& chance) {
  platform::Json rows = platform::Json::array();
  for (Side* side : {&own, &others})
    for (Fighter& each : *side) {
      // Statuses end with a fight, but life and mana stay as the last one left them.
      each.statuses.clear();
      rows.push_back(joined(each.id, each.name, each.face, each.level, each.own, each.hp, each.fl,
                            each.maxHp, each.maxFl));
    }

  Fight result;
  std::string log;
  Side *acting = &own, *waiting = &others;
  for (; result.actions < MOST_ACTIONS && !acting->empty(); ++result.actions) {
    // Each side acts in every second action, so halving the count moves it on by one fighter a
    // turn: actions 0, 2, 4 are own fighters 0, 1, 2. The remainder is taken of those still alive.
    act((*acting)[result.actions / 2 % acting->size()], *waiting, chance, log);
    std::swap(acting, waiting);
  }
  result.won = others.empty();
  result.draw = !result.won && !own.empty();
  // A draw is also told as "fail", with "deuce" to mark it.
  result.record = {{"warresult", result.won ? "win" : "fail"},
                   {"deuce", result.draw ? 1 : 0},
                   {"warchar", rows},
                   {"warLog", log}};
  return result;
}

}  // namespace practice
