#pragma once

// An item in the frame of its quality, with its count. It may be filled again and again, as lists
// do, and takes no tap.
//
//   panel.add<ItemCell>(158).show(21100, 5);

#include "model/bag.h"
#include "ui/blocks/framed_picture.h"
#include "ui/widgets/text.h"

namespace ui {

// What a tap on an item of the bag opens: gear its card, a gem its next level. Anything else tells
// what it is.
void openItemCard(const model::PackItemLibQV::Row& row);

class ItemCell : public FramedPicture {
 public:
  explicit ItemCell(double size = 158);

  void show(double item, std::int32_t count = 1);

 private:
  BrelNewText& count_;
};

}  // namespace ui
