/*
 * Checks the older task library against a small task list and rows such as the server sends. Rows
 * go in through update(), which returns one string: first the events raised on the way, then the
 * tasks now listed, so an expectation covers both content and order. What a role has seen is kept
 * in client data, which outlives the library and is filed under the role's sid. A last test covers
 * the dialogs that belong to tasks.
 */
#include "model/town/tasks.h"

#include <gtest/gtest.h>

#include "core/client_data.h"
#include "core/events.h"
#include "core/town_events.h"
#include "platform/inbox.h"
#include "support/documents.h"
#include "support/session.h"
#include "support/temporary_folder.h"

namespace model {
namespace {

// The fixture holds the library in an optional so that restart() can replace it while the stored
// client data stays.
struct OlderTasksTest : testing::Test, Session {
  TemporaryFolder folder;
  platform::Inbox inbox;
  platform::Files files{folder.path, folder.path / "kept", inbox};
  core::ClientData kept{clock, files, [] { return std::nullopt; }};
  std::optional<GameTaskLib> tasks;
  std::string told;
  // Declared last and so destroyed first, before told and tasks, which the listeners and tests
  // write to.
  platform::Subscription listening[3];

  OlderTasksTest() {
    root.initGameData();
    root.getMe().info.sid = "77";
    restart();
    // The cast throws unless the window's data holds exactly a Task.
    listening[0] = events.addEventListener(core::OPEN_WINDOW, [this](const auto& request) {
      told += request.windowName + std::to_string(std::any_cast<Task>(request.data)->taskid) + " ";
    });
    listening[1] = events.addEventListener(COMPLETE_ONE_TESK, [this](const Task& task) {
      told += std::to_string(task->taskid) + " ";
    });
    listening[2] = events.addEventListener(core::RESET_TASK, [this] { told += "reset "; });
  }
  // Plays a new start of the program: a fresh library reads the same tasks, while kept still has
  // what the former one stored.
  void restart() {
    tasks.reset();
    tasks.emplace();
    readDocument(R"(<main><tasklist>
        <task><taskid>5</taskid><tasktype>2</tasktype><descript>[font size='3'font]杀敌[/font]</descript>
              <data><item id="301" count="3" current="0"/><item id="302" count="9" current="0"/></data>
              <getitems><item id="450" count="2"/></getitems></task>
        <task><taskid>7</taskid><tasktype>25</tasktype><data><item id="303" count="1"/></data></task>
        <task><taskid>9</taskid><tasktype>31</tasktype><data><item id="0" count="12"/></data></task>
        <task><taskid>11</taskid></task></tasklist></main>)",
                 [this](auto document) { tasks->init(document); });
  }
  // Gives the events and then the list, in which an exclamation mark stands for a new task; 7!:1/1
  // is task 7, new, with 1 of 1 done.
  std::string update(std::string_view rows) {
    told.clear();
    tasks->setTaskList(
        core::Fields(platform::Json{{"rows", platform::Json::parse(rows)}}).list("rows"));
    for (const Task& task : tasks->my_mission)
      told += std::to_string(task->taskid) + (task->isnew ? "!" : "") + ":" + task->process + " ";
    return told;
  }
};

TEST_F(OlderTasksTest, FinishedTasksComeFirstAndOneIsAnnounced) {
  // Task 7 is finished and moves ahead of 5, which the rows name first. Task 8 isn't in the table
  // and 11 has no goals, so neither is listed.
  EXPECT_EQ(update(R"([{"taskid": 5, "status": 0, "data": [{"current": 1}, {"current": 4}]},
                       {"taskid": 7, "status": "1", "data": [{"current": 1}]},
                       {"taskid": 9, "status": 0, "data": [{"current": 3}]},
                       {"taskid": 8, "status": 0}, {"taskid": 11, "status": 2}])"),
            "hztaskwin7 7 reset 7!:1/1 5!:4/9 9!:3/12 ");
  EXPECT_EQ(tasks->getTask(5)->descript, "<font size='3'>杀敌</font>");
  EXPECT_EQ(tasks->getTask(7)->icon, "iconTask24");
  EXPECT_EQ(tasks->getDataId(5), "301");
  EXPECT_EQ(tasks->getDataId(8), "");
  // The ids are looked up as text with a comma on both sides, which is why 7,5 below finds
  // nothing. Tasks 7 and 9 both match here, and 7 stands first in the sorted list.
  EXPECT_EQ(tasks->getWabaoItemId(",9,7,"), 303) << "the first listed of those";
  EXPECT_EQ(tasks->getWabaoItemId("7,5"), 0);
  EXPECT_EQ(tasks->checkWarTaskItem(",301"), 301);
  EXPECT_FALSE(tasks->ishaveUp());
  // Task 9 has the goal 12, and the player's level 12 reaches it.
  root.getMe().info.level = 12;
  EXPECT_TRUE(tasks->ishaveUp());
  EXPECT_TRUE(tasks->iscompleteTask(4));
  EXPECT_FALSE(tasks->iscompleteTask(5));

  // Task 5 has two goals but its row brings one number. That number still counts, giving 2/3, but
  // the row for 7 isn't reached and no reset event follows.
  EXPECT_EQ(update(R"([{"taskid": 9, "status": 0, "data": [{"current": 5}]},
                       {"taskid": 5, "status": 0, "data": [{"current": 2}]},
                       {"taskid": 7, "status": 0, "data": [{"current": 1}]}])"),
            "9!:5/12 5!:2/3 ")
      << "a row that is too short ends the update";
  EXPECT_EQ(update(R"([{"taskid": 11, "status": 1}])"), "hztaskwin11 11 reset ")
      << "announced, but a task without goals is never listed";
  EXPECT_EQ(update("[]"), "reset ");
}

TEST_F(OlderTasksTest, TheDeviceRemembersWhatEachRoleHasSeen) {
  const char* open = R"([{"taskid": 7, "status": 0, "data": [{"current": 0}]}])";
  tasks->saveClientData("9");
  tasks->savetishiClientData("5");
  restart();
  tasks->saveClientData("17");
  tasks->savetishiClientData("12");
  restart();
  EXPECT_EQ(update(open), "reset 7:0/1 ") << "17 also counts as 7";
  // The key starts with the sid, and saving after a restart adds to the stored list instead of
  // replacing it.
  EXPECT_EQ(kept.getObject("77localtaskdata", false), platform::Json({{"list", ",9,17"}}));
  EXPECT_FALSE(tasks->getTishi("5"));
  // 2 counts as stored because the text 12 contains it.
  EXPECT_FALSE(tasks->getTishi("2"));
  EXPECT_TRUE(tasks->getTishi("3"));
  root.getMe().info.sid = "78";
  EXPECT_EQ(update(open), "reset 7!:0/1 ");
  EXPECT_TRUE(tasks->getTishi("5"));
}

TEST(OlderTaskDialogsTest, AreFoundByTheirTaskAndPlace) {
  GameTaskDialogLib dialogs;
  for (int time = 0; time < 2; ++time)
    readDocument(R"(<main><dialogs>
        <task><id>5</id><num>1</num><pos>start</pos>
              <items><dialog dir="left" res="a" des="来者何人？"/><dialog des="燕人张飞！"/></items></task>
        <task><id>5</id><pos>end</pos></task></dialogs></main>)",
                 [&](auto document) { dialogs.init(document); });
  // Reading the same dialogs twice leaves two entries, not four.
  EXPECT_EQ(dialogs.total(), 2u);
  EXPECT_EQ(dialogs.getData(5)->dialogs[1].des, "燕人张飞！");
  EXPECT_EQ(dialogs.getDialogbyPos(5, "end")->total(), 0u);
  EXPECT_EQ(dialogs.getDialogbyPos(6, "start"), nullptr);
}

}  // namespace
}  // namespace model
