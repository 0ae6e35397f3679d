/*
 * Draws one row of the bag as a framed picture with marks, glow and captions, in one of four
 * styles. The constructor builds all the parts once; setData then only changes what they show, so
 * a cell can be given one row after another. An empty place goes through the same path as an item,
 * with filled() deciding for each part. The glow's visibility follows events, apart from the row.
 */
#include "features/bag/shared/bag_cell.h"

#include "actions/steps.h"
#include "features/bag/commands.h"
#include "features/bag/tap_table.h"
#include "features/equipment/commands.h"
#include "ui/blocks/single_line.h"
#include "ui/widgets/pictures.h"

namespace bag {
namespace {

constexpr double SIDE = IconQVpackiitemList::SIDE;
// Leaves the mark 170 - 2 * 12 = 146 points wide, centred in the frame.
constexpr double SET_MARK_INSET = 12;
constexpr double EMPTY_PLACE_ALPHA = 0.3;  // so that what the player owns stands out
constexpr std::int32_t FORGING_RECIPE = 10, PRECIOUS_ITEM = 30;  // kinds of items

}  // namespace

// The mark, lock and count are built through frame_, so it must stay declared ahead of them in the
// class: members are initialised in the order of their declaration.
IconQVpackiitemList::IconQVpackiitemList(CellStyle style, CellOptions options)
    : style_(style),
      options_(options),
      frame_(add<ui::FramedPicture>(SIDE, SIDE, style == CellStyle::Item ? 40 : 20)),
      setMark_(frame_.add<ui::BrelPanel>("AframeBoxChoice", SIDE - 2 * SET_MARK_INSET,
                                         SIDE - 2 * SET_MARK_INSET)),
      glow_(add<ui::WearGlow>(SIDE, SIDE)),
      lock_(frame_.add<display::Image>(ui::picture("AframeZhenSuo"))),
      count_(ui::addSingleLine(frame_, {14, SIDE - 48, SIDE - 30, 40}, 24, 0x000000, "",
                               display::HAlign::Right)),
      text_info(ui::addSingleLine(*this, {-5, SIDE + 2, SIDE + 10, 42}, 30, display::WHITE)),
      Info_text(ui::addSingleLine(*this, {-5, SIDE + 2, SIDE + 10, 36}, 26, 0x00FF00)) {
  setMark_.moveTo(SET_MARK_INSET, SET_MARK_INSET);
  lock_.moveTo(14, SIDE - 54);
  count_.setName("count");
  count_.setBold(true);
  count_.setRim({0xF6ECD6, 3, 3});  // a long count reaches over the picture
  text_info.setName("text_info");
  if (style == CellStyle::Described) {
    count_.fSize(36);
    count_.setColour(display::WHITE);
    count_.setRim({0x1A0D08, 3, 3});
    Info_text.setY(SIDE + 38);
  }

  // A new cell reads the switch itself, since it has missed the events sent before it was built.
  glow_.setVisible(actions::getMe().pack_effect);
  addListener(PACK_ITEM_EFFECT_SHOW, [this] { glow_.setVisible(true); });
  addListener(PACK_ITEM_EFFECT_HIDE, [this] { glow_.setVisible(false); });
  addListener(equipment::UPDATE_DIANHUA_BAOSHI, [this] {
    if (filled() && packdata_->sxv > 0) glow_.show(packdata_->sxv);
  });
  onTap(frame_, [this] { onClick(); });
  // Comes last, because setData touches all the parts made above.
  setNullData();
}

void IconQVpackiitemList::setData(Row row) {
  packdata_ = std::move(row);
  if (filled())
    frame_.show(frameName(), ui::itemPicture(packdata_->spdata.get()));
  else
    frame_.show(ui::FramedPicture::EMPTY);
  frame_.setAlpha(filled() ? 1 : EMPTY_PLACE_ALPHA);
  setName(filled() ? "item_" + std::to_string(packdata_->itemid) : "empty_place");
  setMark_.setVisible(filled() && style_ == CellStyle::Gear && packdata_->effect > 0);
  glow_.show(filled() ? packdata_->sxv : 0);
  writeCaptions();
  setLock();
}

void IconQVpackiitemList::setLock() {
  lock_.setVisible(filled() && options_.showsLock && packdata_->is_lock == 1);
}

// Call it only for a filled cell: it reads the row and its definition without a check.
std::string IconQVpackiitemList::frameName() const {
  if (style_ == CellStyle::Described) return "AframeBox06";
  if (style_ == CellStyle::Item && !packdata_->spdata->isGeneralsGear())
    return packdata_->isOfKind(PRECIOUS_ITEM) ? "AframeBoxItem2" : "AframeBoxItem";
  // Besides the plain pictures, this serves hero gear and those item cells that hold a general's
  // piece.
  const std::int32_t quality = packdata_->pinzhi();
  return style_ == CellStyle::Plain ? ui::qualityFrame(quality) : ui::gearFrame(quality);
}

void IconQVpackiitemList::writeCaptions() {
  // Clears all the lines first, so that a cell given a new row keeps no caption of the old one.
  for (ui::BrelNewText* line : {&count_, &text_info, &Info_text}) line->setText("");
  if (!filled() || style_ == CellStyle::Plain) return;
  if (style_ == CellStyle::Gear) return text_info.setText("Lv." + std::to_string(packdata_->level));

  const model::ShopItemDataQV& item = *packdata_->spdata;
  const bool described = style_ == CellStyle::Described;
  text_info.setText(item.title);
  text_info.fSize(described ? 26 : packdata_->isOfKind(FORGING_RECIPE) ? 24 : 28);
  if (described) Info_text.setText(item.fulltext);
  // In the item style a general's piece shows no count.
  if (described || !item.isGeneralsGear()) count_.setText(std::to_string(packdata_->itemcount));
}

void IconQVpackiitemList::onClick() {
  const bool acts = style_ == CellStyle::Gear || style_ == CellStyle::Item;
  if (filled() && acts && options_.canTouch) actOn(Row(packdata_));
}

}  // namespace bag
