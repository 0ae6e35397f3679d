/*
 * Tests the token's panel and its windows for injecting and refining on two levels.
 * TokenWindowsTest opens a dialog on a hand-made token, checks the command that a tap sends and
 * then feeds it a written answer. TokenPlayedTest goes through the same windows with a server that
 * replies, and compares both sides at the end of the long play. The tables at the end cover
 * refused commands and a second tap made before the first answer.
 */
#include "core/language.h"
#include "features/token/commands.h"
#include "support/dead_ends.h"
#include "support/dialog_fixture.h"
#include "support/slow_lines.h"

namespace {

constexpr const char* PANEL = "zhbeilonghun";
constexpr const char* INJECTION = "zhurulonghun";
constexpr const char* REFINE = "longhuntilian";

struct TokenWindowsTest : DialogFixture {
  TokenWindowsTest() : DialogFixture({PANEL, INJECTION, REFINE}) {}

  // The defaults are seven empty places for stones, four aptitudes and 200 as the experience to
  // reach. A Row refers to the stored token, so a test that keeps it sees what a later answer
  // changes.
  token::Row addToken(int id, int item, const std::string& stones = "0,0,0,0,0,0,0") {
    me.packlib_new.setPackLunhunData({core::Fields(platform::Json{
        {"id", id}, {"tokid", item}, {"stone", stones}, {"addv", "1,2,3,4"}, {"tokme", 200}})});
    return me.packlib_new.list.back();
  }
  // A toast as the fixture records it: "8 " before the words and a bar after them, with the tail
  // for words that end in a figure. Several toasts in a row are compared by joining such strings.
  static std::string said(const char* key, const std::string& tail = "") {
    return "8 " + core::Language::getstr(key) + tail + "|";
  }
};

TEST_F(TokenWindowsTest, WearingOneTokenTakesOffTheOtherAndShowsNoPowerToast) {
  const token::Row old = addToken(1, 21106), other = addToken(2, 21103);
  old->isuse = 1;
  core::openWindow(PANEL, other);
  // The same button wears a token and takes it off; which command it sends depends on whether the
  // token is worn.
  tapOn("button_xiezai");
  EXPECT_EQ(commands(), "s_token_wear&id=2 ");
  answer(
      R"({"ret":0,"id":2,"zhanli":900,"abt":"1,,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,900"})");
  // The answer names token 2 alone, so it is the client that must clear isuse on the other one.
  EXPECT_EQ(std::tuple(old->isuse, other->isuse, info.zhanli, toasts()), std::tuple(0, 1, 900, ""));
  EXPECT_FALSE(dialog(PANEL));
}

TEST_F(TokenWindowsTest, AnotherPlayersTokenCanOnlyBeLookedAtAndOnlyItsStonesAnswer) {
  // The one stone lies in the second place, so button_2 has something to show and button_1 hasn't.
  // "fre" marks the token as another player's.
  core::openWindow(PANEL, token::TokenView{addToken(1, 21103, "0,30103,0,0,0,0,0"), "fre"});
  for (const char* button : {"button_xiezai", "button_zhuru", "button_tilian"})
    EXPECT_FALSE(shownAs(stage, button)) << button;
  // A space follows each text, so the empty nametext_1 shows up as the double space.
  EXPECT_EQ(texts({"addtext_hengx", "nametext_1", "nametext_2"}), "意志:3  S级·统帅 ");
  tapOn("button_1");
  EXPECT_FALSE(dialog("qvwujiangskillinfowin"));
  tapOn("button_2");
  EXPECT_TRUE(dialog("qvwujiangskillinfowin"));
}

TEST_F(TokenWindowsTest, AnInjectionNeedsAStoneItsPriceAndNoEqualOfItsKind) {
  me.packlib_new.setOldPackData("30102,1|30103,1");
  core::openWindow(INJECTION, addToken(5, 21103, "30102,0,30903,0,0,0,0"));
  // Two stones are on the token: the price is 30000 and the chance of a new one 33%, the rest of
  // the 67% for covering that the next test sees with two stones.
  EXPECT_EQ(texts({"text_money", "text_shengcheng"}), "x30000 新增龙魂几率 33% ");
  // Three refusals in their order: no stone is chosen, one silver is missing, and 30102 is already
  // on the token. Silver is checked before the equal stone, since the second tap brings the toast
  // about the price although 30102 is chosen.
  tapOn("btn_zhuru");
  tapOn("stack_30102");
  info.coin = 29'999;
  tapOn("btn_zhuru");
  info.coin = 30'000;
  tapOn("btn_zhuru");
  EXPECT_EQ(toasts(), said("qv_ac_720") + said("qv_ac_230", "30000") + said("qv_ac_721"));

  tapOn("stack_30103");
  tapOn("btn_zhuru");
  EXPECT_EQ(commands(), "s_token_inj&itemid=30103&id=5 ");
  // In items stands what was used up, one 30103, which empties that stack, and needcoin takes the
  // silver from 30000 to 0.
  answer(R"({"ret":0,"id":5,"stone":"30103,30201,30903,0,0,0,0","items":"30103,1",
             "needcoin":30000})");
  // The third stone raises the price to 50000 and the chance of covering to 75%. The chosen stone
  // is gone from the bag, so nametext_0 is empty.
  EXPECT_EQ(texts({"text_money", "text_fugai", "nametext_0"}), "x50000 覆盖原有几率 75%  ");
  EXPECT_EQ(std::tuple(me.getPackCount(30103), info.coin), std::tuple(0, 0));
}

TEST_F(TokenWindowsTest, TheNextStoneStaysChosenAndWaitsForTheChancesThatTheOneBeforeItLeaves) {
  me.packlib_new.setOldPackData("30103,1|30203,1");
  info.coin = 99'999;
  core::openWindow(INJECTION, addToken(5, 21103, "30903,0,0,0,0,0,0"));
  tapOn("stack_30103");
  tapOn("btn_zhuru");
  tapOn("stack_30203");
  EXPECT_EQ(texts({"text_fugai"}), "覆盖原有几率 0% ");
  // The first injection is still unanswered, so this tap mustn't send anything. The chance also
  // stays at the 0% of a single stone until the answer brings the second one and with it 67%.
  tapOn("btn_zhuru");
  EXPECT_EQ(commands(), "s_token_inj&itemid=30103&id=5 ");
  answer(R"({"ret":0,"id":5,"stone":"30903,30103,0,0,0,0,0","items":"30103,1"})");
  EXPECT_EQ(texts({"text_fugai"}), "覆盖原有几率 67% ");
  tapOn("btn_zhuru");
  EXPECT_EQ(commands(), "s_token_inj&itemid=30203&id=5 ");
}

TEST_F(TokenWindowsTest, EachTokenHasItsOwnPriceAndNumberOfRefines) {
  // Token 21103 takes 10 refines at 40 gold each, 21106 takes 8 at 40'000 silver. The cases stand
  // at the limit, one coin below the price and exactly at it; plenty of the other currency doesn't
  // help. Without a refusal the command must be sent.
  const struct {
    int item, done, gold, silver;
    const char* refusal;
  } CASES[] = {{21103, 10, 40, 0, "qv_ac_471"},   {21106, 8, 0, 40'000, "qv_ac_471"},
               {21103, 9, 39, 99'999, "qv_ac_2"}, {21106, 7, 999, 39'999, "qv_ac_230"},
               {21103, 9, 40, 0, nullptr},        {21106, 7, 0, 40'000, nullptr}};
  for (const auto& each : CASES) {
    const token::Row token = addToken(3, each.item);
    token->refinec = each.done;
    info.money = each.gold;
    info.coin = each.silver;
    core::openWindow(REFINE, token);
    tapOn("btn_hengx");
    EXPECT_EQ(toasts(), each.refusal ? said(each.refusal) : "");
    EXPECT_EQ(commands(), each.refusal ? "" : "s_token_refine&t=3&id=3 ");
    // The command of an accepted case gets no answer here and mustn't reach into the next case.
    forgetCommands();
  }
}

TEST_F(TokenWindowsTest, OnlyARefineThatRaisesAnAptitudeTellsThePanel) {
  core::openWindow(REFINE, addToken(3, 21103));
  // Aptitude 1 of token 3, the first figure in addv. The first answer brings experience but the
  // same aptitudes, so no signal may follow; the second raises 1 to 2.
  token::ui_s_token_refine_net(1, 3);
  answer(R"({"ret":0,"id":3,"tokexp":50,"addv":"1,2,3,4"})");
  EXPECT_EQ(sentOf({"LongTilianSucees"}), "");
  EXPECT_EQ(texts({"exp_text"}), "50/200 ");
  token::ui_s_token_refine_net(1, 3);
  answer(R"({"ret":0,"id":3,"tokexp":0,"refinec":3,"addv":"2,2,3,4"})");
  EXPECT_EQ(sentOf({"LongTilianSucees"}), "LongTilianSucees ");
  // Three of ten refines are done, which leaves 7.
  EXPECT_EQ(texts({"addtext_wuXing", "text_left"}), "悟性:2 剩余次数：7 ");
}

using TokenPlayedTest = PlayedFixture;

TEST_F(TokenPlayedTest, TheVeteranInjectsRefinesAndChangesHisToken) {
  enter();
  tap("bar", "btWujiang");
  tap("qvzhuangbeiwin", "icon_7");
  const double power = info().zhanli;
  tap(PANEL, "button_zhuru");
  tap(INJECTION, "stack_31502");
  tap(INJECTION, "btn_zhuru");
  close(INJECTION);
  EXPECT_NE(text(PANEL).find("A级·暴击"), std::string::npos);
  EXPECT_NE(info().zhanli, power);

  tap(PANEL, "button_tilian");
  // A refine may add experience without raising the aptitude, so it is repeated until the label
  // changes, ten times at most.
  for (int tries = 0; tries < 10 && text(REFINE, "addtext_qiYun") == "气运:3"; ++tries)
    tap(REFINE, "btn_qiYun");
  close(REFINE);
  EXPECT_EQ(text(PANEL, "addtext_qiYun"), "气运:4");

  tap(PANEL, "button_xiezai");
  tap("qvzhuangbeiwin", "icon_7");
  // With the token taken off, the same icon leads to the window for an empty place, and its OK
  // leads on to the pack.
  tap("zhbeilonghunno", "btn_queding");
  // The token may lie below the visible rows. The limit on the steps ends the test with a failure
  // instead of an endless search.
  for (int rows = 0; rows < 30 && !shows("pack", "item_21106"); ++rows) scroll("pack", 400);
  tap("pack", "item_21106");
  tap(PANEL, "button_xiezai");
  tap("bar", "btWujiang");
  tap("qvzhuangbeiwin", "icon_7");
  EXPECT_EQ(text(PANEL, "addtext_jiYuan"), "机缘:2");
  expectToAgreeWithTheServer();
}

TEST_F(TokenPlayedTest, BothShopButtonsLeaveNoDialogOverTheMarket) {
  enter();
  open(PANEL, 401);
  tap(PANEL, "button_baodian");
  EXPECT_TRUE(shows("qvsellmainwin") && dialogs().empty());
  goHome();
  open(PANEL, 401);
  // Here the injection window lies over the panel, so the way to the market has to close both.
  tap(PANEL, "button_zhuru");
  tap(INJECTION, "button_longhun");
  EXPECT_TRUE(shows("qvsellmainwin") && dialogs().empty());
}

// Token 401 is worn and 402 isn't, which is why one button sends wearoff for the first and wear
// for the second.
const DeadEnd TOKEN_COMMANDS[] = {
    {.command = "s_token_wear",
     .window = PANEL,
     .reach = [](Play& play) { play.open(PANEL, 402); },
     .send = [](Play& play) { play.tap(PANEL, "button_xiezai"); },
     .once = true},
    {.command = "s_token_wearoff",
     .window = PANEL,
     .reach = [](Play& play) { play.open(PANEL, 401); },
     .send = [](Play& play) { play.tap(PANEL, "button_xiezai"); },
     .once = true},
    {.command = "s_token_inj",
     .window = INJECTION,
     .reach = [](Play& play) { play.open(INJECTION, 401); },
     .send =
         [](Play& play) {
           play.tap(INJECTION, "stack_31502");
           play.tap(INJECTION, "btn_zhuru");
         },
     .refusal = R"({"ret":2})",
     .once = true},
    {.command = "s_token_refine",
     .window = REFINE,
     .reach = [](Play& play) { play.open(REFINE, 402); },
     .send = [](Play& play) { play.tap(REFINE, "btn_wuXing"); },
     .refusal = R"({"ret":4})"},
};
NO_DEAD_END(token, TOKEN_COMMANDS);

// The experience is full at 500 of 500 when the first refine is sent. Until its answer comes, the
// tap on the other aptitude, t=4, mustn't spend gold on the strength of the old figures.
const SlowLine SLOW_TOKENS[] = {
    {.name = "gold for luck that is used up",
     .arrival = {.orders = {R"(veteran {"tokeni": [{"id": 401, "tokid": 21103, "isuse": 1, )"
                            R"("stone": "0,0,0,0,0,0,0", "addv": "6,4,5,3", "refinec": 3, )"
                            R"("tokexp": 500, "tokme": 500}]})"}},
     .reach = [](Play& play) { play.open(REFINE, 401); },
     .first = [](Play& play) { play.tap(REFINE, "btn_wuXing"); },
     .then = [](Play& play) { play.tap(REFINE, "btn_qiYun"); },
     .mayNotSend = "s_token_refine&t=4"},
};
NO_SURPRISE(token, SLOW_TOKENS);

}  // namespace
