/*
 * Plays the guild war from the player's side: taps lead to the war page, and the checks read the
 * texts, toasts and windows that result. Tests that need a certain state queue a reply before the
 * page asks for it, while the others take the server's own. The table at the end lists for each
 * command the window and the taps that send it, and hands them to the dead end check.
 */
#include "core/language.h"
#include "core/public_data.h"
#include "features/guild_war/commands.h"
#include "resources/res_lib.h"
#include "support/dead_ends.h"

namespace {

using namespace std::chrono_literals;

constexpr const char* WAR = "qvjuntuanwin";
constexpr const char* WAR_RANKING = "Juntuanzhanpaihang";

void toTheWar(Play& play) {
  play.tap("mainwin", "btn_9");
}

struct GuildWarPlayedTest : PlayedFixture {
  // Goes home first, so that the tap opens the page anew and uses up the queued reply. That lets a
  // test call it repeatedly in a loop.
  void openWith(const std::string& reply) {
    goHome();
    answerNext("s_gang_waropen", reply);
    toTheWar(*this);
  }
};

TEST_F(GuildWarPlayedTest, TheVeteranWatchesABattleToItsEnd) {
  enter();
  toTheWar(*this);
  tap(WAR, "button_53");
  // A reference, not a copy: both waits below must see the flag change.
  const bool& isWar = core::PublicData::getInstance().isWar;
  EXPECT_TRUE(shows("qvwarwindow"));
  until([&] { return isWar; });

  open(WAR);
  // Throws away the toasts collected so far, so that the next check sees just the refusal.
  toasts();
  tap(WAR, "button_53", 1);
  EXPECT_EQ(toasts(), core::Language::getstr("qv_ac_288") + "|");
  tap("bar", "btFight");
  until([&] { return !isWar; }, std::chrono::minutes{5});
  EXPECT_EQ(lastReply("s_gang_warlx").integer("islast"), 1);
  expectToAgreeWithTheServer();
}

TEST_F(GuildWarPlayedTest, TheScheduleShowsEachStateAndAMissingOneIsStillToCome) {
  enter();
  // The empty third entry and the absent fifth both read 未开始, while the 3 in fourth place reads
  // 轮空.
  openWith(R"({"ret":0,"bmis":"0,2,,3"})");
  std::string states;
  for (int row = 0; row < 5; ++row) states += text(WAR, "text_status", row) + " ";
  EXPECT_EQ(states, "未报名 未报名 未开始 轮空 未开始 ");  // the second battle has its button
  EXPECT_EQ(text(WAR, "text_time", 4), "下周二·首阵");
  EXPECT_FALSE(shows(WAR, "text_clanname"));
}

TEST_F(GuildWarPlayedTest, ASignUpIsRefusedForTheFirstReasonThatHolds) {
  enter();
  // Each case pairs a reply and a guild post with the refusal expected. The last two share their
  // reply and differ in the post alone: post 1 hears that of isend, post 2 is turned away before
  // isend counts.
  const std::tuple<const char*, int, const char*> cases[] = {
      {R"({"ret":0,"istaot":1,"isbm":1})", 3, "qv_ac_452"},
      {R"({"ret":0,"istaot":1})", 3, "qv_ac_453"},
      {R"({"ret":0,"isbm":1,"isend":1})", 1, "qv_ac_454"},
      {R"({"ret":0,"isend":1})", 1, "qv_ac_455"},
      {R"({"ret":0,"isend":1})", 2, "qv_ac_200"},
  };
  for (const auto& [reply, position, refusal] : cases) {
    info().clanpost = position;
    openWith(reply);
    tap(WAR, "btn_baoming");
    EXPECT_EQ(toasts(), core::Language::getstr(refusal) + "|");
  }
}

TEST_F(GuildWarPlayedTest, ASecondRankingReplacesTheFirst) {
  enter();
  toTheWar(*this);
  tap(WAR, "btn_paihang");
  EXPECT_EQ(text(WAR_RANKING, "title"), "积分排行");
  // The row's second and third fields, 旧部 and 9, are the ones that appear in the list; the leading
  // 5 doesn't.
  answerNext("s_gang_sqrank", R"({"ret":0,"rank":["5,旧部,9,0"]})");
  guild_war::rank_jifenlistshangqi();
  settle();
  EXPECT_EQ(text(WAR_RANKING, "title"), "上期排行");
  EXPECT_EQ(text(WAR_RANKING, "container"), "旧部|9");
}

TEST_F(GuildWarPlayedTest, TheLastSeasonGoesWhereItWasAskedForLast) {
  enter();
  toTheWar(*this);
  // Holds the first reply back long enough for the other window to ask for the same ranking. When
  // the replies have come, the war's own ranking must not open on top.
  delayReply(5s);
  tap(WAR, "btn_shangqi");
  open("paihangwin", core::Fields(platform::Json{{"type", "3"}}));
  pass(6s);
  EXPECT_FALSE(shows(WAR_RANKING));
  EXPECT_NE(text("paihangwin").find("陷阵营"), std::string::npos) << text("paihangwin");
}

// An atlas has textures while its page is open and none once the player is home again.
TEST_F(GuildWarPlayedTest, BothPagesGiveTheirAtlasesBack) {
  enter();
  for (const auto& [page, atlas] : {std::pair{WAR, "jutuanzhan"}, {"Group", "jutuan"}}) {
    open(page);
    EXPECT_FALSE(resources::ResLib::getInstance().getTextures(atlas, "").empty());
    goHome();
    EXPECT_TRUE(resources::ResLib::getInstance().getTextures(atlas, "").empty());
  }
}

// Where opening the page already sends the command, send does it all; the others first reach the
// page and then tap. Signing up also needs the alert's ok_btn before anything goes out.
const DeadEnd GUILD_WAR_COMMANDS[] = {
    {.command = "s_gang_waropen", .window = WAR, .send = toTheWar},
    {.command = "s_gang_warbm",
     .window = WAR,
     .arrival = {.orders = {R"(veteran {"groupid": 11, "groupname": "桃园"})"}},
     .reach = toTheWar,
     .send =
         [](Play& play) {
           play.tap(WAR, "btn_baoming");
           play.tap("alert", "ok_btn");
         },
     .once = true},
    {.command = "s_gang_jfrank",
     .window = WAR,
     .reach = toTheWar,
     .send = [](Play& play) { play.tap(WAR, "btn_paihang"); }},
    {.command = "s_gang_sqrank",
     .window = WAR,
     .reach = toTheWar,
     .send = [](Play& play) { play.tap(WAR, "btn_shangqi"); }},
};
NO_DEAD_END(guild_war, GUILD_WAR_COMMANDS);

}  // namespace
