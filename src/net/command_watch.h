#pragma once

// Tells when the commands that a function sends have ended, whatever their steps do with the
// replies. So a window can wait for a command that sends no event when it is refused.
//
//   net::CommandWatch::run(shop_open, [](bool succeeded) { ... });

#include <functional>
#include <memory>
#include <string>

namespace net {

class CommandWatch {
 public:
  using Ended = std::function<void(bool succeeded)>;

  // Calls `ask` at once, and `ended` after the steps of the last command that it sent. They have
  // succeeded if every reply had code 0 and no step threw. If `ask` sent nothing, that has failed:
  // `ended` is called at once, and `run` returns false.
  static bool run(const std::function<void()>& ask, Ended ended);

  // For actions::Command. A query that is on its way already isn't sent again: the current watch
  // then joins those that wait for its reply.
  static void sent(const std::string& query);
  static void join(const std::string& query);
  // Takes out those that wait for this query, before its steps run: a step may send it again. Call
  // the result after the steps.
  static Ended answered(const std::string& query);
  static void forgetAll();  // no reply will come any more

 private:
  void end(bool succeeded);

  Ended ended_;
  int awaited_ = 0;
  bool succeeded_ = true;
};

}  // namespace net
