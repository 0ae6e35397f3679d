#pragma once

// Shows in a text how long something will still take. It counts from the moment it is started, by
// the clock and not by its ticks; the time that the player spends in another application counts
// too.
//
//   ui::Countdown left_{*this, "text_time"};  // or with a format, such as core::timeStrfen
//   addListener(left_.ended, [this] { actions.refresh(); });
//   left_.start(reply.real("lefttime"));
//   left_.start(seconds, ui::Countdown::AtZero::Ends);  // `ended` comes even if no time is left

#include "core/formatting.h"
#include "ui/blocks/block.h"

namespace ui {

class Countdown : public Block {
 public:
  using Format = std::function<std::string(double seconds)>;  // gives markup; 0 is the end

  Countdown(Window& owner, std::string text, Format format = core::timeStr);

  platform::Signal<> ended;  // the time has run down

  // A countdown that starts at 0 is silent by default, because a handler that asks the server could
  // ask for ever. With `Ends` it signals `ended` on a later turn, never from within `start`.
  enum class AtZero { Silent, Ends };
  void start(double seconds, AtZero atZero = AtZero::Silent);
  void stop();          // the text stays as it is
  double left() const;  // in whole seconds, as shown; 0 when it doesn't run

 private:
  Duration remaining() const;
  void tick();
  void pause();
  void resume();

  const Format format_;
  display::Text* text_ = nullptr;
  platform::Timer& timer_;
  std::optional<Duration> end_;       // on the steady clock, while it runs
  std::optional<Duration> pausedAt_;  // the steady clock may stand still in the background
};

}  // namespace ui
