/*
 * Proves that the comparison with the server's record notices differences: from a state of
 * agreement it alters client records of several kinds and looks for a line about each.
 */
#include "model/war_skills.h"
#include "support/played_fixture.h"

namespace {

using AgreementTest = PlayedFixture;

// Nearly every played test ends in this comparison, so it must be able to fail.
TEST_F(AgreementTest, EachKindOfRecordThatDiffersIsNamed) {
  enter();
  // Stops the test if the two already differ, as a line found later might then have another cause.
  ASSERT_EQ(differencesFrom(serverRecord()), "");

  model::PackItemLibQV& bag = me().packlib_new;
  info().money += 1;
  info().gongji_attr += 1;
  bag.addItemOld(21104, 1);
  bag.getItem(20036)->baoshiExp += 1;
  bag.getItembyphpid(301)->status = 0;
  bag.getwjzbItembyphpid(351)->zdv += 1;
  me().QVWujiangLis.front()->xing += 1;
  model::WarSkillLibQV::getInstance().getById(101105)->place = 0;

  // Each search starts with a line break, so it only matches at the start of a line. The one added
  // here lets the first line be found as well.
  const std::string lines = "\n" + lastingDifferences(*this);
  for (const std::string what :
       {"money", "attribute gongji_attr", "item 21104 count", "item 20036 baoshiExp",
        "gear 301 status", "general's gear 351 attributes", "general 601 xing",
        "tactic 101100 place"})
    EXPECT_NE(lines.find("\n" + what + ": "), lines.npos) << what << " isn't among" << lines;
  // Excusing these kinds must silence the whole report, so no difference may be of a kind outside
  // the list.
  EXPECT_EQ(lastingDifferences(*this, {"money", "attribute", "item", "gear", "general", "tactic"}),
            "");
}

}  // namespace
