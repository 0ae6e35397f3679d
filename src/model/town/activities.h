#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/fields.h"
#include "core/single.h"

namespace model {

// An activity of the older town.
struct HuodongData {
  std::int32_t index = 0;  // its row in the server's list
  std::int32_t id = 0;
  double startday = 0, endday = 0;  // server times
  std::string title;
};

class HuodongLib : public core::Single<HuodongLib> {
 public:
  std::vector<HuodongData> list;

  void addData(const std::vector<core::Fields>& rows);  // replaces all that it held
  const HuodongData* getData(std::int32_t id) const;    // the first of that id, or null
  std::vector<std::int32_t> indexlist() const;          // the activities' ids
  std::size_t total() const { return list.size(); }
};

}  // namespace model
