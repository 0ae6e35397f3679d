#pragma once

#include <string_view>
#include <vector>

#include "platform/xml.h"

namespace model {

// The form of most tables: below the root a `dict` holds `key`s and, as many, inner `dict`s. The
// n-th key names the n-th row; a row's `string`s are its fields in their order.
struct PropertyRow {
  std::string_view key;
  std::vector<std::string_view> strings;
  std::string_view string(std::size_t place) const {
    return place < strings.size() ? strings[place] : std::string_view();
  }
};

std::vector<PropertyRow> readPropertyList(platform::XmlElement root);

}  // namespace model
