/*
 * Checks how the task table is read and how two kinds of server reply change it. setTaskList takes
 * the list at the entry, and reSetTaskList takes the later reply that may name a claimed task. The
 * fixture writes down the event names in order, as listeners depend on them.
 */
#include "model/tasks.h"

#include <gtest/gtest.h>

#include "support/documents.h"

namespace model {
namespace {

struct TasksTest : testing::Test {
  core::ViewControl bus;
  std::string events;
  QVTaskLib tasks;

  TasksTest() {
    // Texts are taken by position whatever their tag, so the third is the name and the seventh the
    // reward. Positions past the end read "undefined".
    readDocument(R"(<plist><dict>
        <key>1001</key><dict><key>a</key><string>0</string><string>初出茅庐</string>
          <string>1</string><string>7</string><string>c</string><string>coin,0,5</string></dict>
        <key>1002</key><dict/><key>1003</key><dict/></dict></plist>)",
                 [this](platform::XmlElement root) { tasks.setData(root); });
    bus.watch = [this](std::string_view type) { events += std::string(type) + " "; };
  }
  static core::Fields reply(std::string_view text) {
    return core::Fields(platform::Json::parse(text));
  }
};

TEST_F(TasksTest, ATaskIsReadByTheOrderOfItsTexts) {
  ASSERT_EQ(tasks.list.size(), 3U);
  const QVTaskData& task = *tasks.list["1001"];
  EXPECT_EQ(task.name, "初出茅庐");
  EXPECT_EQ(task.reward, "coin,0,5");
  EXPECT_EQ(task.description, "undefined");
  EXPECT_EQ(task.nextid, "undefined");
}

TEST_F(TasksTest, TheListAtTheEntryDropsWhatIsClaimed) {
  tasks.setTaskList(reply(R"({"taski": [{"taskid": 1001, "taskstau": 1},
      {"taskid": "1002", "taskstau": "0"}, {"taskid": 1003, "taskstau": 2},
      {"taskid": 9, "taskstau": 1}]})")
                        .list("taski"));
  // Task 1003 is still named here although its status of 2 removes it from the table. Task 9 is
  // not in the table and is left out, also from the count of completed ones.
  EXPECT_EQ(tasks.listString, ",1001,1002,1003");
  EXPECT_EQ(tasks.hasCompele, 1);
  EXPECT_FALSE(tasks.list.contains("1003"));
  EXPECT_EQ(events, "QVTaskCompelet ");

  events.clear();
  tasks.reSetTaskList(reply(R"({"taskid": 1001, "taski": [{"taskid": 1001, "taskstau": 0},
      {"taskid": 1002, "taskstau": 1}, {"taskid": 1003, "taskstau": 1}]})"));
  EXPECT_EQ(tasks.listString, ",1001,1002");
  EXPECT_EQ(tasks.hasCompele, 1);
  // The taskid of the reply marks the task as claimed, even though its row in the same reply says
  // 0.
  EXPECT_EQ(tasks.list["1001"]->curStatus, QVTaskData::CLAIMED);
  EXPECT_EQ(events, "HeadCountChange GetTaskCompelect QVTaskLingquOver QVTaskCompelet ");
}

TEST_F(TasksTest, OnlyAReplyWithAListChangesAnything) {
  tasks.setTaskList({});
  EXPECT_EQ(events, "QVTaskLingquOver ");
  events.clear();
  // Without a list the reply is ignored as a whole, so the taskid in it claims nothing.
  tasks.reSetTaskList(reply(R"({"taskid": 1001})"));
  EXPECT_EQ(events, "");
  EXPECT_EQ(tasks.list["1001"]->curStatus, QVTaskData::OPEN);
  tasks.reSetTaskList(reply(R"({"taski": [{"taskid": 1001, "taskstau": "soon"}]})"));
  EXPECT_EQ(events, "HeadCountChange ");
  // The claim is announced although no task 9 exists, and the empty list clears listString.
  tasks.reSetTaskList(reply(R"({"taski": [], "taskid": 9})"));
  EXPECT_EQ(events, "HeadCountChange HeadCountChange GetTaskCompelect QVTaskLingquOver ");
  EXPECT_EQ(tasks.listString, "");
}

}  // namespace
}  // namespace model
