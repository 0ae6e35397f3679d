/*
 * Reads recipes from an XML document into shared, constant records under their keys' text, and
 * cuts an item and its count out of the recipes' packed texts.
 */
#include "model/lost_books.h"

#include "core/convert.h"
#include "model/records.h"

namespace model {
namespace {

constexpr std::size_t ITEM_ID_DIGITS = 5;

}  // namespace

std::int32_t YjbsData::itemOf(std::string_view field) {
  return core::toInteger(field.substr(0, ITEM_ID_DIGITS));
}

std::int32_t YjbsData::countOf(std::string_view field) {
  // In "10001,20" the separator is at index 5, so the count starts at 6 and is 20. A text of five
  // characters or fewer has no count and gives 0.
  return field.size() > ITEM_ID_DIGITS ? core::toInteger(field.substr(ITEM_ID_DIGITS + 1)) : 0;
}

void YjbsList::setData(platform::XmlElement root) {
  // The initialisers follow the order of the members, not that of the strings, so coin takes
  // string 4 before books takes string 1. A repeated key gets a new record, and whoever holds the
  // former one keeps it unchanged.
  for (const PropertyRow& row : readPropertyList(root))
    recipes_[std::string(row.key)] =
        std::make_shared<YjbsData>(YjbsData{.id = core::toReal(row.key),
                                            .num = core::toInteger(row.string(0)),
                                            .coin = core::toInteger(row.string(4)),
                                            .books = std::string(row.string(1)),
                                            .breach = std::string(row.string(2)),
                                            .pellet = std::string(row.string(3))});
}

std::shared_ptr<const YjbsData> YjbsList::getById(double id) const {
  return recordAt(recipes_, core::toText(id));
}

void registerLostBookTables(Tables& tables) {
  YjbsList& recipes = tables.add<YjbsList>();
  tables.document("Game_yjbsxml", [&](platform::XmlElement root) { recipes.setData(root); });
}

}  // namespace model
