#pragma once

#include <cstdint>

namespace model {

struct MapData {
  std::int32_t bgid = 0;  // the picture behind the town
};

}  // namespace model
