#include "art_builder/packing.h"

#include <algorithm>
#include <cstring>
#include <gtest/gtest.h>
#include <random>

namespace art {
namespace {

// Each picture has one colour of its own, so that a pixel tells whose it is.
std::vector<Drawn> pictures(int count) {
  std::minstd_rand dice(3);
  std::vector<Drawn> drawn;
  for (std::uint32_t i = 1; i <= std::uint32_t(count); ++i) {
    platform::Bitmap bitmap{int(dice() % 300 + 1), int(dice() % 300 + 1), {}};
    bitmap.rgba.resize(std::size_t(bitmap.width) * bitmap.height * 4);
    const std::uint32_t colour = 0xff000000u + i;
    for (std::size_t at = 0; at < bitmap.rgba.size(); at += 4)
      std::memcpy(&bitmap.rgba[at], &colour, 4);
    drawn.push_back({std::to_string(i), "", std::move(bitmap), false});
  }
  return drawn;
}

TEST(Packing, PicturesStandOnPagesWithTheirEdgesRepeatedAndNothingElseNear) {
  const Packed packed = pack(pictures(400));
  double used = 0;
  for (std::uint32_t i = 1; i <= 400; ++i) {
    const display::PagePicture& picture = packed.pictures[i - 1];
    const platform::Bitmap& page = packed.pages.at(std::size_t(picture.page));
    ASSERT_LE(std::max(page.width, page.height), 2048);
    used += double(picture.width) * picture.height;
    for (int y = picture.y - 1; y <= picture.y + picture.height; ++y) {
      for (int x = picture.x - 1; x <= picture.x + picture.width; ++x) {
        std::uint32_t colour;
        std::memcpy(&colour, &page.rgba.at((std::size_t(y) * page.width + x) * 4), 4);
        ASSERT_EQ(colour, 0xff000000u + i) << x << ' ' << y;
      }
    }
  }
  double all = 0;
  for (const platform::Bitmap& page : packed.pages) all += double(page.width) * page.height;
  EXPECT_GT(used / all, 0.8) << "pages should be full";
}

}  // namespace
}  // namespace art
