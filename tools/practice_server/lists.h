#pragma once

#include <cstdint>
#include <sstream>
#include <string>
#include <vector>

#include "core/convert.h"
#include "practice_server/refusal.h"

// Small tools for the lists, rows and counters of which roles and replies are made.
namespace practice {

// "1,a,2.5". A JSON text stands without its quotes.
std::string joined(const auto& first, const auto&... more) {
  std::ostringstream text;
  if constexpr (std::same_as<decltype(first), const Json&>)
    text << (first.is_string() ? first.template get<std::string>() : first.dump());
  else
    text << first;
  if constexpr (sizeof...(more) > 0) text << ',' << joined(more...);
  return text.str();
}

void append(std::string& list, char separator, const auto& entry) {
  if (!list.empty()) list += separator;
  list += joined(entry);
}

// "3,0,12" as numbers; none for "".
inline std::vector<int> numbersOf(const std::string& list, char separator = ',') {
  std::vector<int> numbers;
  if (list.empty()) return numbers;
  for (const std::string_view field : core::split(list, separator))
    numbers.push_back(core::toInteger(field));
  return numbers;
}

std::string listOf(const auto& entries, char separator = ',') {
  std::string list;
  for (const auto& entry : entries) append(list, separator, entry);
  return list;
}

// The row of an array that has this id, or none.
auto* findRow(auto& rows, std::int64_t id, const char* key = "id") {
  decltype(&rows) none = nullptr;
  for (auto& row : rows)
    if (row.contains(key) && row.at(key) == id) return &row;
  return none;
}

// The same, but the command is refused if there is none.
inline Json& needRow(Json& rows, std::int64_t id, int ret = 1) {
  Json* row = findRow(rows, id);
  if (!row) refuse(ret);
  return *row;
}

// A counter that is missing stands at 0.
inline void add(Json& counter, std::int64_t amount) {
  counter = (counter.is_null() ? 0 : counter.get<std::int64_t>()) + amount;
}

}  // namespace practice
