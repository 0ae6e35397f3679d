#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/single.h"
#include "model/tables.h"

namespace model {

// One page of an exchange window. Its lists are raw texts of numbers joined by commas.
struct DuihuanData {
  std::int32_t id = 0;
  // "items1" to "items5" and "num1" to "num5", counted from 0. Only the first two are always there.
  std::array<std::optional<std::string>, 5> items, num;

  // The numbers in list `list`, counted from 1. None if the list is empty or absent.
  std::vector<std::int32_t> itemsOf(std::size_t list) const;
  std::vector<std::int32_t> numsOf(std::size_t list) const;
};

// What can be had in exchange: items in the rows 1 to 3, generals in the rows 4 and 5.
class DuihuanQVLib : public core::Single<DuihuanQVLib> {
 public:
  std::vector<DuihuanData> list;

  void setData(platform::XmlElement root);                // appends its rows
  const DuihuanData* getTypeInfo(std::int32_t id) const;  // the first of that id, or null
  void freedata() { list.clear(); }
};

void registerExchangeTables(Tables& tables);

}  // namespace model
