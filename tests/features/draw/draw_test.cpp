/*
 * Sends the draw commands directly, hands each one a canned JSON reply and compares the player's
 * record, the toasts and the prize tiles with what that reply grants. Ten-draws of the battle
 * wheel, the lucky wheel and the manuals share one result window, so the helpers read tiles and
 * captions from the stage whichever command ran. Reading toasts() or commands() also empties them,
 * which is why a bare toasts() stands before some later checks.
 */
#include "features/draw/commands.h"
#include "features/draw/prize_tile.h"
#include "support/command_fixture.h"

namespace {

using namespace std::chrono_literals;

struct DrawTest : CommandFixture {
  const std::string stone = model::ItemLib::getInstance().id2name(21104);
  const std::string gem = model::ItemLib::getInstance().id2name(20056);

  DrawTest() { enter(); }

  void spinTenTimes(std::string_view reply) {
    battle::ui_zp_cj_ten_net();
    answer(reply);
  }
  std::vector<draw::QVNanhuaGetItem*> tiles() {
    std::vector<draw::QVNanhuaGetItem*> all;
    for (auto* child : named<display::Container>(stage, "item_list_bg").children())
      if (auto* tile = dynamic_cast<draw::QVNanhuaGetItem*>(child)) all.push_back(tile);
    return all;
  }
  std::string captions() {
    std::string all;
    for (auto* tile : tiles()) all += named<display::Text>(*tile, "caption").text() + " ";
    return all;
  }
  std::string label() { return named<display::Text>(stage, "lianchou_static_text").text(); }
};

TEST_F(DrawTest, TheBattleWheelsPrizesAreCreditedAtOnceAndWhatIsUnknownIsSkipped) {
  me.buySetPack(20056, 1);
  // The gem goes from 1 to 3, while id 999999 and the entry without commas are passed over. items2
  // is a flat list of id and count pairs, so the stone ends at 1 + 3 = 4, and just those 3 are
  // toasted.
  spinTenTimes(R"({"ret":0,"items":["money,0,80","pack,999999,1","gem,20056,2","broken",
      "coin,0,5000","pack1,21104,1"],"items2":"999999,1,21104,3"})");
  EXPECT_EQ(captions(), "80金币 " + gem + "x2 5000银币 " + stone + "x1 ");
  EXPECT_EQ(toasts(), "2 金币\t+80|2 银币\t+5000|8 恭喜获得" + stone + "x3|");
  EXPECT_EQ(label(), "确定");
  EXPECT_FALSE(shownAs(stage, "chou_btn1") || shownAs(stage, "money_image2") ||
               shownAs(stage, "bide_static_text"));

  tap(named(stage, "chou_btn2"));  // before the first has landed
  pass(3s);
  EXPECT_FALSE(dialog("qvnanhuagetwin"));
  EXPECT_EQ(std::tuple(me.info.money, me.info.coin, me.getPackCount(20056), me.getPackCount(21104)),
            std::tuple(80, 5000, 3, 4));
  EXPECT_EQ(me.packlib_new.list.size(), 2u);
}

TEST_F(DrawTest, TenStandInThreeRowsAndComeToRestAndNoneIsLostForLackOfRoom) {
  const auto coins = [](std::size_t count) {
    return platform::writeJson(
        {{"ret", 0}, {"items", std::vector<std::string>(count, "coin,0,1")}});
  };
  spinTenTimes(coins(13));
  EXPECT_EQ(me.info.coin, 13);
  EXPECT_EQ(tiles().size(), 11u);

  // The first tiles are still flying here. The second reply has to replace them, so 10 remain and
  // not 21.
  pass(300ms);
  spinTenTimes(coins(10));
  ASSERT_EQ(tiles().size(), 10u);
  // Tiles stand four to a row, 220 apart across and 320 down. Index 7 is the fourth of its row at
  // 15 + 3 * 220 = 675; the last two start one column in, at 235, which centres them.
  for (const auto& [index, x, y] :
       {std::tuple(0, 15, 0), {7, 675, 320}, {8, 235, 640}, {9, 455, 640}})
    EXPECT_EQ(std::pair(tiles()[index]->x(), tiles()[index]->y()),
              (std::pair<double, double>(x, y)));
  pass(5s);
  for (auto* tile : tiles()) EXPECT_EQ(named(*tile, "caption").alpha(), 1);
  EXPECT_FALSE(toolkit.motion.moving());
}

TEST_F(DrawTest, ManualsAreCreditedByTheirReplyAndDrawnAgainInTheSameWindow) {
  me.info.hd_info_zhekou = {"0.8"};
  // Enough for exactly two draws at 4700 * 0.8 = 3760, so the third press of the ten button finds
  // 0 gold.
  me.info.money = 2 * 3760;
  me.info.isslc = 1;
  draw::setSlc(10);
  answer(R"({"ret":0,"t":10,"needmoney":3760,"items":"20056,1,21104,2"})");
  const ui::Window* const window = dialog("qvnanhuagetwin");
  EXPECT_EQ(captions() + label(), gem + "x1 " + stone + "x2 抽十次 3760");
  EXPECT_EQ(toasts(), "1 金币\t-3760|8 获得" + gem + "1|8 获得" + stone + "2|");
  EXPECT_EQ(std::pair(me.getPackCount(21104), me.info.isslc), std::pair(2, 0));

  tap(named(stage, "chou_btn2"));
  EXPECT_EQ(commands(), "slc&t=10 ");
  answer(R"({"ret":0,"t":10,"needmoney":3760,"items":"21104,5"})");
  EXPECT_EQ(dialog("qvnanhuagetwin"), window);
  toasts();

  tap(named(stage, "chou_btn2"));
  // The single draw goes out even with 0 gold, and its refusal comes from the reply.
  tap(named(stage, "chou_btn1"));
  EXPECT_EQ(toasts() + commands(), "8 金币不足，无法十连抽|slc&t=1 ");
  answer(R"({"ret":3})");
  EXPECT_EQ(toasts(), "8 金币不足|");
  tap(named(stage, "chou_btn1"));
  answer(R"({"ret":0,"t":1,"items":"20056,1"})");
  EXPECT_EQ(captions(), stone + "x5 ") << "a single draw leaves the tiles alone";

  draw::setSlc(10);
  // The last id has no count, so the whole list is dropped: the gem stays at 1 + 1 = 2.
  answer(R"({"ret":0,"t":10,"items":"20056,1,21104"})");
  EXPECT_EQ(captions(), "");
  EXPECT_EQ(me.getPackCount(20056), 2);
}

TEST_F(DrawTest, TheBookInTheShowcaseCanBeDrawn) {
  draw::setSlc(10);
  answer(R"({"ret":0,"t":10,"items":"10010,1,21116,2"})");
  const model::ItemLib& items = model::ItemLib::getInstance();
  EXPECT_EQ(captions(), items.id2name(10010) + "x1 " + items.id2name(21116) + "x2 ");
  EXPECT_EQ(std::pair(me.getPackCount(10010), me.getPackCount(21116)), std::pair(1, 2));
}

TEST_F(DrawTest, TheLuckyWheelSpinsAgainWhileTheGoldLasts) {
  // The two prizes of 80 lift this to exactly 7000, the price of the next ten.
  me.info.money = 6840;
  draw::zhuanpanten();
  answer(R"({"ret":0,"items":["money,0,80","money,0,80"],"items2":"21104,3"})");
  EXPECT_EQ(captions() + label(), "80金币 80金币 转十次 7000");
  EXPECT_EQ(me.getPackCount(21104), 0) << "only the battle wheel has extras";
  toasts();

  tap(named(stage, "chou_btn2"));
  EXPECT_EQ(commands(), "hyzp_cj&t=10 ");
  answer(R"({"ret":0,"needmoney":7000,"items":["pack,21104,1"]})");
  EXPECT_EQ(captions(), stone + "x1 ");
  toasts();
  tap(named(stage, "chou_btn2"));
  EXPECT_EQ(toasts() + commands(), "8 金币不足|");
}

}  // namespace
