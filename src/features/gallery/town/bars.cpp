/*
 * Puts the older town's status bars on a page of their own, with sample data behind them and a
 * grid of buttons that send events to them. The samples go into the shared model libraries and the
 * player's record, where the bars look for them, and are taken out again when their holder is
 * destroyed. The page builds that holder before its own constructor's body runs, adds the bars and
 * buttons to its layout, and at its first showing sends the events that make the bars fill
 * themselves. After that, taps on the buttons drive everything.
 */
#include "actions/game_data_center.h"
#include "actions/steps.h"
#include "core/town_events.h"
#include "features/town/shared/game_status.h"
#include "features/town/shared/top_tool_bar.h"
#include "frame/window_table.h"
#include "model/town/activities.h"
#include "model/town/friends.h"
#include "model/town/treasures.h"

namespace gallery {
namespace {

using actions::getMe;
using actions::info;

// Stands both in the question that is added to the library and in the player's baozangid; the two
// must agree for the player to have that question.
constexpr std::int32_t TREASURE = 3;

platform::Json taskRow(std::int32_t id, const char* status, const char* current) {
  return {{"taskid", id}, {"status", status}, {"data", {{{"current", current}}}}};
}

// What the two bars show besides the player's own record, for as long as it lives.
class SampleTown {
 public:
  // These two values are kept because the destructor puts them back. The libraries' lists aren't
  // kept; they are emptied at the end.
  SampleTown() : treasure_(info().baozangid), task_(getMe().cur_task_data) {
    const auto add = [](std::int32_t id, std::int32_t kind, const char* title, const char* goal,
                        const char* count) {
      auto task = std::make_shared<model::TaskData>();
      task->taskid = id;
      task->tasktype = kind;
      task->title = title;
      task->show = 2;
      task->data = {{goal, count, "0"}};
      model::GameTaskLib::getInstance().all_misson.push_back(std::move(task));
    };
    add(10013, 6, "寻访名士", "2001", "1");
    add(10018, 3, "屯田备荒", "21", "5");
    add(10022, 2, "肃清城外流寇", "305", "3");
    add(10030, 9, "打造兵器", "450", "10");
    // The rows sent by update carry just an id, a status and a count, so the tasks with their
    // titles and goals have to be in the library first.
    update(false);

    // The size is read before the new friend is in, so the ids run from town0 to town3.
    std::vector<core::Fields> friends;
    for (const char* name : {"常山云骑", "江东小乔", "虎豹骑", "南阳卧龙"})
      friends.emplace_back(platform::Json{
          {"sid", "town" + std::to_string(friends.size())}, {"username", name}, {"level", 30}});
    model::FriendLib::getInstance().loadFromJSObject(friends);

    model::DaoData question;
    question.daoid = TREASURE;
    question.pre_dialog = 1;
    model::DaoDataLib::getInstance().list.push_back(question);
    info().baozangid = TREASURE;
  }

  // Empties my_mission and the list of HuodongLib as well, though the constructor doesn't fill
  // them directly.
  ~SampleTown() {
    info().baozangid = treasure_;
    getMe().cur_task_data = task_;
    model::GameTaskLib::getInstance().all_misson.clear();
    model::GameTaskLib::getInstance().my_mission.clear();
    model::FriendLib::getInstance().clearItem();
    model::DaoDataLib::getInstance().list.clear();
    model::HuodongLib::getInstance().list.clear();
  }

  // As the server would tell of the tasks; one of them may be finished by now.
  static void update(bool finished) {
    std::vector<core::Fields> rows;
    rows.emplace_back(taskRow(10013, "0", "0"));
    rows.emplace_back(taskRow(10018, "0", "2"));
    // This task asks for 3: unfinished it stands at 1 with status 0, finished at 3 with status 1.
    // The other rows are the same either way.
    rows.emplace_back(taskRow(10022, finished ? "1" : "0", finished ? "3" : "1"));
    rows.emplace_back(taskRow(10030, "0", "4"));
    model::GameTaskLib::getInstance().setTaskList(rows);
  }

 private:
  const std::int32_t treasure_;
  const model::Task task_;
};

// The older town's bars, and a button for each event that they hear and the game doesn't send.
class GalleryTown final : public ui::GameNewWindow {
 public:
  GalleryTown() { loadUIXml(); }

  // The page is on the stage by now, and its bars have built themselves there.
  void show() override {
    // exchange hands back the old value, so begin runs at the first showing only, and before the
    // base class shows the page.
    if (!std::exchange(begun_, true)) begin();
    GameNewWindow::show();
  }

 private:
  // Sets status_, which begin uses without a check, so this has to run before the first show. The
  // panel owns the bars; status_ only points to them.
  void reSetScalingWin() override {
    ui::BrelPanel& ground = *ui<ui::BrelPanel>("scalingWin");
    auto& status = ground.add<town::GameStatus>();
    status.setScale(1);  // the page is scaled already
    status_ = &status;
    addEvents(ground);
  }

  void begin() {
    for (DisplayObject* part : status_->children())
      if (dynamic_cast<town::TopToolBar*>(part)) part->setY(-160);  // else its friends lie too low
    core::send(actions::UPDATE_LEFT_UP_FACE_IMAGE);
    core::send(core::HEADCOUNT_CHANGED);
    core::send(core::RESET_TASK);
    core::send(core::UPDATE_BAO_ZANG);
  }

  // Destroying the samples restores the player's record without waiting for the page itself to be
  // destroyed. A second call finds the optional empty and does nothing.
  void otherClear() override { samples_.reset(); }

  void addEvents(ui::BrelPanel& ground) {
    // The count of buttons lives in the lambda, and plain calls this same lambda by reference, so
    // both ways of adding share one grid of four columns. The sixth button has place 5, which is
    // column 1 of row 1: x is 42 + 252 = 294 and y is 514 + 96 = 610.
    auto event = [&, place = 0](const std::string& id, const char* label,
                                std::function<void()> act) mutable {
      auto& button = ground.add<ui::BrelNewButton>("AbuttonCommonBlue", label);
      button.setName(id);
      button.resize(240, 88);
      button.fontSize(40);
      button.moveTo(42 + place % 4 * 252, 514 + place / 4 * 96);  // below the status bar's hints
      onTap(button, std::move(act));
      ++place;
    };
    // The tap holds its own copy of the event, and the event's type doubles as the button's name.
    const auto plain = [&](const core::ViewEvent<>& sent, const char* label) {
      event(std::string(sent.type), label, [sent] { core::send(sent); });
    };
    plain(core::INIT_TOP_BTN, "查询活动");
    event(std::string(core::UPDATE_GIFT_TIME_ITEMS.type), "在线赠礼", [this] { offerGift(); });
    // The first tap turns finished_ to true and so reports the task as done; the next one takes
    // that back.
    event(std::string(core::RESET_TASK.type), "任务更新",
          [this] { SampleTown::update(finished_ = !finished_); });
    plain(core::GO_BACK_MY_HOME, "返回家园");
    plain(core::FRIEND_AUTO_GET, "好友来访");
    plain(core::HINT_LEVEL_UP, "升级提示");
    plain(core::CHANGE_JIAOCHENG, "教程推进");
    plain(core::SCROLL_GUIDE, "卷轴指引");
    plain(core::DAILY_GUIDE, "日常弹框");
    event(std::string(core::UPDATE_TOP_BTN_HIDE.type), "隐去签到",
          [] { core::send(core::UPDATE_TOP_BTN_HIDE, "qiandao"); });
    event(std::string(core::UPDATE_TOP_BTN_SHOW.type), "显示签到",
          [] { core::send(core::UPDATE_TOP_BTN_SHOW, "qiandao"); });
    // The value sent alternates, beginning with 1, since side_ starts at 0.
    event(std::string(core::UI_MENU_SHOW_HIDE.type), "移动活动",
          [this] { core::send(core::UI_MENU_SHOW_HIDE, side_ = 1 - side_); });
    plain(core::ACTIVITY_SHOW_HEAVEN, "隐去两栏");
    plain(core::ACTIVITY_HIDE_HEAVEN, "显示两栏");
    plain(core::RESET_VIEW, "重置视图");
    event("back", "返 回", [] { core::openPage("gallery"); });
  }

  // Silver, gold, an item, and then no gift any more.
  void offerGift() {
    // Each tap takes the next entry and the fifth begins again with the first. lasttime is worked
    // out at the tap, so it lies 5 past the ServerTime of that moment.
    constexpr const char* GIFTS[] = {"9,coin,500", "9,money,1", "9,item,21104,3", ""};
    core::send(core::UPDATE_GIFT_TIME_ITEMS,
               {.items = GIFTS[gift_++ % std::size(GIFTS)],
                .lasttime = core::snsdata::getInstance().ServerTime + 5.0});
  }

  // An optional, so that otherClear can end the samples early; in_place makes them together with
  // the page.
  std::optional<SampleTown> samples_{std::in_place};
  town::GameStatus* status_ = nullptr;
  bool begun_ = false, finished_ = false;
  std::int32_t side_ = 0;
  std::size_t gift_ = 0;
};

using namespace frame::steps;
// The name is the one that the button in windows.cpp opens, so the two must change together.
const frame::Windows galleryTownRows{[](frame::WindowTable& table) {
  table.page<GalleryTown>("gallery_town").once(add).then(name, show, add, hideBar);
}};

}  // namespace
}  // namespace gallery
