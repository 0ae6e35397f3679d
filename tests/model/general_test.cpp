/*
 * Checks how a general is read from its type number and from replies, how the player's list of
 * generals is filled, thinned and replaced, and how the skill library takes repeated ids. The
 * `itemid` of a reply sets the grade just as resteId does.
 */
#include "support/player_fixture.h"

namespace model {
namespace {

struct GeneralTest : PlayerFixture {};

TEST_F(GeneralTest, TheDigitsOfTheTypeSayKindPersonAndGrade) {
  struct Case {
    std::int32_t id, kind, grade, skills, gear, person;
  };
  // The last digit is the grade and opens skills and gear: 3 gives 5 and 4. With that digit set to
  // 1 the number names the person, so 12013 finds 12011, while 32011 finds nobody.
  for (const Case& each :
       {Case{12013, 1, 3, 5, 4, 12011}, Case{22012, 2, 2, 4, 3, 22011}, Case{32011, 2, 1, 2, 2, 0},
        Case{12010, 1, 0, 0, 0, 12011}, Case{0, 2, 0, 0, 0, 0}, Case{-3, 2, 3, 5, 4, 0}}) {
    SCOPED_TRACE(each.id);
    QVWujiangData general;
    general.resteId(each.id);
    EXPECT_EQ(general.typa, each.kind);
    EXPECT_EQ(general.pinjie, each.grade);
    EXPECT_EQ(general.skillOpenNum, each.skills);
    EXPECT_EQ(general.zbOpenNum, each.gear);
    EXPECT_EQ(general.WujiangRes ? general.WujiangRes->id : 0, each.person);
  }
}

TEST_F(GeneralTest, WhatAReplyDoesNotSayOfStuntsAndInheritanceStays) {
  QVWujiangData general;
  general.setData(reply(R"({"id": 7, "itemid": 12011, "xing": 3.7, "zhiLi": "88", "def_wuLi": 87,
                            "stunt": "1,2,3", "smr_lv": 2.5})"));
  EXPECT_EQ(general.severid, 0);
  EXPECT_EQ(general.xing, 3);
  EXPECT_EQ(general.zhiLi, 88);
  EXPECT_EQ(general.WujiangRes->name, "赵云");
  EXPECT_EQ(general.GetJJData("def_wuLi"), 127);
  EXPECT_EQ(general.GetJJData(), 0);
  EXPECT_EQ(general.GetJJData("zhiLi"), 0);
  EXPECT_EQ(general.GetJJData("pol"), 0);

  // Of the fields left out here, `xing` falls back to 0, but `stunt` and `smr_lv` keep their last
  // values.
  general.setData(reply(R"({"itemid": 12012})"));
  EXPECT_EQ(general.pinjie, 2);
  EXPECT_EQ(general.xing, 0);
  EXPECT_EQ(general.stunt, "1,2,3");
  EXPECT_EQ(general.smr_lv, 2.5);
}

TEST_F(GeneralTest, TheListIsRebuiltWhereItStands) {
  me.addWujiang(reply(R"({"id": 5, "info": {"itemid": 12011}})"));
  me.addWujiang(reply(R"({"info": {"itemid": 12011}})"));
  // Held by reference over the rebuild below, which must refill this same list.
  const auto& shown = me.QVWujiangLis;
  ASSERT_EQ(shown.size(), 1U);
  EXPECT_EQ(shown[0]->severid, 5);

  me.setQVWujiangLis(reply(R"({"rows": [{"id": 8}, {"id": 9}, {"id": 8}]})").list("rows"));
  // Just the first 8 goes, so 9 and the second 8 remain. The 5 went with the rebuild, and removing
  // it again does nothing.
  me.shanWujiang(8);
  me.shanWujiang(5);
  ASSERT_EQ(shown.size(), 2U);
  EXPECT_EQ(shown[0]->severid, 9);
  me.setQVWujiangLis({});
  EXPECT_TRUE(shown.empty());
}

TEST_F(GeneralTest, ALaterRowOfAnIdTakesThePlaceOfTheEarlier) {
  QVWJSkillLib library;
  readDocument(R"(<main><values><value id="24" name="S级·闪避" icon="35024" effect="81,0,15"/>
                  <value id="24" name="A级·闪避"/></values></main>)",
               [&](auto document) { library.setData(document); });
  ASSERT_EQ(library.list.size(), 1U);
  EXPECT_EQ(library.getData("24")->name, "A级·闪避");
  // An unknown id gives null instead of an empty skill, so callers must check.
  EXPECT_EQ(library.getData("25"), nullptr);
}

}  // namespace
}  // namespace model
