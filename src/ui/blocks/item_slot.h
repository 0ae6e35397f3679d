#pragma once

// A panel or a button of the layout into which an item is put. The item covers it, in the frame of
// its quality; a button shows its caption only while it is empty.
//
//   ui::ItemSlot piece_{*this, "btn_choose", 10, Language::getstr("qv_ac_249")};
//   piece_.show(row->spdata.get());

#include "ui/blocks/block.h"
#include "ui/blocks/framed_picture.h"

namespace ui {

class ItemSlot : public Block {
 public:
  // The picture keeps `inset` points from each edge.
  ItemSlot(Window& owner, std::string id, double inset = 10, std::string caption = "");

  void show(const model::ShopItemDataQV* item);  // null empties the slot
  void show(double item);                        // an unknown id empties the slot
  void clear() { show(nullptr); }

 private:
  const std::string caption_;
  BrelNewButton* button_ = nullptr;  // none for a panel
  FramedPicture* picture_ = nullptr;
};

}  // namespace ui
