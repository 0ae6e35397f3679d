/*
 * Runs the whole client headless for the benchmarks. `Loaded` turns it until the game reports that
 * it has loaded. `Veteran` goes on to log a practice player in and lets the first half minute pass
 * on a driven clock, so that measuring starts from a settled game.
 */
#include "whole_client.h"

#include "frame/window_frame.h"
#include "platform/log.h"
#include "support/hurry.h"

using namespace std::chrono_literals;

namespace {

core::Settings withoutLogin(core::Settings settings) {
  settings.platform = "mi";
  return settings;
}

}  // namespace

Loaded::Loaded(core::Settings settings, const platform::Clock& clock)
    : client({.settings = {},
              .storage = MORVANE_FILES "/.bench",
              .script = {},
              .width = 1080,
              .height = 1920,
              .headless = true},
             withoutLogin(std::move(settings)), clock) {
  bool loaded = false;
  // This event is the only way out of the loop below, which turns the client for as long as it
  // doesn't come.
  const auto waiting = game.loaded.subscribe([&] { loaded = true; });
  platform::setLogSink([](std::string_view) {});
  while (!loaded) client.turn(10ms);
  platform::setLogSink({});
}

FrameTime Loaded::measure(int frames, const std::function<void()>& happens) {
  const auto paint = [&] {
    happens();
    client.stage.drawInPlace(client.renderer.begin(1080, 1920));
    client.renderer.arrange();
  };
  return measureFrames(frames, paint, [&] {
    client.renderer.end();
    // Done after the frame is handed over, so its cost counts as filling, not painting.
    client.toolkit.emptyBin();
  });
}

Veteran::Veteran(bool withBar) {
  using namespace frame::steps;
  if (!withBar) at.game.windows.toolBar = nullptr;
  at.game.windows.page<Blank>("blank").then(add, name, show, hideBar);
  core::snsdata::getInstance().InitInfo(core::Fields(server.login("veteran")));
  clock.advance(1s);  // at the moment 0 the session counts as not begun
  at.game.initGameFrames();
  lives(30s);
  // Dialogs that opened during those 30 seconds would otherwise lie over what is measured.
  closeDialogs();
}

void Veteran::lives(platform::Duration time, const std::function<void()>& look) {
  hurry(at.client, clock, time, 250ms, look);
}

void Veteran::closeDialogs() {
  frame::WindowFrame::getInstance().closeWhere([](const auto&) { return true; });
}
