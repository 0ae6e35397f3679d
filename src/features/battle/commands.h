#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "core/view_control.h"
#include "model/rewards.h"
#include "net/reply.h"

namespace battle {

void ui_s_war_guaji_kuaisu_net();                 // fights a quick battle, whose report opens
void ui_s_fuben_buytz_net();                      // buys one more try at the boss today
std::int32_t triesLeft();                         // at the boss, today
void takeSweep(const net::Reply& reply);          // credits what a sweep brought, and shows it
void ui_s_guaji_set_net(const std::string& set);  // sets the seven idle settings, joined by commas
// Takes what the boss yields, without a fight. `tryIsFree` is asked when the command leaves.
void ui_s_fuben_sweep_net(std::function<bool()> tryIsFree);

// The reward wheel. The replies change the records, whether its window is still open or not.

inline constexpr std::int32_t MERIT_A_SPIN = 720;  // what a spin takes off the record's `zpnum`

inline constexpr core::ViewEvent<const net::Reply&> UI_ZP_CJ_OPEN{"UI_zp_cj_open"};
inline constexpr core::ViewEvent<> ZP_CJ_OPEN_FAILED{"zp_cj_open_failed"};
bool ui_zp_cj_open_net();  // false: the command wasn't sent, and neither event will come

// What one spin has won. An item is in the bag already; gold and silver are credited by `showGet`,
// when the wheel's pointer stops.
struct SpinPrize {
  std::optional<int> sector{};  // none for a prize that isn't on the wheel
  std::string getText{};
  std::int32_t GetMoney = 0, GetCoin = 0;
};
void showGet(const SpinPrize& prize);  // shows its toast, and credits its gold and silver

// A listener may empty the optional to take the prize, and must then call `showGet` for it later.
// If none does, the command calls `showGet` at once.
inline constexpr core::ViewEvent<std::optional<SpinPrize>&> UI_ZP_CJ{"UI_zp_cj"};
inline constexpr core::ViewEvent<> ZP_CJ_ANSWERED{"zp_cj_answered"};  // sent last, even on failure
void ui_zp_cj_net();
void ui_zp_cj_ten_net();  // credits the prizes at once; the draw result window shows them

// What ten spins of any wheel have won.
std::vector<model::Reward> prizesOfTen(const core::Fields& reply);
void takePrizesOfTen(const net::Reply& reply);

}  // namespace battle
