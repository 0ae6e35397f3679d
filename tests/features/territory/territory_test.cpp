/*
 * Plays the territory window by taps and compares its labels with the server's replies, which
 * answerNext can replace for one command if it is called before the tap that sends it. Tests begin
 * with enter() and openTerritory(), since the labels are filled from the reply to z_jsrh_open. The
 * table at the end tells how the window's commands come to be sent: what leads up to them and
 * which taps send them.
 */
#include "../battle/taps.h"
#include "support/dead_ends.h"

namespace {

constexpr const char* TERRITORY = "qvjiangshanruhuawin";

struct TerritoryPlayedTest : PlayedFixture {
  void openTerritory() {
    goHome();
    tap("mainwin", "btn_10");
  }
  // The labels count domains from 1 and the lists in a reply from 0, so today(3) belongs to
  // myRank[2].
  std::string today(int domain) {
    return text(TERRITORY, "paiming_text_jin_" + std::to_string(domain));
  }
};

TEST_F(TerritoryPlayedTest, AWinInTheFireDomainRaisesThatPlaceAlone) {
  enter();
  openTerritory();
  EXPECT_EQ(text(TERRITORY, "text_info_lingyu"), "声望220");
  EXPECT_EQ(text(TERRITORY, "text_info_jiejing"), "火结晶20 水结晶0 毒结晶50");
  int left = 5;
  // A fight that leaves the place at 16 is followed by another, five at most. If the second one
  // raises it, the loop ends with left at 3: once the label has changed, && doesn't reach the
  // decrement. The window must then show 3 attempts too.
  while (today(3) == "今日排名:16" && left-- > 0) {
    tap(TERRITORY, "pipei_btn_3");
    battle_taps::watchTheFight(*this);
    openTerritory();
  }
  EXPECT_EQ(text(TERRITORY, "texet_tiaozhan"), "剩余次数:" + std::to_string(left));
  EXPECT_EQ(today(1) + today(2), "今日排名:9今日排名:0");
  const int place = lastReply("z_jsrh_open").list("myRank")[2].integer("todayRank");
  // An ASSERT, because place is used as an index into the ranking further down.
  ASSERT_LT(place, 16);

  const std::string lord = text(TERRITORY, "text_mingzi_3");
  tap(TERRITORY, "tab1");
  // The ranking numbers the domains differently: the fire domain, third in the window, is t 0
  // there, and the tab starts with t 2.
  EXPECT_EQ(lastReply("z_jsrh_ranking").integer("t"), 2);
  tapText(TERRITORY, "火之领域");
  EXPECT_EQ(lastReply("z_jsrh_ranking").integer("t"), 0);
  const auto ranking = lastReply("z_jsrh_ranking").list("ranking");
  EXPECT_EQ("s1:" + ranking[0].text("name"), lord);
  EXPECT_EQ(ranking[place - 1].text("name"), "关山月");
  // The distance grows by 184 with each place; for place 12 it is 184 * 10 = 1840.
  scroll(TERRITORY, 184 * (place - 2));
  EXPECT_NE(text(TERRITORY).find("关山月"), std::string::npos);
  expectToAgreeWithTheServer();

  goHome();
  // A day in seconds, after which today's place has to appear as yesterday's.
  order("later 86400");
  openTerritory();
  EXPECT_EQ(text(TERRITORY, "paiming_text_zuo_3"), "昨日排名:" + std::to_string(place));
}

TEST_F(TerritoryPlayedTest, WithoutAttemptsHeMustBuyOne) {
  enter();
  answerNext("z_jsrh_open", R"({"ret":0,"buymoney":10})");
  openTerritory();
  tap(TERRITORY, "pipei_btn_1");
  EXPECT_EQ(toasts(), "挑战次数不足|");
  tap(TERRITORY, "button_buy");
  EXPECT_EQ(text("qvjiangshanruhuabuywin", "text_info"), "花10金币增加一次挑战？");
  // An empty purse shows that OK sends the command whatever the client believes he owns. The true
  // rest is put back below, or the final comparison with the server would fail.
  const double gold = std::exchange(info().money, 0);  // after OK the server decides
  tap("qvjiangshanruhuabuywin", "btn_queding");
  info().money = gold - 10;
  // The altered reply hid the five attempts from the client alone; the server adds the bought one
  // to them.
  EXPECT_EQ(text(TERRITORY, "texet_tiaozhan"), "剩余次数:6");
  EXPECT_EQ(info().jingshan_buymoney, 30);
  expectToAgreeWithTheServer();
}

TEST_F(TerritoryPlayedTest, ADomainWithoutALordOrAPlaceMovesNoOtherUp) {
  enter();
  // Both null and an empty list stand for a domain without an entry, and the entries after them
  // must keep their positions.
  answerNext("z_jsrh_open", R"({"ret":0,"rankFir":[null,[],{"serverid":1,"name":"曹","headurl":1}],
                               "myRank":[[],{"yedayRank":1,"todayRank":2},null]})");
  openTerritory();
  EXPECT_EQ(text(TERRITORY, "text_mingzi_1") + text(TERRITORY, "text_mingzi_3"), "s1:曹");
  EXPECT_EQ(today(1) + today(2), "今日排名:0今日排名:2");
  EXPECT_EQ(text(TERRITORY, "text_info_jiejing"), "火结晶0 水结晶100 毒结晶0");
}

TEST_F(TerritoryPlayedTest, WhatIsRefusedLeavesNothingStaleAndIsAskedForAgain) {
  enter();
  answerNext("z_jsrh_open", R"({"ret":1})");
  openTerritory();
  EXPECT_TRUE(shows("mainwin"));
  openTerritory();
  answerNext("z_jsrh_ranking", R"({"ret":1})");
  tap(TERRITORY, "tab1");
  EXPECT_TRUE(shows(TERRITORY, "pipei_btn_1"));
  tap(TERRITORY, "tab1");
  answerNext("z_jsrh_ranking", R"({"ret":1})");
  tapText(TERRITORY, "水之领域");
  EXPECT_FALSE(shows(TERRITORY, "face"));
  EXPECT_FALSE(covered());
  // The reply names t 0 although the water domain was tapped, so its row mustn't appear under
  // water.
  answerNext("z_jsrh_ranking", R"({"ret":0,"t":0,"ranking":[{"name":"迟到者","type":2}]})");
  tapText(TERRITORY, "水之领域");
  EXPECT_FALSE(shows(TERRITORY, "face")) << "that list belongs to the fire domain";
  tapText(TERRITORY, "火之领域");
  tap(TERRITORY, "face");
  EXPECT_EQ(toasts(), "此人来历不明，无从查看|");
}

void toTerritory(Play& play) {
  play.open(TERRITORY);
}

const DeadEnd TERRITORY_COMMANDS[] = {
    {.command = "z_jsrh_open",
     .window = TERRITORY,
     .send = [](Play& play) { play.tap("mainwin", "btn_10"); }},
    {.command = "z_jsrh_ranking",
     .window = TERRITORY,
     .send =
         [](Play& play) {
           toTerritory(play);
           play.tap(TERRITORY, "tab1");
         }},
    {.command = "z_jsrh_deklog",
     .window = TERRITORY,
     .reach = toTerritory,
     .send = [](Play& play) { play.tap(TERRITORY, "rizhi_btn"); }},
    {.command = "z_jsrh_buynum",
     .window = TERRITORY,
     .reach = toTerritory,
     .send =
         [](Play& play) {
           // The first tap only asks about the price; the command goes out with OK.
           play.tap(TERRITORY, "button_buy");
           play.tap("qvjiangshanruhuabuywin", "btn_queding");
         }},
};
NO_DEAD_END(territory, TERRITORY_COMMANDS);

}  // namespace
