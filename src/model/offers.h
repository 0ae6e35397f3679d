#pragma once

#include <map>
#include <string>
#include <string_view>

#include "core/single.h"
#include "model/tables.h"

namespace model {

struct ThlbData {
  double id = 0;  // the gift pack's item id
  // "kind,id,count|...": "money" and "coin", whose id is 0, "gem", "pack" and "wjzb".
  std::string items;

  void setXmlData(platform::XmlElement offer);
};

// What is in each gift pack.
class ThlbList : public core::Single<ThlbList> {
 public:
  std::map<std::string, ThlbData, std::less<>> list;

  void setData(platform::XmlElement root);  // the last of an id stays
  const ThlbData* getById(std::string_view id) const;
};

void registerOfferTables(Tables& tables);

}  // namespace model
