/*
 * Builds the stack of layers for one entry into the game. Later layers are drawn over earlier
 * ones, so the order of the calls in the constructor decides what covers what.
 */
#include "frame/layers.h"

#include "frame/game_land.h"
#include "frame/loading_time_frame.h"
#include "frame/main_activity_frame.h"
#include "frame/notice_frame.h"
#include "frame/system_notice_frame.h"
#include "frame/top_alert_frame.h"
#include "frame/town/work_time_frame.h"
#include "frame/window_frame.h"
#include "ui/item_window.h"

namespace frame {
namespace {

// The previous entry's layer of this kind may still wait in the bin to be freed.
template <class Next, class... Args>
void lay(display::Container& layers, const Args&... args) {
  Next::destroyInstance();
  layers.add<Next>(args...);
}

}  // namespace

GameBottom::GameBottom(const WindowTable& table) {
  // A table without a tool bar leaves this layer empty.
  if (table.toolBar) add(table.toolBar());
  addListener(ui::DECORATION_ON, [this] { setVisible(true); });
}

Layers::Layers(const WindowTable& table) {
  add<GameLand>();
  lay<MainActivityFrame>(*this, table);
  lay<GameBottom>(*this, table);
  lay<NoticeFrame>(*this);
  lay<WindowFrame>(*this, table);
  lay<SpriteFrame>(*this);
  lay<TopAlertFrame>(*this);
  lay<LoadingTimeFrame>(*this);
  lay<SystemNoticeFrame>(*this);
}

WorkTimeFrame& addWorkTimeFrame() {
  // A popup that is still in use is returned as it is; a disposed one is destroyed first, and its
  // successor is added last, above the other layers.
  if (WorkTimeFrame::exists() && !WorkTimeFrame::getInstance().disposed())
    return WorkTimeFrame::getInstance();
  WorkTimeFrame::destroyInstance();
  return SystemNoticeFrame::getInstance().parent()->add<WorkTimeFrame>();
}

}  // namespace frame
