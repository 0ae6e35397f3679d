/*
 * Collects a command's query, conditions and reply steps through chained calls, then queues it
 * through the centre's channel. Each chained call takes an expiring object and moves it on, so a
 * command is built and sent in one expression. Sending copies it into the reply handler, which
 * later runs the fitting steps in their written order. Guard flags live in the shared centre, so
 * two commands with the same flag hold each other back.
 */
#include "actions/command.h"

#include <algorithm>

#include "core/events.h"
#include "core/language.h"
#include "model/jdata.h"
#include "net/command_watch.h"
#include "net/form.h"

namespace actions {

Value::Value(std::string_view value) : text(net::formEncoded(value)) {}
Value::Value(double value) : Value(core::toText(value)) {}

// Replaces the text after construction, because the text constructor encodes and would turn a
// ready %20 into %2520.
Value Value::encoded(std::string text) {
  Value value("");
  value.text = std::move(text);
  return value;
}

Command::Command(std::string_view name, int type)
    : Command(inOrder({{"type", type}, {"ac", name}})) {}

Command Command::inOrder(std::initializer_list<std::pair<std::string_view, Value>> keys) {
  Command command;
  for (const auto& [key, value] : keys) command = std::move(command).with(key, value);
  return command;
}

// Only the value is encoded; the key goes in as written. Two calls give type=3000&ac=s_task_list.
Command Command::with(std::string_view key, const Value& value) && {
  if (!query_.empty()) query_ += '&';
  query_.append(key).append("=").append(value.text);
  return std::move(*this);
}

Command Command::onlyIf(std::function<bool()> holds) && {
  holds_.push_back(std::move(holds));
  return std::move(*this);
}

Command Command::urgent() && {
  urgent_ = true;
  return std::move(*this);
}

Command Command::guard(ActionCenter::Guard guard) && {
  guard_ = guard;
  return std::move(*this);
}

Command Command::guardUntilReply(ActionCenter::Guard guard) && {
  releasesFirst_ = true;
  return std::move(*this).guard(guard);
}

Command Command::busy() && {
  cover_ = Cover::UntilApplied;
  return std::move(*this);
}

Command Command::busyUntilShown() && {
  cover_ = Cover::UntilShown;
  return std::move(*this);
}

Command Command::on(int ret, Step step) && {
  branches_.push_back({When::Code, ret, std::move(step)});
  return std::move(*this);
}

Command Command::otherwise(Step step) && {
  branches_.push_back({When::NoOtherCode, 0, std::move(step)});
  return std::move(*this);
}

Command Command::answered(Step step) && {
  branches_.push_back({When::Answered, 0, std::move(step)});
  return std::move(*this);
}

Command Command::always(Step step) && {
  branches_.push_back({When::Always, 0, std::move(step)});
  return std::move(*this);
}

// The handler may keep a reference to the centre: it outlives the connector that calls the handler.
bool Command::send() && {
  ActionCenter& centre = ActionCenter::getInstance();
  const auto handler = [command = *this, &centre](const Reply& reply) {
    const auto ended = net::CommandWatch::answered(command.query_);
    const auto finish = [&ended](bool succeeded) {
      ended(succeeded);
      model::JData::getInstance().replied();
    };
    try {
      if (reply.unsent) core::alertWindowQV(core::Language::getstr("text_changed"));
      command.apply(reply, centre);
    } catch (...) {
      // A step that throws counts as a failure, even at code 0.
      finish(false);
      throw;
    }
    finish(reply.ret() == 0);
  };
  const auto mayLeave = [holds = holds_] {
    return std::ranges::all_of(holds, [](const auto& each) { return each(); });
  };
  // The guard is tested first, so a guarded command never reaches the channel. The flag and the
  // cover are set only once the channel has accepted the query, since a dropped one gets no reply
  // that would clear them.
  if ((guard_ && centre.*guard_) || !centre.jnet(query_, handler, mayLeave, urgent_)) {
    net::CommandWatch::join(query_);
    return false;
  }
  net::CommandWatch::sent(query_);
  if (guard_) centre.*guard_ = true;
  if (cover_ != Cover::None) core::send(core::SHOW_BUSY);
  return true;
}

void Command::apply(const Reply& reply, ActionCenter& centre) const {
  const auto named = [ret = reply.ret()](const Branch& branch) {
    return branch.when == When::Code && branch.ret == ret;
  };
  // With on(3), otherwise and always, code 3 runs the first and the last, and code 5 runs
  // otherwise and always.
  const bool other = std::ranges::none_of(branches_, named);
  const auto finish = [&](bool brokeOff) {
    if (guard_ && !releasesFirst_) centre.*guard_ = false;
    if (cover_ == Cover::UntilApplied || (cover_ == Cover::UntilShown && brokeOff))
      core::send(core::HIDE_BUSY);
  };

  // Needs no null check: releasesFirst_ is set only by guardUntilReply, which stores a guard as
  // well.
  if (releasesFirst_) centre.*guard_ = false;
  try {
    for (const Branch& branch : branches_)
      if (named(branch) || branch.when == When::Always ||
          (branch.when == When::NoOtherCode && other) ||
          (branch.when == When::Answered && reply.result))
        branch.step(reply);
  } catch (...) {
    finish(true);
    throw;
  }
  finish(false);
}

}  // namespace actions
