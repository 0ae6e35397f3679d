/*
 * Draws one bag item from parts that its style selects. The constructor only stores the settings;
 * `setData` keeps the row, makes the frame, and then adds the marks, words and glow to it. The
 * frame has to come first, because every other part is its child. Later calls for the count, the
 * lock or a tap work on the same row and parts.
 */
#include "ui/blocks/pack_icon.h"

#include <utility>

#include "core/events.h"
#include "ui/blocks/item_cell.h"
#include "ui/blocks/single_line.h"

namespace ui {
namespace {

constexpr double ICON_LINE = 40, ICON_INSET = 10;
constexpr int ICON_RIM = 0x1A0D08;

}  // namespace

bool isDragonSoulToken(const model::PackItemDataQV& item) {
  return item.isOfKind(model::ShopItemDataQV::TOKEN) && !item.isOf(21104);
}

IconQVpackitem::IconQVpackitem(int style, double width, double height, int type,
                               display::Rgb textColour)
    : style_(style), width_(width), height_(height), type_(type), textColour_(textColour) {}

void IconQVpackitem::setNullData() {
  bg = &add<FramedPicture>(158, 158);
}

void IconQVpackitem::setData(model::PackItemLibQV::Row item, bool caption) {
  packdata = std::move(item);
  // The order of these tests matters: `frameName` reads `packdata`, so the null test must come
  // before it. A row without a catalogue entry, or a style that doesn't exist, gets no frame at
  // all.
  if (!packdata || !packdata->spdata || frameName().empty()) return;
  bg = &add<FramedPicture>(width_, height_);
  bg->show(frameName(), itemPicture(packdata->spdata.get()));

  if (style_ == GEAR) addGearMarks(caption);
  if (style_ == TITLED || style_ == DESCRIBED) addTitleAndCount();
  if (style_ == GEAR) addGlow(-20, 1.1);
  if (style_ == GLOWING) addGlow(-20, 1.2);
  if (style_ == GLOWING_SHIFTED) addGlow(-18, 1.2);
  if (style_ == GEAR || style_ == TITLED) onTap(*bg, [this] { onClick(); });
}

// Empty for a style that doesn't exist.
std::string IconQVpackitem::frameName() const {
  constexpr int VIOLET = 4;
  const std::int32_t quality = packdata->pinzhi();
  switch (style_) {
    case GEAR:
      // A token is violet whatever its own quality says; other gear has a set of frames of its
      // own.
      return isDragonSoulToken(*packdata) ? qualityFrame(VIOLET) : gearFrame(quality);
    case TITLED:
    case DESCRIBED:
      return qualityFrame(VIOLET);
    case GLOWING:
    case PLAIN:
    case GLOWING_SHIFTED:
      return qualityFrame(quality);
    default:
      return "";
  }
}

void IconQVpackitem::addGearMarks(bool caption) {
  if (packdata->effect > 0) {
    constexpr std::size_t BELOW_THE_PICTURE = 1;
    auto overlay = std::make_unique<BrelPanel>("AframeBoxChoice", width_ - 24, height_ - 24);
    // The overlay is inserted at index 1 rather than appended. It is 24 points smaller than the
    // cell, so the move by 12 centres it: in a cell of 158 it measures 134.
    taozhuangbg = &bg->add(std::move(overlay), BELOW_THE_PICTURE);
    taozhuangbg->moveTo(12, 12);
  }
  // In a cell of 158 by 158 this is {10, 112, 138, 40}, which ends 6 points above the lower edge.
  const display::Rect foot{ICON_INSET, height_ - ICON_LINE - 6, width_ - 2 * ICON_INSET, ICON_LINE};
  if (caption) bg->add<BrelPanel>("Aframebox19", foot.width, foot.height).moveTo(foot.x, foot.y);
  text_info = &addSingleLine(*bg, foot, 30, 0xFFEEC9, "Lv." + std::to_string(packdata->level));
  text_info->setFont("figures");
  text_info->outColor(ICON_RIM);
  // A token's level is made too and only hidden, so `text_info` isn't null for any gear that was
  // drawn.
  text_info->setVisible(!isDragonSoulToken(*packdata));
  setLock();
}

void IconQVpackitem::addTitleAndCount() {
  const model::ShopItemDataQV& item = *packdata->spdata;
  text_info = &addSingleLine(*bg, {0, height_, width_, ICON_LINE}, 30, textColour_, item.title);
  // In a cell of 158 the box spans 10 to 142 across and 110 to 150 down, so the count ends 16
  // points from the right edge.
  const display::Rect corner{ICON_INSET, height_ - ICON_LINE - 8, width_ - 26, ICON_LINE};
  wtext_count = &addSingleLine(*bg, corner, 34, 0xFFFFFF, "", display::HAlign::Right);
  wtext_count->setFont("figures");
  wtext_count->setRim({ICON_RIM, 4, 4});  // a rim, because the count lies over the picture
  changeNum(packdata->itemcount);
  if (style_ != DESCRIBED) return;
  // Starts 4 points above the end of the title's box, to keep the two lines close.
  const display::Rect below{0, height_ + ICON_LINE - 4, width_, ICON_LINE};
  Info_text = &addSingleLine(*bg, below, 28, 0x00FF00, item.fulltext);
  Info_text->outColor(ICON_RIM);
}

// The offset is that of the glow's own corner, which lies 10 points outside a cell of 150.
void IconQVpackitem::addGlow(double offset, double scale) {
  if (packdata->sxv <= 0) return;
  war_effect = &bg->add<WearGlow>(150, 150);
  war_effect->setScale(scale);
  // Adds the scaled 10 points back to reach the glow's origin: GEAR gets -20 + 11 = -9, GLOWING
  // -20 + 12 = -8, and GLOWING_SHIFTED -18 + 12 = -6.
  war_effect->moveTo(offset + 10 * scale, offset + 10 * scale);
  war_effect->show(packdata->sxv);
}

void IconQVpackitem::changeNum(std::int32_t count) {
  if (wtext_count) wtext_count->setText(std::to_string(count));
}

void IconQVpackitem::setLock() {
  // The old lock goes first, so repeated calls never stack two, and the pointer is null again if
  // the item is now unlocked.
  if (iconlock) std::exchange(iconlock, nullptr)->removeFromParent();
  if (!bg || !packdata || packdata->is_lock != 1 || type_ == NO_LOCK) return;
  iconlock = &bg->add<display::Image>(picture("AframeZhenSuo"));
  iconlock->moveTo(ICON_INSET, height_ - ICON_LINE - 8);
}

void IconQVpackitem::onClick() const {
  if (packdata->isHeroGear())
    core::openWindow("qvzbinfowin", packdata);
  else if (packdata->isOfKind(model::ShopItemDataQV::GEM))
    openItemCard(packdata);
}

}  // namespace ui
