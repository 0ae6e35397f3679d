#pragma once

#include "core/view_control.h"

namespace market {

inline constexpr core::ViewEvent<> SHOW_SPECIAL_OFFERS{"shichagn_tehuishangcheng"};

void getshichangjiaoyiData();   // opens the market with its goods
void getshichangjiaoyiData2();  // and turns to its special offers

}  // namespace market
