/*
 * Packs 400 pictures of random size, sends the pages and their description through the atlas
 * reader, and compares what comes back for each name. A wrong place or a neighbour's pixel shows
 * as a foreign colour.
 */
#include "art_builder/packing.h"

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
    // The number of the picture fills the lower bytes and the top byte is full, so no two pictures
    // of the 400 share a colour.
    const std::uint32_t colour = 0xff000000u + i;
    for (std::size_t at = 0; at < bitmap.rgba.size(); at += 4)
      std::memcpy(&bitmap.rgba[at], &colour, 4);
    drawn.push_back({std::to_string(i), "", std::move(bitmap), false});
  }
  return drawn;
}

TEST(Packing, DrawingOnePictureBringsNoOtherAlong) {
  const std::vector<Drawn> drawn = pictures(400);
  const Packed packed = pack(drawn);
  std::string fault;
  const auto atlas = display::Atlas::read(display::packPages(packed.pages),
                                          display::describePictures(packed.pictures), fault);
  ASSERT_TRUE(atlas) << fault;
  for (const Drawn& one : drawn) {
    const platform::Bitmap brought = atlas->find(one.name).sheet->pixels();
    ASSERT_TRUE(brought.width == one.bitmap.width && brought.rgba == one.bitmap.rgba) << one.name;
  }
}

}  // namespace
}  // namespace art
