#pragma once

// The one way to send a command and apply its reply:
//
//   void bangpai_jiaru(const std::string& gname) {
//     Command("s_gang_jiaru")
//         .with("gname", gname)
//         .done([](const Reply& reply) { /* records first, then events */ })
//         .on(3, toast("qv_ac_47"))
//         .on(10, bangpai_colse)
//         .otherwise(toast("qv_ac_50"))
//         .send();
//   }
//
// The steps that fit a reply run in the order in which they are written. They belong to the entry
// into the game, not to the window that asked: they capture values, and tell windows by events.
// What many of them do stands in actions/steps.h.

#include <concepts>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "actions/action_center.h"

namespace actions {

using net::Reply;

// A step takes the reply, or nothing.
struct Step : net::ReplyHandler {
  Step(std::invocable<const Reply&> auto run) : net::ReplyHandler(std::move(run)) {}
  Step(std::invocable<> auto run) : net::ReplyHandler([run](const Reply&) { run(); }) {}
};

// What stands behind a key. No text can add another key: it is encoded, but for ids and lists.
struct Value {
  Value(std::string_view value);
  Value(const std::string& value) : Value(std::string_view(value)) {}
  Value(const char* value) : Value(std::string_view(value)) {}
  Value(std::integral auto value) : text(std::to_string(value)) {}
  Value(double value);
  static Value encoded(std::string text);  // by another rule already
  std::string text;
};

class [[nodiscard]] Command {
 public:
  explicit Command(std::string_view name, int type = 3000);
  // For those whose keys don't follow "type" and "ac": all of them, in their order on the wire.
  static Command inOrder(std::initializer_list<std::pair<std::string_view, Value>> keys);
  Command with(std::string_view key, const Value& value) &&;

  // Nothing is sent while the guard is set. It is released after the steps, however they end.
  Command guard(ActionCenter::Guard guard) &&;
  Command guardUntilReply(ActionCenter::Guard guard) &&;  // before them: they may send it again

  // The busy cover shows until the steps have run.
  Command busy() &&;
  Command busyUntilShown() &&;  // or until what they open ends it; still, not if they break off

  Command done(Step step) && { return std::move(*this).on(0, std::move(step)); }
  Command on(int ret, Step step) &&;
  Command otherwise(Step step) &&;  // for every other code, and for an error
  Command answered(Step step) &&;   // whatever the code, but not for an error
  Command always(Step step) &&;     // even for an error, whose keys are all absent

  bool send() &&;  // false: it was guarded or dropped, and nothing follows from it

 private:
  Command() = default;
  enum class When { Code, NoOtherCode, Answered, Always };
  struct Branch {
    When when;
    int ret;
    Step step;
  };
  void apply(const Reply& reply, ActionCenter& centre) const;

  std::string query_;
  std::vector<Branch> branches_;
  ActionCenter::Guard guard_ = nullptr;
  bool releasesFirst_ = false;
  enum class Cover { None, UntilApplied, UntilShown } cover_ = Cover::None;
};

}  // namespace actions
