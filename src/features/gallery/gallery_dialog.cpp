// The example of a window: a layout, a class that binds, listens, refreshes and acts, and a row.

#include "core/language.h"
#include "features/gallery/sample_bag.h"
#include "frame/window_table.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/item_cell.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/tab_set.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/item_window.h"

namespace gallery {
namespace {

using core::Language;
using Item = SampleBag::Item;

std::string figures(const model::ShopItemDataQV& gear) {
  return Language::getstr("gallery_figures", {{"score", gear.score}, {"price", gear.price}});
}

// Shows one item and raises used when its button is tapped; what using means is left to the
// dialog, so the row never touches the bag.
class GalleryItemRow final : public ui::GameItemWindow {
 public:
  GalleryItemRow() { loadUIXml(); }

  platform::Signal<Item> used;

  void setData(const Item& item) {
    // The tap handler is bound once and reads item_ at the tap, so it reports the item the row
    // shows now, even after the row is given another.
    item_ = item;
    cell_->show(item->itemid, item->itemcount);
    ui<ui::BrelNewText>("name_text")->setText(item->spdata->title);
    ui<ui::BrelNewText>("name_text")->setColour(core::qualityInk(item->pinzhi()));
    ui<ui::BrelNewText>("info_text")
        ->setText(item->isHeroGear() ? figures(*item->spdata) : item->spdata->fulltext);
    // A worn piece keeps its button, but disabled and with another label, so it can't be put on
    // twice.
    const bool worn = item->status != 0;
    setTexts({{"use_btn", worn ? "gallery_worn" : "gallery_use"}});
    ui<ui::BrelNewButton>("use_btn")->enabledEx(!worn);
  }

 private:
  void onInitUIComplete() override {
    cell_ = &ui<ui::BrelPanel>("cell")->add<ui::ItemCell>(148);
    onTap("use_btn", [this] { used(item_); });
  }

  ui::ItemCell* cell_ = nullptr;
  Item item_;
};

class GalleryDialog final : public ui::TitledDialog {
 public:
  GalleryDialog() : TitledDialog("gallery_title") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"sort_btn", "gallery_sort"},
              {"sell_btn", "gallery_sell"},
              {"enlarge_btn", "gallery_enlarge"}});
    onTap("sort_btn", [this] { bag_.sort(tabs_.current()); });
    onTap("sell_btn", [this] { sell(); });
    onTap("enlarge_btn", [this] { enlarge(); });
    list_.onRows(&GalleryItemRow::used, [this](const Item& item) { use(item); });
    // Rows of the new kind go in first, then the list returns to the top, since the old position
    // means nothing for another kind.
    addListener(tabs_.chosen, [this] {
      refresh();
      list_.scrollTo(0);
    });
    // The bag's commands each send this event, so the handlers for sorting, selling and wearing
    // don't refresh by themselves.
    addListener(SAMPLE_BAG_CHANGED, [this] { refresh(); });
    refresh();
  }

  void refresh() {
    list_.show(bag_.kinds[tabs_.current()]);
    ui<ui::BrelNewText>("room_text")
        ->setText(Language::getstr("gallery_room", {{"count", bag_.count()}, {"room", bag_.room}}));
  }

  void use(const Item& item) { item->isHeroGear() ? bag_.wear(item) : ui::openItemCard(item); }

  void sell() {
    // Both are fixed when the question is asked, so the sale concerns the kind that was counted
    // even if the tab changes before the answer. With nothing spare, count is 0 and the need isn't
    // met.
    const std::size_t kind = tabs_.current(), count = bag_.spare(kind);
    ui::confirm(*this, {.needs = {ui::need(count > 0, "gallery_nothing_to_sell")},
                        .text = Language::getstr("gallery_sell_question", {{"count", count}}),
                        .send = [this, kind] { bag_.sellSpare(kind); }});
  }

  void enlarge() {
    const int price = SampleBag::PRICE_OF_ROOM;
    // SampleBag::enlarge takes the price without looking at the money, so the need for gold is
    // stated here.
    ui::confirm(*this, {.needs = {ui::gold(price)},
                        .text = Language::getstr("gallery_enlarge_question", {{"num", price}}),
                        .send = [this] { bag_.enlarge(); }});
  }

  SampleBag bag_;
  // The order of the tabs must match SampleBag::kinds, because current() serves as its index; the
  // pills, index 2, hold nothing.
  ui::TabSet tabs_{
      *this, "tabs", {"gallery_gear", "gallery_gems", "gallery_pills", "gallery_materials"}};
  ui::RowList<GalleryItemRow, Item> list_{*this, "list", "gallery_empty"};
};

using namespace frame::steps;
const frame::Windows galleryDialogRows{[](frame::WindowTable& table) {
  table.reuse<GalleryDialog>("gallery_dialog").once(add).then(name, show);
}};

}  // namespace
}  // namespace gallery
