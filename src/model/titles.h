#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/single.h"
#include "model/property_list.h"
#include "model/tables.h"

namespace model {

// An honour that the server grants. The player's record holds the names of his own.
struct QVChenghaoData {
  std::int32_t id = 0;
  std::string name;  // as it stands in brackets beside a player's name
  std::string description;
  std::int32_t type = 0;
  std::string title;  // the headline of its row

  void setXmlData(const PropertyRow& row);
};

// All titles by their kind, each list from the lowest to the highest.
class QVChenghaoList : public core::Single<QVChenghaoList> {
 public:
  using Titles = std::vector<QVChenghaoData>;
  Titles listTypa1;                                // type 1: the arena
  Titles listTypa2;                                // type 2: VIP levels
  Titles listTypa4;                                // type 3
  Titles listTypa3wei, listTypa3shu, listTypa3wu;  // types 4 to 6: the nations
  Titles listTypa5;                                // type 7

  void setData(platform::XmlElement root);  // adds to what the lists hold
  void freedata();

 private:
  std::vector<Titles*> byType();  // the lists in the order of their types
};

void registerTitleTables(Tables& tables);

}  // namespace model
