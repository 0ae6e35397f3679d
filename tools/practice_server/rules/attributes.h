#pragma once

#include <map>
#include <string>

#include "practice_server/world.h"

// A hero's attributes and power. They are never changed, only computed: from his own values, which
// grow with his level, and from the shares that the features register.
namespace practice {

// By the ids that gear rows and tables use, which are not the places in `abt`.
enum class Attribute {
  Leadership = 1,  // tongs
  Might,           // wuLi
  Wits,            // zhiLi
  Politics,        // pol
  Life,
  LifeRegained,
  Mana,
  ManaRegained,
  Attack,
  Defence,
  WitsAttack,
  WitsDefence,
  Hit,
  Dodge,
  Critical,
  Toughness,
  Speed,
  LifePercent = 24,  // 18 to 26 are the percentages of `sqabt`
  ManaPercent,
  AttackPercent,
  Insight,  // wuxing
  Chance,   // jiyuan
  Will,     // hengxin
  Fortune,  // qiyun
  // The game has no ids for these.
  Power = 100,
  Charm,
  OfficeExperience,
};

// What features add to a hero. Every attribute raises his power too, by its weight.
struct Share {
  std::map<Attribute, double> amounts, percents;

  void add(Attribute which, double amount) { amounts[which] += amount; }
  void add(int id, double amount);                  // the id 0 means none
  void addPairs(const std::string& idsAndAmounts);  // "9,360,10,250"
  void addPercent(Attribute which, double percent) { percents[which] += percent; }
};
using Shares = Steps<struct SharesKind, const Player&, Share&>;

std::map<Attribute, int> attributesOf(const Player& player);
int attribute(const Player& player, Attribute which);
int power(const Player& player);
std::string abt(const Player& player);  // as a reply tells it

// Writes `abt` and `sqabt` into the role. This happens by itself after each command.
void storeAttributes(Player& player);

// Makes the `abt` and `sqabt` of `stated`, where it has them, the player's present values, whatever
// shares he has. The difference stays with him as a constant, so later changes count in full.
void pinAttributes(Player& player, const Json& stated);

}  // namespace practice

// SHARE(wings) { for (const Json& row : player.role.at("zbWings")) share.addPairs(...); }
#define SHARE(name) \
  PRACTICE_STEP(Shares, name##Share, const ::practice::Player& player, ::practice::Share& share)
