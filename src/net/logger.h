/*
 * Offers logging by severity through static functions that share one threshold and one list of
 * appenders. Each call turns its arguments into JSON values and passes them to log(), which drops
 * them or wraps them in a record that all appenders receive by reference.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/json.h"

namespace net {

struct Level {
  std::int32_t value = 1;
  std::string_view name = "DEBUG";

  // True if this level is less severe than the other. Equal levels pass the threshold: with WARN
  // set, 2 < 3 drops INFO, while WARN itself is logged. OFF stops even FATAL, as 5 < 6.
  bool compareTo(const Level& other) const { return value < other.value; }

  static const Level ALL, DEBUG, INFO, WARN, ERROR, FATAL, OFF;
};
// Defined outside the struct, because Level is still incomplete within its own body.
inline constexpr Level Level::ALL{0, "ALL"}, Level::DEBUG{1, "DEBUG"}, Level::INFO{2, "INFO"},
    Level::WARN{3, "WARN"}, Level::ERROR{4, "ERROR"}, Level::FATAL{5, "FATAL"},
    Level::OFF{6, "OFF"};

// What was logged, and how it reads: texts in quotes, lists and objects without blanks.
class LoggingData {
 public:
  LoggingData(const Level& at, std::vector<platform::Json> values)
      : level(at), message(std::move(values)) {}

  const std::string& toString() const;
  static std::string toCode(const std::vector<platform::Json>& values);

  const Level level;
  const std::vector<platform::Json> message;

 private:
  // Filled by the first toString() and then reused by other appenders; it can't go stale, as the
  // message is const.
  mutable std::optional<std::string> text_;
};

class IAppender {
 public:
  virtual ~IAppender() = default;
  virtual void append(const LoggingData& record) = 0;
};

// The debug log of the connection to the message server. Without an appender, lines are discarded.
class Logger {
 public:
  Logger() = delete;

  template <class... Values>
  static void debug(const Values&... values) {
    log(Level::DEBUG, {platform::Json(values)...});
  }
  template <class... Values>
  static void info(const Values&... values) {
    log(Level::INFO, {platform::Json(values)...});
  }
  template <class... Values>
  static void warn(const Values&... values) {
    log(Level::WARN, {platform::Json(values)...});
  }
  template <class... Values>
  static void error(const Values&... values) {
    log(Level::ERROR, {platform::Json(values)...});
  }
  template <class... Values>
  static void fatal(const Values&... values) {
    log(Level::FATAL, {platform::Json(values)...});
  }

  static void setLevel(const Level& level) { level_ = level; }
  static void addAppender(std::shared_ptr<IAppender> appender);

 private:
  static void log(const Level& level, std::vector<platform::Json> values);

  // Lets everything through until setLevel() is called.
  static inline Level level_ = Level::ALL;
  static inline std::vector<std::shared_ptr<IAppender>> appenders_;
};

}  // namespace net
