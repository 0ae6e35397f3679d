#pragma once

#include "frame/layers.h"
#include "frame/loading_time_frame.h"
#include "frame/main_activity_frame.h"
#include "frame/town/top_roll_frame.h"
#include "frame/window_frame.h"
#include "support/screen_fixture.h"

// The layers of an entry into the game. A test sets the screen and adds its rows, then enters.
struct LayersFixture : ScreenFixture {
  frame::WindowTable table = frame::WindowTable::ofTheGame();
  std::optional<frame::TopRollFrame> viewport;  // made at the first entry

  LayersFixture() { clock.advance(OFF_BEAT); }
  ~LayersFixture() override { leave(); }

  void enter() {
    leave();
    if (!viewport) viewport.emplace();
    stage.add<frame::Layers>(table);
  }
  void leave() {
    stage.clear();
    toolkit.emptyBin();
  }

  // Nothing moves, and no timer ticks but the session's clock. It takes two seconds to find out.
  bool asleep() {
    bool ticked = toolkit.motion.moving();
    for (int second = 0; second < 2; ++second) {
      const platform::Duration whole = std::chrono::seconds{1};
      const platform::Duration rest = whole - (clock.now() - sessionBegan_) % whole;
      ticked |= timers.untilNext(rest) < rest;
      pass(rest, rest);
    }
    clock.advance(OFF_BEAT);
    return !ticked;
  }

  static frame::WindowFrame& dialogs() { return frame::WindowFrame::getInstance(); }
  static frame::MainActivityFrame& pages() { return frame::MainActivityFrame::getInstance(); }
  static bool busy() { return frame::LoadingTimeFrame::getInstance().visible(); }
  static ui::Window* dialog(std::string_view name) {
    for (const auto& open : dialogs().windows())
      if (open.name == name) return open.window;
    return nullptr;
  }

 private:
  // So that no other timer hides behind the ticks of the session's clock.
  static constexpr std::chrono::milliseconds OFF_BEAT{1};
  const platform::Duration sessionBegan_ = clock.now();
};
