/*
 * Lays a picture over a named place once the window is built, then refills or hides it. `show`
 * uses that picture directly, so it must not be called before the window is built.
 */
#include "ui/blocks/item_slot.h"

namespace ui {

ItemSlot::ItemSlot(Window& owner, std::string id, double inset, std::string caption)
    : Block(owner), caption_(std::move(caption)) {
  // Copies `id` and `inset`, because this may run after the constructor has returned.
  owner.whenBuilt([=, this] {
    display::Container& place = *owner_.ui<display::Container>(id);
    button_ = dynamic_cast<BrelNewButton*>(&place);
    const display::Rect area = button_ ? place.extent() : owner_.ui<BrelPanel>(id)->area();
    picture_ = &place.add<FramedPicture>(area.width, area.height, 2 * inset);
    picture_->setName("item");
    clear();
  });
}

void ItemSlot::show(const model::ShopItemDataQV* item) {
  if (item) picture_->show(qualityFrame(item->type), itemPicture(item));
  picture_->setVisible(item != nullptr);
  if (button_) button_->text(item ? "" : caption_);
}

void ItemSlot::show(double item) {
  show(model::ItemLib::getInstance().getItem(item).get());
}

}  // namespace ui
