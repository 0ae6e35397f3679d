#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "core/single.h"
#include "model/tables.h"
#include "platform/xml.h"

namespace model {

// One grade of a meridian: its bonus, and what the advance from it to the next grade takes.
struct JingMaiDataQV {
  std::string id;  // the grade
  std::string number;
  std::string txt_success, txt_failure;  // the two lines that tell the chance
  std::int32_t item = 0;                 // the material, of which one piece is spent
  std::int32_t cost = 0;                 // the gold that may be paid in place of the material
  std::int32_t per_success = 0;
  std::int32_t icon = 0;
  std::int32_t money_number = 0;  // the silver that is paid in either case
  std::int32_t per = 0;           // the bonus, in percent
  std::string txt_explain;
};

class JingMaiLibQV : public core::Single<JingMaiLibQV> {
 public:
  using Grade = std::shared_ptr<const JingMaiDataQV>;

  void setData(platform::XmlElement root);
  void freedata() { list.clear(); }
  Grade getData(std::int32_t grade) const;  // null for a grade without a row

  std::map<std::string, Grade, std::less<>> list;
};

void registerMeridianTables(Tables& tables);

}  // namespace model
