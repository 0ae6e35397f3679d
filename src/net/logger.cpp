/*
 * Turns logged values into one line of text and hands each record to the appenders, if its level
 * passes.
 */
#include "net/logger.h"

#include <algorithm>
#include <cmath>

#include "core/convert.h"

namespace net {
namespace {

std::string code(const platform::Json& value) {
  if (value.is_string()) return '"' + value.get<std::string>() + '"';
  if (value.is_structured()) {
    std::string members;
    for (const auto& [key, member] : value.items()) {
      if (!members.empty()) members += ',';
      // Keys stand without quotes: an object with the key "a" and a list of "x" and null reads
      // {a:["x",null]}.
      members += value.is_object() ? key + ':' + code(member) : code(member);
    }
    return value.is_object() ? '{' + members + '}' : '[' + members + ']';
  }
  // NaN and infinities are written as null too.
  const bool nothing = value.is_null() || !std::isfinite(core::toReal(value));
  return nothing ? "null" : core::toText(value);
}

}  // namespace

const std::string& LoggingData::toString() const {
  if (!text_) text_ = toCode(message);
  return *text_;
}

std::string LoggingData::toCode(const std::vector<platform::Json>& values) {
  std::string line;
  for (const platform::Json& value : values) line += (line.empty() ? "" : " ") + code(value);
  return line;
}

void Logger::addAppender(std::shared_ptr<IAppender> appender) {
  // An appender added twice would otherwise get each line twice.
  if (std::find(appenders_.begin(), appenders_.end(), appender) == appenders_.end())
    appenders_.push_back(std::move(appender));
}

void Logger::log(const Level& level, std::vector<platform::Json> values) {
  // Tested before a record is made; its text is built only when an appender asks for it.
  if (level.compareTo(level_)) return;
  const LoggingData record(level, std::move(values));
  for (const auto& appender : appenders_) appender->append(record);
}

}  // namespace net
