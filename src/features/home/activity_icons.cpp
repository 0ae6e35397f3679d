#include "features/home/activity_icons.h"

#include <algorithm>

#include "actions/commands.h"
#include "actions/steps.h"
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

struct Icon {
  std::int32_t id;
  const char* picture;
  const char* window;
  std::any type{};
};
const Icon ICONS[] = {
    {1002, "new_icon_8", "qvnanhuawin"},
    {1004, "vipBtn_day", "qvvipgiftwin"},
    {1005, "new_icon_4", "qvzhuanpanwin"},
    {1008, "new_icon_5", "qvhdhuikuiwin", 1},
    {1009, "new_icon_7", "qvhdhuikuiwin", 2},
    {1010, "new_icon_14", "qvhdzhekouwin", 1},
    {1011, "new_icon_12", "qvhdzhekouwin", 2},
    {1013, "new_icon_9", "qvhd7daywinnew"},
    {1016, "new_icon_16", "qvhdzhekouwin", 3},
    {1017, "new_icon_5", "qvhdzhekouwin", 4},
    {1018, "new_icon_10", "qv7dayqianggou"},
    {1019, "new_icon_2", "rankingpaywin", std::string("0")},
    {1020, "new_icon_13", "qvhdzhekouwin", 5},
    {1021, "new_icon_3", "qvshouchongfanli2beiwin"},
    {1022, "new_icon_15", "qvzhuanpanzhaocaiwin"},
    {1023, "new_icon_6", "qvhdhuikuiwinnew", 3},
};

}  // namespace

ActivityIcons::ActivityIcons(ui::Window& page) : Block(page) {
  page.whenBuilt([this] {
    owner_.addListener(actions::UI_HD_INFO_MAIN, [this] { initHuodongBtn(); });
    initHuodongBtn();
  });
}

void ActivityIcons::initHuodongBtn() {
  const model::UserInfo::Activities& activities = actions::info().hd_info_list;
  if (activities.empty() || std::exchange(is_hd_init, true)) return;
  int placed = 0;
  for (const auto& activity : activities) {
    const Icon* icon = std::ranges::find(ICONS, activity->numberID, &Icon::id);
    if (icon == std::end(ICONS)) continue;
    auto& button = owner_.ui<ui::BrelPanel>("rootWin")->add<ui::BrelNewButton>(icon->picture);
    const int column = std::min(placed / rows(), 2);
    button.setName("activity_" + std::to_string(icon->id));
    button.resize(120, 120);
    button.moveTo(942 - 140 * column, TOP + PITCH * (placed++ - column * rows()));
    owner_.onTap(button, [icon] { core::openWindow(icon->window, icon->type); });
  }
}

}  // namespace home
