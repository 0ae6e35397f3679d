/*
 * Drives the reward commands with hand-written replies: each case sends a command, compares its
 * text, feeds an answer and then checks the toasts and the player's goods. Reading commands() or
 * toasts() also empties it, so a later check sees just what came since.
 */
#include "features/tasks/commands.h"

#include "core/language.h"
#include "support/command_fixture.h"

namespace {

using TaskCommandsTest = CommandFixture;

TEST_F(TaskCommandsTest, AClaimPaysWhatItsReplyNamesAndARefusalNothing) {
  tasks::GetTaskCompelet("1002");
  EXPECT_EQ(commands(), "s_task_reward&taskid=1002 ");
  answer(R"({"ret":1,"money":5})");
  EXPECT_EQ(toasts(), "");

  tasks::GetTaskCompelet("1002");
  // In items an id is followed by its count, so 21107 comes five times, while an itemsmd5 or toki
  // entry counts as one piece. The reply's rongy lands in rongyu.
  answer(R"({"ret":0,"money":20,"coin":300,"items":"21107,5","addgem":"20016,2","sw":7,"rongy":9,
             "itemsmd5":[{"id":8,"itemkey":"8","itemid":11141}],
             "toki":[{"id":3,"tokid":21103}]})");
  EXPECT_EQ(std::tuple(me.info.money, me.info.coin, me.info.sw, me.info.rongyu),
            std::tuple(20, 300, 7, 9));
  for (const auto& [item, count] : {std::pair{21107, 5}, {20016, 2}, {11141, 1}, {21103, 1}})
    EXPECT_EQ(me.packlib_new.getCountByItemid(item), count) << item;
  EXPECT_NE(toasts().find("获得陨铁x5"), std::string::npos);

  tasks::GetTaskCompelet("1003");
  answer(R"({"ret":0,"sw":0,"rongy":0})");
  EXPECT_EQ(toasts(), "");
}

TEST_F(TaskCommandsTest, AHandInTakesTheSubstitutesFirstAndOnlyATypedReplyReachesTheBoard) {
  me.packlib_new.setOldPackData("21105,2|21127,4");
  me.packlib_new.setBaoshiData("20016,3,0");
  tasks::ui_s_taskxs_getreward(tasks::Claim::Bounty, 2, true);
  EXPECT_EQ(commands(), "s_taskxs_getreward&t=1&taskid=2&replace=1 ");
  // Three of the four 21127 go and both 21105, which leaves 1 and 0, and the gem falls from 3 to
  // 2. The reply has no type, so nothing is passed on to the board.
  answer(R"({"ret":0,"addcoin":0,"items":"21105,2","repItem":"21127,3","gem":"20016,1"})");
  EXPECT_TRUE(toasts().starts_with("8 交出悬赏信物x3|8 交出领悟果x2|"));
  for (const auto& [item, count] : {std::pair{21105, 0}, {21127, 1}, {20016, 2}})
    EXPECT_EQ(me.packlib_new.getCountByItemid(item), count) << item;
  EXPECT_EQ(sent().find("UI_s_taskxs_getreward"), std::string::npos);

  for (const auto& [reply, key] :
       {std::pair{R"({"ret":5})", "qv_ac_111"}, {R"({"ret":3})", "qv_ac_112"}}) {
    tasks::ui_s_taskxs_getreward(tasks::Claim::Ring);
    EXPECT_EQ(commands(), "s_taskxs_getreward&t=2&taskid=0&replace=0 ");
    answer(reply);
    EXPECT_EQ(toasts(), "8 " + core::Language::getstr(key) + "|");
  }
}

}  // namespace
