#pragma once

// Shows in a text how long something will still take. It counts from the moment it is started, by
// the clock and not by its ticks. The time that the player spends in another application counts
// too, even if it was started by a reply that was under way meanwhile and tells old figures.
//
//   ui::Countdown left_{*this, "text_time"};  // or with a format, such as core::timeStrfen
//   addListener(left_.ended, [this] { showFinished(); });
//   left_.start(reply.real("lefttime"));
//
// Where only the server knows what follows:
//
//   left_.askAtEnd([] { ui_xl_open(); });

#include "core/formatting.h"
#include "ui/blocks/block.h"

namespace ui {

class Countdown : public Block {
 public:
  using Format = std::function<std::string(double seconds)>;  // gives markup; 0 is the end

  // Without a text it counts unseen.
  explicit Countdown(Window& owner, std::string text = "", Format format = core::timeStr);

  platform::Signal<> ended;  // the time has run down
  // Calls `ask` in place of that signal, and again after each such time until the countdown is
  // started or stopped: the server may refuse.
  void askAtEnd(std::function<void()> ask, Duration again = 10s) {
    ask_ = std::move(ask);
    again_ = again;
  }

  // A countdown that starts at 0 is silent by default. With `Ends` it comes to its end a second
  // later, so that a server which always says 0 isn't asked without pause.
  enum class AtZero { Silent, Ends };
  void start(double seconds, AtZero atZero = AtZero::Silent);
  void stop();          // the text stays as it is
  double left() const;  // in whole seconds, as shown; 0 when it doesn't run

 private:
  Duration remaining() const;
  void show(double seconds);
  void tick();
  void tickAfter(Duration time);
  void pause();
  void resume();
  void catchUp();

  const Format format_;
  std::function<void()> ask_;
  Duration again_{};
  display::Text* text_ = nullptr;
  platform::Timer& timer_;
  std::optional<Duration> end_;       // the end on the steady clock, while it runs
  double endForServer_ = 0;           // the same moment in the server's time
  std::optional<Duration> pausedAt_;  // the steady clock may stand still in the background
};

}  // namespace ui
