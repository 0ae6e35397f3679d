/*
 * Checks how images, nine-part frames and tiled grounds divide their pictures into drawn pieces.
 * Most tests record the pieces with a painter that draws nothing on a screen, then compare the
 * part of the picture that was used with the place it was put. One asks the stage which object a
 * touch hits.
 */
#include "display/image.h"

#include "support/recording_painter.h"
#include "support/tree_fixture.h"

namespace display {
namespace {

// Four zero bytes for each pixel, as only the size matters here.
Texture picture(int width, int height) {
  return Texture(Sheet::fromBitmap({width, height, std::vector<std::uint8_t>(width * height * 4)}));
}

TEST(ImageTest, AnotherPictureTakesThePlaceOfTheOneBefore) {
  Image image(picture(40, 20));
  image.setWidth(80);
  image.setTexture(picture(10, 10));
  // The box keeps its size, so the new picture of 10 by 10 is stretched to 80 by 20.
  EXPECT_EQ(image.bounds(), (Rect{0, 0, 80, 20}));
  RecordingPainter painter;
  const auto& drawn = painter.record(image).at(0);
  EXPECT_EQ(drawn.pixels, (Rect{0, 0, 10, 10}));
  EXPECT_EQ(drawn.place, (Rect{0, 0, 80, 20}));
  image.setTexture({});
  EXPECT_EQ(painter.record(image).at(0).sheet.lock(), placeholder().sheet);
}

TEST(ImageTest, APartIsCutAndNotSqueezed) {
  Image image(picture(40, 20));
  image.setShown(0.25, 1.5);
  RecordingPainter painter;
  const auto& drawn = painter.record(image).at(0);
  // A quarter of 40 is 10; the 1.5 is cut to the whole height.
  EXPECT_EQ(drawn.pixels, (Rect{0, 0, 10, 20}));
  EXPECT_EQ(drawn.place, (Rect{0, 0, 10, 20}));
  EXPECT_EQ(image.width(), 10);
}

TEST_F(TreeFixture, TouchesFallThroughTheBorderThatThePackerCutOff) {
  Texture trimmed = picture(10, 10);
  trimmed.content = {5, 5, 10, 10};
  trimmed.width = trimmed.height = 20;
  auto& below = stage.add<Quad>(100, 100);
  auto& image = stage.add<Image>(trimmed);
  // Doubles the picture, so its content covers 10 to 30 and a touch at 8 meets the cut border.
  image.resize(40, 40);
  EXPECT_EQ(stage.hit({8, 20}), &image);
  image.setBorderTouchable(false);
  EXPECT_EQ(stage.hit({8, 20}), &below);
  EXPECT_EQ(stage.hit({12, 20}), &image);
}

TEST(NineSliceTest, CornersKeepTheirSizeUntilThereIsNoRoom) {
  NineSlice frame(picture(64, 48), {16, 16, 32, 16});
  RecordingPainter painter;
  frame.resize(200, 100);
  auto drawn = painter.record(frame);
  ASSERT_EQ(drawn.size(), 9u);
  EXPECT_EQ(drawn[0].place, (Rect{0, 0, 16, 16}));
  // The pieces come row by row. The middle one gets what the borders leave: 200 - 32 = 168 and 100
  // - 32 = 68.
  EXPECT_EQ(drawn[4].place, (Rect{16, 16, 168, 68}));
  EXPECT_EQ(drawn[4].pixels, (Rect{16, 16, 32, 16}));
  EXPECT_EQ(drawn[8].place, (Rect{184, 84, 16, 16}));

  frame.setHeight(16);
  drawn = painter.record(frame);
  ASSERT_EQ(drawn.size(), 6u) << "no room for the middle row";
  // Borders of 16 above and below need 32 but have 16, so the corners shrink by half, in their
  // width too.
  EXPECT_EQ(drawn[0].place, (Rect{0, 0, 8, 8}));
  EXPECT_EQ(drawn[5].place, (Rect{192, 8, 8, 8}));

  frame.setWidth(0);
  EXPECT_TRUE(painter.record(frame).empty());
}

TEST(NineSliceTest, ACentreBeyondThePictureIsCutToIt) {
  NineSlice frame(picture(64, 20), {16, 16, 32, 32});
  frame.resize(100, 100);
  RecordingPainter painter;
  // Only 4 of the 32 rows of the centre lie in the picture, and no lower border is left. The last
  // piece is thus the right one of the middle row, reaching down to 100.
  EXPECT_EQ(painter.record(frame).back().place, (Rect{84, 16, 16, 84}));
}

TEST(TiledTest, FillsItsBoxWithWholeTilesAndCutOnesAsFarAsItIsSeen) {
  Tiled ground(picture(10, 10), 50, 30, 2);
  RecordingPainter painter;
  auto drawn = painter.record(ground);
  ASSERT_EQ(drawn.size(), 6u);
  // Tiles are drawn at twice their size, so the third has room for 10 of its 20 points and shows 5
  // of its 10 pixels.
  EXPECT_EQ(drawn[2].place, (Rect{40, 0, 10, 20}));
  EXPECT_EQ(drawn[2].pixels, (Rect{0, 0, 5, 10}));
  EXPECT_EQ(drawn[5].place, (Rect{40, 20, 10, 10}));

  ground.resize(100'000, 100'000);
  ground.moveTo(-50'010, -50'010);
  RecordingPainter narrow({0, 0, 30, 10});
  // The ground has 25 million tiles. The view covers 50,010 to 50,040 across and 50,010 to 50,020
  // down, which touches two columns and one row.
  EXPECT_EQ(narrow.record(ground).size(), 2u);
}

}  // namespace
}  // namespace display
