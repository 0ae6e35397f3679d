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
  actions::Centres centres{[this](const std::string& query, net::ReplyHandler handler) {
    const bool waits = std::ranges::count(waiting_, query, &Waiting::query) > 0;
    if (dropsCommands || waits) return false;
    waiting_.push_back({query, std::move(handler)});
    return true;
  }};
  bool dropsCommands = false;

  ~CommandFixture() override { leave(); }

  // Those that await their reply, with a blank after each and without the usual "type=3000&ac=".
  std::string commands() const {
    constexpr std::string_view USUAL = "type=3000&ac=";
    std::string all;
    for (const auto& [query, handler] : waiting_)
      all += query.substr(query.starts_with(USUAL) ? USUAL.size() : 0) + " ";
    return all;
  }

  // To the oldest of them. With an "errorNum" it is an error.
  void answer(std::string_view json) {
    ASSERT_FALSE(waiting_.empty()) << "no command awaits " << json;
    net::Reply reply(platform::Json::parse(json));
    reply.result = !reply.has("errorNum");
    const net::ReplyHandler handler = std::move(waiting_.front().handler);
    waiting_.pop_front();
    platform::attempt(handler, reply);
  }
  void forgetCommands() { waiting_.clear(); }

  // Since it was last asked for: "2 银币\t+200|".
  std::string toasts() { return std::exchange(toasts_, ""); }

 private:
  struct Waiting {
    std::string query;
    net::ReplyHandler handler;
  };
  std::deque<Waiting> waiting_;
  std::string toasts_;
  const platform::Subscription toasted_ =
      bus.addEventListener(core::TOP_TIP_ALERT, [this](const core::Toast& toast) {
        toasts_ += std::to_string(int(toast.colortype)) + " " + toast.info_msg + "|";
      });
};
