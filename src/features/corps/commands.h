#pragma once

#include <string>

namespace corps {

void ZZ_s_pespect_coupon(const std::string& id);  // buys goods for the tournament's prestige

}  // namespace corps
