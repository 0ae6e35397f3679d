#include <benchmark/benchmark.h>
#include <ctime>

#include "app/game.h"
#include "app/tree_listing.h"
#include "display/scroller.h"
#include "measure.h"
#include "platform/log.h"
#include "practice_server/server.h"

namespace {

using namespace std::chrono_literals;

// The client when it has loaded. Its channel logs nobody in by itself.
struct Loaded {
  app::Client client;
  app::Game game{client};

  explicit Loaded(core::Settings settings = {})
      : client({.settings = {},
                .storage = MORVANE_FILES "/.bench",
                .script = {},
                .width = 1080,
                .height = 1920,
                .headless = true},
               (settings.platform = "mi", settings)) {
    bool loaded = false;
    const auto waiting = game.loaded.subscribe([&] { loaded = true; });
    platform::setLogSink([](std::string_view) {});
    while (!loaded) client.turn(10ms);
    platform::setLogSink({});
  }

  // What happens, and the frame that follows it.
  FrameTime measure(int frames, const std::function<void()>& happens) {
    return measureFrames(
        frames, [&] { happens(), client.stage.drawInPlace(client.renderer.begin(1080, 1920)); },
        [&] { client.renderer.end(), client.toolkit.emptyBin(); });
  }
};

struct Blank final : ui::GameNewWindow {};

// From the event to the first frame, for each window and page of the game: `first_ms` with its
// layout still to be read and its pictures and letters to be brought, the time itself when it is
// opened again. Both are those of the slowest one.
void opening_a_window(benchmark::State& state) {
  constexpr double BUDGET = 50;
  using namespace frame::steps;
  Loaded at;
  frame::WindowTable& table = at.game.windows;
  table.page<Blank>("blank").then(add, name, show);
  at.game.showWithoutRole("gallery");
  core::openPage("blank");
  at.measure(1, [] {});

  double first = 0, again = 0;
  std::string slowest;
  const auto time = [&](const std::string& window, const std::function<void()>& open) {
    if (const double taken = at.measure(1, open).painting; taken > first)
      first = taken, slowest = window;
    again = std::max(again, at.measure(9, open).painting);
  };
  for (auto _ : state) {
    for (const auto& row : table.pages)
      time(row.first, [&] { core::openPage("blank"), core::openPage(row.first); });
    for (const auto& row : table.dialogs) {
      const auto close = [&] { core::send(core::CLOSE_WINDOW, row.first); };
      time(row.first, [&] { close(), core::openWindow(row.first); });
      close();
    }
    state.SetIterationTime(again / 1000);
  }
  state.counters["first_ms"] = first;
  state.SetLabel(slowest + (first <= BUDGET ? ", within its budget" : ", OVER ITS BUDGET"));
}
BENCHMARK(opening_a_window)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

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

// The real home page of the practice server's veteran: a frame while he breathes, and what the
// client does in two seconds while another page covers it.
void at_home(benchmark::State& state) {
  using namespace frame::steps;
  practice::Server server;
  Loaded at(server.settings());
  at.game.windows.page<Blank>("blank").then(add, name, show, hideBar);
  core::snsdata::getInstance().InitInfo(core::Fields(server.login("veteran")));
  at.game.initGameFrames();
  const auto run = [&](platform::Duration time) {
    const std::size_t before = at.client.frames();
    for (const auto end = at.client.clock.now() + time; at.client.clock.now() < end;)
      at.client.turn(50ms);
    return static_cast<double>(at.client.frames() - before);
  };
  run(20s);  // until the greeting has gone by
  core::send(core::CLOSE_WINDOW, "qvbaogaowin");
  if (!app::findById(at.client.stage, "wings")) return state.SkipWithError("he didn't come home");

  FrameTime frame;
  for (auto _ : state) {
    frame = at.measure(40, [&] { at.client.toolkit.motion.advance(16ms); });
    state.SetIterationTime(frame.painting / 1000);
  }
  const std::size_t calls = at.client.renderer.counts().drawCalls;
  state.counters["calls"] = double(calls);
  state.counters["filling_ms"] = frame.filling;
  state.SetLabel(frame.painting <= 1 && calls <= 20 ? "within its budget" : "OVER ITS BUDGET");

  core::openPage("blank");
  run(200ms);
  const std::clock_t began = std::clock();
  state.counters["hidden_frames"] = run(2s);
  state.counters["hidden_percent"] = 50.0 * double(std::clock() - began) / CLOCKS_PER_SEC;
}
BENCHMARK(at_home)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
