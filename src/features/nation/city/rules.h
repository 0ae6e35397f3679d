#pragma once

// What the city window and the petition dialogs reckon alike.

#include <cstdint>
#include <string>
#include <string_view>

#include "ui/blocks/needs.h"

namespace nation {

inline constexpr std::int32_t TAOYUAN_CITY = 1;
inline constexpr std::int32_t PETITION_WAIT = 5760;  // seconds until one more petition comes

// What is left of a wait of `span` seconds that began at this server time; 0 if it is over.
double restOfWait(double span, double began);

std::int32_t mostPetitions();
std::string petitionCount(std::int32_t waiting);  // "3/15"

struct CostRefusals {  // text keys
  std::string_view coin, grain, money, pack;
};
// For a cost "kind,item,count". One of another kind is left to the server.
ui::Need answerCost(const std::string& cost, const CostRefusals& refusals);

}  // namespace nation
