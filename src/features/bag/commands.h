#pragma once

#include <cstdint>
#include <string>

#include "core/fields.h"
#include "core/view_control.h"
#include "model/items.h"

namespace bag {

inline constexpr core::ViewEvent<> UPDATE_PACK_MAX_NUM{"UpdatePackMaxNum"};  // the bag has grown
inline constexpr core::ViewEvent<> UPDATE_BAOXIANG_INFO{"update_baoxiang_info"};  // chests or keys
inline constexpr core::ViewEvent<> DUIHUAN_COMPLETE{"Duihuan_complete"};  // an exchange is made
// The bag's switch for the glow of enhanced gear.
inline constexpr core::ViewEvent<> PACK_ITEM_EFFECT_SHOW{"pack_item_effect_show"};
inline constexpr core::ViewEvent<> PACK_ITEM_EFFECT_HIDE{"pack_item_effect_hide"};

// What the exchange dialogs "wupinduihuanWin" and "wujiangwupinduihuanWin" are given: the item that
// the player wants to pay with. The page "pack" opens on its item tab if it is given any data, and
// the dialog "baoxiangAlert" takes the chest's row of the bag.
struct ExchangeRequest {
  model::ItemLib::Definition sdata;

  static ExchangeRequest read(const core::Fields& event);  // a script gives the item's id
};

// A pill. `ids` tells how its points are to be distributed.
void use_item(double itemid, const std::string& ids = "0");
void use_thlbitem(double itemid, double itemc);    // opens gift packs
void use_items(double itemid, double itemc = 1);   // uses festival items
void use_wekt_items(double id, double count = 1);  // opens gift packs of generals' souls
void box_open(std::int32_t t = 1);                 // 1: a gold chest; 2: a silver one
void sell_items(double itemid, double count);
void item_fenjie(const std::string& itemid);  // takes one piece apart
void packKuochong();                          // enlarges the bag

// Trades fragments for `itemid`, which stands in list `itemlv` of row `t` of the exchange table.
void ui_s_exchange_net(std::int32_t t, std::int32_t itemid, std::int32_t itemlv);

// No screen sends these two. The first ignores its reply; the second opens a chest of the older
// town.
void item_exchange(std::int32_t t = 1, std::int32_t itemid = 20225, std::int32_t lv = 1);
bool useItemBaoxiang(std::int32_t itemid);

}  // namespace bag
