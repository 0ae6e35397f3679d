#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "app/game.h"
#include "display/scroller.h"
#include "frame/main_activity_frame.h"
#include "measure.h"
#include "platform/log.h"

namespace {

using namespace std::chrono_literals;

// The client at the gallery, which needs no server.
struct AtTheGallery {
  app::Client client{{.settings = {},
                      .storage = MORVANE_FILES "/.bench",
                      .script = {},
                      .width = 1080,
                      .height = 1920,
                      .headless = true},
                     {}};
  app::Game game{client};

  AtTheGallery() {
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

// From the event to the first frame, for each window of the game: `first_ms` with its layout still
// to be read and its letters to be drawn, the time itself when it is opened again. Both are those
// of the slowest window.
void opening_a_window(benchmark::State& state) {
  constexpr double BUDGET = 50;
  AtTheGallery at;
  double first = at.measure(1, [&] { at.game.showGallery(); }).painting, again = 0;
  state.counters["first_page_ms"] = std::exchange(first, 0);
  std::string slowest;
  for (auto _ : state) {
    for (const auto& [key, row] : at.game.windows.dialogs) {
      const std::string& name = key;
      const auto open = [&] { core::send(core::CLOSE_WINDOW, name), core::openWindow(name); };
      if (const double time = at.measure(1, open).painting; time > first)
        first = time, slowest = name;
      again = std::max(again, at.measure(9, open).painting);
      core::send(core::CLOSE_WINDOW, name);
    }
    state.SetIterationTime(again / 1000);
  }
  state.counters["first_ms"] = first;
  state.SetLabel(slowest + (first <= BUDGET ? ", within its budget" : ", OVER ITS BUDGET"));
}
BENCHMARK(opening_a_window)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
