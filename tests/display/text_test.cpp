/*
 * Checks how text is broken into lines, placed in its box, drawn and rimmed, and how fonts deal
 * with pictures, emoji and unreadable files. The line-breaking test calls Layout directly; the
 * others put a Text on the fixture's stage or measure it alone. draw() records the stage as pieces
 * in drawing order, rims before letters, and the indices in the expectations rest on that order.
 * Pieces hold their sheets weakly, so pixels can be read only while the sheet exists.
 */
#include "display/text.h"

#include <fstream>
#include <numeric>

#include "display/fonts.h"
#include "display/layout.h"
#include "platform/log.h"
#include "platform/utf8.h"
#include "support/folders.h"
#include "support/recording_painter.h"
#include "support/temporary_folder.h"
#include "support/tree_fixture.h"

namespace display {
namespace {

using Pieces = std::vector<RecordingPainter::Piece>;

// Without any typeface letters are boxes: an em wide for Chinese, half an em for the others.
std::string written(const Layout& layout) {
  std::string all;
  for (const auto& line : layout.lines()) {
    if (line.begin != layout.lines().front().begin) all += '/';
    for (std::size_t i = line.begin; i < line.end; ++i)
      platform::appendUtf8(all, layout.at(i).character.code);
  }
  return all;
}

struct TextTest : TreeFixture {
  Pieces draw(Rect view = {0, 0, 1000, 1000}) { return RecordingPainter(view).record(stage); }
};

TEST_F(TextTest, WrapsAsChineseAndWordsWantIt) {
  const struct {
    const char* text;
    double ems;  // the width of the box
    const char* lines;
  } cases[] = {
      {"", 4, ""},
      {"一二三四五六", 4, "一二三四/五六"},
      {"一二三四。五", 4, "一二三/四。五"},       // no full stop begins a line
      {"一二三《五》", 4, "一二三/《五》"},       // no opening bracket ends one
      {"一二！！！！！", 3, "一/二！！/！！！"},  // unless there is nothing else left
      {"ab cdef gh", 3, "ab /cdef /gh"},          // blanks stay behind, beyond the edge
      {"ab  12", 1, "ab  /12"},
      {"攻击12,345点", 4, "攻击/12,345点"},
      {"abcdefghij", 3, "abcdef/ghij"},
      {"一\n\n二\r\n", 4, "一\n/\n/二\r\n/"},
      {"一二三四五", 0, "一二三四五"},
      {"一二", 0.5, "一/二"},
  };
  for (const auto& [text, ems, lines] : cases) {
    std::vector<Character> characters;
    readPlain(text, characters);
    // Widths are given in ems of 20. In 攻击12,345点 at 4 ems the number takes six halves, so 2 + 3
    // goes over the edge and it moves down whole, where 3 + 1 just fits. A width of 0 means no
    // limit, and a box narrower than a letter still gets one to a line.
    const Layout::Rules rules{.width = ems * 20, .size = 20};
    Layout layout(toolkit.fonts->faces());
    layout.set(characters);
    layout.arrange(rules);
    EXPECT_EQ(written(layout), lines);
  }
}

TEST_F(TextTest, StandsWhereItsBoxSaysAndShrinksIntoIt) {
  Text text(200, 100, "一二三\n四", {.size = 20});
  const double height = 45;  // two lines and a quarter between them
  EXPECT_EQ(text.textBounds(), (Rect{0, 0, 60, height}));
  text.setAlign(HAlign::Center, VAlign::Center);
  EXPECT_EQ(text.textBounds(), (Rect{70, (100 - height) / 2, 60, height}));
  text.setAlign(HAlign::Right, VAlign::Bottom);
  EXPECT_EQ(text.textBounds(), (Rect{140, 100 - height, 60, height}));
  // Adds to the quarter that already lies between the lines: 45 becomes 55.
  text.setLineGap(10);
  EXPECT_EQ(text.textBounds().height, height + 10);

  text.setWrap(false);
  text.setAutoShrink(true);
  // Half the width of the longest line, so the letters shrink to half. The wider box afterwards
  // brings back 60 and no more, as letters don't grow beyond their own size.
  text.resize(30, 100);
  EXPECT_NEAR(text.textBounds().width, 30, 0.6);
  text.resize(400, 100);
  EXPECT_EQ(text.textBounds().width, 60);

  text.setWrap(true);
  text.setText("战力 12345678");
  // The number is eight half ems, 80 wide at size 20. Wrapping alone can't bring it into 40, so
  // the size halves as well.
  text.resize(40, 100);
  EXPECT_EQ(text.lineCount(), 2u);  // a number isn't torn
  EXPECT_NEAR(text.textBounds().width, 40, 0.6);
}

TEST_F(TextTest, DrawsOnlyWhatIsInViewAndRimsBelowAllLetters) {
  std::string poem;
  for (int i = 0; i < 500; ++i) poem += "<font color='#00ff00'>一</font>二\n";
  Text& text = stage.add<Text>(100, 20000, "", TextStyle{.size = 20});
  text.setMarkup(poem);
  text.setRim({.colour = 0x123456});
  // Lines are 25 apart, so this moves 200 of them above the view. The view holds four or a few
  // more, and each gives four pieces: two rims and two letters.
  text.setY(-5000);
  const Pieces pieces = draw({0, 0, 100, 100});
  EXPECT_GE(pieces.size(), 4 * 4u);
  EXPECT_LE(pieces.size(), 4 * 8u);
  const std::size_t half = pieces.size() / 2;
  for (std::size_t i = 0; i < half; ++i) {
    EXPECT_EQ(pieces[i].tint, 0x123456u);
    EXPECT_EQ(pieces[half + i].tint, i % 2 ? WHITE : 0x00FF00u);
    EXPECT_EQ(pieces[i].place.intersected(pieces[half + i].place), pieces[half + i].place);
  }
}

TEST_F(TextTest, ARimForFaintLettersIsOnlyForThoseUnlikeIt) {
  Text& text = stage.add<Text>(100, 100, "", TextStyle{.size = 20});
  text.setMarkup("<font color='#ffffff'>一</font><font color='#ff0000'>二</font>");
  // The second of each pair is the index of the letter that gets the single rim: piece 0 is the
  // rim, 1 the white letter and 2 the red one.
  for (const auto& [rim, letter] : {std::pair{0x3A2412u, 1u}, std::pair{0xFFE9C0u, 2u}}) {
    text.setRim({.colour = rim, .onlyFaint = true});
    const Pieces pieces = draw();
    ASSERT_EQ(pieces.size(), 3u);
    EXPECT_EQ(pieces[0].tint, rim);
    EXPECT_EQ(pieces[0].place.intersected(pieces[letter].place), pieces[letter].place);
  }
}

TEST_F(TextTest, AFullBoxReadFromItsBottomShowsTheNewestLines) {
  Text& text = stage.add<Text>(100, 100, "", TextStyle{.size = 20});
  text.moveTo(0, 300);
  text.setAlign(HAlign::Left, VAlign::Bottom);
  text.setText("一\n一\n一\n一\n一\n一\n一\n一\n一\n一");
  const Pieces pieces = draw();
  // Four lines take 4 * 20 + 3 * 5 = 95 of the 100, and a fifth would need 120. The older ones
  // would stand above the box and aren't drawn.
  ASSERT_EQ(pieces.size(), 4u);
  for (const auto& piece : pieces) EXPECT_GE(piece.place.y, 300);
}

TEST_F(TextTest, ARimSurroundsItsLetterEvenlyAndBoldLettersAreHeavier) {
  toolkit.fonts->add("text", tests::builtFolder() / "fonts/text.ttf");
  Text& text = stage.add<Text>(100, 100, "龙", TextStyle{.size = 60});
  text.moveTo(20, 20);
  text.setRim({.reachX = 3, .reachY = 3});
  // Copies a sheet's alpha to where the piece stands in a grid of 120 by 120, so that rim and
  // letter can be compared pixel by pixel. The piece has to lie wholly inside the grid.
  const auto pixels = [](const RecordingPainter::Piece& piece) {
    std::vector<int> opacity(120 * 120);
    const platform::Bitmap letter = piece.sheet.lock()->pixels();
    for (int y = 0; y < letter.height; ++y)
      for (int x = 0; x < letter.width; ++x)
        opacity[(y + std::lround(piece.place.y)) * 120 + x + std::lround(piece.place.x)] =
            letter.rgba[(y * letter.width + x) * 4 + 3];
    return opacity;
  };
  const Pieces pieces = draw();
  ASSERT_EQ(pieces.size(), 2u);
  const std::vector<int> rim = pixels(pieces[0]), letter = pixels(pieces[1]);
  int open = 0, stray = 0;
  for (int y = 10; y < 110; ++y)
    for (int x = 10; x < 110; ++x) {
      // The distance to the nearest solid pixel of the letter, or 10 if there is none within five
      // pixels each way. The outer loops keep 10 from the border, so the search stays in the grid.
      double nearest = 10;
      for (int dy = -5; dy <= 5; ++dy)
        for (int dx = -5; dx <= 5; ++dx)
          if (letter[(y + dy) * 120 + x + dx] == 255)
            nearest = std::min(nearest, std::hypot(dx, dy));
      // Up to 3 from the letter the rim must be nearly solid, and beyond 5.5 it must be mostly
      // gone. Between the two its soft edge isn't judged.
      open += nearest <= 3 && rim[y * 120 + x] < 250;
      stray += nearest > 5.5 && rim[y * 120 + x] > 128;
    }
  EXPECT_EQ(open, 0);
  EXPECT_EQ(stray, 0);

  // A letter that fades shows what is behind it, not its own rim.
  text.setAlpha(0.5);
  const std::vector<int> faded = pixels(draw()[0]);
  int wrong = 0;
  for (std::size_t i = 0; i < faded.size(); ++i)
    wrong += (letter[i] == 255 && faded[i] > 0) || (letter[i] == 0 && faded[i] != rim[i]);
  EXPECT_EQ(wrong, 0);

  text.setBold(true);
  const std::vector<int> bold = pixels(draw()[1]);
  const double ink = std::reduce(letter.begin(), letter.end());
  EXPECT_GT(std::reduce(bold.begin(), bold.end()), 1.15 * ink);
}

TEST_F(TextTest, LettersStandOnWholePixelsAndKeepTheirDistancesWhenTheTextMoves) {
  stage.setScale(0.667);
  Text& text = stage.add<Text>(1000, 40, "一二三四五六七八", TextStyle{.size = 31});
  std::vector<double> distances;
  // A step is 0.37 * 0.667, about a quarter of a pixel, so the text starts at various fractions of
  // one. Rounding letters one by one would make the gaps between them jump.
  for (double x = 0; x < 3; x += 0.37) {
    text.setX(x);
    const Pieces pieces = draw();
    std::vector<double> now;
    for (const auto& [sheet, pixels, place, tint, look] : pieces) {
      EXPECT_NEAR(place.x, std::round(place.x), 1e-6);
      EXPECT_NEAR(place.y, std::round(place.y), 1e-6);
      EXPECT_NEAR(place.width, std::round(place.width), 1e-6);
      now.push_back(std::round(place.x - pieces[0].place.x));
    }
    if (distances.empty()) distances = now;
    EXPECT_EQ(now, distances);
  }
}

TEST_F(TextTest, AGrowingTextAsksForOneMoreFrameToBecomeSharp) {
  Text& text = stage.add<Text>(1000, 40, "一", TextStyle{.size = 32});
  draw();
  // Reading the change also clears it, so this drops what building and the first drawing left. The
  // first frame after growing asks for another, the second doesn't.
  stage.takeChange();
  text.setScale(1.1);
  EXPECT_TRUE(stage.takeChange());
  draw();
  EXPECT_TRUE(stage.takeChange());
  draw();
  EXPECT_FALSE(stage.takeChange());
}

TEST_F(TextTest, OfVeryManyLettersTheLongestUnusedAreForgotten) {
  Text& text = stage.add<Text>(1000, 250, "一丁", TextStyle{.size = 250});
  const auto first = draw();
  // Starts at the character after 丁, so 丁 isn't drawn again and has to make room for the 800
  // others, while 一 is part of each text and keeps its sheet.
  for (char32_t other = U'丂'; other < U'丂' + 800; ++other) {
    text.setText(platform::toUtf8(U"一") + platform::toUtf8({&other, 1}));
    draw();
  }
  EXPECT_FALSE(first[0].sheet.expired());
  EXPECT_TRUE(first[1].sheet.expired());
}

TEST_F(TextTest, PicturesAreLettersAndLackingOnesComeFromTheTextFace) {
  const auto picture = [](int width, int height) {
    return Texture(Sheet::fromCoverage(width, height, {}));
  };
  // The pictures are made for size 40 and doubled at 80: 1 becomes 40 wide and M 240 by 120. 二 is
  // lacking, so it is borrowed, 80 wide.
  toolkit.fonts->addPictures("damage", 40, {{'1', picture(20, 40)}, {'M', picture(120, 60)}});
  toolkit.fonts->alias("hits", "damage");
  Text& text = stage.add<Text>(1000, 80, "1M1二", TextStyle{.font = "hits", .size = 80});
  text.setRim({});
  EXPECT_EQ(text.textBounds().width, 40 + 240 + 40 + 80);
  const Pieces pieces = draw();
  ASSERT_EQ(pieces.size(), 5u);  // only the borrowed letter has a rim
  EXPECT_EQ(pieces[2].place.width, 240);
  EXPECT_EQ(pieces[2].place.height, 120);
}

TEST_F(TextTest, EmojiKeepTheirColours) {
  toolkit.fonts->add("text", tests::builtFolder() / "fonts/text.ttf");
  toolkit.fonts->add("emoji", tests::builtFolder() / "fonts/emoji.ttf");
  // With a thumb whose skin colour, a heart whose form and a figure whose frame are given by
  // further characters.
  Text& text =
      stage.add<Text>(1000, 40, "好\U0001F600\U0001F44D\U0001F3FD\u2764\uFE0F1\uFE0F\u20E3",
                      TextStyle{.size = 32, .colour = 0});
  text.setRim({.colour = 0});
  const Pieces pieces = draw();
  // Two rims come first, then 好, the face, the thumb, the heart and the figure, so piece 3 is the
  // face. Its white tint leaves the picture's colours alone, though the text is black.
  ASSERT_EQ(pieces.size(), 2 + 5u);
  const platform::Bitmap face = pieces[3].sheet.lock()->pixels();
  const auto middle = &face.rgba[4 * (face.height / 2 * face.width + face.width / 8)];
  EXPECT_TRUE(middle[0] > 200 && middle[1] > 150 && middle[2] < 100) << "it isn't yellow";
  EXPECT_EQ(pieces[3].tint, WHITE);
  EXPECT_NEAR(pieces[3].place.width, 34, 1);
  EXPECT_EQ(face.width, 34);
}

TEST_F(TextTest, AFontThatCannotBeReadIsNamedInTheLogAndLeavesTextReadable) {
  TemporaryFolder folder;
  const auto file = folder.path / "brush.ttf";
  std::ofstream(file) << "no typeface";
  std::string lines;
  platform::setLogSink([&](std::string_view line) { (lines += line) += '\n'; });
  toolkit.fonts->add("title", file);
  toolkit.fonts->add("figures", folder.path / "missing.ttf");
  EXPECT_EQ(std::ranges::count(lines, '\n'), 2);
  EXPECT_NE(lines.find("brush.ttf"), std::string::npos);
  EXPECT_NE(lines.find("missing.ttf"), std::string::npos);
  lines.clear();
  toolkit.fonts->add("emoji", folder.path / "missing.ttf");
  EXPECT_EQ(lines, "") << "nobody has needed one yet";
  stage.add<Text>(1000, 40, "三国", TextStyle{.font = "title"});
  EXPECT_EQ(draw().size(), 2u);
  EXPECT_EQ(std::ranges::count(lines, '\n'), 1);
  // The sink holds a reference to the local lines, so it must be gone before the test ends.
  platform::setLogSink({});
}

}  // namespace
}  // namespace display
