#pragma once

#include <array>

#include "features/equipment/commands.h"
#include "ui/blocks/block.h"
#include "ui/blocks/marks.h"
#include "ui/blocks/pack_icon.h"

namespace equipment {

// The ten slots around the hero, the buttons "icon_1" to "icon_10" of the page: what is worn in
// them, and the marker for better gear in the bag. Everything here goes by the position of the
// gear, from 1 to 10, which is not the number of its button; other positions are ignored.
class Slots : public ui::Block {
 public:
  static constexpr std::int32_t TOKEN = 10;  // the position of the dragon-soul token

  explicit Slots(ui::Window& page);

  void showWorn();  // adds and replaces icons; only `empty` removes one
  void empty(std::int32_t position);
  void mark(std::int32_t position, bool marked);
  void markBetterGear();  // sets all markers anew

 private:
  struct Slot {
    ui::BrelNewButton* button = nullptr;
    ui::IconQVpackitem* icon = nullptr;
    ui::Badge* marker = nullptr;
  };

  void bind(std::int32_t position, const std::string& button);
  Slot* at(std::int32_t position);
  ui::IconQVpackitem& newIcon(std::int32_t position, double size);
  void open(std::int32_t position);

  std::array<Slot, TOKEN> slots_;
};

}  // namespace equipment
