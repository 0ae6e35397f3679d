#include "features/home/activity_icons.h"

#include <algorithm>

#include "actions/commands.h"
#include "actions/steps.h"
#include "features/activities/shared/pages.h"
#include "ui/game_area.h"

namespace home {
namespace {

constexpr int TOP = 468, PITCH = 130;

// How many icons each of the first two columns holds; the third takes the rest. It is fewer than
// seven on a low screen, where the last would lie under the small buttons of the bar.
int rows() {
  const double bar = 303 + (actions::info().bOsa != 0 ? 140 : 0);
  const double room = ui::gameArea().height - bar - TOP + 10;
  return std::clamp(static_cast<int>(room / PITCH), 1, 7);
}

}  // namespace

ActivityIcons::ActivityIcons(ui::Window& page) : Block(page) {
  page.whenBuilt([this] {
    owner_.addListener(actions::UI_HD_INFO_MAIN, [this] { initHuodongBtn(); });
    initHuodongBtn();
  });
}

void ActivityIcons::initHuodongBtn() {
  const model::UserInfo::Activities& running = actions::info().hd_info_list;
  if (running.empty() || std::exchange(is_hd_init, true)) return;
  int placed = 0;
  for (const auto& activity : running) {
    const activities::Page* page = activities::pageOf(activity->numberID);
    if (!page || page->onlyInLists) continue;
    const int column = std::min(placed / rows(), 2);
    const int y = TOP + PITCH * (placed++ - column * rows());
    if (y > ui::gameArea().height) return;  // there is no room for any more
    auto& button = owner_.ui<ui::BrelPanel>("rootWin")->add<ui::BrelNewButton>(page->icon);
    button.setName("activity_" + std::to_string(page->id));
    button.resize(120, 120);
    button.moveTo(942 - 140 * column, y);
    owner_.onTap(button, [page] { page->open(); });
  }
}

}  // namespace home
