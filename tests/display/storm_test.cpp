/*
 * Drives a furnished stage with a seeded random mix of finger, window-size and pause events, then
 * checks that it comes to rest and draws the same picture as before. Events are pushed into SDL's
 * queue; turn() polls them, hands touches to the stage and new sizes to the root's scale, then
 * moves time on and empties the bin. Handlers from furnish() and open() change the tree while a
 * touch is being delivered. The two pictures can be compared only at the same window size.
 */
#include <SDL.h>
#include <array>
#include <gtest/gtest.h>
#include <random>

#include "display/cell_list.h"
#include "display/fonts.h"
#include "display/image.h"
#include "display/movie.h"
#include "display/renderer.h"
#include "display/stage.h"
#include "display/text.h"
#include "display/toolkit.h"
#include "platform/window.h"
#include "support/folders.h"

namespace display {
namespace {

using namespace std::chrono_literals;

constexpr int WIDTH = 540, HEIGHT = 960;

// Ten thousand things that a player and a phone do to a full screen, all at once. Its handlers do
// what windows do: they open others, refill lists and free themselves. The sanitizers are watching.
struct StormTest : testing::Test {
  platform::Window window{{.title = "storm", .width = WIDTH, .height = HEIGHT, .headless = true}};
  platform::VirtualClock clock;
  platform::Timers timers{clock};
  Renderer renderer;
  Toolkit toolkit{clock, timers};
  Stage stage{clock};
  // The fixed seed gives each run the same numbers, so a failure can be repeated. One more or one
  // fewer call of below() shifts the choices that follow.
  std::mt19937 random{20'260'102};
  std::vector<Texture> frames;
  Container& root = stage.add<Container>();
  Container& screen = root.add<Container>();
  Container& dialogs = root.add<Container>();
  CellList* list = nullptr;
  Text* log = nullptr;
  bool foreground = true;
  int opened = 0;
  struct Finger {
    bool down = false;
    float x = 0, y = 0;
  };
  std::array<Finger, 5> fingers;

  int below(int limit) { return int(random() % unsigned(limit)); }

  StormTest() {
    toolkit.fonts->add("text", tests::builtFolder() / "fonts/text.ttf");
    for (int i = 0; i < 8; ++i) {
      platform::Bitmap bitmap{64, 64,
                              std::vector<std::uint8_t>(64 * 64 * 4, std::uint8_t(60 + i * 25))};
      frames.emplace_back(Sheet::fromBitmap(std::move(bitmap)));
    }
    window.onLifecycle([this](platform::Lifecycle now) {
      foreground = now == platform::Lifecycle::Foreground;
      // A touch under way when the app is paused may get no end from the device. The test relies
      // on this to close with no open touches.
      if (!foreground) stage.cancelTouches();
    });
    furnish();
  }

  struct Row : Container {
    explicit Row(const std::vector<Texture>& frames) {
      add<NineSlice>(frames[0], Rect{20, 20, 24, 24}).resize(400, 70);
      auto& movie = add<Movie>(50ms);
      movie.addFrames(frames);
      movie.start();
      text.moveTo(80, 0);
      text.setRim({});
      put(text);
    }
    // A member put into the row, so that the list's filling function can reach it. It is destroyed
    // before the Container part that it was put into.
    Text text{300, 60};
  };

  // Acts at the end of a touch even if the finger has wandered, since it doesn't ask taps(). act
  // may take the object itself off the stage.
  static void onTap(DisplayObject& object, std::function<void()> act) {
    object.touched.listen([act = std::move(act)](TouchEvent& event) {
      if (event.is(TouchPhase::Ended)) act();
    });
  }

  void furnish() {
    screen.add<Tiled>(frames[1], WIDTH, HEIGHT);
    list = &screen.add<CellList>(
        400, 400, CellLayout{.width = 400, .height = 70, .gap = 4},
        [this] {
          auto row = std::make_unique<Row>(frames);
          onTap(*row, [this] { tapped(); });
          return row;
        },
        [](Row& row, std::size_t i) {
          row.text.setMarkup("<font color='#ffcc00'>第" + std::to_string(i) + "名</font> 赵子龙");
        });
    list->setCount(200);

    auto& map = screen.add<Scroller>(WIDTH, 260, Scroller::Way::Free);
    map.moveTo(0, 410);
    map.setElastic(false);
    for (int i = 0; i < 300; ++i) {
      auto& house = map.content().add<Image>(frames[i % 8]);
      house.moveTo(i % 20 * 100, i / 20 * 100);
      onTap(house, [this] { open(); });
    }

    auto& pages = screen.add<Scroller>(WIDTH, 260, Scroller::Way::Horizontal);
    pages.moveTo(0, 690);
    pages.setPage(WIDTH);
    for (int page = 0; page < 3; ++page) {
      auto& column = pages.content().add<Scroller>(WIDTH, 260);
      column.moveTo(page * WIDTH, 0);
      auto& text = column.content().add<Text>(WIDTH, 600);
      text.setAlign(HAlign::Left, VAlign::Top);
      if (page == 0)
        log = &text;
      else
        text.setText("话说天下大势，分久必合，合久必分。");
    }
  }

  // Runs inside the touch handler of a row, so the list may be refilled while one of its rows is
  // still handling a touch. The index to scroll to is drawn without regard to the current count
  // and may lie beyond it.
  void tapped() {
    switch (below(4)) {
      case 0:
        return list->setCount(below(300));
      case 1:
        return list->scrollToIndex(below(300), 200ms);
      case 2:
        return log->setMarkup("<p>战报：<font color='#ff0000'>" + std::to_string(below(1000)) +
                              "</font></p>");
      default:
        open();
    }
  }

  void open() {
    auto& dialog = dialogs.add<Container>();
    ++opened;
    dialog.add<Quad>(300, 300, 0x203040).setAlpha(0.8);
    auto& movie = dialog.add<Movie>(30ms, false);
    movie.addFrames(frames);
    // The lambda refers to the movie itself, not to the local reference, so it outlasts open().
    // The movie leaves its parent from within its own notice.
    movie.completed.listen([&movie] { movie.removeFromParent(); });
    movie.start();
    dialog.add<Text>(300, 60, "确定要离开吗？").setAutoShrink(true);
    dialog.moveTo(below(300), below(600));
    dialog.setRotation(below(7) / 10.0);
    dialog.setScale(0);
    auto tween = std::make_unique<Tween>(200ms, curves::easeOutBack);
    tween->scaleTo(dialog, 1);
    toolkit.motion.attach(std::move(tween));
    onTap(dialog, [&dialog] { dialog.removeFromParent(); });
  }

  static void push(Uint32 type, const std::function<void(SDL_Event&)>& fill = {}) {
    SDL_Event event{};
    event.type = type;
    if (fill) fill(event);
    SDL_PushEvent(&event);
  }

  // Taps and drags of five fingers, and now and then a phase that makes no sense.
  void finger() {
    const int id = below(5);
    auto& [down, x, y] = fingers[id];
    if (!down) {
      x = float(below(1000)) / 1000;
      y = float(below(1000)) / 1000;
    }
    const bool lifts = down && below(2) == 0;
    if (down && !lifts) {
      x += float(below(200) - 100) / 1000;
      y += float(below(200) - 100) / 1000;
    }
    Uint32 type = !down ? SDL_FINGERDOWN : lifts ? SDL_FINGERUP : SDL_FINGERMOTION;
    // SDL numbers down, up and motion consecutively, so this picks one of the three whatever the
    // finger was doing. down follows what is really sent: a stray motion marks a finger as down
    // that never began.
    if (below(20) == 0) type = SDL_FINGERDOWN + unsigned(below(3));
    down = type != SDL_FINGERUP;
    push(type, [&](SDL_Event& event) {
      event.tfinger.touchId = 1;
      event.tfinger.fingerId = id;
      event.tfinger.x = x;
      event.tfinger.y = y;
    });
  }

  static void resize(int width, int height) {
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), width, height);
  }

  void turn(platform::Duration step) {
    for (const platform::Input& input : window.poll()) {
      if (const auto* touch = std::get_if<platform::TouchInput>(&input)) stage.touch(*touch);
      if (const auto* size = std::get_if<platform::ResizeInput>(&input))
        root.setScale(std::min(size->width / double(WIDTH), size->height / double(HEIGHT)));
    }
    clock.advance(step);
    timers.update();
    // Motion gets at most 100ms however long the pause was, while clock and timers get all of it.
    // The bin comes last, so what handlers took off exists until the turn's work is done.
    toolkit.motion.advance(std::min<platform::Duration>(step, 100ms));
    toolkit.emptyBin();
  }

  void draw() {
    stage.draw(renderer.begin(window.width(), window.height()));
    renderer.end();
    window.present();
  }

  // A picture that must look the same whatever has happened.
  platform::Bitmap still() {
    // Put straight on the stage above root, so the scale left by the storm doesn't touch it, and
    // its full-size quad covers what lies below. The picture is read before page, a local, is
    // destroyed and leaves the stage.
    Container page;
    page.add<Quad>(WIDTH, HEIGHT, 0x204060);
    page.add<Tiled>(frames[2], WIDTH, HEIGHT);
    page.add<Text>(WIDTH, 200, "桃园结义 Morvane 0123456789").setRim({});
    stage.put(page);
    draw();
    return renderer.capture();
  }
};

TEST_F(StormTest, NothingBreaksUnderTenThousandTouchesResizesAndPauses) {
  const platform::Bitmap before = still();
  for (int step = 0; step < 10'000; ++step) {
    switch (below(100)) {
      case 0:
        push(SDL_APP_WILLENTERBACKGROUND);
        break;
      case 1:
        resize(1 + below(WIDTH), 1 + below(HEIGHT));
        break;
      default:
        finger();
    }
    if (!foreground && below(5) == 0) push(SDL_APP_DIDENTERFOREGROUND);
    turn(foreground ? platform::Duration(below(30'000)) : 10min);
    if (foreground && step % 20 == 0) draw();
  }
  EXPECT_GT(opened, 20);

  // Pausing cancels the touches still down, the size returns to that of the first picture, and 200
  // turns of 16ms give tweens and scrolling 3.2 seconds to end.
  push(SDL_APP_WILLENTERBACKGROUND);
  push(SDL_APP_DIDENTERFOREGROUND);
  resize(WIDTH, HEIGHT);
  for (int frame = 0; frame < 200; ++frame) turn(16ms);
  EXPECT_EQ(stage.touches(), 0u);
  EXPECT_FALSE(toolkit.motion.moving());
  EXPECT_GE(list->position().y, 0);
  EXPECT_LE(list->position().y, list->limit().y);
  EXPECT_EQ(still().rgba, before.rgba);
}

}  // namespace
}  // namespace display
