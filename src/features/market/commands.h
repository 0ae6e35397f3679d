#pragma once

namespace market {

void getshichangjiaoyiData();  // opens the market with its goods

}  // namespace market
