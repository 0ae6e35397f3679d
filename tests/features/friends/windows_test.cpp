/*
 * Tests the dialogs and commands of the friends against written replies, without a server. A test
 * sends a command or opens a window, checks what went out, answers it and reads the toasts, texts
 * and stores. Many cases lie right at a limit, such as one coin short or one point of intimacy too
 * few, so that each check is seen to refuse by itself. Which of two toasts appears also tells in
 * what order the checks run.
 */
#include "features/friends/commands.h"
#include "features/team/commands.h"
#include "model/team.h"
#include "support/dialog_fixture.h"

namespace {

using core::Language;

struct FriendDialogsTest : DialogFixture {
  model::FriendLibQV& list = model::FriendLibQV::getInstance();
  model::TeamLibQV& comrades = model::TeamLibQV::getInstance();

  FriendDialogsTest()
      : DialogFixture({"friendQV", "friendkuochong", "friendshenqing", "friendtianjia",
                       "friendguyong", "friendzengli"}) {
    // The tests rely on both values: 7 decides which side of an application is the player's own,
    // and the price of 55'000 for a hire goes with level 30.
    info.sid = "7";
    info.level = 30;
  }
  // Gives a toast as `toasts` reports it, with its leading number and closing bar. A toast with
  // another number, like the 7 further down, has to be written out.
  static std::string toast(std::string_view key) { return "8 " + Language::getstr(key) + "|"; }
};

TEST_F(FriendDialogsTest, EachCodeOfAReplyHasItsToast) {
  // The codes belong to their command: 1 has one text for a friend's hire and another for a guild
  // mate's. The ids "1&2" check the escaping too, since a bare & would begin a new parameter.
  const struct {
    void (*send)();
    const char* query;
    std::map<int, const char*> keys;
  } cases[] = {
      {[] { friends::friend_add("1&2"); },
       "fd_add&otherid=1%262 ",
       {{0, "qv_ac_11"},
        {3, "qv_ac_15"},
        {4, "qv_ac_12"},
        {5, "qv_ac_13"},
        {6, "qv_ac_14"},
        {7, "qv_ac_16"}}},
      {[] { friends::friend_confirm(4, 9, 1); },
       "fd_confirm&id=4&otherid=9&status=1 ",
       {{1, "qv_ac_18"}, {4, "qv_ac_19"}, {5, "qv_ac_20"}, {6, "qv_ac_21"}}},
      {[] { friends::friend_del("9"); }, "fd_del&fid=9&id=0 ", {{0, "qv_ac_22"}, {5, "qv_ac_23"}}},
      {[] { friends::friend_gy("9"); },
       "fd_gy&fid=9 ",
       {{1, "guyong_wufa1"}, {2, "qv_ac_416"}, {3, "qv_ac_36"}, {4, "qv_ac_39"}}},
      {[] { team::juntuan_gy("9"); },
       "s_gang_gy&fid=9 ",
       {{1, "guyong_wufa"}, {2, "guyong_wufa1"}}},
      {[] { team::team_add("9"); },
       "zd_add&otherid=9 ",
       {{1, "qv_ac_29"}, {4, "qv_ac_32"}, {6, "qv_ac_33"}, {10, "qv_ac_37"}}}};
  for (const auto& each : cases)
    for (const auto& [code, key] : each.keys) {
      // Sent anew for each code, because an answer uses up the request it belongs to.
      each.send();
      EXPECT_EQ(commands(), each.query);
      answer(R"({"ret":)" + std::to_string(code) + "}");
      EXPECT_EQ(toasts(), toast(key)) << each.query << code;
    }
}

TEST_F(FriendDialogsTest, AFailedListKeepsTheFriendsAndAFriendIsNotAskedAgain) {
  friends::friend_YZinitlist();
  EXPECT_EQ(commands(), "fd_list&t=1 ");
  // The code is a failure, yet the list in the reply is still taken in, and both events go out.
  answer(R"({"ret":3,"list":[{"sid":9,"yz1":0,"yz2":1}],"isapply":1})");
  EXPECT_EQ(sent(), "Friend_APPLY_TIP Friend_INIT_LIST ");
  EXPECT_EQ(list.getItem("9")->yuanzhuV6, 1);

  friends::friend_initlist();
  answer(R"({"errorNum":9000})");
  EXPECT_EQ(sent(), "Friend_INIT_LIST ");
  // That 9 is refused here without a command shows that the failed reply before, which had no
  // list, didn't empty the store.
  friends::friend_add("9");
  EXPECT_EQ(toasts() + commands(), "7 " + Language::getstr("qv_ac_10") + "|");
}

TEST_F(FriendDialogsTest, TheTwoChecksOfTheCapRunInOppositeOrders) {
  // With the cap reached and no gold, the list's button complains of the cap, so it looks at that
  // first. The dialog, given the same two values below, complains of the gold first, and of the
  // cap only once there is enough.
  info.friend_max = 15;
  info.money = 0;
  core::openWindow("friendQV");
  answer(R"({"ret":0,"list":[]})");
  filesCome();
  tapOn("button_kuozhan");
  info.friend_max = 14;
  tapOn("button_kuozhan");
  EXPECT_EQ(toasts(), toast("qv_ac_417") + toast("qv_ac_418"));

  info.friend_max = 15;
  core::openWindow("friendkuochong");
  tapOn("btn_queren");
  info.money = 1000;
  tapOn("btn_queren");
  EXPECT_EQ(toasts() + commands(), toast("qv_ac_2") + toast("qv_ac_417"));
  EXPECT_TRUE(dialog("friendkuochong"));
}

TEST_F(FriendDialogsTest, AnApplicationIsToldFromThePlayersSide) {
  // The player is 7. From 7 the words tell of his own request, to 7 of another's, and a record
  // between 8 and 9 gives no words. Status 5 is read as still waiting. The name "<b>" has to
  // appear as it is and not be taken for markup.
  const struct {
    int from, to, status;
    const char* words;
  } cases[] = {{7, 9, 1, "【乙】答应了你的好友申请。"},
               {7, 9, 2, "【乙】谢绝了你的好友申请。"},
               {7, 9, 5, "你想与【乙】结交，正等候答复。"},
               {9, 7, 1, "你答应了【<b>】的好友申请。"},
               {9, 7, 2, "你谢绝了【<b>】的好友申请。"},
               {9, 7, 0, "【<b>】慕名而来，想与你结为好友。"},
               {8, 9, 0, ""}};
  for (const auto& each : cases) {
    core::openWindow("friendshenqing");
    const platform::Json entry{{"fsid", each.from},
                               {"tsid", each.to},
                               {"status", each.status},
                               {"fname", "<b>"},
                               {"tname", "乙"}};
    answer(R"({"list":[)" + entry.dump() + "]}");
    EXPECT_EQ(texts({"message_text"}), std::string(each.words) + " ");
    // Only an application to the player that is still open can be answered, so only that one shows
    // the buttons.
    EXPECT_EQ(named<display::Container>(stage, "card").find("buttons")->visible(),
              each.to == 7 && each.status == 0);
    // A month below ten is written without a leading zero.
    EXPECT_EQ(texts({"date_text"}).find("年0"), std::string::npos);
    tapOn("close_btn");
  }
}

TEST_F(FriendDialogsTest, WithoutApplicationsTheirWindowIsEmpty) {
  core::openWindow("friendshenqing");
  answer(R"({"ret":0,"list":[]})");
  EXPECT_EQ(texts({"empty_text"}), " ");
}

TEST_F(FriendDialogsTest, AHireChecksIntimacyThenSilverThenTheHiredList) {
  // 9 counts as hired from the start, and the purse is one coin short, so all three checks could
  // refuse and the toast shows which came first.
  comrades.list2 = {reply(R"({"sid":9})")};
  info.coin = 54'999;
  const auto hire = [this](int intimacy, int type) {
    core::openWindow("friendguyong", friends::HireRequest{{.id = "9", .qinmi = intimacy}, type});
    tapOn("btn_queren");
    return toasts() + commands();
  };
  EXPECT_EQ(hire(0, 0), toast("qv_ac_416"));
  // A guild mate's hire, type 1, skips the check of intimacy, so the same 0 now gets as far as the
  // silver.
  EXPECT_EQ(hire(0, 1), toast("qv_ac_39"));
  info.coin = 55'000;
  EXPECT_EQ(hire(1, 0), toast("qv_ac_36"));
  comrades.list2.clear();
  EXPECT_EQ(hire(0, 1), "s_gang_gy&fid=9 ");
  EXPECT_FALSE(dialog("friendguyong"));
  // The price is taken from the reply and empties the purse. The places marked 0 count as well,
  // which makes four.
  answer(R"({"ret":0,"needcoin":55000,"szsids":"0,0,9,0"})");
  EXPECT_TRUE(info.coin == 0 && info.szcount == 4 && comrades.isshangzhen(9));
}

TEST_F(FriendDialogsTest, AGiftNeedsIntimacyAndVipAndAnApplicationAnId) {
  // 2 fails for intimacy. 3 passes that check and fails at the next one, for VIP.
  for (const int intimacy : {2, 3}) {
    core::openWindow("friendzengli", model::FriendData{.id = "9", .qinmi = intimacy});
    tapOn("btn_queren");
  }
  tapOn("btn_quxiao");
  core::openWindow("friendtianjia");
  tapOn("btn_queren");
  EXPECT_EQ(toasts() + commands(), toast("qv_ac_419") + toast("qv_ac_420") + toast("qv_ac_421"));
}

TEST_F(FriendDialogsTest, OnlyTheTeamsLoginEmptiesWhatAReplyLeavesOut) {
  team::team_add("9");
  // The comma at the end leaves an empty fourth entry, and it is counted: 9, 0, 5 and nothing make
  // 4.
  answer(R"({"ret":0,"list":[{"sid":7},{"sid":9}],"list2":[{"sid":5}],"szsids":"9,0,5,"})");
  EXPECT_EQ(info.szcount, 4);
  team::team_showsz();
  // An empty list leaves the team of two as it was, the keys left out keep their old values, and a
  // `list3` that isn't a list does no harm.
  answer(R"({"ret":0,"list":[],"list3":7})");
  EXPECT_EQ(opened.back().windowName, "zuduishangzhen");
  EXPECT_TRUE(info.zuduicount == 2 && comrades.hasHired("5") && comrades.isshangzhen(9));

  // At the login the same empty list counts as the whole truth, and what it leaves out is cleared
  // too.
  team::team_login();
  answer(R"({"ret":0,"list":[]})");
  EXPECT_TRUE(info.zuduicount == 0 && comrades.list2.empty() && comrades.sz_list.empty());
}

}  // namespace
