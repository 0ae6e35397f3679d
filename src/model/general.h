#pragma once

#include <cstdint>

namespace model {

struct QVWujiangData {
  std::int32_t severid = 0;
};

}  // namespace model
