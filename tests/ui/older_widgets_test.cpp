/*
 * Pins down the behaviour of the older text, button, tick box, frame, movie and gauge widgets, and
 * of layouts that give no version. Much of it is checked by drawing into a RecordingPainter and
 * looking at which sheets and pixels come out, rather than by asking the widget. Fixed pictures
 * serve as known frames, and pass() moves the movies on. The expected values include the widgets'
 * oddities, since layouts depend on the exact sizes.
 */
#include "support/recording_painter.h"
#include "support/screen_fixture.h"
#include "ui/game_window.h"
#include "ui/widgets/frames.h"
#include "ui/widgets/gauges.h"
#include "ui/widgets/movie.h"
#include "ui/widgets/older_buttons.h"

namespace ui {
namespace {

using display::Rect;

struct OlderWidgetsTest : ScreenFixture {
  const std::vector<display::Texture> arrows = art.getTextures("cn_newui1", "zhiyin_jiantou");

  // The numbers of the arrow's frames that it draws.
  std::string drawn(const display::DisplayObject& object) const {
    std::string numbers;
    RecordingPainter painter({-1000, -1000, 2000, 2000});
    // Finds each drawn piece by its sheet, so frames 1 and 2 drawn in turn add up to "12". An
    // object that draws nothing gives an empty string.
    for (const auto& piece : painter.record(object))
      numbers += std::to_string(
          std::ranges::find(arrows, piece.sheet.lock(), &display::Texture::sheet) - arrows.begin());
    return numbers;
  }
};

TEST_F(OlderWidgetsTest, TheBoxOfOneLineFollowsItsText) {
  BrelText text;
  EXPECT_EQ(text.extent(), (Rect{0, 0, 20, 20}));
  // The width is the font size times the UTF-16 units, not the characters: 1 + 1 + 2 for the emoji
  // makes 4, and 4 x 20 = 80.
  text.text("刘a😀");
  EXPECT_EQ(text.extent(), (Rect{0, 0, 80, 20}));
  // A new size alone leaves the box as it was; it is measured again when the text is next set.
  text.fSize(30);
  EXPECT_EQ(text.extent(), (Rect{0, 0, 80, 20}));
  text.text("");
  EXPECT_EQ(text.extent(), (Rect{0, 0, 1, 30}));
  text.text("桃园结义");
  text.Multiline(true);
  // With Multiline on, the box keeps the 4 x 30 = 120 it had from the text before, and the longer
  // text must fit its height.
  text.text("不求同年同月同日生，只愿同年同月同日死");
  EXPECT_EQ(text.extent(), (Rect{0, 0, 120, 30}));
  EXPECT_LE(text.textBounds().height, 30);
}

TEST_F(OlderWidgetsTest, MarkupIsReadWhileTheSwitchIsOn) {
  BrelHTMLText text;
  EXPECT_EQ(text.style().size, 20);
  text.html(false);
  text.text("<b>胜</b>");
  EXPECT_EQ(text.text(), "<b>胜</b>");
  // The switch reads the text it already holds once more, so the markup needn't be set again.
  text.html(true);
  EXPECT_EQ(text.text(), "胜");
}

TEST_F(OlderWidgetsTest, ALongTextIsOnePageOrAsHighAsItNeeds) {
  // A short text still gets the full page of 1024.
  EXPECT_EQ(TarvGGTextField("短", 644).extent(), (Rect{10, 10, 644, 1024}));
  std::string lines;
  for (int i = 0; i < 60; ++i) lines += "<font size='40'>行</font><br>";
  const TarvGGTextField field(lines, 644);
  const Rect letters = static_cast<display::Text*>(field.children()[0])->textBounds();
  // Sixty lines of size 40 need at least 60 x 40 = 2400, more than a page, so the field follows
  // its letters and adds 50.
  EXPECT_GE(letters.height, 2400);
  EXPECT_EQ(letters.y, 0);
  EXPECT_EQ(field.height(), letters.height + 50);
}

TEST_F(OlderWidgetsTest, TheOlderButtonShowsItsPressAndFiresOnlyForALiftedFinger) {
  auto& plain = stage.add<BrelButton>("AbuttonCommonBlue");
  auto& twin = stage.add<BrelButton>("AbuttonCommonBlue", "", "AbuttonCommonRed");
  twin.setY(500);
  int fired = 0;
  plain.triggered.listen([&] { ++fired; });
  const Rect rest = placeOf(plain.face());

  press(10, 10);
  // A second finger holds the twin, so that one cancel has to restore both buttons.
  press(10, 510, 1);
  // Without a picture for the pressed state the button shrinks to nine tenths; the twin has one
  // and swaps to it instead.
  EXPECT_NEAR(placeOf(plain.face()).width, rest.width * 0.9, 0.01);
  EXPECT_EQ(twin.face().texture().sheet, picture("AbuttonCommonRed").sheet);
  stage.cancelTouches();
  EXPECT_EQ(fired, 0);
  EXPECT_EQ(twin.face().texture().sheet, picture("AbuttonCommonBlue").sheet);
  press(10, 10);
  // Lifting the finger far outside still fires, unlike cancelTouches() above.
  moveTo(900, 900);
  release();
  EXPECT_EQ(fired, 1);
  EXPECT_EQ(placeOf(plain.face()), rest);
}

TEST_F(OlderWidgetsTest, ATickBoxShowsOneOfItsPictures) {
  BrelComBox box;
  box.setWidth(85);
  box.setText("");
  for (const bool on : {false, true, false}) {
    // Skips check() in the first round, so that round tests the state a new box starts in.
    if (box.checkValue() != on) box.check(on);
    RecordingPainter painter;
    ASSERT_EQ(painter.record(box).size(), 1u);
    EXPECT_EQ(painter.pieces[0].sheet.lock(),
              picture(on ? "AbuttonCheckYES" : "AbuttonCheckNO").sheet);
    // The bool serves as an index: child 0 is the picture for off and child 1 the one for on.
    EXPECT_TRUE(near(box.children()[on]->bounds(), {0, 0, 85, 85}));
  }
  // The label starts 4 to the right of the 85 wide picture.
  EXPECT_EQ(box.children()[2]->x(), 89);
}

TEST_F(OlderWidgetsTest, FramesAreShownOnRequest) {
  MultiImage kept("cn_newui1", "zhiyin_jiantou", {}, true);
  EXPECT_EQ(kept.length(), std::ssize(arrows));
  EXPECT_EQ(drawn(kept), "0");
  // An index outside the frames, on either side, shows none at all, and a valid one afterwards
  // works again.
  for (const auto& [index, shown] : {std::pair{3, "3"}, {99, ""}, {-1, ""}, {0, "0"}}) {
    kept.displayImg(index);
    EXPECT_EQ(drawn(kept), shown);
  }
  EXPECT_EQ(MultiImage("unloaded", "a", {}, true).length(), 0);

  MultiImage single("cn_newui1", "zhiyin_jiantou", {{1, 2}, {3, 4}});
  single.displayImg(1);
  EXPECT_EQ(single.pivot(), (display::Point{3, 4}));
  // Only two pivots were given for these frames, so frame 2 must go back to zero and not keep the
  // 3, 4 of frame 1.
  single.displayImg(2);
  EXPECT_EQ(single.pivot(), display::Point{});
  EXPECT_EQ(drawn(single), "2");
}

TEST_F(OlderWidgetsTest, AMovieBeginsWithItsSecondFrameAndAClipWithItsFirst) {
  brelMovie once(100, false);
  once.images(std::span(arrows).first(3));
  auto& clip = stage.add<BrelMovieClip>(std::vector(arrows.begin(), arrows.begin() + 3), 10);
  std::string movieShowed, clipShowed;
  once.BrelMovieComplete.listen([&] { movieShowed += "!"; });
  once.start();
  for (int tick = 0; tick < 5; ++tick, pass(100ms)) {
    movieShowed += drawn(once);
    clipShowed += drawn(clip);
  }
  // Frame 0 never appears. Five looks yield only four digits because one of them finds nothing
  // drawn. After its last frame the movie reports once and stays on it.
  EXPECT_EQ(movieShowed, "12!22");
  EXPECT_EQ(clipShowed, "01201");

  const auto taken = stage.take(clip);
  // The loop's fifth pass had brought the clip to frame 2; another 100 ms would have turned it to
  // frame 0.
  pass(100ms);
  EXPECT_EQ(drawn(clip), "2") << "off the stage it stands still";
}

TEST_F(OlderWidgetsTest, AGaugeIsCutNotSqueezed) {
  const display::Texture whole(display::Sheet::fromCoverage(8, 4, std::vector<std::uint8_t>(32)));
  Gauge across(whole);
  HGauge down(whole);
  across.ratio(0.25);
  down.ratio(0.25);
  RecordingPainter painter;
  // A quarter of the 8 by 4 picture is 2 by 4 across and 8 by 1 down. Fewer pixels are drawn, not
  // the whole picture made smaller.
  EXPECT_EQ(painter.record(across).at(0).pixels, (Rect{0, 0, 2, 4}));
  EXPECT_EQ(painter.record(down).at(0).pixels, (Rect{0, 0, 8, 1}));
  // Ratios are held within 0 to 1. NaN needs its own care, since it compares false with both ends
  // and would slip through an ordinary clamp.
  for (const auto& [given, kept] : {std::pair{1.5, 1}, {-1, 0}, {std::nan(""), 0}}) {
    across.ratio(given);
    EXPECT_EQ(across.ratio(), kept);
    EXPECT_EQ(across.width(), 8 * kept);
  }
}

TEST_F(OlderWidgetsTest, ALayoutWithoutAVersionHasTheOlderElements) {
  struct Older : GameNewWindow {
    explicit Older(const char* layout) {
      std::string fault;
      loadUIXml(platform::XmlDocument::parse(layout, fault)->root());
    }
  };
  setScreen(720, 1280);
  // No ver attribute on main: that is what selects the older elements.
  auto& window = stage.add<Older>(R"(<main>
    <cover id="cover" display="stretch"/>
    <panel id="rootWin" positionX="40" positionY="60" width="600" height="400" scalegrid="true"
           background="AframeBoxEx">
      <image id="coin" path="nui_icon_coin" positionX="5" positionY="6" width="30" height="20"/>
      <button id="go" upicon="AbuttonCommonBlue" text="前往" positionX="7" width="110" height="50"/>
      <textfield id="line" text="三顾" positionY="9" width="300" color="0xff0000" fontsize="40"/>
      <textfield id="box" width="300" height="80" parant="dynamic"><image id="lost"/></textfield>
      <panel id="corner" positionY="50" x="50"/>
      <textarea id="newer"><image id="lost"/></textarea>
      <textinput id="input"/>
    </panel>
  </main>)");

  EXPECT_TRUE(near(window.ui("cover")->bounds(), {0, 0, 1080, 1920}));
  EXPECT_TRUE(near(window.ui("rootWin")->bounds(), {40, 60, 600, 400})) << "nothing is centred";
  EXPECT_TRUE(near(window.ui<display::Image>("coin")->bounds(), {5, 6, 30, 20}));
  EXPECT_TRUE(near(window.ui("go")->bounds(), {7, 0, 110, 50}));
  EXPECT_EQ(window.ui<BrelButton>("go")->label().style().size, 24);
  // Two characters at 20 make 40 by 20. Neither the width of 300 nor the fontsize of 40 in the
  // layout changes this box.
  EXPECT_EQ(window.ui("line")->bounds(), (Rect{0, 9, 40, 20}));
  EXPECT_EQ(window.ui<BrelText>("line")->style().colour, 0xFF0000u);
  EXPECT_EQ(window.ui("box")->bounds(), (Rect{0, 0, 300, 80}));
  EXPECT_EQ(window.ui("box")->parent(), &window.dynamicBg());
  // The corner gives positionY without positionX and stays at 0, while the line above, which lacks
  // it too, is placed at 9.
  EXPECT_EQ(window.ui("corner")->y(), 0);
  // The older reader builds neither a textarea nor a textinput, nor what stands inside a
  // textfield.
  for (const char* id : {"lost", "newer", "input"}) EXPECT_FALSE(window.has(id)) << id;

  int taps = 0;
  window.onTap("go", [&] { ++taps; });
  tap(*window.ui("go"));
  // This lands beside rootWin, which ends at 640, 460, and so on the cover.
  tap(1000, 1000);
  EXPECT_EQ(taps, 1);
  EXPECT_TRUE(window.visible()) << "its cover closes nothing";
}

}  // namespace
}  // namespace ui
