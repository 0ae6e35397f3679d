#pragma once

// A stack of the bag as a cell of a RowList that the player picks from. It grows under the finger.
// Where another stack takes its place in sight, a finger that comes during the changeover still
// picks the one that stood there before, unless that is used up.
//
//   struct GemTile : ui::StackTile {
//     GemTile() : StackTile(ui::IconQVpackitem::DESCRIBED, 225) {}
//   };
//   list_.onRows<GemTile::Picked>(&GemTile::picked, [this](const Row& gem) { inlay(gem); });
//   list_.show(ui::stacksOfKind(model::ShopItemDataQV::GEM));

#include "ui/blocks/pack_icon.h"
#include "ui/widgets/changeover.h"

namespace ui {

// The player's stacks whose definition has this `effect`, the highest item id first.
std::vector<model::PackItemLibQV::Row> stacksOfKind(std::int32_t kind);

class StackTile : public Component {
 public:
  void setData(const model::PackItemLibQV::Row& stack);

  using Picked = platform::Signal<const model::PackItemLibQV::Row&>;
  Picked picked;

  std::string subject() const override { return name(); }
  display::Rect extent() const override { return {0, 0, width_, HEIGHT}; }
  // The tile itself takes the touch, so that a drag goes on when the tile is filled anew.
  DisplayObject* hit(display::Point own) override { return DisplayObject::hit(own); }

 protected:
  StackTile(IconQVpackitem::Style style, double width, display::Rgb textColour = 0xFFFFFF);

 private:
  static constexpr double HEIGHT = 250, ICON = 158;

  const IconQVpackitem::Style style_;
  const double width_;
  const display::Rgb textColour_;
  Container& icon_ = add<Container>();
  model::PackItemLibQV::Row stack_, earlier_, aim_;  // the last is what the finger has come for
  Changeover changeover_;
};

}  // namespace ui
