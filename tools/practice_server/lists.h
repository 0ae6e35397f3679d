#pragma once

#include <sstream>
#include <string>

namespace practice {

// "1,a,2.5"
std::string joined(const auto& first, const auto&... more) {
  std::ostringstream text;
  ((text << first), ..., (text << ',' << more));
  return text.str();
}

void append(std::string& list, char separator, const auto& entry) {
  if (!list.empty()) list += separator;
  list += joined(entry);
}

}  // namespace practice
