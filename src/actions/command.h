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
// into the game, not to the window that asked: they capture values, and tell windows by events. An
// event about one city, piece or page names it: `tell(event, city)`.
// Steps that many commands share are in actions/steps.h.

#include <concepts>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "actions/action_center.h"

namespace actions {

using net::Reply;

// One thing to do when the reply comes: a function that takes the reply, or no argument.
struct Step : net::ReplyHandler {
  Step(std::invocable<const Reply&> auto run) : net::ReplyHandler(std::move(run)) {}
  Step(std::invocable<> auto run) : net::ReplyHandler([run](const Reply&) { run(); }) {}
};

// The value of a key in a query. Texts are percent-encoded, so that a player's text can't add a key
// of its own; plain ids and comma-separated lists pass unchanged.
struct Value {
  Value(std::string_view value);
  Value(const std::string& value) : Value(std::string_view(value)) {}
  Value(const char* value) : Value(std::string_view(value)) {}
  Value(std::integral auto value) : text(std::to_string(value)) {}
  Value(double value);
  static Value encoded(std::string text);  // for a text that is already encoded
  std::string text;
};

class [[nodiscard]] Command {
 public:
  explicit Command(std::string_view name, int type = 3000);
  // For a command whose query doesn't begin with "type" and "ac": give the keys in sending order.
  static Command inOrder(std::initializer_list<std::pair<std::string_view, Value>> keys);
  Command with(std::string_view key, const Value& value) &&;

  // For what the player has seen and the query doesn't say: which thing or person he gets. `seen`
  // tells it from the records, now and again when the command's turn to leave has come, since an
  // earlier reply may have changed it. Then nothing is sent, a toast tells him, and the steps run
  // as after an error, except that `toast` stays quiet. Leave out what he has chosen himself, and
  // what rises with each of his own taps, such as a level and its silver.
  //
  //   .ifStill([id] { return positionOf(id); })
  template <std::invocable Seen>
  Command ifStill(Seen seen) && {
    return std::move(*this).onlyIf([seen, atTap = seen()] { return seen() == atTap; });
  }
  // The same for what it costs him, in gold, in substitutes or otherwise. He doesn't mind if that
  // is less by now.
  //
  //   .ifNoDearer([] { return info().nextTryPrice; })
  template <std::invocable Cost>
  Command ifNoDearer(Cost cost) && {
    return std::move(*this).onlyIf([cost, atTap = cost()] { return cost() <= atTap; });
  }
  // The same for other conditions, or where he saw it at an earlier tap.
  Command onlyIf(std::function<bool()> holds) &&;

  Command urgent() &&;  // leaves before the commands that wait for their turn

  // Sends nothing while the guard flag is set. Sending sets it; it is cleared after the steps have
  // run, even if one throws.
  Command guard(ActionCenter::Guard guard) &&;
  // Like `guard`, but cleared before the steps run, so that a step may send the command again.
  Command guardUntilReply(ActionCenter::Guard guard) &&;

  // The busy cover shows until the steps have run.
  Command busy() &&;
  // The cover stays until the window that the steps open hides it, or until a step throws.
  Command busyUntilShown() &&;

  Command done(Step step) && { return std::move(*this).on(0, std::move(step)); }
  Command on(int ret, Step step) &&;
  Command otherwise(Step step) &&;  // runs at every other code, and after an error
  Command answered(Step step) &&;   // runs whatever the code is, but not after an error
  Command always(Step step) &&;     // runs even after an error, when the reply has no keys

  bool send() &&;  // false: the command was guarded or dropped, and no step will run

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
  std::vector<std::function<bool()>> holds_;
  bool urgent_ = false;
  ActionCenter::Guard guard_ = nullptr;
  bool releasesFirst_ = false;
  enum class Cover { None, UntilApplied, UntilShown } cover_ = Cover::None;
};

}  // namespace actions
