/*
 * Converts between numbers, text and JSON, and splits and joins text. Every road to an integer
 * leads through a double: text and JSON are read by toReal, and cut then fits the result into the
 * integer's range. Failure travels as not-a-number until cut makes it 0.
 */
#include "core/convert.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <limits>
#include <locale>

namespace core {
namespace {

constexpr double NOT_A_NUMBER = std::numeric_limits<double>::quiet_NaN();

std::string_view trim(std::string_view text) {
  constexpr std::string_view BLANKS = " \t\r\n\f\v";
  const auto first = text.find_first_not_of(BLANKS);
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(BLANKS) - first + 1);
}

// Casting a double that is out of range is undefined, so it is clamped first: 3e9 becomes
// 2147483647 as a signed integer, and -5 becomes 0 as an unsigned one. Not-a-number would pass
// through the clamp, hence the test before it.
template <class Integer>
Integer cut(double value) {
  constexpr double LEAST = std::numeric_limits<Integer>::min();
  constexpr double MOST = std::numeric_limits<Integer>::max();
  return std::isnan(value) ? 0 : static_cast<Integer>(std::clamp(value, LEAST, MOST));
}

}  // namespace

std::int32_t toInteger(double value) {
  return cut<std::int32_t>(value);
}

std::int32_t toInteger(std::string_view text) {
  return toInteger(toReal(text));
}

std::int32_t toInteger(const platform::Json& value) {
  return toInteger(toReal(value));
}

std::uint32_t toUnsigned(const platform::Json& value) {
  return cut<std::uint32_t>(toReal(value));
}

double toReal(std::string_view text) {
  // Phones' libraries have no from_chars for real numbers, and strtod follows the device's locale.
  static const locale_t PLAIN = ::newlocale(LC_ALL_MASK, "C", nullptr);
  // strtod_l needs a terminating zero, which a view may lack.
  const std::string number(trim(text));
  // Words such as "Inf" are numbers to strtod_l.
  if (number.find_first_not_of("+-.0123456789eE") != std::string::npos) return NOT_A_NUMBER;
  char* end = nullptr;
  const double value = ::strtod_l(number.c_str(), &end, PLAIN);
  // The whole text must be used up: "12-3" passes the filter above, but reading stops at the
  // minus. For an empty text the end equals the start, which gives 0.
  return end == number.data() + number.size() ? value : NOT_A_NUMBER;
}

double toReal(const platform::Json& value) {
  if (value.is_number()) return value.get<double>();
  if (value.is_boolean()) return value.get<bool>();
  if (value.is_string()) return toReal(std::string_view(value.get_ref<const std::string&>()));
  return value.is_null() ? 0 : NOT_A_NUMBER;
}

std::string toText(double value) {
  char text[32];
  // Without this branch 100000 would come out as "1e+05". The limit of 1e15 keeps the cast within
  // 64 bits.
  const bool whole = std::trunc(value) == value && std::abs(value) < 1e15;
  const auto [end, fault] =
      whole ? std::to_chars(text, text + sizeof text, static_cast<std::int64_t>(value))
            : std::to_chars(text, text + sizeof text, value);
  return {text, end};
}

std::string toText(const platform::Json& value) {
  if (value.is_string()) return value.get<std::string>();
  // Integers skip the double, which can't hold every value above 2^53 exactly.
  if (value.is_number_integer()) return platform::writeJson(value);
  if (value.is_number()) return toText(value.get<double>());
  if (value.is_boolean()) return value.get<bool>() ? "true" : "false";
  return "";
}

std::vector<std::string_view> split(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  for (;;) {
    const std::size_t end = text.find(separator);
    parts.push_back(text.substr(0, end));
    // The rest after the last separator is a part too, even when it is empty.
    if (end == std::string_view::npos) return parts;
    text.remove_prefix(end + 1);
  }
}

std::vector<std::string> splitToKeep(std::string_view text, char separator) {
  const auto parts = split(text, separator);
  return {parts.begin(), parts.end()};
}

std::string join(const std::vector<std::string>& parts, std::string_view separator) {
  std::string all;
  // The first part is known by its address, not its content, so empty or repeated parts still get
  // their separator.
  for (const std::string& part : parts)
    all.append(&part == parts.data() ? "" : separator).append(part);
  return all;
}

}  // namespace core
