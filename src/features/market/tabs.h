#pragma once

// The four tabs of the market page. Each is laid out as a whole page, beneath the street and the
// signs of the page itself.

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "net/reply.h"
#include "ui/blocks/countdown.h"
#include "ui/blocks/needs.h"
#include "ui/game_window.h"

namespace market {

class QVsellitems;

// The stall: up to nine offers, which the player buys singly or all at once, or has replaced.
class QVsellwindowEx final : public ui::GameNewWindow {
 public:
  QVsellwindowEx();

  void setData(const net::Reply& opening);

 private:
  void onInitUIComplete() override;
  void takeGoods(const std::string& list);
  void takeRefresh(const net::Reply& reply);
  void itemdel(double id);
  void buildGrid();
  double secondsToFreeRefresh() const;

  void askToRefresh();
  void refresh();
  void askToBuyAll();
  std::vector<ui::Need> needsOfAll() const;

  std::vector<std::string> itemarray_;
  std::vector<QVsellitems*> itemlist_;
  double lasttime_ = 0;
  std::int32_t renum_ = 0;
  ui::Countdown countdown_;
  std::optional<double> stoppedAt_;  // the seconds left, while a refresh awaits its reply
};

std::unique_ptr<ui::GameNewWindow> coinShop();
std::unique_ptr<ui::GameNewWindow> dragonSoulShop();
std::unique_ptr<ui::GameNewWindow> specialOfferShop();

// Covers a tab's "scalingWin" with shutters, and with a notice that says why nothing is for sale.
// Without a reason the shop is open.
void closeShop(ui::BrelPanel& shop, std::string_view reasonKey);

// The gold for other goods on the stall, by the number of refreshes that were paid before it.
std::int32_t refreshPrice(std::int32_t paidRefreshes);

// What the dialog "sellAlerted" is given.
struct RefreshOffer {
  std::int32_t data = 0;  // the price in gold
  std::function<void()> backfunction{};

  static RefreshOffer read(const core::Fields& event) { return {event.integer("data")}; }
};

}  // namespace market
