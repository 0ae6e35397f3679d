#pragma once

// For features whose fights the battle page shows.
//
//   if (ui::met({noFightRuns()})) showFight(core::STAR_WAR_WITH_USER, keys);

#include "core/war_events.h"
#include "ui/blocks/needs.h"

namespace actions {

ui::Need noFightRuns(std::string_view refusalKey = "qv_ac_131");  // the idle fight doesn't count

// Sends the start event, and then opens the battle page at its fight.
void showFight(const core::WarStart& start, const core::Fields& data = {});

// A challenge that waits for its turn doesn't leave once another fight has begun:
// `Command(...).ifStill(fightsShown)`.
int fightsShown();

}  // namespace actions
