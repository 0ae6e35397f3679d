/*
 * Pairs the keys and inner dicts of a table by position.
 */
#include "model/property_list.h"

#include <algorithm>

namespace model {

std::vector<PropertyRow> readPropertyList(platform::XmlElement root) {
  const std::vector<platform::XmlElement> keys = root.all("dict/key");
  const std::vector<platform::XmlElement> dicts = root.all("dict/dict");
  // Surplus keys or dicts are dropped: three keys and two dicts give two rows.
  std::vector<PropertyRow> rows(std::min(keys.size(), dicts.size()));
  for (std::size_t n = 0; n < rows.size(); ++n) {
    rows[n].key = keys[n].text();
    for (const platform::XmlElement& string : dicts[n].all("string"))
      rows[n].strings.push_back(string.text());
  }
  return rows;
}

}  // namespace model
