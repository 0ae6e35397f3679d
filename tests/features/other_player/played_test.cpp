/*
 * Looks at other players: their worn things, tactics, generals and what can be done with them, and
 * checks that the own pages work as before afterwards. A look goes through friend_playerinfo and
 * fills the page, while a flag in JData says that another's data is being viewed; closing the page
 * or leaving it for a chat or a duel must clear that flag. Real profiles come from the server by
 * their id, odd ones from a reply laid ready under id 9.
 */
#include "features/friends/commands.h"
#include "model/jdata.h"
#include "model/team.h"
#include "support/played_fixture.h"

namespace {

constexpr const char* PAGE = "chakanfriendinfo";

// Every test begins with the default role logged in, since the constructor enters.
struct OtherPlayerTest : PlayedFixture {
  OtherPlayerTest() { enter(); }

  // Server 0 is what a look without a server sends; settle lets the answer arrive before the page
  // is read.
  void lookAt(const std::string& sid, int server = 0) {
    friends::friend_playerinfo(sid, server);
    settle();
  }
  // The text is put into the reply as it stands, so it must be a complete JSON object. The reply
  // is fixed, so the id asked for doesn't choose the profile.
  void lookAtProfile(const std::string& info) {
    answerNext("getuserinfo", R"({"ret":0,"info":)" + info + "}");
    lookAt("9");
  }
  static bool viewsAnother() { return model::JData::getInstance().isFriend; }
};

TEST_F(OtherPlayerTest, EachSlotOpensItsCardWithoutButtonsAndTheOwnCardsKeepTheirs) {
  lookAt("10003");
  EXPECT_EQ(text(PAGE, "name_text") + text(PAGE, "chenghao_text"), "Lv.58风满楼[百战老兵]");
  EXPECT_EQ(model::JData::getInstance().getMyData().getLoveName(3), "小满");
  // Slots 6 and 10 are missing here on purpose: a tap on them must open nothing and leave the page
  // on top.
  const std::map<int, std::string> cards{{1, "qvzbinfotaozhuangwin"}, {2, "qvzbinfotaozhuangwin"},
                                         {3, "qvzbinfowinex"},        {4, "qvzbinfowin"},
                                         {5, "qvzbinfowin"},          {7, "zhbeilonghun"},
                                         {8, "qvzbinfoanjinwin"},     {9, "qvzbinfotaozhuangwin"}};
  for (int slot = 1; slot <= 10; ++slot) {
    tap(PAGE, "icon_" + std::to_string(slot));
    const std::string top = dialogs().back();
    EXPECT_EQ(top, cards.contains(slot) ? cards.at(slot) : PAGE) << slot;
    if (top == PAGE) continue;
    // Another's things can't be locked, taken off or improved, so none of these buttons may show
    // on his cards.
    for (const char* button : {"btn_lock", "btn_dianhua", "btn_xiangqian", "xilian_btn",
                               "button_xiezai", "button_zhuru", "button_tilian"})
      EXPECT_FALSE(shows(top, button)) << top << " " << button;
    close(top);
  }
  tap(PAGE, "close_btn");
  EXPECT_FALSE(viewsAnother());
  // With the flag cleared, a card from his own pack has its lock button again. This needs a piece
  // of hero gear with status 0 in the pack.
  open("qvzbinfowin", *std::ranges::find_if(me().packlib_new.list, [](const auto& row) {
         return row->isHeroGear() && row->status == 0;
       }));
  EXPECT_TRUE(shows("qvzbinfowin", "btn_lock"));
  expectToAgreeWithTheServer();
}

TEST_F(OtherPlayerTest, HisMeridiansAndResonanceCanOnlyBeLookedAt) {
  lookAt("10003");
  // Forgets what the look itself has sent. The check at the end then proves that neither window
  // sent a command.
  commands();
  tap(PAGE, "btn_guantong");
  EXPECT_TRUE(shows("guantongbamaiAlert") && !shows("guantongbamaiAlert", "btn_tisheng"));
  close("guantongbamaiAlert");
  tap(PAGE, "btn_gongmin");
  EXPECT_TRUE(shows("baoshigongmingAlert"));
  EXPECT_EQ(commands(), "");
}

TEST_F(OtherPlayerTest, HisTacticsAndGeneralsUnroll) {
  lookAt("10003");
  tap(PAGE, "bingfa_btn");
  tap(PAGE, "xiangqing_btn");
  EXPECT_TRUE(text(PAGE, "skill_name_1").ends_with("LV.4"));
  // Two texts are joined for one check: "41200" is the first, "攻击4980" the second.
  EXPECT_EQ(text(PAGE, "xueliang_text") + text(PAGE, "gongji_text"), "41200攻击4980");

  tap(PAGE, "wujiang_btn");
  // The unrolled generals take the place of the duel button and of both panels opened above; a
  // second tap on wujiang_btn brings the button back.
  EXPECT_FALSE(shows(PAGE, "qiecuo_btn") || shows(PAGE, "info_bg") || shows(PAGE, "bingfa_bg"));
  EXPECT_EQ(text(PAGE, "text_name"), "赵云");
  tap(PAGE, "cunrt_1");
  EXPECT_FALSE(shows("qvzbinfowin", "btn_lock"));
  close("qvzbinfowin");
  tapText(PAGE, "军 师");
  EXPECT_EQ(text(PAGE, "text_name"), "庞统");
  tap(PAGE, "wujiang_btn");
  EXPECT_TRUE(shows(PAGE, "qiecuo_btn"));

  lookAt("30003");  // he has a lieutenant only
  tap(PAGE, "wujiang_btn");
  tapText(PAGE, "军 师");
  lookAt("30001");
  tap(PAGE, "wujiang_btn");
  // Both toasts are gathered in the order of the looks, each ended by "|": the first man lacks an
  // adviser, the second has no generals at all.
  EXPECT_EQ(toasts(), "此人帐下没有军师|此人帐下还没有部将|");
}

TEST_F(OtherPlayerTest, OfSeveralAdvisersTheFirstShowsAndATapOnTheirTabLeadsToTheLast) {
  lookAtProfile(R"({"sid":9,"level":9,"chenghao":{},"wujiang":[{"id":1,"itemid":24021,"status":1},
                                                 {"id":2,"itemid":24011,"status":1}]})");
  tap(PAGE, "wujiang_btn");
  const std::string first = text(PAGE, "text_name");
  // He has no lieutenant, so this tab changes nothing. The adviser's tab then moves on from the
  // first of the two to the other.
  tapText(PAGE, "副 将");
  EXPECT_EQ(text(PAGE, "text_name"), first);
  tapText(PAGE, "军 师");
  EXPECT_NE(text(PAGE, "text_name"), first);
}

TEST_F(OtherPlayerTest, OnlyGeneralsThatAreOpenedByNameHaveTheirOwnWayOut) {
  constexpr const char* GENERALS = "qvchakanwjwin";
  open(GENERALS);
  tap(GENERALS, "close_btn");
  EXPECT_FALSE(shows(GENERALS));
  lookAt("10003");
  // Unrolled within the page, the generals are left by the page's own button, which closes
  // everything.
  tap(PAGE, "wujiang_btn");
  tap(PAGE, "close_btn");
  EXPECT_FALSE(shows(PAGE));
}

TEST_F(OtherPlayerTest, TheVeteranWritesChatsAndSpars) {
  const double silver = info().coin;
  lookAt("10003");
  tap(PAGE, "liuyan_btn");
  tap("gerenliuyan", "text_liuyan");
  type("别来无恙");
  tap("gerenliuyan", "btn_baochun");
  EXPECT_EQ(info().coin, silver - 30'000);
  // Entered straight into the client's list of hired men, so that the invitation below is refused
  // without hiring him first.
  model::TeamLibQV::getInstance().list2 = {core::Fields(platform::Json{{"sid", 10003}})};
  toasts();
  tap(PAGE, "haoyou_btn");
  tap(PAGE, "zudui_btn");
  // The toasts stand in the order of the two taps: the friend first, then the hired man.
  EXPECT_EQ(toasts(), "对方已是你的好友|此人已受你雇佣，不能再邀入队|");

  tap(PAGE, "siliao_btn");
  EXPECT_FALSE(shows(PAGE) || viewsAnother());
  EXPECT_NE(text("qvwarwindow").find("风满楼"), std::string::npos);

  lookAt("10003");
  // Empties the record, so that the duel's command found below comes from this tap.
  commands();
  tap(PAGE, "qiecuo_btn");
  EXPECT_FALSE(shows(PAGE) || viewsAnother());
  until([this] { return commands().find("s_user_qiecuo") != std::string::npos; });
  settle();
  // The friends are fetched anew, so that the closeness read next is the server's count after the
  // message and the duel.
  friends::friend_initlist();
  settle();
  EXPECT_EQ(model::FriendLibQV::getInstance().getItem("10003")->qinmi, 4);
  expectToAgreeWithTheServer();
}

TEST_F(OtherPlayerTest, ASecondPlayerReplacesTheFirstWhole) {
  lookAt("10003", 2);
  // Unrolls the generals and rolls them up again. That would bring the duel button back for a man
  // of his own server, but not for this one.
  tap(PAGE, "wujiang_btn");
  tap(PAGE, "wujiang_btn");
  EXPECT_FALSE(shows(PAGE, "qiecuo_btn")) << "he lives on another server";

  // No trace of the first man may remain: the duel button is there again, and nothing worn is left
  // over.
  lookAt("30001");
  EXPECT_EQ(text(PAGE, "name_text"), "Lv.1江上客");
  EXPECT_TRUE(shows(PAGE, "qiecuo_btn"));
  EXPECT_FALSE(shows(PAGE, "worn"));
}

TEST_F(OtherPlayerTest, WhatTheTablesAndThePicturesLackIsLeftOut) {
  // Skill 999999 is in no table and place 99 is not on the page, so both are dropped, while the
  // third skill still fills place 1. The wing without a picture leaves its name in the log.
  lookAtProfile(
      R"({"sid":9,"level":9,"headurl":"../9","chenghao":{},"zbWings":[{"itemid":77,"isuse":1}],
      "jn":[{"jid":999999,"id":1,"place":2},{"jid":110101,"id":2,"place":99},{"jid":101110,"id":3,"place":1}]})");
  tap(PAGE, "bingfa_btn");
  EXPECT_EQ(text(PAGE, "skill_name_1"), "拔剑出鞘LV.10");
  EXPECT_NE(logged().find("chibang_big_77"), std::string::npos);

  // The failed reading must close the page, clear the flag and lift the cover, or the player would
  // be stuck; the cause goes to the log.
  lookAtProfile(R"({"sid":9})");  // a profile can't be read without a level
  EXPECT_FALSE(shows(PAGE) || viewsAnother() || covered());
  EXPECT_NE(logged(), "");
}

}  // namespace
