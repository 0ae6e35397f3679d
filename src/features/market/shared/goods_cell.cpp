/*
 * Draws one offer of a shop and sells it. `setdate` splits the offer's text, keeps the fields that
 * a purchase needs and draws the cell by its mode. A tap then branches on the same mode: a market
 * offer asks first, while merit and prestige offers are sent at once if the price can be paid. The
 * mode and the fields therefore have to come from the same call.
 */
#include "features/market/shared/goods_cell.h"

#include "actions/steps.h"
#include "core/language.h"
#include "features/corps/commands.h"
#include "features/market/commands.h"
#include "features/nation/commands.h"
#include "ui/blocks/confirm.h"

namespace market {
namespace {

using core::Language;

constexpr std::int32_t NO_DISCOUNT = 10;

const model::ItemLib& catalogue() {
  return model::ItemLib::getInstance();
}

}  // namespace

QVsellitems::QVsellitems() : GoodsTray({WIDTH, HEIGHT}, "qv_ty_btgm") {
  onTap(icon, [this] {
    const auto item = catalogue().getItem(itemid_);
    // A known item whose effect is 0 gets no description; an item missing from the catalogue does.
    if (!item || item->effect != 0) describe("qv_ac_140");
  });
}

void QVsellitems::setdate(int index, std::string_view goods, Mode mode) {
  mode_ = mode;
  setName("goods_" + std::to_string(index));
  std::vector<std::string> fields = core::splitToKeep(goods, ',');
  // Shorter texts are filled up with empty fields, so that places 0 to 5 can be read in each mode.
  // "21122,1,900" has three fields and gets three more. Longer texts aren't cut, because a market
  // offer may have its count in the seventh place.
  if (fields.size() < 6) fields.resize(6);
  switch (mode) {
    case Mode::Market:
      return showMarketOffer(fields);
    case Mode::Merit:
      itemid_ = core::toReal(fields[0]);
      curnum_ = fields[1];
      price_ = fields[2];
      return showCountedOffer("qv_ljzg");
    case Mode::Prestige:
      id_ = fields[0];
      price_ = fields[1];
      itemid_ = core::toReal(fields[3]);
      curnum_ = fields[4];
      return showCountedOffer("qv_ac_828");
  }
}

void QVsellitems::showMarketOffer(const std::vector<std::string>& fields) {
  id_ = fields[0];
  itemid_ = core::toReal(fields[1]);
  price_ = fields[2];
  hbtype_ = fields[3];
  typeitem = fields[5];
  // The currency that isn't asked for is set to 0, so a cell that is filled again keeps no old
  // price. A price of 500 in "coin" gives 500 and 0.
  coin_num = hbtype_ == "coin" ? core::toInteger(price_) : 0;
  money_num = hbtype_ == "money" ? core::toInteger(price_) : 0;

  const auto item = catalogue().getItem(itemid_);
  // Without a seventh field the count is 1, and the name stands alone; a count of 5 adds "*5".
  const std::int32_t count = fields.size() > 6 ? core::toInteger(fields[6]) : 1;
  showGoods(itemid_, item && item->isGeneralsGear() ? ui::qualityFrame(item->type) : "AframeBox06",
            catalogue().id2name(itemid_) + (count == 1 ? "" : "*" + std::to_string(count)));
  showPrice(hbtype_ == "coin" ? "nui_icon_coin" : "iconUIMoney", price_);
  const std::int32_t discount = core::toInteger(fields[4]);
  // A discount of 7 shows the mark "cuxiao7".
  showMark(discount == NO_DISCOUNT ? "" : "cuxiao" + std::to_string(discount));
}

// Draws merit and prestige offers, which differ only in the name of their currency. The count is
// shown even when it is 1.
void QVsellitems::showCountedOffer(std::string_view currencyKey) {
  showGoods(itemid_, "AframeBox06", catalogue().id2name(itemid_) + "x" + curnum_);
  showPriceIn(Language::getstr(currencyKey), price_);
  showMark("");
}

void QVsellitems::onMouseAddClick() {
  const std::int32_t price = core::toInteger(price_);
  if (mode_ == Mode::Market) {
    buyAtTheMarket();
  } else if (mode_ == Mode::Prestige) {
    if (ui::met({ui::respect(price)})) corps::ZZ_s_pespect_coupon(id_);
  } else {
    const bool tooPoor = actions::info().ty_gredit < price;  // not while the merit is unknown
    // A merit offer has no id of its own, so the purchase names the count and the item.
    if (ui::met({ui::need(!tooPoor, "qv_zgbz")})) nation::ui_s_ty_shop_buy_net(curnum_, itemid_);
  }
}

// The handler holds a copy of the id, because a reply may replace this cell while the question is
// open.
void QVsellitems::buyAtTheMarket() const {
  const std::int32_t price = core::toInteger(price_);
  const bool inSilver = hbtype_ == "coin";
  const auto item = catalogue().getItem(itemid_);
  // Only hero gear needs a free place. With `pack_max` at 100, 99 pieces still let the purchase
  // through and 100 don't. An item that the catalogue doesn't know isn't held back.
  const bool fits = !item || !item->isHeroGear() ||
                    actions::getMe().packlib_new.getPackEquipNum() < actions::info().pack_max;
  ui::confirm(
      {.needs = {inSilver ? ui::silver(price, "qv_yinliangbz") : ui::gold(price, "qv_ty_tsybbz"),
                 ui::need(fits, "qv_beibaoman")},
       .titleKey = "qv_ty_btgm",
       .text = Language::getstr("qv_huafei") + std::to_string(price) +
               Language::getstr(inSilver ? "qv_yinliang" : "qv_yuanbao") +
               Language::getstr("qv_ty_btgm") + catalogue().id2name(itemid_) + "?",
       .okKey = "ui_ok",
       .cancelKey = "qv_quxiao",
       .send = [id = core::toReal(id_)] {
         ui_s_jysc_buy_net(id);
         core::send(WUPIN_UPDATE_DEL, id);
       }});
}

}  // namespace market
