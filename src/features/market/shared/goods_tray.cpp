/*
 * Builds the cell that the shops share and fills it with goods. The constructor lays the backdrop,
 * tray and empty price tag on the static background, and keeps references to the parts whose
 * content changes. showGoods, showPrice or showPriceIn, and showMark replace what they showed
 * before, so that a cell can take new goods without piling up old pictures. A tap on the button
 * ends in the virtual onMouseAddClick, which the derived shop supplies.
 */
#include "features/market/shared/goods_tray.h"

#include <algorithm>

#include "core/events.h"
#include "core/language.h"
#include "resources/res_lib.h"
#include "ui/blocks/single_line.h"

namespace market {
namespace {

constexpr double TRAY_FRAME = 156;
constexpr double TAG_WIDTH = 236, TAG_HEIGHT = 52;
constexpr double TAG_CURRENCY_END = 92;  // where the price begins on its tag

void addCentred(display::Container& cell, const char* picture, double width, double y) {
  auto& image = cell.add<display::Image>(ui::picture(picture));
  image.moveTo((width - image.width()) / 2, y);
  image.setTouchable(false);
}

void writePrice(display::Container& tag, double x, const std::string& price) {
  auto& figures = ui::addSingleLine(tag, {x, 0, TAG_WIDTH - x - 10, TAG_HEIGHT}, 38, ui::INK,
                                    "x" + price, display::HAlign::Left);
  figures.setFont("figures");
  figures.setName("price");
}

}  // namespace

GoodsTray::GoodsTray(const Shape& shape, std::string_view buttonKey)
    : icon(add<ui::FramedPicture>(TRAY_FRAME, TRAY_FRAME, TRAY_FRAME - shape.picture)),
      button(add<ui::BrelNewButton>("AbuttonCommonBlue", core::Language::getstr(buttonKey))),
      shape_(shape),
      name_(ui::addSingleLine(*this, {10, 188, shape.width - 20, 46}, 36, 0xFFEEC9)),
      price_(add<display::Container>()) {
  // Button and tag are reckoned from the bottom edge. A height of 490 puts the button's line at
  // 392 and the tag at 334; below 398 the gap of 6 between them is dropped, so 390 gives 292 and
  // 240.
  const double buttonTop = shape.height - 98;
  const double tagTop = buttonTop - TAG_HEIGHT - (shape.height < 398 ? 0 : 6);
  auto& ground = staticBg().add<ui::BrelPanel>("Aframejiaoyiwupinbg", shape.width, shape.height);
  addCentred(ground, "market_tray", shape.width, 4);
  addCentred(ground, "market_price_tag", shape.width, tagTop);

  icon.setName("icon");
  icon.moveTo((shape.width - TRAY_FRAME) / 2, 14);
  name_.setName("name");
  price_.moveTo((shape.width - TAG_WIDTH) / 2, tagTop);
  button.setName("btn_buy");
  button.resize(220, 88);
  button.fontSize(40);
  button.moveTo((shape.width - 220) / 2, buttonTop + 2);
  // The virtual call waits for a tap, when the derived class has been built. Made directly here,
  // it would meet a pure function.
  onTap(button, [this] { onMouseAddClick(); });
}

void GoodsTray::placeInGrid(int index, double top, double rowPitch, double proportion) {
  constexpr double FIRST_COLUMN = 218, COLUMN_PITCH = 322;  // the middles of the trays
  // Index 4 gives column 1 and row 1, so the tray's middle lies at 218 + 322 = 540.
  const int column = index % 3, row = index / 3;
  // The scale must be set before moveTo, which reads it to centre the tray. It stops at 1, while
  // the rows still spread with a larger proportion.
  setScale(std::min(proportion, 1.0));
  moveTo(FIRST_COLUMN + column * COLUMN_PITCH - shape_.width * scaleX() / 2,
         (top + row * rowPitch) * proportion);
}

void GoodsTray::showGoods(double item, const std::string& frame, const std::string& name) {
  item_ = item;
  const auto definition = model::ItemLib::getInstance().getItem(item);
  display::Texture picture;
  if (definition)
    picture = resources::ResLib::getInstance().getTexture("item", definition->resname);
  icon.show(frame, picture ? picture : ui::picture("item", "10000"));
  name_.setText(name);
}

void GoodsTray::showPrice(const std::string& iconName, const std::string& price) {
  price_.clear();
  auto& currency = price_.add<display::Image>(ui::picture(iconName));
  currency.resize(46, 46);
  currency.moveTo(TAG_CURRENCY_END - 50, 3);
  writePrice(price_, TAG_CURRENCY_END, price);
}

void GoodsTray::showPriceIn(const std::string& currency, const std::string& price) {
  price_.clear();
  ui::addSingleLine(price_, {36, 0, 70, TAG_HEIGHT}, 32, 0x8E2016, currency);
  // The word's box ends at 36 + 70 = 106, so the price begins at 108 here and not at 92.
  writePrice(price_, 108, price);
}

void GoodsTray::showMark(const std::string& pictureName) {
  // The pointer is cleared along with the picture, so the early return below can't leave it
  // pointing at a removed mark.
  if (mark_) std::exchange(mark_, nullptr)->removeFromParent();
  // A server may name a discount or a level for which there is no picture.
  const display::Texture picture = resources::ResLib::getInstance().getTexture(prefix, pictureName);
  if (!picture) return;
  mark_ = &add<display::Image>(picture);
  mark_->setName(pictureName);
  mark_->setTouchable(false);
  mark_->setX(shape_.width - mark_->width());
}

void GoodsTray::describe(std::string_view titleKey) const {
  core::alertWindowTitle(core::Language::getstr(titleKey),
                         model::ItemLib::getInstance().id2fulltext(item_));
}

}  // namespace market
