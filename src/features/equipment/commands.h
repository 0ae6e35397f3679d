#pragma once

#include <cstdint>
#include <string>

#include "core/view_control.h"
#include "model/bag.h"
#include "net/reply.h"

namespace equipment {

using Piece = model::PackItemLibQV::Row;  // the bag's own row, which replies change in place

// The hero's gear. An id is the server's, and `index` is the position at which the piece is worn.
inline constexpr core::ViewEvent<std::int32_t> HUAN_ZB_END{"HuanZBEND"};  // the position changed
inline constexpr core::ViewEvent<const net::Reply&> UI_ZB_WEAR{"UI_Zb_wear"};
void ui_zb_wear(std::int32_t id, std::int32_t index);
void ui_zb_wearoff(std::int32_t id, std::int32_t index);
// The old piece's gems go to the bag; with ui_zb_replace2 they move into the new piece.
void ui_zb_replace(std::int32_t oldid, std::int32_t newid, std::int32_t index);
void ui_zb_replace2(std::int32_t oldid, std::int32_t newid, std::int32_t index);

// UI_ZB_LOCK follows every reply; RESET_ZB_CONT, with the piece's id, only one that changed the
// lock.
inline constexpr core::ViewEvent<const net::Reply&, const Piece&> UI_ZB_LOCK{"UI_Zb_lock"};
inline constexpr core::ViewEvent<std::int32_t> RESET_ZB_CONT{"resetzbcont"};
void ui_zb_lock(const Piece& piece, std::int32_t status);

void sallEquip(std::int32_t t = 1);  // sells spare hero gear of a quality; 0: qualities 1 to 4
void ui_s_item_sell_zb_net(std::int32_t id);  // sells one piece of a general's gear

// Crafting has changed a piece, and the screens that show gear follow.
inline constexpr core::ViewEvent<> UPDATE_ZB_INFO_BAOSHI{"UpdateZbInfoBaoshi"};  // its gems changed
inline constexpr core::ViewEvent<> UPDATE_DIANHUA_BAOSHI{"UpdateDianhuaBaoshi"};  // an enhancement
inline constexpr core::ViewEvent<> UPDATE_XILIAN_ITEM_INFO{"update_xilian_item_info"};  // dark gold
inline constexpr core::ViewEvent<const Piece& /*from*/, const Piece& /*to*/>
    TAOZHUANG_ZHUANYI_UPDATE{"Taozhuang_zhuanyi_update"};  // a set was moved
inline constexpr core::ViewEvent<> TAOZHUANG_SHUXING_UPDATE{
    "Taozhuang_shuxing_update"};  // a piece got its set
inline constexpr core::ViewEvent<const Piece&> WJ_TIN_PIN_ZB_END{
    "WJTinPinZBEND"};  // a piece's quality was raised
inline constexpr core::ViewEvent<> HUAN_ZB_END_LONGHUN{"HuanZBENDLonghun"};  // the token in use

// The cards and the worn panel are opened with a Piece, and so are the crafting windows that they
// open. The plain card "qvzbinfowin" also takes this.
struct GearCard {
  Piece data;
  std::int32_t wjmedata = 1;  // 0: the card only shows the piece
};

// What the picker "qvzbwearwin" is given. Without a type it lists the spare pieces of the position
// `data` and puts the chosen one on. With "duanzao" or "zhuanyi" it lists the pieces of the item
// `data` that have no set, and reports the chosen one by the event of that type.
struct GearPick {
  std::int32_t data = 0;
  std::string type{};

  static GearPick read(const core::Fields& event) {  // reads a script's event
    return {event.integer("data"), event.text("type")};
  }
};
inline constexpr core::ViewEvent<const Piece&> DUANZAO_XZ_ZB_END{"DuanzaoXZZBEnd"};
inline constexpr core::ViewEvent<const Piece&> ZHUANYI_XZ_ZB_END{"ZhuanyiXZZBEnd"};

}  // namespace equipment
