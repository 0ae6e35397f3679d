/*
 * Lists the special offers and sells them. The opening reply has two lists, the offers and the
 * player's purchases, which showOffers joins by the offer's id into records for the row list. A
 * tap on a tile's button asks for confirmation and sends the offer's id. The answer comes back as
 * UI_THSHOP; the window then copies the records, lets them take what concerns them, and shows them
 * again. The records in the row list are what counts, and a tile holds just a copy of its own.
 */
#include <algorithm>
#include <map>

#include "core/events.h"
#include "core/language.h"
#include "features/market/commands.h"
#include "features/market/shared/goods_tray.h"
#include "features/market/tabs.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/single_line.h"

namespace market {
namespace {

constexpr int AT_HIS_LIMIT = 3, SOLD_OUT = 5;  // codes of a refused purchase

// One offer joined with the player's purchases of it. severId names the offer in requests and
// answers, while itemId names the goods in the catalogue.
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

  // Can be called on any offer, since an answer about another one changes nothing. A success is
  // matched by the id in the reply and must have "num"; a sold-out refusal is matched by the id
  // that was asked for.
  void follow(const OfferAnswer& answer) {
    const net::Reply& reply = answer.reply;
    if (reply.ret() == 0 && reply.integer("id") == severId && reply.has("num")) {
      curCanBuy = reply.integer("currcount");
      setSelfData(reply);
    } else if (reply.ret() == SOLD_OUT && answer.asked == severId) {
      // The refusal is turned into a full count of sales: with 48 of 50 known as sold, the count
      // becomes 50, stock() gives 0 and the tile gets its stamp.
      curCanBuy = maxCanBuy;
    }
  }

  // The subtraction is done in double, so it can't overflow an integer. If 53 are counted as sold
  // of 50, the stock is 0 and not -3.
  double stock() const { return std::max(double(maxCanBuy) - curCanBuy, 0.0); }
  std::string title() const { return model::ItemLib::getInstance().id2name(itemId); }
};

// One special offer, with its stock and its former price. It is stamped when it can't be bought.
class QVThSpItem final : public GoodsTray {
 public:
  static constexpr double WIDTH = 300, HEIGHT = 490;

  QVThSpItem() : GoodsTray({WIDTH, HEIGHT}, "qv_ty_btgm") {
    stock_.setName("stock");
    oldPrice_.setFont("figures");
    onTap(icon, [this] { describe("qv_xiangqing"); });
    addFormerPrice();
  }

  void setData(const QVThSpItemData& offer) {
    // The copy is kept because the buy button reads price, title and id from it long after this
    // call.
    offer_ = offer;
    setName("offer_" + std::to_string(offer.severId));
    showGoods(offer.itemId, "AframeBox06", offer.title());
    showPrice("iconUIMoney", std::to_string(offer.sellMony));
    oldPrice_.setText("x" + std::to_string(offer.oldprice));
    resetOnceData();
  }

 private:
  static constexpr double FORMER_PRICE = 282;  // where the former price's line begins
  static constexpr display::Rgb FADED = 0xD2B27A;

  void addFormerPrice() {
    ui::addSingleLine(*this, {46, FORMER_PRICE, 72, 44}, 32, FADED,
                      core::Language::getstr("qv_ac_862"));
    auto& gold = add<display::Image>(ui::picture("iconUIMoney"));
    gold.resize(38, 38);
    gold.moveTo(122, FORMER_PRICE + 3);
    // The stroke runs from 42 to 258 and so crosses the label, the coin and the figures, about
    // halfway down their line of 44.
    auto& stroke = add<display::Image>(ui::picture("huodong_progress"));
    stroke.resize(WIDTH - 84, 2.5);
    stroke.moveTo(42, FORMER_PRICE + 21);
  }

  void resetOnceData() {
    stock_.setText(core::Language::getstr("qv_sheyum") + core::toText(offer_.stock()));
    const char* stamp = nullptr;
    // An empty stock comes before the player's own limit when both apply. The limit counts as
    // reached at equality, so 2 bought of 2 is stamped, and so is a limit of 0 with nothing
    // bought.
    if (offer_.stock() == 0)
      stamp = "th_tilte_maiwanle";
    else if (offer_.selfCurBuy >= offer_.selfMaxBuy)
      stamp = "th_tilte_goaile";
    showMark(stamp ? stamp : "");
    button.enabledEx(!stamp);
  }

  void onMouseAddClick() override {
    // The id is copied when the dialog opens. If the tile is given another offer meanwhile, the
    // request still names the one the player was asked about.
    ui::confirm({.needs = {ui::gold(offer_.sellMony, "qv_ty_tsybbz")},
                 .text = core::Language::getstr(
                     "qv_ac_170", {{"num", offer_.sellMony}, {"name", offer_.title()}}),
                 .send = [id = offer_.severId] { ui_thshop_net(id); }});
  }

  QVThSpItemData offer_;
  ui::BrelNewText& stock_ = ui::addSingleLine(*this, {10, 238, WIDTH - 20, 42}, 32, 0x9FD8BF);
  ui::BrelNewText& oldPrice_ =
      ui::addSingleLine(*this, {164, FORMER_PRICE, 104, 44}, 32, FADED, "", display::HAlign::Left);
};

// The room that one of them takes in the grid.
class OfferTile final : public display::Container {
 public:
  // The tile is 12 wider than the tray, which leaves a margin of 6 on either side.
  OfferTile() { offer_.setX((WIDTH - QVThSpItem::WIDTH) / 2); }
  void setData(const QVThSpItemData& offer) { offer_.setData(offer); }
  display::Rect extent() const override { return {0, 0, WIDTH, QVThSpItem::HEIGHT}; }

 private:
  static constexpr double WIDTH = 312;

  QVThSpItem& offer_ = add<QVThSpItem>();
};

class QVThShopWindow final : public ui::GameNewWindow {
 public:
  QVThShopWindow() { loadUIXml(); }

 private:
  void reSetScalingWin() override {
    ui::BrelPanel& grid = *ui<ui::BrelPanel>("goods");
    grid.setHeight(scalingHeight - grid.y());
    closeShop(*ui<ui::BrelPanel>("scalingWin"), "market_closed");  // until the server has told more
    addListener(UI_THSHOP, [this](const OfferAnswer& answer) { follow(answer); });
    ui::hiddenUntil(*this, UI_THSHOP_OPEN, [this](const net::Reply& reply) { showOffers(reply); },
                    {.ask = ui_thshop_open_net});
  }

  void showOffers(const net::Reply& reply) {
    std::map<std::int32_t, core::Fields> purchases;  // the last one of each offer
    for (core::Fields& purchase : reply.list("buylist"))
      purchases.insert_or_assign(purchase.integer("tid"), std::move(purchase));
    std::vector<QVThSpItemData> offers;
    for (const core::Fields& row : reply.list("list")) {
      QVThSpItemData& offer = offers.emplace_back();
      offer.setListData(row);
      const auto purchase = purchases.find(offer.severId);
      // An offer without a purchase keeps its count of 0.
      if (purchase != purchases.end()) offer.setSelfData(purchase->second);
    }
    // Offers lift the shutters that were put up before the reply; an empty list leaves the shop
    // closed.
    closeShop(*ui<ui::BrelPanel>("scalingWin"), offers.empty() ? "market_closed" : "");
    offers_.show(std::move(offers));
  }

  void follow(const OfferAnswer& answer) {
    if (answer.reply.ret() == AT_HIS_LIMIT)
      core::alertWindowQV(core::Language::getstr("qv_libiaosx"));
    // A changed copy goes back through show, so that stock, stamp and button are worked out
    // afresh. After a refusal at the player's limit the records stay as they were.
    std::vector<QVThSpItemData> offers = offers_.records();
    for (QVThSpItemData& offer : offers) offer.follow(answer);
    offers_.show(std::move(offers));
  }

  ui::RowList<OfferTile, QVThSpItemData> offers_{*this, "goods"};
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> specialOfferShop() {
  return std::make_unique<QVThShopWindow>();
}

}  // namespace market
