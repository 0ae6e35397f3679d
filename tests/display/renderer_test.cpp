/*
 * Draws pictures into a small canvas and reads the pixels back, checking the colours that come out
 * and what a frame cost in draw calls, uploads, layers and pixels. Where the renderer carries
 * something from one frame to the next, such as the sheets in its layers or what it has learnt
 * about their opaque parts, a test draws several times, and the order of those draws matters. The
 * last test uses a Renderer without a canvas.
 */
#include <cmath>
#include <gtest/gtest.h>

#include "display/texture_file.h"
#include "platform/log.h"
#include "support/canvas.h"
#include "support/pixels.h"

namespace display {
namespace {

// 20 by 20 points: red and green above, blue and white below.
Texture quarters() {
  platform::Bitmap bitmap{20, 20, {}};
  for (int y = 0; y < 20; ++y)
    for (int x = 0; x < 20; ++x) {
      const int colour = y < 10 ? (x < 10 ? 0xFF0000 : 0x00FF00) : (x < 10 ? 0x0000FF : 0xFFFFFF);
      bitmap.rgba.insert(bitmap.rgba.end(), {std::uint8_t(colour >> 16), std::uint8_t(colour >> 8),
                                             std::uint8_t(colour), 255});
    }
  return Texture(Sheet::fromBitmap(bitmap));
}

TEST(RendererTest, LooksAndPlacesShowInThePixelsAndPartNoBatch) {
  const double c = 3 * std::cos(0.35), s = 3 * std::sin(0.35);
  // A matrix a, b, c, d, e, f takes x, y to a x + c y + e, b x + d y + f. The quarter turn gives
  // 30 - y, 10 + x, so red at 5, 5 comes to 25, 15. The turned one enlarges by 3, and its offsets
  // put the picture's middle, 10, 10, at 20, 20.
  const Matrix plain{1, 0, 0, 1, 10, 10}, mirrored{-1, 0, 0, 1, 30, 10},
      flipped{1, 0, 0, -1, 10, 30}, quarterTurn{0, 1, -1, 0, 30, 10}, large{4, 0, 0, 4, -20, -20},
      turned{c, s, -s, c, 20 - 10 * c + 10 * s, 20 - 10 * s - 10 * c};
  const Rect all{0, 0, 40, 40}, left{0, 0, 20, 40}, top{0, 0, 40, 20}, middle{10, 10, 20, 20};
  const Rgb ground = 0x404040;
  struct Case {
    std::string what;
    Rgb colours[4];  // in the middles of the quarters, 15 and 25 points across and down
    Point outside;   // just beside what should show
    Look look;
    Rect clip;
    Rgb tint = WHITE;
  };
  // Over a ground of 0x40, half opaque red gives (0xFF + 0x40) / 2 = 0xA0 and leaves 0x20 in the
  // other parts, while light adds half of 0xFF to the ground: 0xC0. A tint multiplies, so white
  // takes its colour and blue, which 0xFF8000 lacks, turns black. Grey weighs red, green and blue
  // by 0.299, 0.587 and 0.114.
  const Case cases[] = {
      {"plain", {0xFF0000, 0x00FF00, 0x0000FF, WHITE}, {9, 15}, {plain}, all},
      {"tinted", {0xFF0000, 0x008000, 0x000000, 0xFF8000}, {30, 15}, {plain}, all, 0xFF8000},
      {"half opaque", {0xA02020, 0x20A020, 0x2020A0, 0xA0A0A0}, {15, 9}, {plain, 0.5}, all},
      {"grey", {0x4C4C4C, 0x969696, 0x1D1D1D, WHITE}, {15, 30}, {plain, 1, 1}, all},
      {"light", {0xC04040, 0x40C040, 0x4040C0, 0xC0C0C0}, {30, 30}, {plain, 0.5, 0, true}, all},
      {"mirrored", {0x00FF00, 0xFF0000, WHITE, 0x0000FF}, {9, 15}, {mirrored}, all},
      {"a quarter turn", {0x0000FF, 0xFF0000, WHITE, 0x00FF00}, {9, 15}, {quarterTurn}, all},
      {"cut", {0xFF0000, ground, 0x0000FF, ground}, {20, 10}, {plain}, left},
      {"upside down, cut", {0x0000FF, WHITE, ground, ground}, {10, 20}, {flipped}, top},
      {"cut all round", {0xFF0000, 0x00FF00, 0x0000FF, WHITE}, {9, 20}, {large}, middle},
      {"turned, cut all round", {0xFF0000, 0x00FF00, 0x0000FF, WHITE}, {30, 20}, {turned}, middle},
  };
  Canvas canvas(40 * int(std::size(cases)), 40);
  const Texture texture = quarters();
  canvas.draw([&](Painter& painter) {
    for (std::size_t i = 0; i < std::size(cases); ++i) {
      const Case& now = cases[i];
      const Painter::Inside cell(painter, {1, 0, 0, 1, 40.0 * double(i), 0}, 1, 0, false);
      painter.fill(all, ground);
      // The clip is set before the look's matrix, so it is in the points of the cell and stays
      // upright around a turned picture.
      const Painter::Clip clip(painter, now.clip);
      const Painter::Inside inside(painter, now.look.matrix, now.look.alpha, now.look.grey,
                                   now.look.additive);
      painter.picture(texture, {0, 0, 20, 20}, now.tint);
    }
  });
  // A difference of one in a part may pass, as halves can round either way: the half opaque red
  // comes to 159.5.
  const auto near = [](Rgb a, Rgb b) {
    for (const int shift : {0, 8, 16})
      if (std::abs(int(a >> shift & 0xFF) - int(b >> shift & 0xFF)) > 1) return false;
    return true;
  };
  for (std::size_t i = 0; i < std::size(cases); ++i) {
    const Case& now = cases[i];
    const int cell = 40 * int(i);
    for (int quarter = 0; quarter < 4; ++quarter) {
      const Rgb found = canvas.at(cell + 15 + quarter % 2 * 10, 15 + quarter / 2 * 10);
      EXPECT_PRED2(near, found, now.colours[quarter]) << now.what << ", quarter " << quarter;
    }
    EXPECT_PRED2(near, canvas.at(cell + int(now.outside.x), int(now.outside.y)), ground)
        << now.what;
  }
  EXPECT_EQ(canvas.counts().drawCalls, 1u);
}

TEST(RendererTest, PixelsAreCopiedExactlyAndNeighboursNeverShineThrough) {
  constexpr int WIDTH = 700, HEIGHT = 900;  // too much for one piece on its way
  Canvas canvas(800, 1000);
  const platform::Bitmap bitmap = noise(WIDTH, HEIGHT);
  const Texture before(Sheet::fromBitmap(noise(31, 17)));
  const Texture texture(
      Sheet::fromPicture(std::make_shared<const std::string>(packPages({&bitmap, 1}))));
  const Texture dot(Sheet::fromCoverage(2, 2, {255, 255, 255, 255}));
  const Texture after(Sheet::fromBitmap(noise(40, 40)));
  const platform::Bitmap& drawn = canvas.draw([&](Painter& painter) {
    painter.picture(before, {0, 0, 31, 17});
    // The place lies between pixels. It must come out at 40, 30 with its pixels copied, not
    // blended with each other.
    painter.picture(texture, {39.5, 30.3, WIDTH, HEIGHT});
    // Four white points enlarged 25 times: at the rim a filter reaches beyond the sheet, and a
    // trace of another one there would leave bytes below 255.
    painter.picture(dot, {750, 0, 50, 50});
    painter.picture(after, {0, 960, 40, 40});
  });
  EXPECT_TRUE(cut(drawn, 40, 30, WIDTH, HEIGHT).rgba == bitmap.rgba);
  EXPECT_TRUE(cut(drawn, 750, 0, 50, 50).rgba == std::vector<std::uint8_t>(50 * 50 * 4, 255));
}

TEST(RendererTest, APictureFileIsDecodedWhenItIsDrawn) {
  constexpr int WIDTH = 700, HEIGHT = 900;
  Canvas canvas(WIDTH, HEIGHT);
  const platform::Bitmap bitmap = noise(WIDTH, HEIGHT);
  std::string file = platform::encodePng(bitmap);
  const auto draw = [&] {
    // Each call makes a new sheet from a copy of the file, so the damage done below is met by a
    // new decoding.
    const Texture texture(Sheet::fromPicture(std::make_shared<const std::string>(file)));
    return canvas.draw([&](Painter& painter) { painter.picture(texture, {0, 0, WIDTH, HEIGHT}); });
  };
  EXPECT_TRUE(draw().rgba == bitmap.rgba);
  // One bit in the middle of the file changes: the first pixel is decoded before it and stays
  // right, the last one comes after it.
  file[file.size() / 2] ^= 1;
  const std::vector<std::uint8_t> damaged = draw().rgba;
  EXPECT_EQ(damaged[0], bitmap.rgba[0]);
  EXPECT_EQ(damaged[damaged.size() - 4], 0) << "from the damage on it is transparent";
  EXPECT_FALSE(Sheet::fromPicture(std::make_shared<const std::string>("no picture")));
}

TEST(RendererTest, MoreSheetsThanTheMemoryHoldsStillGiveTheRightPicture) {
  Canvas canvas(200, 40);
  const platform::Bitmap bitmap = noise(20, 20);
  const Texture small(Sheet::fromBitmap(bitmap));
  constexpr int SIDE = 1030;  // so large that each takes a layer of its own
  std::vector<Texture> large;
  // The shades run from 20 to 220, so 0x141414 * (i + 1) below has no carry from one part into the
  // next.
  for (int i = 0; i < 11; ++i)
    large.emplace_back(
        Sheet::fromCoverage(SIDE, SIDE, std::vector<std::uint8_t>(SIDE * SIDE, 20 * (i + 1))));
  const auto draw = [&](std::size_t count) {
    canvas.draw([&](Painter& painter) {
      // Drawn before and after the large ones, so it must be right even if they push it out of the
      // layers in between.
      painter.picture(small, {0, 20, 20, 20});
      for (std::size_t i = 0; i < count; ++i)
        painter.picture(large[i], {double(i) * 10, 0, 10, 10});
      painter.picture(small, {20, 20, 20, 20});
    });
    for (std::size_t i = 0; i < count; ++i)
      EXPECT_EQ(canvas.at(int(i) * 10 + 5, 5), 0x141414 * (i + 1)) << i << " of " << count;
    const platform::Bitmap& drawn = canvas.picture();
    EXPECT_EQ(cut(drawn, 0, 20, 20, 20).rgba, bitmap.rgba) << count;
    EXPECT_EQ(cut(drawn, 20, 20, 20, 20).rgba, bitmap.rgba) << count;
  };
  // The draws build on each other: one large sheet, then eight that still go in one batch, then
  // eleven, for which the batch must be parted. Back at eight, the second draw must need no
  // upload, and with two the layers shrink again.
  draw(1);
  EXPECT_EQ(canvas.counts().uploads, 2u);
  EXPECT_EQ(canvas.counts().layers, 4u);
  draw(8);
  EXPECT_EQ(canvas.counts().layers, 8u);
  EXPECT_EQ(canvas.counts().drawCalls, 1u);
  draw(8);
  EXPECT_EQ(canvas.counts().uploads, 0u);
  draw(large.size());
  EXPECT_GT(canvas.counts().drawCalls, 1u);
  draw(large.size());
  EXPECT_LT(canvas.counts().uploads, large.size()) << "what can stay should stay";
  draw(8);
  draw(8);
  EXPECT_EQ(canvas.counts().uploads, 0u);
  draw(2);
  EXPECT_EQ(canvas.counts().layers, 4u) << "the others are given back";
}

TEST(RendererTest, ScreensInTurnRefillTheLayersAndLeaveWhatTheyShare) {
  Canvas canvas(200, 10);
  const auto grey = [](int side, int shade) {
    return Texture(Sheet::fromCoverage(side, side, std::vector<std::uint8_t>(side * side, shade)));
  };
  const Texture shared = grey(1500, 250);
  std::vector<Texture> letters, backdrops;  // the letters come to lie on all layers
  for (int screen = 0; screen < 12; ++screen) {
    // The earlier backdrops stay alive in the vector, so their room has to be taken over while
    // their sheets still exist.
    backdrops.push_back(grey(1100, 10 + screen));
    letters.push_back(grey(520, 100 + screen));
    const auto paint = [&](Painter& painter) {
      painter.picture(shared, {0, 0, 10, 10});
      painter.picture(backdrops.back(), {10, 0, 10, 10});
      for (int i = 0; i <= screen; ++i) painter.picture(letters[i], {20.0 + i * 10, 0, 10, 10});
    };
    canvas.draw(paint);
    EXPECT_EQ(canvas.counts().layers, 4u) << screen;
    // The last screen shows 14 sheets and must bring fewer than 4 + 11 / 2 = 9 of them.
    EXPECT_LT(canvas.counts().uploads, 4u + screen / 2) << "not all is brought again: " << screen;
    EXPECT_EQ(canvas.at(5, 5), 0x010101u * 250) << screen;
    EXPECT_EQ(canvas.at(15, 5), 0x010101u * (10 + screen));
    for (int i = 0; i <= screen; ++i) EXPECT_EQ(canvas.at(25 + i * 10, 5), 0x010101u * (100 + i));
    canvas.draw(paint);
    EXPECT_EQ(canvas.counts().uploads, 0u) << screen;
  }
}

// 600 pixels a side: a soft disc, opaque in its middle, with a speck far out in a corner.
Texture disc() {
  platform::Bitmap bitmap = noise(600, 600, 7);
  for (int i = 0; i < 600 * 600; ++i) {
    // Opaque up to 220 points from the middle and gone from 240 on. The speck at 32, 31 is some
    // 380 away, so a box around all that shows reaches out beyond the disc.
    const double fading = std::clamp((240 - std::hypot(i % 600 - 300, i / 600 - 300)) / 20, 0., 1.);
    const double alpha = i == 31 * 600 + 32 ? 1 : fading;
    for (int part = 0; part < 4; ++part)
      bitmap.rgba[i * 4 + part] = std::uint8_t(bitmap.rgba[i * 4 + part] * alpha);
  }
  return Texture(Sheet::fromBitmap(bitmap));
}

// What is opaque or transparent in a sheet is known only once it has been drawn, so the first frame
// draws everything whole.
TEST(RendererTest, LeavingOutWhatIsCoveredOrTransparentChangesNoPixel) {
  constexpr int SIDE = 500;
  const double c = std::cos(0.3), s = std::sin(0.3);
  const struct {
    std::string what;
    Look look;
    bool covers;
  } cases[] = {
      {"plain", {{1, 0, 0, 1, -20, -10}}, true},
      {"scaled, between pixels", {{0.77, 0, 0, 0.83, 10.3, 3.6}}, true},
      {"mirrored and enlarged", {{-1.3, 0, 0, 1.3, 640.5, -20.5}}, true},
      {"grey", {{1, 0, 0, 1, -20, -10}, 1, 1}, true},
      {"half opaque", {{1, 0, 0, 1, -20, -10}, 0.5}, false},
      {"light", {{1, 0, 0, 1, -20, -10}, 1, 0, true}, false},
      {"turned", {{c, s, -s, c, 60, -120}}, false},
  };
  Canvas canvas(SIDE, SIDE);
  for (const auto& [what, look, covers] : cases) {
    // New sheets for each case, or what was learnt in the case before could already spare pixels
    // in the first frame.
    const Texture ground(Sheet::fromBitmap(noise(SIDE, SIDE))), top = disc(), mark = quarters();
    bool seenBelow = false, seenBeside = false, seenAbove = false;
    const auto paint = [&](Painter& painter) {
      painter.picture(ground, {0, 0, SIDE, SIDE});
      {
        const Painter::Inside turned(painter, {c, s, -s, c, 100, 20}, 0.8, 0, false);
        painter.picture(mark, {0, 0, 300, 300});
      }
      // With the plain look the disc's middle falls on 280, 290 and is opaque for 220 points
      // around, so it hides this spot; the next one starts at x = 0 and sticks out on the left.
      // Both are asked about before the disc is painted, so the flags are read after draw().
      painter.ifSeen({240, 260, 20, 20}, [&] { seenBelow = true; });
      painter.ifSeen({0, 260, 260, 20}, [&] { seenBeside = true; });
      {
        const Painter::Inside inside(painter, look.matrix, look.alpha, look.grey, look.additive);
        painter.picture(top, {0, 0, 600, 600});
      }
      painter.picture(mark, {300, 300, 20, 20});
      painter.ifSeen({240, 260, 20, 20}, [&] { seenAbove = true; });
    };
    const platform::Bitmap whole = canvas.draw(paint);
    const double pixels = canvas.counts().pixels;
    seenBelow = seenBeside = seenAbove = false;
    const platform::Bitmap& spared = canvas.draw(paint);
    int worst = 0;
    for (std::size_t i = 0; i < whole.rgba.size(); ++i)
      worst = std::max(worst, std::abs(whole.rgba[i] - spared.rgba[i]));
    EXPECT_LE(worst, 3) << what;  // the filter's rounding
    if (covers) {
      EXPECT_LT(canvas.counts().pixels, pixels * 0.85) << what;
    }
    // A turned picture doesn't count as covering, though its middle is opaque.
    EXPECT_EQ(seenBelow, !covers) << what;
    EXPECT_TRUE(seenBeside && seenAbove) << what;
  }
}

TEST(RendererTest, APictureLargerThanALayerKeepsItsPoints) {
  platform::Bitmap wide{5000, 10, std::vector<std::uint8_t>(5000 * 10 * 4, 255)};
  // Rows 5 to 9 are transparent. Rows 1 and 8, read below, keep away from the border, where
  // scaling could mix the two.
  std::fill_n(wide.rgba.begin() + 5 * 5000 * 4, 5 * 5000 * 4, std::uint8_t(0));
  const Texture texture(Sheet::fromBitmap(wide));
  EXPECT_EQ(texture.width, 5000);
  EXPECT_EQ(texture.height, 10);
  Canvas canvas(100, 10);
  // Shifted so that the last 100 points fill the canvas: 99 there is 4999 in the picture.
  canvas.draw([&](Painter& painter) { painter.picture(texture, {-4900, 0, 5000, 10}); });
  EXPECT_EQ(canvas.at(99, 1), WHITE);
  EXPECT_EQ(canvas.at(99, 8), 0u);
}

TEST(RendererTest, WithoutAContextNothingIsDrawnAndTheLogSaysSo) {
  std::string heard;
  platform::setLogSink([&](std::string_view line) { heard += line; });
  {
    Renderer renderer;
    renderer.begin(10, 10).picture(placeholder(), {0, 0, 10, 10});
    renderer.end();
    EXPECT_EQ(renderer.counts().quads, 0u);
  }
  // The sink refers to heard, so it has to go before heard does.
  platform::setLogSink({});
  EXPECT_NE(heard.find("can't draw"), std::string::npos) << heard;
}

}  // namespace
}  // namespace display
