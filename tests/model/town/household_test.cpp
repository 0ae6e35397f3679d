/*
 * Checks the people of a household: how rows from the server become CharData, and how the
 * household counts and names them afterwards. The people are kept in me.man under their ids, and
 * the tests read them there directly or through the household's methods. Where a row leaves a
 * value out, it may come from the person's model, from another field or stay NaN, and the tests
 * tell these cases apart. The order matters, since an illness or a model must be in its table
 * before people refer to it.
 */
#include "model/town/illnesses.h"
#include "support/town_fixture.h"

namespace model {
namespace {

using HouseholdTest = TownFixture;

TEST_F(HouseholdTest, ItsPeopleAreThoseWithTheLowestIds) {
  keys.ServerTime = 100;
  // There is room for two, so of 3, 12 and 40 the last is left out. The ids are compared as
  // numbers, even the one sent as text.
  me.info.newcharmax = 2;
  me.info.leaderid = 3;
  me.setMan(fields(R"({"csjiehun": "3,12,160", "chardata": [
      {"cid": 12, "cname": "乙", "sex": 1, "age": 0, "xmlid": 0, "borntime": 5, "qianli2": 9,
       "shanbi_ql": 2},
      {"cid": "3", "lasttime": 6, "borntime": 5}, {"cid": 40}]})"));
  EXPECT_EQ(me.mancount, 2);
  EXPECT_EQ(me.jiehun2, 12);
  // The third number is a moment: 160 - 100 = 60 seconds are left.
  EXPECT_EQ(me.jiehuntime, 60);
  me.resetLeader();
  EXPECT_EQ(me.info.leaderid, 3);
  EXPECT_EQ(me.man[3].lasttime, 6);
  EXPECT_TRUE(std::isnan(me.man[3].power) && std::isnan(me.man[3].age()));
  EXPECT_EQ(me.man[3].sex, "girl") << "only 0 is a boy";
  const CharData& other = me.man[12];
  EXPECT_EQ(other.name, "乙");
  // An age or xmlid of 0 is raised to 1, and a missing lasttime is taken from borntime.
  EXPECT_EQ(other.sex, "girl");
  EXPECT_EQ(other.age(), 1);
  EXPECT_EQ(other.xmlid, 1);
  EXPECT_EQ(other.lasttime, 5);

  me.clearMan();
  // Without people the new marriage isn't read, so 12 remains from before. With nobody left to
  // lead, resetLeader() sets 0.
  me.setMan(fields(R"({"csjiehun": "1,2,3", "chardata": []})"));
  EXPECT_EQ(me.jiehun2, 12);
  me.resetLeader();
  EXPECT_EQ(me.info.leaderid, 0);
}

TEST_F(HouseholdTest, AModelIsCopiedBeforeTheRowIsRead) {
  readDocument(R"(<main><chars><char id="0" resname="character_lin" shanbi="3" warskill1="8"/>
                               <char id="1" resname="short" warskill1="9"/></chars></main>)",
               [&](auto document) { CharDataLib::getInstance().init(document); });
  const CharData& first = me.newMan(fields(R"({"cid": 1, "xmlid": 0, "jineng": 4})"));
  // The model is looked up with the 0 of the row, and xmlid is raised to 1 after that; the names
  // below come from model 0.
  EXPECT_EQ(first.xmlid, 1);
  // The first nine letters of resname are replaced. "short" has fewer, so nothing follows the
  // prefix further down.
  EXPECT_EQ(first.headres, "charhead__lin");
  EXPECT_EQ(first.char_head, "character_lin_0");
  EXPECT_EQ(first.shanbi, 3);
  // The row's jineng of 4 counts here, not the 8 of the model.
  EXPECT_EQ(first.cur_use_skill_id, 4);
  // A baby's row has its id under "id", and its face and hc aren't taken over.
  const CharData& baby = me.setNewBaby(fields(R"({"id": 2, "xmlid": 1, "face": 5, "hc": 6})"));
  EXPECT_EQ(baby.headres, "charhead_");
  EXPECT_EQ(baby.cur_use_skill_id + baby.hecheng_num, 0);
  EXPECT_TRUE(std::isnan(baby.face));
  EXPECT_EQ(me.mancount, 2);
}

TEST_F(HouseholdTest, KnowsWhatItsPeopleDo) {
  readDocument(R"(<main><illness><item><id>3</id><itemid>12111</itemid></item></illness></main>)",
               [&](auto document) { IllnessLib::getInstance().init(document); });
  for (int id = 1; id <= 4; ++id) {
    CharData& each = me.newMan(
        fields(R"({"cname": "甲", "age": 30, "power": 100, "cid": )" + std::to_string(id) + "}"));
    // Persons 1 and 2 are in training, but only person 2 has an actiontime above 0. Person 4 is
    // dead, so the expectations show which counts include the dead.
    each.action = id < 3 ? CharData::ACTION_YANGZHI : CharData::ACTION_NONE;
    each.actiontime = id - 1;
    each.dotype = CharData::DOTYPE_ILL;
    each.dovalue = id;
    each.warpos = 1;
  }
  me.man[4].isgodead = true;
  me.setMyLeader(3);
  EXPECT_EQ(me.countCharInDotype(CharData::DOTYPE_ILL), 4);
  EXPECT_EQ(me.countCharAction(CharData::ACTION_YANGZHI), 2);
  EXPECT_EQ(me.countCharAction(CharData::ACTION_NONE), 0);
  // Person 1 is missing because its actiontime is 0.
  EXPECT_EQ(me.getXunLianList(), std::vector{me.getManById(2)});
  EXPECT_EQ(me.getWarCharCount(), 3);
  // Only person 3 has an illness that is in the table; the name is that of the item 12111 which it
  // needs.
  EXPECT_EQ(me.getIllNames(), "文士冠 ");
  EXPECT_EQ(me.getMyLeader(), me.getCharDataById(3));
  // Two people of 100 and a leader of 120; the dead one adds nothing.
  EXPECT_EQ(me.getAllPower(), 320);
  EXPECT_EQ(me.getBaseAllPower(), 320);
  me.setMyLeader(4);
  EXPECT_FALSE(me.getMyLeader());
  // Love names are "--" for somebody who is gone.
  me.removeOneMan(1);
  EXPECT_EQ(me.getLoveName(1) + me.getLoveName(2), "--甲");
}

TEST_F(HouseholdTest, APersonTellsItsWorkAndItsElements) {
  EXPECT_EQ(CharData::ActionTodoValue(CharData::ACTION_TUTENG), 0);
  EXPECT_EQ(CharData::ActionTodoValue(CharData::ACTION_FAMU), CharData::DOVALUE_ACTION_FAMU);
  EXPECT_EQ(CharData::doValueToAction(3), CharData::ACTION_KUANG);
  EXPECT_EQ(CharData::doValueToAction(7), CharData::ACTION_NONE);
  CharData person;
  EXPECT_EQ(person.getActionStr() + person.getSexStr(), "劳作女");
  person.havebabytime(-1, clock);
  EXPECT_EQ(person.childtime, 10);
  struct Case {
    double experience;
    CharData::Stage reached;
    std::int32_t level;
  };
  // The first stage takes 500 and the next 1000. At exactly 1500 the stage is still 1 with its
  // 1000 full, while the level is already 2. A fraction is cut off, and unknown experience counts
  // as none.
  for (const Case& each : {Case{499.9, {0, 499}, 0},
                           {1500, {1, 1000}, 2},
                           {11000, {4, 0}, 4},
                           {CharData::UNKNOWN, {0, 0}, 0}}) {
    person.shuxing_exp5 = each.experience;
    EXPECT_EQ(person.getWuxingExp(5), each.reached) << each.experience;
    EXPECT_EQ(person.getWuxingLevel(5), each.level) << each.experience;
  }
  EXPECT_EQ(person.getWuxingLevel(6), 0);
}

}  // namespace
}  // namespace model
