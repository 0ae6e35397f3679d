/*
 * Draws small pictures through filters onto a canvas of 200 by 100 points and compares the pixels
 * with the same formulas worked out here in plain arithmetic. The helpers make test pictures and
 * read them with the smoothing that a graphics chip applies; the fixture draws everything over an
 * even grey, so that transparency shows in the result. Further tests check that filters leave the
 * rest of a scene alone, that their surfaces are given back, and how screenshots and effect scenes
 * behave from frame to frame.
 */
#include <array>
#include <cmath>
#include <functional>

#include "display/filters/effect_scene.h"
#include "display/filters/filters.h"
#include "display/filters/screenshot.h"
#include "display/image.h"
#include "support/canvas.h"
#include "support/pixels.h"
#include "support/tree_fixture.h"

namespace display {
namespace {

constexpr int WIDE = 64, HIGH = 32;

using Colour = std::array<double, 4>;  // from 0 to 1

// Makes a colour by asking for each part in turn: 0 to 2 are red, green and blue, 3 is the
// opacity.
template <class Change>
Colour each(Change change) {
  return {change(0), change(1), change(2), change(3)};
}

// Colours that change softly, half transparent towards the right.
platform::Bitmap soft(int width, int height, int seed) {
  platform::Bitmap bitmap{width, height, {}};
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      // Colours are stored already multiplied by their opacity. At x = 32 of 64 and y = 0 the
      // opacity is 255 - 60 = 195, and red is 20 + 90 = 110, stored as 110 * 195 / 255 = 84.
      const int alpha = 255 - 120 * x / width;
      for (const int part : {20 + 180 * x / width, 230 - 200 * y / height, 40 + seed * (x + y) / 2})
        bitmap.rgba.push_back(std::uint8_t(part * alpha / 255));
      bitmap.rgba.push_back(std::uint8_t(alpha));
    }
  return bitmap;
}

// Reads as the graphics chip should, at a place whose sides go from 0 to 1.
Colour read(const platform::Bitmap& from, double u, double v, bool repeats = false) {
  // Pixel centres lie at halves, so half a pixel is taken off: u = 0.5 / 64 gives x = 0, exactly
  // the first pixel.
  const double x = u * from.width - 0.5, y = v * from.height - 0.5;
  const auto along = [&](int at, int length) {
    // The remainder of a negative number is negative in C++, hence the added length: -1 of 64
    // becomes 63. Without repeats a place outside takes the pixel at the edge.
    return repeats ? (at % length + length) % length : std::clamp(at, 0, length - 1);
  };
  // Rounds down and not towards zero, as x may be -0.5, whose left neighbour is -1.
  const int left = int(std::floor(x)), top = int(std::floor(y));
  return each([&](int part) {
    double sum = 0;
    // The four neighbours, two in each row, weighted by nearness: at x = 2.25 column 2 counts 0.75
    // and column 3 counts 0.25.
    for (const int i : {0, 1, 2, 3}) {
      const int column = left + i % 2, row = top + i / 2;
      sum +=
          (1 - std::abs(x - column)) * (1 - std::abs(y - row)) *
          from.rgba[(along(row, from.height) * from.width + along(column, from.width)) * 4 + part] /
          255;
    }
    return sum;
  });
}

// A picture of 16 by 8 points among the others of its sheet, with a border that was cut off.
struct Packed {
  // Noise fills the rest of the sheet, so a filter that reads beyond its picture's area gives
  // visibly wrong colours.
  platform::Bitmap sheet = noise(32, 32);
  // What the packed picture should look like with its border put back; the formulas read this one.
  platform::Bitmap whole = soft(16, 8, 9);
  Texture texture;

  Packed() {
    for (int y = 0; y < 8; ++y)
      for (int x = 0; x < 16; ++x)
        for (int part = 0; part < 4; ++part) {
          std::uint8_t& pixel = whole.rgba[(y * 16 + x) * 4 + part];
          // The two left columns are the border: blank in the whole picture and absent from the
          // sheet. Columns 2 to 15 go to 9 to 22 of the sheet and rows 0 to 7 to 5 to 12, which is
          // the area set below.
          if (x < 2) pixel = 0;
          if (x >= 2) sheet.rgba[((y + 5) * 32 + x + 7) * 4 + part] = pixel;
        }
    // Made only after the loops, when the pixels are in place.
    texture = Texture(Sheet::fromBitmap(sheet));
    texture.area = {9, 5, 14, 8};
    texture.content = {2, 0, 14, 8};
    texture.width = 16;
    texture.height = 8;
  }
};

struct FilterTest : TreeFixture {
  Canvas canvas{200, 100};
  // Must stand before the texture, which is built from it: members are initialised in the order of
  // their declaration.
  const platform::Bitmap bitmap = soft(WIDE, HIGH, 3);
  const Texture texture{Sheet::fromBitmap(bitmap)};

  const platform::Bitmap& draw(const DisplayObject& object) {
    return canvas.draw([&](Painter& painter) {
      painter.fill({0, 0, 200, 100}, 0x808080);
      object.drawInPlace(painter);
    });
  }
};

TEST_F(FilterTest, PixelsFollowTheFormulas) {
  const Packed other;
  const auto own = [&](double u, double v) { return read(bitmap, u, v); };
  // The distance from a place given in pixels, measured in sides of the picture. The factors 3 and
  // 1.5 repeat the scopes that spot sets.
  const auto away = [](double u, double v, double x, double y) {
    return std::hypot((u - x / WIDE) * 3, (v - y / HIGH) * 1.5) * 3;
  };
  const auto spot = [](auto filter) {
    filter->r = 0.9;
    filter->b = 0.5;
    filter->scopeX = 3;
    filter->scopeY = 1.5;
    return filter;
  };
  // Repeats the red and blue that spot sets; green isn't set and counts as 1.
  const Colour spotted{0.9, 1, 0.5, 1};
  const auto bump = std::make_shared<BumpMakerFilter>(other.texture, texture, other.texture);
  bump->normalX = 0.7;
  bump->normalY = 0.6;
  bump->ambientLightValue = 0.1;
  bump->lightX = 0.6;
  bump->lightContrast = 0.5;
  bump->reflectLightX = 2;
  bump->reflectLightValue = 0.3;
  // Moves the place to the centre of its pixel, where read mixes nothing in: 0.3 of 16 pixels is
  // 4.8, so pixel 4 is read at 4.5.
  const auto nearest = [](const platform::Bitmap& from, double u, double v) {
    return read(from, (std::floor(u * from.width) + 0.5) / from.width,
                (std::floor(v * from.height) + 0.5) / from.height);
  };

  const struct {
    std::string what;
    std::shared_ptr<Filter> filter;
    std::function<Colour(double, double)> formula;
  } cases[] = {
      {"mosaic", std::make_shared<MosaicFilter>(12, 7),
       [&](double u, double v) {
         // A block takes the colour at its upper left corner. Pixel 20 lies at 20.5 / 12 = 1.7, so
         // in block 1, which is read at 12; that is the border between pixels 11 and 12 and mixes
         // both.
         return own(std::floor(u * WIDE / 12) * 12 / WIDE, std::floor(v * HIGH / 7) * 7 / HIGH);
       }},
      {"a fine mosaic", std::make_shared<MosaicFilter>(0.1, 0.1), own},
      {"shadow", spot(std::make_shared<ShadowFilter>(20.5, 11.5)),
       [&](double u, double v) {
         // At the centre the distance is 0, which takes away the opacity as well, so the grey
         // ground shows there.
         return each([&](int i) { return own(u, v)[i] * away(u, v, 20.5, 11.5) * spotted[i]; });
       }},
      {"light, bright at its very centre", spot(std::make_shared<LightFilter>(20.5, 11.5)),
       [&](double u, double v) {
         // The point 20, 11 in the list below has its centre at 20.5, 11.5, exactly on the light.
         // The small minimum avoids a division by zero and still gives full brightness after
         // clamping.
         const double distance = std::max(away(u, v, 20.5, 11.5), 1e-9);
         return each([&](int i) { return own(u, v)[i] / distance * spotted[i]; });
       }},
      {"relief", std::make_shared<ReliefFilter>(other.texture, 9, 4),
       [&](double u, double v) {
         // The shift leads beyond the left and upper edges, where the reading wraps round: pixel 3
         // lies at 3.5 - 9 = -5.5 and reads at 58.5.
         const double x = u - 9.0 / WIDE, y = v - 4.0 / HIGH;
         const Colour here = own(u, v), there = read(bitmap, x, y, true);
         // Compares the brightness here with that at the shifted place; where both are equal, 0.5
         // is left. The opacity isn't touched by it.
         const double height = 0.3 * (here[0] - there[0]) + 0.59 * (here[1] - there[1]) +
                               0.11 * (here[2] - there[2]) + 0.5;
         const Colour setting = read(other.whole, x, y, true);
         return each([&](int i) { return (i < 3 ? height : 1) * setting[i]; });
       }},
      {"added colour", std::make_shared<AdvancedFilter>(0.2, 0, -0.1, 0.1),
       [&](double u, double v) {
         // The addition is scaled by the picture's opacity, since its colours are multiplied by
         // that already. Where nothing is shown, nothing is added.
         const Colour added{0.2, 0, -0.1, 0.1}, from = own(u, v);
         return each([&](int i) { return from[i] + added[i] * from[3]; });
       }},
      {"bump", bump,
       [&](double u, double v) {
         const Colour n = nearest(other.whole, u, v);
         const double h = own(u, v)[0], l[] = {0.7, 0.6, 1}, light[] = {0.6, 0.02, 0.5};
         const double lit = n[0] * l[0] + n[1] * l[1] + n[2] * l[2];
         double reflected = 0;
         for (const int i : {0, 1, 2}) reflected += (lit * 2 * n[i] - l[i]) * light[i];
         // A negative reflection would turn positive when squared and shine on the wrong side, so
         // it is cut to 0 first.
         const double shine = std::pow(std::max(reflected, 0.0), 2) * 0.3;
         return each([&](int i) { return own(u, v)[i] * n[i] * lit * h + h * 0.1 + shine; });
       }},
      {"mask", std::make_shared<MaskFilter>(other.texture, 8, 4),
       [&](double u, double v) {
         // Lays the mask down at its own size: k is 96 / 24 = 4, so its 16 pixels span a quarter
         // of the 64. Pixel 20 reads at (20.5 - 8) / 64 * 4 = 0.78 of the mask. This holds for
         // both sides because both pictures are twice as wide as high.
         const double k = double(WIDE + HIGH) / (16 + 8);
         const double shade = read(other.whole, (u - 8.0 / WIDE) * k, (v - 4.0 / HIGH) * k)[3];
         return each([&](int i) { return own(u, v)[i] * shade; });
       }},
      {"high dynamic range", std::make_shared<HdrFilter>(),
       [&](double u, double v) {
         const Colour from = own(u, v);
         const double bright = 0.3 * from[0] + 0.59 * from[1] + 0.11 * from[2];
         // Lifts the middle tones and leaves full brightness alone: 0.5 is multiplied by 3.2 * 0.5
         // = 1.6, and 1 by 1.
         return each([&](int i) { return from[i] * (5.4 - 4.4 * bright) * bright; });
       }},
      {"wave", std::make_shared<WaveFilter>(2500, 10, 20, 0.05),
       [&](double u, double v) {
         // The place sways by up to 0.05 of a side, which is 3.2 pixels across and 1.6 down.
         return own(u + std::cos(250 + u * 20) * 0.05, v + std::cos(250 + v * 20) * 0.05);
       }},
  };
  Image image(texture);
  image.moveTo(10, 20);
  for (const auto& [what, filter, formula] : cases) {
    image.setFilter(filter);
    draw(image);
    for (const auto& [x, y] : {std::pair(3, 2), {20, 11}, {22, 12}, {41, 5}, {37, 28}, {62, 30}}) {
      // The formulas are asked at the pixel's centre, where the chip works out its colour too.
      const Colour expected = formula((x + 0.5) / WIDE, (y + 0.5) / HIGH);
      const Rgb found = canvas.at(10 + x, 20 + y);
      for (const int i : {0, 1, 2}) {
        // The part of the grey ground that shines through: at an opacity of 0.75 it is 128 * 0.25
        // = 32. The colour itself needs no such factor, as it is multiplied already. A difference
        // of 2 is left for rounding.
        const double below = 0x80 * (1 - std::clamp(expected[3], 0.0, 1.0));
        EXPECT_NEAR(int(found >> (16 - 8 * i) & 0xFF),
                    std::min(255.0, 255 * std::clamp(expected[i], 0.0, 1.0) + below), 2)
            << what << " at " << x << ", " << y << ", part " << i;
      }
    }
  }
}

// Through a filter that changes nothing, everything looks as it does without one, wherever it
// stands and whatever lies below, inside, beside and above it.
TEST_F(FilterTest, NothingElseLooksDifferent) {
  const Texture ground(Sheet::fromBitmap(noise(200, 100))), mark(Sheet::fromBitmap(noise(9, 9)));
  Container scene;
  scene.add<Image>(ground);
  auto& group = scene.add<Container>();
  // The broken position puts the picture between pixels, where a detour over a surface could
  // easily shift or blur it.
  group.add<Image>(texture).moveTo(-7.4, 3);
  auto& inner = group.add<Image>(mark);
  inner.moveTo(30, -4);
  group.add<Quad>(12, 20, 0x140F0A).setAdditive(true);
  scene.add<Image>(mark).moveTo(45, 35);
  scene.add<Quad>(6, 90, 0x335577).moveTo(70, 0);
  // These add up: no change is undone before the next, except that the fourth takes the grey away
  // again.
  const std::function<void()> changes[] = {
      [&] { group.moveTo(30, 30); },
      [&] { inner.setAlpha(0.5); },
      [&] { group.setGrey(0.7); },
      [&] { group.setGrey(0), inner.setAdditive(true); },
      [&] {
        scene.setClip(Rect{40, 20, 50, 30});
      },
      [&] { group.setScaleX(-1), group.setX(90); },
  };
  const auto worst = [](const platform::Bitmap& one, const platform::Bitmap& other) {
    int most = 0;
    for (std::size_t i = 0; i < one.rgba.size(); ++i)
      most = std::max(most, std::abs(one.rgba[i] - other.rgba[i]));
    return most;
  };
  for (std::size_t i = 0; i < std::size(changes); ++i) {
    changes[i]();
    // Kept as a copy, because draw returns a reference and the canvas is drawn on again before the
    // comparison.
    const platform::Bitmap plain = draw(scene);
    const std::size_t calls = canvas.counts().drawCalls;
    group.setFilter(std::make_shared<AdvancedFilter>());
    // The inner picture has a filter within the filtered group, so two surfaces are in use at
    // once.
    inner.setFilter(std::make_shared<AdvancedFilter>());
    EXPECT_LE(worst(draw(scene), plain), 2) << i;
    EXPECT_EQ(Surface::held(), 2u);
    group.setFilter(nullptr);
    inner.setFilter(nullptr);
    EXPECT_EQ(Surface::held(), 0u) << "they are given back";
    // Without filters the result must be equal to the last bit and take as many draw calls as
    // before, so no trace of them is left.
    EXPECT_TRUE(draw(scene).rgba == plain.rgba) << i;
    EXPECT_EQ(canvas.counts().drawCalls, calls);
  }
}

TEST_F(FilterTest, AFilterServesOneObjectAndShowsItsChanges) {
  auto &first = stage.add<Image>(texture), &second = stage.add<Image>(texture);
  const auto filter = std::make_shared<MosaicFilter>();
  first.setFilter(filter);
  // Clears what the setup has marked, so that the next question is about the filter alone.
  stage.takeChange();
  // Both sizes start out equal, so this assigns the value that is there already, which doesn't
  // count as a change.
  filter->thresholdX = filter->thresholdY;
  EXPECT_FALSE(stage.takeChange());
  filter->thresholdX = 8;
  EXPECT_TRUE(stage.takeChange());
  // A filter moves to the object that it was given last; the first image is left without one.
  second.setFilter(filter);
  EXPECT_FALSE(first.filter());
  second.removeFromParent();
  toolkit.emptyBin();
  stage.takeChange();
  // The filter is still held here after its image has gone, and changing it must not mark the
  // stage.
  filter->thresholdX = 9;
  EXPECT_FALSE(stage.takeChange());
}

TEST_F(FilterTest, AScreenshotCopiesEachFrameEvenWhereItIsCovered) {
  Container scene;
  scene.add<Image>(Texture(Sheet::fromBitmap(noise(200, 100))));
  const platform::Bitmap* canvasSeen = nullptr;
  platform::Bitmap copy;
  int frames = 0;
  // Optional, so that the callback can end the screenshot from inside its own call.
  std::optional<Screenshot> screenshot;
  screenshot.emplace(scene, 30, 120, [&](const platform::Bitmap& bitmap) {
    EXPECT_TRUE(!canvasSeen || canvasSeen == &bitmap) << "always the same";
    canvasSeen = &bitmap;
    // The same bitmap is passed for each frame, so its pixels are copied out before the callback
    // returns.
    copy = bitmap;
    if (++frames == 2) screenshot.reset();
  });
  const platform::Bitmap expected = draw(scene);
  // Added after the screenshot and larger than the canvas, yet the copy must still show the scene
  // as it was beneath.
  scene.add<Quad>(500, 500, 0x335577);
  draw(scene);
  EXPECT_EQ(cut(copy, 0, 0, 30, 100).rgba, cut(expected, 0, 0, 30, 100).rgba);
  // The copy is 120 high and the canvas 100, so 20 rows are left to fill.
  EXPECT_EQ(cut(copy, 0, 100, 30, 20).rgba, std::vector<std::uint8_t>(30 * 20 * 4, 255))
      << "white beyond the window";
  draw(scene);
  EXPECT_EQ(frames, 2);
  EXPECT_EQ(Surface::held(), 0u);
}

TEST_F(FilterTest, AnEffectSceneKeepsWhatItsObjectsLeave) {
  const std::function<Rgb(int)> at = [&](int x) { return canvas.at(x, 25); };
  Quad dot(10, 10, 0xE2BD73);
  dot.setY(20);
  auto &trail = stage.add<EffectScene>(100, 50), &fleeting = stage.add<EffectScene>(100, 50, false);
  fleeting.setX(100);
  for (EffectScene* each : {&trail, &fleeting}) {
    each->addChild(dot);
    each->addChild(dot);
    // The scenes stand on the stage themselves, so listing it would make a circle. It is refused,
    // as is listing the dot twice.
    each->addChild(stage);
    EXPECT_EQ(each->numChildren(), 1);
  }
  for (const int x : {0, 20, 40}) {
    dot.setX(x);
    draw(stage);
  }
  // The trail keeps the dot from all three frames. The other scene, 100 further right, shows it at
  // its last place only.
  for (const int x : {5, 25, 45}) EXPECT_EQ(at(x), 0xE2BD73u) << x;
  EXPECT_EQ(at(15), 0x808080u);
  EXPECT_EQ(at(125), 0x808080u);
  EXPECT_EQ(at(145), 0xE2BD73u);

  // The mask limits what is seen of the gathered picture to 20 to 30, so only the middle dot
  // remains.
  trail.setMask(Rect{20, 0, 10, 50});
  draw(stage);
  EXPECT_EQ(at(5), 0x808080u);
  EXPECT_EQ(at(25), 0xE2BD73u);

  stage.takeChange();
  clock.advance(std::chrono::milliseconds{33});
  timers.update();
  EXPECT_TRUE(stage.takeChange()) << "what is listed may have moved";
  stage.setVisible(false);
  for (int i = 0; i < 2; ++i) {
    clock.advance(std::chrono::milliseconds{33});
    timers.update();
  }
  // Two ticks after the stage was hidden, no timer may be left to run for it.
  EXPECT_EQ(timers.running(), 0u) << "nobody sees it";
}

TEST_F(FilterTest, AnEffectScenesListKeepsItsOrder) {
  EffectScene scene(10, 10);
  Quad first(1, 1), second(1, 1), stranger(1, 1);
  // Held by a pointer so that it can be freed while it is still listed.
  auto third = std::make_unique<Quad>(1, 1);
  for (Quad* each : {&first, &second, third.get()}) scene.addChild(*each);
  // Gives third, second, first; the swap of 0 and 1 below then gives second, third, first. Calls
  // with a stranger or with a place outside the list change nothing.
  scene.swapChildren(first, *third);
  scene.swapChildren(first, stranger);
  scene.swapChildrenAt(0, 1);
  scene.swapChildrenAt(0, 3);
  scene.swapChildrenAt(-1, 0);
  scene.removeChild(stranger);
  EXPECT_EQ(scene.getChildAt(0), &second);
  EXPECT_EQ(scene.getChildIndex(*third, 7), 1);
  third.reset();
  EXPECT_EQ(scene.getChildIndex(first), 1) << "what is freed leaves the list";
  EXPECT_EQ(scene.getChildIndex(stranger), -1);
  EXPECT_EQ(scene.getChildAt(2), nullptr);
  EXPECT_EQ(scene.numChildren(), 2);
}

}  // namespace
}  // namespace display
