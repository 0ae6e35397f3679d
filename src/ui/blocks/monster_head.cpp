/*
 * Fills a panel with one image when the window is built, and later only swaps its texture, with a
 * fixed head for a name that isn't found.
 */
#include "ui/blocks/monster_head.h"

#include "resources/res_lib.h"

namespace ui {
namespace {

display::Texture headOrUnknown(std::string_view name) {
  const display::Texture head = resources::ResLib::getInstance().getTexture("char_head", name);
  return head ? head : picture("char_head", "charhead_10000");
}

}  // namespace

MonsterHead::MonsterHead(Window& owner, std::string panel) : Block(owner) {
  owner.whenBuilt([this, panel] {
    BrelPanel& seat = *owner_.ui<BrelPanel>(panel);
    image_ = &seat.add<display::Image>(headOrUnknown(""));
    image_->resize(seat.area().width, seat.area().height);
  });
}

// The image is made when the window is built, so this must not be called earlier.
void MonsterHead::show(std::string_view name) {
  image_->setTexture(headOrUnknown(name));
}

}  // namespace ui
