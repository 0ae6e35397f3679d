/*
 * Shows the play-time notice once: the exchange clears its flag, but only when `fanChenmiBool` is
 * set, so until then the notice stays pending.
 */
#include "actions/play_time.h"

#include <utility>

#include "actions/steps.h"
#include "core/language.h"

namespace actions {

void showPlayTimeNotice() {
  if (info().fanChenmiBool && std::exchange(info().FistrfanChenmiBool, false))
    core::alertWindowTitle(core::Language::getstr("Atitle_tishi"),
                           core::Language::getstr("war_fangchenmi"));
}

}  // namespace actions
