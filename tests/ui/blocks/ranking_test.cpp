/*
 * Exercises the mark that shows a place in a ranking and the row built around it. Both are filled
 * repeatedly through show, because rows are reused for other records, and after each call nothing
 * of the former record may be drawn or opened.
 */
#include "support/block_fixture.h"
#include "ui/blocks/ranking_row.h"

namespace ui {
namespace {

using RankingTest = BlockFixture;

TEST_F(RankingTest, APlaceIsAMedalOnePictureOrItsDigits) {
  // Holds all the picture names that drawn should look for; a picture missing from this list would
  // go unnoticed.
  Words all{"1st", "2nd", "3rd"};
  for (int number = 0; number <= 20; ++number) all.push_back(std::to_string(number) + "dd");
  // Up to 20 a place is one picture, and from 21 on it is put together from digits. 12345 is
  // capped at 9999, and a negative place draws nothing.
  const std::pair<std::int32_t, Words> cases[] = {
      {3, {"3rd"}},
      {4, {"4dd"}},
      {0, {"0dd"}},
      {20, {"20dd"}},
      {21, {"2dd", "1dd"}},
      {305, {"3dd", "0dd", "5dd"}},
      {12345, {"9dd", "9dd", "9dd", "9dd"}},
      {-1, {}},
  };
  RankMark mark;
  for (const auto& [place, pictures] : cases) {
    mark.show(place);
    EXPECT_EQ(drawn(mark, all), pictures) << place;
    RecordingPainter painter;
    // Even four digits must fit a width of 160; the 0.01 allows for rounding.
    for (const auto& piece : painter.record(mark)) EXPECT_LE(piece.place.right(), 160.01) << place;
  }
}

TEST_F(RankingTest, ARowThatIsFilledAnewShowsAndOpensItsNewPlayer) {
  Words opened;
  auto& row = stage.add<RankingRow>(940, [&](const std::string& sid) { opened.push_back(sid); });
  const Words pictures{"user_face_1", "user_face_8", "wei1", "shu1", "wu1"};
  const auto tapTheFace = [&] { tap(255, 87); };

  row.show({1, "甲", "900", "3服", PlayerFace{"11", 8, 38, 2}});
  EXPECT_EQ(drawn(row, pictures), (Words{"user_face_8", "shu1"}));
  EXPECT_EQ(wordsOf(row), (Words{"38", "甲", "3服", "900"}));
  tapTheFace();

  // This record has no face, so the tap that follows must not open the former player, "11".
  row.show({2, "军团", "800", "", std::nullopt, 3});
  EXPECT_EQ(drawn(row, pictures), Words{"wu1"});
  tapTheFace();

  // Numbers without a picture fall back to the first face. Level 0, the empty server and country 4
  // leave nothing behind, so only the name and the score remain as words.
  for (const std::int32_t face : {0, 9}) {
    row.show({3, "乙", "700", "", PlayerFace{"12", face, 0, 4}});
    EXPECT_EQ(drawn(row, pictures), Words{"user_face_1"});
  }
  EXPECT_EQ(wordsOf(row), (Words{"乙", "700"}));
  tapTheFace();
  EXPECT_EQ(opened, (Words{"11", "12"}));
}

TEST_F(RankingTest, ARowShowsPlaceZeroForWhoIsNotRanked) {
  auto& row = stage.add<RankingRow>();
  row.show({.place = 0, .name = "甲"});
  EXPECT_EQ(drawn(row, {"0dd"}), Words{"0dd"});
  EXPECT_EQ(wordsOf(row), Words{"甲"});
}

}  // namespace
}  // namespace ui
