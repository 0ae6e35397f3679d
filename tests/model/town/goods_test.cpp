/*
 * Checks the bag, the pieces in it and the definitions that these pieces refer to by itemid. A
 * test first puts definitions into the OlderItemLib singleton with define(), then feeds rows to
 * the bag or makes single pieces with piece(). The order counts, because a piece without a
 * definition may be dropped from the bag and has no strength. What the bag holds is compared
 * through keys(), which spells out the order of its list.
 */
#include "model/town/bag.h"
#include "support/town_fixture.h"

namespace model {
namespace {

struct GoodsTest : TownFixture {
  OlderItemLib& items = OlderItemLib::getInstance();
  PackItemLib bag;

  // Reads one definition into the table and returns it. The id is cut out from the fifth character
  // up to the next quote, so the attributes must begin with id=" exactly. Definitions of other ids
  // stay, while one of the same id is replaced.
  OlderItemLib::Definition define(const std::string& attributes) {
    readDocument("<main><items><item " + attributes + "/></items></main>",
                 [&](auto document) { items.init(document); });
    return items.getItem(core::toReal(attributes.substr(4, attributes.find('"', 4) - 4)));
  }
  static PackItemLib::Row piece(const std::string& row) {
    auto made = std::make_shared<PackItemData>();
    made->setData(fields(row));
    return made;
  }
  // The list holds more than one kind of entry; those that aren't a Row, such as the gem from
  // setBaoshiData(), are left out.
  std::string keys() const {
    std::string all;
    for (const auto& each : bag.list)
      if (const auto* row = std::get_if<PackItemLib::Row>(&each)) all += (*row)->itemkey + " ";
    return all;
  }
};

TEST_F(GoodsTest, RunningPiecesComeFirstAndOthersNeedADefinition) {
  for (const char* row : {R"({"itemkey": "a", "itemid": 7, "itemcount": 2})",
                          R"({"itemkey": "b", "itemid": 7, "started": 1, "lefttime": 9})",
                          R"({"itemkey": "0", "started": 1})"})
    bag.addItem(piece(row));
  // Started pieces go to the front, so the one added last leads, and "a", which isn't started,
  // stays behind them.
  EXPECT_EQ(keys(), "0 b a ");
  // The piece with the key "0" is in the list, yet a search for "0" finds nothing.
  EXPECT_FALSE(bag.findBykey("0") || bag.findBykey("") || bag.findBykey("c"));
  EXPECT_EQ(bag.getNextSameItem(7), bag.findBykey("b"));
  // Once "b" is in use there is no next piece, although "a" has the same itemid.
  bag.setUse("b");
  EXPECT_FALSE(bag.getNextSameItem(7));
  // A negative time left is raised to 0.
  EXPECT_EQ(bag.setUnUse("b", -5)->lefttime, 0);
  EXPECT_EQ(bag.addItemOld(7, 3), 0);  // the first piece is unknown, which ends the search
  EXPECT_EQ(bag.getCountByItemid(7), 0);

  define(R"(id="7" type="food" level="4")");
  const core::Fields reply = fields(R"({"packitem": [{"itemkey": "d", "itemid": 7, "itemcount": 2},
                                                     {"itemkey": "e", "itemid": 8}]})");
  // The new data replaces the old list, and "e" is dropped because item 8 has no definition.
  bag.setData(reply.list("packitem"));
  EXPECT_EQ(keys(), "d ");
  EXPECT_EQ(bag.getItem(7)->level, 4);
}

TEST_F(GoodsTest, StacksAreMergedAndSpent) {
  define(R"(id="7" type="food")");
  define(R"(id="8" type="wear")");
  // Each entry is an id and a count; 9 has no definition and is dropped.
  bag.setOldPackData("8,1|7,2|9,5");
  bag.setBaoshiData("20016,3,40|1,1,1");
  EXPECT_EQ(bag.list.size(), 3U);  // with one gem of today's bag, which isn't counted
  EXPECT_EQ(bag.getCountByItemid(20016), 0);
  // The stack of 2 takes the 3 in, and the new count of 5 is returned.
  EXPECT_EQ(bag.addItemOld(7, 3), 5);
  EXPECT_EQ(bag.addItemOld(8, 1), 1);  // gear is never merged
  EXPECT_EQ(keys(), "8 7 8 ");
  EXPECT_TRUE(bag.checkPackItemCount(7, 5));
  EXPECT_FALSE(bag.checkPackItemCount(7, 6));
  // Returns what is left of the stack: 5 - 4 = 1. When the count reaches 0 the piece leaves the
  // list.
  EXPECT_EQ(bag.spendItem(7, 4), 1);
  EXPECT_EQ(bag.spendItem(7, 1), 0);
  EXPECT_EQ(keys(), "8 8 ");
}

TEST_F(GoodsTest, APieceGrowsAsTheServerReckons) {
  struct Case {
    const char *item, *row;
    std::int32_t (*value)(const PackItemData&);
    std::int32_t expected;
  };
  const auto power = [](const PackItemData& row) { return row.power(); };
  const auto fangyu = [](const PackItemData& row) { return row.fangyu(); };
  const auto hp = [](const PackItemData& row) { return row.hpEx(); };
  const auto dodge = [](const PackItemData& row) { return row.allshanbi(); };
  const auto nextDodge = [](const PackItemData& row) { return row.allshanbi(true); };
  const auto cost = [](const PackItemData& row) { return row.calcItemLevelup()->needcoin; };
  const auto price = [](const PackItemData& row) { return std::int32_t(row.getSellCoin()); };
  const char* gear = R"(id="1" type="wear" power="100" fangyu="100" hp="200" shanbi="10")";
  const char* skill = R"(id="1" type="zhaoshi1" power="100" fangyu="100")";
  // In floating point 0.1 * 3 * 100 is slightly more than 30, so rounding it up alone gives 31,
  // while adding it to 100 first loses the excess and gives 130. The values for skill16 fit a
  // growth of 1.3 a step: 100 becomes 169, a dodge of 10 becomes 16.9 and so 17, and a third step
  // gives 21.97 and so 22. With an hp of 200, skill8 gives 214, and skill15 at 2 raises that by
  // 20% to 256.8, shown as 257.
  const Case cases[] = {
      {gear, R"({"skill8": 3})", power, 123},
      {gear, R"({"skill9": 2, "skill8": 1})", power, 114},
      {gear, R"({"skill15": 3})", power, 131},   // rounded up by itself ...
      {gear, R"({"skill15": 3})", fangyu, 130},  // ... and within the sum
      {gear, R"({"skill15": 1})", power, 110},
      {gear, R"({"skill15": 1})", fangyu, 110},
      {gear, R"({"skill16": 2})", power, 100},
      {skill, R"({"skill16": 2})", power, 169},
      {skill, R"({"skill16": 2})", fangyu, 169},
      {gear, R"({"skill8": 1})", hp, 214},
      {gear, R"({"skill8": 1, "skill15": 2})", hp, 257},
      {gear, R"({"skill16": 2})", dodge, 17},
      {gear, R"({"skill16": 2, "skill7": 3})", nextDodge, 22},
      {gear, R"({"skill16": 2, "skill7": 2})", nextDodge, 17},
      {gear, "{}", cost, 56},
      {gear, "{}", price, 45},
      {gear, R"({"skill7": 6, "skill8": 2})", price, 451},
      {gear, R"({"skill7": 60, "skill8": 2})", price, 451},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(std::string(each.item) + each.row);
    // Each case defines item 1 anew, so the pieces must be made after this and be given the itemid
    // 1.
    define(each.item);
    platform::Json row = platform::Json::parse(each.row);
    row["itemid"] = 1;
    EXPECT_EQ(each.value(*piece(row.dump())), each.expected);
  }
  // The share changes in steps, so both sides of a limit are tried: 9 points give nothing and 10
  // give 0.02.
  for (const auto& [points, share] : {std::pair{9, 0.0}, {10, 0.02}, {1959, 0.27}, {1960, 0.35}})
    EXPECT_EQ(piece(R"({"skill20": )" + std::to_string(points) + "}")->getTianfuLevel(), share);
  const auto unknown = piece(R"({"itemid": 2, "skill8": 3})");
  EXPECT_EQ(unknown->power() + unknown->fangyu() + unknown->hpEx() + unknown->allshanbi(), 0);
  EXPECT_FALSE(unknown->calcItemLevelup());
  const auto synthesised = piece(R"({"skill15": 2})");
  // Starting from 2, adding 9 stops at 3, and adding it again changes nothing.
  for (int again = 0; again < 2; ++again) synthesised->addhechengnum(9);
  EXPECT_EQ(synthesised->hecheng(), 3);
}

TEST_F(GoodsTest, ADefinitionFillsItsGapsAndDescribesItself) {
  const auto colour = [&](const char* attributes) { return define(attributes)->color; };
  EXPECT_EQ(colour(R"(id="5")"), 0xFFFFFF);
  // A colour of "0" or an empty one counts as missing. Without canuse the gear gets a fixed
  // colour; with it the colour depends on the id.
  EXPECT_EQ(colour(R"(id="5" type="wear" color="0")"), 0xC8C8FF);
  EXPECT_EQ(colour(R"(id="2500" type="wear" color="0" canuse="1")"), 0x99FF00);
  EXPECT_EQ(colour(R"(id="5000" type="wear" color="0" canuse="1")"), 0xFFFFFF);
  EXPECT_EQ(colour(R"(id="9001" type="wear" color="" canuse="1")"), 0x99FF00);

  // The gaps are deliberate: an oldprice of 0 takes the price, the fourth kangxing counts as 0,
  // and the 406 in need has no count and isn't shown.
  const auto skill = define(R"(id="6" type="zhaoshi1" price="30" oldprice="0" kangxing="1,2,3"
      need="405,3,406" packdata="7,2|8" power="12.5" rand="1" powerX="0.05" hp="3" hpX="0.255"
      skills="skill12,15|skill7,2|skill20,1|skill3,4" fulltext="x")");
  EXPECT_EQ(skill->oldprice, 30);
  EXPECT_EQ(skill->kangxing_2 + skill->kangxing_4, 2);
  EXPECT_EQ(skill->getpackdataItemid(), 7);
  EXPECT_EQ(skill->getNeedItemText(), "0/3|405");
  EXPECT_EQ(skill->makePoint() + skill->makeOther2(), "");
  EXPECT_EQ(skill->getskill("skill3") + skill->getskill("skill4"), "40");
  // Shares become percentages, 0.255 being rounded to 26%, and a skill12 of 15 is shown as 1.5%.
  // The skill7 entry yields no line.
  EXPECT_EQ(
      skill->getMakeDescript(),
      "攻击:+12.5(随机)\n攻击:+5%\n生命:+26%\n生命:+3(随机)\n吸血:+1.5%\n+天赋\n防御加成:4%\nx");
  // The piece's own skill8 adds the last line, while the attack and life lines and the full text
  // are left out.
  EXPECT_EQ(skill->getOpenItemDescript(*piece(R"({"skill8": 2})"), false),
            "吸血:+1.5%\n+天赋\n防御加成:4%\n强化等级:2\n");

  // For food the kangxing values aren't taken over, and its power isn't described.
  const auto food = define(R"(id="7" type="food" power="9" kangxing="1,2,3,4" fulltext="y")");
  EXPECT_EQ(food->kangxing_1, 0);
  EXPECT_EQ(food->getMakeDescript(), "y");
  EXPECT_EQ(food->getNeedItemText(), "");
  EXPECT_FALSE(items.getItem(ShopItemData::UNSET));
}

}  // namespace
}  // namespace model
