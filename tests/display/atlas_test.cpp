/*
 * Packs two pages of noise and a description of the pictures on them, reads both back as an Atlas
 * and compares the pixels. Noise makes a picture taken from the wrong place or page stand out.
 * Further tests follow when page data is fetched from the file, and spoil the bytes to see that
 * reading either gives a reason or yields pictures that lie within their sheets.
 */
#include <gtest/gtest.h>

#include "display/texture_file.h"
#include "support/canvas.h"
#include "support/pixels.h"

namespace display {
namespace {

struct AtlasTest : testing::Test {
  const std::vector<platform::Bitmap> pages{noise(64, 48), noise(32, 32, 7)};
  // After the name come the page, the place and size on it, then where that piece lies in the
  // whole picture and how large the whole is. The sign has 16 by 16 pixels left of 30 by 40.
  const std::vector<PagePicture> pictures{{"bird_10", 1, 0, 0, 8, 8, 0, 0, 8, 8},
                                          {"bird_2", 1, 8, 0, 8, 8, 0, 0, 8, 8},
                                          {"a \"<sign>\" & more", 1, 16, 16, 16, 16, 3, 5, 30, 40},
                                          {"start_btn", 0, 2, 2, 60, 40, 0, 0, 60, 40}};
  const std::string file = packPages(pages);
  const std::string description = describePictures(pictures);
  std::string fault;
};

TEST_F(AtlasTest, PicturesComeBackAsTheyWerePackedWithTheBordersThatWereCutOff) {
  const auto atlas = Atlas::read(file, description, fault);
  ASSERT_TRUE(atlas) << fault;
  // A search needs the full name; the beginning of one finds nothing.
  EXPECT_FALSE(atlas->find("bird"));
  std::vector<double> order;
  for (const Texture& bird : atlas->startingWith("bird_")) order.push_back(bird.area.x);
  // bird_10 lies at 0 and bird_2 at 8, so the order isn't that of the numbers.
  EXPECT_EQ(order, (std::vector<double>{0, 8}));

  const Texture sign = atlas->find("a \"<sign>\" & more");
  EXPECT_EQ(sign.width, 30);
  EXPECT_EQ(sign.height, 40);
  Canvas canvas(100, 60);
  const platform::Bitmap& drawn = canvas.draw([&](Painter& painter) {
    painter.picture(atlas->find("start_btn"), {0, 0, 60, 40});
    painter.picture(sign, {70, 0, 30, 40});
  });
  EXPECT_EQ(cut(drawn, 0, 0, 60, 40).rgba, cut(pages[0], 2, 2, 60, 40).rgba);
  // Drawn at 70, 0 with its piece at 3, 5, the sign's pixels begin at 73, 5. Left of that is the
  // border, which must stay transparent.
  EXPECT_EQ(cut(drawn, 73, 5, 16, 16).rgba, cut(pages[1], 16, 16, 16, 16).rgba);
  EXPECT_EQ(canvas.at(72, 10), 0u);
}

TEST_F(AtlasTest, APictureIsFetchedFromItsFileWhenItIsDrawnAndCheckedAgain) {
  std::string onDisk = file;
  std::size_t fetched = 0;
  // Counts the bytes asked for and serves them from onDisk, which the test can change after the
  // atlas has been read.
  const auto atlas = Atlas::read(file, description, fault, [&](std::size_t at, std::span<char> to) {
    fetched += to.size();
    return onDisk.copy(to.data(), to.size(), at);
  });
  ASSERT_TRUE(atlas) << fault;
  EXPECT_EQ(fetched, 0u);
  EXPECT_EQ(atlas->find("bird_2").sheet->pixels().rgba, pages[1].rgba);
  // The small page has 1024 pixels against 3072 on the other, so fetching both would go past half
  // the file.
  EXPECT_LT(fetched, file.size() / 2);

  // One changed bit near the end hits the second page. Its pixels are fetched anew, found to be
  // damaged and replaced by transparent ones, while the first page still comes out whole.
  onDisk[onDisk.size() - 9] ^= 1;
  EXPECT_EQ(atlas->find("bird_2").sheet->pixels().rgba, std::vector<std::uint8_t>(32 * 32 * 4));
  EXPECT_EQ(atlas->find("start_btn").sheet->pixels().rgba, pages[0].rgba);
}

TEST_F(AtlasTest, APngFileIsAPageToo) {
  const auto atlas = Atlas::read(
      platform::encodePng(pages[0]),
      R"(<atlas><picture name="all" x="0" y="0" width="64"height="48"/></atlas>)", fault);
  ASSERT_TRUE(atlas) << fault;
  EXPECT_EQ(atlas->find("all").sheet->pixels().rgba, pages[0].rgba);
}

// Whatever happened to the files: either a reason, or pictures that can be drawn.
TEST_F(AtlasTest, DamagedFilesGiveAReason) {
  // A fixed start makes the damage the same in each run, so a number in a failure message can be
  // reproduced.
  std::uint32_t random = 1;
  const auto below = [&](std::size_t limit) {
    random = random * 1664525 + 1013904223;
    // The lowest bits of such a generator repeat after a few steps, so they are dropped.
    return (random >> 8) % limit;
  };
  const auto damage = [&](std::string& bytes, std::size_t reach) {
    // The place lies within the first reach bytes and within the data, which must not be empty, as
    // the remainder of a division by zero is undefined.
    const std::size_t at = below(std::min(reach, bytes.size()));
    switch (below(4)) {
      case 0:
        bytes[at] = char(bytes[at] ^ (1 << below(8)));
        return;
      case 1:
        return bytes.resize(at);
      case 2:
        bytes.erase(at, 1 + below(4));
        return;
      case 3:
        bytes.insert(at, 1 + below(4), char(below(256)));
        return;
    }
  };
  int refused = 0;
  for (int i = 0; i < 3000; ++i) {
    std::string texture = file, text = description;
    if (i % 2) {
      // Odd rounds spoil the texture file, and half of these strike its first 40 bytes, which a
      // place chosen from the whole file would seldom hit.
      damage(texture, i % 4 == 1 ? 40 : texture.size());
    } else {
      damage(text, text.size());
    }
    fault.clear();
    const auto atlas = Atlas::read(texture, text, fault);
    // There is a reason exactly when there is no atlas; the text is cleared before each round so
    // that an old one can't pass for it.
    EXPECT_EQ(atlas == nullptr, !fault.empty()) << i;
    // Damage to the texture file must be noticed. A spoiled description may still be a valid one,
    // for instance with a changed name.
    EXPECT_FALSE(i % 2 && atlas) << "unnoticed damage " << i;
    if (!atlas) {
      ++refused;
      continue;
    }
    for (const auto& [name, picture] : atlas->all()) {
      const Rect sheet(0, 0, picture.sheet->width(), picture.sheet->height());
      // Cutting the area to its sheet must change nothing, or drawing would reach beyond the
      // pixels.
      EXPECT_EQ(picture.area.intersected(sheet), picture.area) << i << name;
      EXPECT_FALSE(picture.area.empty()) << i << name;
    }
  }
  // The 1500 spoiled textures are all refused, so this asks for more than 500 refused descriptions
  // as well.
  EXPECT_GT(refused, 2000);
}

}  // namespace
}  // namespace display
