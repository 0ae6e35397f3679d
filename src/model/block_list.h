#pragma once

#include <string>
#include <string_view>

namespace model {

// Somebody whose chat line has come. Both ids are his role's.
struct ChatSender {
  std::string id, sid, level, username, zhanli, headurl;
};

// Those whose lines the role that plays doesn't want to read. Only the device knows of them.
namespace SiliaoLib {

inline std::string keyOf(std::string_view roleId) {
  return "siliao_ids" + std::string(roleId);
}

bool isHave(std::string_view key);
void saveClientData(std::string_view key);
void removeID(std::string_view key);

}  // namespace SiliaoLib
}  // namespace model
