/*
 * Shows and hides the busy spinner, either by direct calls or through the two busy events. The
 * timer, the movie and the visibility are switched together.
 */
#include "frame/loading_time_frame.h"

#include "core/events.h"
#include "core/game.h"
#include "core/public_data.h"
#include "frame/window_frame.h"
#include "resources/res_lib.h"
#include "ui/widgets/pictures.h"

namespace frame {

// The timer repeats, but endShow() stops it, so it fires at most once for each start.
BusyIndicator::BusyIndicator()
    : actionTimer_(every(std::chrono::seconds{4}, [this] { endShow(); })) {
  const core::Game& game = core::Game::getInstance();
  add<ui::BrelCover>(game.screenWidth, game.screenHeight, 0).setAlpha(0);
  loading_image_ = &add<ui::brelMovie>(core::PublicData::getInstance().wear_effect_speed);
  loading_image_->images(resources::ResLib::getInstance().getTextures("effect", "loading_net_"));
  loading_image_->setPivot(75, 75);
  loading_image_->moveTo(game.screenWidth / 2.0, game.screenHeight / 2.0);
  // Must come last, since it needs the movie; it leaves the indicator hidden with its timer
  // stopped.
  endShow();
}

LoadingTimeFrame::LoadingTimeFrame() {
  addListener(core::SHOW_BUSY, [this] { startShow(); });
  addListener(core::HIDE_BUSY, [this] { endShow(); });
}

void LoadingTimeFrame::startShow() {
  if (!WindowFrame::getInstance().hasReconnectAlert()) BusyIndicator::startShow();
}

void BusyIndicator::startShow() {
  loading_image_->start();
  actionTimer_.start();
  setVisible(true);
}

void BusyIndicator::endShow() {
  loading_image_->stop();
  actionTimer_.stop();
  setVisible(false);
}

}  // namespace frame
