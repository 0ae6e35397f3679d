/*
 * Checks how strong a person is once leadership, worn items, talent, synthesis and companions are
 * added to the base values. own() puts a definition in the table and then a piece of it in the
 * bag, and a test wears it by setting both the slot's id and its key. read() loads the models,
 * which carry the bonuses for companions. The order of the steps shows in the sums, since shares
 * are taken of what has been added before.
 */
#include "support/town_fixture.h"

namespace model {
namespace {

struct StrengthTest : TownFixture {
  // The tests keep using this reference after more people are added, so newMan() must not move
  // those already there.
  CharData& person = me.newMan(fields(R"({"cid": 1, "xmlid": 1, "skin": 5, "hc": 0, "power": 100,
                                          "fangyu": 50, "hp": 300})"));

  static void read(const std::string& models) {
    readDocument("<main><chars>" + models + "</chars></main>",
                 [](auto document) { CharDataLib::getInstance().init(document); });
  }
  // An item in the bag, with its definition.
  void own(const std::string& key, const std::string& attributes, const std::string& row = "") {
    readDocument("<main><items><item " + attributes + "/></items></main>",
                 [](auto document) { OlderItemLib::getInstance().init(document); });
    const auto piece = std::make_shared<PackItemData>();
    // The key is also written as a number for itemid, so it must consist of digits. Further fields
    // in row begin with a comma.
    piece->setData(fields(R"({"itemkey": ")" + key + R"(", "itemid": )" + key + row + "}"));
    me.packlib.addItem(piece);
  }
};

TEST_F(StrengthTest, ALeaderIsStronger) {
  EXPECT_EQ(person.getAllPower(), 100);
  EXPECT_EQ(person.getAllPower(7), 107);
  me.info.leaderid = 1;
  // A leader has 20% more power and defence, but no more life.
  EXPECT_EQ(person.getAllPower(), 120);
  EXPECT_EQ(person.getAllFangyu(), 60);
  EXPECT_EQ(person.getAllHp(), 300);
  // For another owner the leader's share is lost, while the base sum keeps it.
  person.owner = "other";
  EXPECT_EQ(person.getAllPower(), 100);
  EXPECT_EQ(person.getBaseAllPower(), 120);
  person.power = CharData::UNKNOWN;
  EXPECT_EQ(person.getAllPower(), 0);
}

TEST_F(StrengthTest, TheSixSlotsCount) {
  own("1", R"(id="1" type="equip" power="10" hp="20" powerX="0.1")");
  own("2", R"(id="2" type="wear" fangyu="10" fangyuX="0.5" hpX="0.1")");
  own("3", R"(id="3" type="shipin" power="5")");
  own("4", R"(id="4" type="tianfu" powerX="0.2")", R"(, "skill20": 60)");
  own("5",
      R"(id="5" type="zhaoshi1" power="40" powerX="0.5" shanbi="2" baoji="6" kangxing="1,2,3,4")");
  own("6", R"(id="6" type="zhaoshi2" power="20")");
  person.equipid = 1, person.equipkey = "1";
  person.wear = 2, person.wearkey = "2";
  person.shipin1 = 3, person.shipin1key = "3";
  person.tianfu = 4, person.tianfukey = "4";
  person.zhaoshi1 = 5, person.zhaoshi1key = "5";
  person.zhaoshi2 = 6, person.zhaoshi2key = "6";
  person.baoji = 4;
  person.shanbi = 3;
  person.qianli_shanbi = 15;
  person.qianli_vip_shanbi = 5;
  person.qianli_vip_gongji = 5;
  person.kangxing_3 = 7;
  // The shares are taken of the sum of 200: 10% for the equipment and 20% for the tianfu. The
  // powerX of the zhaoshi isn't among them.
  EXPECT_EQ(person.getAllPower(), 200 + 20 + 40);
  // 50 + 10, and half of that sum.
  EXPECT_EQ(person.getAllFangyu(), 60 + 30);
  EXPECT_EQ(person.getAllHp(), 320 + 32);
  // Just the two zhaoshi count: 40 + 20, and half of that sum.
  EXPECT_EQ(person.getAllPowerDJ(), 60 + 30);
  EXPECT_EQ(person.getAllFangyuDJ(), 0);
  // 3 of its own, 2 from the zhaoshi and 2 for the potential of 15 + 5.
  EXPECT_EQ(person.getAllshanbi(), 7);
  EXPECT_EQ(person.getAllbaoji(), 10);
  EXPECT_EQ(person.getAllShuxing(3), 10);
  EXPECT_EQ(person.getAllShuxing(0) + person.getZhaoshi1Kangxing(5), 0);

  read(R"(<char id="1" skill1="0" skill2="0" skill3="0"/>)");
  person.hecheng_num = 3;
  // The 35% raise 200 to 270 first, and the shares of 10% and 20% are then taken of 270.
  EXPECT_EQ(person.getAllPower(), 270 + 27 + 54);  // 5% for talent, and 30% for synthesis

  // With a slot that names a lost piece even the person's own dodge counts as 0. An empty slot
  // leaves the dodge at 3 + 2 = 5, but baoji is still 0.
  person.zhaoshi1key = "0";  // its piece is gone
  EXPECT_EQ(person.getAllshanbi() + person.getAllbaoji(), 0);
  person.zhaoshi1 = 0;
  EXPECT_EQ(person.getAllshanbi(), 5);
  EXPECT_EQ(person.getAllbaoji(), 0);
}

TEST_F(StrengthTest, CompanionsHelpWhenAllOfThemLive) {
  me.newMan(fields(R"({"cid": 2, "skin": 7})"));
  // A group begins with the number of skins it needs, then names them, and ends with the
  // percentage. The person has skin 5 and the companion skin 7, so the first group of model 1 is
  // complete.
  read(R"(<char id="1" skin="5" race="1" skill1="2,5,7,29" skill2="1,5,10|1,7,20" skill3="2,5,8,9"/>
          <char id="2" skin="5" race="4" skill1="2,5,7,10|0" skill2="5,5,7" skill3="0"/>
          <char id="3" boss="1" race="2" skill1="1,6" skill2="" skill3="1,40"/>)");
  const auto model = [](const char* id) { return CharDataLib::getInstance().getItem(id); };
  // 29 / 100.0 * 100 is slightly below 29 and is cut to 28.
  EXPECT_EQ(person.getAllPower(), 128);          // 29% of 100, but the division comes first
  EXPECT_EQ(model("1")->getFangyuPer("me"), 0);  // the second group isn't its own
  EXPECT_EQ(model("1")->getHpPer("me"), 0);
  EXPECT_EQ(model("1")->getPowerPer("nobody"), 0);
  EXPECT_EQ(model("2")->getPowerPer(), 0);       // an empty group ends it
  EXPECT_EQ(model("2")->getFangyuPer("me"), 0);  // shorter than its count
  EXPECT_EQ(model("3")->getPowerPer(), 6);
  EXPECT_EQ(model("3")->getFangyuPer("me"), 0);
  // Model 3 is a boss, and its 40 for life now reaches model 2 but not model 1, which is of
  // another race.
  me._havaBoss = {9, 3};
  EXPECT_EQ(model("1")->getHpPer("me"), 0);
  EXPECT_EQ(model("2")->getHpPer("me"), 40);

  EXPECT_TRUE(model("1")->isHaveAll(1) && model("1")->isHaveAll(2));
  // Nobody has skin 8, model 2 has no third group, and there is no fourth skill.
  EXPECT_FALSE(model("1")->isHaveAll(3) || model("2")->isHaveAll(3) || model("1")->isHaveAll(4));
  // A dead companion no longer counts, so the bonus of 28 is gone.
  me.man[2].isgodead = true;
  EXPECT_EQ(person.getAllPower(), 100);
  EXPECT_FALSE(model("1")->isHaveAll(1));
}

}  // namespace
}  // namespace model
