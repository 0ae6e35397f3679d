#pragma once

#include <gtest/gtest.h>
#include <thread>

#include "app/game.h"
#include "app/script.h"
#include "practice_server/server.h"
#include "support/temporary_folder.h"
#include "support/unseen.h"
#include "support/window_names.h"

// The whole client on a clock of its own, and a real server to talk to. Only the windows of the
// way in and of the fight are real. Features are played with `PlayedFixture`, which draws no
// frames.
struct WholeClient {
  std::string events;  // a watch may write here until the game has ended
  const TemporaryFolder folder;
  practice::Server server = practice::Server::onAMorning();
  platform::VirtualClock clock;
  app::Client client;
  app::Game game{client};
  model::JData& root = model::JData::getInstance();
  core::snsdata& keys = root.getSnsData();

  explicit WholeClient(void (*adjust)(core::Settings&) = [](core::Settings&) {})
      : client(
            {.settings = {},
             .storage = folder.path,
             .script = {},
             .width = 135,
             .height = 240,
             .headless = true},
            [&] {
              core::Settings settings = server.settings();
              adjust(settings);
              return settings;
            }(),
            clock) {
    drawNoPixels();
    client.views = [this] { return game.views(); };
    StandIn::fillAllBut(
        game.windows,
        {"mainwin", "qvfirstname", "qvwarwindow", "alert", "qvbaogaowin", "qvkuaisuwar",
         "qvwarsaodangwin", "qvzhuanpanwarwin", "qvnanhuagetwin", "qvleveupwin"},
        StandIn::Opening::AtOnce);
  }

  // The game's time runs at most eight times as fast as the server's, for two minutes. It stands
  // still while the server works, so that a slow machine causes no time-out.
  template <class Condition>
  bool until(Condition happened) {
    for (int turn = 0; turn < 3000 && !happened(); ++turn) {
      const auto next = std::chrono::steady_clock::now() + std::chrono::milliseconds{5};
      client.turn(std::chrono::milliseconds{0});
      std::this_thread::sleep_until(next);
      server.waitWhileBusy();
      clock.advance(std::chrono::milliseconds{40});
    }
    return happened();
  }

  display::DisplayObject* view(std::string_view name) const {
    for (const app::View& each : game.views())
      if (each.name == name) return each.object;
    return nullptr;
  }
  bool shows(std::string_view name) const { return view(name) && view(name)->isShown(); }

  // Commands of a script.
  testing::AssertionResult play(std::initializer_list<std::string> lines) {
    app::Driver driver{client, {}};
    for (const std::string& line : lines) {
      const app::Step step = app::startCommand(driver, line);
      std::optional<app::Answer> answer;
      if (!until([&] { return answer || (answer = step()); }) || !answer->ok)
        return testing::AssertionFailure() << line << ": " << (answer ? answer->text : "no end");
    }
    return testing::AssertionSuccess();
  }
};
