#pragma once

#include <string>
#include <string_view>

namespace model {

// The sender of a chat line. `id` and `sid` both hold the id of the sender's role.
struct ChatSender {
  std::string id, sid, level, username, zhanli, headurl;
};

// The players whose chat lines the current role has blocked. The list is stored on the device only.
namespace SiliaoLib {

inline std::string keyOf(std::string_view roleId) {
  return "siliao_ids" + std::string(roleId);
}

bool isHave(std::string_view key);
void saveClientData(std::string_view key);
void removeID(std::string_view key);

}  // namespace SiliaoLib
}  // namespace model
