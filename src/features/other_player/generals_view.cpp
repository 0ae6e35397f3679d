/*
 * Shows the generals of the viewed player on two tabs, one for each kind. The view reads the
 * record afresh through viewedPlayer() at each step and keeps no general itself. A tap on a tab
 * goes through lastGeneralOf to showGeneral, which marks the tab by the general's own kind and
 * hands him to the sheet together with the pack that holds his gear.
 */
#include "features/other_player/generals_view.h"

#include <ranges>

#include "features/equipment/commands.h"
#include "frame/window_table.h"
#include "model/jdata.h"
#include "ui/blocks/needs.h"

namespace other_player {
namespace {

constexpr std::size_t LIEUTENANTS = 0, ADVISERS = 1;  // the tabs; a general's kind is one more

const model::MyGameData& viewedPlayer() {
  return model::JData::getInstance().getMyData();
}

// Searches from the back: with `typa` 1, 2, 1 tab 0 gives the third general and tab 1 the second.
// Null means that the player has none of this kind.
generals::General lastGeneralOf(std::size_t tab) {
  for (const generals::General& general : viewedPlayer().QVWujiangLis | std::views::reverse)
    if (general->typa == static_cast<std::int32_t>(tab) + 1) return general;
  return nullptr;
}

}  // namespace

QVChakanWjWin::QVChakanWjWin() {
  loadUIXml();
  setData();
}

void QVChakanWjWin::onInitUIComplete() {
  onTap("close_btn", [this] { dispose(); });
  tabs_.allowed = [](std::size_t tab) {
    return ui::met(
        {ui::need(lastGeneralOf(tab) != nullptr, tab == ADVISERS ? "qv_ac_379" : "qv_ac_378")});
  };
  addListener(tabs_.chosen, [this](std::size_t tab) { showGeneral(lastGeneralOf(tab)); });
  addListener(sheet_.slotTapped, [this](std::int32_t slot) {
    if (const auto& piece = sheet_.pieceIn(slot))
      core::openWindow("qvzbinfowin", equipment::GearCard{.data = piece, .wjmedata = 0});
  });
}

void QVChakanWjWin::setData() {
  const auto& all = viewedPlayer().QVWujiangLis;
  const generals::General lieutenant = lastGeneralOf(LIEUTENANTS);
  // Without a lieutenant the first entry is shown. An empty list passes null on, and showGeneral
  // then marks the lieutenants' tab.
  showGeneral(lieutenant || all.empty() ? lieutenant : all.front());
  tabs_.offerAgain(ADVISERS);  // the first adviser shows, and a tap on their tab leads to the last
}

void QVChakanWjWin::showGeneral(const generals::General& general) {
  tabs_.mark(general && general->typa == ADVISERS + 1 ? ADVISERS : LIEUTENANTS);
  sheet_.show(general, viewedPlayer().packlib_new);
}

namespace {

using namespace frame::steps;
const frame::Windows generalsViewRows{[](frame::WindowTable& table) {
  table.reuse<QVChakanWjWin>("qvchakanwjwin").once(add).then(name);
}};

}  // namespace
}  // namespace other_player
