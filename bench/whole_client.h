#pragma once

#include <functional>

#include "app/game.h"
#include "measure.h"
#include "practice_server/server.h"

// The client at 1080 by 1920, when it has loaded. Its channel logs nobody in by itself.
struct Loaded {
  app::Client client;
  app::Game game{client};

  explicit Loaded(core::Settings settings = {},
                  const platform::Clock& clock = platform::SYSTEM_CLOCK);
  // What happens, and the frame that follows it.
  FrameTime measure(int frames, const std::function<void()>& happens);
};

// The practice server's veteran, at home since the greeting has gone by. He has a page "blank".
struct Veteran {
  practice::Server server;
  platform::VirtualClock clock;
  Loaded at{server.settings(), clock};

  explicit Veteran(bool withBar = true);
  void lives(
      platform::Duration time, const std::function<void()>& look = [] {});
  static void closeDialogs();
};

struct Blank final : ui::GameNewWindow {};
