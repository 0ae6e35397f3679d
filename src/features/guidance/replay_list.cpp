/*
 * Lists the introductions in a scrolling panel, one row for each entry of a fixed table. A row
 * compares its level with the player's and offers the play button only if that level is reached. A
 * tap opens "videowin" with the row's level, marked as a replay.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/guidance/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/lists/scroll_container.h"

namespace guidance {
namespace {

struct Replay {
  std::int32_t level;
  const char* subtitleKey;
};
// Level 0 stands for the welcome. The other levels must have a panel in introduction.cpp, or the
// opened window stays without text.
constexpr Replay REPLAYS[] = {{0, "qv_ac_1007"},
                              {11, "qv_ac_1008"},
                              {20, "qv_ac_1009"},
                              {35, "qv_ac_1010"},
                              {45, "qv_ac_1011"}};

class QVVideoReplayItem final : public ui::GameItemWindow {
 public:
  QVVideoReplayItem(int number, const Replay& replay) {
    loadUIXml();
    write("shipin_text", core::Language::getstr("qv_ac_1012") + std::to_string(number));
    write("info_text", "<" + core::Language::getstr(replay.subtitleKey) + ">");
    // The level itself counts as reached: at level 20 the rows for 0, 11 and 20 can be played,
    // those for 35 and 45 can't.
    const bool reached = actions::info().level >= replay.level;
    ui("play_btn")->setVisible(reached);
    ui("xin_image")->setVisible(reached);
    // The handler copies the level, so it doesn't depend on the constructor's reference parameter
    // later.
    onTap("play_btn", [showlv = replay.level] {
      core::openWindow("videowin", Introduction{showlv, Introduction::REPLAY});
    });
  }
};

// Lets the player see again the introductions of the levels that he has reached.
class QVVideoReplayWindowEx final : public ui::TitledDialog {
 public:
  QVVideoReplayWindowEx() : TitledDialog("guide_replay_title") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    constexpr double GAP = 30;
    auto& list = ui<ui::BrelPanel>("rootWin2")->add<ui::ScrollContainer>(748, 666);
    list.moveTo(26, 8);
    int above = 0;  // rows
    for (const Replay& replay : REPLAYS) {
      auto& row = list.addScrollContainerItem<QVVideoReplayItem>(above + 1, replay);
      row.setName("row" + std::to_string(above + 1));
      // With rows 100 high, the first three would lie at 30, 160 and 290: one gap above the first
      // row and one between neighbours.
      row.setY((row.height() + GAP) * above + GAP);
      ++above;
    }
  }
};

using namespace frame::steps;
const frame::Windows replayListRows{[](frame::WindowTable& table) {
  table.reuse<QVVideoReplayWindowEx>("videolistwin").once(add).then(name, show);
}};

}  // namespace
}  // namespace guidance
