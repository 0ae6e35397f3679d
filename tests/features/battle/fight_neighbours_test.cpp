/*
 * Pins what two commands of other features send on once their replies are in, and in which order.
 */
#include "features/market/commands.h"
#include "features/tasks/commands.h"
#include "support/command_fixture.h"

namespace {

// The commands of other features that the fight sends.
using FightNeighboursTest = CommandFixture;

TEST_F(FightNeighboursTest, OnlyTheFirstWordToTheWorldIsReported) {
  tasks::send_task_word();
  EXPECT_EQ(commands(), "s_task_fy ");
  answer(R"({"ret":0,"taski":[{"taskid":1001,"taskstau":1}]})");
  EXPECT_EQ(sent(), "GetTaskCompelect HeadCountChange QVTaskCompelet ");
  // After the first reply a second word must not even make a request.
  tasks::send_task_word();
  EXPECT_EQ(commands(), "");
}

TEST_F(FightNeighboursTest, TheMarketIsOpenBeforeItTurnsToItsOffers) {
  market::getshichangjiaoyiData2();
  answer(R"({"ret":0})");
  // The window has to be there before the event that turns its page.
  EXPECT_EQ(sent(), "open_mainwindow shichagn_tehuishangcheng ");
}

}  // namespace
