/*
 * Checks four kinds of passing message: toasts, the running announcement, notices and world lines.
 * They go in as events, direct calls or entries in the queues of me.info; the test's clock is
 * moved on, and the visible texts and their grounds are read off the stage. Toasts come one per 60
 * ms tick once started, while an announcement moves every 10 ms. The last tests measure the same
 * messages on four shapes of screen.
 */
#include "core/town_events.h"
#include "frame/notice_frame.h"
#include "frame/system_notice_frame.h"
#include "frame/top_alert_frame.h"
#include "support/layers_fixture.h"

namespace frame {
namespace {

using namespace std::chrono_literals;
using display::Rect;
using display::Text;
using Lines = std::vector<std::string>;
using enum core::ToastColour;

std::string times(int count, std::string_view piece) {
  std::string text;
  while (count-- > 0) text += piece;
  return text;
}

template <class T>
void collect(const display::DisplayObject& branch, std::vector<const T*>& found) {
  // An invisible branch is left out with all its children, even those that are visible themselves.
  // The rest come parent first and in child order, so the last toast found is the newest. The
  // pointers are borrowed and hold only as long as the objects do.
  if (!branch.visible()) return;
  if (const auto* one = dynamic_cast<const T*>(&branch)) found.push_back(one);
  if (const auto* container = dynamic_cast<const display::Container*>(&branch))
    for (const auto* child : container->children()) collect(*child, found);
}

struct MessagesTest : LayersFixture {
  template <class T = Text>
  std::vector<const T*> shown() const {
    std::vector<const T*> found;
    collect(stage, found);
    return found;
  }
  Lines lines() const {
    Lines lines;
    for (const Text* text : shown()) lines.push_back(text->text());
    return lines;
  }
  static Rect lettersOf(const Text& text) { return text.stageMatrix().bounds(text.textBounds()); }

  static void startToasts() { TopAlertFrame::getInstance().startTime(); }
  static void push(const std::string& message) {
    core::send(core::OSTREL_MESSAGE, core::Fields(platform::Json{{"msg", message}}));
  }
  static core::Fields entry(const std::string& message, const std::string& id = "1",
                            const std::string& subid = "") {
    return core::Fields(
        platform::Json{{"fromname", "云"}, {"msg", message}, {"fromid", id}, {"subid", subid}});
  }
};

TEST_F(MessagesTest, ToastsWaitForTheStartThenComeOneATickAndTheScreenSleepsAfterThem) {
  enter();
  for (const char* text : {"a", "<b>b</b>", "c"}) core::alertWindowQV(text);
  EXPECT_TRUE(asleep());
  startToasts();
  pass(60ms);
  EXPECT_EQ(lines(), Lines{"a"});
  pass(30ms);
  // A second start leaves the running tick alone: 110 ms after the first one there is still a
  // single toast, and the next comes at 120.
  startToasts();
  core::alertWindowQV("d");
  pass(20ms);
  EXPECT_EQ(lines().size(), 1u);
  pass(10ms);
  EXPECT_EQ(lines(), (Lines{"a", "<b>b</b>"}));

  const Text& first = *shown()[0];
  // The first toast came at 60 ms and is now 790 ms old, still opaque. It fades over half a
  // second: half gone at 1040, removed at 1290. The last toast came at 240 ms and so goes at 1530,
  // where the passes below end.
  pass(730ms);
  EXPECT_EQ(first.alpha(), 1);
  pass(250ms);
  EXPECT_NEAR(first.alpha(), 0.5, 1e-6);
  EXPECT_NEAR(first.y(), -40, 1e-6);
  pass(250ms);
  EXPECT_EQ(lines(), (Lines{"<b>b</b>", "c", "d"}));
  pass(180ms);
  EXPECT_EQ(lines(), Lines{});
  EXPECT_TRUE(asleep());

  core::alertWindowQV("e");
  pass(60ms);
  EXPECT_EQ(lines(), Lines{"e"});
}

TEST_F(MessagesTest, TheTwentyFirstToastPushesTheOldestOut) {
  enter();
  startToasts();
  for (int i = 1; i <= 30; ++i) core::alertWindowQV(std::to_string(i));
  // At 1260 ms the first toast is 1200 ms old and has 90 left, so the limit of twenty removes it
  // and not its age. Nine are still waiting when the game is entered again.
  pass(21 * 60ms);
  ASSERT_EQ(lines().size(), 20u);
  EXPECT_EQ(lines().front(), "2");

  enter();
  startToasts();
  EXPECT_TRUE(asleep()) << "what was waiting has gone with its entry into the game";
}

TEST_F(MessagesTest, AToastHasTheColourOfItsKind) {
  enter();
  startToasts();
  // A colour of zero counts as none given, and a kind without a colour of its own falls back to
  // 0xE7D09A.
  const std::pair<core::Toast, display::Rgb> cases[] = {{{"a", Gain}, 0x6BCF00},
                                                        {{"a", Gain, 0}, 0x6BCF00},
                                                        {{"a", core::ToastColour{9}}, 0xE7D09A},
                                                        {{"a", core::ToastColour{0}}, 0xE7D09A},
                                                        {{"a", Gain, 0x123456}, 0xFB6C27}};
  for (const auto& [toast, colour] : cases) {
    core::send(core::TOP_TIP_ALERT, toast);
    pass(60ms);
    EXPECT_EQ(shown().back()->style().colour, colour);
  }
  EXPECT_EQ(TopAlertItem::getPinzhiColor(Green), "1dce2a");
}

TEST_F(MessagesTest, AToastMayHaveMarkupOrSeveralLines) {
  enter();
  using enum TopAlertItem::Drawing;
  const std::string words = times(25, "字");
  auto& toasts = TopAlertFrame::getInstance();
  toasts.add<TopAlertItem>("<b>" + times(5, "字") + "</b>", Gain, Markup);
  toasts.add<TopAlertItem>(words, Gain, Paragraph);
  const Text &marked = *shown()[0], &tall = *shown()[1];
  EXPECT_EQ(marked.text(), times(5, "字"));
  EXPECT_EQ(marked.style().size, 70);
  EXPECT_EQ(tall.lineCount(), 2u);
  EXPECT_NEAR(lettersOf(tall).y + lettersOf(tall).height / 2, 50, 1) << "about the same middle";
  pass(1010ms);
  EXPECT_EQ(lines(), Lines{words});
  pass(600ms);
  EXPECT_EQ(lines(), Lines{});
}

TEST_F(MessagesTest, OnlyAnnouncementsRunAndNoneForANewRole) {
  // What stands before the bar is read as a number, so 05 passes and 50 does not, and a second bar
  // ends the text. A tag that is not closed stays as plain text.
  const std::pair<std::string, Lines> cases[] = {
      {"5|[font color='#ff0000'font]赵云[/font]来了", {"赵云来了"}},
      {"05|a|b", {"a"}},
      {"5|<font a", {"<font a"}},
      {"6|a", {}},
      {"50|a", {}},
      {"5", {}},
      {"", {}}};
  for (const auto& [message, wanted] : cases) {
    enter();
    push(message);
    EXPECT_EQ(lines(), wanted) << message;
  }
  me.info.isFirst = true;
  // Dropped, not put off: it does not appear once the flag is cleared either.
  push("5|a");
  me.info.isFirst = false;
  pass(1s);
  EXPECT_EQ(lines(), Lines{});
}

TEST_F(MessagesTest, AnnouncementsFollowEachOtherEachOnABandOfItsHeight) {
  game.fullScreenWidth = 1200;  // six pixels a tick
  enter();
  push("5|a");
  push("5|" + times(10, "字"));
  const Rect band = placeOf(*shown<display::Quad>().at(0));
  // The box is 360 wide plus 40 for each Chinese character. From 1080 the first text needs 240
  // ticks of six pixels to reach -360, and the next starts a tick later. That one has 1080 + 760 =
  // 1840 pixels to go, 307 ticks, and ends with one more: 3080 ms.
  pass(2400ms);
  EXPECT_TRUE(near(placeOf(*shown().at(0)), {-360, 455, 360, 100}));
  pass(10ms);
  EXPECT_TRUE(near(placeOf(*shown().at(0)), {1080, 455, 760, 100}));
  pass(3080ms);
  EXPECT_TRUE(shown<display::Quad>().empty());
  EXPECT_TRUE(asleep());

  push("5|a[/br]b[/br]c");
  EXPECT_EQ(shown().at(0)->lineCount(), 3u);
  EXPECT_GE(placeOf(*shown<display::Quad>().at(0)).height, 3 * band.height);
  pass(10s);
  push("5|a");
  EXPECT_EQ(placeOf(*shown<display::Quad>().at(0)), band);
}

TEST_F(MessagesTest, AnAnnouncementPassesWholeOnOneLineButNeitherForHoursNorOverTheWholeScreen) {
  enter();
  push("5|" + times(20, "WORD "));
  const Text& text = *shown().at(0);
  EXPECT_EQ(text.lineCount(), 1u);
  EXPECT_LE(lettersOf(text).right(), placeOf(text).right());

  enter();
  push("5|" + times(100'000, "字"));
  EXPECT_EQ(lines(), Lines{times(1000, "字")});

  enter();
  // Fifty lines of size 200 would be 10,000 high; text and ground are squeezed to 300 together.
  push("5|<font size='200'>" + times(50, "字<br>"));
  EXPECT_NEAR(lettersOf(*shown().at(0)).height, 300, 0.01);
  EXPECT_NEAR(shown<display::Quad>().at(0)->height(), 300, 0.01);
}

TEST_F(MessagesTest, NoPlayerLaysABannerOverAllScreens) {
  enter();
  push("5|<font size='200'>" + times(900, "字"));
  EXPECT_LE(lettersOf(*shown().at(0)).height, 100);
  // At 540 pixels a second, 900 characters of size 200 would take over five minutes; the text is
  // ended after two. The sixty long texts below, at more than a minute each, likewise have to end
  // within twenty.
  pass(2min, 50ms);
  EXPECT_TRUE(asleep());

  for (int second = 0; second < 60; ++second) push("5|" + times(1000, "字"));
  pass(20min, 50ms);
  EXPECT_TRUE(asleep());
  push("5|a");
  EXPECT_EQ(lines(), Lines{"a"});
}

// The message server's socket still holds what came in one burst, and passes on one a second.
TEST_F(MessagesTest, ABurstOfAnnouncementsEndsAfterAQuarterOfAnHour) {
  enter();
  const auto minutes = [this](int count) {
    // Texts come faster than they can pass, so the queue alone would keep the screen filled. After
    // about a quarter of an hour they are dropped for as long as they keep coming; a quiet minute
    // lets new ones through.
    for (int second = 0; second < 60 * count; ++second) push("5|a"), pass(1s);
    return lines();
  };
  EXPECT_EQ(minutes(14), Lines{"a"});
  minutes(2);
  for (int minute = 0; minute < 20; ++minute) EXPECT_EQ(minutes(1), Lines{});
  pass(1min);
  push("5|b");
  EXPECT_EQ(lines(), Lines{"b"});
}

TEST_F(MessagesTest, OrdinaryAnnouncementsAllPassInTheirOrder) {
  enter();
  Lines wanted, seen;
  for (int number = 1; number <= 40; ++number) {
    const std::string text = times(20, "字") + std::to_string(number);
    // The list keeps the text without its tag, as it is shown. The number at its end tells
    // neighbours apart, so the loop below need only compare with the last one seen.
    push("5|<font size='50'>" + wanted.emplace_back(text));
  }
  for (; !lines().empty(); pass(1s))
    if (seen.empty() || seen.back() != lines()[0]) seen.push_back(lines()[0]);
  EXPECT_EQ(seen, wanted);
}

TEST_F(MessagesTest, NoticesTakeTurnsEachForTheTimeOfItsKind) {
  enter();
  me.info.newtopMsg.push(entry("task", "99", "100"));
  me.info.newtopMsg.push(entry("hearsay", "1", "100"));
  me.info.newtopMsg.push(entry(""));
  // Entries come round again, so the fourth turn is the first entry's. Sub-id 100 holds for 10 s
  // from sender 99 but 3 s from sender 1, and an entry without one for 60 s, with a second's pause
  // between.
  const std::pair<std::string, int> turns[] = {
      {"task", 10}, {"hearsay", 3}, {"", 60}, {"task", 10}};
  for (const auto& [text, hold] : turns) {
    pass(1s);
    EXPECT_EQ(lines(), Lines{"云:  " + text});
    pass(hold * 1s - 10ms);
    EXPECT_EQ(lines().size(), 1u) << text;
    pass(10ms);
    EXPECT_TRUE(shown<display::Quad>().empty()) << text;
  }
}

TEST_F(MessagesTest, WorldLinesPassOnceCutToThirtyUnits) {
  // The units are those of UTF-16: 29 letters and a character that takes two make 31, and the cut
  // falls before that character instead of splitting it.
  const std::pair<std::string, std::string> cases[] = {
      {times(30, "字"), times(30, "字")},
      {times(31, "字"), times(30, "字") + "..."},
      {times(29, "a") + "𠮷", times(29, "a") + "..."},
      {"a\nb", "a b"}};
  for (const auto& each : cases) me.info.newwordMsg.push(entry(each.first));
  enter();
  pass(1s);
  for (const auto& each : cases) {
    // A line stands for 3.5 s and the next follows half a second later, a round of four seconds.
    pass(3400ms);
    EXPECT_EQ(lines(), Lines{"云:  " + each.second});
    pass(100ms);
    EXPECT_EQ(lines(), Lines{});
    pass(500ms);
  }
  EXPECT_TRUE(asleep());
}

TEST_F(MessagesTest, HiddenTickersEndAHoldButBeginNothing) {
  enter();
  me.info.newtopMsg.push(entry("a", "1", "100"));
  me.info.newtopMsg.push(entry("b"));
  pass(2s);
  core::send(core::ACTIVITY_SHOW_HEAVEN);
  me.info.newwordMsg.push(entry("c"));
  // The three seconds of the first notice run out while the tickers are hidden, but neither
  // waiting entry starts. Both begin a second after the tickers return, hence the empty list at
  // first.
  pass(10s);
  core::send(core::ACTIVITY_MAINFRAME_SHOW);
  EXPECT_EQ(lines(), Lines{});
  pass(1s);
  EXPECT_EQ(lines(), (Lines{"云:  b", "云:  c"}));

  NoticeFrame::getInstance().free();
  me.info.newwordMsg.push(entry("d"));
  pass(4s);
  EXPECT_TRUE(asleep());
}

TEST_F(MessagesTest, TouchesGoThroughAllOfThem) {
  enter();
  int taps = 0;
  pages().onTap(pages().add<ui::BrelCover>(1080, 1920), [&] { ++taps; });
  startToasts();
  me.info.newtopMsg.push(entry("a"));
  me.info.newwordMsg.push(entry("b"));
  push("5|c");
  pass(2s);
  // Comes last because a toast lives for little over a second and would not outlast the wait for
  // the tickers.
  core::alertWindowQV("d");
  pass(60ms);
  ASSERT_EQ(shown().size(), 4u);
  for (const Text* text : shown()) tap(*text);
  EXPECT_EQ(taps, 4);
}

// In pixels, from the corner of the game's area.
struct Screen {
  int width, height;
  Rect area;
  double newestToast, olderToast, toastFont;
  double marquee, marqueeFont, marqueeStep;
  // The last figure is the world line's top when a notice stands above it: tickerTop, ticker and 6
  // pixels that do not scale, 1 + 36 + 6 = 43. Alone, the line stands one band's height from the
  // top.
  double tickerTop, ticker, tickerFont, worldBelowNotice;
};
void PrintTo(const Screen& screen, std::ostream* out) {
  *out << screen.width << " x " << screen.height;
}
// The area is 9 by 16 and centred: 2048 high gives 1152 wide, with (1536 - 1152) / 2 = 192 at the
// left. Toast and announcement fonts follow the area's width in whole pixels, ticker sizes the
// full height, 36 * 2400 / 1920 = 45, and the step is a 200th of the full width.
const Screen SCREENS[] = {
    {1080, 1920, {0, 0, 1080, 1920}, 825, 705, 60, 455, 40, 5.4, 1, 36, 24, 43},
    {720, 1280, {0, 0, 720, 1280}, 545, 465, 40, 303.333, 26, 3.6, 0.667, 24, 16, 30.667},
    {1080, 2400, {0, 240, 1080, 1920}, 825, 705, 60, 455, 40, 5.4, 1.25, 45, 30, 52.25},
    {1536, 2048, {192, 0, 1152, 2048}, 881, 753, 64, 485.333, 42, 7.68, 1.067, 38.4, 25.6, 45.467}};

struct MessagePlacesTest : MessagesTest, testing::WithParamInterface<Screen> {
  const Screen& screen = GetParam();
  const double width = screen.area.width, scale = width / 1080;

  MessagePlacesTest() {
    // The sizes must be set before the entry, which lays the frames out by them; only after it is
    // there a child to move to the area's corner.
    setScreen(static_cast<int>(width), static_cast<int>(screen.area.height));
    game.fullScreenWidth = screen.width;
    game.fullScreenHeight = screen.height;
    game.offsetScaleX = screen.width / 1080.0;
    game.offsetScaleY = screen.height / 1920.0;
    enter();
    stage.children().front()->moveTo(screen.area.x, screen.area.y);
  }
  testing::AssertionResult stands(const display::DisplayObject* object, Rect place) const {
    place.x += screen.area.x;
    place.y += screen.area.y;
    return near(placeOf(*object), place);
  }
};
INSTANTIATE_TEST_SUITE_P(Screens, MessagePlacesTest, testing::ValuesIn(SCREENS));

TEST_P(MessagePlacesTest, Toasts) {
  startToasts();
  core::alertWindowQV("旧");
  core::alertWindowQV("新");
  pass(120ms);
  EXPECT_TRUE(stands(shown().at(0), {0, screen.olderToast, width, 100}));
  EXPECT_TRUE(stands(shown().at(1), {0, screen.newestToast, width, 100}));
  EXPECT_NEAR(lettersOf(*shown().at(1)).height, screen.toastFont, 0.01);
}

TEST_P(MessagePlacesTest, LongToastsKeepClearOfEachOther) {
  startToasts();
  for (int length : {19, 46, 90}) core::alertWindowQV(times(length, "字"));
  pass(180ms);
  double above = 0;
  for (const Text* text : shown()) {
    const Rect letters = lettersOf(*text);
    EXPECT_GT(letters.y, above + 10);
    EXPECT_GT(letters.x, screen.area.x);
    above = letters.bottom();
  }
  // However many lines follow or precede it, the newest toast keeps its middle at half of its
  // 100-pixel box; the older ones give way upwards.
  const Rect newest = lettersOf(*shown().at(2));
  EXPECT_NEAR(newest.y + newest.height / 2, screen.area.y + screen.newestToast + 50, 0.01);
  EXPECT_EQ(shown().at(1)->lineCount(), 2u);
}

TEST_P(MessagePlacesTest, EachToastHasAGroundThatHoldsItsLettersAndLeavesWithThem) {
  startToasts();
  for (int length : {2, 46}) core::alertWindowQV(times(length, "字"));
  pass(120ms);
  const auto grounds = shown<display::NineSlice>();
  ASSERT_EQ(grounds.size(), 2u);
  EXPECT_LE(placeOf(*grounds[0]).bottom(), placeOf(*grounds[1]).y + 1);
  EXPECT_LT(placeOf(*grounds[0]).width, placeOf(*grounds[1]).width / 2);
  // The toasts are now 1060 and 1000 ms old and fading, so text and ground are compared in motion,
  // not at rest.
  pass(1s);
  for (std::size_t line = 0; line < 2; ++line) {
    const Text& text = *shown().at(line);
    const Rect letters = lettersOf(text), ground = placeOf(*grounds[line]);
    EXPECT_TRUE(ground.contains({letters.x, letters.y}));
    EXPECT_TRUE(ground.contains({letters.right(), letters.bottom()}));
    EXPECT_EQ(grounds[line]->alpha(), text.alpha());
  }
}

TEST_P(MessagePlacesTest, Marquee) {
  push("5|赵云 88");
  pass(1s);
  EXPECT_TRUE(stands(shown<display::Quad>().at(0), {0, screen.marquee, width, screen.marqueeFont}));
  EXPECT_TRUE(stands(shown().at(0), {width - 100 * screen.marqueeStep, screen.marquee,
                                     2 * screen.marqueeFont + 360, 100 * scale}));
}

TEST_P(MessagePlacesTest, Tickers) {
  const double band = screen.ticker;
  me.info.newwordMsg.push(entry("alone"));
  pass(2s);
  EXPECT_TRUE(stands(shown<display::Quad>().at(0), {0, band, width, band}));

  me.info.newtopMsg.push(entry("notice"));
  me.info.newwordMsg.push(
      core::Fields(platform::Json{{"fromname", times(7, "名")}, {"msg", times(40, "字")}}));
  // The first world line ends at 4.5 s and the next starts at 5, so at 6 s it stands below the
  // notice. Its long name and cut text must fit the width without wrapping.
  pass(4s);
  EXPECT_TRUE(stands(shown<display::Quad>().at(0), {0, screen.tickerTop, width, band}));
  EXPECT_TRUE(stands(shown().at(0), {0, screen.tickerTop + 4, width, band}));
  EXPECT_NEAR(lettersOf(*shown().at(0)).height, screen.tickerFont, 0.01);
  EXPECT_TRUE(stands(shown<display::Quad>().at(1), {0, screen.worldBelowNotice, width, band}));
  EXPECT_TRUE(stands(shown().at(1), {0, screen.worldBelowNotice + 4, width, band}));
  EXPECT_EQ(shown().at(1)->lineCount(), 1u);
  EXPECT_LE(lettersOf(*shown().at(1)).width, width + 0.01);
}

}  // namespace
}  // namespace frame
