#include "support/command_fixture.h"
#include "support/window_names.h"

namespace {

using namespace std::chrono_literals;

// What holds for each dialog and page that has a row, opened without data. A picture or an id that
// is missing, and whatever breaks off, fails by its line in the log.
struct EveryWindowTest : CommandFixture, testing::WithParamInterface<std::string> {
  EveryWindowTest() {
    using namespace frame::steps;
    table.page<StandIn>("elsewhere")
        .made([](const auto&) { return std::make_unique<StandIn>(true, false); })
        .once(add)
        .then(name, show);
    display::placeholder();  // is drawn at its first use, and stays
    enter();
    core::openPage("elsewhere");
  }

  // Calls `inspect` while the window is open, as if its reply had come.
  void visit(
      bool isPage, const std::function<void(ui::Window&)>& inspect = [](auto&) {}) {
    const std::string& name = GetParam();
    forgetCommands();  // drops those of the visit before
    if (isPage)
      core::openPage(name);
    else if (name == "qvtyinfowin")
      core::openWindow(name, 1);  // without a city it closes again
    else
      core::openWindow(name);
    const auto held = [&] { return isPage ? pages().page(name) : dialog(name); };
    if (!held() || !held()->visible()) filesCome();
    ASSERT_TRUE(held()) << name;
    if (!held()->visible()) held()->show();
    pass(10ms);
    ASSERT_TRUE(held()) << name << " has closed itself";
    inspect(*held());
    if (isPage)
      core::openPage("elsewhere");
    else
      core::send(core::CLOSE_WINDOW, name);
    actions::ActionCenter::getInstance().gonggaoloader = {};  // no server would answer it
    pass(10ms);
  }

  void expectVisitsToLeaveNothingBehind(bool isPage) {
    const auto counts = [this] {
      filesCome();
      return std::tuple(display::DisplayObject::alive(), display::Sheet::held(), bus.listeners(),
                        timers.running(), toolkit.motion.moving());
    };
    const auto before = counts();
    for (int round = 0; round < 200 && !HasFailure(); ++round) visit(isPage);
    EXPECT_EQ(counts(), before) << "objects, textures, listeners, timers, movement";
  }
};

std::vector<std::string> namesOf(frame::WindowTable::Rows frame::WindowTable::*kind) {
  const frame::WindowTable table = frame::WindowTable::ofTheGame();
  std::vector<std::string> names;
  for (const auto& [name, row] : table.*kind) names.push_back(name);
  return names;
}

struct PageTest : EveryWindowTest {};
struct DialogTest : EveryWindowTest {};

TEST_P(DialogTest, TwoHundredVisitsLeaveNothingBehind) {
  if (GetParam() == "qvfirstshuomingwin") visit(false);  // its closing starts the bar's guide
  expectVisitsToLeaveNothingBehind(false);
}

TEST_P(PageTest, TwoHundredVisitsLeaveNothingBehind) {
  if (table.pages.at(GetParam()).putAway) visit(true);  // it is made once, and stays
  pass(200ms);                                          // its hidden movies come to rest
  expectVisitsToLeaveNothingBehind(true);
}

TEST_P(DialogTest, StandsInTheMiddle) {
  visit(false, [](ui::Window& window) {
    const auto* frame = window.has("rootWin") ? &*window.ui<ui::BrelPanel>("rootWin") : nullptr;
    if (!frame || frame->area().empty()) return;
    const display::Rect place = frame->stageMatrix().bounds(frame->area());
    EXPECT_NEAR(place.x + place.width / 2, 540, 2);  // the text entry begins at -2
  });
}

// A tap that reached a page's cover would hide the page, and leave the game blank.
TEST_P(PageTest, NoTouchReachesItsCover) {
  for (const int height : {1920, 1482}) {
    setScreen(1080, height);
    enter();
    core::openPage("elsewhere");
    visit(true, [&](ui::Window& page) {
      int bare = 0;
      for (double y = 0.5; y < height; y += (height - 1) / 96.0)
        for (double x = 0.5; x < 1080; x += 1079 / 54.0) {
          const display::DisplayObject* met = stage.hit({x, y});
          bare += !met || (page.has("cover") && met == page.ui("cover"));
        }
      EXPECT_EQ(bare, 0) << "on a screen " << height << " high";
    });
  }
}

std::string windowOfCase(const testing::TestParamInfo<std::string>& each) {
  return each.param;
}

INSTANTIATE_TEST_SUITE_P(Every, DialogTest,
                         testing::ValuesIn(namesOf(&frame::WindowTable::dialogs)), windowOfCase);
INSTANTIATE_TEST_SUITE_P(Every, PageTest, testing::ValuesIn(namesOf(&frame::WindowTable::pages)),
                         windowOfCase);

}  // namespace
