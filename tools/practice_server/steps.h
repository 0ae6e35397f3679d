#pragma once

#include <map>
#include <string>

namespace practice {

// A list of functions that the features' files fill before `main`, through macros such as NEW_DAY
// and SHARE. `Kind` only tells one list from another. The functions run in the order of their
// names, so the order of linking makes no difference.
template <class Kind, class... Arguments>
class Steps {
 public:
  using Step = void (*)(Arguments...);
  Steps(const char* name, Step step) { all().emplace(name, step); }

  static void run(Arguments... arguments) {
    for (const auto& [name, step] : all()) step(arguments...);
  }

 private:
  static std::multimap<std::string, Step>& all() {
    static std::multimap<std::string, Step> steps;
    return steps;
  }
};

}  // namespace practice

// Begins the definition of a function with these parameters, and enters it into the list.
#define PRACTICE_STEP(List, name, ...)                    \
  static void name(__VA_ARGS__);                          \
  static const ::practice::List name##Entry(#name, name); \
  static void name(__VA_ARGS__)
