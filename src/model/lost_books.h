#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "core/single.h"
#include "model/tables.h"

namespace model {

// How copies of one book are made into a lost book.
struct YjbsData {
  // The three texts below are an item's five digits, one separator, and a count.
  static std::int32_t itemOf(std::string_view field);
  static std::int32_t countOf(std::string_view field);

  double id = 0;         // the book that is used up
  std::int32_t num = 0;  // how many copies of it
  std::int32_t coin = 0;
  std::string books;   // what comes of it
  std::string breach;  // the breakthrough material that it takes
  std::string pellet;  // the pill that it takes
};

class YjbsList : public core::Single<YjbsList> {
 public:
  void setData(platform::XmlElement root);
  void freedata() { recipes_.clear(); }
  std::shared_ptr<const YjbsData> getById(double id) const;  // null for a book without a recipe

 private:
  std::map<std::string, std::shared_ptr<const YjbsData>> recipes_;
};

void registerLostBookTables(Tables& tables);

}  // namespace model
