#pragma once

#include <cstdint>
#include <string>

#include "core/view_control.h"
#include "net/reply.h"

namespace market {

// Each of these opens the market with its goods.
inline constexpr core::ViewEvent<> SHOW_DRAGON_SOULS{"longhuntiaozhuan"};
inline constexpr core::ViewEvent<> SHOW_SPECIAL_OFFERS{"shichagn_tehuishangcheng"};
void getshichangjiaoyiData();
void getshichangjiaoyiData1();  // also turns to the dragon-soul shop
void getshichangjiaoyiData2();  // also turns to the special offers

// The stall. A list of goods is a text of offers joined by "|".
inline constexpr core::ViewEvent<const net::Reply&> UI_JYSC_REFRESH{"UI_Jysc_refresh"};
inline constexpr core::ViewEvent<const std::string&> UPDATE_SELL_ITEMS{"updatesellitems"};
inline constexpr core::ViewEvent<double> WUPIN_UPDATE_DEL{"wupinUpdateDel"};  // a bought offer's id
void ui_jysc_refresh_net();
void ui_s_jysc_buy_net(double id = 0);
void shichang_allbuy();

// The coin shop
inline constexpr core::ViewEvent<const net::Reply&> UI_COINSHOP_OPEN{"UI_coinshop_open"};
inline constexpr core::ViewEvent<const net::Reply&> UI_COINSHOP_BUY{"UI_coinshop_buy"};
void ui_s_coinshop_open_net();
void ui_s_coinshop_buy_net(std::int32_t t);  // 1: once; 2: as often as is left today

// The dragon-soul shop
inline constexpr core::ViewEvent<const net::Reply&> UI_LHSHOP_OPEN{"UI_lhshop_open"};
void ui_s_lhshop_open_net();
void shichang_lhshop_buy(std::int32_t id);  // `id` is the item's

// The special offers. A refusal need not name the offer, so the event does.
struct OfferAnswer {
  double asked;
  net::Reply reply;
};
inline constexpr core::ViewEvent<const net::Reply&> UI_THSHOP_OPEN{"UI_thshopopen"};
inline constexpr core::ViewEvent<const OfferAnswer&> UI_THSHOP{"UI_Thshop"};
void ui_thshop_open_net();
void ui_thshop_net(double id = 0);

// No screen sends these, and their replies are ignored.
void shichang_refresh();
void shichang_buy(std::int32_t id);
void shichang_coinshop_open();
void shichang_coinshop_buy(std::int32_t t);

}  // namespace market
