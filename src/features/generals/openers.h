#pragma once

#include "core/events.h"
#include "features/bag/commands.h"
#include "features/generals/rules.h"

namespace generals {

inline void openExchange() {
  core::openWindow("wujiangwupinduihuanWin",
                   bag::ExchangeRequest{model::ItemLib::getInstance().getItem(CLASS_SOULS + 1.0)});
}

// The roster's tab is 0 for vice generals and 1 for advisors.
inline void openDeployList(std::size_t tab) {
  core::openWindow("wujiangshagnzhenwin", std::to_string(tab));
}

inline std::size_t tabOf(const Record& general) {
  return general.typa == VICE_GENERAL ? 0 : 1;
}

}  // namespace generals
