/*
 * Plays through the introductions, the help windows and the opening sequence in a running game,
 * from the taps to what is left on the screen. The fixture enters the game and counts the events
 * that point at the fight button, so a test can also prove that none was sent. Times are passed by
 * hand, which lets the tests stop just before and just after a change.
 */
#include "core/events.h"
#include "core/home_events.h"
#include "core/language.h"
#include "display/image.h"
#include "display/scroller.h"
#include "features/guidance/commands.h"
#include "frame/main_activity_frame.h"
#include "support/played_fixture.h"

namespace {

using namespace std::chrono_literals;
using guidance::Introduction;

struct GuidanceTest : PlayedFixture {
  GuidanceTest() { enter(); }

  // Declared before the subscription, whose callback writes to it: members are built in this order
  // and destroyed in reverse, so the counter outlives the listener.
  int hints = 0;
  const platform::Subscription counting = core::ViewControl::getInstance().addEventListener(
      core::SHOW_HINT_ZHANDOU_BTN, [this] { ++hints; });
};

// The same window gives different results by its data: videowin with the default introduction
// hints once, while a replay or a later level's first entry doesn't.
TEST_F(GuidanceTest, OnlyTheTwoFirstWelcomesPointAtTheFightButtonAsTheyClose) {
  const struct {
    const char* window;
    Introduction data;
    int hints;
  } CASES[] = {{"videowin", {0, Introduction::REPLAY}, 0},
               {"videowin", {11, Introduction::FIRST_ENTRY}, 0},
               {"gamefirstAlert", {}, 0},
               {"videowin", {}, 1},
               {"qvfirstshuomingwin", {}, 1}};
  for (const auto& each : CASES) {
    open(each.window, each.data);
    tap(each.window, "close_btn");
    // Reads the count and sets it back to 0 in one step, so that a hint in one case can't be
    // counted in the next.
    EXPECT_EQ(std::exchange(hints, 0), each.hints) << each.window << each.data.lv;
  }
}

TEST_F(GuidanceTest, TheListReplaysTheIntroductionsOfTheLevelsThatAreReached) {
  // Level 11 is just enough for the second introduction. The third row is still listed, but it has
  // no button, and asking for that part throws.
  info().level = 11;
  open("videolistwin");
  EXPECT_EQ(text("videolistwin", "row3"), "视频3|<招贤纳士>");
  EXPECT_THROW(part("videolistwin", "play_btn", 2), std::exception);
  tap("videolistwin", "play_btn", 1);
  EXPECT_NE(text("videowin", "heading").find("达到11级"), std::string::npos);
  EXPECT_TRUE(shows("videowin", "bg12") && !shows("videowin", "bg20"));
  tap("videowin", "close_btn");

  tap("videolistwin", "play_btn", 0);
  auto& body = part<display::Container>("videowin", "body");
  // The scroller has no name to ask for, so it is taken as the last child of the body;
  // dynamic_cast throws if something else stands there.
  const auto& view = dynamic_cast<display::Scroller&>(*body.children().back());
  tap("videowin", "down_btn");
  // One tap goes down 400, which is already the end here, so the button for going further down
  // disappears.
  EXPECT_EQ(view.position().y, 400);
  EXPECT_FALSE(shows("videowin", "down_btn"));
  tap("videowin", "up_btn");
  EXPECT_EQ(view.position().y, 0);
  tap("videowin", "close_btn");
  EXPECT_EQ(dialogs(), std::vector<std::string>{"videolistwin"});
  EXPECT_EQ(hints, 0);
}

TEST_F(GuidanceTest, AnotherWindowClosesAnIntroductionAndTheGameHelpButNoOtherExplanation) {
  open("videowin", Introduction{20});
  core::send(core::STOP_WAR_PROCESS);
  EXPECT_FALSE(shows("videowin"));
  core::send(core::RESET_WAR_PROCESS);

  // Help closes the introduction, and opening help twice still leaves one of it. The three windows
  // opened next close the help but stay open beside each other.
  for (const char* window : {"videowin", "gameshuoming", "gameshuoming"})
    open(window, Introduction{20});
  EXPECT_EQ(dialogs(), std::vector<std::string>{"gameshuoming"});
  for (const char* window : {"roleshuoming", "bujiangshuoming", "roleinfozhuangbei"}) open(window);
  EXPECT_EQ(dialogs(),
            (std::vector<std::string>{"roleshuoming", "bujiangshuoming", "roleinfozhuangbei"}));
}

TEST_F(GuidanceTest, TheOpeningSequenceRunsItsTimeLeadsHomeAndGivesItsPicturesBack) {
  info().fanChenmiBool = true;
  for (const bool first : {true, false}) {
    core::openPage("qvcgwin");
    pass(2500ms);
    EXPECT_EQ(part("qvcgwin", "cgImg_1").alpha(), 1);
    EXPECT_EQ(part("qvcgwin", "cgImg_2").alpha(), 0.5);
    const auto& scroll = part<display::Container>("qvcgwin", "cgImg_1");
    ASSERT_FALSE(scroll.children().empty());
    // A weak pointer watches the sheet without keeping it alive. A shared one would make the check
    // for its release below fail.
    const std::weak_ptr picture =
        dynamic_cast<display::Image&>(*scroll.children().front()).texture().sheet;
    // 2500 + 6200 = 8700 ms, when the sequence still runs; 100 ms later it must have given way to
    // the home page.
    pass(6200ms);
    EXPECT_TRUE(shows("qvcgwin"));
    pass(100ms);
    EXPECT_TRUE(shows("mainwin") && shows("bar") && !shows("qvcgwin"));
    EXPECT_TRUE(picture.expired());
    // The sequence is played twice, and the notice belongs to the first round alone.
    EXPECT_EQ(shows("alert"), first) << "the notice of his limited time to play";
    goHome();
  }
}

TEST_F(GuidanceTest, WhereNoHomePageFollowsTheOpeningSequenceThePlayerIsLedToTheLogin) {
  ui::GameNewWindow& home = *frame::MainActivityFrame::getInstance().page("mainwin");
  // A load that succeeds is now handled as a failed one, which brings about the missing home page
  // without touching the files.
  home.loadui_complete_fun = home.loadui_failed_fun;
  core::openPage("qvcgwin");
  pass(10s);
  EXPECT_FALSE(shows("mainwin"));
  EXPECT_NE(text("alert").find(core::Language::getstr("text_page_failed")), std::string::npos);
  tap("alert", "ok_btn");
  EXPECT_TRUE(shows("start"));
  enter();
}

}  // namespace
