#pragma once

#include <cstdint>

namespace draw {

// Which draw the dialog "qvnanhuagetwin" shows the ten prizes of. Its data has this under `typa`,
// and the server's reply under `getdata`.
enum Source { MANUALS = 1, LUCKY_WHEEL = 2, BATTLE_WHEEL = 3 };

void setSlc(std::int32_t t = 0);  // draws once or ten times for a secret manual
void zhuanpanten();               // spins the lucky wheel ten times

}  // namespace draw
