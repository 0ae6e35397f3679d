#pragma once

#include <cstdint>

#include "core/view_control.h"
#include "net/reply.h"

namespace adventure {

// All three commands are answered with the whole state. While one of the last two is under way, the
// other isn't sent: the player hasn't seen yet what comes.
inline constexpr core::ViewEvent<const net::Reply&> STATE_CAME{"onGetZZQYData"};
void getQiYuData();
void getQiyu_ReceiveData();  // acts on the waiting event, which may start a fight
void getQiyu_resetData();    // changes fate

enum Luck : std::int32_t { JIYUAN = 1, QIYUN = 2 };
enum Payment : std::int32_t { PILL = 1, GOLD = 2 };
inline constexpr core::ViewEvent<const net::Reply&> LUCK_RAISED{"JQYTsDataGet"};
void TSQiYuQJFN(Luck t, Payment b = PILL);

// What holds for the next adventure. "qvzztiyunwin" and "qvzzgaimingwin" are opened with it.
struct Fortune {
  static constexpr std::int32_t FULL = 100;

  std::int32_t njy = 0;  // jiyuan, which betters the kind of reward
  std::int32_t nqy = 0;  // qiyun, which may double it
  std::int32_t byn = 0;  // how often fate has been changed

  static Fortune read(const core::Fields& event) {  // reads a script's event
    return {event.integer("njy"), event.integer("nqy"), event.integer("byn")};
  }
  std::int32_t of(Luck luck) const { return luck == JIYUAN ? njy : nqy; }
  void take(const net::Reply& state);    // takes a STATE_CAME
  Luck raise(const net::Reply& raised);  // takes a LUCK_RAISED, and returns which value it names
};

}  // namespace adventure
