/*
 * Splits four comma-separated attributes of an XML element into lists of names, and joins a random
 * surname to a random given name.
 */
#include "model/names.h"

#include "core/convert.h"

namespace model {

void NamesLib::init(platform::XmlElement root) {
  const auto all = root.all("names/name");
  const auto list = [&](const char* attribute) {
    // Of several elements only the last counts. A missing element or attribute is read as an empty
    // text.
    return core::splitToKeep(all.empty() ? "" : all.back().attribute(attribute).value_or(""), ',');
  };
  boylistEx = list("boy_xing");
  boylist = list("boy");
  girllistEx = list("girl_xing");
  girllist = list("girl");
}

std::string NamesLib::draw(const List& surnames, const List& given) {
  const auto any = [this](const List& list) {
    // Both bounds are included, so four names give an index from 0 to 3. The list must not be
    // empty, since size() - 1 would then wrap round to a huge index.
    return list[std::uniform_int_distribution<std::size_t>(0, list.size() - 1)(chance_)];
  };
  return any(surnames) + any(given);
}

void registerNameTables(Tables& tables) {
  NamesLib& names = tables.add<NamesLib>();
  tables.document("Game_namesxml", [&names](auto root) { names.init(root); });
}

}  // namespace model
