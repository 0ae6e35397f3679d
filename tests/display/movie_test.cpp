#include "display/movie.h"

#include <string>

#include "support/recording_painter.h"
#include "support/tree_fixture.h"

namespace display {
namespace {

struct MovieTest : TreeFixture {
  std::vector<Texture> frames;
  std::string seen;  // a figure for the frame that shows after each interval, ! for an end

  void SetUp() override {
    for (int i = 0; i < 4; ++i)
      frames.emplace_back(Sheet::fromBitmap({i + 1, 1, std::vector<std::uint8_t>(4 * (i + 1))}));
  }
  void play(Movie& movie, int ticks) {
    for (int i = 0; i < ticks; ++i) {
      clock.advance(std::chrono::milliseconds{50});
      timers.update();
      RecordingPainter painter;
      for (const auto& piece : painter.record(movie))
        seen += std::to_string(piece.sheet.lock()->width() - 1);
    }
  }
  std::string take() { return std::exchange(seen, {}); }
};

TEST_F(MovieTest, GoesRoundAndSaysSoAtEachTurn) {
  Movie movie(std::chrono::milliseconds{50});
  movie.addFrames(frames);
  movie.completed.listen([&] { seen += '!'; });
  play(movie, 2);
  EXPECT_EQ(take(), "");
  movie.start();
  EXPECT_TRUE(movie.playing());
  play(movie, 9);
  EXPECT_EQ(take(), "123!0123!01");
  movie.setRange(2, 9);
  play(movie, 4);
  EXPECT_EQ(take(), "3!23!2");
}

TEST_F(MovieTest, PlaysOnceAndAgainFromTheBeginning) {
  Movie movie(std::chrono::milliseconds{50}, false);
  movie.addFrames(std::span(frames).first(1));
  movie.start();
  EXPECT_FALSE(movie.playing()) << "a single picture doesn't play";
  movie.addFrames(std::span(frames).subspan(1));
  movie.completed.listen([&] { seen += movie.playing() ? '?' : '!'; });
  for (int round = 0; round < 2; ++round) {
    movie.start();
    play(movie, 5);
    EXPECT_EQ(take(), "123!33") << "the last frame stays";
  }
}

TEST_F(MovieTest, MayBeFreedByWhoHearsItsEnd) {
  auto movie = std::make_unique<Movie>(std::chrono::milliseconds{50});
  movie->addFrames(std::span(frames).first(2));
  movie->completed.listen([&] { movie.reset(); });
  movie->start();
  clock.advance(std::chrono::milliseconds{200});
  timers.update();
  EXPECT_EQ(movie, nullptr);
}

}  // namespace
}  // namespace display
