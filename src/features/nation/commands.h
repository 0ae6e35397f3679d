#pragma once

#include <string>

namespace nation {

void ui_s_ty_shop_buy_net(const std::string& count, double itemid = 0);  // buys in the merit shop

}  // namespace nation
