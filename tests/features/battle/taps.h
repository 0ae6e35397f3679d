#pragma once

#include "core/public_data.h"
#include "support/play/play.h"

namespace battle_taps {

// A fight other than the idle ones, from its countdown to its last blow.
inline void watchTheFight(Play& play) {
  play.until([] { return core::PublicData::getInstance().isWar; });
  play.until([] { return !core::PublicData::getInstance().isWar; }, std::chrono::minutes{10});
}

}  // namespace battle_taps
