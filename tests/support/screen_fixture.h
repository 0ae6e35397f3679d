#pragma once

#include "core/client_data.h"
#include "core/documents.h"
#include "core/events.h"
#include "core/game.h"
#include "core/language.h"
#include "core/public_data.h"
#include "core/sound_control.h"
#include "display/fonts.h"
#include "model/jdata.h"
#include "model/shared_tables.h"
#include "platform/inbox.h"
#include "platform/log.h"
#include "resources/res_lib.h"
#include "support/documents.h"
#include "support/finger_fixture.h"
#include "support/folders.h"
#include "support/places.h"
#include "support/temporary_folder.h"
#include "ui/layouts.h"

// What screens stand on, without a display: the game's own art, fonts, texts and tables, and a
// player who has entered and owns nothing. A line in the log fails the test, unless the test has
// taken it with `logged`.
struct ScreenFixture : FingerFixture {
  const TemporaryFolder storage;
  platform::Network network;
  platform::Inbox inbox{[this] { network.wake(); }};
  platform::Files files{tests::builtFolder().parent_path(), storage.path, inbox};
  core::ViewControl bus;
  core::Game game;
  core::snsdata keys;
  core::PublicData shared{core::Settings{}};
  core::ClientData kept{clock, files, [] { return std::nullopt; }};
  platform::Audio audio{files, inbox, platform::Audio::Output::Silence};
  core::SoundControl sounds{audio, kept};
  resources::ResLib art{files, network};
  model::Tables tables;
  model::JData session{clock, timers, network};
  ui::Layouts layouts;
  model::MyGameData& me = emptyPlayer();

  ScreenFixture();
  ~ScreenFixture() override;

  void loadAtlas(const std::string& key);  // does nothing for an atlas that isn't drawn yet

  // A screen on which the game's area is this large, in device pixels, with no margins.
  void setScreen(int width, int height);

  // Whole turns for this long: timers, movement, the bin.
  void pass(platform::Duration time, platform::Duration step = std::chrono::milliseconds{10});
  // Delivers the files that have been asked for, and those that their handlers ask for. No time
  // passes.
  void filesCome();

  // Where the last tap was, the next one waits until nobody takes the two for a double tap.
  void tap(double x, double y) {
    const display::Point place{x, y};
    if (display::length(place - tapped_) < 100)
      clock.advance(std::max(platform::Duration{0}, tappedAt_ + display::DOUBLE_TAP - clock.now()));
    tapped_ = place;
    tappedAt_ = clock.now();
    press(x, y);
    release();
  }
  void tap(const display::DisplayObject& object) {
    const display::Rect place = placeOf(object);
    tap(place.x + place.width / 2, place.y + place.height / 2);
  }

  // The log's lines and the events' types, since each was last asked for.
  std::string logged() { return std::exchange(log_, ""); }
  std::string sent() { return std::exchange(events_, ""); }

 private:
  model::MyGameData& emptyPlayer();

  std::string log_, events_;
  display::Point tapped_;
  platform::Duration tappedAt_ = std::chrono::hours{-1};
};
