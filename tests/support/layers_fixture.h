#pragma once

#include "frame/layers.h"
#include "frame/loading_time_frame.h"
#include "frame/main_activity_frame.h"
#include "frame/window_frame.h"
#include "support/screen_fixture.h"

// The layers of an entry into the game. A test sets the screen and adds its rows, then enters.
struct LayersFixture : ScreenFixture {
  frame::WindowTable table = frame::WindowTable::ofTheGame();

  ~LayersFixture() override { leave(); }

  void enter() {
    leave();
    stage.add<frame::Layers>(table);
  }
  void leave() {
    stage.clear();
    toolkit.emptyBin();
  }

  static frame::WindowFrame& dialogs() { return frame::WindowFrame::getInstance(); }
  static frame::MainActivityFrame& pages() { return frame::MainActivityFrame::getInstance(); }
  static bool busy() { return frame::LoadingTimeFrame::getInstance().visible(); }
  static ui::Window* dialog(std::string_view name) {
    for (const auto& open : dialogs().windows())
      if (open.name == name) return open.window;
    return nullptr;
  }
};
