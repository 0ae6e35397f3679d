/*
 * Plays the team pages from the first tap to the server's record: forming a team, deploying it,
 * fighting in dungeons, seeking a team, writing on its board and leaving it. Several tests replace
 * a reply or act just before or after it, to see that a refusal, an error or a hasty tap costs the
 * player nothing. Others write into the client's own state and check what the windows make of it.
 * The table at the end lists the team's commands, each with the steps that lead to it and the one
 * that sends it.
 */
#include "../bag/taps.h"
#include "../battle/taps.h"
#include "../equipment/taps.h"
#include "app/client.h"
#include "core/entry_events.h"
#include "core/events.h"
#include "core/language.h"
#include "core/snsdata.h"
#include "display/image.h"
#include "features/team/commands.h"
#include "model/jdata.h"
#include "model/tasks.h"
#include "model/team.h"
#include "support/dead_ends.h"
#include "taps.h"
#include "ui/widgets/button.h"

namespace {

using namespace std::chrono_literals;
using namespace team_taps;

struct TeamPlayedTest : PlayedFixture {
  void expectTheSameTeamOnTheServer() {
    expectToAgreeWithTheServer();
    const core::Fields server = serverRecord();
    EXPECT_EQ(server.integer("zdcount"), info().zuduicount);
    EXPECT_EQ(server.integer("szcount"), info().szcount);
    EXPECT_EQ(server.integer("fbteamwinc"), info().fbteamwinc);
    EXPECT_EQ(server.integer("fbteambuyc"), info().fbteambuyc);
    // Compares the deployment place by place, so a right set of mates in another order fails too.
    EXPECT_EQ(core::splitToKeep(server.text("szsids"), ','),
              model::TeamLibQV::getInstance().sz_list);
  }

  // Expects the team page to be open, and leaves it so: the invitation has to close the list of
  // candidates and the player's page by itself.
  void inviteTheFirstBy(const char* button) {
    tap(PAGE, button);
    tap(MATCHING, "face");
    tap("chakanfriendinfo", "zudui_btn");
    EXPECT_TRUE(dialogs().empty());
  }

  void fightToTheEnd() {
    tap(PASSES, "btn_tiaozhan");
    EXPECT_TRUE(dialogs().empty());
    battle_taps::watchTheFight(*this);
  }
};

TEST_F(TeamPlayedTest, TheVeteranFormsANewTeamClearsADungeonAndForgesWithItsDrawing) {
  constexpr int NECKLACE_DRAWING = 60094;
  enter();
  toTheTeam(*this);
  EXPECT_EQ(text(PAGE, "text_level"), "Lv.2");
  tap(PAGE, "btn_kick");
  // The team of three has lost one. The second dismissal leaves the player alone, so the two
  // invitations below found a new team and its level starts from 0 again.
  EXPECT_EQ(info().zuduicount, 2);
  tap(PAGE, "btn_kick");
  expectTheSameTeamOnTheServer();

  inviteTheFirstBy("btn_pipei");
  inviteTheFirstBy("btn_find");
  EXPECT_EQ(text(PAGE, "text_level"), "Lv.0");
  tap(PAGE, "btn_chakan");
  for (int row = 0; row < 3; ++row) tap(DEPLOYMENT, "btn_tick", row);  // the hire stays behind
  tap(DEPLOYMENT, "queren_btn");
  // The mates fill the first two places, and the zeros after them show that no hire was sent
  // along.
  EXPECT_TRUE(lastReply("zd_sz").text("ids").ends_with(",0,0"));

  const int drawings = me().getPackCount(NECKLACE_DRAWING);
  toRedCliff(*this);
  tap(PASSES, "btn_pass", 1);
  EXPECT_NE(text(PASSES, "text_shuoming1").find("魅狐项链"), std::string::npos);
  // Looks the task up at each call, so that the same lambda gives its status before and after the
  // fight.
  const auto dailyTask = [] { return model::QVTaskLib::getInstance().list.at("1005")->curStatus; };
  EXPECT_NE(dailyTask(), model::QVTaskData::DONE);
  fightToTheEnd();
  EXPECT_EQ(me().getPackCount(NECKLACE_DRAWING), drawings + 1);
  EXPECT_EQ(dailyTask(), model::QVTaskData::DONE);

  toTheDungeons(*this);
  // One of the four tries went with the victory. Buying one brings the number back to 4, and the
  // new login further down must still show it.
  EXPECT_EQ(text(DUNGEONS, "text_cishu"), "剩余次数：3");
  tap(DUNGEONS, "btn_buynum");
  tap("fubenAlert", "btn_queren");
  EXPECT_EQ(text(DUNGEONS, "text_cishu"), "剩余次数：4");

  goHome();
  // Opening the drawing leads to the forge with its recipe. Forging uses it up, so the count falls
  // back to what it was before the dungeon.
  bag_taps::opening(NECKLACE_DRAWING, "R")(*this);
  tap("qvronglianwin", "compt_2");
  equipment_taps::takeTheFirstPiece(*this);
  tap("qvronglianwin", "compt_9");
  EXPECT_EQ(me().getPackCount(NECKLACE_DRAWING), drawings);
  expectTheSameTeamOnTheServer();

  // A copy, because the store's own list is filled anew by the login and would otherwise be
  // compared with itself.
  const std::vector<std::string> deployed = model::TeamLibQV::getInstance().sz_list;
  core::send(core::GAME_OTHER_START);  // back to the login
  pass(1s);
  enter();
  toTheDungeons(*this);
  EXPECT_EQ(text(DUNGEONS, "text_cishu"), "剩余次数：4");
  toTheTeam(*this);
  EXPECT_EQ(info().zuduicount, 3);
  EXPECT_EQ(model::TeamLibQV::getInstance().sz_list, deployed);
}

TEST_F(TeamPlayedTest, ACandidatesFaceLeadsToHisPageUnderItsLevelToo) {
  enter();
  open(MATCHING);
  const auto& face = part(MATCHING, "face");
  const auto level = bringIntoView(part(MATCHING, "level_text"));
  // Measured after bringIntoView, which may have scrolled the list. The level lies over the lower
  // part of the face, so a point 10 above the face's bottom edge, at the level's x, must still hit
  // the face.
  const double edge = face.toStage({0, face.extent().height}).y;
  EXPECT_TRUE(client().stage.hit({level.x, edge - 10})->isInside(face));
}

TEST_F(TeamPlayedTest, WhoTapsOnceMoreWhereHeDismissedAMateLosesNoOther) {
  enter();
  toTheTeam(*this);
  const double place = bringIntoView(part(PAGE, "btn_kick", 1)).y;
  // Set before the dismissal, so that it runs as soon as the reply is in. A button for finding
  // mates then stands in the empty place, and a second hasty tap there must open nothing.
  afterReplyTo("zd_kick", [this] { tapAtOnce(PAGE, "btn_find"); });
  tap(PAGE, "btn_kick");
  EXPECT_EQ(info().zuduicount, 2);
  EXPECT_TRUE(dialogs().empty());
  // The remaining mate's button is now the first one, but it has to stand where it stood as the
  // second. If the rows closed up, the hasty tap would dismiss him as well.
  EXPECT_EQ(bringIntoView(part(PAGE, "btn_kick")).y, place) << "the other has moved up";
}

TEST_F(TeamPlayedTest, ARefusedRunCostsNoTryAndTheNextOneIsFought) {
  enter();
  answerNext("s_fuben_team", R"({"ret":2})");
  toRedCliff(*this);
  tap(PASSES, "btn_tiaozhan");
  const std::string refusal = core::Language::getstr("qv_ac_575");
  // Each look takes the toasts away, so the refusal has to be found in the round in which it
  // arrives.
  until([&] { return toasts().find(refusal) != std::string::npos; });
  EXPECT_FALSE(covered());

  toRedCliff(*this);
  // Neither the refused run nor the way back has used up a try. The one fought next raises
  // fbteamwinc to 1.
  EXPECT_EQ(text(DUNGEONS, "text_cishu"), "剩余次数：4");
  fightToTheEnd();
  EXPECT_EQ(info().fbteamwinc, 1);
  expectToAgreeWithTheServer();
}

TEST_F(TeamPlayedTest, ARunThatMeetsAnErrorCostsNoTryAndOneThatIsLeftIsFoughtUnseen) {
  enter();
  orderAt("s_fuben_team", "error 9000");
  toRedCliff(*this);
  tap(PASSES, "btn_tiaozhan");
  std::string log;
  // logged() gives each line once, so the pieces are gathered until there is something. What the
  // client writes afterwards is then read separately below.
  until([&] { return !(log += logged()).empty(); });
  EXPECT_EQ(log, "s_fuben_team: error 9000\n");
  // The error comes in place of a battle, so the client has to end its war state itself, or the
  // window would stay covered.
  until([] { return !core::PublicData::getInstance().isWar; });
  EXPECT_FALSE(covered());
  EXPECT_NE(logged().find("the client complains"), std::string::npos);

  toRedCliff(*this);
  EXPECT_EQ(text(DUNGEONS, "text_cishu"), "剩余次数：4");
  // Leaves the battle window before its result is known. The run still counts: the player ends on
  // the main page with one victory.
  beforeReplyTo("s_fuben_team", [this] { leave("qvwarwindow"); });
  fightToTheEnd();
  EXPECT_TRUE(shows("mainwin"));
  EXPECT_EQ(info().fbteamwinc, 1);
  expectToAgreeWithTheServer();
}

TEST_F(TeamPlayedTest, ASeekerIsTakenInWritesOnTheBoardAndLeaves) {
  enter(withoutATeam());
  byTheTeamsButton("btn_qiuzu")(*this);
  tap("qiuzuxinxi", "btn_qiuzu");
  tap("qiuzuxinxi", "btn_shuaxin");
  // His own entry must head the list of seekers once it has been refreshed.
  EXPECT_EQ(text("qiuzuxinxi", "name_text"), "名号:" + info().myName);

  // A little over a minute later a team has taken the seeker in, and the team's board can be
  // reached.
  order("later 61");
  byTheTeamsButton("btn_liuyan")(*this);
  tap("liuyanban", "btn_gengxinliuyan");
  // The characters that look like markup have to come back just as they were typed.
  leaveAMessage(*this, "<b>同去&同去");
  tap(PAGE, "btn_liuyan");
  EXPECT_FALSE(shows("liuyanban", "panel_1"));
  EXPECT_EQ(text("liuyanban", "text_liuyan3"), "<b>同去&同去");
  tap("liuyanban", "close_btn");

  // As a member he can't dismiss anybody, but he can leave. Afterwards the page offers the search
  // for mates again.
  EXPECT_FALSE(shows(PAGE, "btn_kick"));
  tap(PAGE, "btn_leave");
  EXPECT_TRUE(shows(PAGE, "btn_pipei"));
  expectTheSameTeamOnTheServer();
}

TEST_F(TeamPlayedTest, TheLevelRisesEachDayAndRestsAtFive) {
  enter();
  const auto headerAtAge = [this](double seconds) {
    // The age counts from the latest addtime, that of the second row. The first row's addtime of 5
    // would make the team more than 11 days old, and a row without one must do no harm.
    const platform::Json members{{{"sid", 1}, {"addtime", 5}, {"zdl", 9}, {"username", "甲"}},
                                 {{"sid", 2}, {"addtime", 1'000'000 - seconds}},
                                 {{"sid", 3}, {"zdl", 9}, {"username", "丙"}},
                                 {{"sid", 4}, {"addtime", 5}, {"zdl", 99}}};
    // Opening the page loads the real team, so the rows and the server's time are put in after
    // that, and the event makes the page draw itself from them.
    open(PAGE);
    model::TeamLibQV::getInstance().list1 =
        core::Fields(platform::Json{{"list", members}}).list("list");
    core::snsdata::getInstance().ServerTime = 1'000'000;
    core::send(team::TEAM_SHOW_TEAM_CREATE_NEW);
    return text(PAGE, "text_level") + text(PAGE, "time_text");
  };
  constexpr double DAY = 86'400;
  // Two full days give level 2, and half a day is left until the third. A join time that lies in
  // the future counts as age 0, which leaves the full 24 hours.
  EXPECT_EQ(headerAtAge(2.5 * DAY), "Lv.2(距下次升级:12:00:00)");
  EXPECT_EQ(text(PAGE, "text_name"), "甲");
  EXPECT_EQ(headerAtAge(-DAY), "Lv.0(距下次升级:24:00:00)");
  EXPECT_EQ(headerAtAge(7 * DAY), "Lv.5(距下次升级:00:00:00)");

  headerAtAge(2.5 * DAY);
  core::send(core::STOP_WAR_PROCESS);
  // The time spent in a battle is added when it ends: 2.5 and 0.75 days make 3.25, so level 3 with
  // 18 hours to go.
  model::JData::getInstance().timeAdd = 0.75 * DAY;
  core::send(core::RESET_WAR_PROCESS);
  EXPECT_EQ(text(PAGE, "text_level") + text(PAGE, "time_text"), "Lv.3(距下次升级:18:00:00)");

  // Starts two seconds before the full day and lets three ticks pass. After day five the clock
  // runs once more from 24 hours, and after day six it stays at zero. The level is 5 both times.
  for (const auto& [days, left] : {std::pair(5, "23:59:59"), std::pair(6, "00:00:00")}) {
    headerAtAge(days * DAY - 2);
    pass(3500ms);
    EXPECT_EQ(text(PAGE, "text_level"), "Lv.5");
    EXPECT_EQ(text(PAGE, "time_text"), std::string("(距下次升级:") + left + ")");
  }
}

TEST_F(TeamPlayedTest, DungeonsAndTriesAreRefusedInTheirOrder) {
  enter();
  toTheDungeons(*this);
  // Empties both records first, so that the toasts returned belong to this tap alone, and makes
  // sure that the client refused without asking the server.
  const auto refusal = [this](const char* window, const char* button, int nth = 0) {
    toasts();
    commands();
    tap(window, button, nth);
    EXPECT_EQ(commands(), "");
    return toasts();
  };
  const auto words = [](const char* key) { return core::Language::getstr(key) + "|"; };
  EXPECT_EQ(refusal(DUNGEONS, "btn_face", 4), words("qv_ac_294"));
  info().fbteamwinc = 4;
  // The same face as above gives another reason now, so the spent tries are checked before the
  // dungeon itself.
  EXPECT_EQ(refusal(DUNGEONS, "btn_face", 4), words("qv_ac_83"));

  info().fbteambuyc = 1;
  info().money = 79;
  tap(DUNGEONS, "btn_buynum");
  // A try costs 80 here and he has 79. The question stays open after the refusal and has to be
  // cancelled by hand.
  EXPECT_EQ(refusal("fubenAlert", "btn_queren"), "金币不足80|");
  tap("fubenAlert", "btn_quxiao");
  // Three purchases are the limit, and this is refused before the question appears. They also let
  // a dungeon be opened below although fbteamwinc is still 4.
  info().fbteambuyc = 3;
  EXPECT_EQ(refusal(DUNGEONS, "btn_buynum"), words("qv_ac_723"));

  info().szcount = 2;
  tap(DUNGEONS, "btn_face");
  EXPECT_EQ(refusal(PASSES, "btn_tiaozhan"), words("qv_ac_575"));
}

TEST_F(TeamPlayedTest, BothAtlasesAreGivenBackWithTheirWindows) {
  enter(withoutATeam());
  // Returns a weak pointer, so that watching the sheet doesn't keep it alive. The picture has to
  // be the holder's last child, or the cast throws.
  const auto sheetIn = [](const display::DisplayObject& holder) {
    const auto* last = dynamic_cast<const display::Container&>(holder).children().back();
    return std::weak_ptr(dynamic_cast<const display::Image&>(*last).texture().sheet);
  };
  toTheDungeons(*this);
  tap(DUNGEONS, "btn_face");
  const auto passes =
      std::weak_ptr(part<ui::BrelNewButton>(PASSES, "btn_pass").face().texture().sheet);
  toTheTeam(*this);
  const auto title = sheetIn(part(PAGE, "title"));
  // Shows that the sheet was held while the page was open. Without this an empty pointer would
  // pass the last check too.
  EXPECT_FALSE(title.expired());
  goHome();
  pass(1s);
  EXPECT_TRUE(passes.expired());
  EXPECT_TRUE(title.expired());
}

auto tapping(const char* window, const char* button) {
  return [=](Play& play) { play.tap(window, button); };
}

const DeadEnd TEAM_COMMANDS[] = {
    {.command = "zd_login", .window = PAGE, .send = toTheTeam},
    {.command = "zd_showsz",
     .window = PAGE,
     .reach = toTheTeam,
     .send = tapping(PAGE, "btn_chakan")},
    {.command = "zd_sz",
     .window = DEPLOYMENT,
     .reach = byTheTeamsButton("btn_chakan"),
     .send = tapping(DEPLOYMENT, "queren_btn")},
    {.command = "zd_kick", .window = PAGE, .reach = toTheTeam, .send = tapping(PAGE, "btn_kick")},
    {.command = "zd_leave",
     .window = PAGE,
     .arrival = withoutATeam(),
     .reach =
         [](Play& play) {
           // The way to a team he may leave: ask for one, let a minute pass in which he is taken
           // in, and open the page anew to see it.
           byTheTeamsButton("btn_qiuzu")(play);
           play.tap("qiuzuxinxi", "btn_qiuzu");
           play.order("later 61");
           toTheTeam(play);
         },
     .send = tapping(PAGE, "btn_leave")},
    {.command = "zd_autolist", .window = MATCHING, .send = [](Play& play) { play.open(MATCHING); }},
    {.command = "zd_add",
     .window = "chakanfriendinfo",
     .arrival = withoutATeam(),
     .reach =
         [](Play& play) {
           play.open(MATCHING);
           play.tap(MATCHING, "face");
         },
     .send = tapping("chakanfriendinfo", "zudui_btn")},
    {.command = "zd_applylist",
     .window = "qiuzuxinxi",
     .send = [](Play& play) { play.open("qiuzuxinxi"); }},
    {.command = "zd_apply",
     .window = "qiuzuxinxi",
     .arrival = withoutATeam(),
     .reach = byTheTeamsButton("btn_qiuzu"),
     .send = tapping("qiuzuxinxi", "btn_qiuzu"),
     .once = true},
    {.command = "zd_showly", .window = "liuyanban", .send = byTheTeamsButton("btn_liuyan")},
    {.command = "zd_liuyan",
     .window = "zuiduiliuyanAlert",
     .reach = [](Play& play) { play.open("zuiduiliuyanAlert"); },
     .send = [](Play& play) { leaveAMessage(play, "同去"); }},
    {.command = "s_fuben_zdtzbuy",
     .window = DUNGEONS,
     .reach = toTheDungeons,
     .send =
         [](Play& play) {
           play.tap(DUNGEONS, "btn_buynum");
           play.tap("fubenAlert", "btn_queren");
         }},
};
NO_DEAD_END(team, TEAM_COMMANDS);

}  // namespace
