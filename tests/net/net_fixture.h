#pragma once

#include <gtest/gtest.h>

#include "core/events.h"
#include "core/game.h"
#include "core/snsdata.h"
#include "net/http_request.h"
#include "platform/log.h"
#include "support/server.h"
#include "support/turns.h"

namespace net {

// The layer under test between a real server on this machine and a clock that is moved by hand.
struct NetFixture : testing::Test {
  platform::VirtualClock clock;
  platform::Timers timers{clock};
  platform::Network network;
  core::ViewControl bus;
  core::snsdata keys;
  core::Game game;
  HTTPRequest http{network, timers, clock};
  std::string log;  // a line for each thing that has happened

  NetFixture() {
    platform::setLogSink([](std::string_view) {});
    bus.watch = [this](std::string_view event) { note(event); };
    listeners_[0] = bus.addEventListener(core::SHOW_RECONNECT, [this](auto& text) { note(text); });
    listeners_[1] = bus.addEventListener(core::OPEN_WINDOW, [this](auto& window) {
      note(window.windowName + ": " + std::any_cast<const core::Alert&>(window.data).text());
    });
  }

  ~NetFixture() override { platform::setLogSink({}); }

  void note(std::string_view line) { log += std::string(line) + "\n"; }
  std::string takeLog() { return std::exchange(log, {}); }

  void pass(platform::Duration time) {
    for (; time > platform::Duration{0}; time -= std::chrono::milliseconds{100}) {
      clock.advance(std::chrono::milliseconds{100});
      timers.update();
    }
  }

 private:
  platform::Subscription listeners_[2];
};

}  // namespace net
