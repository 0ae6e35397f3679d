/*
 * Loads battle records from a document into a map and finds them by id.
 */
#include "model/canned_records.h"

namespace model {

void QVWarEffctData::setFromXml(platform::XmlElement fuben) {
  id = fuben.textOf("id");
  desc = fuben.textOf("desc");
}

void QVWarRizhiLibs::setData(platform::XmlElement root) {
  for (const platform::XmlElement element : root.all("libs/fuben")) {
    QVWarEffctData record;
    record.setFromXml(element);
    infolist[record.id] = record;
  }
}

// The pointer leads into `infolist`, so it mustn't be kept past freedata(), and a later setData()
// with the same id changes the record behind it.
const QVWarEffctData* QVWarRizhiLibs::getData(std::string_view id) const {
  const auto found = infolist.find(id);
  return found == infolist.end() ? nullptr : &found->second;
}

void registerCannedRecords(Tables& tables) {
  QVWarRizhiLibs& records = tables.add<QVWarRizhiLibs>();
  tables.document("Game_qvwarrizhi", [&](platform::XmlElement root) { records.setData(root); });
}

}  // namespace model
