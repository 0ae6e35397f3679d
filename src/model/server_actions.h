#pragma once

#include <string>

#include "core/single.h"

namespace model {

// Commands that the records send by themselves. The model may not include `src/actions`, which
// implements this interface.
class ServerActions : public core::Single<ServerActions> {
 public:
  virtual ~ServerActions() = default;
  virtual void GetLixianData() = 0;  // fetches what the idle fight won meanwhile
  virtual void ui_hd_info() = 0;     // fetches the activities
  virtual void kuang_chk_end() = 0;  // fetches the mine
  virtual void gamenoticemsg() = 0;  // fetches the timed notices
  virtual void sendsocketHeartbeat(const std::string& state) = 0;
};

}  // namespace model
