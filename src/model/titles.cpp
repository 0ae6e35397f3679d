/*
 * Sorts the title rows of a property list into seven lists by type. Loading and clearing both go
 * through byType, so the order of the lists is written down in one place.
 */
#include "model/titles.h"

#include "core/convert.h"

namespace model {

void QVChenghaoData::setXmlData(const PropertyRow& row) {
  // A row that is too short gives the word "undefined" instead of a read past its end.
  const auto text = [&](std::size_t place) {
    return place < row.strings.size() ? row.strings[place] : "undefined";
  };
  id = core::toInteger(row.key);
  name = text(2);
  description = text(3);
  type = core::toInteger(row.string(4));
  title = text(5);
}

// setData uses type - 1 as the index here, so the order must stay: type 4 lands in listTypa3wei,
// not in listTypa4.
std::vector<QVChenghaoList::Titles*> QVChenghaoList::byType() {
  return {&listTypa1,    &listTypa2,   &listTypa4, &listTypa3wei,
          &listTypa3shu, &listTypa3wu, &listTypa5};
}

void QVChenghaoList::setData(platform::XmlElement root) {
  const std::vector<Titles*> lists = byType();
  for (const PropertyRow& row : readPropertyList(root)) {
    QVChenghaoData title;
    title.setXmlData(row);
    // A row whose type is outside 1 to 7 is dropped.
    if (title.type >= 1 && title.type <= std::ssize(lists))
      lists[static_cast<std::size_t>(title.type - 1)]->push_back(std::move(title));
  }
}

void QVChenghaoList::freedata() {
  for (Titles* list : byType()) list->clear();
}

void registerTitleTables(Tables& tables) {
  QVChenghaoList& titles = tables.add<QVChenghaoList>();
  tables.document("Game_playertitleconfig",
                  [&](platform::XmlElement root) { titles.setData(root); });
}

}  // namespace model
