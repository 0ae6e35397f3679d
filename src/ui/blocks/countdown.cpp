/*
 * Counts down to a fixed moment, with a timer set anew for each change of the figure. start() sets
 * that moment, and tick() shows the rest until none is left, then signals the end or asks. A pause
 * freezes the rest, and resuming or a reply may bring the end nearer.
 */
#include "ui/blocks/countdown.h"

#include <algorithm>

#include "core/events.h"
#include "display/toolkit.h"
#include "model/jdata.h"

namespace ui {
namespace {

Duration now() {
  return display::Toolkit::get().clock.now();
}

Duration span(double seconds) {
  constexpr double LONGEST = 1e10;  // so that no value from the server overflows a Duration
  const std::chrono::duration<double> time{seconds > 0 ? std::min(seconds, LONGEST) : 0};
  return std::chrono::duration_cast<Duration>(time);
}

}  // namespace

Countdown::Countdown(Window& owner, std::string text, Format format)
    : Block(owner), format_(std::move(format)), timer_(owner.every(1s, [this] { tick(); })) {
  // The window's timer must not tick before start().
  timer_.stop();
  if (!text.empty()) owner.whenBuilt([=, this] { text_ = owner_.ui<display::Text>(text); });
  owner.addListener(core::STOP_WAR_PROCESS, [this] { pause(); });
  owner.addListener(core::RESET_WAR_PROCESS, [this] { resume(); });
  owner.afterReplies([this] { catchUp(); });
}

void Countdown::start(double seconds, AtZero atZero) {
  stop();
  if (span(seconds) > 0s) {
    end_ = now() + span(seconds);
    endForServer_ = model::JData::getInstance().serverTime() + seconds;
    return tick();
  }
  show(0);
  if (atZero == AtZero::Silent) return;
  // The end is already reached, so the tick in a second finds nothing left and finishes.
  end_ = now();
  tickAfter(1s);
}

void Countdown::stop() {
  timer_.stop();
  end_ = pausedAt_ = std::nullopt;
}

Duration Countdown::remaining() const {
  // During a pause the rest is measured from its beginning and so stands still.
  return end_ ? std::max(*end_ - pausedAt_.value_or(now()), Duration{0}) : Duration{0};
}

double Countdown::left() const {
  return static_cast<double>(std::chrono::ceil<std::chrono::seconds>(remaining()).count());
}

void Countdown::show(double seconds) {
  if (text_) text_->setMarkup(format_(seconds));
}

// The next tick is timed for the moment when the figure changes, so late ticks don't add up.
void Countdown::tick() {
  const Duration rest = remaining();
  const auto shown = std::chrono::ceil<std::chrono::seconds>(rest);
  show(static_cast<double>(shown.count()));
  // With 4.3 s left the text says 5, and the next tick comes in 0.3 s, when it turns to 4.
  if (rest > 0s) return tickAfter(rest - (shown - 1s));
  if (!ask_) {
    // Stopped before the signal, so that a listener can start it again.
    stop();
    return ended();
  }
  // Set before asking, so that a start or stop made by `ask_` has the last word.
  tickAfter(again_);
  ask_();
}

void Countdown::tickAfter(Duration time) {
  timer_.stop();
  timer_.setInterval(time);
  timer_.start();
}

void Countdown::pause() {
  if (end_ && !pausedAt_) pausedAt_ = now();
  timer_.stop();
}

void Countdown::resume() {
  if (!pausedAt_) return;
  // Needs `pausedAt_` still set, for the rest as it was at the pause. With 60 s left then and a
  // `timeAdd` of 20, 40 remain.
  end_ = now() + remaining() - span(model::JData::getInstance().timeAdd);
  pausedAt_.reset();
  tick();
}

// The server tells whole seconds, so a countdown may end one late, but never early.
void Countdown::catchUp() {
  if (!end_ || pausedAt_) return;
  const Duration left = span(endForServer_ - model::JData::getInstance().serverTime()) + 1s;
  // Only ever shortens: 30 s by the server make 31, which replaces a rest of 45 but not one of
  // 30.5.
  if (left >= remaining()) return;
  end_ = now() + left;
  tick();
}

}  // namespace ui
