/*
 * Plays movies of tiny pictures against a clock that the tests move by hand, and compares the
 * frames that show and the ends that are told. play() passes the time, runs the timers and adds a
 * figure for what is then drawn to seen, where the listeners also leave their marks. take()
 * empties seen between two checks. Two tests put the movie on the stage and watch the timers while
 * it is out of sight.
 */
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
    // The pictures are 1, 2, 3 and 4 points wide, so a sheet's width less one is its index in
    // frames.
    for (int i = 0; i < 4; ++i)
      frames.emplace_back(Sheet::fromBitmap({i + 1, 1, std::vector<std::uint8_t>(4 * (i + 1))}));
  }
  void play(Movie& movie, int ticks) {
    for (int i = 0; i < ticks; ++i) {
      clock.advance(std::chrono::milliseconds{50});
      // An end is told here, before the drawing, so its mark comes before the figure of the next
      // frame.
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
  // 9 reaches past the four frames and is cut to them; the movie goes to 2, so 3 shows an interval
  // later.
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

TEST_F(MovieTest, RestsWhileUnseenAndComesBackWhereItWouldHaveBeen) {
  using namespace std::chrono_literals;
  const std::pair<std::string, void (*)(Movie&, bool)> ways[] = {
      {"hidden", [](Movie& movie, bool away) { movie.setVisible(!away); }},
      {"transparent", [](Movie& movie, bool away) { movie.setAlpha(away ? 0 : 1); }},
      {"out of view", [](Movie& movie, bool away) { movie.setY(away ? -500 : 0); }},
  };
  for (const auto& [way, putAway] : ways) {
    Movie movie(50ms);
    stage.put(movie);
    movie.addFrames(frames);
    movie.start();
    putAway(movie, true);
    play(movie, 2);
    take();
    stage.takeChange();
    EXPECT_EQ(timers.running(), 0u) << way;
    EXPECT_TRUE(movie.playing());
    clock.advance(1h + 70ms);
    timers.update();
    EXPECT_FALSE(stage.takeChange()) << way;
    // It has run for 1h + 170 ms, which is 72003 intervals and 20 ms: 72003 % 4 is 3, and that
    // frame has 30 ms left.
    EXPECT_EQ(movie.frame(), 3) << way;

    putAway(movie, false);
    RecordingPainter().record(stage);
    EXPECT_EQ(timers.untilNext(1h), 30ms) << way;
    stage.takeChange();
    play(movie, 3);
    EXPECT_EQ(take(), "012") << way;
    EXPECT_TRUE(stage.takeChange()) << way;
  }
}

TEST_F(MovieTest, UnseenItWakesOnlyToTellItsEndOnTime) {
  using namespace std::chrono_literals;
  for (const bool loops : {false, true}) {
    Movie movie(50ms, loops);
    stage.put(movie);
    movie.setY(-500);
    // Twenty frames of 50 ms make a turn of 1000 ms. If it plays once, the last is 4 wide, so the
    // extent tells that it was reached.
    movie.addFrames(std::vector(19, frames[0]));
    movie.addFrames({&frames[loops ? 0 : 3], 1});
    const platform::Duration began = clock.now();
    movie.completed.listen([&] { seen += std::to_string((clock.now() - began) / 1ms) + " "; });
    movie.start();
    int wakes = 0;
    for (; timers.running() > 0 && clock.now() - began < 3s; ++wakes) {
      stage.takeChange();
      clock.advance(timers.untilNext(1h));
      timers.update();
      EXPECT_TRUE(wakes < 2 || !loops || !stage.takeChange());
    }
    EXPECT_EQ(take(), loops ? "1000 2000 3000 " : "1000 ");
    EXPECT_EQ(wakes, loops ? 5 : 3) << "two ticks find out that it is unseen";
    EXPECT_EQ(movie.extent().width, loops ? 1 : 4) << "the frame that it shows";
  }
}

TEST_F(MovieTest, MayBeFreedByWhoHearsItsEnd) {
  auto movie = std::make_unique<Movie>(std::chrono::milliseconds{50});
  movie->addFrames(std::span(frames).first(2));
  movie->completed.listen([&] { movie.reset(); });
  movie->start();
  // 200 ms are two turns at once, so another end is due when the first one frees the movie, and
  // the listener with it.
  clock.advance(std::chrono::milliseconds{200});
  timers.update();
  EXPECT_EQ(movie, nullptr);
}

}  // namespace
}  // namespace display
