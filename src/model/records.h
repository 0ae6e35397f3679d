#pragma once

#include <algorithm>
#include <memory>
#include <type_traits>
#include <vector>

#include "model/property_list.h"

namespace model {

// Helpers for lists of records. Most records are shared pointers, so that a screen's record stays
// valid after its table or bag has dropped it.

// The first that passes the test; null where none does.
template <class Record, class Test>
std::shared_ptr<Record> findRecord(const std::vector<std::shared_ptr<Record>>& list, Test test) {
  const auto found = std::ranges::find_if(list, [&](const auto& each) { return test(*each); });
  return found == list.end() ? nullptr : *found;
}

// The same for a list that holds the records themselves; valid until the list changes.
template <class Record, class Test>
const Record* findRecord(const std::vector<Record>& list, Test test) {
  const auto found = std::ranges::find_if(list, test);
  return found == list.end() ? nullptr : &*found;
}

// Finds a record by its key; null where there is none.
template <class Records, class Key>
typename Records::mapped_type recordAt(const Records& records, const Key& key) {
  const auto found = records.find(key);
  return found == records.end() ? nullptr : found->second;
}

// A record that doesn't exist before something is written into it.
template <class Record>
Record& made(std::shared_ptr<Record>& record) {
  if (!record) record = std::make_shared<Record>();
  return *record;
}

// Appends a record for each row of a table.
template <class Record>
void appendRecords(std::vector<std::shared_ptr<Record>>& list, platform::XmlElement root) {
  for (const PropertyRow& row : readPropertyList(root)) {
    auto record = std::make_shared<std::remove_const_t<Record>>();
    record->setXmlData(row);
    list.push_back(std::move(record));
  }
}

}  // namespace model
