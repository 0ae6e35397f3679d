#pragma once

// A picture fitted into the middle of a cell's frame: what every kind of item cell is made of.
//
//   auto& icon = panel.add<FramedPicture>(156, 156);
//   icon.show(qualityFrame(item->type), itemPicture(item.get()));

#include <string>

#include "model/items.h"
#include "ui/widgets/panel.h"

namespace ui {

std::string qualityFrame(double quality);  // from 1 to 5; any other looks like 4
std::string gearFrame(double quality);     // from 1 to 5; any other looks like 1
// A stand-in for an item that has no picture, and for no item.
display::Texture itemPicture(const model::ShopItemDataQV* item);

class FramedPicture : public BrelPanel {
 public:
  static constexpr const char* EMPTY = "AframeBox03";

  // The picture is `margin` smaller than the frame, both sides together.
  FramedPicture(double width, double height, double margin = 20);

  // Replaces what it showed. With "" for the frame, the picture stands alone.
  void show(const std::string& frame, display::Texture picture = {});

  const std::string& frame() const { return frame_; }
  const display::Image* picture() const { return picture_; }  // none in an empty frame

 private:
  const double width_, height_, margin_;
  std::string frame_ = EMPTY;
  display::Image* picture_ = nullptr;
};

}  // namespace ui
