/*
 * Lays the mine's levels out as a row of tiles in a horizontal scroller and keeps one of them
 * chosen. A tap goes through the tile's select(), which sends CHOISE_KUANG; on that event the
 * tiles compare ids to move the mark, and the strip scrolls. layOut() makes the first choice in
 * the same way, so the tiles and the strip's own listener have to exist before it does.
 */
#include "features/mine/level_strip.h"

#include <algorithm>
#include <cmath>

#include "core/convert.h"
#include "features/mine/digs.h"
#include "ui/item_window.h"

namespace mine {
namespace {

using model::QVKuangdongData;

constexpr double STRIP_MARGIN = 30, STRIP_PITCH = 220, STRIP_END = 6205;

class QVkuangTopItem final : public ui::GameItemWindow {
 public:
  explicit QVkuangTopItem(const QVKuangdongData& level) : data(level) {
    loadUIXml();
    setName("level" + std::to_string(level.lv));
    write("text_level", std::to_string(level.lv) + (level.isOpen ? "级" : "级(未开启)"));
    ui("icon")->setGrey(level.isOpen ? 0 : 1);
    ui("chosen")->setVisible(false);
    onTap(*this, [this] { select(); });
    addListener(CHOISE_KUANG, [this](const QVKuangdongData& chosen) {
      ui("chosen")->setVisible(chosen.id == data.id);
    });
  }

  void select() const {
    // A tap on the tile that is already chosen sends nothing.
    if (!ui("chosen")->visible()) core::send(CHOISE_KUANG, data);
  }

  const QVKuangdongData& data;
};

std::vector<const QVKuangdongData*> levelsInOrder() {
  std::vector<const QVKuangdongData*> levels;
  // This writes isOpen into the library's own entries. The tiles keep references to those entries,
  // so the list must outlive the strip.
  for (auto& [key, level] : model::QVKuangdongLib::getInstance().list) {
    level.isOpen = level.lv <= actions::info().kuangIsOpenNum;
    levels.push_back(&level);
  }
  std::ranges::sort(levels, {}, [](const auto* level) { return core::toInteger(level->id); });
  return levels;
}

std::int32_t highestLevelToDigOn() {
  const model::UserInfo& digger = actions::info();
  // Stage 24 gives (24 - 19) / 2 = 2 steps and so level 50, or 45 if the mine is open only to 45.
  // Below stage 19 the result stays at 40.
  const std::int32_t steps = std::max(digger.fubenid - FIRST_STAGE, 0) / STAGES_A_LEVEL;
  return std::max(FIRST_LEVEL, std::min(FIRST_LEVEL + steps * LEVEL_STEP, digger.kuangIsOpenNum));
}

}  // namespace

void LevelStrip::layOut(ui::BrelPanel& panel) {
  strip_ = &panel.add<display::Scroller>(panel.area().width, panel.area().height,
                                         display::Scroller::Way::Horizontal);
  const QVkuangTopItem* first = nullptr;
  double x = STRIP_MARGIN;
  for (const QVKuangdongData* level : levelsInOrder()) {
    auto& item = strip_->content().add<QVkuangTopItem>(*level);
    item.setX(x);
    x += STRIP_PITCH;
    // The first tile stands in if no level matches.
    if (!first || level->lv == highestLevelToDigOn()) first = &item;
  }
  strip_->setContentSize(x, 0);
  owner_.addListener(CHOISE_KUANG, [this](const QVKuangdongData& level) { scrollTo(level.lv); });
  if (first) first->select();
}

// The level comes to stand third from the left, at half a second for each level on the way.
void LevelStrip::scrollTo(std::int32_t level) {
  // Level 60 is the fifth tile, at x 910: place is 2 and the target 470, two pitches before it.
  // Level 40 would give -410 and is clamped to 30.
  const double place = static_cast<double>(level - FIRST_LEVEL) / LEVEL_STEP - 2;
  const double target =
      std::clamp(std::trunc(place * STRIP_PITCH + STRIP_MARGIN), STRIP_MARGIN, STRIP_END);
  const std::chrono::duration<double> time{std::abs(target - strip_->position().x) / STRIP_PITCH /
                                           2};
  strip_->scrollTo({target, 0}, std::chrono::duration_cast<ui::Duration>(time));
}

}  // namespace mine
