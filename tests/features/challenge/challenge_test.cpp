/*
 * Tests guild challenges on two levels. The first group drives single windows with hand-written
 * replies and checks the toasts, the texts and the commands sent. The second plays whole sessions
 * against a server, from the declaration to the reward in the mail. The table at the end lists,
 * for each command, how a player gets to the point of sending it.
 */
#include "core/public_data.h"
#include "model/divine_generals.h"
#include "support/dead_ends.h"
#include "support/dialog_fixture.h"

namespace {

using namespace std::chrono_literals;

struct ChallengeTest : DialogFixture {
  ChallengeTest()
      : DialogFixture({"qvmingmenwin", "qvmingmennaduwin", "qvmjcanzhanwin", "qvmjzhankuangwin"}) {}

  // Opens the dialog with the given data, lets half a second pass and taps the button. Whatever
  // the guild's level and post allow must be set before the call.
  void declare(model::QVShenjiangData general) {
    core::openWindow("qvmingmennaduwin", std::move(general));
    pass(500ms);
    tapOn("btn_declare");
  }
  // Returns a copy, so a test may change the general's terms without touching the library.
  static model::QVShenjiangData general(int id) {
    return *model::QVShenjiangLib::getInstance().getData(id);
  }
};

// The fixture's guild id is left as it is here; the next test has to set one before the page asks
// the server anything.
TEST_F(ChallengeTest, WithoutAGuildThePageAsksNothing) {
  core::openPage("qvmingmenwin");
  EXPECT_EQ(toasts(), "8 请先加入军团|");
  EXPECT_EQ(commands(), "");
}

TEST_F(ChallengeTest, AMemberSignsUpOnce) {
  info.clanid = 8;
  core::openPage("qvmingmenwin");
  answer(R"({"ret":0,"isxz":1,"isbaom":0,"fbid":6,"stageid":6,"baomc":4})");
  EXPECT_EQ(texts({"scalin_2", "scalin_5"}), "神·吕布() 已报名人数：4 ");
  // After each of the two refusals the button must send again. The third reply marks him as signed
  // up, so the fourth tap gives a toast without a command, and the count goes from 4 to 5 with no
  // new page data.
  for (const char* reply : {R"({"ret":2})", R"({"ret":3})", R"({"ret":0,"isbaom":1})"}) {
    tapOn("scalin_4");
    EXPECT_EQ(commands(), "s_sjtz_bm ");
    answer(reply);
  }
  tapOn("scalin_4");
  // The toasts of all four taps are compared together, which also checks their order.
  EXPECT_EQ(toasts(),
            "8 军团眼下没有可报名的挑战|8 你已经报过名了|8 报名成功|8 你已报名，静候开战|");
  EXPECT_EQ(commands(), "");
  EXPECT_EQ(texts({"scalin_5"}), "已报名人数：5 ");
}

// One condition fails at a time. Post 2 is refused; post 3 passes, and then level 3 is too low for
// general 5. The last case goes back to general 1 with a reward that is not accepted, so no
// command may go out.
TEST_F(ChallengeTest, DeclaringNeedsThePostTheGuildsLevelAndAKnownReward) {
  info.clanleve = 3;
  info.clanpost = 2;
  declare(general(1));
  EXPECT_EQ(toasts(), "8 只有团长和副团长可以宣战|");
  info.clanpost = 3;
  declare(general(5));
  EXPECT_EQ(toasts(), "8 军团等级不足，还不能挑战这位神将|");
  EXPECT_EQ(sentOf({"XuanzhanOver"}), "XuanzhanOver ");
  model::QVShenjiangData unknown = general(1);
  // The reward is replaced in all difficulties, so the result doesn't depend on which of them the
  // tapped button belongs to.
  for (auto& terms : unknown.nadu) terms.getitem = "7,60,20";
  declare(unknown);
  EXPECT_EQ(commands(), "");
}

// Results 5, 6 and 7 have a text each, while result 1 and an error reply without a result share
// the general one. XuanzhanOver is expected after each of them.
TEST_F(ChallengeTest, EachRefusalOfADeclarationHasItsToastAndClosesTheDialog) {
  info.clanleve = info.clanpost = 4;
  for (const auto& [reply, key] : {std::pair(R"({"ret":5})", "qv_ac_86"),
                                   {R"({"ret":6})", "qv_ac_87"},
                                   {R"({"ret":7})", "qv_ac_88"},
                                   {R"({"ret":1})", "qv_ac_89"},
                                   {R"({"errorNum":9999})", "qv_ac_89"}}) {
    declare(general(8));
    // Reading the commands here doesn't use them up: both checks look at the same one. The stage
    // id between the two parts is left open.
    EXPECT_TRUE(commands().starts_with("s_sjtz_xz&fbid=8&stageid="));
    EXPECT_TRUE(commands().ends_with("&t=1 "));
    answer(reply);
    EXPECT_EQ(toasts(), "8 " + core::Language::getstr(key) + "|");
    EXPECT_EQ(sentOf({"XuanzhanOver"}), "XuanzhanOver ");
  }
}

// Marks 1 and 2 both count, so the three rows give two joined and one absent.
TEST_F(ChallengeTest, AnyMarkButZeroCountsAsJoined) {
  core::openWindow("qvmjcanzhanwin");
  answer(R"({"ret":0,"czmd":[{"isbm":1},{"isbm":0},{"isbm":2}]})");
  EXPECT_EQ(texts({"text_joined", "text_absent"}), "已报名：2人 未报名：1人 ");
}

// The first eight digits of the time, 20150817, become the date 2015-08-17, and a result of 0
// shows the mark of a lost fight. The flag of a running fight is set by hand, since the replay has
// to be refused before it sends its event.
TEST_F(ChallengeTest, NoReplayBeginsDuringAnotherFight) {
  core::openWindow("qvmjzhankuangwin");
  answer(R"({"ret":0,"log":[{"fbname":"神·马超","tztime":"20150817200000","jieguo":0}]})");
  EXPECT_EQ(texts({"text_time"}), "2015-08-17 ");
  EXPECT_TRUE(shownAs(stage, "image_lost"));
  core::PublicData::getInstance().isWar = true;
  tapOn("btn_replay");
  EXPECT_EQ(toasts(), "8 请等待当前战斗结束，再进行操作|");
  EXPECT_EQ(sentOf({"StarMingmenFBWAR"}), "");
}

void toTheAltar(Play& play) {
  play.tap("mainwin", "btn_6");
}

// Index 1 picks the second declare button. The player must already be at the altar, and the stage
// that is selected when its window opens is the one declared.
void declareTheSecondDifficulty(Play& play) {
  play.tap("qvmingmenwin", "scalin_4");
  play.tap("qvmingmenstagewin", "btn_choose");
  play.tap("qvmingmennaduwin", "btn_declare", 1);
}

using ChallengePlayedTest = PlayedFixture;

// Follows one challenge through its whole life: declaration, report, replay and reward. Each step
// needs the state left by the one before, so their order can't be changed.
TEST_F(ChallengePlayedTest, TheVeteranDeclaresAndWatchesTheFightAfterItsHour) {
  enter();
  const auto souls = [] { return me().packlib_new.getCountByItemid(51018); };
  // The count is taken before the declaration, because the veteran may already own some. The mail
  // must add exactly two.
  const int before = souls();
  toTheAltar(*this);
  declareTheSecondDifficulty(*this);
  EXPECT_TRUE(dialogs().empty());
  EXPECT_EQ(text("qvmingmenwin", "scalin_2"), "神·马超(普通)");

  // The fight's report exists only after its hour, so the time is moved on before the window is
  // opened.
  order("later 57600");
  tap("qvmingmenwin", "scalin_7");
  EXPECT_EQ(lastReply("s_sjtz_jqzk").list("log").size(), 7u);
  EXPECT_EQ(text("qvmjzhankuangwin", "text_name"), "神·马超");
  tap("qvmjzhankuangwin", "btn_replay");
  EXPECT_TRUE(dialogs().empty());
  // The replay asks for its stages one after another. The wait ends when the third is requested,
  // and its reply must be marked as the last and as won.
  until([&] { return commands().find("&stage=3") != std::string::npos; }, 5min);
  EXPECT_EQ(lastReply("s_sjtz_cklx").integer("islast"), 1);
  EXPECT_EQ(lastReply("s_sjtz_cklx").text("warresult"), "win");
  // The replay has to run out before he goes home, as the mail is opened from the bar.
  until([] { return !core::PublicData::getInstance().isWar; }, 5min);
  goHome();
  tap("bar", "btYoujia");
  tap("youxiang", "lingqubtu");
  EXPECT_EQ(souls(), before + 2);
  expectToAgreeWithTheServer();
}

// A refusal and a reply without any result must both leave the player free: no cover and no
// running fight. If the flag stayed set, the next replay would be refused on the client. The third
// try gets no prepared reply and must succeed.
TEST_F(ChallengePlayedTest, AReplayThatIsRefusedOrFailsCanBeTriedAgain) {
  enter();
  const auto replay = [this] {
    open("qvmjzhankuangwin");
    tap("qvmjzhankuangwin", "btn_replay");
    pass(std::chrono::seconds{10});
  };
  for (const char* reply : {R"({"ret":1})", "{}"}) {
    answerNext("s_sjtz_cklx", reply);
    replay();
    EXPECT_FALSE(covered() || core::PublicData::getInstance().isWar) << reply;
  }
  EXPECT_NE(logged().find("RET_ERROR"), std::string::npos) << "the refusal is reported";
  replay();
  EXPECT_EQ(lastReply("s_sjtz_cklx").ret(), 0);
}

// Here reach brings the player to the window and send makes the tap that issues the command. The
// same button scalin_4 starts a declaration after a plain arrival, but sends the sign-up after the
// order "declare 2".
const DeadEnd CHALLENGE_COMMANDS[] = {
    {.command = "s_sjtz_dk", .window = "qvmingmenwin", .send = toTheAltar},
    {.command = "s_sjtz_xz",
     .window = "qvmingmenwin",
     .reach = toTheAltar,
     .send = declareTheSecondDifficulty,
     .once = true},
    {.command = "s_sjtz_bm",
     .window = "qvmingmenwin",
     .arrival = {.orders = {"declare 2"}},
     .reach = toTheAltar,
     .send = [](Play& play) { play.tap("qvmingmenwin", "scalin_4"); },
     .once = true},
    {.command = "s_sjtz_czmd",
     .window = "qvmjcanzhanwin",
     .send = [](Play& play) { play.open("qvmjcanzhanwin"); }},
    {.command = "s_sjtz_jqzk",
     .window = "qvmjzhankuangwin",
     .send = [](Play& play) { play.open("qvmjzhankuangwin"); }},
};
NO_DEAD_END(challenge, CHALLENGE_COMMANDS);

}  // namespace
