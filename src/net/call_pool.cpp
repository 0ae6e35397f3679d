/*
 * Queues calls and delivers them from a timer, oldest first and one every 30 ms, so ten calls at
 * once are spread over about 300 ms. The timer starts with a new call and stops at the first tick
 * that finds the queue empty.
 */
#include "net/call_pool.h"

#include "core/convert.h"
#include "net/logger.h"
#include "net/string_util.h"

namespace net {

std::optional<CallData> CallData::parse(const platform::Json& value) {
  const auto method = value.is_object() ? value.find("method") : value.end();
  // The order matters: `method` may only be read once it is known to exist. A value that is no
  // object, such as 5, counts as "nosuch method".
  const char* fault = value.is_null()         ? "value=null"
                      : method == value.end() ? "nosuch method"
                      : method->is_null()     ? "method=null"
                                              : nullptr;
  if (!fault) return CallData{core::toText(*method), value.value("args", platform::Json::array())};
  Logger::warn(std::string("RequestData.parse:") + fault);
  return {};
}

CallPool::CallPool(platform::Timers& timers)
    : timer_(timers, std::chrono::milliseconds{30},
             [this] { list_.empty() ? timer_.stop() : execute(); }) {}

void CallPool::addRequest(std::optional<CallData> call) {
  if (!call) return;
  list_.push_back(std::move(*call));
  timer_.start();
}

void CallPool::dispose() {
  while (!list_.empty()) execute();
  timer_.stop();
}

void CallPool::execute() {
  // The call leaves the queue before its handlers run, and they are a copy, so a handler may queue
  // calls or change the registrations.
  const CallData call = std::move(list_.front());
  list_.pop_front();
  const std::vector<CallHandler> handlers = getCallback(call.method);
  if (handlers.empty()) Logger::warn(StringUtil::format("{0} not found callbacks", {call.method}));
  for (const CallHandler& handler : handlers) {
    try {
      (*handler)(call.args);
    } catch (const std::exception& fault) {
      Logger::warn(call.toString(), call.args, fault.what());
    }
  }
}

}  // namespace net
