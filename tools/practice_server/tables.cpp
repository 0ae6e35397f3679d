/*
 * Reads rows out of an XML document built into the client and hands them one at a time to a
 * callback, each with its id. Table's rows() calls eachRow on first use, and its reader picks
 * fields through text and number. The parsed document lives only until eachRow returns.
 */
#include "practice_server/tables.h"

#include <stdexcept>
#include <vector>

#include "core/convert.h"
#include "core/documents.h"

namespace practice {

std::string TableRow::text(int place) const {
  const std::vector<platform::XmlElement> strings = element.children();
  return place < std::ssize(strings) ? std::string(strings[place].text()) : "";
}

std::string TableRow::text(std::string_view name) const {
  const auto attribute = element.attribute(name);
  return std::string(attribute ? *attribute : element.textOf(name));
}

int TableRow::number(int place) const {
  return core::toInteger(text(place));
}

int TableRow::number(std::string_view name) const {
  return core::toInteger(text(name));
}

void TableSource::eachRow(const std::function<void(const TableRow&)>& take) const {
  std::string fault;
  const auto xml =
      platform::XmlDocument::parse(core::builtInDocument(document).value_or(""), fault);
  if (!xml) throw std::runtime_error(std::string(document) + " can't be read: " + fault);

  const std::vector<platform::XmlElement> rows = xml->root().all(path ? path : "dict/dict");
  const std::vector<platform::XmlElement> keys = xml->root().all("dict/key");
  if (rows.empty()) throw std::runtime_error(std::string(document) + " has no such rows");
  for (std::size_t n = 0; n < rows.size(); ++n) {
    TableRow row{static_cast<int>(n + 1), rows[n]};
    // Without a path, the key at the same position names the row, and at() throws if keys run
    // short. With a path but no id field, the third row keeps 3.
    if (!path)
      row.id = core::toInteger(keys.at(n).text());
    else if (id)
      row.id = row.number(id);
    take(row);
  }
}

}  // namespace practice
