#include "ui/blocks/item_cell.h"

#include "core/convert.h"
#include "core/events.h"
#include "core/language.h"
#include "ui/widgets/pictures.h"

namespace ui {
namespace {

using core::Language;
using Item = model::ShopItemDataQV;

constexpr display::Rgb LIGHT = 0xFFEEC9, RIM = 0x1A0D08;
constexpr double INSET = 10, CAPTION_LINE = 40;
constexpr std::int32_t LAST_GEM_LEVEL = 20;

const char* cardOf(const model::PackItemDataQV& piece) {
  if (piece.anjin.empty()) return piece.effect ? "qvzbinfotaozhuangwin" : "qvzbinfowin";
  return piece.effect ? "qvzbinfowinex" : "qvzbinfoanjinwin";
}

}  // namespace

void openItemCard(const model::PackItemLibQV::Row& row) {
  if (!row || !row->spdata) return;
  if (row->isHeroGear() || row->spdata->isGeneralsGear())
    core::openWindow(cardOf(*row), row);
  else if (!row->isOfKind(Item::GEM))
    describeItem(*row->spdata);
  else if (row->getBaoshiLv() < LAST_GEM_LEVEL)
    core::openWindow("qvbaoshileveupwin", row);
  else
    core::alertWindowQV(Language::getstr("qv_ac_290"));
}

void describeItem(const Item& item) {
  if (!item.fulltext.empty()) core::alertWindowTitle(item.title, item.fulltext);
}

ItemCell::ItemCell(double size, Caption caption)
    : caption_(caption),
      icon_(add<FramedPicture>(size, size)),
      setMark_(add<BrelPanel>("AframeBoxChoice", size - 24, size - 24)),
      plate_(add<BrelPanel>("Aframebox19", size - 2 * INSET, CAPTION_LINE)),
      glow_(add<WearGlow>(size, size)),
      words_(add<BrelNewText>(size, CAPTION_LINE, LIGHT, RIM, 32)),
      count_(add<BrelNewText>(size - 2 * INSET - 4, CAPTION_LINE, LIGHT, RIM, 36)),
      lock_(add<display::Image>(picture("AframeZhenSuo"))) {
  const double foot = size - INSET - CAPTION_LINE;
  setMark_.moveTo(12, 12);
  plate_.moveTo(INSET, foot);
  lock_.moveTo(INSET, foot - 2);
  count_.moveTo(INSET, foot);
  count_.setAlign(display::HAlign::Right);
  count_.setFont("figures");
  count_.setRim({RIM, 4, 4});  // a rim, because the count lies over the picture
  words_.setY(caption == Caption::Title ? size : foot);
  if (caption == Caption::Level) words_.setFont("figures");
  for (BrelNewText* line : {&words_, &count_}) {
    line->setWrap(false);
    line->setAutoShrink(true);
  }

  onTap(*this, [this] { tap(); });
  showEmpty();
}

void ItemCell::show(model::PackItemLibQV::Row row) {
  item_ = row ? row->spdata : nullptr;
  row_ = item_ ? std::move(row) : nullptr;
  if (item_)
    icon_.show(qualityFrame(item_->type), itemPicture(item_.get()));
  else
    icon_.show(FramedPicture::EMPTY);
  fill(row_ ? row_->itemcount : 1);
}

void ItemCell::show(double item, std::int32_t count) {
  row_ = nullptr;
  item_ = model::ItemLib::getInstance().getItem(item);
  icon_.show(qualityFrame(item_ ? item_->type : 0), itemPicture(item_.get()));
  fill(count);
}

void ItemCell::fill(std::int32_t count) {
  const bool level = caption_ == Caption::Level && item_ && item_->isHeroGear();
  plate_.setVisible(level);
  if (level)
    words_.setText("Lv." + core::toText(item_->level));
  else
    words_.setText(caption_ == Caption::Title && item_ ? item_->title : "");
  count_.setText(count == 1 ? "" : std::to_string(count));
  setMark_.setVisible(row_ && row_->effect > 0);
  lock_.setVisible(row_ && row_->is_lock == 1);
  glow_.show(row_ ? row_->sxv : 0);
}

void ItemCell::glowing(bool glowing) {
  glow_.setVisible(glowing);
}

void ItemCell::titleColor(display::Rgb colour) {
  words_.setColour(colour);
  words_.clearRim();
}

void ItemCell::tap() {
  if (const auto handler = tapped)
    handler();
  else if (row_)
    openItemCard(row_);
  else if (item_)
    describeItem(*item_);
}

}  // namespace ui
