#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace practice {

struct Stage {
  std::string name;
  int needLevel, winExperience, lostExperience, coins, qi;
  int troops, boss, elite;  // among the monsters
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

struct Item {
  int score, price;
};

struct Task {
  int opensAt;  // a level; 0 for one that follows another task
  std::string counts;
  int goal;
};

struct Vip {
  int tries, quickBattles;  // a day
};

// What the server needs of the tables that are built into the client, each by its ids.
struct Tables {
  std::map<int, std::int64_t> levels;  // the experience that fills each
  std::map<int, Stage> stages;
  std::map<int, Monster> monsters;
  std::map<int, Skill> skills;
  std::map<int, Item> items;
  std::map<int, Task> tasks;
  std::map<int, Vip> vips;
};

const Tables& tables();

}  // namespace practice
