/*
 * Exercises TabPages, which makes the page of a tab when it is chosen and switches to it once it
 * is ready. Hub is a host with four tabs: two pages wait for a reply of their own, one is ready at
 * once, and one fails while being made. A test taps tabs and sends replies with answer, in orders
 * that may cross, then asks which page shows, how often it was filled and how many were made. The
 * host itself stays hidden until its first tab is settled.
 */
#include "support/written_window.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/tab_pages.h"

namespace ui {
namespace {

constexpr core::ViewEvent<const net::Reply&> ANSWERED[] = {{"first"}, {"second"}};
constexpr char COVER[] = R"(<cover id="cover" display="stretch"/>)";

// Code 0 fills the waiting page; the tests use 3 for a refusal, after which the page shows
// unfilled.
void answer(int tab, int code = 0) {
  core::send(ANSWERED[tab], net::Reply(platform::Json{{"ret", code}}));
}

struct Page : Written<> {
  explicit Page(int tab) {
    build(COVER);
    // The callback runs for good replies only, so fills stays 0 after a refusal. Other tabs wait
    // for nothing.
    if (tab < 2) hiddenUntil(*this, ANSWERED[tab], [this](const auto&) { ++fills; });
  }
  int fills = 0;
};

// Two tabs that wait for the server, one that is ready at once, and one that can't be built.
struct Hub : Written<> {
  explicit Hub(bool secondAnew = false)
      : pages{*this,
              tabs,
              "scalingWin",
              {tab(0), secondAnew ? anew(tab(1)) : tab(1), tab(2), tab(3)}} {
    build(COVER + std::string(R"(
        <panel id="rootWin" width="1080" height="1920" scalegrid="true" background="AframeBox13">
          <panel id="tabs" y="100" width="1000" height="90"/>
          <panel id="scalingWin" y="200" width="1080" height="900" scalegrid="true" background="AframeBox13"/>
        </panel>)"));
    loadui_complete_fun = [this] { told += "ready "; };
    loadui_failed_fun = [this] { told += "failed "; };
  }
  TabPages::Make tab(int index) {
    return [this, index] {
      // Thrown before the count goes up, so made holds only pages that really came to be.
      if (index == 3) throw std::runtime_error("damaged");
      ++made;
      return std::make_unique<Page>(index);
    };
  }
  // Must stay declared before pages, which is constructed from it.
  TabSet tabs{*this, "tabs", {"ui_ok", "ui_ok", "ui_ok", "ui_ok"}};
  TabPages pages;
  std::string told;
  int made = 0;
};

struct TabsTest : ScreenFixture {
  explicit TabsTest(bool secondAnew = false) : hub(stage.add<Hub>(secondAnew)) {}
  Hub& hub;

  void tapTab(int index) {
    clock.advance(display::DOUBLE_TAP);  // each tap is for what he sees by then
    tap(hub.tabs.button(index));
  }
  int fills(int index) const { return static_cast<Page*>(hub.pages.page(index))->fills; }
  std::string showing() const {
    std::string all;
    // A page that was not made yet, or was closed, is null and counts as not showing.
    for (int index = 0; index < 4; ++index)
      if (hub.pages.page(index) && hub.pages.page(index)->isShown()) all += std::to_string(index);
    return all;
  }
};

TEST_F(TabsTest, TheHostShowsWithItsFirstTabWhateverTheServerAnswers) {
  EXPECT_FALSE(hub.visible());
  EXPECT_TRUE(sent().ends_with("show_busy "));
  // Even a refusal ends the wait: the host appears with an unfilled page, because otherwise the
  // player would be left with a busy indicator.
  answer(0, 3);
  EXPECT_TRUE(sent().ends_with("hide_busy "));
  EXPECT_EQ(hub.told, "ready ");
  EXPECT_EQ(showing(), "0");
  EXPECT_EQ(fills(0), 0);
  EXPECT_TRUE(near(placeOf(*hub.pages.page(0)), placeOf(*hub.ui("cover"))));
  tap(500, 900);
  EXPECT_EQ(showing(), "0") << "its cover takes no taps";
}

TEST_F(TabsTest, ATabThatShowsUnfilledIsMadeAgainByTheNextTapOnIt) {
  for (const int tab : {0, 1}) {
    tapTab(tab);
    for (int refusals = 0; refusals < 2; ++refusals) {
      answer(tab, 3);
      EXPECT_EQ(showing(), std::to_string(tab));
      // The unfilled page is replaced by a new one that waits again, so nothing shows until the
      // next reply.
      tapTab(tab);
      EXPECT_EQ(showing(), "");
    }
    answer(tab);
    EXPECT_EQ(showing(), std::to_string(tab));
    EXPECT_EQ(fills(tab), 1);
    // The page is filled now, so this tap must not make it anew.
    tapTab(tab);
  }
  // Each of the two tabs has its first page and one more for each of two refusals: 2 * 3 = 6.
  EXPECT_EQ(hub.made, 6);
}

TEST_F(TabsTest, ATabIsMadeOnceAndGoesOnHearingWhileHidden) {
  answer(0);
  tapTab(1);
  EXPECT_EQ(showing(), "0") << "until the next is ready";
  answer(1);
  // Empties the record, so that the check below sees only what is sent from here on.
  sent();
  answer(0);
  // A hidden page that asks to be shown must not push aside the tab in front.
  hub.pages.page(0)->show();
  EXPECT_EQ(showing(), "1");
  EXPECT_EQ(fills(0), 2);
  tapTab(0);
  tapTab(0);
  EXPECT_EQ(showing(), "0");
  EXPECT_EQ(sent(), "first ") << "no busy indicator begins or ends";
  EXPECT_EQ(hub.made, 2);
  EXPECT_EQ(hub.told, "ready ");
}

TEST_F(TabsTest, ALateReplyDoesNotTakeThePlayerFromTheTabHeHasChosenSince) {
  answer(0);
  tapTab(1);
  tapTab(2);
  answer(1);
  EXPECT_EQ(showing(), "2");
  tapTab(1);
  EXPECT_EQ(showing(), "1");
}

TEST_F(TabsTest, ATabThatIsRefusedOrFailsLeavesTheOneBefore) {
  answer(0);
  // Refusing through allowed keeps the choice from being made at all, while tab 3 is allowed and
  // fails on the way; both must leave tab 0 current.
  hub.tabs.allowed = [](std::size_t index) { return index != 2; };
  tapTab(2);
  EXPECT_EQ(hub.tabs.current(), 0);
  tapTab(3);
  EXPECT_NE(logged().find("damaged"), std::string::npos);
  EXPECT_EQ(hub.tabs.current(), 0);

  tapTab(1);
  hub.pages.page(1)->giveUp();
  EXPECT_EQ(hub.tabs.current(), 0);
  EXPECT_EQ(showing(), "0");
  tapTab(1);
  answer(1);
  EXPECT_EQ(showing(), "1") << "it is made anew";
}

TEST_F(TabsTest, ATabThatIsChosenAgainWhileItWaitsDoesNotShowEmpty) {
  answer(0);
  for (const int tab : {1, 2, 1}) tapTab(tab);
  EXPECT_EQ(showing(), "2");
  // Tab 2 was the last to show, so giving up leads back to it and not to the first tab.
  hub.pages.page(1)->giveUp();
  EXPECT_EQ(hub.tabs.current(), 2);
}

// What may happen once the first tab shows unfilled, up to the reply that fills it.
struct RefusedTabTest : TabsTest, testing::WithParamInterface<const char*> {
  // Every course starts with the first tab showing unfilled.
  RefusedTabTest() { answer(0, 3); }
  bool asked() const {
    return hub.pages.page(0) && hub.pages.page(0)->content == Window::Content::Awaited;
  }
  // Carries out one word of a course. The word "filled" first demands that the page is waiting,
  // because a reply that nobody asked for would prove nothing.
  void go(std::string_view step) {
    if (step == "again") tapTab(0);
    if (step == "next") tapTab(1);
    if (step == "nextFails") hub.pages.page(1)->giveUp();
    if (step == "fails") hub.pages.page(0)->giveUp();
    if (step == "refused") answer(0, 3);
    if (step != "filled") return;
    EXPECT_TRUE(asked());
    answer(0);
  }
};
// In "again next nextFails filled" the first tab is asked for anew, left for the second and
// returned to when that fails, all before its reply. In the third course the reply comes while the
// second tab is still chosen. Every course must end with the first tab in front.
INSTANTIATE_TEST_SUITE_P(Courses, RefusedTabTest,
                         testing::Values("next nextFails again filled",
                                         "again next nextFails filled",
                                         "again next filled nextFails",
                                         "again next refused nextFails again filled",
                                         "again fails again filled"));

TEST_P(RefusedTabTest, CanBeAskedForAgainAndThePageDoesNotStayBlank) {
  for (const std::string_view step : core::split(GetParam(), ' ')) go(step);
  EXPECT_EQ(hub.tabs.current(), 0);
  EXPECT_EQ(showing(), "0");
}

struct RenewedTabTest : TabsTest {
  RenewedTabTest() : TabsTest(true) {}
};

TEST_F(RenewedTabTest, ItIsMadeAtEachChoiceAndClosedWhenItIsLeft) {
  answer(0);
  for (int visit = 0; visit < 2; ++visit) {
    tapTab(1);
    EXPECT_EQ(showing(), "0");
    answer(1);
    EXPECT_EQ(showing(), "1");
    // It stays 1 on the second visit too, since that page is new and has heard one reply.
    EXPECT_EQ(fills(1), 1);
    tapTab(3);
    EXPECT_EQ(showing(), "1") << "it stays when the next tab fails";
    tapTab(0);
    EXPECT_FALSE(hub.pages.page(1));
  }
  // One page for the first tab and two for the second; the failing tab is not counted.
  EXPECT_EQ(hub.made, 3);
  // Takes out the failures logged by tab 3 above, which were expected.
  logged();

  tapTab(1);
  // Leaving before the reply closes the page, so the reply that follows has nothing to fill.
  tapTab(0);
  answer(1);
  EXPECT_FALSE(hub.pages.page(1)) << "a reply that came too late isn't kept for the next choice";
}

TEST_F(TabsTest, TheHostGivesUpWithItsFirstTab) {
  hub.pages.page(0)->giveUp();
  EXPECT_EQ(hub.told, "failed ");
}

}  // namespace
}  // namespace ui
