#pragma once

// All that a window tells of one general: portrait, name, stars, attributes, skills and gear. It
// fills the widgets that have their ids in QVWujiangWindow.xml, for the player's own general or for
// somebody else's.
//
//   generals::GeneralSheet sheet_{*this};
//   addListener(sheet_.slotTapped, [this](std::int32_t slot) { open(sheet_.pieceIn(slot)); });
//   sheet_.show(general, player.packlib_new);

#include <array>

#include "features/generals/shared/looks.h"
#include "ui/blocks/block.h"

namespace generals {

class GeneralSheet : public ui::Block {
 public:
  explicit GeneralSheet(ui::Window& owner);

  platform::Signal<std::int32_t> slotTapped;  // tells an open slot's number, from 1

  void show(const General& general, const model::PackItemLibQV& bag);  // null: an empty sheet
  const model::PackItemLibQV::Row& pieceIn(std::int32_t slot) const { return worn_.at(slot - 1); }

 private:
  void bind();
  void showPerson(const General& general);
  void showGear(const General& general, const model::PackItemLibQV& bag);
  void showAttributes(const General& general);
  void showSlot(std::int32_t slot, bool open);

  Portrait* portrait_ = nullptr;
  std::array<model::PackItemLibQV::Row, 4> worn_;
  std::array<display::Container*, 4> inSlots_{};  // what lies between a slot's face and its label
};

}  // namespace generals
