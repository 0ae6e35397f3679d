/*
 * Runs the stall: its offers, the countdown to a free refresh, and the purchase of everything at
 * once. Goods arrive as one text with '|' between the offers, and each change of them ends in
 * buildGrid, which makes the cells anew. A refresh stops the countdown and remembers where it
 * stood; takeRefresh starts it again, from the new time on success or from the remembered one on
 * failure. The needs for buying everything are added up from the cells, so these must match the
 * offers.
 */
#include <algorithm>

#include "actions/steps.h"
#include "core/language.h"
#include "core/snsdata.h"
#include "features/market/commands.h"
#include "features/market/shared/goods_cell.h"
#include "features/market/tabs.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/hidden_until.h"

namespace market {
namespace {

// Four hours in seconds, counted from lasttime_.
constexpr double FREE_REFRESH_PERIOD = 4 * 3600;

std::string refreshStatus(double secondsLeft) {
  if (secondsLeft <= 0) return core::Language::getstr("qv_ac_231");
  return core::Language::getstr("qv_ac_232", {{"num", core::timeStr(secondsLeft)}});
}

}  // namespace

// The first paid refresh costs 5, and after three paid ones the price is 40. From seven on it
// stays at 500; a negative number counts as 0.
std::int32_t refreshPrice(std::int32_t paidRefreshes) {
  constexpr std::int32_t PRICES[] = {5, 10, 20, 40, 80, 120, 160, 500};
  return PRICES[std::clamp(paidRefreshes, 0, 7)];
}

QVsellwindowEx::QVsellwindowEx() : countdown_(*this, "text_shuaxin", refreshStatus) {
  loadUIXml();
}

void QVsellwindowEx::onInitUIComplete() {
  setTexts({{"btn_allbuy", "qv_ac_912"}, {"btn_shuaxi", "qv_ac_1254"}});
  onTap("btn_allbuy", [this] { askToBuyAll(); });
  onTap("btn_shuaxi", [this] { askToRefresh(); });
  addListener(UI_JYSC_REFRESH, [this](const net::Reply& reply) { takeRefresh(reply); });
  addListener(UPDATE_SELL_ITEMS, [this](const std::string& list) { takeGoods(list); });
  addListener(WUPIN_UPDATE_DEL, [this](double id) { itemdel(id); });
}

// An opening without goods has failed. There is nothing to buy then, and nobody knows what a
// refresh would cost, so neither is offered, and the shutters reach down over the counter.
void QVsellwindowEx::setData(const net::Reply& opening) {
  if (opening.has("itlist")) return takeRefresh(opening);
  constexpr double COUNTER = 116;  // its height above the page's bottom bar
  ui("panel_42")->setVisible(false);
  ui<ui::BrelPanel>("scalingWin")->lengthen(COUNTER);
  closeShop(*ui<ui::BrelPanel>("scalingWin"), "market_closed");
}

void QVsellwindowEx::takeGoods(const std::string& list) {
  itemarray_ = core::splitToKeep(list, '|');
  // An empty part, such as one after a closing '|', would otherwise get a cell and keep the stall
  // from counting as sold out.
  std::erase(itemarray_, "");
  buildGrid();
}

// A refresh that failed changes nothing, and the countdown goes on.
void QVsellwindowEx::takeRefresh(const net::Reply& reply) {
  // The remembered time is cleared whether the refresh succeeded or not, since the wait is over.
  // From here on the running countdown decides again what a refresh costs.
  const std::optional<double> stoppedAt = std::exchange(stoppedAt_, std::nullopt);
  if (!reply.has("itlist")) {
    // The smaller value keeps the countdown from jumping up: stopped at 500 with 490 left by the
    // server's time, it goes on from 490.
    if (stoppedAt) countdown_.start(std::min(*stoppedAt, secondsToFreeRefresh()));
    return;
  }
  takeGoods(reply.text("itlist"));
  // lasttime_ must be taken before the countdown starts, because secondsToFreeRefresh reads it.
  actions::take(reply, "lastt", lasttime_);
  actions::take(reply, "renum", renum_);
  countdown_.start(secondsToFreeRefresh());
}

// Reckoned by the server's time, which is that of its last reply.
double QVsellwindowEx::secondsToFreeRefresh() const {
  // An hour after the last refresh this gives 14400 - 3600 = 10800. Past four hours it is
  // negative, which counts as free.
  return FREE_REFRESH_PERIOD - (core::snsdata::getInstance().ServerTime - lasttime_);
}

void QVsellwindowEx::itemdel(double id) {
  // An offer begins with its id, up to the first comma. One match is removed, so a second offer
  // with the same id stays, and an unknown id removes nothing.
  const auto bought = std::ranges::find_if(itemarray_, [id](const std::string& offer) {
    return core::toReal(offer.substr(0, offer.find(','))) == id;
  });
  if (bought != itemarray_.end()) itemarray_.erase(bought);
  buildGrid();
}

// The grid doesn't scroll: on a low screen its cells shrink, so that three rows fit.
void QVsellwindowEx::buildGrid() {
  constexpr std::size_t MOST_CELLS = 30;  // far more than nine offers
  ui::BrelPanel& grid = *ui<ui::BrelPanel>("goods");
  // The list is emptied as the old cells go, so the indices below begin at 0 again and no pointer
  // to a removed cell is left.
  for (QVsellitems* cell : std::exchange(itemlist_, {})) cell->removeFromParent();
  for (const std::string& offer : itemarray_) {
    if (itemlist_.size() == MOST_CELLS) break;
    const int index = static_cast<int>(itemlist_.size());
    auto& cell = grid.add<QVsellitems>();
    cell.setdate(index, offer);
    cell.placeInGrid(index, 22, QVsellitems::HEIGHT + 2, scalingProportion);
    itemlist_.push_back(&cell);
  }
  closeShop(*ui<ui::BrelPanel>("scalingWin"), itemarray_.empty() ? "market_no_goods" : "");
}

void QVsellwindowEx::askToRefresh() {
  if (stoppedAt_.value_or(countdown_.left()) <= 0) return refresh();
  const std::int32_t price = refreshPrice(renum_);
  if (ui::met({ui::gold(price)}))
    core::openWindow("sellAlerted", RefreshOffer{price, whileLiving([this] { refresh(); })});
}

void QVsellwindowEx::refresh() {
  // The time must be read before the stop. If a refresh is already waiting, its remembered time is
  // kept.
  stoppedAt_ = stoppedAt_.value_or(countdown_.left());
  countdown_.stop();
  ui::restWhile(*this, {"goods", "btn_allbuy"}, ui_jysc_refresh_net);
}

void QVsellwindowEx::askToBuyAll() {
  // The needs are handed over as a function, so they are reckoned after the OK, from the cells
  // present at that moment.
  ui::confirm(*this, {.text = core::Language::getstr("qv_ac_228"),
                      .needsAfterOk = [this] { return needsOfAll(); },
                      .send = shichang_allbuy});
}

std::vector<ui::Need> QVsellwindowEx::needsOfAll() const {
  double gear = 0, gold = 0, silver = 0;
  for (const QVsellitems* cell : itemlist_) {
    gear += cell->typeitem == "md5" ? 1 : 0;
    gold += cell->money_num;
    silver += cell->coin_num;
  }
  const double room = actions::info().pack_max;
  const double used = actions::getMe().packlib_new.getPackEquipNum();
  // Gear must fit into the bag: with room for 100 and 97 used, three pieces pass and a fourth is
  // refused.
  return {ui::need(gear <= room - used, "qv_ac_229"), ui::gold(gold),
          ui::silver(silver, "qv_ac_230")};
}

}  // namespace market
