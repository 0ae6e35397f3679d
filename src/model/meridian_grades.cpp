/*
 * Reads the grades of the meridians from an XML document into shared records, filled by column
 * position and found by the grade's decimal text.
 */
#include "model/meridian_grades.h"

#include "model/columns.h"
#include "model/property_list.h"
#include "model/records.h"

namespace model {

void JingMaiLibQV::setData(platform::XmlElement root) {
  using Row = JingMaiDataQV;
  // The order is that of the row's strings, not of the struct's members: moving an entry here
  // would put a column's value into another field.
  constexpr Member<Row> FIELDS[] = {
      &Row::number,      &Row::txt_success, &Row::item,         &Row::cost, &Row::per_success,
      &Row::txt_failure, &Row::icon,        &Row::money_number, &Row::per,  &Row::txt_explain};
  for (const PropertyRow& row : readPropertyList(root)) {
    const auto grade = std::make_shared<Row>();
    grade->id = row.key;
    fill(*grade, FIELDS, row.strings);
    // A repeated grade replaces the pointer, not the record behind it, so a Grade handed out
    // earlier stays as it was.
    list.insert_or_assign(grade->id, grade);
  }
}

JingMaiLibQV::Grade JingMaiLibQV::getData(std::int32_t grade) const {
  return recordAt(list, std::to_string(grade));
}

void registerMeridianTables(Tables& tables) {
  JingMaiLibQV& grades = tables.add<JingMaiLibQV>();
  tables.document("Game_jingmai_upxml", [&](platform::XmlElement root) { grades.setData(root); });
}

}  // namespace model
