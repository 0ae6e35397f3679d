#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "core/view_control.h"
#include "features/battle/commands.h"
#include "net/reply.h"

namespace draw {

// Which draw the dialog "qvnanhuagetwin" shows the ten prizes of. Its data has this under `typa`,
// and the server's reply under `getdata`.
enum Source { MANUALS = 1, LUCKY_WHEEL = 2, BATTLE_WHEEL = 3 };

// The prices in gold of ten at once, less the discount of the day.
std::int32_t priceOfTenDraws();
std::int32_t priceOfTenSpins();

// The secret-manual draw
inline constexpr core::ViewEvent<const net::Reply&> UI_GETSLC{"UI_getslc"};  // follows every reply
inline constexpr core::ViewEvent<std::int32_t> SLC_DRAWN{"slc_drawn"};       // so many at once
void ui_getslc_net();
void setSlc(std::int32_t t = 0);  // draws once or ten times

// The lucky wheel. After a single spin a listener may empty the optional to take the prize, and
// must then call `battle::showGet` for it later; if none does, the command calls it at once. The
// optional is empty if the reply names no prize.
inline constexpr core::ViewEvent<const net::Reply&> UI_HYZP_OPEN{
    "UI_hyzp_open"};  // follows every reply
inline constexpr core::ViewEvent<std::optional<battle::SpinPrize>&> UI_HYZP_CJ{"UI_hyzp_cj"};
inline constexpr core::ViewEvent<> HYZP_CJ_ANSWERED{"hyzp_cj_answered"};  // last, even on failure
void ui_hyzp_open_net();
void zhuanpanten_one();
void zhuanpanten();  // ten spins, which the result window shows

// The lucky cat and its shop. The commands credit everything; their events come after a success.
inline constexpr core::ViewEvent<const net::Reply&> UI_ZHAOCAIMAO_OPEN{"UI_zhaocaimao_open"};
inline constexpr core::ViewEvent<const net::Reply&> UI_ZHAOCAI_ZP{"UI_zhaocai_zp"};
inline constexpr core::ViewEvent<> ZHAOCAI_ANSWERED{"zhaocai_answered"};  // last, even on failure
inline constexpr core::ViewEvent<const net::Reply&> UI_ZHAOCAIMAO_SHOP_OPEN{
    "UI_zhaocaimao_shop_open"};
inline constexpr core::ViewEvent<std::int32_t> UPDATE_ZHAOCAI_DUIHUAN_LIST{
    "update_zhaocai_duihuan_list"};  // tells the offer's id
void ui_zhaocaimao_open_net();
void ui_z_luckyCat_trta_net(std::int32_t t = 0);  // 0: one turn; 1: ten turns
void ui_zhaocaimao_shop_open_net();
void zhaocaimao_exc(std::int32_t id = 1);

// What the dialog "zpgetitemwin" is given.
struct WheelRewards {
  std::int32_t typa = 0;              // 1: icons above the text; otherwise only the text
  std::vector<core::Fields> items{};  // each with `resname`, `title` and `count`
  std::int32_t bo = 0;                // 1: the rewards are doubled
  std::string str1{};
  std::function<void()> fun{}, cancelfun{};

  static WheelRewards read(const core::Fields& event);  // reads a script's event
};

}  // namespace draw
