#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>
#include <ctime>

#include "app/game.h"
#include "app/tree_listing.h"
#include "core/memory.h"
#include "display/scroller.h"
#include "frame/top_alert_frame.h"
#include "frame/window_frame.h"
#include "measure.h"
#include "support/places.h"
#include "whole_client.h"

namespace {

using namespace std::chrono_literals;

// A frame of the sample dialog while its list goes by, with 10,000 rows and with 8.
void scrolling_10000_rows(benchmark::State& state) {
  Loaded at;
  at.game.showWithoutRole("gallery");
  core::openWindow("gallery_dialog");
  const auto find = [&](const char* id) { return app::findById(at.client.stage, id); };
  display::Scroller* list = nullptr;
  for (auto* child : static_cast<display::Container*>(find("list"))->children())
    if (!list) list = dynamic_cast<display::Scroller*>(child);
  const auto scroll = [&] {
    const auto on = [&] {
      list->setPosition({0, std::fmod(list->position().y + 60, list->limit().y)});
    };
    return at.measure(40, on).painting;
  };
  state.counters["with_8_ms"] = scroll();
  static_cast<ui::BrelNewButton*>(find("tab3"))->triggered();
  list->setPosition({0, list->limit().y / 2});
  for (auto _ : state) state.SetIterationTime(scroll() / 1000);
  state.counters["points_long"] = list->limit().y;
  state.counters["calls"] = double(at.client.renderer.counts().drawCalls);
}
BENCHMARK(scrolling_10000_rows)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

// A frame of the page that shows, while it moves.
void measurePage(Loaded& at, benchmark::State& state) {
  FrameTime frame;
  for (auto _ : state) {
    frame = at.measure(40, [&] { at.client.toolkit.motion.advance(16ms); });
    state.SetIterationTime(frame.painting / 1000);
  }
  const std::size_t calls = at.client.renderer.counts().drawCalls;
  state.counters["calls"] = double(calls);
  state.counters["filling_ms"] = frame.filling;
  state.SetLabel(frame.painting <= 1 && calls <= 20 ? "within its budget" : "OVER ITS BUDGET");
}

void at_home(benchmark::State& state) {
  Veteran veteran;
  if (!app::findById(veteran.at.client.stage, "wings"))
    return state.SkipWithError("he didn't come home");
  measurePage(veteran.at, state);
}
BENCHMARK(at_home)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

// With a full log, and a skill in the air.
void in_a_fight(benchmark::State& state) {
  Veteran veteran;
  veteran.lives(30s);
  core::openPage("qvwarwindow");
  for (int second = 0; !shownAs(veteran.at.client.stage, "SkillSprit"); ++second) {
    if (second == 300) return state.SkipWithError("nobody used a skill");
    veteran.lives(1s, Veteran::closeDialogs);
  }
  measurePage(veteran.at, state);
}
BENCHMARK(in_a_fight)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

// An hour of the idle fight under a still page, by a driven clock. The time is that of all threads,
// the server's too, in the turns that draw nothing. The toasts of the rewards are seen, and so
// drawn.
void an_hour_unseen(benchmark::State& state) {
  Veteran veteran(false);  // the badges of the bar never stand still
  app::Client& client = veteran.at.client;
  core::openPage("blank");
  veteran.lives(5min, Veteran::closeDialogs);
  const double memory = double(core::memoryInKilobytes());
  double unseen = 0, needless = 0, turns = 0;
  std::clock_t then = std::clock();
  std::size_t frames = client.frames();
  int quiet = 0;
  for (auto _ : state) {
    veteran.lives(1h, [&] {
      const bool told = !frame::TopAlertFrame::getInstance().children().empty() ||
                        !frame::WindowFrame::getInstance().windows().empty();
      Veteran::closeDialogs();
      quiet = told || (quiet <= 2 && client.owesFrame()) ? 0 : quiet + 1;
      const bool drawn = std::exchange(frames, client.frames()) != client.frames();
      if (drawn) glFinish();
      const double taken = double(std::clock() - then) / CLOCKS_PER_SEC;
      then = std::clock();
      unseen += drawn ? 0 : taken;
      needless += drawn && quiet > 2;
      ++turns;
    });
    state.SetIterationTime(unseen);
  }
  state.counters["percent_driven"] = unseen / 36;

  // Sleeping and waking cost too: half a minute more at the pace of the real clock.
  double awake = 0;
  for (const auto end = veteran.clock.now() + 30s; veteran.clock.now() < end;) {
    const platform::Duration began = platform::SYSTEM_CLOCK.now();
    frames = client.frames();
    then = std::clock();
    client.turn(1s);
    if (frames == client.frames())
      awake += double(std::clock() - then) / CLOCKS_PER_SEC;
    else
      glFinish();
    veteran.clock.advance(platform::SYSTEM_CLOCK.now() - began);
  }
  const double percent = awake / 0.3;
  state.counters["percent_of_a_core"] = percent;
  state.counters["frames_without_toast"] = needless;
  state.counters["turns_a_second"] = turns / 3600;
  state.counters["grown_KB"] = double(core::memoryInKilobytes()) - memory;
  state.SetLabel(percent <= 2 && needless == 0 ? "within its budget" : "OVER ITS BUDGET");
}
BENCHMARK(an_hour_unseen)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
