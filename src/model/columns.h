#pragma once

#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "core/fields.h"
#include "platform/xml.h"

namespace model {

// Which key of a reply, or which attribute of a document, fills which member of a record. A
// record's source lists its columns; the member's kind decides how the value is read.
template <class Record>
using Member = std::variant<std::int32_t Record::*, double Record::*, std::string Record::*>;

template <class Record>
struct Column {
  std::string_view key;
  Member<Record> member;
};

namespace columns {

template <class Value>
void assign(std::int32_t& member, const Value& value) {
  member = core::toInteger(value);
}
template <class Value>
void assign(double& member, const Value& value) {
  member = core::toReal(value);
}
inline void assign(std::string& member, const platform::Json& value) {
  member = core::toText(value);
}
inline void assign(std::string& member, std::string_view value) {
  member = value;
}

template <class Record, class Columns, class Read>
void fillFrom(Record& record, const Columns& list, Read read) {
  for (const auto& [key, member] : list) {
    const std::string_view value = read(key);
    std::visit([&](auto place) { assign(record.*place, value); }, member);
  }
}

}  // namespace columns

// A key that the row lacks leaves its member as it is.
template <class Record, class Columns>
void fill(Record& record, const Columns& list, const core::Fields& row) {
  for (const auto& [key, member] : list)
    if (const platform::Json& value = row.json(key); !value.is_null())
      std::visit([&](auto place) { columns::assign(record.*place, value); }, member);
}

// An attribute that the element lacks reads as an empty text.
template <class Record, class Columns>
void fill(Record& record, const Columns& list, platform::XmlElement element) {
  columns::fillFrom(record, list,
                    [&](std::string_view key) { return element.attribute(key).value_or(""); });
}

// For elements that have a child for each value, with its text.
template <class Record, class Columns>
void fillFromChildren(Record& record, const Columns& list, platform::XmlElement element) {
  columns::fillFrom(record, list, [&](std::string_view key) { return element.textOf(key); });
}

// For rows without names: the n-th text fills the n-th member, and one that is missing is empty.
template <class Record, std::size_t COUNT>
void fill(Record& record, const Member<Record> (&members)[COUNT],
          const std::vector<std::string_view>& texts) {
  for (std::size_t n = 0; n < COUNT; ++n) {
    const std::string_view text = n < texts.size() ? texts[n] : std::string_view();
    std::visit([&](auto place) { columns::assign(record.*place, text); }, members[n]);
  }
}

// A record for the attributes of each element, in place of all that the list held.
template <class Record, class Columns>
void fillList(std::vector<Record>& records, const Columns& list,
              const std::vector<platform::XmlElement>& elements) {
  records.clear();
  for (const platform::XmlElement& element : elements) fill(records.emplace_back(), list, element);
}

}  // namespace model
