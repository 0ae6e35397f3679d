/*
 * Enters with roles of very high levels, and checks what the main page shows and that another
 * player's page opens. A second test takes a hero of level 200 through the smithy, from improving
 * a helmet to making a piece and wearing gear.
 */
#include <algorithm>

#include "../other_player/taps.h"
#include "core/convert.h"
#include "level_200.h"
#include "model/levels.h"
#include "support/played_fixture.h"

namespace {

using HighLevelsTest = PlayedFixture;

TEST_F(HighLevelsTest, ARoleOfAnyLevelEntersAndOpensAnothersPage) {
  enter();
  for (const int level : {151, 200, 1200}) {
    enterAgain({.orders = {R"(veteran {"exp": 7, "level": )" + std::to_string(level) + "}"}});
    EXPECT_EQ(text("mainwin", "text_leve"), std::to_string(level));
    // Levels above 200 use the row of 200: 151 looks up its own, 1200 that of 200.
    const auto* known = model::UseLeveMaxExpLib::getInstance().getItem(std::min(level, 200));
    EXPECT_EQ(text("mainwin", "text_exp"), "7/" + core::toText(known->maxExp));
    other_player_taps::lookAtADouble(*this);
    EXPECT_TRUE(shows(other_player_taps::PAGE));
  }
}

TEST_F(HighLevelsTest, AHeroOf200ForgesMakesAndWearsGearOfHisLevel) {
  using namespace level_200;
  enter(atLevel200());
  // Kept to the end, since the later taps must change this same row: first its effect, then its
  // status.
  const auto helmet = me().packlib_new.getItembyphpid(909);
  ASSERT_TRUE(helmet);
  open(SMITHY, FORGING);
  layAHelmetOnTheAnvil(*this);
  tap(SMITHY, "compt_9");
  EXPECT_EQ(helmet->effect, 1087);

  tap(SMITHY, "tab0");
  tap(SMITHY, "btn_7");
  EXPECT_TRUE(text("qvzbdazaowin", "text_name").starts_with("Lv.200【天】"));
  tap("qvzbdazaowin", "btn_dz");
  const int made = core::Fields(lastReply("s_zb_makeok").json("zb")).integer("id");
  ASSERT_TRUE(me().packlib_new.getItembyphpid(made));

  goHome();
  tap("bar", "btWujiang");
  tap("qvzhuangbeiwin", "icon_1");
  tap("qvzbwearwinhas", "btn_tihuan");
  EXPECT_EQ(helmet->status, 1);
  expectToAgreeWithTheServer();
}

}  // namespace
