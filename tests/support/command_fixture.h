#pragma once

#include <deque>

#include "actions/centres.h"
#include "channel/local_sdk.h"
#include "channel/platform_center.h"
#include "net/http_request.h"
#include "support/layers_fixture.h"

// The layers, and commands that go nowhere: a test reads what was sent and gives the replies.
struct CommandFixture : LayersFixture {
  net::HTTPRequest http{network, timers, clock};
  channel::LocalSdk sdk{timers, {"7", "app", "guest", "key"}};
  channel::PlatformCenter adapter{core::Settings{}, sdk};
  actions::RecordActions recordActions;
  actions::Centres centres;
  bool dropsCommands = false;

  CommandFixture();
  ~CommandFixture() override;

  // The commands that await a reply, with a blank after each and without the usual "type=3000&ac=".
  std::string commands() const;

  // Answers the oldest command that waits. With an "errorNum" the reply is an error.
  void answer(std::string_view json);
  void forgetCommands() { waiting_.clear(); }

  // The toasts since they were last asked for, with their colours: "2 银币\t+200|".
  std::string toasts() { return std::exchange(toasts_, ""); }

 private:
  struct Waiting {
    std::string query;
    net::ReplyHandler handler;
    std::function<bool()> mayLeave;
  };
  bool take(const std::string& query, net::ReplyHandler handler, std::function<bool()> mayLeave,
            bool urgent);
  void letNextLeave();

  std::deque<Waiting> waiting_;
  std::string toasts_;
  platform::Subscription toasted_;
};
