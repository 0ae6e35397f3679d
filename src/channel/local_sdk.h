#pragma once

#include <deque>
#include <vector>

#include "channel/channel_sdk.h"
#include "core/settings.h"
#include "platform/timers.h"

namespace channel {

// Stands in for a channel's SDK on a machine that has none. It logs in the settings'
// `channel_user`, has no exit dialog of its own, and keeps the latest reports in `trace`.
class LocalSdk final : public ChannelSdk {
 public:
  LocalSdk(platform::Timers& timers, core::Settings::ChannelUser user);

  struct Report {
    std::string key;  // "role" for setRoleData
    std::string value;
  };
  std::deque<Report> trace;

  void init() override { answer("initResponse", {{"tag", "success"}, {"value", ""}}); }
  void login(const std::string& type) override;
  void httpGet(const std::string& address) override;
  void setRoleData(const std::string& id, const std::string& name, const std::string& level,
                   const std::string& serverId, const std::string& serverName) override;
  void setData(const std::string& key, const std::string& json) override;
  void exit() override { answer("exitApp", "onNoExiterProvide"); }
  void release() override { called.clear(); }
  void logout() override {}
  void pause() override {}
  void resume() override {}
  void stop() override {}
  void destroy() override {}

 private:
  void answer(std::string type, platform::Json data);
  void deliver();

  const core::Settings::ChannelUser user_;
  std::vector<Callback> due_;
  platform::Timer delivery_;
  platform::Subscription request_;  // a new httpGet cancels the one before
};

}  // namespace channel
