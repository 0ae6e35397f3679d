#pragma once

#include <map>
#include <random>
#include <stdexcept>
#include <string>
#include <string_view>

namespace art {

// What is wrong with a recipe, for whoever writes it.
struct Fault : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// The values that a shape can use by name, and its dice, which fall the same way in every build.
struct Scope {
  std::map<std::string, std::string, std::less<>> values;
  std::minstd_rand dice{1};
};

// Replaces each {expression} in the text by its value: {w / 2 - 4}, {label}, {random(0, w)}.
std::string fill(std::string_view text, Scope& scope);
double number(std::string_view text);

}  // namespace art
