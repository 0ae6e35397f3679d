#pragma once

#include <vector>

// Reads a table by keys, such as a std::map, as a whole.
namespace resources::DictionaryUtil {

template <class Table>
bool isEmpty(const Table& table) {
  return table.empty();
}

template <class Table>
std::vector<typename Table::key_type> getKeys(const Table& table) {
  std::vector<typename Table::key_type> keys;
  for (const auto& [key, value] : table) keys.push_back(key);
  return keys;
}

template <class Table>
std::vector<typename Table::mapped_type> getValues(const Table& table) {
  std::vector<typename Table::mapped_type> values;
  for (const auto& [key, value] : table) values.push_back(value);
  return values;
}

}  // namespace resources::DictionaryUtil
