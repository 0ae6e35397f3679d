/*
 * Drives the town's scene through its viewport: panning, zooming and gliding, the birds and the
 * background picture that lie in it, and the popup with a worker's remaining time. The tests send
 * events or touches, move the clock on and read back positions, visible texts and sent events. An
 * entry into the game gives the viewport two children, first the scene and then the birds. The
 * popup tests change one worker's record directly and expect the popup to follow it.
 */
#include <fstream>

#include "core/town_events.h"
#include "display/texture_file.h"
#include "frame/notice_frame.h"
#include "frame/town/fly_frame.h"
#include "frame/town/work_time_frame.h"
#include "model/records.h"
#include "model/town/home.h"
#include "platform/compress.h"
#include "support/layers_fixture.h"
#include "support/pixels.h"
#include "ui/item_window.h"

namespace frame {
namespace {

using namespace std::chrono_literals;
using display::Container;
using display::Point;
using model::CharData;

struct TownTest : LayersFixture {
  static Container& child(const Container& parent, std::size_t index) {
    // The cast to a reference throws if the child is no container, so a changed tree fails here
    // and not somewhere later.
    return dynamic_cast<Container&>(*parent.children()[index]);
  }
  static std::string textsOf(const display::DisplayObject& branch) {
    if (!branch.visible()) return "";
    if (const auto* text = dynamic_cast<const display::Text*>(&branch))
      return text->text().empty() ? "" : text->text() + " ";
    std::string texts;
    if (const auto* container = dynamic_cast<const Container*>(&branch))
      for (const auto* each : container->children()) texts += textsOf(*each);
    return texts;
  }
  Point view() const { return {-viewport->x(), -viewport->y()}; }

  // A screen that is smaller than the scene, and on which it zooms from a half to 1.2.
  void showViewport() {
    game.screenWidth = 1000;
    game.screenHeight = 720;
    stage.put(viewport.emplace());
    viewport->add<display::Quad>(2300, 1440);
  }
};

TEST_F(TownTest, EachEntryReplacesTheSceneInTheViewport) {
  FlyFrame::play(true);
  enter();
  stage.clear();  // the old layers still lie in the bin
  // The second set is built while the first still exists; two children, not four, show that the
  // scene was replaced.
  stage.add<Layers>(table);
  EXPECT_EQ(viewport->children().size(), 2u);
  leave();
  EXPECT_TRUE(viewport->children().empty());
  FlyFrame::play(false);
}

TEST_F(TownTest, TheLandAndTheTickersTakeTurns) {
  enter();
  const Container& land = child(child(stage, 0), 0);
  const auto state = [&] {
    return std::tuple(land.visible(), NoticeFrame::getInstance().visible(), me.is_war_win);
  };
  core::send(core::ACTIVITY_SHOW_HEAVEN);
  EXPECT_EQ(state(), std::tuple(true, false, false));
  core::send(core::ACTIVITY_HIDE_HEAVEN);
  EXPECT_EQ(state(), std::tuple(false, true, true));
}

TEST_F(TownTest, BirdsFlapOnlyWhileThereAreSomeAndNoItemWindowShows) {
  enter();
  core::send(core::FLY_CHANGE);
  core::send(ui::DECORATION_ON);
  // Without the atlas there are no birds, and so no timer may run.
  EXPECT_TRUE(asleep());

  std::vector<display::PagePicture> frames;
  for (const char* name : {"effect_bird1_0", "effect_bird1_1", "effect_bird1_2"})
    frames.push_back({.name = name, .width = 4, .height = 4, .fullWidth = 4, .fullHeight = 4});
  const platform::Bitmap page = noise(4, 4);
  std::string fault;
  art.push("changjing", display::Atlas::read(display::packPages({&page, 1}),
                                             display::describePictures(frames), fault));
  core::send(core::FLY_CHANGE);
  const Container& birds = child(*viewport, 1);
  ASSERT_EQ(birds.children().size(), 2u);
  const auto shows = [&](int frame) { return child(birds, 0).children()[frame]->visible(); };
  // Frames change every 250 ms: 500 ms bring frame 2, and after the pause another 250 wrap round
  // to frame 0.
  pass(500ms);
  EXPECT_TRUE(shows(2));

  core::send(ui::DECORATION_OFF);
  EXPECT_FALSE(birds.visible());
  EXPECT_TRUE(asleep());
  core::send(ui::DECORATION_ON);
  pass(250ms);
  EXPECT_TRUE(birds.visible() && shows(0));
}

TEST_F(TownTest, TheScenesPictureComesAlsoAfterOneThatFailed) {
  std::filesystem::create_directory(storage.path / "pro_res");
  std::ofstream(storage.path / "pro_res/new_gamebg1.jpg", std::ios::binary)
      << platform::pack(platform::encodePng(noise(6, 4)));
  enter();
  const Container& scene = child(*viewport, 0);
  core::send(core::SCENE_FRAME_CHANGE);  // without a map
  const auto change = [&](int bgid) {
    model::made(me.map).bgid = bgid;
    sent();
    core::send(core::SCENE_FRAME_CHANGE);
    filesCome();
    return sent();
  };
  change(7);
  EXPECT_NE(logged().find("new_gamebg7.jpg"), std::string::npos);
  EXPECT_EQ(change(150), "SceneFrameChange ");
  EXPECT_TRUE(near(scene.extent(), {0, 0, 12, 8}));
  EXPECT_EQ(change(1), "SceneFrameChange fly_change ");
  EXPECT_EQ(scene.children().size(), 1u);
}

TEST_F(TownTest, OneFingerPansWithinTheSceneAndTwoZoomAboutTheirMiddle) {
  showViewport();
  auto& hint = stage.add<Container>();
  viewport->fingerHint = display::Watch<display::DisplayObject>(hint);
  press(900, 700);
  EXPECT_TRUE(hint.stage());
  moveTo(600, 500);
  EXPECT_FALSE(hint.stage()) << "the player has found out";
  EXPECT_EQ(view(), (Point{300, 200}));
  // This is 2900 left of the press point and 200 below it; the view stops at 2300 - 1000 = 1300
  // and at 0.
  moveTo(-2000, 900);
  EXPECT_EQ(view(), (Point{1300, 0}));
  sent();
  release();
  EXPECT_EQ(sent(), "map_click_once ");

  viewport->setView(500, 300);
  press(400, 300, 1);
  press(550, 300, 2);
  // The fingers go from 150 to 200 apart and the zoom from 1 to 1.1. Scene point (1000, 600) lay
  // at (1000 - 500, 600 - 300) = (500, 300), which is the fingers' new middle, and must stay
  // there.
  moveTo(600, 300, 2);
  EXPECT_EQ(sent(), "map_click_move CharControlFrameScale ");
  EXPECT_DOUBLE_EQ(viewport->zoom(), 1.1);
  EXPECT_NEAR(viewport->toStage({1000, 600}).x, 500, 1e-6);
  EXPECT_NEAR(viewport->toStage({1000, 600}).y, 300, 1e-6);
  moveTo(0, 300, 1);
  EXPECT_EQ(viewport->zoom(), 1.2);
  press(10, 10, 3);
  // The first two fingers are now 10 apart instead of 600, but with a third one down the zoom no
  // longer follows them.
  moveTo(590, 300, 1);
  EXPECT_EQ(viewport->zoom(), 1.2);
}

TEST_F(TownTest, OnAnUprightScreenTheSceneFillsItWhateverZoomIsAskedFor) {
  enter();
  viewport->setScale(5);
  // The height decides: 1440 has to fill 1920, which overrides the upper limit of 1.2.
  EXPECT_DOUBLE_EQ(viewport->zoom(), 1920.0 / 1440);
}

TEST_F(TownTest, TheViewGlidesToItsTargetOrAlongTheEdgesIntoACorner) {
  showViewport();
  viewport->scrollTo(1000, -5);
  // Forty pixels each 50 ms make 920 in 23 steps; the next step lands on the target although 80
  // are left. The -5 is held at the edge, 0.
  pass(23 * 50ms);
  EXPECT_EQ(view(), (Point{920, 0}));
  pass(50ms);
  EXPECT_EQ(view(), (Point{1000, 0}));
  EXPECT_TRUE(asleep());

  viewport->scrollTo(5000, 2000);
  pass(3s);
  EXPECT_EQ(view(), (Point{1300, 720}));
  EXPECT_TRUE(asleep());
  EXPECT_TRUE(viewport->setView(5000, 0));
  EXPECT_FALSE(viewport->setView(0, 5000)) << "the edge before still counts";
}

struct WorkTimeTest : TownTest {
  WorkTimeFrame& enterWithPopup() {
    enter();
    return addWorkTimeFrame();
  }

  // Members are initialised in the order they are declared, so the game is entered and the popup
  // added before the worker's record is taken.
  WorkTimeFrame& popup = enterWithPopup();
  CharData& worker = me.man[7];

  WorkTimeTest() {
    worker.id = 7;
    worker.landcount = 30;
    worker.xuncount = 2;
    worker.action = CharData::ACTION_KUANG;
  }
  void show() { core::send(model::SHOW_WORK_TIME, {worker, 400.5, 600}); }
};

TEST_F(WorkTimeTest, ItShowsWhatTheWorkersRecordSaysUntilTheWorkIsDone) {
  worker.actiontime = 900;
  viewport->setView(100, 0);
  show();
  // The price is two items from 900 s on and one at 899; the +30 is landcount.
  EXPECT_EQ(textsOf(popup), "材料 现有0个 -2 剩余时间 00:15:00 +30 ");
  // The point 400.5 less the view's 100 is 300.5; the popup stands 20 to the left of that, in
  // whole pixels, and 80 above the point.
  EXPECT_EQ((Point{popup.x(), popup.y()}), (Point{280, 520}));
  worker.actiontime = 899;
  pass(1s);
  EXPECT_EQ(textsOf(popup), "材料 现有0个 -1 剩余时间 00:14:59 +30 ");
  worker.actiontime = 0;
  pass(1s);
  EXPECT_FALSE(popup.visible() || session.isWorkTimeShow);
  EXPECT_TRUE(asleep());
}

TEST_F(WorkTimeTest, ThePlotDecidesOnTheProductBeforeTheActivity) {
  worker.action = CharData::ACTION_YANGZHI;
  show();
  EXPECT_TRUE(textsOf(popup).ends_with(" 3 "));
  worker.landtype = "land_fruit";
  show();
  EXPECT_TRUE(textsOf(popup).ends_with(" +30 "));
  worker.landtype = worker.action = "other";
  show();
  EXPECT_FALSE(popup.visible());
  EXPECT_EQ(session.currentWorkCharId, 7);
}

TEST_F(WorkTimeTest, TooFewItemsForTheSpeedUpAreToldInAnAlert) {
  const auto speedUp = [&] {
    show();
    // The popup stands where show has put it, so the place to tap is worked out from its own
    // coordinates.
    const Point button = popup.toStage({100, 100});
    tap(button.x, button.y);
  };
  std::string told;
  const auto listener =
      bus.addEventListener(core::OPEN_WINDOW, [&](const core::WindowRequest& request) {
        told = std::any_cast<core::Alert>(request.data).text();
      });
  me.buySetPack(405, 1);
  speedUp();
  EXPECT_TRUE(popup.visible());
  EXPECT_EQ(told, "");
  // At 900 s the speed-up costs two items and the player has one, so the popup closes and the
  // alert opens.
  worker.actiontime = 900;
  speedUp();
  EXPECT_FALSE(popup.visible());
  EXPECT_EQ(told, "催工令不足");
  logged();  // there is no alert among the frames
}

}  // namespace
}  // namespace frame
