/*
 * Plays the smithy through from the player's side, as a newcomer who has to fight for his first
 * gear and as a veteran with a full bag. The tests walk by taps, read the server's last replies
 * and at the end mostly compare the client with the server. Two tables then reuse the same walks:
 * one pairs each smithy command with the steps that cause it, the other tries to smelt a piece
 * while an earlier command on it is still unanswered.
 */
#include <algorithm>

#include "../bag/taps.h"
#include "../equipment/taps.h"
#include "display/container.h"
#include "support/dead_ends.h"
#include "support/slow_lines.h"
#include "taps.h"

namespace {

using namespace std::chrono_literals;
using namespace smithy_taps;

constexpr const char* IRON = "qvduihuanyt";

// The returned step keeps the pointer and not a copy of the text, so the button's name must
// outlive it, as a string literal does.
auto toItsPart(const char* button) {
  return [=](Play& play) {
    toTheSmithy(play);
    play.tap(SMITHY, button);
  };
}

// A recipe must already lie on the anvil, since this adds only the piece of gear and then presses
// the forge button.
void forgeTheNecklace(Play& play) {
  play.tap(SMITHY, "compt_2");
  equipment_taps::takeTheFirstPiece(play);
  play.tap(SMITHY, "compt_9");
}

// Works only from the lost books tab, which callers open with "tab3" beforehand.
void makeALostBook(Play& play, const char* book) {
  play.tap(SMITHY, "btn_choice");
  play.tap("qvlingwu", book);
  play.tap(SMITHY, "compt_btn");
}

struct SmithyPlayedTest : PlayedFixture {
  static int spareGear() {
    return std::ranges::count_if(me().packlib_new.list, [](const auto& row) {
      return row->isHeroGear() && row->status == 0;
    });
  }

  // The number includes spare pieces that he already has, so with enough in the bag the wait ends
  // at once.
  void fightForGear(int pieces) {
    goHome();
    tap("bar", "btFight");
    until([&] { return spareGear() >= pieces; }, 3h);
    toTheSmithy(*this);
  }

  bool handIsOn(const char* button) const {
    const display::DisplayObject& hand = part(SMITHY, "hand");
    // The hand's position is relative to its parent, so the button's bounds are converted to that
    // same parent before the two are compared.
    return part(SMITHY, button).boundsIn(*hand.parent()).contains({hand.x(), hand.y()});
  }
};

TEST_F(SmithyPlayedTest, ANewRoleFollowsTheHandThroughHisFirstSmelt) {
  enter({.player = "newcomer"});
  fightForGear(2);
  EXPECT_TRUE(handIsOn("btn_9"));
  tap(SMITHY, "btn_9");
  EXPECT_TRUE(handIsOn("btn_8"));
  tap(SMITHY, "btn_8");
  EXPECT_FALSE(shows(SMITHY, "hand"));
  EXPECT_GT(info().ronglian, 0);
  toTheSmithy(*this);
  EXPECT_FALSE(shows(SMITHY, "hand"));

  // Making a piece and the exchange below are both paid for in smelt value, so he gathers enough
  // for the two before going on.
  while (info().ronglian < 1200) {
    fightForGear(6);
    smeltWhatComesFirst(*this);
  }
  pass(1s);
  tap(SMITHY, "btn_7");
  tap(MAKING, "btn_sx");
  tap(MAKING, "btn_dz");
  // The id comes from the server's reply, so this finds the very piece just made and not another
  // of the same item.
  const auto made = me().packlib_new.getItembyphpid(
      core::Fields(lastReply("s_zb_makeok").json("zb")).integer("id"));
  ASSERT_TRUE(made);
  EXPECT_GT(made->sxid, 0);
  tap(MAKING, "close_btn");
  tap(SMITHY, "btn_10");
  tap(IRON, "btn_dh");
  EXPECT_EQ(lastReply("z_smelExc_mexc").ret(), 0);
  tap(IRON, "close_btn");
  EXPECT_EQ(text(SMITHY, "text_ronlianzhi"), "熔炼值:" + core::toText(info().ronglian));

  goHome();
  // The index is the piece's position and the value the number of its icon: position 3 leads to
  // "icon_8". Positions have to stay within 1 to 9, as 0 is only a filler.
  constexpr const char* SLOT_OF_POSITION[] = {"", "1", "2", "8", "4", "6", "5", "10", "3", "9"};
  tap("bar", "btWujiang");
  tap("qvzhuangbeiwin", std::string("icon_") + SLOT_OF_POSITION[made->spdata->position]);
  equipment_taps::takeTheFirstPiece(*this);
  EXPECT_NE(made->status, 0);
  expectToAgreeWithTheServer();
}

TEST_F(SmithyPlayedTest, AfterASlowReplyTheTableHoldsNoPieceThatIsGone) {
  enter();
  toTheSmithy(*this);
  // With the reply held back, the table can refill itself while the client does not yet know which
  // pieces are gone.
  orderAt("s_zb_rl", "delay 3000");
  smeltWhatComesFirst(*this);
  const std::string first = lastReply("s_zb_rl").text("ids");
  // A table that has just filled itself ignores the smelt button for a moment, so the second smelt
  // has to wait.
  pass(500ms);
  tap(SMITHY, "btn_8");
  EXPECT_EQ(lastReply("s_zb_rl").ret(), 0);
  // Different ids show that the second smelt did not offer the server the pieces of the first
  // again.
  EXPECT_NE(lastReply("s_zb_rl").text("ids"), first);
  expectToAgreeWithTheServer();
}

TEST_F(SmithyPlayedTest, TheVeteranSmeltsWhatHeTicksAndPaysForHisThirdRefresh) {
  enter();
  toItsPart("btn_1")(*this);
  tap("qvronglianxuanzb", "btn_chuan");
  tap("qvronglianxuanzb", "btn_queren");
  tap(SMITHY, "btn_8");
  // Piece 310 heads the veteran's choice list. The slow line entries below look it up by this id
  // and count on that order.
  EXPECT_EQ(lastReply("s_zb_rl").text("ids"), "310,");

  pass(1s);
  const double gold = info().money;
  tap(SMITHY, "btn_7");
  // The first two refreshes cost nothing and only the third raises the question, so 20 is all that
  // may be missing from his gold afterwards.
  for (int refresh = 0; refresh < 3; ++refresh) tap(MAKING, "btn_sx");
  tap("alert", "ok_btn");
  EXPECT_EQ(info().money, gold - 20);
  expectToAgreeWithTheServer();

  close(MAKING);
  order("later 86400");
  tap(SMITHY, "btn_7");
  // The free refreshes were used up above, and once time has moved on the reopened window offers
  // two again.
  EXPECT_EQ(text(MAKING, "text_sxnum"), "2");
}

TEST_F(SmithyPlayedTest, TheVeteranForgesARecipeFromHisBagMovesTheSetAndMakesALostBook) {
  enter();
  // Both rows are fetched once and read again after later commands, so the client must change a
  // row in place; a replaced row would leave these with stale values.
  const auto forged = me().packlib_new.getItembyphpid(2011),
             twin = me().packlib_new.getItembyphpid(2012);
  bag_taps::opening(60094, "R")(*this);
  forgeTheNecklace(*this);
  EXPECT_EQ(std::tie(forged->effect, forged->effect_num), std::tuple(1009, 5));

  tap(SMITHY, "tab3");
  const int before = me().getPackCount(21130);
  makeALostBook(*this, "item_20212");
  EXPECT_EQ(me().getPackCount(21130), before + 1);

  tap("bar", "btPackn");
  bag_taps::tapItem(*this, forged->itemid);
  tap("qvzbinfotaozhuangwin", "zhuanyi_btn");
  tap("taozhuangzhuanyi", "btn_xuanze");
  equipment_taps::takeTheFirstPiece(*this);
  tap("taozhuangzhuanyi", "btn_zhuanyi");
  // The set moves rather than being copied: the forged piece drops to 0 as its twin receives 1009.
  EXPECT_EQ(std::tie(forged->effect, twin->effect), std::tuple(0, 1009));
  EXPECT_TRUE(dialogs().empty());
  expectToAgreeWithTheServer();
}

TEST_F(SmithyPlayedTest, ABookOfALearntTacticLeadsToTheSeclusionTab) {
  enter();
  bag_taps::opening(20211)(*this);
  tap("qvbingfaleanwin", "learn_btn");
  EXPECT_TRUE(shows(SMITHY, "btn_train"));
  EXPECT_NE(text(SMITHY, "text_title").find("火攻"), std::string::npos);
}

// The reach step brings the play to where the command can be given, and send causes it. Where
// opening a window already sends the command, as with "opening" and z_smelExc_mopen, send is the
// whole walk and reach is left out.
const DeadEnd SMITHY_COMMANDS[] = {
    {.command = "s_zb_rl", .window = SMITHY, .reach = toTheSmithy, .send = smeltWhatComesFirst},
    {.command = "s_zb_make", .name = "opening", .window = MAKING, .send = toItsPart("btn_7")},
    {.command = "s_zb_make",
     .name = "refresh",
     .window = MAKING,
     .reach = toItsPart("btn_7"),
     .send = [](Play& play) { play.tap(MAKING, "btn_sx"); }},
    {.command = "s_zb_makeok",
     .window = MAKING,
     .reach = toItsPart("btn_7"),
     .send = [](Play& play) { play.tap(MAKING, "btn_dz"); }},
    {.command = "z_smelExc_mopen", .window = IRON, .send = toItsPart("btn_10")},
    {.command = "z_smelExc_mexc",
     .window = IRON,
     .reach = toItsPart("btn_10"),
     .send = [](Play& play) { play.tap(IRON, "btn_dh"); }},
    {.command = "dz_start",
     .window = SMITHY,
     .reach = toItsPart("tab1"),
     .send =
         [](Play& play) {
           // The recipe comes first, because forgeTheNecklace expects it on the anvil.
           play.tap(SMITHY, "item_60094");
           forgeTheNecklace(play);
         }},
    {.command = "s_zz_hecheng",
     .window = SMITHY,
     .arrival = {.orders = {R"(veteran {"packdata": "20212,4|21104,20|20011,2"})"}},
     .reach = toItsPart("tab3"),
     .send = [](Play& play) { makeALostBook(play, "item_20212"); }},
};
NO_DEAD_END(smithy, SMITHY_COMMANDS);

void smeltTheFirstChoice(Play& play) {
  toItsPart("btn_1")(play);
  play.tap("qvronglianxuanzb", "btn_chuan");
  play.tap("qvronglianxuanzb", "btn_queren");
  play.tap(SMITHY, "btn_8");
}

// In both entries the first step sends a command about piece 310, and smeltTheFirstChoice then
// tries to smelt that same piece. The smelt may not go out while the enhancing or locking is
// unanswered, since its outcome for the piece is not yet known.
const SlowLine SMITHY_ON_A_SLOW_LINE[] = {
    {.name = "a piece that is being enhanced",
     .reach =
         [](Play& play) {
           play.open("qvzbdianhuawin", Play::me().packlib_new.getItembyphpid(310));
           play.tap("qvzbdianhuawin", "bt_selct1");
         },
     .first = [](Play& play) { play.tap("qvzbdianhuawin", "btn_dianhua"); },
     .then = smeltTheFirstChoice,
     .mayNotSend = "s_zb_rl"},
    {.name = "a piece that is being locked",
     .reach =
         [](Play& play) { play.open("qvzbinfowin", Play::me().packlib_new.getItembyphpid(310)); },
     .first = [](Play& play) { play.tap("qvzbinfowin", "btn_lock"); },
     .then = smeltTheFirstChoice,
     .mayNotSend = "s_zb_rl"},
};
NO_SURPRISE(smithy, SMITHY_ON_A_SLOW_LINE);

}  // namespace
