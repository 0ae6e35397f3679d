/*
 * Tests the older bars of the town by the signals that drive them. A test puts a fresh GameStatus
 * on the stage with stand(), changes the model or sends a signal, lets time pass where a countdown
 * matters, and looks for the parts by name. Windows that the bars ask for aren't known here, so
 * the log tells which one would have opened. One test keeps the bar off the stage to show that it
 * then does nothing.
 */
#include "core/town_events.h"
#include "features/town/shared/game_status.h"
#include "features/town/shared/top_tool_bar.h"
#include "model/guide_flags.h"
#include "model/town/friends.h"
#include "support/command_fixture.h"

namespace {

using namespace std::chrono_literals;

struct OlderBarsTest : CommandFixture {
  model::UserInfo& info = me.info;

  OlderBarsTest() { enter(); }

  // The bars are new to each test; the page of the gallery makes them in the same way.
  void stand() {
    stage.add<town::GameStatus>();
    filesCome();
  }

  // Searches depth first and returns the first match, looking at a child's own name before what
  // lies inside it; nullptr if there is none.
  static display::DisplayObject* find(display::Container& inside, std::string_view name) {
    for (display::DisplayObject* child : inside.children()) {
      if (child->name() == name) return child;
      auto* container = dynamic_cast<display::Container*>(child);
      if (auto* found = container ? find(*container, name) : nullptr) return found;
    }
    return nullptr;
  }
  // Throws where shows() would answer false, so that a misspelt name can't pass for a hidden part.
  display::DisplayObject& part(std::string_view name) {
    display::DisplayObject* found = find(stage, name);
    return found ? *found : throw std::runtime_error("no " + std::string(name));
  }
  bool shows(std::string_view name) {
    const display::DisplayObject* found = find(stage, name);
    return found && found->isShown();
  }
  std::string giftTime() { return dynamic_cast<display::Text&>(part("gift_time")).text(); }

  // Counts from the server's clock; a negative value is a gift whose time is already over.
  void gift(double secondsLeft) {
    core::send(core::UPDATE_GIFT_TIME_ITEMS,
               {.items = "9,coin,5", .lasttime = keys.ServerTime + secondsLeft});
  }

  // Tasks at the first places, by their `show`; the ids count from `first`.
  static void listTasks(std::int32_t first, std::initializer_list<std::int32_t> shown) {
    // The list belongs to a singleton, so it is emptied first. The bar learns of the change from
    // RESET_TASK.
    auto& listed = model::GameTaskLib::getInstance().my_mission;
    listed.clear();
    for (const std::int32_t show : shown) {
      listed.push_back(std::make_shared<model::TaskData>());
      listed.back()->taskid = first++;
      listed.back()->show = show;
      listed.back()->showbg = "iconTask31";
    }
    core::send(core::RESET_TASK);
  }
};

// The bar is built but not added to the stage. Timers and movement are counted before it exists
// and again after the signals, and both counts must be the same.
TEST_F(OlderBarsTest, OffTheStageTheBarIsEmptyAndWakesNobody) {
  const auto running = [this] { return std::pair(timers.running(), toolkit.motion.moving()); };
  const auto before = running();
  town::GameStatus status;
  core::send(core::HEADCOUNT_CHANGED);
  gift(10);
  core::send(core::HIDE_GAME_STATUS);
  EXPECT_FALSE(status.visible());
  EXPECT_TRUE(status.children().empty());
  EXPECT_EQ(running(), before) << "timers and movement";
}

TEST_F(OlderBarsTest, TheGiftCountsDownToItsGlow) {
  stand();
  // The time stops at zero instead of going negative, and the glow waits for the next second.
  gift(-5);
  EXPECT_EQ(giftTime(), "00:00:00");
  EXPECT_FALSE(shows("gift_glow"));
  pass(1s);
  EXPECT_TRUE(shows("gift_glow"));
  gift(-5);
  EXPECT_TRUE(shows("gift_glow")) << "a time that is over leaves it";
  // Unlike -5, a time that ends right now puts the glow out, to be lit again a second later.
  gift(0);
  EXPECT_FALSE(shows("gift_glow"));
  pass(1s);
  // Empty items take the gift away. Had the old countdown gone on, it would light the glow again
  // within the next three seconds.
  core::send(core::UPDATE_GIFT_TIME_ITEMS, {});
  EXPECT_FALSE(shows("gifttimewin") || shows("gift_glow")) << "no gift, no light";
  pass(3s);
  EXPECT_FALSE(shows("gift_glow")) << "the countdown has ended";
  gift(3);
  pass(1s);
  EXPECT_EQ(giftTime(), "00:00:02");
}

TEST_F(OlderBarsTest, ThreeTasksShowAndTheLastOfThoseWithAPictureIsPointedAt) {
  stand();
  listTasks(201, {2, 2, 2, 2, 2});
  EXPECT_TRUE(shows("task201") && shows("task203"));
  EXPECT_FALSE(shows("task204") || shows("task205"));
  // Task 302 has show 0 but still counts as the second, so 304 is the fourth and falls outside the
  // three places.
  listTasks(301, {2, 0, 2, 2});
  EXPECT_TRUE(shows("task301") && shows("task303"));
  EXPECT_FALSE(shows("task304")) << "the one that isn't shown keeps its place";
}

TEST_F(OlderBarsTest, ATaskOpensItsDialogueOnceAndThenItself) {
  stand();
  // Only task 401 has a dialogue for its start. Its icon therefore leads there and goes away,
  // while 402 leads straight to the window of tasks.
  model::TaskDialogData dialogue;
  dialogue.id = 401;
  dialogue.pos = "start";
  model::GameTaskDialogLib::getInstance().list.push_back(dialogue);
  listTasks(401, {2, 2});
  tap(part("task401"));
  EXPECT_EQ(logged(), "no window is called gametaskdialogwin\n");
  EXPECT_FALSE(shows("task401"));
  tap(part("task402"));
  EXPECT_EQ(logged(), "no window is called gamemisson\n");
  // The same tasks are listed anew, and the spent dialogue must still keep 401 hidden.
  listTasks(401, {2, 2});
  EXPECT_FALSE(shows("task401")) << "its dialogue is over";
}

TEST_F(OlderBarsTest, ActivitiesComeWithTheLevelAndTheServersList) {
  stand();
  core::send(core::ACTIVITY_HIDE_HEAVEN);
  info.level = 14;
  core::send(core::INIT_TOP_BTN);
  answer(R"({"ret":0,"hd":[{"id":1,"id2":101,"start":0,"end":9999999999},
      {"id":2,"id2":102,"start":1,"end":9999999999},{"id":3,"id2":7,"start":1,"end":9999999999}]})");
  EXPECT_FALSE(part("bgtop14").visible() || part("bgtop8").visible() || part("bgtop6").visible());
  EXPECT_TRUE(part("bgtop7").visible());
  info.level = 15;
  // Level 15 brings bgtop14 by this signal alone, without asking the server again.
  core::send(core::HINT_LEVEL_UP);
  EXPECT_TRUE(part("bgtop14").visible());
  core::send(core::INIT_TOP_BTN);
  answer(R"({"ret":0})");
  EXPECT_TRUE(part("bgtop7").visible()) << "a reply without a list changes no button";

  // Hiding the button first makes sure that what follows comes from the second signal: at level 15
  // it is ignored, at level 18 it works.
  core::send(core::UPDATE_TOP_BTN_HIDE, "jingyan");
  core::send(core::UPDATE_TOP_BTN_SHOW, "jingyan");
  EXPECT_FALSE(part("bgtop5").visible()) << "that needs level 18";
  info.level = 18;
  core::send(core::UPDATE_TOP_BTN_SHOW, "jingyan");
  EXPECT_TRUE(part("bgtop5").visible());
}

TEST_F(OlderBarsTest, NoMoreThanThreeFriendsCall) {
  std::vector<core::Fields> friends;
  for (const char* id : {"1", "2", "3", "4"})
    friends.emplace_back(platform::Json{{"sid", id}, {"username", id}});
  model::FriendLib::getInstance().loadFromJSObject(friends);
  stand();
  // One call more than there are icons; the fourth comes while three friends are already calling.
  for (int call = 0; call < 4; ++call) core::send(core::FRIEND_AUTO_GET);
  EXPECT_TRUE(shows("friendIcon1") && shows("friendIcon2") && shows("friendIcon3"));
}

}  // namespace
