/*
 * Counts the fights shown, so that a waiting command can tell that another has begun.
 */
#include "actions/fights.h"

#include "core/events.h"
#include "core/public_data.h"

namespace actions {
namespace {

int fightCount = 0;

}  // namespace

ui::Need noFightRuns(std::string_view refusalKey) {
  return ui::need(!core::PublicData::getInstance().isWar, refusalKey);
}

// A challenge tapped at count 4 with ifStill(fightsShown) no longer leaves at 5.
void showFight(const core::WarStart& start, const core::Fields& data) {
  ++fightCount;
  core::send(start, data);
  core::openPage("qvwarwindow", core::Fields(platform::Json{{"infotypa", 1}}));
}

int fightsShown() {
  return fightCount;
}

}  // namespace actions
