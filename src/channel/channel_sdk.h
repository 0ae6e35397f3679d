#pragma once

#include <string>

#include "platform/json.h"
#include "platform/signal.h"

namespace channel {

struct Callback {
  std::string type;  // "onLoginSuccess", "exitApp" ...
  int code = 0;
  platform::Json data{};
};

// What the SDK of the distribution channel does for the game. No call has a result: whatever comes
// back is a callback, on a later turn.
class ChannelSdk {
 public:
  virtual ~ChannelSdk() = default;

  platform::Signal<const Callback&> called;

  virtual void init() = 0;
  virtual void login(const std::string& type) = 0;
  virtual void httpGet(const std::string& address) = 0;
  virtual void setRoleData(const std::string& id, const std::string& name, const std::string& level,
                           const std::string& serverId, const std::string& serverName) = 0;
  virtual void setData(const std::string& key, const std::string& json) = 0;
  virtual void logout() = 0;
  virtual void exit() = 0;
  virtual void pause() = 0;
  virtual void resume() = 0;
  virtual void stop() = 0;
  virtual void destroy() = 0;
  virtual void release() = 0;  // no callback comes any more
};

}  // namespace channel
