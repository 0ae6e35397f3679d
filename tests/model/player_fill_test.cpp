/*
 * Checks how a player's reply fills the own record with setInfo and another player's with
 * setInfo2. Both read much the same reply, but setInfo also writes to the shared settings, the
 * wings and the tactics, which setInfo2 must leave alone. The tests build on a smallest valid
 * reply, add the members in question, and look at the record and at those shared places. Several
 * fill the same record twice, so what an earlier reply left behind matters.
 */
#include "support/player_fixture.h"

namespace model {
namespace {

// What the fills need at least, with more members before the last one.
core::Fields player(const std::string& more = "") {
  return PlayerFixture::reply(R"({"level": 1, "chenghao": {"1": "", "2": "贵族"})" +
                              (more.empty() ? "" : ", " + more) + "}");
}

struct PlayerFillTest : PlayerFixture {};

TEST_F(PlayerFillTest, ANewRoleIsToldByItsLevelExperienceAndPortrait) {
  struct Case {
    std::string numbers;
    bool first;
    std::string portrait;
  };
  // A role counts as new at level 1 without experience or a chosen portrait. A missing or
  // unreadable portrait counts like 0, and portrait 1 is shown; 5 points of experience are enough
  // to make the role an old one.
  for (const Case& each :
       {Case{R"("headurl": "0")", true, "1"}, Case{R"("headurl": "3")", false, "3"},
        Case{R"("headurl": 0, "exp": 5)", false, "1"}, Case{"", true, "1"},
        Case{R"("headurl": "face")", true, "1"}}) {
    SCOPED_TRACE(each.numbers);
    me.setInfo(player(each.numbers));
    EXPECT_EQ(info.isFirst, each.first);
    EXPECT_EQ(info.headUrl, each.portrait);
  }
  EXPECT_EQ(info.expMax, 100);
  EXPECT_EQ(info.charMax, 8);
}

TEST_F(PlayerFillTest, KeysThatMayBeMissingLeaveTheirFields) {
  info.chenghao4 = "万人敌";
  info.fanChenmiBool = true;
  me.setInfo(player(R"("warmax": 3, "mutou": 5, "sid": 1001, "fubenid": -5)"));
  EXPECT_EQ(info.warcount, 0);
  // The 3 in the reply is not taken, as warcount is missing beside it; the second reply has both
  // and gives 3.
  EXPECT_EQ(info.warmax, 7);
  EXPECT_EQ(info.mutou, 0);
  EXPECT_EQ(info.fubenid, 1);
  EXPECT_EQ(info.sid, "1001");
  EXPECT_EQ(info.chenghao2, "贵族");
  // These two were set before the fill and survive it, because the reply has no key for them.
  EXPECT_EQ(info.chenghao4, "万人敌");
  EXPECT_TRUE(info.fanChenmiBool);
  EXPECT_EQ(info.notexp, 70);
  EXPECT_EQ(me.slavemax, 5);

  me.setInfo(player(R"("warcount": "2", "warmax": 3, "shiwu": 1.5, "mutou": 5, "fubenid": 7,
                       "indulge": 2, "isnew": "1", "rongy": 9.9, "vip": 12, "disi": "0.8,1",
                       "hostinfo": {"hostid": 0, "level": 5}, "wjopos": [2, "1"], "wjpos": ["7,8"],
                       "csgmall": "a||b|", "xlinfo": "60.5|2", "xfjd": "1,120", "excode": 0)"));
  EXPECT_EQ(info.warcount, 2);
  EXPECT_EQ(info.warmax, 3);
  EXPECT_EQ(info.shiwu, 1.5);
  // The stored number is one above the reply's 7, and the -5 earlier ended at 1 instead of -4.
  EXPECT_EQ(info.fubenid, 8);
  EXPECT_FALSE(info.fanChenmiBool);
  EXPECT_TRUE(info.is_new_email);
  EXPECT_EQ(info.rongyu, 9);
  EXPECT_EQ(info.dan_zizhi_max, 25);
  EXPECT_EQ(info.dan_yijin_max, 15);
  // A host id of 0 means no host, so the level 5 beside it is ignored.
  EXPECT_EQ(me.myhostinfo.level, 0);
  EXPECT_EQ(info.wjopos, (std::array<std::int32_t, 2>{2, 1}));
  EXPECT_EQ(info.wjpos, (std::array<std::string, 2>{"7,8", ""}));
  // Empty parts between and after the bars are dropped.
  EXPECT_EQ(info.csgmall, (std::vector<std::string>{"a", "b"}));
  EXPECT_EQ(info.xltime, 60.5);
  EXPECT_EQ(info.xltimetype, 2);
  EXPECT_EQ(info.xfgetjiyuan, 2);
  EXPECT_EQ(info.getzhekou("nanhua"), 0.8);
  EXPECT_EQ(root.excode, 0);
}

TEST_F(PlayerFillTest, ListsReachTheirPlaces) {
  me.setInfo(player(R"("gjset": "1,0,0,0,0,900,1", "jingmai": "1,2,3,4,5,6,7,8,9,10,11,12",
                       "abt": "1,,500", "sansauto": [{"openlv": 3, "open_abt": "1,5", "du_abt": "x"}],
                       "wujiang": [{"id": 7, "itemid": 12011}],
                       "zbWings": [{"id": 70, "itemid": 2, "isuse": 1}])"));
  EXPECT_EQ(shared.setArr.size(), 7U);
  EXPECT_EQ(shared.setArrzhandou[5], "900");
  EXPECT_EQ(info.jingmai_1_pinjie, 1);
  // The twelve numbers go out in groups of four, so the last one ends the third group and nothing
  // is left for a fourth.
  EXPECT_EQ(info.jingmai_3_maxexp, 12);
  EXPECT_EQ(info.jingmai_4, 0);
  // The empty second part keeps its place; otherwise 500 would move up and be read as another
  // value.
  EXPECT_EQ(info.qixue_attr, 500);
  EXPECT_EQ(info.openlv, 3);
  EXPECT_EQ(info.open_abt, "1,5");
  EXPECT_EQ(info.du_abt, "");
  ASSERT_EQ(me.QVWujiangLis.size(), 1U);
  EXPECT_EQ(me.QVWujiangLis[0]->severid, 7);
  EXPECT_EQ(info.zbWings.size(), 1U);
  // For the own player this is the row's id, 70. For another player the same row gives its itemid,
  // 2.
  EXPECT_EQ(info.zbWings_cur_on, 70);
  EXPECT_TRUE(toasts.empty());
}

TEST_F(PlayerFillTest, LearnedTacticsAreNotedInTheSharedRecords) {
  me.setInfo(player(R"("jn": [{"jid": 101101, "id": 5, "sld": 100, "place": 2},
                              {"jid": 110109, "id": 6, "sld": 150}])"));
  EXPECT_FALSE(info.isjinengup);  // one needs more practice, the other stands at level 9
  EXPECT_EQ(skills.getById(101101)->SeverId, 5);
  EXPECT_EQ(skills.getById(101101)->place, 2);
  // The record 101100 notes which level of the tactic is current.
  EXPECT_EQ(skills.getById(101100)->curId, 101101);
  EXPECT_EQ(skills.hasLeanList, std::vector<std::int32_t>{101101});
  // The rows may also come as an object, with ids as text. A practice of 101 is enough here where
  // 100 was not.
  me.setInfo(player(R"("jn": {"1": {"jid": "101101", "sld": 101}})"));
  EXPECT_TRUE(info.isjinengup);
}

TEST_F(PlayerFillTest, AnotherPlayerTouchesNothingOfTheOwn) {
  shared.Loginplatform = "yijie";
  shared.setArr = {"7"};
  root.excode = 5;
  MyGameData other;
  other.setInfo2(player(R"("vipdgf": 1, "failt": 99, "failtime": 5, "gjset": "1", "excode": 1,
                           "jn": [{"jid": 101101, "id": 5, "sld": 900}], "daysign": 1, "flagc": 3,
                           "zbWings": [{"id": 70, "itemid": 2, "isuse": 1}], "sansauto": [])"));
  // The value comes from failt, not from failtime, which says 5.
  EXPECT_EQ(other.info.failtime, 99);
  EXPECT_EQ(other.info.vipdgf, 0);
  EXPECT_EQ(other.info.daysign, 0);
  EXPECT_EQ(other.info.zhanqi, 0);
  EXPECT_EQ(other.info.zbWings_cur_on, 2);
  EXPECT_FALSE(other.info.isjinengup);
  EXPECT_EQ(shared.setArr, std::vector<std::string>{"7"});
  EXPECT_EQ(root.excode, 5);
  EXPECT_EQ(info.zbWings_cur_on, 0);
  EXPECT_EQ(wings.getWData(2)->php_id, 0);
  EXPECT_EQ(skills.getById(101101)->SeverId, 0);
  // Another player's tactics go to the friend records, so the own record of the same id keeps 0.
  EXPECT_EQ(skills.getFriendById(101101)->SeverId, 5);
  EXPECT_TRUE(skills.hasLeanList.empty());

  // A reply without tactics must clear the friend records, or the last visited player's would show
  // for the next.
  other.setInfo2(player());
  EXPECT_EQ(skills.getFriendById(101101)->SeverId, 0);
}

TEST_F(PlayerFillTest, NumbersTooLargeStayTheLargest) {
  constexpr std::int32_t MOST = std::numeric_limits<std::int32_t>::max();
  me.setInfo(player(R"("vip": 1e300, "fubenid": "99999999999", "xf": -1e300, "coin": 1e300)"));
  EXPECT_EQ(info.dan_zizhi_max, MOST);
  // The step of one that turns 7 into 8 must not overflow at the largest number.
  EXPECT_EQ(info.fubenid, MOST);
  EXPECT_EQ(info.xfleft, std::numeric_limits<std::int32_t>::min());
  EXPECT_EQ(info.coin, 1e300);
}

TEST_F(PlayerFillTest, WhatOnePartLacksDoesNotKeepThePlayerOut) {
  me.setInfo(reply(R"({"level": 1200, "chenghao": [], "csgmall": 5, "sansauto": [], "bOsa": 1,
                       "jn": [{"jid": 5}, {"jid": 999901}, {"jid": 101101, "id": 5}]})"));
  // An empty list of titles is accepted where an empty text, as in the next test, is refused.
  EXPECT_EQ(info.getChenghao(), "");
  EXPECT_EQ(info.expMax, 6000) << "that of the highest known level";
  // The two unknown tactics before this one are passed over without ending the loop.
  EXPECT_EQ(skills.getById(101101)->SeverId, 5);
  EXPECT_EQ(info.bOsa, 1);
}

TEST_F(PlayerFillTest, WhatIsNoPlayerEndsTheFill) {
  for (const char* broken : {R"({"level": 1, "username": "赵", "chenghao": ""})",
                             R"({"level": 0, "username": "赵", "chenghao": {}})"}) {
    SCOPED_TRACE(broken);
    // Without the reset, the name left by the first round would satisfy the check in the second.
    info = UserInfo();
    EXPECT_THROW(me.setInfo(reply(broken)), std::runtime_error);
    // The name is read before the fill gives up, so a refused reply leaves a partly filled record.
    EXPECT_EQ(info.myName, "赵");
    EXPECT_EQ(info.bOsa, 0);
  }
}

}  // namespace
}  // namespace model
