#include <benchmark/benchmark.h>
#include <chrono>
#include <cstdio>

#include "display/fonts.h"
#include "display/renderer.h"
#include "display/toolkit.h"
#include "platform/window.h"
#include "scenes.h"
#include "sdl_frame.h"

namespace {

constexpr int FRAMES = 100;

struct Budget {
  double painting;  // milliseconds
  std::size_t drawCalls;
};

// The time is that of putting one frame together: the middle one of FRAMES in which the scene goes
// on. What it takes to fill in the pixels is `filling_ms`.
void frames(benchmark::State& state, Step (*build)(display::Stage&), Budget budget) {
  const platform::VirtualClock clock;
  platform::Timers timers(clock);
  display::Toolkit toolkit(clock, timers);
  toolkit.fonts->add("text", MORVANE_FILES "/fonts/text.ttf");
  display::Stage stage(clock);
  const Step step = build(stage);

  FrameTime ours;
  std::size_t allocated = 0;
  display::Renderer::Counts counts;
  {
    const platform::Window window({"", WIDTH, HEIGHT, true});
    display::Renderer renderer;
    const auto paint = [&] {
      stage.draw(renderer.begin(WIDTH, HEIGHT));
      renderer.arrange();
    };
    const auto submit = [&] { renderer.end(); };
    measureFrames(5, paint, submit);  // brings the pictures to the graphics memory
    for (auto _ : state) {
      ours = measureFrames(
          FRAMES,
          [&] {
            step();
            paint();
          },
          submit);
      state.SetIterationTime(ours.painting / 1000);
    }
    measureFrames(1, paint, submit);
    const std::size_t before = allocations();
    paint();
    submit();
    allocated = allocations() - before;
    counts = renderer.counts();
  }
  SdlFrame same(WIDTH, HEIGHT);
  stage.draw(same);
  const FrameTime sdl = same.measure(FRAMES);

  state.counters["filling_ms"] = ours.filling;
  state.counters["calls"] = double(counts.drawCalls);
  state.counters["quads"] = double(counts.quads);
  state.counters["allocations_when_still"] = double(allocated);
  // SDL's renderer, with its batching on, only replays a ready list of this frame's quads. Our time
  // also holds walking the tree, setting the texts and finding what is covered. So this ratio says
  // how near we come to merely handing quads over; it doesn't compare two toolkits.
  state.counters["sdl_replays_in"] = sdl.painting / ours.painting;
  // SDL blends every quad whole, covered or not.
  state.counters["sdl_fills_in"] = sdl.filling / ours.filling;
  const bool kept =
      ours.painting <= budget.painting && counts.drawCalls <= budget.drawCalls && allocated == 0;
  state.SetLabel(kept ? "within its budget" : "OVER ITS BUDGET");
}

constexpr Budget SCREEN{1, 20};
void asOnce(benchmark::internal::Benchmark* each) {
  each->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);
}
BENCHMARK_CAPTURE(frames, home_page, homePage, SCREEN)->Apply(asOnce);
BENCHMARK_CAPTURE(frames, list_of_200_cells, listOf200, SCREEN)->Apply(asOnce);
BENCHMARK_CAPTURE(frames, text_of_500_lines, textOf500Lines, SCREEN)->Apply(asOnce);

// From the command until the login screen stands there, with warm files.
void start(benchmark::State& state) {
  constexpr double BUDGET = 1.5;
  for (auto _ : state) {
    const auto begin = std::chrono::steady_clock::now();
    std::FILE* client = popen("printf 'until panel start 9000\nquit\n' | " MORVANE_PROGRAM
                              " --headless --storage " MORVANE_FILES "/.bench --script -",
                              "r");
    const bool shown = std::fgetc(client) == 'o';  // the client says "ok"
    const std::chrono::duration<double> time = std::chrono::steady_clock::now() - begin;
    while (std::fgetc(client) != EOF) {
    }
    pclose(client);
    if (!shown) return state.SkipWithError("the login screen didn't show");
    state.SetIterationTime(time.count());
    state.SetLabel(time.count() <= BUDGET ? "within its budget" : "OVER ITS BUDGET");
  }
}
BENCHMARK(start)->UseManualTime()->Iterations(1)->Repetitions(3)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int count, char** arguments) {
  benchmark::Initialize(&count, arguments);
  benchmark::RunSpecifiedBenchmarks();
}
