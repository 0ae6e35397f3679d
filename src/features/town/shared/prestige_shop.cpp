/*
 * Shows a window that asks the server for offers, lists them in a row of cells and sends a
 * purchase for the chosen one. The reply fills offers_, which the cells read by place, while
 * current_ points at the chosen offer inside that vector. A tap on a cell leads to pick, which
 * moves current_, refreshes the list and updates the detail area. Cells, window and purchase name
 * an offer by its index text, which can differ from its place in offers_.
 */
#include "features/town/shared/prestige_shop.h"

#include <algorithm>

#include "actions/steps.h"
#include "core/formatting.h"
#include "core/language.h"
#include "display/cell_list.h"
#include "features/town/commands.h"
#include "model/town/items.h"
#include "ui/item_window.h"
#include "ui/widgets/hints.h"

namespace town {
namespace {

using core::Language;

constexpr double PICTURE = 128;  // the longer side of an item's picture

struct Offer {
  model::OlderItemLib::Definition item;
  std::string count, price;
  std::string index;  // its place in the server's list, from 1 on
  // Starts true with each new list and turns false when UI_BUYSW names this index.
  bool canBuy = true;
};

// The scale goes back to 1 before measuring, as the sizes would otherwise carry the scale of the
// item shown before. A 64 by 32 picture gets scale 2 and becomes 128 by 64.
void showItem(display::Image& image, const model::ShopItemData& item) {
  image.setTexture(ui::picture("item", item.resname));
  image.setScale(1);
  image.setScale(PICTURE / std::max(image.width(), image.height()));
}

class ShopSWItemEx final : public ui::GameItemWindow {
 public:
  ShopSWItemEx() { loadUIXml(); }

  const std::string& index() const { return index_; }
  void isSelect(bool selected) { frame_->setVisible(selected); }

  // Sets every part anew, including whether badge and lock are visible, so a cell that showed
  // another offer keeps nothing of it.
  void setData(const Offer& offer) {
    index_ = offer.index;
    const model::ShopItemData& item = *offer.item;
    const std::string quality = item.getskill("skill7");
    write("item_name_text", item.title);
    ui<ui::BrelNewText>("item_name_text")->inColor(core::getPinzhiColor(core::toInteger(quality)));
    // Quality "0" has no badge, and no texture is looked up for it; quality "3" takes pinzhi3.
    badge_->setVisible(quality != "0");
    if (quality != "0") badge_->setTexture(ui::picture("pinzhi" + quality));
    showItem(*picture_, item);
    const display::Rect area = ui<ui::BrelPanel>("item_icon")->area();
    // Comes after the scaling, since the place depends on the final size: a 128 by 64 picture in
    // an area of 160 by 100 goes to (16, 18).
    picture_->moveTo((area.width - picture_->width()) / 2, (area.height - picture_->height()) / 2);
    write("count_text", "x" + offer.count);
    write("money_text", offer.price);
    // An item of level 20 is locked for a player at 19 and open at 20.
    lock_->setVisible(item.level > actions::info().level);
    lock_->setText(Language::getstr("ui_xuyao") + "Lv." + core::toText(item.level));
  }

 private:
  // Sets the pointers that setData and isSelect use without a check, so it has to have run before
  // either of them.
  void onInitUIComplete() override {
    ui::BrelPanel& root = *ui<ui::BrelPanel>("rootWin");
    ui::BrelPanel& box = *ui<ui::BrelPanel>("item_icon");
    const display::Rect area = box.area();
    box.add<ui::BrelPanel>("item_bg", root.area().width - 22, area.height);
    picture_ = &box.add<display::Image>();
    badge_ = &box.add<display::Image>(ui::picture("pinzhi1"));
    badge_->resize(33, 34);
    badge_->moveTo(168, 7);
    lock_ = &box.add<ui::BrelNewText>(area.width, 30, display::WHITE, 0x663300, 30);
    lock_->setY((area.height - 30) / 2);
    box.put(*ui("count_text"));

    // Serves only as a marker: it is hidden, and the currency picture takes its position from it.
    DisplayObject& place = *ui("icon_image");
    place.setVisible(false);
    auto& currency = root.add<display::Image>(ui::picture("icon_sw"));
    currency.resize(50, 50);
    currency.moveTo(place.x() - 5, place.y() - 7);
    currency.setTouchable(false);

    frame_ = &root.add<ui::BrelPanel>("AframeBoxChoice", root.area().width, root.area().height);
    frame_->setTouchable(false);
    frame_->setVisible(false);
  }

  std::string index_;
  display::Image* picture_ = nullptr;
  display::Image* badge_ = nullptr;
  ui::BrelNewText* lock_ = nullptr;
  ui::BrelPanel* frame_ = nullptr;
};

class ShopSWWindowEx final : public ui::GameNewWindow {
 public:
  ShopSWWindowEx() { loadUIXml(); }

  // Nothing in the window calls these four.
  void showHint() {
    hideHint();
    hint_ = display::Watch(ui<ui::BrelPanel>("rootWin")->add<ui::HintEffect>("down"));
  }
  void hideHint() {
    if (hint_) hint_->dispose();
  }
  void onPackClick() {
    hide();
    core::openWindow("pack");
  }
  void onSShopClick() {
    hide();
    core::openWindow("sshopingpanel");
  }

 private:
  void onInitUIComplete() override {
    addPictures();
    addList();
    write("shiyong_btn", Language::getstr("ui_buy"));
    onTap("shiyong_btn", [this] {
      // Nothing is chosen until an offer has been picked, and then a tap sends nothing.
      if (current_) buysw(current_->index);
    });
    onTap("close_btn", [this] { hide(); });
    addListener(UI_GETSWLIST, [this](const net::Reply& reply) { showOffers(reply); });
    addListener(UI_BUYSW, [this](const std::string& index) { markBought(index); });
    addListener(core::HEADCOUNT_CHANGED, [this] { showPrestige(); });
    // Asked last, when the list and the detail parts that showOffers fills exist and its listener
    // is set.
    getswlist();
  }

  void addPictures() {
    ui::BrelPanel& root = *ui<ui::BrelPanel>("rootWin");
    auto& title = root.add<display::Image>(ui::picture("Atitle_swshop"));
    title.moveTo(25, (80 - title.height()) / 2);
    auto& prestige = root.add<display::Image>(ui::picture("icon_sw"));
    prestige.resize(50, 50);
    prestige.moveTo(660, 20);

    ui::BrelPanel& detail = *ui<ui::BrelPanel>("list_bg4");
    picture_ = &detail.add<display::Image>();
    picture_->setX(20);
    text_ = &detail.add<ui::BrelNewText>(detail.area().width * 2 / 3, detail.area().height - 2,
                                         0x663300);
    text_->fSize(18);
    text_->setAlign(display::HAlign::Left, display::VAlign::Top);
    text_->moveTo(145, 14);
  }

  void addList() {
    ui::BrelPanel& area = *ui<ui::BrelPanel>("list_bg3");
    // A cell is built here just to be measured, so the layout follows its real size.
    const display::Rect cell = ShopSWItemEx().bounds();
    list_ = &area.add<display::CellList>(
        area.area().width - 56, area.area().height,
        display::CellLayout{
            .width = cell.width, .height = cell.height, .gap = 10, .left = 6, .top = 10},
        [this] {
          auto made = std::make_unique<ShopSWItemEx>();
          // The index is read at the tap and not when the cell is made, since setData decides
          // later which offer the cell shows.
          onTap(*made, [this, &picked = *made] { pick(picked.index()); });
          return made;
        },
        [this](ShopSWItemEx& shown, std::size_t place) {
          shown.setData(offers_[place]);
          // Compares addresses, so the frame marks the very element that current_ points at. It
          // moves only when the list is refreshed, which pick sees to.
          shown.isSelect(&offers_[place] == current_);
        },
        display::Scroller::Way::Horizontal);
    list_->moveTo(26, 22);
  }

  void showPrestige() { write("swnum_text", core::toText(actions::info().sw)); }

  // An offer without a definition is passed over, but counts for the index of those behind it.
  void showOffers(const net::Reply& reply) {
    showPrestige();
    if (!reply.has("list")) return;
    // Reset before the vector is emptied, since it points at one of its elements.
    current_ = nullptr;
    offers_.clear();
    int index = 0;
    for (const core::Fields& row : reply.list("list")) {
      ++index;
      if (auto item = model::OlderItemLib::getInstance().getItem(row.real("itemid")))
        offers_.push_back(
            {std::move(item), row.text("itemcount"), row.text("price"), std::to_string(index)});
    }
    list_->setCount(offers_.size());
    // Finds nothing if the first row had no definition: the next offer then has index "2",
    // current_ stays null and no offer is chosen until a tap.
    pick("1");
    core::send(core::HEADCOUNT_CHANGED);
  }

  // An index that isn't in the list leaves the present choice as it is.
  void pick(const std::string& index) {
    const auto offer = std::ranges::find(offers_, index, &Offer::index);
    if (offer == offers_.end()) return;
    current_ = &*offer;
    list_->refresh();
    selectItem();
  }

  void selectItem() {
    write("shiyong_btn", Language::getstr(current_->canBuy ? "ui_buy" : "yigoumai"));
    showItem(*picture_, *current_->item);
    text_->setText(current_->item->getMakeDescript());
  }

  // The player may have chosen another one since he sent the purchase.
  void markBought(const std::string& index) {
    const auto offer = std::ranges::find(offers_, index, &Offer::index);
    if (offer == offers_.end()) return;
    offer->canBuy = false;
    // Redraws the chosen offer, whose button changes only if it is the one just bought.
    if (current_) selectItem();
  }

  std::vector<Offer> offers_;
  Offer* current_ = nullptr;
  display::CellList* list_ = nullptr;
  display::Image* picture_ = nullptr;
  ui::BrelNewText* text_ = nullptr;
  display::Watch<ui::HintEffect> hint_;
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> makePrestigeShop() {
  return std::make_unique<ShopSWWindowEx>();
}

}  // namespace town
