/*
 * Drives the bag page and its alert, chest and exchange windows by taps, and reads the results off
 * the stage. Tests change the client's own bag through `me` and `info`, then either open the page
 * or send a bag message, because an open page learns of a change from the message. Server replies
 * are fed in by hand with `answer`, and toasts, commands and events are collected between steps.
 * The last test leaves the windows aside and checks the exchange table itself.
 */
#include "features/bag/commands.h"
#include "features/bag/pack_window.h"
#include "features/equipment/commands.h"
#include "model/exchanges.h"
#include "support/block_fixture.h"
#include "support/dialog_fixture.h"

namespace {

struct BagWindowsTest : DialogFixture {
  BagWindowsTest()
      : DialogFixture({"pack", "qvpackalertwin", "baoxiangAlert", "wupinduihuanWin"}) {}

  // Puts a piece straight into the client's list, with no command or reply. The id is the list's
  // size plus one, so it stays unique only while nothing has been removed: after three entries the
  // next gets 4.
  void addGear(int item, int status = 0) {
    const int id = static_cast<int>(me.packlib_new.list.size()) + 1;
    me.packlib_new.setData({core::Fields(platform::Json{
        {"id", id}, {"itemkey", std::to_string(id)}, {"itemid", item}, {"status", status}})});
  }
  // The grid has no id of its own, so it is found as the first direct child of the named container
  // that is a cell list. A missing one throws, which fails the test instead of handing back a bad
  // reference.
  display::CellList& grid(std::string_view id) {
    for (auto* child : named<display::Container>(stage, id).children())
      if (auto* list = dynamic_cast<display::CellList*>(child)) return *list;
    throw std::logic_error("no grid");
  }
};

TEST_F(BagWindowsTest, UnwornHeroGearLiesByQualityAndAllElseOnTheItemTab) {
  for (const int item : {10111, 10141, 10121, 90011}) addGear(item);
  addGear(10151, 1);
  me.buySetPack(21107, 5);
  core::openPage("pack");
  // Five pieces are in the list, but the counter shows 3: neither 90011 nor the piece with status
  // 1 takes a place among the hero gear. The grid still makes a cell for each of the 50 places.
  EXPECT_EQ(texts({"item_num_text"}), "3/50 ");
  EXPECT_EQ(grid("containerlist").count(), 50u);
  const auto x = [&](const char* cell) { return placeOf(named(stage, cell)).x; };
  EXPECT_LT(x("item_10141"), x("item_10121"));
  EXPECT_LT(x("item_10121"), x("item_10111"));

  tapOn("tab1");
  EXPECT_EQ(grid("container_itemlist").count(), 2u);
  tapOn("tab0");

  // A capacity below the number of pieces must not hide the count: it reads 3/2, while the grid
  // shrinks to two cells. The message is what makes the open page read the new capacity.
  info.pack_max = 2;
  core::send(actions::PACK_ITEM_CHANGE, {});
  EXPECT_EQ(texts({"item_num_text"}), "3/2 ");
  EXPECT_EQ(grid("containerlist").count(), 2u);
  EXPECT_EQ(sentOf({"PackItemnumMax"}), "PackItemnumMax ");
}

TEST_F(BagWindowsTest, TheItemTabKeepsItsRowsUnderAnOfferAndCatchesUpAfterIt) {
  me.buySetPack(42001, 1);
  core::openPage("pack", 0);
  EXPECT_FALSE(shownAs(stage, "panel_50"));
  tapOn("item_42001");
  // This stack arrives while the offer for 42001 is open. The grid keeps its one row until the
  // offer closes, then shows both, so the refresh is put off and not lost.
  me.buySetPack(21107, 5);
  core::send(actions::PACK_ITEM_CHANGE, {.type = "pack2"});
  EXPECT_EQ(grid("container_itemlist").count(), 1u);
  tapOn("close_btn");
  EXPECT_EQ(grid("container_itemlist").count(), 2u);

  me.buySetPack(21104, 1);
  // The bag now holds a third stack, yet the grid stays at two: a message that carries an id and a
  // count updates that count and does not rebuild the rows.
  core::send(actions::PACK_ITEM_CHANGE, {.id = 21107, .count = 5});  // a count: no new rows
  EXPECT_EQ(grid("container_itemlist").count(), 2u);
}

TEST_F(BagWindowsTest, ALockShowsAtOnceOnWhicheverTabThePieceLies) {
  for (const auto& [item, tab] : {std::pair{10141, "tab0"}, {90011, "tab1"}}) {
    addGear(item);
    core::openPage("pack");
    tapOn(tab);
    // Counts the lock pictures actually drawn inside the piece's cell. With one lock or none, the
    // count equals the status and can be compared with it directly.
    const auto locks = [this, cell = "item_" + std::to_string(item)] {
      return BlockFixture::drawn(named(stage, cell), {"AframeZhenSuo"}).size();
    };
    for (const int status : {1, 0}) {
      // The request goes out first and the reply is given after it. The check follows without
      // reopening the page, so the cell itself has to be redrawn, once for locking and once for
      // unlocking.
      equipment::ui_zb_lock(me.packlib_new.list.back(), status);
      answer(R"({"ret":0,"status":)" + std::to_string(status) + "}");
      EXPECT_EQ(locks(), status) << tab;
    }
    core::openPage("mainwin");
  }
}

TEST_F(BagWindowsTest, AFullBagMakesOnlyTheCellsInViewAndStaysWhereItWasScrolled) {
  info.pack_max = 200;
  for (int piece = 0; piece < 200; ++piece) addGear(10111 + piece % 5 * 10);
  core::openPage("pack");
  display::CellList& gear = grid("containerlist");
  // Scrolls in steps, as a finger would, so that cells are made and dropped on the way. At the end
  // no more than 30 may exist for 200 pieces, and a refresh has to keep the position reached.
  for (double y = 0; y < gear.limit().y; y += 100) gear.setPosition({0, y});
  EXPECT_LE(gear.content().children().size(), 30u);
  const double y = gear.position().y;
  core::send(actions::PACK_ITEM_CHANGE, {.type = "pack1"});
  EXPECT_EQ(gear.position().y, y);
}

TEST_F(BagWindowsTest, ItemsScrollClearOfTheirHeadingOnAnyScreen) {
  for (const int height : {1920, 1482}) {
    setScreen(1080, height);
    core::openPage("pack", 1);
    const auto& heading = named<display::Text>(stage, "title_static_text");
    // Measures the letters and not the box of the heading, since the box may be larger than what
    // is seen. Both sides are compared in stage coordinates.
    const display::Rect letters = heading.textBounds();
    EXPECT_LT(heading.toStage({0, letters.bottom()}).y, placeOf(grid("container_itemlist")).y)
        << height;
    core::openPage("mainwin");
  }
}

TEST_F(BagWindowsTest, WithTheGlowOffNoCellCausesAFrame) {
  table.toolBar = nullptr;  // its badges never rest
  enter();
  addGear(10154);
  me.packlib_new.list[0]->sxv = 45;
  core::openPage("pack");
  // Draws one frame and discards the changes pending so far, then lets two seconds pass. The
  // result tells whether anything marked the stage as changed in that time, which is what an
  // animated glow does.
  const auto changesAfterAFrame = [&] {
    RecordingPainter().record(stage);
    stage.takeChange();
    pass(std::chrono::seconds{2});
    return stage.takeChange();
  };
  EXPECT_FALSE(changesAfterAFrame());
  tapOn("texiao_btn");
  EXPECT_TRUE(changesAfterAFrame());
}

TEST_F(BagWindowsTest, TheGlowSwitchOutlastsThePageAndOneSalePanelReplacesAnother) {
  core::openPage("pack");
  // Discards the events of opening the page, so that the next check sees only those of the switch.
  sent();
  tapOn("texiao_btn");
  EXPECT_EQ(sentOf({"pack_item_effect_show", "pack_item_effect_hide"}), "pack_item_effect_show ");
  core::openPage("mainwin");
  core::openPage("pack");
  // The page was left and opened again, so the position of the two buttons has to come from a
  // state kept outside the page.
  EXPECT_GT(named(stage, "texiao_btn").x(), named(stage, "texiao_btn1").x());

  auto& page = dynamic_cast<bag::QVPackWindowEx&>(*pages().page("pack"));
  // If the second panel were laid over the first, one tap on the close button would leave another
  // close button showing.
  page.showSalePanel();
  page.showSalePanel();
  pass(std::chrono::seconds{1});
  tapOn("close_btn");
  EXPECT_FALSE(shownAs(stage, "close_btn"));
  EXPECT_TRUE(page.visible());
}

TEST_F(BagWindowsTest, TheExpansionCountsWhatIsLeftAndStaysOpenWithoutGold) {
  info.money = 99;
  // The pairs fit (200 - places) / 10 with the fraction dropped: 55 places leave 145, thus 14
  // times, and 210 give -1. With 99 gold each attempt ends in a toast alone; a command sent would
  // show in the joined text.
  for (const auto& [places, left] : {std::pair{50, 15}, {55, 14}, {200, 0}, {210, -1}}) {
    info.pack_max = places;
    core::openWindow("qvpackalertwin");
    EXPECT_TRUE(texts({"info_text"}).ends_with("扩充" + std::to_string(left) + "次 ")) << places;
    tapOn("queding_btn");
    EXPECT_EQ(toasts() + commands(), "8 金币不足|");
    tapOn("quxiao_btn");
  }
}

TEST_F(BagWindowsTest, AChestAsksForItsKeyFirstAndCountsAgainWhenTold) {
  me.buySetPack(21123, 1);
  core::openWindow("baoxiangAlert", me.packlib_new.getItem(21123));
  // The chest is gone while its window stays open, so key and chest are both at zero. The first
  // tap speaks only of the key; once ten keys are there and the window is told, the second speaks
  // of the chest. Both toasts are read together further down.
  me.sellSetPack(21123, 1);
  tapOn("btn_dakai");
  me.buySetPack(21125, 10);
  core::send(bag::UPDATE_BAOXIANG_INFO);
  EXPECT_EQ(texts({"yaoshinum", "baoxiangnum"}), "现有：10 现有：0 ");
  tapOn("btn_dakai");
  EXPECT_EQ(toasts() + commands(), "8 没有银钥匙了|8 没有银宝箱了|");
  tapOn("btn_buy");
  EXPECT_EQ(opened.back().windowName, "qvtyzhangongwin");
}

TEST_F(BagWindowsTest, TheExchangeOpensOnTheFragmentsPageAndTurnsInACircle) {
  const auto openWith = [&](int item) {
    core::openWindow("wupinduihuanWin",
                     bag::ExchangeRequest{model::ItemLib::getInstance().getItem(item)});
    return texts({"text"});
  };
  EXPECT_EQ(openWith(21119), "龙魂石 ");
  EXPECT_EQ(openWith(21120), "丹药 ");
  EXPECT_EQ(openWith(405), "阵法与天书 ");
  // One step left of the page for 405 is the page for 21119, so the first of the two steps right
  // returns to where this began and the second goes one further.
  tapOn("btn_lift");
  EXPECT_EQ(texts({"text"}), "龙魂石 ");
  tapOn("btn_right");
  tapOn("btn_right");
  // The offers share the inner id "count", so it is looked up within the container of one offer.
  const auto price = [&](const char* offer) {
    return named<display::Text>(named<display::Container>(stage, offer), "count").text();
  };
  EXPECT_EQ(price("offer_20011") + price("offer_20002") + price("offer_20004"),
            "(0/20)(0/35)(0/50)");
}

TEST_F(BagWindowsTest, TheExchangeTableOffersOnlyWhatTheGameHas) {
  const auto& table = model::DuihuanQVLib::getInstance();
  EXPECT_FALSE(table.getTypeInfo(6));
  EXPECT_FALSE(table.getTypeInfo(1)->items[2]);
  EXPECT_EQ(table.getTypeInfo(5)->items[0], "");
  for (const model::DuihuanData& row : table.list) {
    // `itemsOf` counts its lists from 1. The row with id 2 is asked for its first list only, the
    // others for five.
    for (std::size_t list = 1; list <= (row.id == 2 ? 1 : 5); ++list) {
      // What an offer's number refers to depends on the row: up to id 3 it is looked up among the
      // items, above that among the persons.
      for (const std::int32_t offer : row.itemsOf(list))
        EXPECT_TRUE(row.id <= 3 ? bool(model::ItemLib::getInstance().getItem(offer))
                                : bool(model::QVWjpersonLib::getInstance().getData(offer)))
            << offer;
    }
  }
}

}  // namespace
