#pragma once

#include <string>

#include "practice_server/tables.h"

namespace practice {

// What all features need of the item catalogue. One that needs more declares a table of its own.
struct Item {
  enum Kind { Stackable, Gem, HeroGear, GeneralGear, Token };
  Kind kind;
  std::string title;
  int effect;   // what a tap on it in the bag does
  int quality;  // 1 to 5
  int grade;    // the level of a piece of gear or of a gem
  int position, sockets;
  int score, price;
};

extern const Table<Item> ITEMS;

// The hero's piece of this quality, 1 to 5, and position, 1 to 9, that suits the level.
int heroGear(int level, int quality, int position);

}  // namespace practice
