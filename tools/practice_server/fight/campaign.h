#pragma once

#include <string>

#include "practice_server/tables.h"

// The tables of which fights are made.
namespace practice {

struct Stage {
  std::string name;
  int needLevel, winExperience, lostExperience, coins, qi;
  int troops, boss, elite;  // ids of monsters
};

struct Monster {
  std::string name, head;
  int level, force;
};

struct Skill {
  enum Role { Force = 1, Wits, Aid, Hindrance, Cure };
  int cost;
  Role role;
  int percent;
  std::string text;
};

extern const Table<Stage> STAGES;
extern const Table<Monster> MONSTERS;
extern const Table<Skill> SKILLS;

}  // namespace practice
