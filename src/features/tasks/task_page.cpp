/*
 * Shows the tasks page: a painted board, the player's money and four tabs, three with task lists
 * and one with bounties. The purse is written from info() at the start and again whenever the
 * headcount changes or a reward is paid. The class is registered both as a page and as a reusable
 * window, and only a dialog shows the close button.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/tasks/bounty_panel.h"
#include "features/tasks/task_list.h"
#include "frame/window_table.h"
#include "model/guide_flags.h"
#include "model/tasks.h"
#include "ui/blocks/marks.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/picture_file.h"
#include "ui/blocks/tab_pages.h"

namespace tasks {
namespace {

using actions::info;

constexpr std::size_t BOUNTY_TAB = 3;
constexpr std::int32_t BOUNTY_LEVEL = 30;

// The notice board at the city gate.
class QVTaskwindowEx final : public ui::GameNewWindow {
 public:
  QVTaskwindowEx() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"title", "Atitle_renwu"}});
    ui<ui::BrelPanel>("rootWin")->hideBackground();
    backdrop_.load("big", "task_board", "jpg", [this](const display::Texture& board) {
      // The picture comes through a callback; an empty texture adds nothing, and the page works
      // without it.
      if (board) ui<ui::BrelPanel>("backdrop")->add<display::Image>(board);
    });
    // As a dialog it covers the bottom bar, and so needs a way out of its own.
    addListener(added, [this] { ui("close_btn")->setVisible(isDialog); });
    onTap("close_btn", [this] { hide(); });

    tabs_.allowed = [](std::size_t tab) {
      // Tabs 0 to 2 pass whatever shOpen says, while tab 3 needs it to be non-zero.
      return ui::met({ui::need(tab != BOUNTY_TAB || info().shOpen != 0, "qv_ac_121")});
    };
    announceBounties();
    addListener(core::HEADCOUNT_CHANGED, [this] { showPurse(); });
    addListener(model::TASK_REWARD_PAID, [this] { showPurse(); });
    showPurse();
  }

  void reSetScalingWin() override { ui("backdrop")->setY(ui("rootWin")->y()); }

  // The callback of the load holds `this`, so a load that is still running must not outlive the
  // window's contents.
  void otherClear() override { backdrop_.cancel(); }

  void showPurse() {
    write("yinzinum", core::toText(info().coin));
    write("moneynum", core::toText(info().money));
  }

  // Once for each player, a badge marks the bounty tab until he chooses it.
  void announceBounties() {
    // These tests come before the flag is saved, so a player at level 20, or one with the bounties
    // closed, keeps his announcement for later.
    if (info().level < BOUNTY_LEVEL || info().shOpen == 0) return;
    if (!model::JuqingLib::canJuqing("Task_XS")) return;
    model::JuqingLib::saveClientData("Task_XS");
    auto& lilianupImg =
        tabs_.button(BOUNTY_TAB).add<ui::Badge>(core::Language::getstr("qv_ac_278"), 170, -28);
    lilianupImg.show();
    // The listener holds a reference to the badge, so the badge may be hidden but not removed
    // while the listener lives.
    addListener(tabs_.chosen, [&lilianupImg](std::size_t tab) {
      if (tab == BOUNTY_TAB) lilianupImg.show(false);
    });
  }

  // The lambda keeps just the pointer, so `type` must outlive the page, as a string literal does.
  static ui::TabPages::Tab listOf(const char* type) {
    return ui::anew([type] { return taskListTab(type); });
  }

  ui::PictureFile backdrop_;
  // Has to be declared before pages_, which is built from it. The names stand in the order of the
  // pages, and BOUNTY_TAB is the index of the last.
  ui::TabSet tabs_{
      *this, "tabs", {"task_richang", "task_chengzhang", "task_qiyu", "task_xuanshang"}};
  ui::TabPages pages_{
      *this, tabs_, "scalingWin", {listOf("1"), listOf("2"), listOf("3"), bountyTab}};
};

using namespace frame::steps;
const frame::Windows taskPageRows{[](frame::WindowTable& table) {
  table.page<QVTaskwindowEx>("Task").once(add).then(name, show);
  table.reuse<QVTaskwindowEx>("Task").once(add).then(name, show);
}};

}  // namespace
}  // namespace tasks
