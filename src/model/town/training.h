#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "core/single.h"
#include "platform/xml.h"

namespace model {

// What one training gives and costs; each row has it for the potentials 1 to 5. A value that the
// document lacks is not-a-number.
struct XunlianData {
  struct Stage {
    double power, fangyu, shiwu, point, needtime, needcount;
  };
  std::array<Stage, 5> datas;

  void setData(platform::XmlElement row);
};

class XunlianLib : public core::Single<XunlianLib> {
 public:
  std::vector<XunlianData> list;  // the first is for those who have never trained

  void init(platform::XmlElement root);
  // The next training of one who has trained `count` times; null beyond the table.
  const XunlianData::Stage* getNextData(std::int32_t count, std::int32_t potential) const;
};

}  // namespace model
