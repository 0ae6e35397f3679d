#pragma once

// One offer of a shop, which checks the price and sends the purchase by itself. It is made from the
// offer's text, whose fields depend on the mode:
//
//   Market    offer id, item, price, "coin" or "money", discount (10: none), kind[, count]
//   Merit     item, count, price
//   Prestige  offer id, price, (unused), item, count
//
//   panel.add<market::QVsellitems>().setdate(0, "21122,1,900", market::QVsellitems::Mode::Merit);

#include <cstdint>
#include <string>
#include <string_view>

#include "features/market/shared/goods_tray.h"

namespace market {

class QVsellitems final : public GoodsTray {
 public:
  static constexpr double WIDTH = 293, HEIGHT = 398;
  enum class Mode { Market, Merit, Prestige };  // paid in gold or silver, `ty_gredit`, `pespect`

  QVsellitems();

  void setdate(int index, std::string_view goods, Mode mode = Mode::Market);

  // A market offer's price in each currency, and its kind. "md5" needs a place in the bag.
  std::int32_t coin_num = 0, money_num = 0;
  std::string typeitem;

 private:
  void showMarketOffer(const std::vector<std::string>& fields);
  void showCountedOffer(std::string_view currencyKey);
  void onMouseAddClick() override;
  void buyAtTheMarket() const;

  Mode mode_ = Mode::Market;
  std::string id_, price_, curnum_, hbtype_;  // as the server sent them
  double itemid_ = 0;
};

}  // namespace market
