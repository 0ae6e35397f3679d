/*
 * Builds the market tab that sells soul stones. The opening reply brings the goods, and each one
 * becomes a tile holding a card that draws the stone and handles its purchase. While there are no
 * goods, shutters cover the shop. A tap on a card checks the VIP level and the gold, asks, and
 * sends the item's id.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/market/commands.h"
#include "features/market/shared/goods_tray.h"
#include "features/market/tabs.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/row_list.h"

namespace market {
namespace {

// One soul stone for sale, framed by its grade.
class QVLongHunitem final : public GoodsTray {
 public:
  QVLongHunitem() : GoodsTray({.width = 300, .height = 380, .picture = 150}, "qv_ac_167") {
    onTap(icon, [this] { describe("qv_ac_140"); });
  }

  void setdate(const core::Fields& goods) {
    // The row is kept because a later tap reads the price, the VIP level and the id from it. It
    // must be set before the drawing below, since `itemname` reads it too.
    shdata_ = goods;
    const std::int32_t grade = goods.integer("lhlv"), vip = goods.integer("vip");
    setName("soul_" + goods.text("itemid"));
    // Grades 1 to 3 take the frames of qualities 3 to 5; a stone of another grade gets no frame.
    showGoods(goods.integer("itemid"), grade >= 1 && grade <= 3 ? ui::qualityFrame(grade + 2) : "",
              itemname());
    showPrice("iconUIMoney", goods.text("lhprice"));
    showMark(vip > 0 ? "vipxianzhi_" + std::to_string(vip) : "");
  }

 private:
  std::string itemname() const {
    return model::ItemLib::getInstance().id2name(shdata_.integer("itemid"));
  }

  // The price is read once, so the check and the question name the same sum. The sending handler
  // holds its own copy of the item's id and doesn't depend on what the card shows by then.
  void onMouseAddClick() override {
    const double price = shdata_.real("lhprice");
    ui::confirm(
        {.needs = {ui::need(actions::info().vip >= shdata_.integer("vip"), "qv_ac_168"),
                   ui::gold(price)},
         .titleKey = "qv_ac_169",
         .text = core::Language::getstr("qv_ac_170", {{"num", price}, {"name", itemname()}}),
         .send = [item = shdata_.integer("itemid")] { shichang_lhshop_buy(item); }});
  }

  core::Fields shdata_;
};

// The room that one of them takes in the grid.
class SoulStoneTile final : public display::Container {
 public:
  SoulStoneTile() {
    // The hidden quad gives the tile its size, 330 by 390. The card is 300 wide, so an offset of
    // 15 leaves equal margins on both sides.
    add<display::Quad>(330, 390).setVisible(false);
    goods_.setX(15);
  }
  void setData(const core::Fields& goods) { goods_.setdate(goods); }

 private:
  QVLongHunitem& goods_ = add<QVLongHunitem>();
};

class QVLongHunSellWin final : public ui::GameNewWindow {
 public:
  QVLongHunSellWin() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    // The goods are taken whatever the reply's code.
    addListener(UI_LHSHOP_OPEN, [this](const auto& reply) { showGoods(reply.list("items")); });
    ui::hiddenUntil(*this, {.ask = ui_s_lhshop_open_net});
  }

  void reSetScalingWin() override {
    ui::BrelPanel& grid = *ui<ui::BrelPanel>("goods");
    // The grid reaches from its own top down to the bottom of the tab.
    grid.setHeight(scalingHeight - grid.y());
    showGoods({});  // closed until the server has told more
  }

  void showGoods(std::vector<core::Fields> goods) {
    // An empty reason takes the shutters away. The goods are tested here, before the next line
    // moves them out.
    closeShop(*ui<ui::BrelPanel>("scalingWin"), goods.empty() ? "market_closed" : "");
    goods_.show(std::move(goods));
  }

  ui::RowList<SoulStoneTile, core::Fields> goods_{*this, "goods"};
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> dragonSoulShop() {
  return std::make_unique<QVLongHunSellWin>();
}

}  // namespace market
