/*
 * Checks what a tap on an item of the bag leads to, and how its cell looks. A cell is put on a
 * bare stage with a row made from the catalogue, then tapped, and the alerts that follow are
 * answered by their buttons. The fixture gathers the windows, pages and commands that result into
 * one string, which the tests compare with the expected one. Gathering empties these records and
 * closes the dialogs, so that many cases can run one after another in a test.
 */
#include "features/bag/commands.h"
#include "features/bag/shared/bag_cell.h"
#include "features/bag/shared/exchange_cell.h"
#include "features/cultivation/commands.h"
#include "features/equipment/commands.h"
#include "features/smithy/commands.h"
#include "support/dialog_fixture.h"

namespace {

using bag::CellStyle;
using Cell = bag::IconQVpackiitemList;

// Pages of the main window are announced on the bus, apart from the dialogs in opened, so the
// fixture notes the latest page and its data by itself.
struct BagCellTest : DialogFixture {
  BagCellTest() : DialogFixture({}) {}

  std::string page;
  std::any pageData;
  // Declared after the two fields it writes to, so it is destroyed before them and cannot write to
  // them when they are gone.
  const platform::Subscription notingPages =
      bus.addEventListener(core::OPEN_MAINWINDOW, [this](const core::WindowRequest& request) {
        page = request.windowName;
        pageData = request.data;
      });

  // Seven of an item. Where the catalogue has none of a kind, `kind` makes one.
  bag::Row rowOf(int item, int kind = 0) {
    const auto row = std::make_shared<model::PackItemDataQV>();
    row->setOldPackData(item, 7);
    if (kind != 0) {
      // The kind is changed on a copy, which leaves the original entry as it is for other rows of
      // the same item.
      auto changed = *row->spdata;
      changed.effect = kind;
      row->spdata = std::make_shared<model::ShopItemDataQV>(changed);
    }
    // The row joins the player's bag as well, because the commands and the counts are about what
    // he holds.
    me.packlib_new.addItem(row);
    return row;
  }
  Cell& cellOf(bag::Row row, CellStyle style = CellStyle::Item, bag::CellOptions options = {}) {
    Cell& cell = stage.add<Cell>(style, options);
    cell.setData(std::move(row));
    return cell;
  }
  // The cell is gone before any button of its alert is pressed, so the alerts must do their work
  // without the cell that opened them.
  void tapOnce(Cell& cell) {
    tap(cell.frame());
    cell.dispose();
  }

  // What the taps have led to: windows other than the alert, a page, commands.
  std::string outcome() {
    std::string all;
    // Taking the list out leaves it empty for the next case. Alerts are skipped, as the tests
    // answer those themselves.
    for (const auto& request : std::exchange(opened, {}))
      if (request.windowName != "alert") all += request.windowName + " ";
    all += std::exchange(page, "") + commands();
    while (!commands().empty()) answer(R"({"ret":1})");
    // Closes windows that the case has opened, which would otherwise lie over the next cell.
    dialogs().closeWhere([](const auto&) { return true; });
    return all;
  }
};

TEST_F(BagCellTest, EachKindOfItemLeadsWhereItIsNeeded) {
  constexpr int RECIPE = 10;
  // The buttons are pressed in the order written: LR is the left one of the first alert and then
  // the right one of the second. A row holds seven, so count=7 stands for the whole stack and
  // count=1 for a single piece. An empty outcome means that no window but alerts, no page and no
  // command may result.
  const struct {
    int item;
    std::string_view buttons;  // R and L: the right and the left one of the alerts that follow
    std::string_view outcome;
    int kind = 0;
  } CASES[] = {
      {10141, "", "qvzbinfowin "},
      {90011, "", "qvzbinfowin "},
      {20196, "", "qvbaoshileveupwin "},
      {20206, "", ""},
      {20001, "", "danyaoAlert "},
      {21122, "", "baoxiangAlert "},
      {21124, "", "", 16},
      {21103, "", "zhbeilonghun "},
      {21104, "", "canzhangAlert "},
      {20211, "", "qvbingfaleanwin "},
      {21100, "R", ""},
      {21102, "L", "qvdianhuahecheng "},
      {21108, "R", ""},
      {21120, "R", "wupinduihuanWin "},
      {21129, "R", ""},
      {21107, "R", "qvronglianwin", RECIPE},
      {21107, "LR", "", RECIPE},
      {21107, "LL", "s_item_sell&itemid=21107&count=1 ", RECIPE},
      {26015, "R", "qvkuangwin"},
      {26015, "LR", "s_item_sell&itemid=26015&count=7 "},
      {42002, "R", ""},
      {42002, "LR", "s_item_sell&itemid=42002&count=7 "},
      {51001, "R", "wujiangwupinduihuanWin "},
      {50003, "R", ""},
      {41001, "R", "getfeitem&itemid=41001&itemc=7 "},
      {41001, "L", "getfeitem&itemid=41001&itemc=1 "},
      {40001, "R", "use_item&itemid=40001&itemc=7 "},
      {40001, "L", "use_item&itemid=40001&itemc=1 "},
      {42003, "R", "wekt_item_exc&id=42003&count=7 "},
      {42003, "L", "wekt_item_exc&id=42003&count=1 "},
      {42001, "LL", ""},
      {42001, "LR", "s_item_sell&itemid=42001&count=7 "},
      {30101, "LR", "s_item_sell&itemid=30101&count=7 "},
      {30102, "LR", "s_fenjie&itemid=30102 "},
      {30103, "LL", ""},
      {405, "R", ""},
  };
  for (const auto& each : CASES) {
    SCOPED_TRACE(std::to_string(each.item) + " " + std::string(each.buttons));
    tapOnce(cellOf(rowOf(each.item, each.kind)));
    for (const char button : each.buttons) tapOn(button == 'R' ? "ok_btn" : "cancel_btn");
    // After the listed buttons no alert may be left, and the item tab must be free to refresh
    // again.
    EXPECT_FALSE(dialog("alert"));
    EXPECT_TRUE(info.pack2_is_update);
    EXPECT_EQ(outcome(), each.outcome);
  }
}

TEST_F(BagCellTest, ARecipeGoesToTheForgeAndABookBringsTheLevelThatHeHas) {
  const bag::Row recipe = rowOf(21107, 10), book = rowOf(20211);
  tapOnce(cellOf(recipe));
  tapOn("ok_btn");
  const auto request = std::any_cast<smithy::SmithyRequest>(pageData);
  EXPECT_EQ(request.sdata, recipe);
  EXPECT_EQ(request.index, 1);

  const auto& tactics = model::WarSkillLibQV::getInstance();
  // The base entry is told that he has reached an entry three further on. The window must then be
  // given that one, not the entry the book itself names.
  const double third = book->spdata->skillid + 3;
  tactics.getById(book->spdata->skillid)->curId = core::toInteger(third);
  tapOnce(cellOf(book));
  const auto given = std::any_cast<cultivation::TacticBook>(opened.back().data);
  EXPECT_EQ(given.data, tactics.getById(third));
  EXPECT_EQ(given.itemdata, book);
}

TEST_F(BagCellTest, SomeCellsAreOnlyLookedAt) {
  tapOnce(cellOf(rowOf(20001), CellStyle::Plain));
  tapOnce(cellOf(rowOf(20001), CellStyle::Described));
  // The same item in the usual style opens a window, so here it is the option alone that prevents
  // it.
  tapOnce(cellOf(rowOf(20001), CellStyle::Item, {.canTouch = false}));
  EXPECT_TRUE(opened.empty());
}

TEST_F(BagCellTest, TheSmithysTilesArePickedAlsoByTheirNameAndOpenNothing) {
  auto& tile = stage.add<bag::SmithyTile>();
  std::string picks;
  tile.picked.listen([&](const bag::Row& row) { picks += std::to_string(row->itemid) + " "; });
  // Each row is tapped twice, once on its name and once on the tile, hence each number appears
  // twice in the picks.
  for (const bag::Row& row : {rowOf(21107, 10), rowOf(20211)}) {
    tile.setData(row);
    tapOn("text_info");
    tap(tile);
  }
  EXPECT_EQ(picks, "21107 21107 20211 20211 ");
  EXPECT_TRUE(opened.empty());
}

TEST_F(BagCellTest, AFingerThatIsLiftedElsewhereOpensNothing) {
  cellOf(rowOf(20001));
  // The press begins on the cell and ends 520 to the right of where it began, so it does not count
  // as a tap.
  press(80, 80);
  moveTo(600, 80);
  release();
  EXPECT_TRUE(opened.empty());
}

TEST_F(BagCellTest, TheItemTabIsStillWhileAnOfferIsOpenHoweverThatEnds) {
  tapOnce(cellOf(rowOf(42001)));
  EXPECT_FALSE(info.pack2_is_update);
  // The left button leads from the first alert to the offer to sell, and the tab must stay still
  // across that change.
  tapOn("cancel_btn");
  EXPECT_FALSE(info.pack2_is_update);
  EXPECT_EQ(texts({"text"}), "卖出可得35000银币，\n主公可要卖出？ ");
  // Another alert takes the offer's place, so neither of its buttons is ever pressed. The tab must
  // be released all the same.
  core::alertWindowTitle("guide", "takes its place");
  EXPECT_TRUE(info.pack2_is_update);
}

// The stack of seven changes while the question is open. With 30 more, still 7 are used, as he was
// asked about; with 5 fewer, the 2 that are left; with all 7 gone, nothing is sent.
TEST_F(BagCellTest, AnOfferIsAboutWhatHeSawOfAStack) {
  const struct {
    int item;
    std::string_view buttons, command;
  } CASES[] = {{42001, "LR", "s_item_sell&itemid=42001&count="},
               {40001, "R", "use_item&itemid=40001&itemc="}};
  for (const auto& [item, buttons, command] : CASES) {
    const auto answerAfter = [&, item = item, buttons = buttons](int change) {
      const bag::Row row = rowOf(item);
      tapOnce(cellOf(row));
      if (buttons.size() > 1) tapOn("cancel_btn");
      if (change > 0) me.buySetPack(item, change);
      if (change < 0) me.sellSetPack(item, -change);
      session.replied();
      pass(std::chrono::milliseconds{500});
      // With nothing left of the stack there may be no question to answer any more.
      if (dialog("alert")) tapOn("ok_btn");
      // Each call makes a row of its own, so the old one has to leave the bag or the next count
      // would include it.
      std::erase(me.packlib_new.list, row);
      return outcome();
    };
    EXPECT_EQ(answerAfter(+30), std::string(command) + "7 ");
    EXPECT_EQ(answerAfter(-5), std::string(command) + "2 ");
    EXPECT_EQ(answerAfter(-7), "");
  }
}

TEST_F(BagCellTest, EachStyleHasItsFrameAndCaptions) {
  const struct {
    int item;
    CellStyle style;
    std::string_view look;
  } CASES[] = {{10151, CellStyle::Gear, "AframeBox07 Lv.5  "},
               {21107, CellStyle::Item, "AframeBoxItem 陨铁 7 "},
               {90021, CellStyle::Item, "AframeBox04 熟铜盔  "},
               {20016, CellStyle::Described, "AframeBox06 1级赤玉 7 统帅+4"},
               {10131, CellStyle::Plain, "AframeBox05   "}};
  for (const auto& each : CASES) {
    Cell& cell = cellOf(rowOf(each.item), each.style);
    // Joins frame, name, count and description by spaces. An empty part leaves its space behind,
    // which is why some expected strings end in several.
    const auto look = [&] {
      return cell.frame().frame() + " " + cell.text_info.text() + " " +
             named<display::Text>(cell, "count").text() + " " + cell.Info_text.text();
    };
    EXPECT_EQ(look(), each.look);
    // Whatever the style and the item were, a cell without data must return to the same empty
    // frame with no captions.
    cell.setNullData();
    EXPECT_EQ(look(), "AframeBox03   ");
  }
}

TEST_F(BagCellTest, TheGlowFollowsTheSwitchAndTheEnhancement) {
  const bag::Row sword = rowOf(10154);
  sword->sxv = 30;
  // A reference to the cell's own glow, so the later checks see it change without asking for it
  // again.
  const ui::WearGlow& glow = cellOf(sword, CellStyle::Gear).glow();
  EXPECT_EQ(glow.effect(), "zb01");
  EXPECT_FALSE(glow.visible());
  core::send(bag::PACK_ITEM_EFFECT_SHOW);
  EXPECT_TRUE(glow.visible());
  // The changed value shows after the message that announces it: 30 gives zb01, 45 gives zb02.
  sword->sxv = 45;
  core::send(equipment::UPDATE_DIANHUA_BAOSHI);
  EXPECT_EQ(glow.effect(), "zb02");
}

TEST_F(BagCellTest, AGeneralCostsWhatHisOwnTableSaysAndIsCountedAtTheTap) {
  const auto cost =
      core::splitToKeep(model::QVWjpersonLib::getInstance().getData(11011)->needitems, ',');
  auto& cell = stage.add<bag::Qvwupinduihuanitem>();
  // The 999 is a price that must not be used: the caption and the refusal go by the general's own
  // table, whose second and third parts are the item and the number needed.
  cell.setdate(bag::Qvwupinduihuanitem::GENERAL, 11011, 999, 1);
  EXPECT_EQ(texts({"count"}), "(0/" + cost[2] + ") ");
  tapOn("btn_duihuan");
  EXPECT_EQ(toasts(), "8 将魂不足|");

  // The cell is not set again after this, so the second tap succeeds only if it counts what he
  // holds at that moment.
  me.buySetPack(core::toInteger(cost[1]), core::toInteger(cost[2]));
  tapOn("btn_duihuan");
  cell.dispose();  // as a reply does that comes while the question is open
  tapOn("ok_btn");
  EXPECT_EQ(commands(), "get_wj&itemid=11011 ");
}

}  // namespace
