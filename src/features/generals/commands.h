#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/view_control.h"
#include "model/bag.h"
#include "model/general.h"
#include "net/reply.h"

namespace generals {

// The roster's own record, which replies change in place. An id in a command is its `severid`.
using General = std::shared_ptr<model::QVWujiangData>;
General generalOf(std::int32_t severid);  // null if the player has none of that id

// Who is in the roster, and who is deployed
inline constexpr core::ViewEvent<> GET_WUJIANG_END{"GetWujiangEnd"};  // a new general
inline constexpr core::ViewEvent<> CHANGE_WUJIANG_DATA{"ChangeWujiangData"};
inline constexpr core::ViewEvent<const net::Reply&> UI_WJ_LF{"UI_wj_lf"};
inline constexpr core::ViewEvent<const net::Reply&> UI_WJ_SZ{"UI_wj_sz"};
inline constexpr core::ViewEvent<const net::Reply&> UI_WJ_XZ{"UI_wj_xz"};  // follows every reply
inline constexpr core::ViewEvent<const General&> CHAKAN_WJ{"ChakanWj"};    // the roster shows him
void Wj_get_wj(std::int32_t itemid);  // recruits the general of this type for his souls
void ui_wj_sz_net(std::int32_t id);   // deploys him
void ui_wj_xz_net(std::int32_t id);   // lets him rest
void ui_wj_lf_net(std::int32_t id);   // releases him; no screen sends this, nor the next
void ui_wj_addplace_net();            // buys a place in the roster

// Growth. The reply to a star-up names no general, so its event tells for whom it was asked.
inline constexpr core::ViewEvent<const net::Reply&, std::int32_t> UI_WJ_SX{"UI_Wj_sx"};
inline constexpr core::ViewEvent<const net::Reply&> UI_WJ_JJ{"UI_wj_jj"};
inline constexpr core::ViewEvent<const net::Reply&> UI_WJ_CHUANCHENG{"UI_Wj_chuancheng"};
// With `t` 1, souls of his class make up for missing ones of his own.
void ui_wj_sx(std::int32_t id, std::int32_t t);
void ui_wj_jj_net(std::int32_t id);                       // raises his grade
void ui_wj_smriti(std::int32_t id, std::int32_t needid);  // he inherits, and `needid` is used up

// Office and stunts
inline constexpr core::ViewEvent<const General&> SHOW_GXZ_END{"SHOWGXZEND"};
void WjShowGXZ(std::int32_t wjid, std::int32_t count, std::int32_t isuse);  // with 2, gold may pay
void WjLeanTj(std::int32_t wjid, std::int32_t itemid);  // one at a time: each makes the next dearer
void WjLeveUpTj(std::int32_t wjid, std::int32_t stuid);
// Copies merit (with its toast), office, stunts and attributes into the general "wjid", and returns
// him, or null. Other features' rewards bring these keys in their "wjinfo".
General officeUpdate(const core::Fields& row);

// Gear: a piece's server id, the slot from 1 to 4, and the general. The first is for an empty slot.
void ui_wj_zb_wear_new(std::int32_t id, std::int32_t place, const std::string& wj_id);
void ui_wj_zb_wear(std::int32_t id, std::int32_t place, const std::string& wj_id);
void ui_wj_zb_off_net(std::int32_t zbid, std::int32_t place, const std::string& wj_id);

// Seclusion: a book adds proficiency to its tactic. `t` is 1 to pay in gold, 2 in silver.
inline constexpr core::ViewEvent<const net::Reply&> UI_BGXL{"UI_bgxl"};
void ui_bgxl_net(std::int32_t t, double itemid);

// What the popup "qvwujiangskillinfowin" is given: {.typa = InfoRequest::ITEM, .id = 21104}.
struct InfoRequest {
  enum Kind { SKILL = 1, ITEM = 2, GIFT_PACK = 3, WING_SKILL = 4 };

  std::int32_t typa = 0;
  std::string skillname{};        // for SKILL: the id of a general's skill
  std::int32_t id = 0;            // for ITEM
  std::int32_t itemid = 0;        // for GIFT_PACK: its contents are listed beside the tapped cell
  double x = 0, y = 0;            // the tapped cell's corner on the stage, in points of the design
  std::string name{}, skillid{};  // for WING_SKILL: the title, and the end of its text's key
  std::string introduction{};     // replaces the text of that key

  static InfoRequest read(const core::Fields& event);  // reads a script's event
};

// What "qvwjzbwear" (an empty slot) and "qvwjzbwearwinhas" (a worn piece) are given.
struct GearSlot {
  std::int32_t manid = 0;   // the general
  std::int32_t sendid = 0;  // the slot, from 1
  model::PackItemLibQV::Row packdata{};

  static GearSlot read(const core::Fields& event);  // a script gives the piece's server id
};

}  // namespace generals
