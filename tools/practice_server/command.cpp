/*
 * Keeps the table of commands and carries them out. The macros' static entries fill the table at
 * start-up, and `answer` then looks up the command, starts a new day where one is due, runs the
 * steps before it, and hands over to `carryOutOrUndo`, which keeps the changes only if the command
 * succeeds or asks for it.
 */
#include "practice_server/command.h"

#include <cstdlib>
#include <stdexcept>
#include <utility>
#include <vector>

#include "platform/log.h"

namespace practice {
namespace {

using CarryOut = Json (*)(Call&);

// All that the features' files have registered for one command.
struct Handlers {
  CarryOut general = nullptr;
  std::vector<std::pair<bool (*)(const Call&), CarryOut>> cases;
  std::multimap<std::string, void (*)(Call&, Json&)> additions[2];  // one for each Addition::When

  // The first case that fits wins, in order of registration. Across files the language doesn't fix
  // that order, so the conditions of one command shouldn't overlap.
  CarryOut choose(const Call& call) const {
    for (const auto& [condition, carryOut] : cases)
      if (condition(call)) return carryOut;
    return general;
  }
};

// Built on first use, because entries in other files register themselves while static objects are
// still being set up, perhaps before a plain global here would exist.
std::map<std::string, Handlers>& handlers() {
  static std::map<std::string, Handlers> all;
  return all;
}

std::string decode(std::string_view text) {
  std::string plain;
  for (std::size_t i = 0; i < text.size(); ++i) {
    // A percent sign without two characters after it stays as it is.
    if (text[i] == '%' && i + 2 < text.size()) {
      const std::string digits(text.substr(i + 1, 2));
      plain += static_cast<char>(std::strtol(digits.c_str(), nullptr, 16));
      i += 2;
    } else {
      plain += text[i] == '+' ? ' ' : text[i];
    }
  }
  return plain;
}

// Notes today in `last`, and tells whether it held an earlier day.
bool isNewDay(Json& last, std::int64_t now) {
  // The very first call finds null: it only notes the day and doesn't count as a new one.
  const Json before = std::exchange(last, dayOf(now));
  return !before.is_null() && before != last;
}

void runAdditions(Addition::When when, Call& call, Json& reply) {
  // The command's own steps go before those for `any`. Within each, the map sorts them by command
  // alone, and steps of one command keep the order in which they were registered.
  for (const std::string& command : {call.text("ac"), std::string("any")})
    if (const auto found = handlers().find(command); found != handlers().end())
      for (const auto& [name, step] : found->second.additions[when]) step(call, reply);
}

Json carryOutOrUndo(CarryOut carryOut, Call& call) {
  World::Changes changes(call.world, call.player);
  try {
    Json reply{{"ret", 0}};
    if (const Json own = carryOut(call); !own.is_null()) reply.update(own);
    // Returning before `keep` leaves the changes to be undone, and skips the steps after the
    // command.
    if (reply["ret"] != 0 && !call.keepsChanges) return reply;
    runAdditions(Addition::After, call, reply);
    changes.keep();
    return reply;
  } catch (const Refused& refused) {
    return refused.reply;
  }
}

}  // namespace

Values readForm(std::string_view text) {
  Values values;
  while (!text.empty()) {
    const std::string_view pair = text.substr(0, text.find('&'));
    // Without an equals sign the whole pair is the key and its value is empty. If a key comes
    // twice, the later value stays.
    const std::size_t equals = std::min(pair.find('='), pair.size());
    values[decode(pair.substr(0, equals))] = decode(pair.substr(std::min(equals + 1, pair.size())));
    text.remove_prefix(std::min(pair.size() + 1, text.size()));
  }
  return values;
}

std::string valueOf(const Values& values, const std::string& key) {
  const auto found = values.find(key);
  return found == values.end() ? "" : found->second;
}

std::int64_t Call::number(const std::string& key) const {
  return std::strtoll(text(key).c_str(), nullptr, 10);
}

int Call::numberIn(const std::string& key, int low, int high, int ret) const {
  const std::int64_t value = number(key);
  // Checked at full width, before the cast could cut a huge number down to one that fits.
  require(value >= low && value <= high, ret);
  return static_cast<int>(value);
}

Command::Command(const char* name, CarryOut carryOut, bool (*condition)(const Call&)) {
  Handlers& known = handlers()[name];
  if (condition)
    known.cases.emplace_back(condition, carryOut);
  else if (std::exchange(known.general, carryOut))
    throw std::logic_error(std::string("there are two commands ") + name);
}

Addition::Addition(When when, const char* command, const char* name, void (*step)(Call&, Json&)) {
  handlers()[command].additions[when].emplace(name, step);
}

Json answer(Call call) {
  const std::string name = call.text("ac");
  const auto found = handlers().find(name);
  const CarryOut carryOut = found == handlers().end() ? nullptr : found->second.choose(call);
  if (!carryOut) {
    platform::log("practice server: doesn't know the command ", name);
    return {{"ret", UNKNOWN}};
  }
  // The world's day starts before the player's, so his steps find it renewed. Both lie outside
  // `carryOutOrUndo`, so they stay even if the command is refused.
  if (isNewDay(call.world.state("calendar")["day"], call.now)) NewWorldDay::run(call);
  if (isNewDay(call.player.kept["day"], call.now)) NewDay::run(call);
  Json noReplyYet;
  runAdditions(Addition::Before, call, noReplyYet);
  return carryOutOrUndo(carryOut, call);
}

}  // namespace practice
