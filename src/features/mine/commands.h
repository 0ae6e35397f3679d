#pragma once

#include <cstdint>
#include <memory>

#include "core/view_control.h"
#include "net/reply.h"

namespace model {
struct PackItemDataQV;
}

// The page "qvkuangwin" opens at its synthesis tab if its core::Fields have "showtype" 1.
namespace mine {

void ui_kuang_chk_end_net();  // gets the player's mine fields; ends with actions::UI_KUANG_CHK_END

// The event names the level that was asked for: the player may have chosen another one since.
inline constexpr core::ViewEvent<const net::Reply&, std::int32_t> UI_KUANG_LOGIN{"UI_Kuang_login"};
void ui_kuang_login(std::int32_t k_index = 40);

struct Slot {
  std::int32_t lev = 0;   // the mine's level
  std::int32_t indx = 0;  // the slot's number, from 1 to 9

  bool rich() const { return indx <= 3; }  // the orange slots
  bool operator==(const Slot&) const = default;
};

// What "qvwakuangstarwin" is given.
struct SlotView {
  Slot slot{};
  core::Fields record{};  // "uname", "sid", "w_time" and "w_time_curr"; empty where nobody digs

  static SlotView read(const core::Fields& event) {  // reads a script's event
    return {{event.integer("lev"), event.integer("indx")}, event};
  }
};

// The player has taken the slot, and this is its new record; or his dig there has ended.
inline constexpr core::ViewEvent<const SlotView&> HAS_ZHANLING_KUANG{"HasZhanlingKuang"};
inline constexpr core::ViewEvent<const Slot&> HAS_STOP_KUANG{"HasStopKuang"};

inline constexpr int SEIZURE_LOST = 8;  // a code that is no refusal: the fight was paid for
using SlotReply = core::ViewEvent<const net::Reply&, Slot>;  // names the slot that was asked for
inline constexpr SlotReply UI_KUANG_WA{"UI_kuang_wa"};
void ui_kuang_wanet(Slot slot);  // digs there, after a fight if the slot is held

inline constexpr SlotReply UI_KUANG_STOP{"UI_kuang_stop"};  // on success
void ui_kuang_stopnet(Slot slot);

inline constexpr core::ViewEvent<> GOUSHI_TRUE{"GOUSHITRUE"};  // an hour has been bought
void ui_kuang_buy_time_net();

inline constexpr core::ViewEvent<const net::Reply&> UI_KUANG_BOSS_RANK{"UI_kuang_boss_rank"};
void ui_kuang_boss_rank_net();

using BagRow = std::shared_ptr<model::PackItemDataQV>;
inline constexpr std::int32_t METEOR_IRON = 21107;
inline constexpr core::ViewEvent<const BagRow&> GET_SELECT_ITEM{"GetSelectItem"};  // a picked ore
// Tells the gear, or null, and the ore of which it was made.
inline constexpr core::ViewEvent<const BagRow&, std::int32_t> KUANG_HECHENG_END{"KuangHechengEnd"};
void kd_hc(std::int32_t itemid = 26005, std::int32_t p = 0);  // makes gear for position `p`, or any

}  // namespace mine
