// What the game costs while it lies open for hours: memory wherever the player has been, and
// processor time while he does nothing.

#include <benchmark/benchmark.h>
#include <ctime>
#include <fstream>

#include "core/memory.h"
#include "display/image.h"
#include "display/text.h"
#include "platform/log.h"
#include "platform/utf8.h"
#include "whole_client.h"

namespace {

using namespace std::chrono_literals;

void forgetPeak() {
  core::GC();
  std::ofstream("/proc/self/clear_refs") << 5;
}

double peakMegabytes() {
  std::ifstream status("/proc/self/status");
  for (std::string line; std::getline(status, line);)
    if (line.starts_with("VmHWM:")) return std::stod(line.substr(6)) / 1024;
  return 0;
}

// A sheet of its own each time, so that it counts as a picture that was never drawn.
display::Texture newPicture(const app::Client& client, const std::string& file) {
  auto bytes = client.files.read(platform::Folder::Application, "pro_res/" + file);
  return display::Texture(
      display::Sheet::fromPicture(std::make_shared<const std::string>(std::move(bytes.value()))));
}

// As heavy as a screen gets: a backdrop, a figure, and 300 letters that no other screen has.
void fillScreen(display::Container& screen, const app::Client& client, int number) {
  screen.add<display::Image>(newPicture(client, "qvMainBg.jpg")).setY(200);
  screen.add<display::Image>(
      newPicture(client, "jiaose_" + std::to_string(number % 8 + 1) + ".png"));
  std::u32string letters;
  for (int i = 0; i < 300; ++i) letters += char32_t(0x4E00 + (number * 300 + i) % 3500);
  const display::TextStyle style{.size = 30.0 + number % 7 * 3};
  screen.add<display::Text>(1080, 900, platform::toUtf8(letters), style).setRim({});
}

// Every page and dialog of the game, then 40 made-up screens, with a return home after every fifth.
// By then the layers have lost the home page, so its first frame has to bring it all back: the time
// is that of the slowest such frame. The memory is the whole process's, with the practice server.
void many_screens(benchmark::State& state) {
  constexpr double BUDGET = 250;
  forgetPeak();
  Veteran veteran;
  app::Client& client = veteran.at.client;
  std::size_t layers = 0;
  const auto look = [&] { layers = std::max(layers, client.renderer.counts().layers); };
  platform::setLogSink([](std::string_view) {});  // a window may miss the data that opens it
  for (const auto& row : veteran.at.game.windows.pages) {
    core::openPage(row.first);
    veteran.lives(1s, look);
  }
  core::openPage("mainwin");
  for (const auto& row : veteran.at.game.windows.dialogs) {
    core::openWindow(row.first);
    veteran.lives(1s, look);
    Veteran::closeDialogs();
  }
  platform::setLogSink({});

  double slowest = 0, brought = 0;
  for (auto _ : state) {
    for (int number = 0; number < 40; ++number) {
      core::openPage("blank");
      auto& screen = client.stage.add<display::Container>();
      fillScreen(screen, client, number);
      veteran.at.measure(2, look);
      screen.removeFromParent();
      if (number % 5 < 4) continue;
      core::openPage("mainwin");
      slowest = std::max(slowest, veteran.at.measure(1, look).painting);
      brought = std::max(brought, double(client.renderer.counts().uploads));
    }
    state.SetIterationTime(slowest / 1000);
  }
  const double peak = peakMegabytes();
  state.counters["held_MB"] = double(core::memoryInKilobytes()) / 1024;
  state.counters["peak_MB"] = peak;
  state.counters["most_layers"] = double(layers);
  state.counters["sheets_brought_back"] = brought;
  state.SetLabel(peak <= BUDGET ? "within its budget" : "OVER ITS BUDGET");
}
BENCHMARK(many_screens)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

// Five seconds of the home page by a driven clock, so that a slow machine leaves out no frame. The
// time is that of all threads, the rasteriser's too, for each of those seconds.
void untouched_at_home(benchmark::State& state) {
  constexpr double SECONDS = 5, MOST_FRAMES = 31;
  Veteran veteran;
  app::Client& client = veteran.at.client;
  for (int wait = 0; wait < 100 && client.toolkit.motion.hurrying(); ++wait) veteran.lives(250ms);
  const std::size_t frames = client.frames();
  for (auto _ : state) {
    const std::clock_t began = std::clock();
    for (int step = 0; step < SECONDS * 1000; ++step) {
      veteran.clock.advance(1ms);
      client.turn(0ms);
    }
    state.SetIterationTime(double(std::clock() - began) / CLOCKS_PER_SEC / SECONDS);
  }
  const double rate = double(client.frames() - frames) / SECONDS;
  state.counters["frames_a_second"] = rate;
  state.counters["screens_filled_a_frame"] = client.renderer.counts().pixels / (1080 * 1920);
  state.SetLabel(rate <= MOST_FRAMES ? "within its budget" : "OVER ITS BUDGET");
}
BENCHMARK(untouched_at_home)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
