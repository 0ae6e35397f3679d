/*
 * Tests the team dialogs and commands without a server: rows are put straight into the team store,
 * a dialog or function is used, and the command, the toasts and the sent events are compared. The
 * store is a singleton that outlives a single test, so each team test fills the lists it relies
 * on. The last two cases look at the gallery of sets and at the dungeon list.
 */
#include "core/language.h"
#include "features/team/commands.h"
#include "model/team.h"
#include "model/team_dungeons.h"
#include "support/dialog_fixture.h"

namespace {

struct TeamDialogsTest : DialogFixture {
  model::TeamLibQV& store = model::TeamLibQV::getInstance();

  TeamDialogsTest() : DialogFixture({"zuduishangzhen", "zuiduiliuyanAlert", "taozhuangtujian"}) {
    // The player's own id. Rows with sid 7 are himself, whether the id comes as a number or as
    // text.
    info.sid = "7";
  }

  static team::Rows roles(const std::vector<int>& ids) {
    team::Rows rows;
    for (const int id : ids) rows.emplace_back(platform::Json{{"sid", id}});
    return rows;
  }
};

TEST_F(TeamDialogsTest, TheDeploymentKeepsTheMatesPlacesAndMovesTheHiresUp) {
  // Two places belong to the mates and the hires follow, with zeros up to at least four. With
  // mates 11 and 12 and "12,22" deployed, 11 leaves a 0, 12 keeps the second place, 21 is passed
  // over and 22 moves up: 0,12,22,0. The order inside the deployed text has no effect, as the
  // third case shows.
  const struct {
    std::vector<int> members, hires;
    const char *deployed, *sent;
  } cases[] = {{{}, {}, "", "0,0,0,0"},
               {{7, 11, 12}, {21, 22}, "12,22", "0,12,22,0"},
               {{11, 7}, {21, 22}, "22,21,11", "11,0,21,22"},
               {{7}, {21, 22, 23}, "21,22,23", "0,0,21,22,23"}};
  for (const auto& each : cases) {
    store.list1 = roles(each.members);
    store.list2 = roles(each.hires);
    store.setShangzhenlist(each.deployed);
    core::openWindow("zuduishangzhen");
    tapOn("queren_btn");
    EXPECT_EQ(commands(), std::string("zd_sz&ids=") + each.sent + " ");
    answer(R"({"ret":0,"ids":"5,0,0"})");
    EXPECT_TRUE(store.isshangzhen(5) && info.szcount == 3);
  }
}

TEST_F(TeamDialogsTest, AKickRemovesWhomTheReplyNamesAndLeavingEndsTheHires) {
  store.list1 = roles({7, 11, 12});
  store.list2 = roles({21});
  team::team_kick(11);
  EXPECT_EQ(commands(), "zd_kick&otherid=11 ");
  // Deliberately names another than the one asked for: 12 goes and 11 stays.
  answer(R"({"ret":0,"otherid":"12"})");
  EXPECT_EQ(store.list1.back().integer("sid"), 11);
  team::team_kick(11);
  // Without 11 he would be alone, so the team's list is emptied altogether. The hire 21 and his
  // place stay until the player leaves.
  answer(R"({"ret":0,"otherid":11,"szsids":"0,0,21,0"})");
  EXPECT_EQ(sentOf({"Team_show_team_create_new", "Team_delete"}),
            "Team_show_team_create_new Team_delete ");
  EXPECT_TRUE(store.list1.empty() && store.hasHired("21") && store.isshangzhen(21));
  team::team_leave();
  answer(R"({"ret":0})");
  EXPECT_TRUE(store.list2.empty());
}

TEST_F(TeamDialogsTest, TheListsAreAskedForOnceAndAnEmptySeekingListTellsNothing) {
  std::size_t proposed = 0;
  const auto heard = bus.addEventListener(team::TEAM_AUTO_LIST,
                                          [&](const team::Rows& rows) { proposed = rows.size(); });
  for (int twice = 0; twice < 2; ++twice) {
    team::team_autolist();
    team::team_applylist();
  }
  EXPECT_EQ(commands(), "zd_autolist zd_applylist ");
  // The answers go to the waiting commands in the order in which those were sent. One of the three
  // rows is dropped as his own, which leaves 2.
  answer(R"({"ret":0,"list":[{"sid":"7"},{"sid":8},{"sid":7}]})");
  answer(R"({"ret":0,"list":""})");
  EXPECT_EQ(proposed, 2u) << "only the first of his own rows goes";
  EXPECT_EQ(sentOf({"Team_apply_list"}), "");
}

TEST_F(TeamDialogsTest, ThePromptIsNeverSentAsAMessage) {
  core::openWindow("zuiduiliuyanAlert");
  tapOn("btn_baochun");
  EXPECT_EQ(commands(), "");
  EXPECT_EQ(toasts(), "8 " + core::Language::getstr("qv_ac_727") + "|");
  EXPECT_TRUE(dialog("zuiduiliuyanAlert"));
}

TEST_F(TeamDialogsTest, TheGalleryStopsAtBothEnds) {
  core::openWindow("taozhuangtujian");
  tapOn("btn_lift");
  EXPECT_EQ(texts({"lv_name_text", "text_biaoti1", "tao_0_3", "tao_0_4"}),
            "30级套装 砂尘套装 砂尘套装效果 砂尘套装-戒指  ");
  // The last page is 34 steps from the first, so 36 taps go two too far. If those were counted,
  // one step back would not show the page before the last.
  for (int page = 0; page < 36; ++page) tapOn("btn_right");
  tapOn("btn_lift");
  EXPECT_EQ(texts({"lv_name_text", "tao_2_2", "tao_2_3"}), "195级套装 永恒套装-铠甲  ");
}

TEST_F(TeamDialogsTest, ADungeonsShortNameEndsAtItsColon) {
  const auto& dungeons = model::ZuduiFbLibQV::getInstance().list;
  // Stops the test here if the list is wrong, because front() and back() may not be called on an
  // empty one.
  ASSERT_EQ(dungeons.size(), 18u);
  EXPECT_EQ(dungeons.front().shortName(), "三英战吕布");
  EXPECT_EQ(dungeons.back().shortName(), "三分归晋");
}

}  // namespace
