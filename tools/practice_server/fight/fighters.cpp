#include "practice_server/fight/fighters.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/convert.h"
#include "practice_server/fight/campaign.h"
#include "practice_server/rules/attributes.h"

namespace practice {
namespace {

using enum Status;

// Against an enemy of his own power: the actions that a player needs, and those that he survives.
constexpr double TO_FELL_TROOPS = 4, TO_FELL_A_BOSS = 8.2, TO_FALL = 7.2;

// A tactic's effect is read from its description: the first of these words that it holds decides.
constexpr std::pair<const char*, Status> AFFLICTIONS[] = {
    {"毒", Poisoned},      {"火", Burning},         {"水", Chilled},    {"雨", Chilled},
    {"速度降低", Chilled}, {"防御", DefenceBroken}, {"几率令", Sealed}, {"困住", Sealed}};
constexpr std::pair<const char*, Status> BLESSINGS[] = {
    {"减少", DefenceUp}, {"防御", DefenceUp}, {"闪避", DefenceUp}, {"承受", DefenceUp}};
constexpr std::pair<const char*, std::size_t> REACHES[] = {{"全体", 3}, {"三名", 3}, {"两名", 2}};

// For the twelve kinds of troops, in the order of their heads. Bosses know some of these, too.
constexpr int FIRST_HEAD = 10001;
constexpr int MONSTERS_TACTICS[] = {103400, 107100, 106200, 103300, 107300, 104500,
                                    107500, 110900, 130600, 106200, 103200, 103600};
constexpr int BOSSES_TACTICS[] = {103100, 110100, 101600, 111200, 130100, 102400, 105600};

template <class Meaning, std::size_t COUNT>
Meaning meaningOf(const std::string& text, const std::pair<const char*, Meaning> (&words)[COUNT],
                  Meaning otherwise) {
  for (const auto& [word, meaning] : words)
    if (text.find(word) != std::string::npos) return meaning;
  return otherwise;
}

// Every tactic does damage, since the client shows a line without damage as a miss.
Tactic tactic(int id) {
  const Skill& skill = SKILLS.at(id);
  Tactic made{.id = id, .cost = skill.cost};
  if (skill.role == Skill::Aid) {
    made.onSelf = meaningOf(skill.text, BLESSINGS, AttackUp);
  } else if (skill.role == Skill::Cure) {
    made.onSelf = Regenerating;
  } else {
    const bool hinders = skill.role == Skill::Hindrance;
    if (!hinders) made.strength = std::max(skill.percent / 100.0, 1.1);
    made.targets = meaningOf(skill.text, REACHES, std::size_t(1));
    made.onTarget = meaningOf(skill.text, AFFLICTIONS, hinders ? Chilled : None);
  }
  return made;
}

int tacticOf(int face, int number) {
  return 100'000 + 1000 * face + 100 * number;
}

Fighter monster(int id, bool isBoss) {
  const Monster& row = MONSTERS.at(id);
  Fighter made{.id = std::to_string(id),
               .name = row.name,
               .face = row.head,
               .own = isBoss ? "boss" : "monster",
               .level = row.level,
               .maxFl = 100 + 2 * row.level,
               .flRegained = 5};
  const int level = std::clamp(row.level / 15, 1, 10);
  const int kind = core::toInteger(row.head.substr(row.head.find('_') + 1)) - FIRST_HEAD;
  made.tactics = {tactic(MONSTERS_TACTICS[std::abs(kind) % std::size(MONSTERS_TACTICS)] + level)};
  if (isBoss) {
    made.tactics.push_back(tactic(BOSSES_TACTICS[id % std::size(BOSSES_TACTICS)] + level));
    (id % 2 ? made.steals : made.reflects) = 25;
  }
  return made;
}

// Gives the monsters so much life that the player needs about `actions` to fell them all. A boss
// gets the largest part.
Side measured(Side monsters, const Player& player, double force, double actions) {
  const Fighter rival = hero(player, "");
  const double ratio = std::clamp(force / power(player), 0.3, 5.0);
  const auto share = [](const Fighter& each) { return each.own == "boss" ? 4.0 : 1.0; };
  double shares = 0;
  for (const Fighter& each : monsters) shares += share(each);
  // The ratio counts as 0.8 at least, so that weak monsters stand long enough to be seen. Each
  // further monster has less life, because the blow that fells one wastes part of its damage.
  const double life = rival.blow * rival.worth(monsters.size()) *
                      (actions * std::max(ratio, 0.8) - 0.45 * (monsters.size() - 1));
  for (int number = 0; Fighter & each : monsters) {
    each.id += 'g' + std::to_string(++number);
    each.hp = each.maxHp = static_cast<int>(std::ceil(life * share(each) / shares));
    each.blow = rival.maxHp / TO_FALL * ratio / each.worth(1);
  }
  return monsters;
}

}  // namespace

Fighter hero(const Player& player, std::string id, std::string own) {
  const Json& role = player.role;
  const int face = std::clamp(core::toInteger(role.at("headurl")), 1, 8);
  const std::map<Attribute, int> values = attributesOf(player);
  Fighter made{
      .id = std::move(id),
      .name = role.at("username"),
      .face = std::to_string(face),
      .own = std::move(own),
      .level = role.at("level"),
      .maxHp = values.at(Attribute::Life),
      .maxFl = values.at(Attribute::Mana),
      .flRegained = values.at(Attribute::ManaRegained),
      .blow = 1.0 * std::max(values.at(Attribute::Attack), values.at(Attribute::WitsAttack)),
      .reflects = 8,
      .steals = 12};
  std::ranges::replace(made.name, ',', ' ');
  for (const Json& learnt : role.at("jn"))
    if (learnt.at("place") != 0) made.tactics.push_back(tactic(learnt.at("jid")));
  if (made.tactics.empty()) made.tactics = {tactic(tacticOf(face, 1) + 1)};
  return made;
}

Fighter peerOf(const Player& player, std::string id, std::string name, int face, std::string own) {
  Fighter made = hero(player, std::move(id), std::move(own));
  const double action = made.blow * made.worth(1);
  made.name = std::move(name);
  made.face = std::to_string(face);
  made.tactics.clear();
  for (int number = 1; number <= 6; ++number)
    made.tactics.push_back(tactic(tacticOf(face, number) + std::clamp(made.level / 15, 1, 10)));
  made.blow = action / made.worth(1);
  return made;
}

Side troops(const Player& player, int stage, Chance& chance) {
  const int id = STAGES.at(stage).troops;
  Side side{monster(id, false)};
  // From stages 5 and 15 on, troops of the stages just before may join them.
  for (const int from : {5, 15})
    if (stage >= from && chance.happens(60))
      side.push_back(monster(STAGES.at(stage - chance.below(4)).troops, false));
  return measured(std::move(side), player, MONSTERS.at(id).force, TO_FELL_TROOPS);
}

Side boss(const Player& player, int id, int force) {
  std::vector<int> monsters{id};
  for (const auto& [number, stage] : STAGES)
    for (const int from : {10, 25})
      if ((stage.boss == id || stage.elite == id) && number >= from)
        monsters.push_back(stage.troops);
  return band(player, monsters, force);
}

Side band(const Player& player, const std::vector<int>& monsters, int force) {
  Side side;
  for (const int id : monsters) side.push_back(monster(id, side.empty()));
  if (force == 0) force = MONSTERS.at(monsters.front()).force;
  return measured(std::move(side), player, force, TO_FELL_A_BOSS);
}

}  // namespace practice
