/*
 * The tests read the built atlases and tables from disk and check that they fit together: pictures
 * exist for the names in the tables, items aren't cut off, and movies have enough frames.
 * builtAtlas loads an atlas through builtFile and throws if it can't be read, so the tests can use
 * its result without a check. No game is started.
 */
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>

#include "core/documents.h"
#include "core/formatting.h"
#include "display/texture.h"
#include "platform/bitmap.h"
#include "platform/compress.h"
#include "platform/xml.h"
#include "support/folders.h"

namespace {

// A file that can't be opened gives an empty string, so it is up to the caller to notice.
std::string builtFile(const std::string& name) {
  std::ifstream in(tests::builtFolder() / name, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}

std::shared_ptr<const display::Atlas> builtAtlas(const std::string& name) {
  std::string fault;
  auto atlas = display::Atlas::read(builtFile(name + "_etc.atf"), builtFile(name + ".xml"), fault);
  if (!atlas) throw std::runtime_error(name + ": " + fault);
  return atlas;
}

TEST(Art, EveryItemHasItsPicture) {
  const auto pictures = builtAtlas("item");
  EXPECT_TRUE(pictures->find("10011")) << "it stands for what a newer server names";
  std::string fault;
  const auto table =
      platform::XmlDocument::parse(core::builtInDocument("Game_itemdataxml").value(), fault);
  ASSERT_TRUE(table) << fault;
  const auto items = table->root().all("items/item");
  // Without this check, a table with no items would pass, as the loop would have nothing to test.
  ASSERT_FALSE(items.empty());
  for (const platform::XmlElement item : items) {
    const std::string_view name = item.attribute("resname").value_or("");
    EXPECT_TRUE(pictures->find(name))
        << "the atlas item lacks " << name << " for " << item.attribute("title").value_or("");
  }
}

// What a shape draws beyond its picture is lost. Only the shadow, which fades, may reach the edge.
TEST(Art, NoItemIsCutOffAtTheEdge) {
  // About half of the full opacity, 255.
  constexpr int SHADOW = 128;
  const auto items = builtAtlas("item");
  for (const auto& [name, item] : items->all()) {
    const platform::Bitmap pixels = item.sheet->pixels();
    const auto opacity = [&](double x, double y) {
      // Four bytes a pixel, the last of them opacity. In a sheet 10 wide, the pixel (2, 1) has it
      // at 4 * (1 * 10 + 2) + 3 = 51.
      return pixels.rgba[4 * (int(y) * pixels.width + int(x)) + 3];
    };
    const display::Rect &area = item.area, &content = item.content;
    // The last column and row inside the area: one that starts at 10 and is 4 wide ends at 13.
    const double right = area.x + area.width - 1, bottom = area.y + area.height - 1;
    int strongest = 0;
    for (double x = area.x; x <= right; ++x) {
      // An edge counts only where the content reaches the border of the whole item. Where there is
      // a margin, a strong pixel at the edge of the area is just where the shape ends.
      if (content.y <= 0) strongest = std::max<int>(strongest, opacity(x, area.y));
      if (content.y + content.height >= item.height)
        strongest = std::max<int>(strongest, opacity(x, bottom));
    }
    for (double y = area.y; y <= bottom; ++y) {
      // The same for the left and right sides, so a corner may be looked at twice, which does no
      // harm to a maximum.
      if (content.x <= 0) strongest = std::max<int>(strongest, opacity(area.x, y));
      if (content.x + content.width >= item.width)
        strongest = std::max<int>(strongest, opacity(right, y));
    }
    EXPECT_LE(strongest, SHADOW) << name;
  }
}

TEST(Art, EveryHeadThatATableNamesHasItsPicture) {
  const auto generals = builtAtlas("char_head"), enemies = builtAtlas("char_head2");
  EXPECT_TRUE(enemies->find("charhead_10000")) << "it stands for what a newer server names";
  constexpr std::string_view PREFIX = "charhead_";
  for (const char* table :
       {"Game_stagesxml", "Game_monstersxml", "Game_qvwarrizhi", "Game_wj_personxml"}) {
    const std::string_view text = core::builtInDocument(table).value();
    auto at = text.find(PREFIX);
    // Guards against a table whose names have changed, in which the search would find nothing and
    // so pass.
    EXPECT_NE(at, text.npos) << table << " names no head";
    for (; at != text.npos; at = text.find(PREFIX, at + 1)) {
      // The name is the prefix with the digits after it, so charhead_601 ends before a quote or
      // comma. If the digits run to the end of the text, the length becomes huge and substr stops
      // at the end.
      const auto name =
          text.substr(at, text.find_first_not_of("0123456789", at + PREFIX.size()) - at);
      // A head may lie in either atlas, since the tables don't say which.
      EXPECT_TRUE(generals->find(name) || enemies->find(name)) << table << " names " << name;
    }
  }
}

// A movie of one frame shows nothing, and a stray picture with its prefix would flash in the loop.
TEST(Art, MoviesHaveSeveralFramesOfOneSize) {
  // The prefixes of the worn effects come from the game's own function, so the test follows it if
  // they change.
  const std::tuple<const char*, std::string, int> movies[] = {
      {"effect", "loading_net_", 150},          {"effect", "tip_0", 80},
      {"effect", core::getWearEffect(1), 170},  {"effect", core::getWearEffect(30), 170},
      {"effect", core::getWearEffect(45), 170}, {"cn_newui1", "zhiyin_jiantou", 120},
  };
  for (const auto& [atlas, prefix, width] : movies) {
    const auto frames = builtAtlas(atlas)->startingWith(prefix);
    EXPECT_GE(frames.size(), 2u) << prefix;
    for (const display::Texture& frame : frames) EXPECT_EQ(frame.width, width) << prefix;
  }
}

TEST(Art, TheFetchedAlertBackgroundIsPacked) {
  // Despite its ending, the built file has to be unpacked before it is a picture. The unpacked
  // size is limited to 1 << 20 bytes.
  const auto file = platform::unpack(builtFile("alert_bg.png"), 1 << 20);
  ASSERT_TRUE(file);
  EXPECT_TRUE(display::Sheet::fromPicture(std::make_shared<const std::string>(*file)));
}

}  // namespace
