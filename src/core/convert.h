#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/json.h"

namespace core {

// How values change their kind, wherever they come from: replies, documents, stored settings.
// A fraction is cut, never rounded. What is no number is 0 as an integer and not-a-number as a
// real; an empty text is 0. Too large a number becomes the largest that fits.
std::int32_t toInteger(double value);
std::int32_t toInteger(std::string_view text);
std::int32_t toInteger(const platform::Json& value);
inline std::int32_t toInteger(const std::string& text) {
  return toInteger(std::string_view(text));
}
std::uint32_t toUnsigned(const platform::Json& value);

double toReal(std::string_view text);
double toReal(const platform::Json& value);
inline double toReal(const std::string& text) {
  return toReal(std::string_view(text));
}

std::string toText(double value);  // a whole number has no point: 12111
std::string toText(const platform::Json& value);

// "a,,b" has three parts, "" has one empty one. The parts point into `text`; `splitToKeep` copies
// them.
std::vector<std::string_view> split(std::string_view text, char separator);
void split(std::same_as<std::string> auto&& text, char separator) = delete;
std::vector<std::string> splitToKeep(std::string_view text, char separator);
std::string join(const std::vector<std::string>& parts, std::string_view separator);

}  // namespace core
