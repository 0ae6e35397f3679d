/*
 * Builds a small library of pictures, sprites and frames in memory, has it loaded like an
 * installed pack, and compares what comes out pixel by pixel with the noise that went in. The
 * manager finds symbols by kind, and BDUtil composes frames and cuts strips from them. Scaling,
 * trimming and the geometry helpers are tested without a library, on values small enough to check
 * by hand.
 */
#include "resources/picture_data.h"

#include "resources/math_util.h"
#include "support/resources_fixture.h"

namespace resources {
namespace {

struct PictureDataTest : ResourcesFixture {
  RESManager& manager = RESManager::getInstance();
  BDUtil& pictures = BDUtil::getInstance();

  // Writes the bytes as the one pack of the list and waits until start-up is over, which also
  // happens when the library can't be read. A failed ASSERT here leaves only this helper, and the
  // test goes on.
  void load(const std::string& file) {
    write(installed.path / "pro_res/ui.swf", file);
    bool done = false;
    library.init(
        {{"", "ui", "", "", "swf"}}, [](int, int) {}, [&] { done = true; });
    ASSERT_TRUE(until([&] { return done; }));
  }

  // A strip of 99 by 10, a mark of 5 by 4, and three frames, the second of which shows nothing.
  static std::string smallLibrary() {
    const std::string strip = platform::encodePng(noise(99, 10)),
                      mark = platform::encodePng(noise(5, 4));
    const auto frames =
        platform::parseJson(R"([[["mark", -2.5, -3]], [], [["mark", 0, 0], ["strip", 1, 0]]])");
    const auto pair = platform::parseJson(R"([["mark", -2.5, -3], ["mark", 4, 0]])");
    // An index line comes first, then the raw data. Ranges are start and length counted from
    // behind the line break, so the mark starts where the strip ends. The bell borrows the first
    // four bytes of the strip, which are the start of a PNG file.
    const platform::Json index{{"strip", {{"picture", {0, strip.size()}}}},
                               {"mark", {{"picture", {strip.size(), mark.size()}}}},
                               {"bell", {{"sound", {0, 4}}}},
                               {"pair", {{"sprite", *pair}}},
                               {"walk", {{"frames", *frames}}},
                               {"", {{"frames", *frames}}}};
    return platform::writeJson(index) + "\n" + strip + mark;
  }
};

TEST_F(PictureDataTest, ALibrarysFramesBecomeTextures) {
  load(smallLibrary());
  EXPECT_EQ(manager.getTextures("ui").size(), 2u);
  const auto frames = pictures.getSWFBDData("ui");
  ASSERT_TRUE(frames);
  ASSERT_EQ(frames->units.size(), 3u);
  // The empty second frame keeps its place as null, so the numbers of later frames don't shift.
  // Numbers outside the range give null too.
  EXPECT_FALSE(frames->getBDUnit(1) || frames->getBDUnit(3) || frames->getBDUnit(-1));
  ASSERT_TRUE(frames->getBDUnit(0) && frames->getBDUnit(2));
  EXPECT_EQ(frames->getBDUnit(0)->offset, (display::Point{-2.5, -3}));
  EXPECT_EQ(frames->getBDUnit(0)->bd.width, 5);
  const platform::Bitmap& two = frames->getBDUnit(2)->bd;
  // The strip starts at 1 and is 99 wide, which makes 100. Column 0 belongs to the mark alone and
  // the rows from 4 on to the strip alone, so both can be compared without the part where they
  // overlap.
  EXPECT_EQ(two.width, 100);
  EXPECT_EQ(cut(two, 0, 0, 1, 4).rgba, cut(noise(5, 4), 0, 0, 1, 4).rgba);
  EXPECT_EQ(cut(two, 1, 4, 99, 6).rgba, cut(noise(99, 10), 0, 4, 99, 6).rgba);

  const auto walk = pictures.getBDData({"walk"});
  EXPECT_TRUE(walk);
  EXPECT_EQ(pictures.getBDData({"walk"}), walk) << "made once";
  // One unknown name spoils the whole request; there is no half result.
  EXPECT_FALSE(pictures.getBDData({"none"}) || pictures.getBDData({"walk", "none"}));
}

TEST_F(PictureDataTest, ALibrarysSymbolsAreFoundByTheirKinds) {
  load(smallLibrary());
  ASSERT_TRUE(manager.getBD({"mark"}));
  EXPECT_EQ(manager.getBD({"mark"})->rgba, noise(5, 4).rgba);
  ASSERT_TRUE(manager.getSound({"bell"}));
  EXPECT_EQ(manager.getSound({"bell"})->file, "\x89PNG");
  // Asking for a symbol as the wrong kind gives null rather than something converted.
  EXPECT_FALSE(manager.getBD({"bell"}) || manager.getMC({"pair"}) || manager.getSkin({"bell"}));
  EXPECT_FALSE(manager.getSprite({"mark"}) || manager.getSprite({"pair", "none"}));
  const auto pair = manager.getSprite({"pair"});
  ASSERT_TRUE(pair);
  // One mark reaches from -2.5, -3 to 2.5, 1 and the other from 4, 0 to 9, 4. Together they span 9
  // + 2.5 = 11.5 by 4 + 3 = 7.
  EXPECT_EQ(pair->extent(), (display::Rect{-2.5, -3, 11.5, 7}));
  EXPECT_EQ(manager.getSkin({"pair"})->extent(), pair->extent());
  EXPECT_EQ(manager.getSkin({"mark"})->extent(), (display::Rect{0, 0, 5, 4}));
  // One child fits the first frame, which holds a single mark; the third would give two.
  EXPECT_EQ(manager.getSkin({""})->children().size(), 1u);
}

TEST_F(PictureDataTest, AStripIsCutIntoCells) {
  load(smallLibrary());
  // 99 isn't a multiple of 50: the second cell gets the remaining 49 columns, and its last one
  // stays transparent.
  const auto cells = pictures.cutBD({"strip"}, 50, 10);
  ASSERT_TRUE(cells);
  ASSERT_EQ(cells->units.size(), 2u);
  const platform::Bitmap& last = cells->units[1]->bd;
  EXPECT_EQ(cut(last, 0, 0, 49, 10).rgba, cut(noise(99, 10), 50, 0, 49, 10).rgba);
  EXPECT_EQ(last.rgba[49 * 4 + 3], 0) << "beyond the picture";
  // With true at the end the same size returns the very object made before, while another size
  // gets cells of its own: 99 by 5 gives two, one below the other.
  EXPECT_EQ(pictures.cutBD({"strip"}, 50, 10, 0, 0, true), cells);
  EXPECT_EQ(pictures.cutBD({"strip"}, 99, 5, 0, 0, true)->units.size(), 2u);
  EXPECT_FALSE(pictures.cutBD({"strip"}, 0, 5) || pictures.cutBD({"none"}, 5, 5));
}

TEST_F(PictureDataTest, ADamagedLibraryIsPassedOver) {
  // In turn: no index line at all, an object without its line break, an index that is no object,
  // an entry that is none, a range past the end, a negative start, and a sprite made of an unknown
  // symbol.
  for (const char* file :
       {"", "{}", "[]\n", "{\"a\": 1}\n", "{\"a\": {\"picture\": [9, 1]}}\n",
        "{\"a\": {\"picture\": [-1, 1]}}\n", "{\"a\": {\"sprite\": [[\"b\", 0, 0]]}}\n"})
    EXPECT_FALSE(Library::read(file)) << file;
  load("a library");
  EXPECT_FALSE(manager.getSWFLoader({}));
  ASSERT_FALSE(log.empty());
  EXPECT_NE(log[0].find("ui.swf"), std::string::npos) << log[0];
}

TEST(BDUtilTest, APictureIsScaledAndTrimmedToWhatCanBeSeen) {
  platform::Bitmap picture{8, 6, std::vector<std::uint8_t>(8 * 6 * 4)};
  EXPECT_FALSE(BDUtil::getResizeCutBD(picture, 1)) << "nothing can be seen";
  // Row times width plus column: this fills rows 2 and 3 in columns 3 and 4 and leaves the rest
  // transparent.
  for (const int at : {2 * 8 + 3, 2 * 8 + 4, 3 * 8 + 3, 3 * 8 + 4})
    std::fill_n(&picture.rgba[at * 4], 4, std::uint8_t(200));
  EXPECT_EQ(BDUtil::getCutRect(picture), (display::Rect{3, 2, 2, 2}));

  const auto same = BDUtil::getResizeCutBD(picture, 1);
  ASSERT_TRUE(same);
  // Offsets count from the middle of the bottom edge: 3 - 8 / 2 = -1 and 2 - 6 = -4. Trimming
  // therefore doesn't move the picture on the screen.
  EXPECT_EQ(same->offset, (display::Point{-1, -4}));
  EXPECT_EQ(same->bd.rgba, std::vector<std::uint8_t>(2 * 2 * 4, 200));
  const auto half = BDUtil::getResizeCutBD(picture, 0.5);
  ASSERT_TRUE(half);
  EXPECT_EQ(half->offset, (display::Point{-1, -2}));
  EXPECT_EQ(half->bd.width, 2);
  // At half size, column 1 covers the old columns 2 and 3, of which one is empty and one is 200,
  // hence 100. The offset follows the smaller picture: 1 - 4 / 2 = -1 and 1 - 3 = -2.
  EXPECT_EQ(half->bd.rgba[0], 100) << "the mean of what it takes the place of";
  EXPECT_FALSE(BDUtil::getResizeCutBD(picture, 0));
}

TEST(MathUtilTest, Geometry) {
  using namespace MathUtil;
  const struct {
    // The turn is the shorter way round, with its sign. A half turn could go either way and keeps
    // the sign of the plain difference.
    int from, to, turn;
  } turns[] = {{350, 10, 20}, {10, 350, -20}, {-90, 270, 0},
               {0, 180, 180}, {180, 0, -180}, {5, 5, 0}};
  for (const auto& [from, to, turn] : turns) EXPECT_EQ(getCrossAngle(from, to), turn) << from;
  EXPECT_EQ(toUAngle(-90), 270);
  EXPECT_EQ(toUAngle(-720), 0);
  EXPECT_EQ(getAngle(1, 1, 1, 0), -90);
  // The point is turned about the origin to -4, 10 and then moved by 1, 1; it isn't turned about
  // 1, 1.
  EXPECT_EQ(rotate(10, 4, 90, 1, 1), (Point{-3, 11}));
  Rect rect{0.5, -0.5, 1.4, 2};
  // Halves are rounded upwards, also below zero: 0.5 gives 1 and -0.5 gives 0.
  EXPECT_EQ(toIntRect(rect), (Rect{1, 0, 1, 2}));

  // Points lie twice the given radius apart, and 12 would pass the end, so 8 is the last. A radius
  // of 0 leaves just the start instead of looping for ever.
  EXPECT_EQ(cutTwoPoint({0, 0}, {10, 0}, 2), (std::vector<Point>{{0, 0}, {4, 0}, {8, 0}}));
  EXPECT_EQ(getLastInsertPoint({0, 0}, {10, 0}, 2), (Point{8, 0}));
  EXPECT_EQ(cutTwoPoint({0, 0}, {10, 0}, 0).size(), 1u);

  int counts[3] = {};
  // The middle number comes about twice as often as either end, near 1000, 2000 and 1000 of 4000;
  // the bounds leave room for chance. A result outside 4 to 6 would write past the array.
  for (int i = 0; i < 4000; ++i) ++counts[random(4, 6) - 4];
  EXPECT_GT(counts[1], counts[0] + counts[2] - 400);
  EXPECT_GT(std::min(counts[0], counts[2]), 800);
}

}  // namespace
}  // namespace resources
