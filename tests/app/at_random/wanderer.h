#pragma once

#include <map>
#include <random>
#include <string>
#include <string_view>
#include <vector>

#include "platform/input.h"
#include "support/play/play.h"

// Plays at random: taps, drags, types, presses back, leaves the application for a while, and waits.
// What he has tapped least he taps first, and he finds back to where he left such things, so that
// he comes into every corner.
class Wanderer {
 public:
  Wanderer(Play& play, unsigned seed) : random(seed), play_(play) {}

  void step();
  bool closesDialogs();  // closes them by taps alone, first on what looks like a way out
  void touchInHaste();   // touches without waiting for what follows
  bool findsSomethingToTap();

  int pick(int below) { return static_cast<int>(random() % static_cast<unsigned>(below)); }
  bool chance(int percent) { return pick(100) < percent; }
  template <class T>
  const T& any(const std::vector<T>& all) {
    return all[random() % all.size()];
  }

  std::vector<std::string> trail;      // "tap pack/rootWin/btn_sell", the newest last
  std::map<std::string, int> windows;  // how often each was met
  std::mt19937 random;

 private:
  struct Part {
    display::DisplayObject* object;
    std::string name;  // "pack/rootWin/btn_sell"
    std::string kind;  // the same for all rows of a list
  };
  std::vector<std::string> openWindows() const;  // the highest last
  std::vector<Part> partsOnTop();
  double knows(const Part& part, const std::vector<std::string>& open);
  bool tap(const Part& part);
  void tapWhatIsLeastKnown();
  void leafThroughLists();
  void drag();
  void type();
  void noteWindows();
  display::Point somewhere();
  void touch(platform::TouchPhase phase, display::Point at);

  Play& play_;
  std::map<std::string, double> taps_, tapsOnAlike_;  // how often each part, or kind, was tapped
  std::map<std::string, std::string> leadsTo_;        // the window that a part leads to
  display::Point answered_;                           // where something to tap was found last
  std::map<std::string, double> known_;  // how well the least known part from there on is
};
