#include "support/command_fixture.h"
#include "support/window_names.h"

namespace {

using namespace std::chrono_literals;

// What holds for each window and page that has a row. A picture or an id that is missing, and
// whatever breaks off, fails by its line in the log.
struct EveryWindowTest : CommandFixture {
  EveryWindowTest() {
    using namespace frame::steps;
    table.page<StandIn>("elsewhere")
        .made([](const auto&) { return std::make_unique<StandIn>(true, false); })
        .once(add)
        .then(name, show);
    enter();
    core::openPage("elsewhere");
  }

  // Calls `inspect` while it is open, as if its reply had come.
  void visit(const std::string& name, bool isPage,
             const std::function<void(ui::Window&)>& inspect) {
    forgetCommands();  // of the visit before
    isPage ? core::openPage(name) : core::openWindow(name);
    const auto held = [&] { return isPage ? pages().page(name) : dialog(name); };
    if (!held() || !held()->visible()) filesCome();
    ASSERT_TRUE(held()) << name;
    if (!held()->visible()) held()->show();
    pass(10ms);
    inspect(*held());
    isPage ? core::openPage("elsewhere") : core::send(core::CLOSE_WINDOW, name);
    actions::ActionCenter::getInstance().gonggaoloader = {};  // no server would answer it
    pass(10ms);
  }

  void forEachName(const std::function<void(const std::string&, bool isPage)>& check) {
    for (const auto& [name, row] : table.dialogs) check(name, false);
    for (const auto& [name, row] : table.pages)
      if (name != "elsewhere") check(name, true);
  }
};

TEST_F(EveryWindowTest, TwoHundredVisitsLeaveNothingBehind) {
  const auto counts = [this] {
    return std::tuple(display::DisplayObject::alive(), display::Sheet::held(), bus.listeners(),
                      timers.running(), toolkit.motion.moving());
  };
  forEachName([&](const std::string& name, bool isPage) {
    const bool kept = isPage && table.pages.at(name).putAway;
    if (kept) visit(name, isPage, [](auto&) {});
    filesCome();  // what the one before has asked for
    const auto before = counts();
    for (int round = 0; round < 200; ++round) visit(name, isPage, [](auto&) {});
    EXPECT_EQ(counts(), before) << name << ": objects, textures, listeners, timers, movement";
  });
}

// A tap that reached a page's cover would hide the page, and leave the game blank.
TEST_F(EveryWindowTest, NoTouchReachesTheCoverOfAPage) {
  for (const int height : {1920, 1482}) {
    setScreen(1080, height);
    enter();
    core::openPage("elsewhere");
    forEachName([&](const std::string& name, bool isPage) {
      if (!isPage) return;
      visit(name, true, [&](ui::Window& page) {
        int bare = 0;
        for (double y = 0.5; y < height; y += (height - 1) / 96.0)
          for (double x = 0.5; x < 1080; x += 1079 / 54.0) {
            const display::DisplayObject* met = stage.hit({x, y});
            bare += !met || (page.has("cover") && met == page.ui("cover"));
          }
        EXPECT_EQ(bare, 0) << name << " on a screen " << height << " high";
      });
    });
  }
}

}  // namespace
