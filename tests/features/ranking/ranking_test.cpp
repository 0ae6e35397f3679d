/*
 * Plays the ranking window through its tabs: when a list is asked for, when it is kept and what
 * shows while it is missing. A list is kept after a good reply and asked for again after a refused
 * one, so the tests compare the commands sent with the words shown. commands() hands over what was
 * sent since it was last read, so a bare call serves to clear it.
 */
#include "core/public_data.h"
#include "features/ranking/commands.h"
#include "support/dead_ends.h"

namespace {

using namespace std::chrono_literals;

constexpr const char* RANKINGS = "paihangwin";

struct RankingPlayedTest : PlayedFixture {
  bool lists(const std::string& words) { return text(RANKINGS).find(words) != std::string::npos; }
};

TEST_F(RankingPlayedTest, EachListIsAskedForOnceAndAFaceLeadsToItsProfile) {
  enter();
  tap("bar", "btPaihang");
  for (const char* tab : {"tab1", "tab2", "tab0", "tab1"}) tap(RANKINGS, tab);
  // The window opens on tab0 with type 3; tab1 asks for 2 and tab2 for 1. The second visits to
  // tab0 and tab1 send nothing.
  EXPECT_EQ(commands(), "rank&t=3 rank&t=2 rank&t=1 ");
  EXPECT_TRUE(lists("关山月"));
  tap(RANKINGS, "tab2");
  tap(RANKINGS, "face");
  EXPECT_TRUE(shows("chakanfriendinfo"));
}

TEST_F(RankingPlayedTest, ARefusedListLeavesNoRowsAndItsTabAsksAgain) {
  enter();
  open(RANKINGS);
  answerNext("rank", R"({"ret":1})");
  tap(RANKINGS, "tab1");
  EXPECT_FALSE(shows(RANKINGS, "face"));
  tap(RANKINGS, "tab1");
  EXPECT_TRUE(lists("关山月"));
  commands();
  tap(RANKINGS, "tab0");
  tap(RANKINGS, "tab1");
  EXPECT_EQ(commands(), "");
}

TEST_F(RankingPlayedTest, AnEarlierListDoesNotStandUnderANewTab) {
  enter();
  open(RANKINGS);
  delayReply(8s);
  tap(RANKINGS, "tab1");
  // The reply is held back for 8 seconds, and until it comes the tab must stay empty rather than
  // show the list of tab0.
  EXPECT_FALSE(shows(RANKINGS, "face"));
  pass(9s);
  EXPECT_TRUE(lists("关山月"));
}

TEST_F(RankingPlayedTest, GuildsComeAsTextsAndOnlyTwentyAreKept) {
  enter();
  open(RANKINGS);
  platform::Json guilds;
  for (int n = 1; n <= 25; ++n) guilds.push_back("0,营" + std::to_string(n) + ",70,9");
  answerNext("s_gang_sqrank", platform::Json{{"ret", 0}, {"rank", guilds}}.dump());
  core::send(ranking::RANK_GUOJIA_SELSCT);
  settle();
  EXPECT_TRUE(lists("<营1>|70"));
  // Scrolls past the end, so that a 21st row would come into view if it had been kept.
  scroll(RANKINGS, 10'000);
  EXPECT_TRUE(lists("<营20>"));
  EXPECT_FALSE(lists("<营21>"));
}

TEST_F(RankingPlayedTest, OneChannelAsksForEachConsentOnceAndCancelClosesTheWindow) {
  enter();
  core::PublicData::getInstance().Loginplatform = "anysdk";
  // With the three orders at 0 the player has not agreed yet, so each of these tabs asks first.
  // The consent goes out with the same number as the list it opens, and before it.
  info().order_zdl = info().order_coin = info().order_level = 0;
  tap("bar", "btPaihang");
  tapText("alert", "确定");
  tap(RANKINGS, "tab1");
  tapText("alert", "确定");
  tap(RANKINGS, "tab0");
  tap(RANKINGS, "tab1");
  EXPECT_EQ(commands(), "setshowrank&index=3 rank&t=3 setshowrank&index=1 rank&t=2 ");
  EXPECT_FALSE(covered());
  answerNext("s_gang_sqrank", R"({"ret":1})");
  tap(RANKINGS, "tab3");
  // A refused list is not an empty one, so the notice for an empty list must not appear.
  EXPECT_FALSE(lists("榜上尚无"));
  tap(RANKINGS, "tab2");
  tapText("alert", "取消");
  EXPECT_TRUE(dialogs().empty());
}

TEST_F(RankingPlayedTest, AMemberComesToTheGuildsFromHisHall) {
  enter();
  tap("bar", "btClan");
  tap("Group", "paiming");
  EXPECT_EQ(text(RANKINGS, "textarea_2"), "军团");
  EXPECT_TRUE(lists("<"));
}

TEST_F(RankingPlayedTest, SoDoesAPlayerWithoutAGuildFromTheirList) {
  enter({.player = "newcomer", .orders = {"recruit 35"}});
  tap("bar", "btClan");
  tap("Groupno", "button_paihang");
  EXPECT_EQ(text(RANKINGS, "textarea_2"), "军团");
  EXPECT_TRUE(lists("<"));
}

const DeadEnd RANKING_COMMANDS[] = {
    {.command = "rank",
     .window = RANKINGS,
     .send = [](Play& play) { play.tap("bar", "btPaihang"); }},
};
NO_DEAD_END(ranking, RANKING_COMMANDS);

}  // namespace
