#pragma once

// What the arena and the territory mode both show of places and their holders.

#include <cstdint>
#include <string>

#include "ui/item_window.h"

namespace arena {

std::string times(double amount);  // "x300"

// Opens a holder's page. One of type 2 has none, and a toast says so.
void lookAtRival(const std::string& sid, std::int32_t type, std::int32_t server = 0);

// A row of a reward table: one of the eleven brackets of places, and what it earns.
class BracketRow : public ui::GameItemWindow {
 public:
  static constexpr std::size_t BRACKETS = 11;

  struct Bracket {
    std::size_t index = 0;
    std::string first, second{};  // the rewards; without a second one the first is silver
  };
  static double heightOf(const Bracket& bracket);
  void setData(const Bracket& bracket);

 protected:
  BracketRow() { loadUIXml(); }

 private:
  DisplayObject* medal_ = nullptr;
};

}  // namespace arena
