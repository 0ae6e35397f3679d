/*
 * Builds a tab that lists the tasks of one type with their rewards. A refresh reads the task
 * library afresh, leaves out what is claimed and hands copies to the row list, which fills its
 * rows from them. A tap on a row's button claims the reward by the task's id, and when
 * TASK_REWARD_PAID arrives the tab refreshes, so a task that is now claimed drops out.
 */
#include "features/tasks/task_list.h"

#include "core/convert.h"
#include "features/tasks/commands.h"
#include "features/tasks/notice.h"
#include "model/records.h"
#include "model/tasks.h"
#include "ui/blocks/row_list.h"
#include "ui/widgets/pictures.h"

namespace tasks {
namespace {

using model::QVTaskData;

// The tasks that are done come first, the last of them at the top. They are copies, so a row looks
// the same whenever it scrolls into view.
std::vector<QVTaskData> tasksOfType(std::string_view type) {
  const model::QVTaskLib& table = model::QVTaskLib::getInstance();
  std::vector<QVTaskData> listed;
  for (const std::string_view id : core::split(table.listString, ',')) {
    const auto task = model::recordAt(table.list, id);
    // An id without a record is passed over. That test has to come first, since the others read
    // through `task`.
    if (!task || task->curStatus == QVTaskData::CLAIMED || task->type != type) continue;
    // With 1 done, 2 open and 3 done, the result is 3, 1, 2: the open ones keep the order of the
    // list string.
    listed.insert(task->curStatus == QVTaskData::DONE ? listed.begin() : listed.end(), *task);
  }
  return listed;
}

class IconQVTaskitem final : public Notice {
 public:
  IconQVTaskitem() {
    loadUIXml();
    setTexts({{"claim_btn", "qv_ac_815"}, {"reward_word", "qv_ac_810"}});
  }

  void setData(const QVTaskData& task) {
    // The tap comes later, so the id is kept and changes with the task that the row shows.
    id_ = task.id;
    write("title_text", task.name);
    write("info_text", task.description);
    showPicture("AframeBoxItem", taskPicture(task.icon));
    showReward(task.reward);
    const bool done = task.curStatus == QVTaskData::DONE;
    ui("highlight")->setVisible(done);
    ui("claim_btn")->setVisible(done);
    ui("progress_text")->setVisible(!done);
  }

 private:
  void onMouseAddClick() override { GetTaskCompelet(id_); }

  void showReward(const std::string& reward) {
    auto parts = core::splitToKeep(reward, ',');  // kind, item, count
    // Pads a short reward with empty parts, so that the three reads below stay in range; an empty
    // reward shows a bare "x".
    parts.resize(3);
    const display::Texture marker = markerOf(parts[0], core::toInteger(parts[1]));
    if (marker) ui<display::Image>("reward_icon")->setTexture(marker);
    // Without a marker the former texture is still set, so the icon must be hidden, or a reused
    // row would show another task's reward.
    ui("reward_icon")->setVisible(static_cast<bool>(marker));
    ui("reward_word")->setVisible(parts[0] == "sw");
    write("reward_text", "x" + parts[2]);
  }

  // `item` counts only for a kind that isn't named here.
  static display::Texture markerOf(std::string_view kind, std::int32_t item) {
    if (kind == "money") return ui::picture("iconUIMoney");
    if (kind == "coin") return ui::picture("nui_icon_coin");
    if (kind == "sw") return {};  // prestige is named by a word
    return goodsPicture(item);
  }

  std::string id_;
};

class TaskList final : public ui::GameNewWindow {
 public:
  explicit TaskList(std::string type) : type_(std::move(type)) {
    loadUIXml();
    refresh();
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_102", "qv_ac_517"}});
    ui<ui::BrelPanel>("panel_18")->hideBackground();  // the page's bottom bar stands there
    addListener(model::TASK_REWARD_PAID, [this] { refresh(); });
  }

  void refresh() { container_itemlist.show(tasksOfType(type_)); }

  const std::string type_;
  ui::RowList<IconQVTaskitem, QVTaskData> container_itemlist{
      *this, "scalingWin", "task_none", {.gap = 30, .leastGap = 12, .onWood = true}};
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> taskListTab(std::string type) {
  return std::make_unique<TaskList>(std::move(type));
}

}  // namespace tasks
