/*
 * Plays the residence page, whose plaques pay gold when first tapped and whose halls are switched
 * within the page. The tests cover a newcomer with seven plaques unread, a player who has claimed
 * some before, and lobby replies that lack fields. The list at the end hands two commands of the
 * page to the shared dead-end check.
 */
#include "core/public_data.h"
#include "resources/res_lib.h"
#include "support/dead_ends.h"

namespace {

using namespace std::chrono_literals;
using ResidencePlayedTest = PlayedFixture;

TEST_F(ResidencePlayedTest, ANewRoleReadsSevenPlaquesAndTheDotStaysOut) {
  enter({.player = "newcomer"});
  const auto dot = [] { return core::PublicData::getInstance().isziZhai; };
  until([&] { return dot() == 1; });
  tap("mainwin", "btn_5");
  const double gold = info().money;
  EXPECT_FALSE(shows("qvzzmainwin", "mark_7"));
  for (const std::string number : {"1", "2", "3", "4", "5", "6", "8"}) {
    // The flag must hold as long as one plaque is unread, so it is checked before each tap; it
    // falls to 0 after the seventh.
    EXPECT_EQ(dot(), 1);
    EXPECT_TRUE(shows("qvzzmainwin", "mark_" + number));
    tap("qvzzmainwin", "drag_btn_" + number);
    EXPECT_FALSE(shows("qvzzmainwin", "mark_" + number));
    pass(600ms);
    EXPECT_EQ(text("qvzzqiantinginfo").find("undefined"), std::string::npos);
    tap("qvzzqiantinginfo", "card");
  }
  EXPECT_EQ(info().money, gold + 350);
  EXPECT_EQ(dot(), 0);

  tap("qvzzmainwin", "btn_formation");
  EXPECT_TRUE(shows("qvbaguazhenwin"));
  goHome();
  // Leaves time for a late message to light the dot again, which must not happen.
  pass(90s);
  EXPECT_EQ(dot(), 0);
  expectToAgreeAlsoAtTheNextEntry({.player = "newcomer"});
  tap("mainwin", "btn_5");
  EXPECT_FALSE(shows("qvzzmainwin", "mark_1"));
}

TEST_F(ResidencePlayedTest, HallsAreKeptAndThePicturesEndWithThePage) {
  enter();
  tap("mainwin", "btn_5");
  EXPECT_EQ(commands(), "s_lobby_open ");
  tapText("qvzzmainwin", "内宅");
  EXPECT_EQ(toasts(), "暂未开放|");
  tapText("qvzzmainwin", "修身堂");
  tapText("qvzzmainwin", "前厅");
  EXPECT_TRUE(shows("qvzzmainwin", "mark_4"));
  tap("qvzzmainwin", "drag_btn_1");  // claimed long ago
  EXPECT_EQ(commands(), "");

  // Weak pointers watch the sheets without keeping them alive; shared ones would make the check
  // after goHome() fail.
  std::vector<std::weak_ptr<const display::Sheet>> pictures;
  for (const char* name : {"qvzzbtn", "qvzzbtn_qy", "tianxaij_bg", "men_bg", "men_btn1"})
    pictures.push_back(resources::ResLib::getInstance().getTexture("qv_zizhai", name).sheet);
  EXPECT_FALSE(pictures[0].expired());
  goHome();
  for (const auto& picture : pictures) EXPECT_TRUE(picture.expired());
}

TEST_F(ResidencePlayedTest, TheTournamentNeedsACorpsAndAPlaqueWithoutAFlagPaysNothing) {
  enter();
  // A cid of 0 and a missing one both mean that he has no corps. The flags stop at two, so plaque
  // 4 has none and its tap sends nothing.
  for (const char* lobby : {R"({"ret":0,"v":"0,1","cid":0})", R"({"ret":0,"v":"0,1"})"}) {
    // The second round starts with the page still open; it must close first, so that btn_5 asks
    // for the lobby again.
    goHome();
    answerNext("s_lobby_open", lobby);
    tap("mainwin", "btn_5");
    tap("qvzzmainwin", "btn_tournament");
    EXPECT_EQ(toasts(), "比武大会须以战队之名参加|请先到演武堂创建或加入战队|");
    tap("qvzzmainwin", "drag_btn_4");
    EXPECT_EQ(commands(), "s_lobby_open ");
  }
}

void enterTheResidence(Play& play) {
  play.tap("mainwin", "btn_5");
}

const DeadEnd RESIDENCE_COMMANDS[] = {
    {.command = "s_lobby_open", .window = "qvzzmainwin", .send = enterTheResidence},
    {.command = "s_lobby_get",
     .window = "qvzzmainwin",
     .reach = enterTheResidence,
     .send = [](Play& play) { play.tap("qvzzmainwin", "drag_btn_4"); },
     .once = true},
};
NO_DEAD_END(residence, RESIDENCE_COMMANDS);

}  // namespace
