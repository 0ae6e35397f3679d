#include <algorithm>
#include <cmath>

#include "display/letters.h"

namespace display {

// Every pixel takes the most that a letter's pixel within reach lends it. A strong rim stays solid
// up to its edge, a weak one fades on the way.
Coverage rimAround(const Coverage& letter, const Cut& cut, int margin) {
  constexpr int BLOCK = 16;  // pixels that the compiler takes in one step
  const int width = letter.width + 2 * margin, height = letter.height + 2 * margin;
  const int blocks = (width + BLOCK - 1) / BLOCK;
  const int stride = blocks * BLOCK + 2 * margin;
  const int plane = (stride * (height + 2 * margin) + BLOCK - 1) / BLOCK * BLOCK;
  std::vector<std::uint8_t> room(plane + 2 * margin);
  std::uint8_t* const ink = room.data() + margin;
  for (int y = 0; y < letter.height; ++y)
    std::copy_n(&letter.bytes[y * letter.width], letter.width,
                ink + (y + 2 * margin) * stride + 2 * margin);

  // Two pixels that are equally far to the left and to the right lend the same part. So there is a
  // plane for each distance, with the greater of the two.
  std::vector<std::uint8_t> planes(std::size_t(plane) * (margin + 1));
  for (int away = 0; away <= margin; ++away)
    for (int at = 0; at < plane; at += BLOCK) {
      std::uint8_t greater[BLOCK];
      for (int i = 0; i < BLOCK; ++i) {
        const std::uint8_t left = ink[at + i - away], right = ink[at + i + away];
        greater[i] = left < right ? right : left;
      }
      std::copy_n(greater, BLOCK, &planes[std::size_t(plane) * away + at]);
    }

  struct Lending {
    int above, below;    // two rows that are equally far away
    std::uint16_t part;  // in 256ths
  };
  std::vector<Lending> lending;
  const double reachX = std::max(cut.reachX, 0.01), reachY = std::max(cut.reachY, 0.01);
  const double fading = std::max(1.0, 2 * std::max(reachX, reachY) / cut.strength);
  for (int y = 0; y <= margin; ++y)
    for (int x = 0; x <= margin; ++x) {
      const double away = std::hypot(x, y);
      const double reach = away == 0 ? 0 : away / std::hypot(x / reachX, y / reachY);
      const double part = std::clamp((reach + 1 - away) / fading, 0.0, 1.0);
      const int here = plane * x + margin * stride + margin;
      if (part > 0)
        lending.push_back({here - y * stride, here + y * stride, std::uint16_t(256 * part)});
    }

  Coverage rim{width, height, std::vector<std::uint8_t>(static_cast<std::size_t>(width) * height)};
  for (int y = 0; y < height; ++y)
    for (int block = 0; block < blocks; ++block) {
      std::uint16_t most[BLOCK] = {};
      const int here = y * stride + block * BLOCK;
      for (const auto [above, below, part] : lending) {
        const std::uint8_t *upper = &planes[here + above], *lower = &planes[here + below];
        for (int i = 0; i < BLOCK; ++i) {
          const std::uint8_t greater = upper[i] < lower[i] ? lower[i] : upper[i];
          most[i] = std::max(most[i], std::uint16_t(greater * part));
        }
      }
      const int x = block * BLOCK;
      for (int i = 0; i < std::min(BLOCK, width - x); ++i) {
        int opacity = most[i] >> 8;
        // The letter's own edge is half there: what is taken away below it is a little less than
        // the letter covers, or a light line would part the two.
        if (const int covered = ink[here + margin * stride + margin + i]; cut.hollow)
          opacity = opacity * (255 - covered) / (255 - covered / 2);
        rim.bytes[y * width + x + i] = std::uint8_t(opacity);
      }
    }
  return rim;
}

}  // namespace display
