/*
 * Runs the art builder on small recipes in a temporary folder and reads the results back with the
 * display code, as the client would. The fixture writes the shapes and icons; a test adds a
 * recipe, calls build() and then opens the atlas or a single file. Faults in recipes come back as
 * a list, which is empty after a good build, while a broken set of shapes throws. What one build
 * leaves in the out folder is there for the next, and several tests depend on that.
 */
#include "art_builder/builder.h"

#include <gtest/gtest.h>

#include "art_builder/expression.h"
#include "art_builder/files.h"
#include "display/texture_file.h"
#include "platform/compress.h"
#include "support/temporary_folder.h"

namespace art {
namespace {

// A workshop with one shape, a sign, and one icon, a box.
struct BuilderTest : testing::Test {
  // Has to stay the first member, since the paths below are made from it.
  TemporaryFolder folder;
  const std::filesystem::path art = folder.path / "art", out = folder.path / "out";

  BuilderTest() {
    writeFile(
        art / "shapes/palette.svg",
        R"(<defs><linearGradient id="gold"><stop stop-color="#ff0000"/></linearGradient></defs>)");
    // The attributes of the shape are defaults that a recipe line may override. At 40 x 30 the box
    // is 20 x 20 and begins at (10, 5), which leaves a transparent border for the builder to cut
    // away.
    shape(R"svg(<shape w="40" h="30" ground="gold" count="1" frame="">
                  <rect x="10" y="5" width="{w - 20}" height="{h - 10}" fill="url(#{ground})"/>
                  <repeat count="{count}"><icon of="box" size="0"/></repeat>
                </shape>)svg");
    writeFile(
        folder.path / "icons.json",
        R"({"icons": {"box": {"body": "<path fill=\"currentColor\" d=\"M0 0h512v512\"/>"}}})");
  }
  void shape(std::string_view svg) { writeFile(art / "shapes/sign.svg", svg); }
  void recipe(const std::string& lines) { writeFile(art / "town.xml", lines); }

  std::vector<std::string> build() {
    // A new Studio is made for each build, so shapes changed since the last one are read again.
    return art::build(Studio(art / "shapes", folder.path / "icons.json"), art, {}, out);
  }
  // One town.xml describes the pictures for all four suffixes; only the pixels come from different
  // files.
  std::shared_ptr<const display::Atlas> atlas(const std::string& suffix) {
    std::string fault;
    auto read =
        display::Atlas::read(readFile(out / ("town" + suffix)), readFile(out / "town.xml"), fault);
    EXPECT_TRUE(read) << fault;
    return read;
  }
};

TEST_F(BuilderTest, TheClientFindsThePicturesWithoutTheirTransparentBorders) {
  recipe(R"(<atlas><sign name="inn"/><sign name="frame" frame="1"/></atlas>)");
  ASSERT_EQ(build(), std::vector<std::string>());
  for (const char* suffix : {"_dxt.atf", "_etc.atf", "_pvr.atf", ".png"}) {
    const display::Texture inn = atlas(suffix)->find("inn");
    EXPECT_EQ(inn.width, 40);
    // The box of 20 x 20 at (10, 5) grows by one pixel on each side, which gives (9, 4) and 22 x
    // 22.
    EXPECT_EQ(inn.content, (display::Rect{9, 4, 22, 22})) << "one transparent pixel stays";
    const platform::Bitmap page = inn.sheet->pixels();
    // Half of 22 is 11, so this is the byte offset of the box's middle on the page, at four bytes
    // a pixel. Red and alpha are full there and green is zero.
    const auto middle = std::size_t((inn.area.y + 11) * page.width + inn.area.x + 11) * 4;
    EXPECT_EQ(page.rgba[middle], 255);
    EXPECT_EQ(page.rgba[middle + 1], 0);
    EXPECT_EQ(page.rgba[middle + 3], 255);
    // A picture marked as a frame keeps its borders and takes its full 40 pixels on the page.
    EXPECT_EQ(atlas(suffix)->find("frame").area.width, 40);
  }
}

TEST_F(BuilderTest, ARepeatedLineMakesFramesWhoseNamesSortInOrder) {
  // The index runs from 0 to 10, so wave09 is 40 + 9 wide and there is no wave11. Without the
  // padding wave10 would sort before wave9.
  recipe(
      R"(<atlas><repeat count="11"><sign name="wave{padded(i)}" w="{40 + i}"/></repeat></atlas>)");
  ASSERT_EQ(build(), std::vector<std::string>());
  EXPECT_EQ(atlas(".png")->find("wave09").width, 49);
  EXPECT_EQ(atlas(".png")->find("wave10").width, 50);
  EXPECT_FALSE(atlas(".png")->find("wave11"));
}

TEST_F(BuilderTest, OnlyWhatHasChangedIsBuiltAgain) {
  recipe(R"(<atlas><sign name="inn"/></atlas>)");
  writeFile(art / "single.xml", R"(<files><picture name="big/hall.jpg" w="9" h="9"/></files>)");
  ASSERT_EQ(build(), std::vector<std::string>());
  // A mark overwrites a result with a text no build would write. If it is still there after a
  // build, the file was left alone.
  const auto mark = [&](const char* file) { writeFile(out / file, "old"); };
  const auto stands = [&](const char* file) { return readFile(out / file) == "old"; };
  mark("town.xml");
  mark("big/hall.jpg");
  build();
  EXPECT_TRUE(stands("town.xml") && stands("big/hall.jpg"));
  // Only the town uses the sign. The hall is drawn from its own recipe, so its mark has to survive
  // this change.
  shape(R"(<shape w="20" h="20"><rect width="9" height="9"/></shape>)");
  build();
  EXPECT_FALSE(stands("town.xml"));
  EXPECT_TRUE(stands("big/hall.jpg"));
  std::filesystem::remove(out / "big/hall.jpg");
  build();
  // A result that has gone is made again although its recipe is unchanged. The two bytes are the
  // beginning of a JPEG file.
  EXPECT_EQ(readFile(out / "big/hall.jpg").substr(0, 2), "\xff\xd8");
}

TEST_F(BuilderTest, TheRecipesOfAFolderMakeOneAtlas) {
  writeFile(art / "town/inn.xml", R"(<atlas><sign name="inn"/></atlas>)");
  writeFile(art / "town/smithy.xml", R"(<atlas><sign name="smithy"/></atlas>)");
  ASSERT_EQ(build(), std::vector<std::string>());
  const auto pixels = [&](const char* name) {
    return atlas(".png")->find(name).sheet->pixels().rgba;
  };
  const auto inn = pixels("inn"), smithy = pixels("smithy");

  // The new smithy keeps its name and size and differs only in what is drawn, so neither is enough
  // to tell that it must be drawn anew.
  writeFile(
      art / "town/smithy.xml",
      R"(<atlas><picture name="smithy" w="40" h="30"><rect width="9" height="9"/></picture></atlas>)");
  ASSERT_EQ(build(), std::vector<std::string>());
  EXPECT_EQ(pixels("inn"), inn);
  EXPECT_NE(pixels("smithy"), smithy) << "the picture of the last build was taken again";

  // Names are shared by the whole folder, so the second recipe is at fault for a name used in the
  // first.
  writeFile(art / "town/smithy.xml", R"(<atlas><sign name="inn"/></atlas>)");
  EXPECT_EQ(build(), std::vector<std::string>{"town/smithy.xml:1: inn: the name is taken"});
}

TEST_F(BuilderTest, APackedFileIsThePlainOneAsOneStream) {
  recipe(R"(<files><sign name="inn.png"/></files>)");
  ASSERT_EQ(build(), std::vector<std::string>());
  const std::string plain = readFile(out / "inn.png");
  ASSERT_TRUE(display::Sheet::fromPicture(std::make_shared<const std::string>(plain)));
  recipe(R"(<files><sign name="inn.png" packed="1"/></files>)");
  ASSERT_EQ(build(), std::vector<std::string>());
  // The comparison is byte for byte, so it also needs two builds of the same picture to give the
  // same PNG.
  EXPECT_EQ(platform::unpack(readFile(out / "inn.png"), plain.size()), plain);
}

TEST_F(BuilderTest, TwoShapesOfOneNameAreRefused) {
  // The subfolder doesn't count as part of a shape's name, so this is a second "sign".
  writeFile(art / "shapes/street/sign.svg", "<shape/>");
  EXPECT_THROW(build(), Fault);
}

TEST_F(BuilderTest, AFaultNamesTheRecipeThePictureAndTheReason) {
  const std::pair<const char*, const char*> cases[] = {
      {R"(<sing name="a"/>)", "there is no shape sing"},
      {R"(<sign name="a" colour="red"/>)", "sign takes no colour"},
      {R"(<sign name="a" ground="glod"/>)", "there is no colour or filter glod"},
      {R"(<sign name="a" count="many"/>)", "\"many\" is no number"},
      {R"(<sign name="a" w="0"/>)", "it has no size"},
      {R"(<picture name="a" w="9" h="9"><icon of="box-open"/></picture>)",
       "there is no icon box-open; there are box"},
      {R"(<picture name="a" w="9" h="9"><g id="{wide}"/></picture>)", "there is no value wide"},
      {R"(<picture name="a" w="9" h="9"/>)", "it is empty"},
      {R"(<sign name="a" frame="1" h="29"/>)", "a frame is at least"},
      {R"(<repeat count="9"><sing name="a{i}"/></repeat>)", "there is no shape sing"},
      {R"(<sign/>)", "it has no name"},
  };
  for (const auto& [line, reason] : cases) {
    recipe("<atlas>\n" + std::string(line) + "</atlas>");
    const auto faults = build();
    ASSERT_EQ(faults.size(), 1u) << line;
    EXPECT_TRUE(faults[0].starts_with("town.xml:2: ")) << faults[0];
    EXPECT_NE(faults[0].find(reason), std::string::npos) << faults[0];
  }
  recipe(R"(<atlas><sign name="a"/><sign name="a"/></atlas>)");
  EXPECT_EQ(build(), std::vector<std::string>{"town.xml:1: a: the name is taken"});
}

}  // namespace
}  // namespace art
