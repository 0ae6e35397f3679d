#pragma once

#include <cstdint>
#include <string>

namespace model {

// Everything that is known of a role outside its bag and its generals.
struct UserInfo {
  std::string headUrl;
  std::string myName;
  std::string sid = "0";
  std::int32_t level = 0;
  bool isFirst = false;
};

struct HostInfo {};

}  // namespace model
