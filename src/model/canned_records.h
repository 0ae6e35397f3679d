#pragma once

#include <map>
#include <string>
#include <string_view>

#include "core/single.h"
#include "model/tables.h"

namespace model {

struct QVWarEffctData {
  std::string id;
  std::string desc;  // a battle record, as the server would send it

  void setFromXml(platform::XmlElement fuben);
};

// Built-in battle records for a new player's first fights: the server only says to play one.
class QVWarRizhiLibs : public core::Single<QVWarRizhiLibs> {
 public:
  std::map<std::string, QVWarEffctData, std::less<>> infolist;

  void setData(platform::XmlElement root);                   // of two with one id the later stays
  const QVWarEffctData* getData(std::string_view id) const;  // null where there is none
  void freedata() { infolist.clear(); }
};

void registerCannedRecords(Tables& tables);

}  // namespace model
