/*
 * Tests the newer button, panel and image under touches, late files and missing art. The button
 * tests press with one or two fingers and count what fires, including the pause a button takes
 * when what it acts on changes in sight. The picture tests write files and atlases to the
 * fixture's storage, let them arrive with filesCome() and then look at texture widths, which tell
 * real art from the placeholder.
 */
#include "support/screen_fixture.h"
#include "support/small_atlas.h"
#include "ui/window.h"

namespace ui {
namespace {

using display::Rect;
using WidgetsTest = ScreenFixture;

TEST_F(WidgetsTest, AButtonGrowsUnderOneFingerAndFiresWhereverThatIsLifted) {
  auto& row = stage.add<display::Container>();
  int heardAbove = 0, fired = 0;
  row.touched.listen([&](auto&) { ++heardAbove; });
  auto& button = row.add<BrelNewButton>("AbuttonCommonBlue", "确定");
  button.resize(200, 100);
  button.triggered.listen([&] { ++fired; });

  press(50, 50);
  // A tenth larger than 200 by 100, and moved by 5% of the new size: 220 x 0.05 = 11 and 110 x
  // 0.05 = 5.5.
  EXPECT_TRUE(near(button.face().bounds(), {-11, -5.5, 220, 110}));
  EXPECT_EQ(row.bounds(), (Rect{0, 0, 200, 100})) << "a press moves nothing else";
  press(60, 60, 1);
  release(1);
  EXPECT_EQ(fired, 0) << "a second finger";
  moveTo(900, 900);
  release();
  EXPECT_EQ(fired, 1);
  EXPECT_TRUE(near(button.face().bounds(), {0, 0, 200, 100}));
  // The button keeps its touches to itself; the row around it hears none of them.
  EXPECT_EQ(heardAbove, 0);

  press(50, 50);
  stage.cancelTouches();
  EXPECT_EQ(fired, 1) << "a call that comes in buys nothing";
  EXPECT_TRUE(near(button.face().bounds(), {0, 0, 200, 100}));

  button.enabledEx(false);
  tap(button);
  EXPECT_TRUE(fired == 1 && button.visible() && button.grey() == 1);
  button.enabledEx(true);
  tap(button);
  EXPECT_TRUE(fired == 2 && button.grey() == 0 && button.face().tint() == display::WHITE);
}

TEST_F(WidgetsTest, AButtonWhoseSubjectChangedInSightTakesNoTapForAMoment) {
  using namespace std::chrono_literals;
  int fired = 0;
  auto& button = stage.add<BrelNewButton>("AbuttonCommonBlue", "购买");
  auto& other = stage.add<BrelNewButton>("AbuttonCommonBlue", "换一批");
  // Puts the two buttons side by side so that a tap on one can't reach the other.
  other.setX(button.width());
  button.triggered.listen([&] { ++fired; });

  button.actsOn("10");
  button.actsOn("10");
  tap(button);
  EXPECT_EQ(fired, 1) << "nothing has changed";

  press(50, 50);
  // Changes the subject between press and release. The release must not fire, since the press was
  // meant for the old subject.
  button.actsOn("30");
  release();
  EXPECT_EQ(fired, 1) << "he pressed for 10";
  pass(100ms);
  tap(button);
  EXPECT_EQ(fired, 1) << "he may not have seen it yet";
  // Together with the 100 ms above this makes 500 ms, after which the button takes taps again.
  pass(400ms);
  EXPECT_EQ(button.alpha(), 1);
  tap(button);
  EXPECT_EQ(fired, 2);

  // The change happens inside the handling of a tap, which is why no pause follows it.
  other.triggered.listen([&] { button.actsOn("50"); });
  tap(other);
  tap(button);
  EXPECT_EQ(fired, 3) << "his own finger changed it";

  button.setVisible(false);
  button.actsOn("70");
  button.setVisible(true);
  tap(button);
  EXPECT_EQ(fired, 4) << "nobody had seen 50 there";

  // The subject stays the same and only the cost rises, which is enough to start the pause; the
  // lower cost further down is not.
  button.actsOn("70", 5);
  tap(button);
  EXPECT_EQ(fired, 4) << "it has become dearer";
  pass(500ms);
  button.actsOn("70", 3);
  tap(button);
  EXPECT_EQ(fired, 5) << "nobody minds that it is cheaper";

  press(50, 50);
  // Unlike actsOn(), this starts no pause, so the next tap counts at once. Only the press already
  // under way is lost.
  button.setSubject("90");
  release();
  EXPECT_EQ(fired, 5) << "he pressed before it came";
  tap(button);
  EXPECT_EQ(fired, 6) << "he has asked for it himself";
}

TEST_F(WidgetsTest, APanelWithoutItsArtIsThePlaceholderAtTheAskedSize) {
  for (const bool frame : {true, false}) {
    BrelPanel panel;
    panel.scalegrid = frame;
    panel.setBG("no_such_frame");
    panel.resize(500, 300);
    // resize() only notes the size; the width is still the placeholder's own until refurbishSize()
    // applies it.
    EXPECT_EQ(panel.width(), picture("AframeBoxEx").width) << "not before it is told to";
    panel.refurbishSize();
    EXPECT_EQ(panel.bounds(), (Rect{0, 0, 500, 300}));
  }
  // Two panels asked for the same missing frame, but it is reported only once.
  EXPECT_EQ(logged(), "no picture no_such_frame in cn_newui\n");
}

TEST_F(WidgetsTest, AFrameKeepsItsArtWhenItsAtlasIsLetGo) {
  const std::size_t sheets = display::Sheet::held();
  writeAtlas(storage.path, "hall", {"hall_frame"}, 64);
  const auto loading = art.UptextTrue(
      "hall", [] {}, [] {});
  filesCome();
  std::optional<BrelPanel> panel(std::in_place, "hall_frame", 100, 100);
  art.DisposetextTrue("hall");
  // The one sheet more is held by the panel alone, as the atlas has been let go.
  EXPECT_EQ(display::Sheet::held(), sheets + 1);
  panel.reset();
  EXPECT_EQ(display::Sheet::held(), sheets) << "it goes with its last user";
}

TEST_F(WidgetsTest, APictureThatIsAFileTakesThePlaceholdersPlace) {
  const std::string png = platform::encodePng(noise(6, 4));
  for (const char* file : {"pro_res/portrait.png", "pro_res/gone.png", "secret.png"})
    writeFile(storage.path / file, png);
  writeAtlas(storage.path, "title/packed", {"packed"}, 7);

  BrelNewImage known("close_btn", 50, 60), portrait("portrait", 50, 60, "title");
  BrelNewImage missing("nobody", 50, 60), outside("../secret", 50, 60);
  // This image is gone at the end of the statement, so its callback must not run when the files
  // come.
  BrelNewImage("gone", 50, 60).LoadUIComplete = [] { FAIL(); };
  keys.RES_PATH = "file:./pro_res/";
  BrelNewImage packed("packed", 50, 60, "title", "atf");
  int came = 0;
  portrait.LoadUIComplete = [&] { ++came; };
  const double placeholder = picture("AframeBoxEx").width;
  EXPECT_EQ(known.texture().width, 118);
  EXPECT_EQ(portrait.texture().width, placeholder);

  filesCome();
  EXPECT_EQ(came, 1);
  EXPECT_EQ(portrait.texture().width, 6);
  EXPECT_EQ(packed.texture().width, 7);
  // The new picture is 6 by 4, but the size asked for remains.
  EXPECT_TRUE(near(portrait.bounds(), {0, 0, 50, 60}));
  // Now known by its name alone, without a folder and without another filesCome().
  EXPECT_EQ(BrelNewImage("portrait").width(), 6) << "at once from now on";
  EXPECT_EQ(missing.texture().width, placeholder);
  EXPECT_EQ(outside.texture().width, placeholder);
  // Only nobody is reported; the name that leads out of its folder keeps the placeholder without a
  // line here.
  EXPECT_EQ(logged(), "no picture from ./pro_res/big/nobody.png\n");
}

}  // namespace
}  // namespace ui
