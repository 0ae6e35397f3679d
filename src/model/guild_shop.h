#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/single.h"
#include "model/property_list.h"
#include "model/tables.h"

namespace model {

// An offer of the guild's shop or of its warehouse.
struct ClanCangkuDataQV {
  double id = 0;
  double number = 0;  // the price, in contribution
  double itemid = 0;
  std::string name{};        // the table's own; screens show the catalogue's
  std::int32_t itemnum = 1;  // in the warehouse: how many are left

  void setXmlData(const PropertyRow& row);
};

// The guild's shop, whose goods never run out.
class ClanCangkuLib : public core::Single<ClanCangkuLib> {
 public:
  std::vector<ClanCangkuDataQV> complist;

  void setData(platform::XmlElement root);  // replaces all rows
  void freedata() { complist.clear(); }
};

void registerGuildTables(Tables& tables);

}  // namespace model
