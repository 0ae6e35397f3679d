#include "features/home/feature_buttons.h"

#include <cmath>

#include "actions/steps.h"
#include "core/language.h"
#include "core/public_data.h"
#include "features/market/commands.h"
#include "ui/blocks/marks.h"

namespace home {
namespace {

using actions::info;
using core::Language;
using core::PublicData;

constexpr double WIDTH = 141, HEIGHT = 160;

enum Gate : unsigned { OPENING_LEVEL = 1, GUILD = 2, TEAM_LEVEL = 4 };
struct Feature {
  const char* page;
  unsigned gates;
  void (*open)() = nullptr;  // for a feature that is no page
};
constexpr Feature FEATURES[FeatureButtons::COUNT] = {
    {nullptr, 0, market::getshichangjiaoyiData},
    {"jingjiWin", OPENING_LEVEL},
    {nullptr, TEAM_LEVEL, [] { core::openWindow("zuduifubenwin"); }},
    {"qvtymainwin", OPENING_LEVEL},
    {"qvzzmainwin", OPENING_LEVEL},
    {"qvmingmenwin", OPENING_LEVEL | GUILD},
    {"qvronglianwin", 0},
    {"qvkuangwin", OPENING_LEVEL},
    {"qvjuntuanwin", OPENING_LEVEL | GUILD},
    {"qvjiangshanruhuawin", OPENING_LEVEL},
    {"qvchibangwin", OPENING_LEVEL},
};

// The red dots, each on the button of the feature whose window clears it.
struct Dot {
  int button;
  core::ViewEvent<> changed;
  std::int32_t PublicData::*flag;
};
constexpr Dot DOTS[] = {{9, core::CHANGE_ISGWARR, &PublicData::isgwarr},
                        {4, core::CHANGE_ISTYMJR, &PublicData::istymjr},
                        {6, core::CHANGE_ISSJTZR, &PublicData::issjtzr},
                        {5, core::CHANGE_ISZIZHAI, &PublicData::isziZhai}};

display::Texture labelOf(int number, bool open) {
  return ui::picture("cjbt_" + std::to_string(number) + (open ? "" : "h"));
}

}  // namespace

FeatureButtons::FeatureButtons(ui::Window& page) : Block(page) {
  page.whenBuilt([this] {
    for (int number = 1; number <= COUNT; ++number) {
      labels_[number - 1] = &button(number).add<display::Image>(labelOf(number, true));
      owner_.onTap(button(number), [this, number] { onFram_btnClick(number); });
    }
    for (const Dot& each : DOTS) {
      auto& dot = button(each.button).add<ui::RedDot>(2, 0);
      owner_.addListener(each.changed, [this, &dot, &each] {
        if (info().level >= OpenLevArr[each.button - 1])
          dot.show(PublicData::getInstance().*each.flag == 1);
      });
    }
  });
}

ui::BrelNewButton& FeatureButtons::button(int number) const {
  return *owner_.ui<ui::BrelNewButton>("btn_" + std::to_string(number));
}

// The buttons move with the background, which is aligned to the area's lower edge, but are pushed
// down if they would overlap the top buttons. On screens lower than 1728 points the two columns
// would overlap each other and the screen's edge: there they stand side by side, and their medals
// grow into the gaps between them, to stay legible.
void FeatureButtons::arrange(double height, double ratio) {
  constexpr double HALF_MEDAL = 61;
  const double size = std::max(ratio, std::min(0.8, ratio * 1.15));
  const double column = std::max(WIDTH / 2 * ratio * ratio, HALF_MEDAL * size);
  const double highest = HEIGHT / 2 * ratio + std::trunc(200 * ratio);
  double push = 0;
  for (int number = 1; number <= COUNT; ++number) {
    ui::BrelNewButton& each = button(number);
    double y = (each.y() + (height - PICTURE_HEIGHT) * ratio + HEIGHT / 2) * ratio + push;
    if (number == 1 && y < highest) {
      push = std::trunc(highest - std::trunc(y));
      y = highest;
    }
    each.setPivot(WIDTH / 2, HEIGHT / 2);
    each.setScale(size);
    each.moveTo(column * (number < 7 ? 1 : 3), y);
  }
}

void FeatureButtons::refresh() {
  if (std::exchange(level_, info().level) == info().level) return;
  for (int number = 1; number <= COUNT; ++number) {
    const bool open = level_ >= OpenLevArr[number - 1];
    labels_[number - 1]->setTexture(labelOf(number, open));
    button(number).ResetBgImg(open ? "bt_frambg" : "bt_frambgh");
  }
}

void FeatureButtons::onFram_btnClick(int number) const {
  const Feature& feature = FEATURES[number - 1];
  const std::int32_t opening = OpenLevArr[number - 1];
  if (feature.gates & OPENING_LEVEL && info().level < opening)
    return core::alertWindowQV(number == 11 ? Language::getstr("qv_ac_326", {{"num", opening}})
                                            : std::to_string(opening) + "级开放");
  if (feature.gates & TEAM_LEVEL && info().level < 11)
    return core::alertWindowQV(Language::getstr("qv_ac_133"));
  if (feature.gates & GUILD && info().clanid <= 0) return core::alertWindowQV("请先加入军团！");
  feature.page ? core::openPage(feature.page) : feature.open();
}

}  // namespace home
