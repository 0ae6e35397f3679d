#include "support/dead_ends.h"

namespace {

using BattlePlayedTest = PlayedFixture;

TEST_F(BattlePlayedTest, TheVeteranBuysATryAndFightsQuickly) {
  enter();
  tap("bar", "btFight");
  tap("qvwarwindow", "btn_buy");
  const double gold = info().money;
  tap("qvkuaisuwar", "btn_queren");
  EXPECT_EQ(info().money, gold - 20);
  EXPECT_EQ(text("qvwarwindow", "text_bosstznum").back(), '3');

  tap("qvwarwindow", "btn_kssj");
  tap("qvkuaisuwar", "btn_queren");
  EXPECT_TRUE(shows("qvbaogaowin"));
  expectToAgreeWithTheServer();
}

void toTheBattlePage(Play& play) {
  play.tap("bar", "btFight");
}

auto confirming(const char* button) {
  return [button](Play& play) {
    play.tap("qvwarwindow", button);
    play.tap("qvkuaisuwar", "btn_queren");
  };
}

void toTheWheel(Play& play) {
  play.open("qvzhuanpanwarwin");
}

const DeadEnd BATTLE_COMMANDS[] = {
    {.command = "s_fuben_buytz",
     .window = "qvwarwindow",
     .reach = toTheBattlePage,
     .send = confirming("btn_buy")},
    {.command = "s_war_guaji",
     .window = "qvwarwindow",
     .reach = toTheBattlePage,
     .send = confirming("btn_kssj"),
     .refusal = R"({"ret":3})"},
    {.command = "s_fuben_sweep",
     .window = "qvwarwindow",
     .reach = toTheBattlePage,
     .send = [](Play& play) { play.tap("qvwarwindow", "btn_zaodang"); }},
    {.command = "zp_cj_open", .window = "qvzhuanpanwarwin", .send = toTheWheel},
    {.command = "zp_cj",
     .window = "qvzhuanpanwarwin",
     .reach = toTheWheel,
     .send = [](Play& play) { play.tap("qvzhuanpanwarwin", "btn_starone"); }},
};
NO_DEAD_END(battle, BATTLE_COMMANDS);

}  // namespace
