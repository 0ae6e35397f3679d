/*
 * Exercises the small blocks that show items: the framed picture, the shop icon, the reward list,
 * the item cell and the wear glow, and then the choice of card for an item. Item data comes from
 * the shared ItemLib, to which define adds made-up items for qualities and pictures that the tests
 * need. Most checks compare the frame, the words and the pictures drawn; the last one listens for
 * the window or toast that openItemCard asks for.
 */
#include "support/block_fixture.h"
#include "ui/blocks/item_cell.h"
#include "ui/blocks/item_icons.h"
#include "ui/blocks/reward_list.h"
#include "ui/blocks/wear_glow.h"

namespace ui {
namespace {

using display::Rect;
constexpr std::int32_t SWORD = 10854, SPEAR = 90012, CHARM = 21108, UNKNOWN = 7;

struct ItemBlocksTest : BlockFixture {
  // Enters the item under its number written as text, and returns the number so that a table can
  // define an item in place.
  static std::int32_t define(std::int32_t id, double quality, const char* picture = "10011") {
    auto item = std::make_shared<model::ShopItemDataQV>();
    item->id = id;
    item->type = quality;
    item->resname = picture;
    model::ItemLib::getInstance().setItem(std::to_string(id), item);
    return id;
  }
};

TEST_F(ItemBlocksTest, APictureFitsByItsLongerSideAndASquareOneByItsHeight) {
  const auto placed = [](display::Point cell, display::Point size) {
    display::Texture texture = display::placeholder();
    texture.width = size.x;
    texture.height = size.y;
    FramedPicture icon(cell.x, cell.y);
    icon.show("AframeBox05", texture);
    return icon.picture()->bounds();
  };
  // A margin of 10 is kept on each side, so the cell offers 150. The wide picture is scaled to 150
  // by 50 and centred at y = (170 - 50) / 2 = 60. The small one is enlarged in the same way. A
  // square takes its size from the height, 120 - 20 = 100, whatever the width.
  EXPECT_TRUE(near(placed({170, 170}, {300, 100}), {10, 60, 150, 50}));
  EXPECT_TRUE(near(placed({170, 170}, {20, 50}), {55, 10, 60, 150}));
  EXPECT_TRUE(near(placed({200, 120}, {50, 50}), {50, 10, 100, 100}));
}

TEST_F(ItemBlocksTest, AnIconHasTheFrameAndTheWordsOfItsStyle) {
  // Style 3 shows how many the player holds, so the number has to be in his pack before the icons
  // are built; 21100 is not, and reads 0.
  me.buySetPack(CHARM, 12);
  const std::string told = model::ItemLib::getInstance().id2fulltext(CHARM);
  // Styles 2 and 3 use a frame of their own regardless of quality. Qualities 0 and 6 fall back to
  // AframeBox06, and so does an unknown item, which also loses its words.
  const struct {
    std::int32_t item;
    int style;
    const char* frame;
    Words words;
  } cases[] = {
      {CHARM, 0, "AframeBox07", {}},
      {CHARM, 1, "AframeBox07", {"神品点化符", told}},
      {CHARM, 2, "AframeBox06", {}},
      {CHARM, 3, "AframeBoxItem", {"神品点化符", "12"}},
      {21100, 3, "AframeBoxItem", {"初阶点化符", "0"}},
      {21100, 4, "AframeBox04", {}},
      {define(1, 0), 0, "AframeBox06", {}},
      {define(2, 6), 0, "AframeBox06", {}},
      {UNKNOWN, 1, "AframeBox06", {}},
      {UNKNOWN, 3, "AframeBox06", {}},
  };
  for (const auto& [item, style, frame, words] : cases) {
    const IconQVShopItem icon(item, 156, 156, style);
    EXPECT_EQ(icon.bg.frame(), frame) << item << " in style " << style;
    EXPECT_EQ(wordsOf(icon), words) << item << " in style " << style;
  }
  // An unknown item and one whose picture doesn't exist must both draw the picture 10011 and not
  // stay blank.
  for (const std::int32_t item : {UNKNOWN, define(3, 1, "none")})
    EXPECT_EQ(drawn(IconQVShopItem(item), {"10011"}, "item"), Words{"10011"});

  const IconQVShopItem large(CHARM, 200, 180, IconQVShopItem::HELD);
  EXPECT_EQ(large.text_info->bounds(), (Rect{-10, 166, 176, 40}));
  EXPECT_EQ(large.Info_text->bounds(), (Rect{-2, 140, 200, 40}));
}

TEST_F(ItemBlocksTest, ARewardOfAnUnknownKindLeavesItsPlaceEmpty) {
  auto& list = stage.add<RewardList>(180);
  // Shown first so that the second call has something to replace; no "money" may be left.
  list.show(model::readRewards("money,0,1"));
  list.show(model::readRewards("coin,0,25|luck,0,9|pack,21108,2|gem,7,1"));
  EXPECT_EQ(wordsOf(list), (Words{"x25", "银币", "x2", "神品点化符", "x1", "7"}));
  // The unknown "luck" makes no child, but its place is kept: the second child stands at 2 * 180 =
  // 360.
  EXPECT_EQ(list.children()[1]->x(), 360);
  EXPECT_EQ(drawn(list, {"21108", "10011"}, "item"), (Words{"21108", "10011"}));
}

TEST_F(ItemBlocksTest, ACellThatIsFilledAnewKeepsNothingOfItsLastItem) {
  auto& cell = stage.add<ItemCell>(170);
  cell.show(21100, 5);
  EXPECT_EQ(wordsOf(cell), Words{"5"});
  EXPECT_EQ(cell.frame(), "AframeBox04");
  // No count is given, so the 5 of the item before would show here if the cell kept it.
  cell.show(UNKNOWN);
  EXPECT_EQ(wordsOf(cell), Words{});
  EXPECT_EQ(drawn(cell, {"10011"}, "item"), Words{"10011"});
}

TEST_F(ItemBlocksTest, AGlowRestsWhileNobodySeesIt) {
  auto& page = stage.add<display::Container>();
  auto& glow = page.add<WearGlow>(158, 158);
  glow.show(1);
  watch(100ms);
  // Three ways to be out of sight: the parent is hidden, the parent is moved off the screen, or
  // the glow itself is hidden. Each must stop the animation, and undoing it must start it again.
  const std::function<void(bool)> ways[] = {
      [&](bool seen) { page.setVisible(seen); },
      [&](bool seen) { page.setY(seen ? 0 : 5000); },
      [&](bool seen) { glow.setVisible(seen); },
  };
  for (const auto& see : ways) {
    see(false);
    watch(150ms);
    EXPECT_TRUE(atRest());
    see(true);
    watch(150ms);
    EXPECT_FALSE(atRest());
  }
}

TEST_F(ItemBlocksTest, EachKindOfItemHasItsCard) {
  std::string opened;
  std::any given;
  // Declared after opened and given, so it is destroyed before the variables its handlers write
  // to.
  const platform::Subscription hearing[] = {
      bus.addEventListener(core::OPEN_WINDOW,
                           [&](const core::WindowRequest& request) {
                             opened = request.windowName;
                             given = request.data;
                           }),
      bus.addEventListener(core::TOP_TIP_ALERT, [&](const core::Toast&) { opened = "toast"; })};
  // Set and dark gold each choose their own window, and a piece with both gets a third one,
  // qvzbinfowinex. A gem of the highest level ends in a toast. Unknown items and null rows open
  // nothing.
  const std::pair<model::PackItemLibQV::Row, std::string> cases[] = {
      {rowOf(SWORD), "qvzbinfowin"},
      {rowOf(SPEAR, R"({"effect": 1})"), "qvzbinfotaozhuangwin"},
      {rowOf(SWORD, R"({"anjin": "9,1,0,1"})"), "qvzbinfoanjinwin"},
      {rowOf(SWORD, R"({"anjin": "9,1,0,1", "effect": 1})"), "qvzbinfowinex"},
      {rowOf(20196), "qvbaoshileveupwin"},
      {rowOf(20206), "toast"},
      {rowOf(CHARM), "alert"},
      {rowOf(UNKNOWN), ""},
      {nullptr, ""},
  };
  for (const auto& [row, window] : cases) {
    openItemCard(row);
    // Taking the value also clears it, so a row that opens nothing can't pass on the window of the
    // row before.
    EXPECT_EQ(std::exchange(opened, ""), window);
    if (window.starts_with("qv")) {
      // The window must receive the very same row object: the pointers are compared, not the
      // contents.
      EXPECT_EQ(std::any_cast<model::PackItemLibQV::Row>(given), row);
    }
  }
}

}  // namespace
}  // namespace ui
