/*
 * Fills a slot for a deployed general from the player's level and roster. setData empties the
 * component and rebuilds it, so a call after a change leaves nothing of the former state. Below
 * the slot's level only the frame and a lock appear; from that level on, the portrait and the name
 * plate lead to the roster page, or to a message while the roster is empty.
 */
#include "features/home/general_slot.h"

#include "actions/steps.h"
#include "core/language.h"
#include "ui/widgets/pictures.h"
#include "ui/widgets/text.h"

namespace home {
namespace {

struct Slot {
  std::int32_t level;
  const char *badge, *locked;
};
constexpr Slot DEPUTY{20, "fujiang_", "qv_ac_311"}, ADVISER{40, "jushi_", "qv_ac_312"};

// Fill and outline, by the grade
constexpr std::pair<display::Rgb, int> COLOURS[] = {
    {0, 0}, {0xC248FC, 0x4E0053}, {0xFF6000, 0x681E01}, {0xFFEA00, 0x871203}};

void openRoster() {
  actions::getMe().QVWujiangLis.empty() ? actions::alertWindow(core::Language::getstr("qv_ac_313"))
                                        : core::openPage("qvwujiangwin");
}

}  // namespace

void QVMainwujiangSprit::setData(std::int32_t typa) {
  const Slot& slot = typa == 1 ? DEPUTY : ADVISER;
  clear();
  addPicture("frame", ui::picture("fengyin"), 0, 0).setTouchable(false);
  if (actions::info().level < slot.level) {
    onTap(addPicture("lock", ui::picture("fengyin_zi"), 50, 40),
          [&slot] { core::alertWindowQV(core::Language::getstr(slot.locked)); });
    return;
  }

  actions::General shown;
  // There is no early exit, so the last match wins. Generals without WujiangRes are passed over,
  // because portrait and name are read from it.
  for (const actions::General& general : actions::getMe().QVWujiangLis)
    if (general->typa == typa && general->status == 1 && general->WujiangRes) shown = general;
  // An empty slot and grades outside 1 to 3 fall back to 0, which keeps the index within COLOURS.
  // Grade 2 gives the third pair and, for the deputy, "fujiang_2"; 0 gives the first pair, but
  // badge 1.
  const std::int32_t grade = shown && shown->pinjie >= 1 && shown->pinjie <= 3 ? shown->pinjie : 0;
  if (shown)
    onTap(addPicture("portrait", ui::picture("char_head", shown->WujiangRes->head), 50, 40),
          openRoster);
  onTap(addPicture("plate", ui::picture("wujiangName"), 0, 210), openRoster);
  addPicture("badge", ui::picture(slot.badge + std::to_string(std::max(grade, 1))), 210, 200)
      .setTouchable(false);
  auto& text = add<ui::BrelNewText>(200, 64, COLOURS[grade].first, COLOURS[grade].second, 40,
                                    shown ? shown->WujiangRes->name : "");
  text.setName("name");
  text.setAlign(display::HAlign::Left);
  text.moveTo(30, 210);
}

display::Image& QVMainwujiangSprit::addPicture(std::string name, display::Texture texture, double x,
                                               double y) {
  auto& image = add<display::Image>(std::move(texture));
  image.setName(std::move(name));
  image.moveTo(x, y);
  return image;
}

}  // namespace home
