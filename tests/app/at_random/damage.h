#pragma once

#include <random>
#include <string>

#include "platform/json.h"

// Spoils replies as a faulty server might: members are missing or of another kind, numbers are huge
// or negative, lists are short or empty, ids are unknown.
class Damage {
 public:
  explicit Damage(unsigned seed) : random_(seed) {}

  platform::Json spoil(platform::Json reply);
  const std::string& done() const { return done_; }  // the latest damage: "zb/3/itemid = -1 "

 private:
  int pick(std::size_t below) { return static_cast<int>(random_() % below); }
  bool spoilOnePlace(platform::Json& reply);
  platform::Json wrongValue(const platform::Json& right);
  std::string wrongList(const std::string& right);

  std::mt19937 random_;
  std::string done_;
};
