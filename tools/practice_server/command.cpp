#include "practice_server/command.h"

#include <cstdlib>
#include <stdexcept>

namespace practice {
namespace {

// Filled before `main` by the commands themselves, from all files.
std::map<std::string, Json (*)(Call&), std::less<>>& table() {
  static std::map<std::string, Json (*)(Call&), std::less<>> commands;
  return commands;
}

std::string decode(std::string_view text) {
  std::string plain;
  for (std::size_t i = 0; i < text.size(); ++i) {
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

// A day's tries come back at four in the morning, in the time of China.
void renewTheDay(Player& player, std::int64_t now) {
  const std::int64_t day = (now + 4 * 60 * 60) / (24 * 60 * 60);
  if (player.kept.value("day", day) != day) {
    player.role.update({{"winc", 0}, {"buyc", 0}, {"kswarc", 0}});
    player.kept["tries_told"] = false;
  }
  player.kept["day"] = day;
}

}  // namespace

Values readForm(std::string_view text) {
  Values values;
  while (!text.empty()) {
    const std::string_view pair = text.substr(0, text.find('&'));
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

Command::Command(const char* name, Json (*carryOut)(Call&)) {
  if (!table().emplace(name, carryOut).second)
    throw std::logic_error(std::string("there are two commands ") + name);
}

Json answer(Call call) {
  const auto found = table().find(call.text("ac"));
  if (found == table().end()) return {{"ret", UNKNOWN}};
  renewTheDay(call.player, call.now);
  Json reply{{"ret", 0}};
  reply.update(found->second(call));
  return reply;
}

}  // namespace practice
