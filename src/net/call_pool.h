#pragma once

#include <algorithm>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/json.h"
#include "platform/timers.h"

namespace net {

// A call that the message server makes, with its arguments as a list.
struct CallData {
  std::string method;
  platform::Json args;

  std::string toString() const { return "method=" + method; }
  static std::optional<CallData> parse(const platform::Json& value);
};

// What is registered for each call, in order, nothing twice.
template <class Value>
class CallRegister {
 public:
  void add(const std::string& name, Value value) {
    auto& values = values_[name];
    if (std::find(values.begin(), values.end(), value) == values.end())
      values.push_back(std::move(value));
  }
  void remove(const std::string& name, const Value& value) {
    if (const auto place = values_.find(name); place != values_.end())
      std::erase(place->second, value);
  }
  std::vector<Value> get(const std::string& name) const {
    const auto place = values_.find(name);
    return place == values_.end() ? std::vector<Value>{} : place->second;
  }

 private:
  std::map<std::string, std::vector<Value>> values_;
};

// A shared pointer, because functions can't be compared: `removeCallback` finds it by its address.
using CallHandler = std::shared_ptr<const std::function<void(const platform::Json& args)>>;

// Hands calls to those who are registered for them, one at a time.
class CallPool {
 public:
  explicit CallPool(platform::Timers& timers);

  void addCallback(const std::string& name, CallHandler callback) {
    callbacks_.add(name, std::move(callback));
  }
  void removeCallback(const std::string& name, const CallHandler& callback) {
    callbacks_.remove(name, callback);
  }
  std::vector<CallHandler> getCallback(const std::string& name) const {
    return callbacks_.get(name);
  }

  void addRequest(std::optional<CallData> call);
  void dispose();  // delivers all queued calls at once
  std::size_t size() const { return list_.size(); }

 private:
  void execute();  // delivers the oldest queued call

  CallRegister<CallHandler> callbacks_;
  std::deque<CallData> list_;
  platform::Timer timer_;
};

// The modules to which each call belongs.
class CallModPool {
 public:
  void addCallMod(const std::string& name, platform::Json module) {
    modules_.add(name, std::move(module));
  }
  void removeCallback(const std::string& name, const platform::Json& module) {
    modules_.remove(name, module);
  }
  std::vector<platform::Json> getCallMod(const std::string& name) const {
    return modules_.get(name);
  }

 private:
  CallRegister<platform::Json> modules_;
};

}  // namespace net
