/*
 * Shows an item with its count in a framed cell, and opens the window that suits a bag row.
 */
#include "ui/blocks/item_cell.h"

#include "core/events.h"
#include "core/language.h"
#include "ui/blocks/single_line.h"

namespace ui {
namespace {

constexpr display::Rgb LIGHT = 0xFFEEC9, RIM = 0x1A0D08;
constexpr double INSET = 10, LINE = 40;
constexpr std::int32_t LAST_GEM_LEVEL = 20;

// Dark gold and a set each change the card: with neither it is "qvzbinfowin", with both
// "qvzbinfowinex".
const char* cardOf(const model::PackItemDataQV& piece) {
  if (piece.anjin.empty()) return piece.effect ? "qvzbinfotaozhuangwin" : "qvzbinfowin";
  return piece.effect ? "qvzbinfowinex" : "qvzbinfoanjinwin";
}

}  // namespace

// Gear is tested first, then gems. A gem of level 19 opens the level-up window, one of level 20
// only brings a message, and any other item without a full text opens nothing.
void openItemCard(const model::PackItemLibQV::Row& row) {
  if (!row || !row->spdata) return;
  const model::ShopItemDataQV& item = *row->spdata;
  if (row->isHeroGear() || item.isGeneralsGear())
    core::openWindow(cardOf(*row), row);
  else if (row->isOfKind(model::ShopItemDataQV::GEM) && row->getBaoshiLv() < LAST_GEM_LEVEL)
    core::openWindow("qvbaoshileveupwin", row);
  else if (row->isOfKind(model::ShopItemDataQV::GEM))
    core::alertWindowQV(core::Language::getstr("qv_ac_290"));
  else if (!item.fulltext.empty())
    core::alertWindowTitle(item.title, item.fulltext);
}

ItemCell::ItemCell(double size)
    : FramedPicture(size, size),
      count_(addSingleLine(*this, {INSET, size - INSET - LINE, size - 2 * INSET - 4, LINE}, 36,
                           LIGHT, "", display::HAlign::Right)) {
  count_.setFont("figures");
  count_.setRim({RIM, 4, 4});  // a rim, because the count lies over the picture
}

void ItemCell::show(double item, std::int32_t count) {
  const model::ItemLib::Definition known = model::ItemLib::getInstance().getItem(item);
  FramedPicture::show(qualityFrame(known ? known->type : 0), itemPicture(known.get()));
  // A single item shows no figure, but a count of 0 is written out.
  count_.setText(count == 1 ? "" : std::to_string(count));
}

}  // namespace ui
