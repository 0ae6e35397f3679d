/*
 * Turns what a window was opened with into a gem, and holds the drawing and the events that gem
 * dialogs share. requestedGem() yields the gem and showGem() keeps it in gem_; leaveFor() and
 * closeOn() act on that and do nothing until it is set. Both show methods draw into a holder that
 * emptied() renews.
 */
#include "features/gems/gem_dialog.h"

#include <numbers>

#include "actions/steps.h"
#include "ui/blocks/item_icons.h"
#include "ui/blocks/pack_icon.h"

namespace gems {
namespace {

constexpr double GEM_ICON = 170;

}  // namespace

RaisedGem requestedGem(const core::WindowRequest& request) {
  RaisedGem gem;
  if (const auto* inlaid = std::any_cast<RaisedGem>(&request.data))
    gem = *inlaid;
  else if (const auto* stack = std::any_cast<Row>(&request.data))
    gem.gemdate = *stack;
  else
    gem.gemdate = actions::getMe().packlib_new.getItem(frame::dataOf<std::int32_t>(request));
  // An id may belong to another kind of item. The empty RaisedGem that comes back then keeps
  // setGem from calling setData().
  return gem.gemdate && gem.gemdate->isOfKind(model::ShopItemDataQV::GEM) ? gem : RaisedGem{};
}

void GemDialog::showGem(const Row& gem) {
  gem_ = gem;
  emptied(1).add<ui::IconQVpackitem>(ui::IconQVpackitem::GLOWING, GEM_ICON, GEM_ICON).setData(gem);
  write("name_text1", gem->spdata->title);
}

void GemDialog::showResult(int place, std::int32_t gem, int style) {
  const auto& icon = emptied(place).add<ui::IconQVShopItem>(gem, GEM_ICON, GEM_ICON, style);
  write("name_text" + std::to_string(place), icon.shopItem ? icon.shopItem->title : "");
}

// A new holder for an icon in the middle of the place, which may be a panel or a button.
display::Container& GemDialog::emptied(int place) {
  Container& host = *ui<Container>("bg_baoshi" + std::to_string(place));
  // Windows are reused, so without this a second gem would be drawn over the first.
  if (DisplayObject* old = host.find("gem")) old->removeFromParent();
  const display::Rect area = host.extent();
  auto& holder = host.add<Container>();
  holder.setName("gem");
  holder.setTouchable(false);
  // In a place 200 wide, the icon of 170 starts at (200 - 170) / 2 = 15.
  holder.moveTo((area.width - GEM_ICON) / 2, (area.height - GEM_ICON) / 2);
  return holder;
}

void GemDialog::addArrow() {
  ui::BrelPanel& panel = *ui<ui::BrelPanel>("jiantou_bg");
  auto& arrow = panel.add<display::Image>(ui::picture("baoshi_jiantou"));
  // With the pivot in the middle, the quarter turn happens in place and moveTo() centres the
  // arrow.
  arrow.setPivot(arrow.width() / 2, arrow.height() / 2);
  arrow.setRotation(std::numbers::pi / 2);
  arrow.moveTo(panel.area().width / 2, panel.area().height / 2);
}

void GemDialog::leaveFor(const std::string& window) {
  if (!gem_) return;
  core::openWindow(window, gem_);
  hide();
}

void GemDialog::closeOn(const GemReply& event) {
  addListener(event, [this](const net::Reply&, std::int32_t gem) {
    if (gem_ && gem == gem_->itemid) hide();
  });
}

}  // namespace gems
