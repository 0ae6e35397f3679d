/*
 * Plays the whole client without a screen on a virtual clock and checks that its windows stand
 * where they belong and that no mixture of events leaves the player stuck. Player owns the client
 * and offers the moves: entering the game, letting time pass, waiting for files and touching. One
 * test compares window places on five screen sizes. The other lets Walker take random steps, and
 * after each of them settles the game and looks at what is in sight and under the finger. Both
 * need enter() to succeed first, since it brings up the main page.
 */
#include <random>
#include <set>

#include "app/game.h"
#include "app/tree_listing.h"
#include "core/entry_events.h"
#include "frame/loading_time_frame.h"
#include "frame/main_activity_frame.h"
#include "frame/window_frame.h"
#include "platform/log.h"
#include "support/places.h"
#include "support/temporary_folder.h"
#include "support/unseen.h"
#include "support/window_names.h"

namespace app {
namespace {

using namespace std::chrono_literals;
using display::DisplayObject;
using display::Rect;

// A channel that logs nobody in by itself.
core::Settings quietChannel() {
  core::Settings settings;
  settings.platform = "mi";
  return settings;
}

// The whole client on a clock of its own, with stand-ins for all windows but those of the frame.
struct Player {
  // The folder and the clock are declared before the client that uses them, so they are built
  // earlier and destroyed later.
  const TemporaryFolder folder;
  platform::VirtualClock clock;
  Client client;
  Game game{client};

  Player(int width, int height)
      : client({.settings = {},
                .storage = folder.path,
                .script = {},
                .width = width,
                .height = height,
                .headless = true},
               quietChannel(), clock) {
    drawNoPixels();
    StandIn::fillAllBut(
        game.windows, {"mainwin", "qvwarwindow", "alert", "alertvip", "alertupdate", "qvchatwin"});
  }

  static frame::WindowFrame& dialogs() { return frame::WindowFrame::getInstance(); }
  static frame::MainActivityFrame& pages() { return frame::MainActivityFrame::getInstance(); }
  static bool busy() { return frame::LoadingTimeFrame::getInstance().visible(); }

  // Gives the first view of that name that is shown, or null. The layout test dereferences the
  // result at once, so a window has to be opened before it is measured.
  DisplayObject* showing(std::string_view name) const {
    for (const View& view : game.views())
      if (view.name == name && view.object->isShown()) return view.object;
    return nullptr;
  }
  // Takes up to 5000 turns until the start page is there, then goes to the main page without a
  // role and sets isEnterGame by hand. It reports failure as false and leaves the assertion to the
  // caller.
  bool enter() {
    for (int turn = 0; turn < 5000 && !showing("start"); ++turn) client.turn(2ms);
    if (!showing("start")) return false;
    game.showWithoutRole("mainwin");
    core::SoundControl::getInstance().isEnterGame = true;
    return showing("mainwin");
  }

  // Time passes in slices of at most 500 ms with a turn after each, so what falls due on the way
  // is handled on the way. 1200 ms become 500, 500 and 200; a time of zero still gets one turn.
  void pass(platform::Duration time) {
    do clock.advance(std::min<platform::Duration>(time, 500ms)), client.turn(0ms);
    while ((time -= 500ms) > 0ms);
  }
  void filesCome() {
    // The read of "none" is a marker put behind the reads already asked for, and the loop delivers
    // until its answer is in. A second round catches the reads that were started by the answers of
    // the first.
    for (int round = 0; round < 2; ++round) {
      bool read = false;
      const auto last =
          client.files.read(platform::Folder::Storage, "none", [&](auto) { read = true; });
      client.inbox.deliver();
      while (!read) {
        client.network.wait(2ms);
        client.inbox.deliver();
      }
    }
  }
  void touch(platform::TouchPhase phase, display::Point at) {
    const platform::Input input = platform::TouchInput{0, phase, at.x, at.y};
    client.handle({&input, 1});
  }
  void tap(display::Point at) {
    touch(platform::TouchPhase::Began, at);
    touch(platform::TouchPhase::Ended, at);
  }
  static display::Point middle(const Rect& place) {
    return {place.x + place.width / 2, place.y + place.height / 2};
  }
};

TEST(WindowsTest, DialogsPagesAndTheAlertStandInTheirPlacesOnEveryScreen) {
  // The game area is given in screen pixels, scale is pixels per design unit, and points is the
  // area's height in design units. On 1536 x 2048 the scale is 2048 / 1920 = 16 / 15, so 1080
  // units take 1152 pixels and (1536 - 1152) / 2 = 192 stay free on the left. 1080 x 1620 isn't
  // scaled down but gets fewer points.
  const struct {
    int width, height;
    Rect game;  // worked out by hand
    double scale, points;
  } SCREENS[] = {{1080, 1920, {0, 0, 1080, 1920}, 1, 1920},
                 {720, 1280, {0, 0, 720, 1280}, 2 / 3.0, 1920},
                 {1080, 2400, {0, 240, 1080, 1920}, 1, 1920},
                 {1536, 2048, {192, 0, 1152, 2048}, 16 / 15.0, 1920},
                 {1080, 1620, {0, 0, 1080, 1620}, 1, 1620}};
  for (const auto& [width, height, area, scale, points] : SCREENS) {
    SCOPED_TRACE(std::to_string(width) + " x " + std::to_string(height));
    Player player(width, height);
    ASSERT_TRUE(player.enter());
    // Takes a place in design units and compares it in pixels. On 720 x 1280 the panel's top at
    // 1920 - 167 = 1753 units has to lie at about 1168.7 pixels.
    const auto standsAt = [&, area = area, scale = scale](const char* view, const char* id,
                                                          const Rect& place) {
      return near(placeOf(*findById(*player.showing(view), id)),
                  {area.x + place.x * scale, area.y + place.y * scale, place.width * scale,
                   place.height * scale});
    };
    EXPECT_TRUE(standsAt("mainwin", "panel_2", {0, points - 164 - 3, 1080, 164}));
    EXPECT_TRUE(standsAt("bar", "btFight", {194, points - 151, 138, 138}));
    core::openPage("pack");
    // The page fills what is left between 275 units above and 164 below: 1481 units on a screen of
    // 1920 points, 1181 on one of 1620.
    EXPECT_TRUE(standsAt("pack", "scalingWin", {0, 275, 1080, points - 275 - 164}));
    EXPECT_TRUE(standsAt("pack", "bottom", {0, points - 164 - 3, 1080, 164}));

    core::openWindow("roleinfo");
    EXPECT_TRUE(standsAt("roleinfo", "cover", {0, 0, 1080, points}));
    EXPECT_TRUE(standsAt("roleinfo", "rootWin", {60, (points - 1200) / 2, 960, 1200}));

    core::alertWindowTitle(
        "", "", [] {}, true);
    // The alert is a box of 901 x 647 units in the middle, and (1080 - 901) / 2 gives 89.5. The
    // places below are counted from its top left corner.
    const double left = 89.5, top = (points - 647) / 2;
    EXPECT_TRUE(standsAt("alert", "close_btn", {left + 810, top + 15, 76, 76}));
    EXPECT_TRUE(standsAt("alert", "title", {left + 116, top + 14, 669, 88}));
    EXPECT_TRUE(standsAt("alert", "text", {left + 52, top + 160, 779, 300}));
    EXPECT_TRUE(standsAt("alert", "ok_btn", {left + 571, top + 480, 230, 100}));
    EXPECT_TRUE(standsAt("alert", "cancel_btn", {left + 100, top + 480, 230, 100}));
  }
}

// Does anything at any time, and after each step looks whether the game would let him go on.
class Walker : public Player {
 public:
  std::map<std::string, int> met;  // so that a walk which meets nothing doesn't pass

  // The screen is a tenth of 1080 x 1920, which is why the steps pick touches below 108 and 192
  // and {54, 96} is the middle.
  Walker() : Player(108, 192) {
    // The sink is a check as well as a counter: a line with "broke off" fails the test wherever in
    // the client it comes from.
    platform::setLogSink([this](std::string_view line) {
      EXPECT_EQ(line.find("broke off"), line.npos) << line;
      met["missing atlas"] += line.starts_with("no pictures from");
    });
    for (const auto& [name, row] : game.windows.dialogs) dialogs_.push_back(name);
    for (const auto& [name, row] : game.windows.pages) pages_.push_back(name);
    // Rows that name another atlas than these are pointed at one that doesn't exist, so the walk
    // also meets windows whose pictures never come. Rows without an atlas stay as they are.
    const std::set<std::string> present{"stageicon", "jutuan", "choisejs", "qvzuduibg", "tyjudian"};
    for (auto* rows : {&game.windows.dialogs, &game.windows.pages})
      for (auto& [name, row] : *rows)
        if (!row.atlas.empty() && !present.contains(row.atlas)) row.atlas = "missing";
    // Some windows read the records whenever the game goes on, and so do these.
    StandIn::built = [this](StandIn& window) {
      window.addListener(core::RESET_WAR_PROCESS, [] { model::JData::getInstance().getMe(); });
      // About 60 of 100 windows show themselves late, after up to 19,999 ms. goOn() has to wait
      // longer than that.
      if (chance(60)) window.after(pick(20'000) * 1ms, [&window] { window.show(); });
    };
  }
  // Both hooks hold this walker and would outlive it, so they are taken back here.
  ~Walker() {
    platform::setLogSink({});
    StandIn::built = nullptr;
  }

  // One draw from 0 to 999 chooses the move, and the width of each range is its share: 250 in 1000
  // open a dialog, 2 in 1000 leave the game. Over 20,000 steps that makes about 40 departures,
  // where the test asks for more than 20.
  void step() {
    const int what = pick(1000);
    if (what < 250) {
      core::openWindow(any(dialogs_));
    } else if (what < 400) {
      core::openPage(any(pages_));
    } else if (what < 520) {
      // This is a copy, so the name picked from it stays valid while the dialog is being closed.
      // With nothing open, a name that isn't open is sent instead.
      const auto open = dialogs().windows();
      core::send(core::CLOSE_WINDOW, open.empty() ? any(dialogs_) : any(open).name);
    } else if (what < 760) {
      tap({pick(108) + 0.5, pick(192) + 0.5});
    } else if (what < 790) {  // the finger stays down over the next steps
      touch(platform::TouchPhase::Began, {pick(108) + 0.5, pick(192) + 0.5});
    } else if (what < 810) {
      touch(platform::TouchPhase::Ended, {pick(108) + 0.5, pick(192) + 0.5});
    } else if (what < 890) {
      pass(pick(3000) * 1ms);
    } else if (what < 900) {
      pass(16s);
    } else if (what < 915) {
      client.setForeground(false);
      pass(pick(2000) * 1ms);
      client.setForeground(true);
    } else if (what < 930) {
      chance(50) ? core::send(core::SHOW_BUSY) : core::send(core::WAR_START);
    } else if (what < 945) {
      core::alertWindowTitle(
          "", "", [this] { core::openWindow(any(dialogs_)); }, true);
    } else if (what < 955) {
      chance(50) ? client.backPressed() : core::send(core::SHOW_RECONNECT, "网络异常");
    } else if (what < 960) {
      dialogs().closeWhere([this](const auto&) { return chance(80); });
    } else if (what < 962) {
      core::send(core::GAME_OTHER_START);
    } else if (what < 975) {
      goOn();
    } else {
      filesCome();
    }
    settle();
    look();
  }

 private:
  int pick(int below) { return static_cast<int>(random_() % static_cast<unsigned>(below)); }
  bool chance(int percent) { return pick(100) < percent; }
  template <class T>
  const T& any(const std::vector<T>& all) {
    // The list must not be empty, as the remainder of a division by zero is undefined.
    return all[random_() % all.size()];
  }

  void settle() {
    // The listener only sets the flag, and the return to the game happens here, after the step is
    // over. The flag is cleared first, so a departure is dealt with once.
    if (std::exchange(leaving_, false)) {
      ++met["login"];
      core::openPage(any(pages_));
      core::openWindow(any(dialogs_));  // opened in the last moment before the game is left
      client.setForeground(false);
      client.setForeground(true);
      ASSERT_TRUE(enter());
    }
    pass(10ms);
  }

  // Takes the last shown entry for the topmost, so it relies on windows() listing the dialogs from
  // bottom to top. Hidden ones, such as those still waiting to show themselves, are passed over.
  ui::Window* topDialog() const {
    ui::Window* top = nullptr;
    for (const auto& open : dialogs().windows())
      if (open.window->isShown()) top = open.window;
    return top;
  }

  // A page is in sight, and a touch meets what is on top, unless the spinner says why not.
  void look() {
    ASSERT_FALSE(pages().winLis().empty());
    ASSERT_LE(pages().winLis().size(), 2u);
    const ui::Window* page = pages().page(pages().winLis().front());
    ASSERT_TRUE(page && page->isShown()) << pages().winLis().front();
    met["waiting page"] += pages().isOpenIng();
    // The spinner may take the touch while it is visible, so what lies under the finger is judged
    // only without it.
    if (busy()) return;
    const DisplayObject* touched = client.stage.hit({54, 96});
    ASSERT_TRUE(touched);
    const auto holds = [&](const auto& open) { return touched->isInside(*open.window); };
    ASSERT_TRUE(touched->isInside(*page) || std::ranges::any_of(dialogs().windows(), holds));
  }

  // With nothing but his finger and some patience he gets rid of all dialogs and on to any page.
  void goOn() {
    ++met["way on"];
    // 21 s outlast the latest window, which shows itself before 20 s are over. The files come
    // next, and the 4 s after them leave time for what their arrival sets off.
    pass(21s);
    filesCome();
    pass(4s);
    // Each round must hide the top dialog or the assertion below leaves the function, so a dialog
    // that can't be closed ends the loop too.
    for (ui::Window* top; (top = topDialog());) {
      ASSERT_FALSE(busy());
      // The places are worked out before the first tap, because a tap may already close the
      // dialog. The corner at the bottom left comes last and is the only try for a dialog with
      // neither button.
      std::vector<display::Point> tries;
      for (const char* id : {"close_btn", "ok_btn"})
        if (const DisplayObject* button = findById(*top, id))
          tries.push_back(middle(placeOf(*button)));
      tries.push_back({1, 191});
      for (const display::Point& at : tries)
        if (top->isShown()) tap(at);
      ASSERT_FALSE(top->isShown()) << top->windowName;
    }
    for (const char* page : {"pack", "mainwin"}) {
      core::openPage(page);
      ASSERT_TRUE(showing(page) && pages().winLis().size() == 1);
    }
    client.backPressed();
    ASSERT_TRUE(showing("alert") && client.stage.hit({54, 96})->isInside(*showing("alert")));
  }

  // The seed is fixed and the standard prescribes the numbers of mt19937, so a failure comes back
  // at the same step.
  std::mt19937 random_{4};
  std::vector<std::string> dialogs_, pages_;
  bool leaving_ = false;
  // Declared after leaving_, which its listener writes, so it is the first of the two to go.
  platform::Subscription leaves_ = core::ViewControl::getInstance().addEventListener(
      core::GAME_OTHER_START, [this] { leaving_ = true; });
};

TEST(WindowsTest, ARandomWalkMeetsNoDeadScreen) {
  Walker walker;
  ASSERT_TRUE(walker.enter());
  for (int step = 0; step < 20'000; ++step) {
    walker.step();
    // A failed ASSERT in a helper returns from that helper only. Asking here stops the walk at the
    // step that caused the trouble.
    ASSERT_FALSE(HasFailure()) << "at step " << step;
  }
  for (const char* trouble : {"login", "missing atlas", "waiting page", "way on"})
    EXPECT_GT(walker.met[trouble], 20) << trouble;
}

}  // namespace
}  // namespace app
