/*
 * Answers the game's calls from the settings and the game's own HTTP requests. The answers wait in
 * due_ until a timer delivers them, so a caller never gets its callback inside its own call.
 */
#include "channel/local_sdk.h"

#include "net/http_request.h"
#include "platform/log.h"

namespace channel {
namespace {

constexpr std::size_t TRACED = 32;

}  // namespace

LocalSdk::LocalSdk(platform::Timers& timers, core::Settings::ChannelUser user)
    : user_(std::move(user)),
      delivery_(timers, std::chrono::milliseconds{1}, [this] { deliver(); }) {}

void LocalSdk::login(const std::string&) {
  if (user_.uin.empty()) {
    platform::log("nobody can log in: the settings name no channel_user");
    return answer("onLoginFailed", "");
  }
  answer("onLoginSuccess", {{"productCode", user_.app},
                            {"channelId", user_.sdk},
                            {"channelUserId", user_.uin},
                            {"token", user_.sess}});
}

void LocalSdk::httpGet(const std::string& address) {
  request_ = net::HTTPRequest::getInstance().fetchPage(
      address, std::nullopt, [this](const std::optional<std::string>& text) {
        // A request without a result is answered with an empty text, which the "yijie" login takes
        // as a failure.
        answer("executeHttpGet", text.value_or(""));
      });
}

void LocalSdk::setRoleData(const std::string& id, const std::string& name, const std::string& level,
                           const std::string& serverId, const std::string& serverName) {
  setData("role", id + "," + name + "," + level + "," + serverId + "," + serverName);
}

void LocalSdk::setData(const std::string& key, const std::string& json) {
  // The oldest report makes room, so the trace holds at most 32.
  if (trace.size() == TRACED) trace.pop_front();
  trace.push_back({key, json});
}

void LocalSdk::answer(std::string type, platform::Json data) {
  due_.push_back({std::move(type), 0, std::move(data)});
  delivery_.start();
}

// The timer is stopped and due_ emptied before the callbacks run. A callback may call the SDK
// again; its answer then goes into the fresh due_ and starts the timer anew, without disturbing
// this loop.
void LocalSdk::deliver() {
  delivery_.stop();
  for (const Callback& callback : std::exchange(due_, {})) called(callback);
}

}  // namespace channel
