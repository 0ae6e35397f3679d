#pragma once

#include <cstdint>
#include <string>

#include "core/view_control.h"
#include "net/reply.h"

namespace tasks {

// The bounty board's replies. Each is sent only after a success.
inline constexpr core::ViewEvent<const net::Reply&> UI_S_TASKXS_OPEN{"UI_s_taskxs_open"};
inline constexpr core::ViewEvent<const net::Reply&> UI_S_TASKXS_REFRESH{"UI_s_taskxs_refresh"};
inline constexpr core::ViewEvent<const net::Reply&> UI_S_TASKXS_GETREWARD{"UI_s_taskxs_getreward"};

void GetTaskCompelet(const std::string& taskid);  // claims the reward of a task that is done
void send_task_word();  // the player has spoken to the world; the server hears of it once an entry

void ui_s_taskxs_open_net();
void ui_s_taskxs_refresh();  // buys three new bounties for gold

// Ten bounties make a ring, and ten rings earn the last reward.
enum class Claim { Bounty = 1, Ring = 2, LastReward = 3 };
struct Goods {
  std::int32_t item = 0, count = 0;
};
// A bounty is named by its type, and asks for goods. With `replace`, substitutes make up for those
// that are missing.
void ui_s_taskxs_getreward(Claim t = Claim::Bounty, std::int32_t taskid = 0, bool replace = false,
                           const Goods& asked = {});

}  // namespace tasks
