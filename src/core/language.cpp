/*
 * Fills one table of texts from XML and looks them up, silently through the table's operator or
 * with a log line through `getstr`.
 */
#include "core/language.h"

#include "platform/log.h"

namespace core {

const std::string& Language::Table::operator[](std::string_view id) const {
  // Static, because the caller gets a reference that must outlive this call.
  static const std::string NONE;
  const auto text = texts_.find(id);
  return text == texts_.end() ? NONE : text->second;
}

void Language::init(const platform::XmlElement& root) {
  L.texts_.clear();
  // Of two items with the same id, the later one wins.
  for (const platform::XmlElement& item : root.all("lang/item"))
    L.texts_.insert_or_assign(std::string(item.attribute("id").value_or("")),
                              changeHtmlText(std::string(item.attribute("text").value_or(""))));
}

std::string Language::getstr(std::string_view id) {
  const auto text = L.texts_.find(id);
  if (text != L.texts_.end()) return text->second;
  platform::log("no text ", id);
  return "undefined";
}

}  // namespace core
