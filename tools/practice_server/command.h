#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "practice_server/world.h"

namespace practice {

using Values = std::map<std::string, std::string>;

// "a=1&b=%E5%88%98": the form of addresses and of commands.
Values readForm(std::string_view text);
std::string valueOf(const Values& values, const std::string& key);  // "" where there is none

// A command under way: who sends it, what it says, and the world that it changes.
struct Call {
  World& world;
  Player& player;
  const Values& values;
  std::int64_t now;  // server time in seconds

  std::string text(const std::string& key) const { return valueOf(values, key); }
  std::int64_t number(const std::string& key) const;  // 0 for what is none
};

constexpr int UNKNOWN = 98;  // the `ret` of a command that isn't known here, or not in this form

// Carries out the command that "ac" names.
Json answer(Call call);

struct Command {
  Command(const char* name, Json (*carryOut)(Call&));
};

}  // namespace practice

// A command's answer, under the name by which the client calls it. This is all there is to write:
//
//   COMMAND(s_sign) {
//     if (call.player.role["daysign"] == 1) return {{"ret", 1}};
//     call.player.role["daysign"] = 1;
//     return {{"signcount", ...}};
//   }
//
// A reply without `ret` gets 0; what every reply carries is added too.
#define COMMAND(name)                                    \
  static ::practice::Json name(::practice::Call&);       \
  static const ::practice::Command name##_(#name, name); \
  static ::practice::Json name([[maybe_unused]] ::practice::Call& call)
