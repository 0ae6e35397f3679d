#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "practice_server/refusal.h"
#include "practice_server/steps.h"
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

  // Set by a command that returns a `ret` other than 0 which is no refusal, such as a lost fight.
  bool keepsChanges = false;

  std::string text(const std::string& key) const { return valueOf(values, key); }
  std::int64_t number(const std::string& key) const;  // 0 if it is missing or no number
  int numberIn(const std::string& key, int low, int high, int ret = 1) const;  // refuses any other
};

// Carries out the command that "ac" names. If it is refused or throws, nothing has changed.
Json answer(Call call);

// The macros' entries. A command with a condition goes before the one without.
struct Command {
  Command(const char* name, Json (*carryOut)(Call&), bool (*condition)(const Call&) = nullptr);
};
struct Addition {
  enum When { Before, After };
  Addition(When when, const char* command, const char* name, void (*step)(Call&, Json& reply));
};
using NewDay = Steps<struct NewDayKind, Call&>;
using NewWorldDay = Steps<struct NewWorldDayKind, Call&>;

}  // namespace practice

// README.md shows each of these in use.
#define PRACTICE_CALL [[maybe_unused]] ::practice::Call& call

// The answer to a command. A reply without `ret` gets 0.
#define COMMAND(name)                                        \
  static ::practice::Json name(::practice::Call&);           \
  static const ::practice::Command name##Entry(#name, name); \
  static ::practice::Json name(PRACTICE_CALL)

// One feature's case of a command that several features share.
#define COMMAND_CASE(command, name, condition)                                                     \
  static ::practice::Json command##_##name(::practice::Call&);                                     \
  static const ::practice::Command command##_##name##Entry(                                        \
      #command, command##_##name, [](const ::practice::Call& call) -> bool { return condition; }); \
  static ::practice::Json command##_##name(PRACTICE_CALL)

// Steps around another feature's command, or around `any`. What BEFORE changes stays even if the
// command is refused. AFTER runs only if it wasn't, and may add to `reply`.
#define BEFORE(command, name) PRACTICE_ADDITION(Before, command, name)
#define AFTER(command, name) PRACTICE_ADDITION(After, command, name)
#define PRACTICE_ADDITION(when, command, name)                              \
  static void name##when##_##command(::practice::Call&, ::practice::Json&); \
  static const ::practice::Addition name##when##_##command##Entry(          \
      ::practice::Addition::when, #command, #name, name##when##_##command); \
  static void name##when##_##command(PRACTICE_CALL, [[maybe_unused]] ::practice::Json& reply)

// Before a player's first command of a new day, and before the first one of anybody.
#define NEW_DAY(name) PRACTICE_STEP(NewDay, name##NewDay, PRACTICE_CALL)
#define NEW_WORLD_DAY(name) PRACTICE_STEP(NewWorldDay, name##NewWorldDay, PRACTICE_CALL)
