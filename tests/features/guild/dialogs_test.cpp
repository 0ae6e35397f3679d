/*
 * Plays the guild's windows against awkward replies and input: refusals, late answers, untouched
 * prompts and numbers that are too large. Replies are replaced with answerNext, held back with
 * delayReply or preceded by an action with beforeReplyTo; after that the test reads the texts,
 * messages and commands. Reading the messages or commands also empties them, so a test reads them
 * once beforehand to drop what isn't its concern.
 */
#include "core/language.h"
#include "features/guild/commands.h"
#include "support/played_fixture.h"
#include "ui/widgets/button.h"

namespace {

using namespace std::chrono_literals;

// The bar at the end is part of what toasts() returns after each message, so the comparison also
// fails if a second message follows.
std::string guildToast(const char* key) {
  return core::Language::getstr(key) + "|";
}

// Opening the hall sends commands of its own. They are read and dropped here, so that a test sees
// just what its own steps send.
struct GuildDialogsTest : PlayedFixture {
  void enterTheHall(const Arrival& arrival = {}) {
    enter(arrival);
    tap("bar", "btClan");
    commands();
  }
};

TEST_F(GuildDialogsTest, AFailedOpeningLeavesTheHomePageInUse) {
  enter();
  answerNext("s_gang_memberl", R"({"ret":1})");
  tap("bar", "btClan");
  EXPECT_EQ(toasts(), guildToast("bp_wuyinxun"));

  // Code 10 takes the guild away, which is why the same button asks for the list of guilds in the
  // next step instead of the members.
  answerNext("s_gang_memberl", R"({"ret":10})");
  tap("bar", "btClan");
  EXPECT_EQ(toasts(), "");
  EXPECT_TRUE(shows("mainwin") && !covered());

  answerNext("s_gang_list", R"({"ret":1})");
  tap("bar", "btClan");
  EXPECT_EQ(toasts(), guildToast("bp_wuyinxun"));
  EXPECT_TRUE(dialogs().empty() && !covered());
}

TEST_F(GuildDialogsTest, APromptIsNeverSent) {
  enter();
  // The fields are left untouched and still show their prompt. Confirming must not take it for an
  // entry: nothing is sent and the window stays open for typing.
  for (const auto& [window, button, prompt] :
       {std::tuple{"qvbangpaisousuowin", "btn_queding", "qv_ac_871"},
        {"qvbangpaichuangjianwin", "btn_queding", "qv_ac_871"},
        {"bpgonggaoAlert", "send_btn", "qv_ac_899"},
        {"bpyoujianAler", "send_btn", "qv_ac_900"}}) {
    open(window);
    tap(window, button);
    EXPECT_EQ(toasts(), guildToast(prompt));
    EXPECT_EQ(commands(), "");
    EXPECT_TRUE(shows(window));
    close(window);
  }
}

TEST_F(GuildDialogsTest, FoundingNeedsANameOfTheRightWidthAnd500Gold) {
  enter({.orders = {R"(veteran {"money": 499})"}});
  open("qvbangpaichuangjianwin");
  // One character is too short and five are too long. The third name passes that check and so
  // reaches the next one, where 499 gold is one short of the price.
  for (const auto& [name, refusal] :
       {std::pair{"虎", "qv_ac_330"}, {"五个汉字名", "qv_ac_330"}, {"ab虎贲", "qv_ac_2"}}) {
    tap("qvbangpaichuangjianwin", "text_mingcheng");
    type(name);
    tap("qvbangpaichuangjianwin", "btn_queding");
    EXPECT_EQ(toasts(), guildToast(refusal)) << name;
  }
  EXPECT_EQ(commands(), "");
}

TEST_F(GuildDialogsTest, TenDigitsDontOverflowTheCondition) {
  enterTheHall({.orders = {R"(veteran {"gpos": 4})"}});
  open("bprubangAler");
  tap("bprubangAler", "zhanlinum");
  // The number is larger than an int can hold, so it is sent as the largest one, 2147483647, and
  // not as whatever an overflow would leave.
  type("9999999999");
  tap("bprubangAler", "btn_queren");
  EXPECT_EQ(commands(), "s_gang_jiarxz&zl=2147483647 ");
}

TEST_F(GuildDialogsTest, TheFlagsLeftFollowEveryReply) {
  enterTheHall();
  tap("Group", "juanqi");
  tap("banghuiqizi", "add_btn");
  tap("banghuiqizi", "add_btn");
  answerNext("s_gang_juanqi", R"({"ret":1})");
  tap("banghuiqizi", "btn_queren");
  // The refused donation costs no flags. The second confirmation is answered normally and takes
  // the count from 3 to 1, and the number chosen and its price follow it down to 1 and 50.
  EXPECT_EQ(text("banghuiqizi", "text_cishu"), "3/10");

  tap("banghuiqizi", "btn_queren");
  EXPECT_EQ(text("banghuiqizi", "text_cishu"), "1/10");
  EXPECT_EQ(text("banghuiqizi", "text_zhanqinum"), "1");
  EXPECT_EQ(text("banghuiqizi", "text_money"), "50");
}

TEST_F(GuildDialogsTest, TheShopsGoodsDontStandUnderTheWarehousesTab) {
  enterTheHall();
  tap("Group", "cangku");
  // With the reply held back, the list must be empty rather than show the shop's goods, since a
  // purchase there would go by the wrong tab.
  delayReply(5s);
  tap("banghuicangku", "tab1");
  EXPECT_EQ(text("banghuicangku", "container"), "");
  pass(6s);
  EXPECT_TRUE(shows("banghuicangku", "btn_buy"));

  tap("banghuicangku", "tab0");
  // On the second visit the stock is already known, so it is listed at once although the reply is
  // late again.
  delayReply(5s);
  tap("banghuicangku", "tab1");
  EXPECT_EQ(text("banghuicangku", "name"), "兵法真解x1") << "the stock that he knows";
}

TEST_F(GuildDialogsTest, ALateStockIsNotListedUnderTheShopsTab) {
  enterTheHall();
  tap("Group", "cangku");
  const std::string firstOfTheShop = text("banghuicangku", "name");
  // Goes back to the shop's tab between the request and its reply, so the stock arrives when its
  // tab is no longer open.
  beforeReplyTo("s_gang_dksjck",
                [this] { part<ui::BrelNewButton>("banghuicangku", "tab0").triggered(); });
  tap("banghuicangku", "tab1");
  EXPECT_EQ(text("banghuicangku", "name"), firstOfTheShop);

  // The window stays in this case, but the guild is gone, though the bare command leaves it as it
  // was on code 10.
  answerNext("s_gang_dksjck", R"({"ret":10})");
  tap("banghuicangku", "tab1");
  EXPECT_TRUE(shows("banghuicangku") && shows("mainwin"));
  EXPECT_EQ(info().clanid, 0);
}

TEST_F(GuildDialogsTest, AnExpulsionStrikesWhomItWasAskedForThoughTheListHasChanged) {
  enterTheHall({.orders = {R"(veteran {"gpos": 4})"}});
  tap("Group", "chengyuan");
  tap("banghuichengyuan", "text_online", 0);
  EXPECT_FALSE(shows("banghuichengyuan", "btn_guyong")) << "his own row";
  tap("banghuichengyuan", "text_online", 1);
  // Taken before the list changes, since the same row belongs to somebody else afterwards.
  const std::string sid = info().clanplayers[1]["sid"];
  tap("banghuichengyuan", "tichu_btn");

  answerNext("s_gang_memberl", R"({"ret":0,"list":[{"sid":1,"pos":4},{"sid":2,"pos":1}]})");
  // Refreshes the members while the question is still open. The confirmation must then send the id
  // remembered by the question, not that of the row now in its place.
  guild::bangpai_players();
  settle();
  commands();
  tap("alert", "ok_btn");
  EXPECT_EQ(commands(), "s_gang_kick&btsid=" + sid + " ");
}

}  // namespace
