/*
 * Checks the root record's handling of other players, of time spent away and of daily hints.
 * Looking at a friend makes getMyData answer with that friend until setOtherDataNull, and a war
 * opponent is kept in a record of its own. ServerTimeStop and ServerTimeUpdate are called as a
 * pair around an absence.
 */
#include "model/jdata.h"

#include "support/player_fixture.h"
#include "support/server_actions.h"

namespace model {
namespace {

using namespace std::chrono_literals;

struct JDataTest : PlayerFixture {
  AskedActions commands;
};

TEST_F(JDataTest, AnotherPlayerIsLookedAtAndForgotten) {
  const auto profile = [](const char* name, const char* item) {
    return core::Fields(platform::Json{{"username", name},
                                       {"level", 7},
                                       {"chenghao", platform::Json::object()},
                                       {"stime", 500},
                                       {"zb", {{{"itemid", item}}}}});
  };
  root.setFriendData(profile("关羽", "12111"));
  EXPECT_EQ(root.getMyData().info.myName, "关羽");
  root.setOtherDataNull();
  EXPECT_EQ(&root.getMyData(), &me);
  EXPECT_THROW(root.getOtherData(), std::logic_error);

  root.setFriendData(profile("张飞", "12122"));
  ASSERT_EQ(root.getOtherData().packlib_new.list.size(), 1U);
  EXPECT_EQ(root.getOtherData().packlib_new.list[0]->itemid, 12122);
  // The visited player's reply also carries the server's time, and it is taken over from there.
  EXPECT_EQ(keys.ServerTime, 500U);
}

TEST_F(JDataTest, AnOpponentOfTheOlderTownBringsHisPeopleAndHisBag) {
  const CharDataLib models;
  OlderItemLib items;
  readDocument(R"(<main><items><item id="7"/></items></main>)",
               [&](auto document) { items.init(document); });
  // This leftover must be gone after the fill, otherwise the size below would be 2.
  root.getWarUserData().man[9] = {};
  root.setWarUserData(reply(R"({"username": "吕布", "level": 7, "chenghao": {},
      "chardata": [{"cid": 1}],
      "packitem": [{"itemkey": "k", "itemid": 7}, {"itemkey": "l", "itemid": 8}]})"));
  const MyGameData& opponent = root.getWarUserData();
  EXPECT_EQ(opponent.info.myName, "吕布");
  EXPECT_EQ(opponent.man.size(), 1U);
  // The catalogue above knows item 7 alone, so the row with item 8 does not reach the bag.
  EXPECT_TRUE(opponent.packlib.findBykey("k") && !opponent.packlib.findBykey("l"));
}

TEST_F(JDataTest, OnlyWhoHasANamePauses) {
  const auto away = [&] {
    sent.clear();
    root.ServerTimeStop();
    root.ServerTimeUpdate();
    return sent;
  };
  info.isFirst = true;
  EXPECT_TRUE(away().empty());
  info.isFirst = false;
  EXPECT_EQ(away(), (std::vector<std::string>{"StopWarProess", "ResetWarProess", "hide_busy"}));
}

TEST_F(JDataTest, TimeAwayCountsOnceAlsoIfThePhoneSleptForAPartOfIt) {
  keys.ServerTime = 1000;
  double expected = root.serverTime();
  // The clock's own advance and timeAdd cover the same absence and must not be summed. With 20
  // seconds awake and 60 reported, the time grows by 60, not 80.
  for (const auto awake : {0s, 20s, 60s, 61s}) {
    root.ServerTimeStop();
    clock.advance(awake);
    root.timeAdd = 60;
    root.ServerTimeUpdate();
    EXPECT_NEAR(root.serverTime(), expected += 60, 1) << awake.count();
  }
}

TEST_F(JDataTest, AHintOfTheDayWaitsAMinuteAndComesOnce) {
  EXPECT_FALSE(root.canCharHint("marry"));
  keys.ServerTime = 60;
  EXPECT_TRUE(root.canCharHint("marry"));
  EXPECT_FALSE(root.canCharHint("day")) << "it holds the day";
  root.saveClientData("marry", "1");
  // Another minute has passed, so it is the saved "1" that holds the hint back, not the wait.
  keys.ServerTime = 120;
  EXPECT_FALSE(root.canCharHint("marry"));
}

}  // namespace
}  // namespace model
