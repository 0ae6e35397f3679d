/*
 * Keeps named values, each with its expiry time, in one JSON file on the device. The constructor
 * loads the file once; after that reads are served from memory, and each change writes the whole
 * text anew. Expiry is judged on reading, and an expired entry stays stored.
 */
#include "core/client_data.h"

#include <cmath>
#include <ctime>

#include "core/convert.h"
#include "core/game.h"
#include "platform/log.h"

namespace core {
namespace {

constexpr std::string_view FILE_NAME = "tarvo_2013.json";

// A value that never expires is stored with the time 1 February 2030, 0:00 in the device's zone.
// Any time within a day of that counts as this mark, since the device's zone may have changed.
constexpr double MARK = 1'896'134'400'000;  // 1 February 2030, 0:00 in UTC
constexpr double DAY_IN_MS = 86'400'000;

// Months count from 0, so 1 is February. The -1 lets the library find out whether summer time
// applies.
double neverHere() {
  std::tm day{};
  day.tm_year = 2030 - 1900;
  day.tm_mon = 1;
  day.tm_mday = 1;
  day.tm_isdst = -1;
  return static_cast<double>(std::mktime(&day)) * 1000;
}

}  // namespace

ClientData::ClientData(const platform::Clock& clock, platform::Files& files, Role role)
    : Single("实例化单例类出错-ClientData"), clock_(clock), files_(files), role_(std::move(role)) {
  if (!files_.exists(platform::Folder::Storage, FILE_NAME)) return;
  saved_ = files_.read(platform::Folder::Storage, FILE_NAME).value_or("");
  // After damage entries_ stays an empty object while saved_ keeps the broken text, so the next
  // setObject differs from it and replaces the file.
  if (auto entries = platform::parseJson(saved_); entries && entries->is_object())
    entries_ = *std::move(entries);
  else
    platform::log(FILE_NAME, " is damaged: the client starts without its settings");
}

void ClientData::setObject(const std::string& name, platform::Json value, double time, bool isid) {
  // Works on a copy, so that a failed write leaves both entries_ and saved_ as they were.
  platform::Json entries = entries_;
  entries[fullName(name, isid)] = {{"value", std::move(value)},
                                   {"time", time == 0 ? neverHere() : time}};
  std::string text = platform::writeJson(entries);
  // Text equal to what the file holds isn't written again, but the entries are still taken over.
  if (text != saved_ && !files_.write(FILE_NAME, text)) return;
  saved_ = std::move(text);
  entries_ = std::move(entries);
}

platform::Json ClientData::getObject(const std::string& name, bool isid) const {
  const auto entry = entries_.find(fullName(name, isid));
  if (entry == entries_.end() || !entry->is_object()) return {};
  const double time = toReal(entry->value("time", platform::Json()));
  const double now = std::chrono::duration<double, std::milli>(clock_.wall()).count();
  // At UTC+8 the mark is stored 28,800,000 ms before MARK, well within a day. A missing time reads
  // as 0 and has thus expired.
  const bool valid = time > now || std::abs(time - MARK) < DAY_IN_MS;
  return valid ? entry->value("value", platform::Json()) : platform::Json();
}

std::string ClientData::fullName(const std::string& name, bool isid) const {
  // For server "7", role "1001" and name "music" the key is "71001music".
  const std::optional<std::string> role = isid ? role_() : std::nullopt;
  return role ? Game::getInstance().serverid + *role + name : name;
}

}  // namespace core
