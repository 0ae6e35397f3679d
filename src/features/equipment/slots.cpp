/*
 * Runs the ten gear slots of the page. When the page is built, bind ties each position to its
 * button and gives it a mount, a caption, a marker and a tap handler; the other methods need that
 * to have happened. showWorn reads the bag and puts icons into the slots, markBetterGear sets the
 * markers, and a tap opens a window according to what the slot holds. Positions from outside go
 * through at, which returns null beyond 1 to 10.
 */
#include "features/equipment/slots.h"

#include <utility>

#include "actions/steps.h"
#include "core/language.h"
#include "model/better_gear.h"
#include "ui/blocks/single_line.h"

namespace equipment {
namespace {

// The index is the button's number minus one: the third entry is 8, so "icon_3" is the slot of
// position 8. Each position from 1 to 10 must stand here once, or its slot would keep null
// pointers that markBetterGear follows.
constexpr std::int32_t POSITION_OF_BUTTON[] = {1, 2, 8, 4, 6, 5, 10, 3, 9, 7};

}  // namespace

Slots::Slots(ui::Window& page) : Block(page) {
  page.whenBuilt([this] {
    int button = 0;
    for (const std::int32_t position : POSITION_OF_BUTTON)
      bind(position, "icon_" + std::to_string(++button));
  });
}

void Slots::bind(std::int32_t position, const std::string& button) {
  using core::Language;
  Slot& slot = *at(position);
  slot.button = owner_.ui<ui::BrelNewButton>(button);
  // Inserted at index 0, so that the mount lies behind what the button already holds.
  auto& mount = slot.button->add(std::make_unique<display::Image>(ui::picture("gear_mount")), 0);
  mount.setX((slot.button->width() - mount.width()) / 2);
  ui::addSingleLine(*slot.button, {10, 88, slot.button->width() - 20, 40}, 30, 0xF7E0A6,
                    Language::getstr("pack_pos_" + std::to_string(position)));
  slot.marker = &slot.button->add<ui::Badge>(Language::getstr("text_gear_new"), 130, -16);
  owner_.onTap(button, [this, position] { open(position); });
}

Slots::Slot* Slots::at(std::int32_t position) {
  return position >= 1 && position <= TOKEN ? &slots_[position - 1] : nullptr;
}

void Slots::showWorn() {
  for (const Piece& item : actions::getMe().packlib_new.list) {
    if (item->spdata->isGeneralsGear()) continue;
    // The status of worn hero gear is its position: a piece with status 3 goes to the slot of
    // "icon_8". Status 0 gives no slot, and the token in use is recognised by the next branch
    // instead.
    if (const Slot* slot = at(item->status)) {
      ui::IconQVpackitem& icon = newIcon(item->status, slot->button->width() + 15);
      icon.setData(item);
      icon.moveTo(-7, -7);
    } else if (item->status == 0 && item->isuse == 1 && ui::isDragonSoulToken(*item)) {
      ui::IconQVpackitem& icon = newIcon(TOKEN, 144);
      icon.setData(item, false);
      icon.setY(-3);
    }
  }
}

ui::IconQVpackitem& Slots::newIcon(std::int32_t position, double size) {
  using Icon = ui::IconQVpackitem;
  empty(position);
  Slot& slot = *at(position);
  slot.icon = &slot.button->add<Icon>(Icon::GEAR, size, size, Icon::NO_LOCK);
  slot.icon->setTouchable(false);
  // The new icon was added after the marker and would cover it, so the marker is put in again.
  slot.button->put(*slot.marker);
  return *slot.icon;
}

void Slots::empty(std::int32_t position) {
  // The slot's pointer is set to null as the icon is taken out, so nothing here refers to a
  // disposed icon.
  if (Slot* slot = at(position); slot && slot->icon) std::exchange(slot->icon, nullptr)->dispose();
}

void Slots::mark(std::int32_t position, bool marked) {
  // The token's slot is left out, so its marker stays hidden.
  if (Slot* slot = at(position); slot && position != TOKEN) slot->marker->show(marked);
}

void Slots::markBetterGear() {
  for (const Slot& slot : slots_) slot.marker->show(false);
  for (const std::int32_t position : model::placesForBetterGear(actions::getMe().packlib_new))
    mark(position, true);
}

void Slots::open(std::int32_t position) {
  mark(position, false);
  // An icon means the slot is taken, and its window gets the piece. For an empty slot other than
  // the token's, the window gets the position to choose gear for.
  if (const ui::IconQVpackitem* icon = at(position)->icon)
    core::openWindow(position == TOKEN ? "zhbeilonghun" : "qvzbwearwinhas", icon->packdata);
  else if (position == TOKEN)
    core::openWindow("zhbeilonghunno");
  else
    core::openWindow("qvzbwearwin", GearPick{position});
}

}  // namespace equipment
