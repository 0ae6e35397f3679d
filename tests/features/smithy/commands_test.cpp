/*
 * Checks what the smithy's commands do to the client, without opening a window. A command test
 * sets up the bag or purse it needs, sends a command, plays back a server reply and compares the
 * bag, the purse, the toasts or the events sent. The last two tests turn to the recipe list, first
 * against the item catalogue and then with a small document of their own.
 */
#include "fixture.h"
#include "model/lost_books.h"
#include "support/documents.h"

namespace {

using SmithyCommandsTest = SmithyFixture;

TEST_F(SmithyCommandsTest, ASmeltChangesTheBagAndListsItsYieldInOrder) {
  own(5, 10011);
  own(6, 10012);
  // This piece has the same id, 5, as the hero's sword but belongs to a general. It has to survive
  // the smelt of "5,6,", so an id alone does not tell which piece is meant.
  const Row generals = own(5, 90011);
  me.packlib_new.setBaoshiData("20016,2,7");
  std::string lines;
  const auto hearing = bus.addEventListener(smithy::UI_ZB_RL, [&](const smithy::Smelted& smelted) {
    for (const core::Toast& line : smelted.msgdata)
      lines += std::to_string(int(line.colortype)) + " " + line.info_msg + "|";
  });

  smithy::ui_zb_rl_net("5,6,");
  EXPECT_EQ(commands(), "s_zb_rl&ids=5,6, ");
  EXPECT_TRUE(busy());
  // The amounts under rlz are added up even when one comes as text: 10 + "20" gives 30. Stone
  // 20016 is already owned, so its count goes from 2 to 3 and its experience stays 7, whereas the
  // new 20017 takes the 9 from the reply.
  answer(R"({"ret":0,"ids":"5,6,","rlz":[10,"20"],"zb":[{"id":9,"itemid":10134}],"ys":[3],
             "bs":["20016,4","20017,9"]})");
  EXPECT_FALSE(busy());
  EXPECT_EQ(lines,
            "5 意外获得的新装备：Lv.5【初】龙雀刀|8 获得陨铁3块|8 获得1级赤玉|8 获得1块1级黄玉|");
  EXPECT_EQ(info.ronglian, 30);
  const model::PackItemLibQV& bag = me.packlib_new;
  EXPECT_FALSE(bag.getItem(10011) || bag.getItem(10012));
  EXPECT_EQ(bag.getwjzbItembyphpid(5), generals);
  EXPECT_EQ(bag.getCountByItemid(21107), 3);
  EXPECT_EQ(std::tie(bag.getItem(20016)->itemcount, bag.getItem(20016)->baoshiExp),
            std::tuple(3, 7));
  EXPECT_EQ(bag.getItem(20017)->baoshiExp, 9);

  lines.clear();
  smithy::ui_zb_rl_net("9,");
  answer(R"({"ret":0,"ids":"9,","rlz":[1],"zb":[],"ys":[1]})");
  EXPECT_EQ(lines, "8 获得陨铁1块|8 很可惜，没有熔炼出任何新装备|");
}

TEST_F(SmithyCommandsTest, EachRefusalHasItsToastOrNone) {
  const auto forge = [] { smithy::ui_dz_start_net(5, 60011); };
  const auto make = [] { smithy::ui_s_zb_makeok_net(5); };
  // The same code can mean different toasts for different commands: 3 is qv_ac_104 for the
  // exchange but qv_ac_106 for making. A null key stands for a refusal that says nothing.
  const std::tuple<std::function<void()>, int, const char*> REFUSALS[] = {
      {smithy::ui_s_dh_make_net, 2, "qv_ac_103"},
      {smithy::ui_s_dh_make_net, 3, "qv_ac_104"},
      {make, 2, "qv_ac_103"},
      {make, 3, "qv_ac_106"},
      {make, 1, nullptr},
      {forge, 6, "qv_ac_92"},
      {forge, 2, "qv_ac_93"},
      {forge, 9, "qv_ac_94"},
      {[] { smithy::s_zz_hecheng("20211"); }, 1, nullptr},
      {[] { smithy::ui_zb_rl_net("5,"); }, 1, nullptr}};
  for (const auto& [send, ret, key] : REFUSALS) {
    send();
    SCOPED_TRACE(commands());
    answer(R"({"ret":)" + std::to_string(ret) + "}");
    EXPECT_EQ(toasts(), key ? said(key) : "");
    EXPECT_FALSE(busy());
  }
}

TEST_F(SmithyCommandsTest, ForgingGivesTheSetToHeroGearOnly) {
  const Row generals = own(5, 90011), helmet = own(5, 10641);
  me.packlib_new.setOldPackData("60011,2|21107,130|20017,1");
  info.coin = 30001;
  smithy::ui_dz_start_net(5, 60011);
  EXPECT_EQ(commands(), "dz_start&id=5&itemid=60011 ");
  answer(R"({"ret":0,"zdl":0,"id":5,"effect":1001,"effect_num":4,"itemid":60011,"needcoin":30000,
             "needbs":20017,"needys":120})");
  // Both pieces have the id 5, and only the helmet may take the set.
  EXPECT_EQ(std::tie(generals->effect, helmet->effect, helmet->effect_num), std::tuple(0, 1001, 4));
  // One of two recipes is used up, 130 - 120 leaves 10 iron, the only stone goes, and 30001 -
  // 30000 leaves 1 silver.
  EXPECT_EQ(
      std::tuple(me.getPackCount(60011), me.getPackCount(21107), me.getPackCount(20017), info.coin),
      std::tuple(1, 10, 0, 1));
  EXPECT_EQ(sentOf({"onlyUpdateMeAttribute", "PackItemChange", "Taozhuang_shuxing_update",
                    "UI_dz_start"}),
            "PackItemChange Taozhuang_shuxing_update UI_dz_start ");
}

TEST_F(SmithyCommandsTest, AnExchangeWithAnOddListAddsNothingButStillTellsTheScreens) {
  info.ronglian = 600;
  smithy::ui_s_dh_make_net();
  // Three fields do not divide into pairs of item and count, so no item is added and no toast
  // appears. The price is still taken, 600 - 500 = 100.
  answer(R"({"ret":0,"needrongl":500,"items":"21107,5,21100"})");
  EXPECT_EQ(std::tuple(me.getPackCount(21107), info.ronglian, toasts()), std::tuple(0, 100, ""));
  EXPECT_EQ(sentOf({"UI_s_dh_info", "UpdateRonglianValue"}), "UI_s_dh_info UpdateRonglianValue ");
}

TEST_F(SmithyCommandsTest, EveryBookThatThePickerListsHasARecipeOfKnownItems) {
  const model::ItemLib& catalogue = model::ItemLib::getInstance();
  int books = 0;
  for (int id = 20000; id < 22000; ++id) {
    const auto item = catalogue.getItem(id);
    if (!item || (item->effect != 4 && item->effect != 29)) continue;
    ++books;
    const auto recipe = model::YjbsList::getInstance().getById(id);
    ASSERT_TRUE(recipe) << id;
    for (const std::string& field : {recipe->books, recipe->breach, recipe->pellet})
      EXPECT_TRUE(catalogue.getItem(model::YjbsData::itemOf(field))) << id << " " << field;
  }
  // The fixed count keeps the loop from passing when the filter finds no books at all.
  EXPECT_EQ(books, 32);
}

TEST_F(SmithyCommandsTest, ALaterRecipeReplacesAnEarlierOneAndMayBeShort) {
  model::YjbsList& recipes = model::YjbsList::getInstance();
  // Key 7 occurs twice and the second entry wins, so num is 3. That entry ends after its second
  // string, which leaves coin at 0 and pellet empty, and an empty field counts as 0.
  readDocument(R"(<plist><dict><key>7</key><key>7</key><dict><string>1</string></dict>
                  <dict><string>3</string><string>21130x12</string></dict></dict></plist>)",
               [&](auto root) { recipes.setData(root); });
  const auto recipe = recipes.getById(7);
  EXPECT_EQ(std::tie(recipe->num, recipe->coin, recipe->pellet), std::tuple(3, 0, ""));
  EXPECT_EQ(model::YjbsData::countOf(recipe->books), 12);
  EXPECT_EQ(model::YjbsData::countOf(recipe->pellet), 0);
}

}  // namespace
