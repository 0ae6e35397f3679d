/*
 * Runs the game's commands against prepared replies and checks the player's data and the events
 * that follow. CommandsTest mostly answers by hand, and starts a local HTTP server where a real
 * connection is needed, polling with `until`. GameDataTest asks for the role's record in its
 * constructor, so its tests begin where that reply is due. `sent()` hands over the events since
 * its last call, and is therefore also called just to discard them.
 */
#include <SDL_mixer.h>

#include "actions/older_town.h"
#include "core/entry_events.h"
#include "frame/top_alert_frame.h"
#include "model/gifts.h"
#include "model/tasks.h"
#include "model/town/friends.h"
#include "support/command_fixture.h"
#include "support/server.h"
#include "support/window_names.h"

namespace actions {
namespace {

using namespace std::chrono_literals;

struct CommandsTest : CommandFixture {
  // The present moment for the tests of the notices and of the dig below.
  CommandsTest() { keys.ServerTime = 1000; }

  template <class Condition>
  bool until(Condition happened) {
    // The limit of 2000 turns makes a missing event fail the test instead of hanging it. The
    // condition is called once more after the loop, so it must remain true once it has been.
    for (int turn = 0; turn < 2000 && !happened(); ++turn) {
      network.wait(5ms);
      network.update();
    }
    return happened();
  }
};

TEST_F(CommandsTest, ARefusalOrAnErrorChangesNothing) {
  // The refusal carries values of 3 on purpose: the sum at the end is 0 only if none of them was
  // taken over.
  const std::pair<void (*)(), const char*> COMMANDS[] = {
      {ui_hd_info, "s_hd_info "},        {GetLixianData, "s_war_guaji&t=1 "},
      {regetList, "s_task_list "},       {gamenoticemsg, "s_gettaskmsg "},
      {kuang_chk_end, "kuang_chk_end "}, {reGetAbt, "s_reabt "}};
  for (const auto& [command, query] : COMMANDS)
    for (const char* reply :
         {R"({"ret":98,"kswarc":3,"openkuang":3,"taski":[]})", R"({"errorNum":9999})"}) {
      command();
      EXPECT_EQ(commands(), query);
      answer(reply);
      // An empty queue means that GetLixianData has stopped trying and goes on to WARSTAR. While
      // its query is still queued for another try, no event is due.
      const bool fights = command == GetLixianData && commands().empty();  // after the second try
      const char* told = command == kuang_chk_end ? "UI_kuang_chk_end " : fights ? "WARSTAR " : "";
      EXPECT_EQ(sent(), told) << query;
    }
  EXPECT_EQ(me.info.kswarc + me.info.kuangIsOpenNum, 0);
}

TEST_F(CommandsTest, ActivitiesAreOrderedByNumberAndAShortOneDoesNoHarm) {
  ui_hd_info();
  // The second entry has three fields instead of seven, and the third is a bare number. All three
  // are kept and sorted: 7, 1002, 1005, so the full entry comes last with its 短 and 长.
  answer(R"({"ret":0,"disi":"8,9","info":["1005,轮,10,1,2,短,长","1002,籍,9",7]})");
  const auto& list = me.info.hd_info_list;
  ASSERT_EQ(list.size(), 3u);
  EXPECT_EQ(list[1]->numberID, 1002);
  EXPECT_EQ(list[2]->titledis + list[2]->dis, "短长");
  EXPECT_EQ(me.info.getzhekou("nanhua"), 8);
  EXPECT_EQ(sent(), "UI_Hd_info_main ");
}

TEST_F(CommandsTest, OnlyNoticesWithinTheirTimeAreKept) {
  gamenoticemsg();
  // At 1000, a notice that starts at 1000 is not yet kept, and one that ends at 1000 no longer is.
  // Only 999 to 1001 encloses the moment; times given as strings count like numbers, and an empty
  // entry is dropped.
  answer(R"({"ret":0,"list":[{"starttime":1000,"endtime":2000},{"starttime":1,"endtime":"1000"},
                             {"starttime":"999","endtime":1001,"msg":"now"},{}]})");
  ASSERT_EQ(me.info.noticeqv_msg.size(), 1u);
  EXPECT_EQ(me.info.noticeqv_msg[0].text("msg"), "now");
  EXPECT_TRUE(me.info.noticeqv_have);
}

TEST_F(CommandsTest, ARunningDigHasUsedTheTimeSinceItBegan) {
  // A start of 0 leaves the whole 600. A start of 900 is 100 before the server time of 1000, so
  // 600 - 100 = 500 is left.
  for (const auto& [start, left] : {std::pair(0, 600), std::pair(900, 500)}) {
    kuang_chk_end();
    answer(R"({"ret":0,"openkuang":5,"curr_time":600,"start_time":)" + std::to_string(start) + "}");
    EXPECT_EQ(me.info.wakuangCurHas, left);
  }
}

TEST_F(CommandsTest, TheReportOfAnAbsenceOpensBeforeItIsToldWhatItIs) {
  // Taken from the library, so that the reply names a task that exists. It goes into the JSON
  // without quotes and so has to be a number.
  const std::string task = model::QVTaskLib::getInstance().list.begin()->first;
  GetLixianData();
  answer(R"({"ret":0,"kswarc":2,"taski":[{"taskid":)" + task + R"(,"taskstau":1}]})");
  EXPECT_EQ(me.info.kswarc, 2);
  // The order matters here: the window is opened first, and BTLIXIAN follows when it can already
  // listen.
  EXPECT_TRUE(sent().ends_with("openwindow WARSTAR BTLIXIAN HeadCountChange QVTaskCompelet "));
}

TEST_F(CommandsTest, WhoIsInNoGuildAnyMoreIsLedHome) {
  // Both numbers start at 7 to show that leaving clears the id and the guild's record but keeps
  // `clanleve`.
  me.info.clanid = me.info.clanleve = 7;
  me.info.claninfo = {{"gname", "桃园"}};
  bangpai_colse();
  EXPECT_TRUE(me.info.clanid == 0 && me.info.claninfo.is_null() && me.info.clanleve == 7);
  EXPECT_EQ(sent(), "colse_bangpai_win open_mainwindow ");
}

TEST_F(CommandsTest, OnlyTheLastRequestForTheAnnouncementCountsAndNoneAfterItsTime) {
  const tests::HttpServer server([](const std::string& request) {
    // A delay of 60 s outlasts all the waiting below, so /slow can end only by the time limit.
    const bool slow = request.starts_with("POST /slow");
    return tests::Reply{.body = slow ? "slow" : "quick", .delay = slow ? 60s : 0s};
  });
  std::string heard;
  const auto listener =
      bus.addEventListener(UI_GONGGAO_MSG, [&](const std::string& text) { heard += text; });
  const auto ask = [&](const char* path) {
    shared.upateIP = server.address(path);
    getGonggaoMsg();
  };
  ask("/quick");
  // Replaces the request before it. Were both replies let through, `heard` would end as
  // "quickquick".
  ask("/quick");
  EXPECT_TRUE(until([&] { return !heard.empty(); }));
  ask("/slow");
  // Nothing is logged after 29 s, but something is after 31 s, so the limit lies between the two.
  pass(29s, 100ms);
  EXPECT_EQ(logged(), "");
  pass(2s, 100ms);
  EXPECT_NE(logged(), "");
  EXPECT_EQ(heard, "quick");
}

TEST_F(CommandsTest, AChangeOfTheNetworkIsToldOnlyWhereTheServerIsLost) {
  const tests::HttpServer server([](const std::string& request) {
    // Only a HEAD request for /here succeeds; with /gone the server can be reached but answers
    // 503.
    return tests::Reply{.status = request.starts_with("HEAD /here") ? 200 : 503};
  });
  centres.gameData.checknetstate();
  for (const auto& [path, told] : {std::pair("/here", "hide_busy "),
                                   std::pair("/gone", "hide_busy closewindow show_reconnect ")}) {
    keys.SERVER = server.address(path);
    core::send(NETWORK_CHANGE);
    // Discards what the sending itself has recorded, so `events` holds only what comes later.
    sent();
    std::string events;
    // Stops at the first events that arrive, so the three for /gone are expected together.
    until([&] { return !(events += sent()).empty(); });
    EXPECT_EQ(events, told);
  }
  logged();
}

// Left open after the last comma: whoever uses it adds at least one more field and the closing
// brace.
constexpr const char* ROLE = R"({"chenghao":{"1":"","2":"","3":""},"sid":"7","exp":0,"level":1,)";

TEST_F(CommandsTest, AVisitThatFailsLeadsHomeAndDoublesNothingInTheBag) {
  // The bag holds five before the visit, and the record that comes on the way home names the same
  // five. Adding them instead of replacing would give 10, or a second entry in the list.
  me.buySetPack(21107, 5);
  gotoFriend("8");
  EXPECT_EQ(commands(), "gotoFriend&fid=8 ");
  answer(R"({"errorNum":9000})");
  EXPECT_EQ(commands(), "gobackHome ");
  sent();
  answer(ROLE + std::string(R"("packdata":"21107,5"})"));
  EXPECT_EQ(me.packlib_new.list.size(), 1u);
  EXPECT_EQ(me.getPackCount(21107), 5);
  EXPECT_TRUE(
      sent().ends_with("SceneFrameChange updateLeftUpFaceImage ActivityMainFrameShow "
                       "Goto_Back ActivityHideHeaven Update_Bao_Zang HomeChange "));
}

TEST_F(CommandsTest, FriendsLeadToTheGiftsEvenWhereTheStepBetweenFails) {
  getJSFirends("a&b");
  EXPECT_EQ(commands(), "getJSFirends&jsdata=a%26b ");
  answer(R"({"friend":[{"sid":8}]})");
  // Answers the query between the friends and the gifts. It fails, yet the gifts are asked for,
  // since the next reply finds a query to answer.
  answer(R"({"errorNum":9000})");
  answer(R"({"gifts":[{"id":3}]})");
  EXPECT_TRUE(sent().starts_with("FriendFrameChange "));
  // The reply has the `sid` as a number, but the friend is found under its text.
  EXPECT_TRUE(model::FriendLib::getInstance().getItem("8"));
  EXPECT_TRUE(model::GiftLib::getInstance().getGiftData(3));
  logged();  // no window has the name that the gifts ask for
}

// Entering the game, with stand-ins for its first pages.
struct GameDataTest : CommandFixture {
  // As a member it is set up before the constructor's body runs, so it already listens when
  // `getGameData` is called there.
  const platform::Subscription root =
      bus.addEventListener(core::ADD_OTHER_FRAME, [this] { enter(); });

  GameDataTest() {
    table = {};
    StandIn::fill(table);
    table.pages.at("qvfirstname").atlas = "";
    keys.SERVER = "http://game/";
    centres.gameData.getGameData();
    // Drops the events of the start, so the tests see only what the record brings about.
    sent();
  }
  void comes(const std::string& rest) { answer(ROLE + rest + "}"); }
  static bool toastsShow() { return !frame::TopAlertFrame::getInstance().children().empty(); }
};

TEST_F(GameDataTest, AnOldRoleGoesHomeAndItsToastsShow) {
  EXPECT_EQ(http.httpUrl(), "http://game/game.php?");
  // Set by hand, so that the check below shows that the login clears it.
  session.is_start_game_loading = true;
  // The `headurl` decides: "3" leads to the main window, while "0" in the test of a new role leads
  // to the page for the name.
  comes(R"("headurl":"3")");
  EXPECT_TRUE(
      sent().ends_with("updateLeftUpFaceImage HeadCountChange AddOtherFrame open_mainwindow "
                       "FirstNameReady RemoveLoginFrame hide_busy Litlevasibletrue "));
  EXPECT_EQ(pages().winLis(), std::vector<std::string>{"mainwin"});
  EXPECT_TRUE(sounds.isEnterGame && session.socketdclient && !session.is_start_game_loading);
  EXPECT_FALSE(session.getMe().info.lixianFist);
  core::alertWindowQV("好");
  pass(100ms);
  EXPECT_TRUE(toastsShow());
}

// A first login that fails leads back to the login screen, and that silences the music.
TEST_F(GameDataTest, TheGameHasItsOwnMusicAlsoAfterAReturnToTheLogin) {
  sounds.playerOneMusic(core::SoundControl::SOUND_LOADING);
  // Silences the loading music first, so that a track found after the record arrives must have
  // been started by the login.
  sounds.AllmusicSwitch(false);
  comes(R"("headurl":"3")");
  // With a null argument SDL_mixer gives the length of the current track. The length serves to
  // recognise it: starting SOUND_BG explicitly must give the same one.
  const double length = Mix_MusicDuration(nullptr);
  EXPECT_GT(length, 0);
  sounds.playerOneMusic(core::SoundControl::SOUND_BG);
  EXPECT_EQ(Mix_MusicDuration(nullptr), length);
}

TEST_F(GameDataTest, ANewRoleIsAskedForItsNameAndToastsWait) {
  comes(R"("headurl":"0")");
  EXPECT_EQ(pages().winLis(), std::vector<std::string>{"qvfirstname"});
  EXPECT_TRUE(session.getMe().info.lixianFist);
  core::alertWindowQV("好");
  pass(100ms);
  // The same 100 ms were enough for the toast of an old role to show.
  EXPECT_FALSE(toastsShow());

  // With an old role, FirstNameReady is followed by RemoveLoginFrame. After `retire` the event has
  // to stand alone.
  centres.retire();
  sent();
  core::send(core::FIRST_NAME_READY);
  EXPECT_EQ(sent(), "FirstNameReady ") << "a page that is ready late takes no login screen away";
}

TEST_F(GameDataTest, AnAccountThatChangedMeanwhileStartsTheLoginAgain) {
  // Set while the reply is still due. The record that comes is a good one, but it leads to a
  // restart, which also clears the flag and leaves no window frame behind.
  session.is_start_game_loading_change = true;
  comes(R"("headurl":"3")");
  EXPECT_TRUE(sent().ends_with("GAME_RESET_START "));
  EXPECT_FALSE(session.is_start_game_loading_change || frame::WindowFrame::exists());
}

TEST_F(GameDataTest, ARecordThatCannotBeFilledIsToldAndOpensNothing) {
  // Lacks nearly all the fields of ROLE. The exact list of events shows that no window is opened
  // after the failure.
  answer(R"({"level":1})");
  EXPECT_EQ(sent(), "show_reconnect hide_busy ");
  EXPECT_NE(logged(), "");
}

}  // namespace
}  // namespace actions
