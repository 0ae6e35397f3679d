/*
 * Checks the tables behind the town by reading small XML or JSON texts into them and then asking
 * for the results. The libraries are singletons, so what one reading leaves behind is there for
 * the next, and several tests use that to show what a second reading replaces and what stays. The
 * fixture's tables object starts the program's own reading, while readDocument() hands one parsed
 * text to one library. Random draws get fixed rolls, and the fixture's player supplies the gold
 * that costs are compared with.
 */
#include "model/town/activities.h"
#include "model/town/blocked_words.h"
#include "model/town/buildings.h"
#include "model/town/daily.h"
#include "model/town/sounds.h"
#include "model/town/treasures.h"
#include "support/rolls.h"
#include "support/town_fixture.h"

namespace model {
namespace {

using TownTablesTest = TownFixture;

TEST_F(TownTablesTest, TheStartReadsSoundsAndForTwoChannelsBlockedWords) {
  tables.read();
  // Without a matching Loginplatform the word passes unchanged, although the tables have been
  // read.
  EXPECT_EQ(WordLib::getInstance().changeword("笨蛋"), "笨蛋");
  shared.Loginplatform = "letv";
  tables.read();
  // The whole word shrinks to one star, and its second occurrence stays.
  EXPECT_EQ(WordLib::getInstance().changeword("笨蛋，大笨蛋！"), "*，大笨蛋！");
  tables.readAgain();
  const EffectsoundLib& sounds = EffectsoundLib::getInstance();
  EXPECT_EQ(sounds.list.size(), 9u);
  EXPECT_EQ(sounds.getById("effect_8")->soundname, "b_qj_2");
  EXPECT_EQ(sounds.getById("effect_9"), nullptr);
  EXPECT_EQ(WordLib::getInstance().changeword("大笨蛋"), "大*") << "kept";
}

TEST_F(TownTablesTest, AWordIsBlockedAsOftenAsItIsListed) {
  WordLib& words = WordLib::getInstance();
  readDocument(
      "\xEF\xBB\xBF<main><names><name boy_xing=\"一\"/><name "
      "boy_xing=\"甲,乙,甲,\n丙,\"/></names></main>",
      [&](auto document) { words.init(document); });
  // 甲 is listed twice, so its first two places turn into stars and the third stays; 乙 is listed
  // once. 丙 follows a line break in the list and isn't matched, and 一 from the first name element
  // isn't blocked either.
  EXPECT_EQ(words.changeword("甲乙乙甲甲丙一"), "**乙*甲丙一");
}

TEST_F(TownTablesTest, ActivitiesAreFoundByTheirSecondId) {
  HuodongLib& activities = HuodongLib::getInstance();
  const auto bring = [&](std::string_view reply) { activities.addData(fields(reply).list("hd")); };
  bring(
      R"({"hd": [{"id": 1, "id2": "101", "start": 5, "end": 9.5, "title": "犒赏"}, {"id": 2, "id2": 2}]})");
  // The key is id2, given as text or as a number; the plain id 1 finds nothing.
  EXPECT_EQ(activities.getData(101)->title, "犒赏");
  EXPECT_EQ(activities.getData(101)->endday, 9.5);
  EXPECT_EQ(activities.getData(1), nullptr);
  EXPECT_EQ(activities.indexlist(), (std::vector<std::int32_t>{101, 2}));
  // A reply without the list empties the table instead of keeping the former activities.
  bring("{}");
  EXPECT_EQ(activities.total(), 0u);
}

TEST_F(TownTablesTest, GiftsDescribeWhatTheyHold) {
  DailyDataLib& daily = DailyDataLib::getInstance();
  readDocument(R"(<main><daily><task><id>3</id><count>5</count></task></daily>
      <giftpacks><pack><id>4</id><icon>box</icon>
        <getitems><item id="0" count="1"/><item id="12111" count="2"/></getitems></pack></giftpacks>
      <specpacks taskid="10022"><pack><id>5</id>
        <getitems><item id="0" count="1"/><item id="12111" count="2"/></getitems></pack></specpacks>
      </main>)",
               [&](auto document) { daily.init(document); });
  EXPECT_EQ(daily.getTask(3)->count, 5);
  // An ordinary pack leaves out the item with id 0, while a special pack lists it by its bare
  // number under a heading.
  EXPECT_EQ(daily.getGift(4)->getDesc(), "文士冠 x2\n");
  EXPECT_EQ(daily.speclist.front().getDesc(),
            core::Language::getstr("dl_title_pack") + "\n\n0 x1\n文士冠 x2\n");
  tables.readAgain();
  EXPECT_EQ(daily.getTask(3), nullptr);
  EXPECT_EQ(daily.getGift(4), nullptr);
  EXPECT_EQ(daily.spectaskid, 10022);
}

TEST_F(TownTablesTest, TreasuresAreDrawnByRanges) {
  DaoDataLib& treasures = DaoDataLib::getInstance();
  readDocument(R"(<main><daolist><dao_list1>11</dao_list1><dao_list2>12</dao_list2>
      <dao><daoid>11</daoid><pre_dialog>none</pre_dialog><next_dao1>-1</next_dao1>
           <next_dao2> 12 (east)</next_dao2></dao></daolist></main>)",
               [&](auto document) { treasures.init(document); });
  EXPECT_EQ(treasures.getStartId(2), 12);
  EXPECT_EQ(treasures.getStartId(6), 0);
  EXPECT_EQ(treasures.getDao(11)->next_dao1, -1);
  EXPECT_EQ(treasures.getDao(11)->next_dao2, 12) << "words may follow a number";
  // Text that doesn't start with a number reads as 0.
  EXPECT_EQ(treasures.getDao(11)->pre_dialog, 0);
  EXPECT_EQ(treasures.getDao(12), nullptr);

  readDocument(R"(<main><daolist><dao><daoid>11</daoid>
      <get1>exp|100,200,300</get1><get2>items|</get2><get3>coin|5</get3>
      <da_select_rate>0|30,31|60,61|99</da_select_rate>
      <items1><item id="7" md5="a" count="1" rate="0|40"/><item id="8" md5="b" count="2" rate="40|90"/></items1>
      </dao></daolist></main>)",
               [&](auto document) { treasures.initDaoSel(document); });
  // This is a copy, so the changes made to draw below don't reach the shared table.
  DaoXmlData draw = *treasures.getSelDao(11);
  const auto drawn = [&](std::vector<double> numbers) {
    return draw.getItem(rolls(numbers)).value_or("none");
  };
  // The first roll picks the kind: 0.309 counts as 30, inside 0|30, and doesn't fall into the gap
  // before 31. The second picks the value, and even 0.999 gives 200.
  EXPECT_EQ(drawn({0.309, 0.999}), "exp|200") << "the last value never comes";
  EXPECT_EQ(drawn({0.45, 0.4}), "items|7,1,a") << "the first range that holds the roll";
  // A second roll of 95 lies past the last item range, 40|90, so the kind comes without an item.
  EXPECT_EQ(drawn({0.45, 0.95}), "items|");
  EXPECT_EQ(drawn({0.99}), "none") << "no such kind of reward";
  draw.get1 = "stage|5";
  draw.da_select_rate = "0|0,0|30";
  EXPECT_EQ(drawn({0}), "items|7,1,a") << "a range up to 0 is none";
  draw.da_select_rate = "0|9";
  EXPECT_EQ(drawn({0, 0.999}), "stage|5");
  EXPECT_EQ(drawn({0.5}), "none");
}

TEST_F(TownTablesTest, ABuildingSaysWhatItCosts) {
  me.info.gold = 10;
  BuildItemData mine;
  readDocument(R"(<item fulltext="矿" need="10,5|10,11,11,2,450,7" tt="60,3600" duration="50,100"
                        workcount="1,2,4"/>)",
               [&](auto item) { mine.setFromXml(item); });
  // Builds the expected text; an exclamation mark before a number asks for red, the colour of a
  // cost the player can't pay.
  const auto text = [](const char* gold, const char* wood, const char* point, const char* time) {
    const std::string plain = "<font color='#543333'>", red = "<font color='#FF0000'>";
    return (*gold == '!' ? red + (gold + 1) : plain + gold) + "</font>|" +
           (*wood == '!' ? red + (wood + 1) : plain + wood) + "</font>|" +
           (*point == '!' ? red + (point + 1) : plain + point) + "</font>|" + plain + time +
           "</font>";
  };
  EXPECT_EQ(mine.getNeedItemText(0), text("5", "0", "0", "00:01:00"));
  // The costs are split by level, then into pairs of id and amount: 10 shows as gold, 450 as wood,
  // 11 as points. The player's 10 gold cover 5 but not 11.
  EXPECT_EQ(mine.getNeedItemText(1), text("!11", "!7", "!2", "01:00:00"));
  EXPECT_EQ(mine.getNeedItemText(2), text("0", "0", "0", "00:00:00"));

  mine.level = 1;
  mine.duration = 99;
  // At level 1 the full duration is 100, so 1 percent is due: 0.11 gold and 0.07 wood show as 1,
  // 0.02 points as 0, and the time is a third of 36 seconds.
  EXPECT_EQ(mine.getRestoreItemText(), text("1", "!1", "0", "00:00:12"));
  mine.duration = 50;
  // Half is due: 5.5 gold become 6, 3.5 wood become 4, and a third of 1800 seconds makes ten
  // minutes.
  EXPECT_EQ(mine.getRestoreItemText(), text("6", "!4", "!1", "00:10:00"));
  EXPECT_EQ(mine.getNextWorkCount(), 4);
  mine.level = 2;
  EXPECT_EQ(mine.getRestoreItemText(), text("0", "0", "0", "00:00:01")) << "no duration, no share";
  // Past the end of workcount the next count stays at the last number, whereas the current count
  // at level 3 falls to 0.
  EXPECT_EQ(mine.getNextWorkCount(), 4);
  mine.level = 3;
  EXPECT_EQ(mine.getCurrentWorkCount(), 0);

  EXPECT_EQ(mine.count2time(4), 0);
  readDocument(R"(<produce><age><item count="3" time="30"/><item count="8" time="80"/>
                  <item count="4" time="40"/></age></produce>)",
               [&](auto element) { mine.setProduce(element); });
  EXPECT_EQ(mine.count2time(4), 80);
  EXPECT_EQ(mine.count2time(3), 30);
  EXPECT_EQ(mine.count2time(5), 0);
}

}  // namespace
}  // namespace model
