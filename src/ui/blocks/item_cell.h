#pragma once

// An item in the frame of its quality, with its count, glow and lock. It may be filled again and
// again, as lists do.
//
//   auto& cell = panel.add<ItemCell>(158, ItemCell::Caption::Level);
//   cell.show(row);                     // of the bag; or cell.show(21100, 5), or cell.showEmpty()
//   cell.tapped = [&] { pick(cell.packdata()); };  // in place of opening the item's card

#include <functional>

#include "model/bag.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/wear_glow.h"
#include "ui/component.h"
#include "ui/widgets/text.h"

namespace ui {

// Gear opens its card and a gem its next level; anything else tells what it is.
void openItemCard(const model::PackItemLibQV::Row& row);
void describeItem(const model::ShopItemDataQV& item);

class ItemCell : public Component {
 public:
  enum class Caption {
    None,
    Level,  // a piece of gear's level, on a plate at its foot
    Title,  // below the frame, where it adds to the cell's height
  };

  explicit ItemCell(double size = 158, Caption caption = Caption::None);

  // The cell keeps the row but doesn't watch it: call this again after a reply has changed the row.
  void show(model::PackItemLibQV::Row row);  // shows empty for null or an unknown item
  void show(double item, std::int32_t count = 1);
  void showEmpty() { show(nullptr); }

  void glowing(bool glowing);            // the bag's switch; on at first
  void titleColor(display::Rgb colour);  // for a cell on paper: without a rim

  const model::PackItemLibQV::Row& packdata() const { return row_; }  // none for an item by its id
  std::function<void()> tapped;                                       // also called when empty

  const FramedPicture& icon() const { return icon_; }
  const WearGlow& glow() const { return glow_; }

 private:
  void fill(std::int32_t count);
  void tap();

  const Caption caption_;
  FramedPicture& icon_;
  DisplayObject& setMark_;
  DisplayObject& plate_;
  WearGlow& glow_;
  BrelNewText& words_;
  BrelNewText& count_;
  DisplayObject& lock_;
  model::PackItemLibQV::Row row_;
  model::ItemLib::Definition item_;
};

}  // namespace ui
