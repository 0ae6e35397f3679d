/*
 * Builds three full screens for the frame benchmarks out of painted bitmaps and repeated words.
 * Each builder fills the stage once and returns the step to call before a frame: an empty one for
 * the home page, a scroll by 9 for the list and the long text. Those two steps hold references to
 * what stands on the stage, so they must not be called after it is gone.
 */
#include "scenes.h"

#include "display/cell_list.h"
#include "display/image.h"
#include "display/scroller.h"
#include "display/text.h"

namespace {

using namespace display;

// Soft colours, opaque or fading out to the sides.
platform::Bitmap painted(int width, int height, int seed, bool opaque) {
  platform::Bitmap bitmap{width, height, {}};
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      // Opacity grows by 16 per pixel from the nearest border: 0 at the border itself, 80 five
      // pixels in, full from 16 pixels in.
      const int edge = std::min({x, y, width - 1 - x, height - 1 - y}) * 16;
      const int alpha = opaque ? 255 : std::min(edge, 255);
      // Colours are stored already multiplied by alpha: a part of 480 gives 30, which at alpha 128
      // is stored as 15.
      for (const int part : {x * seed, y * (seed + 1), (x + y) * 2})
        bitmap.rgba.push_back(std::uint8_t((part / 16 % 256) * alpha / 255));
      bitmap.rgba.push_back(std::uint8_t(alpha));
    }
  return bitmap;
}

// The pictures of a page, side by side.
std::vector<Texture> pictures(int seed) {
  constexpr int SIDE = 128;
  const auto page = Sheet::fromBitmap(painted(1024, 1024, seed, false));
  std::vector<Texture> pictures;
  for (int y = 0; y < 1024; y += SIDE)
    for (int x = 0; x < 1024; x += SIDE) {
      Texture& picture = pictures.emplace_back(page);
      picture.area = Rect(x, y, SIDE, SIDE);
      picture.content = Rect(0, 0, SIDE, SIDE);
      picture.width = picture.height = SIDE;
    }
  return pictures;
}

const std::string WORDS = "桃园结义温酒斩华雄三英战吕布煮酒论英雄过五关斩六将";
std::string words(int from, int count) {
  constexpr int BYTES = 3;
  const int all = int(WORDS.size()) / BYTES;
  std::string text;
  // Cuts whole characters, of three bytes each in UTF-8, and wraps round: `WORDS` has 25, so
  // number 25 is the first again.
  for (int i = from; i < from + count; ++i) text += WORDS.substr(i % all * BYTES, BYTES);
  return text;
}

class Row : public Container {
 public:
  Row(const std::vector<Texture>& pictures)
      : frame_(add<NineSlice>(pictures[0], Rect{40, 40, 48, 48})), icon_(add<Image>(pictures[1])) {
    frame_.resize(900, 160);
    icon_.moveTo(16, 16);
    int y = 20;
    for (Text*& text : texts_) {
      text = &add<Text>(600, 40, "", TextStyle{.size = 32});
      text->moveTo(180, y);
      y += 42;
    }
  }
  void show(std::size_t index) {
    for (Text* text : texts_) text->setText(std::to_string(index) + words(int(index), 8));
  }

 private:
  NineSlice& frame_;
  Image& icon_;
  Text* texts_[3];
};

}  // namespace

Step homePage(Stage& stage) {
  for (int i = 0; i < 3; ++i)
    stage.add<Image>(Texture(Sheet::fromBitmap(painted(WIDTH, HEIGHT, i + 3, i == 0))));
  std::vector<Texture> all;
  for (int page = 0; page < 4; ++page)
    for (const Texture& picture : pictures(page + 5)) all.push_back(picture);
  for (int i = 0; i < 400; ++i) {
    // 7 shares no factor with the 256 pictures, so the first 256 images all differ. Image 37 takes
    // picture 259 % 256 = 3.
    auto& image = stage.add<Image>(all[i * 7 % all.size()]);
    // The images are 96 pixels wide and high once scaled, but stand only 52 by 92 apart, so
    // neighbours overlap.
    image.moveTo(i % 20 * 52, i / 20 * 92);
    image.setScale(0.75);
  }
  for (int i = 0; i < 120; ++i) {
    auto& text = stage.add<Text>(200, 40, words(i, 6), TextStyle{.size = 30});
    text.setRim({.colour = 0x1A0D08});
    text.moveTo(i % 6 * 178, i / 6 * 92 + 50);
  }
  return [] {};
}

Step listOf200(Stage& stage) {
  const CellLayout layout{.width = 900, .height = 160, .gap = 10};
  auto& list = stage.add<CellList>(
      900, 1500, layout, [all = pictures(5)] { return std::make_unique<Row>(all); },
      [](Row& row, std::size_t index) { row.show(index); });
  list.moveTo(90, 200);
  list.setCount(200);
  return [&list] {
    const double next = list.position().y + 9;
    // Goes back to the top once the next place would reach the limit, so the list keeps moving
    // however many frames are measured.
    list.setPosition({0, next < list.limit().y ? next : 0});
  };
}

Step textOf500Lines(Stage& stage) {
  constexpr int LINES = 500;
  auto& view = stage.add<Scroller>(900, 1500);
  view.moveTo(90, 200);
  auto& text = view.content().add<Text>(900, LINES * 38, "", TextStyle{.size = 30});
  text.setAlign(HAlign::Left, VAlign::Top);
  std::string all;
  for (int i = 0; i < LINES; ++i)
    all += "<font color='#E2BD73'>" + words(i, 3) + "</font>：" + words(i + 5, 9) +
           "<font color='#5AA98F'>+" + std::to_string(i) + "</font><br/>";
  text.setMarkup(all);
  return [&view] {
    const double next = view.position().y + 9;
    view.setPosition({0, next < view.limit().y ? next : 0});
  };
}
