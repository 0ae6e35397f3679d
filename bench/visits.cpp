#include <benchmark/benchmark.h>
#include <ctime>

#include "app/client.h"
#include "core/events.h"
#include "core/memory.h"
#include "display/scroller.h"
#include "features/bag/taps.h"
#include "features/friends/commands.h"
#include "measure.h"
#include "support/play/visit.h"

namespace {

double millisecondsOfThisThread() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

FrameTime measureFramesOf(app::Client& client, int frames) {
  return measureFrames(
      frames,
      [&] {
        client.toolkit.motion.advance(std::chrono::milliseconds{16});
        client.stage.drawInPlace(client.renderer.begin(1080, 1920));
        client.renderer.arrange();
      },
      [&] { client.renderer.end(); });
}

// From the event that asks for the window, through the replies that it waits for, to its first
// frame. Its layout is still to be read then, and its pictures and letters to be brought.
double timeToOpen(const Visit& visit, Play& play) {
  core::ViewControl& bus = core::ViewControl::getInstance();
  double lastRequest = 0, asked = millisecondsOfThisThread();
  bus.watch = [&](std::string_view type) {
    if (type == core::OPEN_WINDOW.type || type == core::OPEN_MAINWINDOW.type)
      lastRequest = millisecondsOfThisThread();
  };
  const auto note = [&](const core::WindowRequest& request) {
    if (request.windowName == visit.window) asked = lastRequest;
  };
  const platform::Subscription listening[] = {bus.addEventListener(core::OPEN_WINDOW, note),
                                              bus.addEventListener(core::OPEN_MAINWINDOW, note)};
  visit.reach(play);
  const double ready = millisecondsOfThisThread();
  bus.watch = nullptr;
  return ready - asked + measureFramesOf(play.client(), 1).painting;
}

// The most that any visit has cost of one kind, and those that were over the budget.
struct Cost {
  const char* name;
  double budget;
  double most = 0;

  void add(const Visit& visit, double cost, std::string& over) {
    most = std::max(most, cost);
    if (cost > budget) over += "\n  " + visit.title() + ": " + name + " " + std::to_string(cost);
  }
};

// Every visit that the features' tests register. The time is that of the slowest opening.
void visiting_every_window(benchmark::State& state) {
  Cost opening{"opening_ms", 50}, frame{"frame_ms", 1}, calls{"calls", 20};
  std::string over;
  for (auto _ : state) {
    for (const Visit& visit : Visit::all()) {
      Play play;
      visit.arrive(play);
      measureFramesOf(play.client(), 1);  // the home page has been seen
      opening.add(visit, timeToOpen(visit, play), over);
      visit.stay(play);
      frame.add(visit, measureFramesOf(play.client(), 7).painting, over);
      calls.add(visit, double(play.client().renderer.counts().drawCalls), over);
    }
    state.SetIterationTime(opening.most / 1000);
  }
  for (const Cost& cost : {frame, calls}) state.counters[cost.name] = cost.most;
  state.SetLabel(over.empty() ? "all within their budgets" : "OVER THEIR BUDGETS:" + over);
}
BENCHMARK(visiting_every_window)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

// The frames of a window while the list in this panel scrolls.
void measureScrolling(benchmark::State& state, Play& play, const char* window, const char* panel) {
  display::Scroller* list = nullptr;
  for (auto* child : play.part<display::Container>(window, panel).children())
    if (!list) list = dynamic_cast<display::Scroller*>(child);
  app::Client& client = play.client();
  const auto scroll = [&] {
    list->setPosition({0, list->position().y + 60});
    client.stage.drawInPlace(client.renderer.begin(1080, 1920));
  };
  for (auto _ : state)
    state.SetIterationTime(measureFrames(40, scroll, [&] { client.renderer.end(); }).painting /
                           1000);
  state.counters["calls"] = double(client.renderer.counts().drawCalls);
}

// A frame of the bag while 200 pieces of gear, or 300 stacks, go by.
void scrolling_the_full_bag(benchmark::State& state, const char* tab, const char* grid) {
  Play play;
  play.enter();
  bag_taps::cramTheBag();
  play.open("pack");
  play.tap("pack", tab);
  measureScrolling(state, play, "pack", grid);
}
BENCHMARK_CAPTURE(scrolling_the_full_bag, gear, "tab0", "containerlist")
    ->UseManualTime()
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(scrolling_the_full_bag, items, "tab1", "container_itemlist")
    ->UseManualTime()
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

void scrolling_500_pieces_to_smelt(benchmark::State& state) {
  Play play;
  play.enter();
  for (int id = 50'000; id < 50'500; ++id)
    play.me().packlib_new.setData({core::Fields(platform::Json{
        {"id", id}, {"itemid", 11211 + id % 5 * 10 + id % 9}, {"zd", 9}, {"zdv", id % 400}})});
  play.open("qvronglianxuanzb", 6);
  measureScrolling(state, play, "qvronglianxuanzb", "bg_zbinfo");
}
BENCHMARK(scrolling_500_pieces_to_smelt)
    ->UseManualTime()
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

void scrolling_all_80_gems(benchmark::State& state) {
  Play play;
  play.enter({.orders = {R"(veteran {"gems": ""})"}});
  for (int level = 1; level <= 20; ++level)
    for (int kind = 6; kind <= 9; ++kind)
      play.me().packlib_new.addBaoshiItem(20000 + 10 * level + kind, 99, 0);
  play.open("qvbaoshixqwin", 310);
  measureScrolling(state, play, "qvbaoshixqwin", "bg_const");
}
BENCHMARK(scrolling_all_80_gems)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

// A frame of the mailbox: the veteran's mails, over and over until there are so many.
void scrolling_the_mailbox(benchmark::State& state) {
  Play play;
  play.enter();
  play.tap("bar", "btYoujia");
  const platform::Json own = play.lastReply("getGiftList").json("gifts");
  platform::Json gifts;
  for (int n = 0; n < state.range(); ++n) gifts.push_back(own[n % own.size()]);
  play.open("youxiang", net::Reply(platform::Json{{"gifts", gifts}}));
  measureScrolling(state, play, "youxiang", "container");
}
BENCHMARK(scrolling_the_mailbox)
    ->Arg(8)
    ->Arg(200)
    ->UseManualTime()
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

// What forty players' pages leave behind, once each face has been seen.
void looking_at_forty_players(benchmark::State& state) {
  Play play;
  play.enter();
  const auto lookAt = [&play](int players) {
    for (int n = 1; n <= players; ++n) {
      friends::friend_playerinfo(std::to_string(30'000 + n));
      play.settle();
      measureFramesOf(play.client(), 1);
      play.close("chakanfriendinfo");
    }
    core::GC();
    return double(core::memoryInKilobytes()) / 1024;
  };
  const double before = lookAt(8);
  for (auto _ : state) state.counters["grown_MB"] = lookAt(40) - before;
  state.counters["layers"] = double(play.client().renderer.counts().layers);
}
BENCHMARK(looking_at_forty_players)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
