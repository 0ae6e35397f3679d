/*
 * Chooses frame and picture names for item cells, and keeps one picture scaled and centred on a
 * panel.
 */
#include "ui/blocks/framed_picture.h"

#include "resources/res_lib.h"
#include "ui/widgets/pictures.h"

namespace ui {

std::string qualityFrame(double quality) {
  // Only exact whole values match: 5 gives AframeBox07, while 0 or 2.5 falls through to
  // AframeBox06, the frame of 4.
  for (int each = 1; each <= 5; ++each)
    if (quality == each) return "AframeBox0" + std::to_string(each + 2);
  return "AframeBox06";
}

std::string gearFrame(double quality) {
  return qualityFrame(quality >= 1 && quality <= 5 ? quality : 1);
}

display::Texture itemPicture(const model::ShopItemDataQV* item) {
  if (item)
    if (auto own = resources::ResLib::getInstance().getTexture("item", item->resname)) return own;
  return picture("item", "10011");
}

FramedPicture::FramedPicture(double width, double height, double margin)
    : BrelPanel(EMPTY, width, height), width_(width), height_(height), margin_(margin) {}

void FramedPicture::show(const std::string& frame, display::Texture picture) {
  children().front()->setVisible(!frame.empty());  // the panel's background
  // An empty name only hides the background; frame_ keeps the last real name, so showing that
  // frame again needs no new setBG.
  if (!frame.empty() && frame != frame_) {
    setBG(frame_ = frame);
    refurbishSize();
  }
  if (picture_) std::exchange(picture_, nullptr)->removeFromParent();
  if (!picture) return;

  // The longer side decides: in a 156 cell with margin 20, a 272 by 136 texture is scaled by 136 /
  // 272 = 0.5.
  const double scale = picture.width > picture.height ? (width_ - margin_) / picture.width
                                                      : (height_ - margin_) / picture.height;
  constexpr std::size_t ABOVE_THE_FRAME = 1;  // below what was added later
  picture_ = &add(std::make_unique<display::Image>(std::move(picture)), ABOVE_THE_FRAME);
  picture_->setScale(scale);
  picture_->moveTo((width_ - picture_->width()) / 2, (height_ - picture_->height()) / 2);
}

}  // namespace ui
