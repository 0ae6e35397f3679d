/*
 * Builds a button with a sliding tray of activities, a column for task icons and three places for
 * friends, and keeps them in step with events. onAdded makes these parts once and starts the
 * listeners after them, as the handlers use the parts unchecked. Handlers that change which
 * activities are visible call layTray to close the gaps, and show_ decides whether the tray lies
 * beside the button or off the left edge. Tasks, tray and guides share a single hint, so a new one
 * replaces the old.
 */
#include "features/town/shared/top_tool_bar.h"

#include <algorithm>

#include "actions/steps.h"
#include "core/convert.h"
#include "core/town_events.h"
#include "features/town/commands.h"
#include "features/welfare/commands.h"
#include "model/guide_flags.h"
#include "model/town/activities.h"
#include "model/town/friends.h"
#include "model/town/treasures.h"
#include "ui/game_area.h"

namespace town {
namespace {

using actions::getMe;
using actions::info;
using namespace std::chrono_literals;
namespace guides = model::JuqingLib;

constexpr double GAP = 5;           // between the activities
constexpr double FRIEND_SIZE = 58;  // they stand 60 points apart
constexpr std::size_t TASKS_IN_VIEW = 3;
constexpr std::int32_t HEROES_TASK = 10013;
constexpr std::int32_t WITHOUT_HINT[] = {10005, 50014, 50004, 50016};

// In the order in which they stand in the tray. One without a window does nothing.
struct Activity {
  const char* id;
  const char* picture;
  bool shown;
  const char* window = nullptr;
  const char* page = nullptr;  // the page that the window opens at
  bool closesTray = false;
};
// The ids are also the keys of activities_. Other methods look them up by literal and use the
// pointer unchecked, so an id changed here has to change there too. The flag for being shown holds
// just for the start; events change it on the buttons later.
constexpr Activity ACTIVITIES[] = {
    {"bgtop1", "topicon_1", true},
    {"bgtop3", "topicon_3", false},
    {"bgtop4", "topicon_4", false},
    {"bgtop5", "topicon_5", true, "getexpwin"},
    {"bgtop6", "topicon_6", true, "huikuiwin", "0"},
    {"bgtop7", "topicon_7", false, "huikuiwin", "1"},
    {"bgtop8", "topicon_8", false, "huikuiwin", "2"},
    {"bgtop10", "topicon_9", false},
    {"bgtop11", "topicon_9", false},
    {"bgtop14", "topicon_102", true, "hyyingrenwin", nullptr, true},
    {"bgtop15", "top_zhuanpan", true, "hyzhuanpan", nullptr, true},
};

core::Fields field(const char* key, platform::Json value) {
  return core::Fields(platform::Json{{key, std::move(value)}});
}

std::string dialogueFlag(const model::TaskData& task) {
  return "taskdialog" + std::to_string(task.taskid);
}

// Whether the first of two guides is over and the second is due; it counts as shown then.
bool follows(const char* before, const char* next) {
  // canJuqing is true while a guide is still due, so the first test refuses as long as the earlier
  // guide hasn't been shown.
  if (guides::canJuqing(before) || !guides::canJuqing(next)) return false;
  guides::saveClientData(next);
  return true;
}

}  // namespace

void TopToolBar::onAdded() {
  // When the bar comes back to the stage, the button exists already and the parts stay as they
  // are.
  if (btHuodong_ || disposed()) return;
  const core::Game& game = core::Game::getInstance();
  huodong_bg_ = &add<display::Container>();
  btHuodong_ = &add<ui::BrelNewButton>("huodong_icon");
  btHuodong_->setName("btHuodong");
  btHuodong_->moveTo(-10, ui::gameArea().height - btHuodong_->height() - 85);
  onTap(*btHuodong_, [this] { toggle(); });
  addActivities();
  addFriends();
  taskBar_ = &add<display::Container>();
  taskBar_->setName("taskBar");
  taskBar_->moveTo(btHuodong_->x(), btHuodong_->y() - 230 * game.offsetScaleY / game.offsetScale);
  listen();
  guideToScrolls();
}

void TopToolBar::addActivities() {
  for (const Activity& activity : ACTIVITIES) {
    auto& button = huodong_bg_->add<ui::BrelNewButton>(activity.picture);
    button.setName(activity.id);
    button.setVisible(activity.shown);
    onTap(button, [this, id = button.name()] { press(id); });
    activities_[activity.id] = &button;
  }
  layTray();
}

void TopToolBar::addFriends() {
  // The three icons stand 150, 210 and 270 points below the button's own y.
  double y = btHuodong_->y() + 150;
  for (Friend& each : friends_) {
    each.icon = &add<ui::BrelNewButton>("iconTask13");
    each.icon->setName("friendIcon" + std::to_string(&each - friends_.data() + 1));
    each.icon->resize(FRIEND_SIZE, FRIEND_SIZE);
    each.icon->moveTo(btHuodong_->x() + 310, std::exchange(y, y + 60));
    each.icon->setVisible(false);
    each.icon->setTouchable(false);
    // Keeps a reference to an element of friends_, which holds because the array never moves its
    // elements.
    onTap(*each.icon, [this, &each] { answerFriend(each); });
  }
}

void TopToolBar::listen() {
  addListener(core::ACTIVITY_SHOW_HEAVEN, [this] { showWhole(false); });
  addListener(core::ACTIVITY_HIDE_HEAVEN, [this] { showWhole(true); });
  addListener(core::HOME_CHANGE, [this](const std::string& mode) { setVisible(mode == "me"); });
  addListener(core::RESET_TASK, [this] { resetTasks(); });
  addListener(core::UI_MENU_SHOW_HIDE, [this](std::int32_t type) {
    btHuodong_->setX(ui::gameArea().width - btHuodong_->width() - (type == 0 ? 100 : 0));
    layTray();
  });
  addListener(core::HINT_LEVEL_UP, [this] {
    // Only the arrival at 15 is handled here; showActivities covers the levels from 15 up.
    if (info().level != 15) return;
    activities_["bgtop14"]->setVisible(true);
    layTray();
  });
  addListener(core::GO_BACK_MY_HOME, [this] {
    if (info().level >= 10 && info().level <= 24 && iconcount_ < 3) ++iconcount_;
  });
  addListener(core::FRIEND_AUTO_GET, [this] { callFriend(); });
  addListener(core::SCROLL_GUIDE, [this] { guideToScrolls(); });
  addListener(core::UPDATE_TOP_BTN_HIDE, [this](const std::string& what) {
    if (what == "qiandao") activities_["bgtop1"]->setVisible(false);
    if (what == "fanpai") activities_["bgtop4"]->setVisible(false);
    if (what == "jingyan") activities_["bgtop5"]->setVisible(false);
    layTray();
  });
  addListener(core::UPDATE_TOP_BTN_SHOW, [this](const std::string& what) {
    if (what == "qiandao") activities_["bgtop1"]->setVisible(true);
    if (what == "jingyan" && info().level == 18) activities_["bgtop5"]->setVisible(true);
    layTray();
  });
  addListener(core::INIT_TOP_BTN, [this] { updateFrame(); });
  addListener(UI_GETHUODONGINFO, [this] { showActivities(); });
  addListener(core::UPDATE_BAO_ZANG, [this] { updateTreasure(); });
  addListener(core::CHANGE_JIAOCHENG, [this] { guideToHeroes(); });
}

void TopToolBar::showWhole(bool shown) {
  for (DisplayObject* part :
       {static_cast<DisplayObject*>(this), static_cast<DisplayObject*>(btHuodong_),
        static_cast<DisplayObject*>(huodong_bg_), static_cast<DisplayObject*>(taskBar_)})
    part->setVisible(shown);
}

ui::HintEffect& TopToolBar::showHint(const std::string& direction) {
  hideHint();
  auto& hint = add<ui::HintEffect>(direction);
  hinteffect_ = display::Watch(hint);
  return hint;
}

void TopToolBar::hideHint() {
  if (hinteffect_) hinteffect_->dispose();
}

void TopToolBar::onMissionStatusClick() {
  hideHint();
  core::openWindow("taskwin", field("page", 0));
  // The help window comes along with the list until help3 has been saved.
  if (!guides::canJuqing("help3")) return;
  core::openWindow("helpwin", std::string("3"));
  guides::saveClientData("help3");
}

// The activities

void TopToolBar::layTray() {
  // Hidden buttons take no room: visible ones 80 and 60 wide start at 0 and 85, and the next at
  // 150.
  double x = 0;
  for (const Activity& activity : ACTIVITIES) {
    ui::BrelNewButton& button = *activities_[activity.id];
    if (!button.visible()) continue;
    button.moveTo(x, 0);
    x += button.width() + GAP;
  }
  // A running slide would go on towards the place worked out before the change, so it is taken off
  // its clock and the tray is set straight to its end.
  if (sliding_ && sliding_->clock()) sliding_->clock()->detach(*sliding_);
  huodong_bg_->moveTo(trayX(), btHuodong_->y() + 20);
}

// While in, the tray lies wholly off the left edge: one 500 wide goes to -520. The width depends
// on the buttons shown, so the place has to be worked out again when they change.
double TopToolBar::trayX() const {
  return show_ ? btHuodong_->x() + btHuodong_->width() + 10 : -(huodong_bg_->width() + 20);
}

void TopToolBar::slide(bool out) {
  // Set first, because trayX reads it for the target.
  show_ = out;
  if (sliding_ && sliding_->clock()) sliding_->clock()->detach(*sliding_);
  sliding_ = display::Watch(tween(300ms).moveTo(*huodong_bg_, trayX(), huodong_bg_->y()));
  // The treasure button stands where the tray comes out, so it gives way.
  if (bztop_) bztop_->setVisible(!out);
}

void TopToolBar::toggle() {
  hideHint();
  slide(!show_);
  const ui::BrelNewButton& heroes = *activities_["bgtop14"];
  const auto& task = getMe().cur_task_data;
  if (!task || task->taskid != HEROES_TASK || !heroes.visible()) return;
  // Aims at the middle of bgtop14 as it lies when the tray is fully out, since the slide has only
  // just begun. With the main button at -10 and 90 wide, and bgtop14 at 170 in the tray and 80
  // wide, x is 300.
  showHint("down").moveTo(
      btHuodong_->x() + heroes.x() + btHuodong_->width() + heroes.width() / 2 + 10,
      btHuodong_->y() - 50);
}

void TopToolBar::press(const std::string& button) {
  hideHint();
  // The name was taken from ACTIVITIES when the button was made, so the search finds an entry.
  const Activity& activity = *std::ranges::find(ACTIVITIES, button, &Activity::id);
  if (button == "bgtop1") welfare::getQiandaoData();
  if (activity.page)
    core::openWindow(activity.window, field("id", activity.page));
  else if (activity.window)
    core::openWindow(activity.window);
  if (activity.closesTray) slide(false);
}

void TopToolBar::updateFrame() {
  gethuodonginfo();
}

void TopToolBar::showActivities() {
  // These are hidden first, so an activity that has ended since the last time vanishes. Entries 2,
  // 101 and 102 bring their buttons back while they run.
  for (const char* id : {"bgtop6", "bgtop7", "bgtop8", "bgtop10", "bgtop11"})
    activities_[id]->setVisible(false);
  activities_["bgtop14"]->setVisible(info().level >= 15);
  const double now = core::snsdata::getInstance().ServerTime;
  const model::HuodongLib& library = model::HuodongLib::getInstance();
  for (const std::int32_t id : library.indexlist()) {
    const model::HuodongData& activity = *library.getData(id);
    if (!(activity.startday > 0 && activity.endday > now)) continue;
    if (id == 101) activities_["bgtop8"]->setVisible(true);
    if (id == 102) activities_["bgtop7"]->setVisible(true);
    if (id == 2) activities_["bgtop6"]->setVisible(true);
  }
  // Comes after the library, because the flags only hide buttons, and before layTray, which needs
  // the final visibility.
  applyFlags();
  layTray();
}

// Seven fields, counted from 0. No reply fills them.
void TopToolBar::applyFlags() {
  const auto flags = core::split(getMe().huodong_list, ',');
  // Fields up to 5 are read below, so a list of any other length is passed over.
  if (flags.size() != 7) return;
  if (flags[2] == "1" || core::toReal(flags[5]) < core::snsdata::getInstance().ServerTime)
    activities_["bgtop3"]->setVisible(false);
  if (flags[3] == "1") activities_["bgtop4"]->setVisible(false);
  if (flags[4] == "1") activities_["bgtop5"]->setVisible(false);
}

void TopToolBar::updateTreasure() {
  // The old button goes before the check, so it vanishes when the treasure is gone and is never
  // doubled.
  if (bztop_) bztop_->removeFromParent();
  bztop_ = nullptr;
  if (info().baozangid <= 0) return;
  bztop_ = &add<ui::BrelNewButton>("dao_1");
  bztop_->setName("bztop");
  bztop_->moveTo(btHuodong_->x() + btHuodong_->width(), btHuodong_->y() + 15);
  bztop_->setVisible(!show_);
  onTap(*bztop_, [this] { openTreasure(); });
}

void TopToolBar::openTreasure() {
  hideHint();
  const std::int32_t treasure = info().baozangid;
  if (treasure == 0) return;
  const model::DaoData* question = model::DaoDataLib::getInstance().getDao(treasure);
  // Without an entry, or with a pre_dialog of 0, xunbaowin opens instead.
  if (question && question->pre_dialog > 0)
    core::openWindow("baozangdialogwin", treasure);
  else
    core::openWindow("xunbaowin");
}

// The tasks

void TopToolBar::clearItem() {
  taskBar_->clear();
}

// Tasks beyond the third place aren't seen, but take their room.
void TopToolBar::resetTasks() {
  clearItem();
  hideHint();
  double y = 0;
  const auto& tasks = model::GameTaskLib::getInstance().my_mission;
  for (std::size_t place = 0; place < tasks.size(); ++place) {
    const model::Task& task = tasks[place];
    // Leaves out empty entries, tasks with show 0 and those whose dialogue flag is spent. They
    // still count for place, which is the position in my_mission.
    if (!task || task->show == 0 || !guides::canJuqing(dialogueFlag(*task))) continue;
    auto& cell = taskBar_->add<IconTaskItem>(task, 128, true);
    cell.setName("task" + std::to_string(task->taskid));
    cell.setY(std::exchange(y, y + cell.height()));
    cell.setVisible(place < TASKS_IN_VIEW);
    cell.onTap(cell, [this, &cell] { openTask(cell); });
    // If several tasks qualify, the last one has the arrow, since showHint drops the one before.
    if (task->show == 1 && place < TASKS_IN_VIEW && !std::ranges::count(WITHOUT_HINT, task->taskid))
      showHint().moveTo(taskBar_->x() + cell.width() + 20, taskBar_->y() + cell.y() + 60);
  }
}

void TopToolBar::openTask(IconTaskItem& cell) {
  hideHint();
  const model::Task task = cell.taskData;
  // The exchange clears isnew and tells whether it was set, so the save happens on the first
  // opening alone.
  if (std::exchange(task->isnew, false))
    model::GameTaskLib::getInstance().saveClientData(std::to_string(task->taskid));
  const auto* dialogue = model::GameTaskDialogLib::getInstance().getData(task->taskid);
  if (dialogue && dialogue->pos == "start" && guides::canJuqing(dialogueFlag(*task))) {
    // Once the flag is saved, resetTasks leaves this task out; disposing of the cell below brings
    // the column in line at once.
    guides::saveClientData(dialogueFlag(*task));
    core::openWindow("gametaskdialogwin", task);
    cell.dispose();
  } else {
    core::openWindow("gamemisson", task);
  }
}

// The friends

void TopToolBar::callFriend() {
  model::FriendLib& store = model::FriendLib::getInstance();
  if (store.getTotal() <= 0) return;
  const model::FriendData* caller =
      store.getRandFriend(friends_[0].id, friends_[1].id, friends_[2].id);
  const auto free = std::ranges::find(friends_, "0", &Friend::id);
  if (!caller || free == friends_.end()) {
    --iconcount_;
    return;
  }
  // The data is copied, so answerFriend later opens its window with the friend as he was at the
  // call.
  free->data = *caller;
  free->id = caller->id;
  free->icon->setVisible(true);
  free->icon->setTouchable(true);
}

void TopToolBar::answerFriend(Friend& caller) {
  core::openWindow("friendautowin", caller.data);
  // Frees the place for callFriend, which searches for "0", after the window has been given the
  // data.
  caller.id = "0";
  caller.icon->setVisible(false);
  caller.icon->setTouchable(false);
  iconcount_ = std::max(iconcount_ - 1, 0);
}

// The guides

void TopToolBar::guideToScrolls() {
  // follows saves the guide before it returns true, so the arrow comes up once, though both
  // onAdded and SCROLL_GUIDE lead here.
  if (follows("huoyingwuget_5", "huoyingwuget_6")) showHint("down").moveTo(200, 400);
}

void TopToolBar::guideToHeroes() {
  const auto& task = getMe().cur_task_data;
  // The test for emptiness has to stay ahead of the access to the first entry.
  if (!task || task->tasktype != 6 || task->data.empty() || task->data[0].id != "2001") return;
  showHint().moveTo(btHuodong_->x() + 170, btHuodong_->y() + 80);
  guides::saveClientData("yingrentang_1");
}

}  // namespace town
