/*
 * Builds two kinds of finished icon wholly in their constructors: each makes its framed picture
 * first and then lays the lines of text on that frame. The catalogue item takes its frame from its
 * style or its quality, while the reward finds its picture by atlas and texture name.
 */
#include "ui/blocks/item_icons.h"

#include "model/jdata.h"
#include "resources/res_lib.h"
#include "ui/blocks/single_line.h"

namespace ui {
namespace {

constexpr display::Rgb BROWN = 0x67331F, PAPER = 0xFBF0D8;

}  // namespace

IconQVShopItem::IconQVShopItem(std::int32_t item, double width, double height, int style)
    : shopItem(model::ItemLib::getInstance().getItem(item)), bg(add<FramedPicture>(width, height)) {
  // A missing item is tested for first, so `type` is read only from a definition that exists.
  // PLAIN and DESCRIBED are the styles that reach the quality frame.
  const std::string frame = !shopItem || style == VIOLET ? "AframeBox06"
                            : style == HELD              ? "AframeBoxItem"
                                                         : qualityFrame(shopItem->type);
  bg.show(frame, itemPicture(shopItem.get()));

  const std::string title = shopItem ? shopItem->title : "";
  if (style == DESCRIBED) {
    text_info = &addSingleLine(bg, {-10, 156, 176, 40}, 26, 0xFFFFFF, title);
    Info_text =
        &addSingleLine(bg, {-10, 186, 176, 40}, 26, 0x00FF00, shopItem ? shopItem->fulltext : "");
  } else if (style == HELD) {
    const std::string held =
        shopItem ? std::to_string(model::JData::getInstance().getMe().getPackCount(item)) : "";
    text_info = &addSingleLine(bg, {-10, 166, 176, 40}, 26, 0xFFFFFF, title);
    // With a height of 156 this box runs from 116 to 156, so the number sits on the lower edge, 2
    // points in from the right.
    Info_text = &addSingleLine(bg, {-2, height - 40, width, 40}, 26, 0x000000, held);
    Info_text->setAlign(display::HAlign::Right, display::VAlign::Bottom);
    Info_text->outColor(PAPER);  // it reaches onto the dark frame
  }
}

// The caption's box has a fixed place: it starts at -57 and is 230 wide, so its middle lies at 58,
// which is the middle of a cell of 115.
IconQV7dayitem::IconQV7dayitem(const std::string& texture, const std::string& caption, double width,
                               double height, const std::string& count, const std::string& atlas,
                               bool gemStyle)
    : bg(add<FramedPicture>(width, height)),
      text_info(addSingleLine(
          bg, gemStyle ? display::Rect{-10, 113, width + 20, 45} : display::Rect{0, 106, width, 40},
          28, BROWN, "x" + count)),
      name_text(addSingleLine(bg, {-57, gemStyle ? -50.0 : -40.0, 230, 45}, 28, BROWN, caption)) {
  // A server may name an item that the catalogue lacks.
  const display::Texture own = resources::ResLib::getInstance().getTexture(atlas, texture);
  bg.show(gemStyle ? "baoshi_bg" : "AframeBox06", own ? own : itemPicture(nullptr));
}

}  // namespace ui
