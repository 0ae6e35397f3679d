#pragma once

#include <cstdint>
#include <string>

#include "practice_server/world.h"

namespace practice {

// An order that a feature adds to those of `Server::tell`.
struct FeatureOrder {
  using CarryOut = void (*)(World& world, const std::string& rest, std::int64_t now);
  FeatureOrder(const char* word, const char* meaning, CarryOut carryOut);

  const char* word;
  const char* meaning;
  CarryOut carryOut;
};

}  // namespace practice

// ORDER(recharge, "YUAN  the veteran pays so much") { ... std::stoi(rest) ... }
#define ORDER(word, meaning)                                                                  \
  static void word##Order(::practice::World&, const std::string&, std::int64_t);              \
  static const ::practice::FeatureOrder word##OrderEntry(#word, meaning, word##Order);        \
  static void word##Order(::practice::World& world, [[maybe_unused]] const std::string& rest, \
                          [[maybe_unused]] std::int64_t now)
