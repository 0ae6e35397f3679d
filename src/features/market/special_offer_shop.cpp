#include <algorithm>

#include "core/events.h"
#include "core/language.h"
#include "display/scroller.h"
#include "features/market/commands.h"
#include "features/market/shared/goods_tray.h"
#include "features/market/tabs.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/single_line.h"

namespace market {
namespace {

constexpr int AT_HIS_LIMIT = 3, SOLD_OUT = 5;  // codes of a refused purchase

struct QVThSpItemData {
  std::int32_t itemId = 0, severId = 0;
  std::int32_t maxCanBuy = 0, curCanBuy = 0;    // the stock of all players, and what is sold of it
  std::int32_t selfMaxBuy = 0, selfCurBuy = 0;  // the player's own limit, and what he has bought
  std::int32_t sellMony = 0, oldprice = 0;

  void setListData(const core::Fields& offer) {
    itemId = offer.integer("items");
    severId = offer.integer("id");
    maxCanBuy = offer.integer("maxcount");
    curCanBuy = offer.integer("currcount");
    selfMaxBuy = offer.integer("buycount");
    sellMony = offer.integer("needmoney");
    oldprice = offer.integer("oldprice");
  }
  void setSelfData(const core::Fields& purchase) { selfCurBuy = purchase.integer("num"); }

  double stock() const { return std::max(double(maxCanBuy) - curCanBuy, 0.0); }
  std::string title() const { return model::ItemLib::getInstance().id2name(itemId); }
};

// One special offer, with its stock and its former price. It is stamped when it can't be bought.
class QVThSpItem final : public GoodsTray {
 public:
  static constexpr double WIDTH = 300, HEIGHT = 490;

  QVThSpItem() : GoodsTray({WIDTH, HEIGHT}, "qv_ty_btgm") {
    stock_.setName("stock");
    onTap(icon, [this] { describe("qv_xiangqing"); });
    addListener(UI_THSHOP, [this](const OfferAnswer& answer) { follow(answer); });
  }

  void setData(const QVThSpItemData& offer) {
    offer_ = offer;
    setName("offer_" + std::to_string(offer.severId));
    showGoods(offer.itemId, "AframeBox06", offer.title());
    showPrice("iconUIMoney", std::to_string(offer.sellMony));
    addFormerPrice();
    resetOnceData();
  }

 private:
  void addFormerPrice() {
    constexpr double TOP = 282;
    constexpr display::Rgb FADED = 0xD2B27A;
    ui::addSingleLine(*this, {46, TOP, 72, 44}, 32, FADED, core::Language::getstr("qv_ac_862"));
    auto& gold = add<display::Image>(ui::picture("iconUIMoney"));
    gold.resize(38, 38);
    gold.moveTo(122, TOP + 3);
    ui::addSingleLine(*this, {164, TOP, 104, 44}, 32, FADED, "x" + std::to_string(offer_.oldprice),
                      display::HAlign::Left)
        .setFont("figures");
    auto& stroke = add<display::Image>(ui::picture("huodong_progress"));
    stroke.resize(WIDTH - 84, 2.5);
    stroke.moveTo(42, TOP + 21);
  }

  void resetOnceData() {
    stock_.setText(core::Language::getstr("qv_sheyum") + core::toText(offer_.stock()));
    const char* stamp = nullptr;
    if (offer_.stock() == 0)
      stamp = "th_tilte_maiwanle";
    else if (offer_.selfCurBuy >= offer_.selfMaxBuy)
      stamp = "th_tilte_goaile";
    showMark(stamp ? stamp : "");
    button.enabledEx(!stamp);
  }

  void follow(const OfferAnswer& answer) {
    const net::Reply& reply = answer.reply;
    if (reply.ret() == 0 && reply.integer("id") == offer_.severId && reply.has("num")) {
      offer_.curCanBuy = reply.integer("currcount");
      offer_.selfCurBuy = reply.integer("num");
    } else if (reply.ret() == SOLD_OUT && answer.asked == offer_.severId) {
      offer_.curCanBuy = offer_.maxCanBuy;
    }
    resetOnceData();
  }

  void onMouseAddClick() override {
    ui::confirm({.needs = {ui::gold(offer_.sellMony, "qv_ty_tsybbz")},
                 .text = core::Language::getstr(
                     "qv_ac_170", {{"num", offer_.sellMony}, {"name", offer_.title()}}),
                 .send = [id = offer_.severId] { ui_thshop_net(id); }});
  }

  QVThSpItemData offer_;
  ui::BrelNewText& stock_ = ui::addSingleLine(*this, {10, 238, WIDTH - 20, 42}, 32, 0x9FD8BF);
};

class QVThShopWindow final : public ui::GameNewWindow {
 public:
  QVThShopWindow() { loadUIXml(); }

 private:
  void reSetScalingWin() override {
    setTexts({{"empty_text", "market_closed"}});
    ui::BrelPanel& grid = *ui<ui::BrelPanel>("goods");
    container_ = &grid.add<display::Scroller>(grid.area().width, scalingHeight - grid.y());
    addListener(UI_THSHOP, [](const OfferAnswer& answer) {
      if (answer.reply.ret() == AT_HIS_LIMIT)
        core::alertWindowQV(core::Language::getstr("qv_libiaosx"));
    });
    ui::hiddenUntil(*this, UI_THSHOP_OPEN, [this](const net::Reply& reply) { showOffers(reply); },
                    {.ask = ui_thshop_open_net});
  }

  void showOffers(const net::Reply& reply) {
    constexpr double WHOLE_SIZE = 1;  // on a low screen too, since this grid scrolls
    container_->content().clear();
    int index = 0;
    for (const core::Fields& row : reply.list("list")) {
      QVThSpItemData offer;
      offer.setListData(row);
      for (const core::Fields& purchase : reply.list("buylist"))
        if (purchase.integer("tid") == offer.severId) offer.setSelfData(purchase);
      auto& cell = container_->content().add<QVThSpItem>();
      cell.setData(offer);
      cell.placeInGrid(index++, 44, QVThSpItem::HEIGHT + 10, WHOLE_SIZE);
    }
    ui("empty")->setVisible(index == 0);
  }

  display::Scroller* container_ = nullptr;
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> specialOfferShop() {
  return std::make_unique<QVThShopWindow>();
}

}  // namespace market
