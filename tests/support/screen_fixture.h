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
  platform::Files files{std::filesystem::path(MORVANE_FILES).parent_path(), storage.path, inbox};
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
  model::MyGameData& me = (session.initGameData(), session.getMe());

  ScreenFixture() {
    platform::setLogSink([this](std::string_view line) { log_ += std::string(line) + "\n"; });
    bus.watch = [this](std::string_view type) { events_ += std::string(type) + " "; };
    sounds.soundSwitch(false);
    for (const std::string name : {"text", "title", "figures"})
      toolkit.fonts->add(name, MORVANE_FILES "/fonts/" + name + ".ttf");
    readDocument(*core::builtInDocument("Game_langxml"), core::Language::init);
    model::registerSharedTables(tables);
    tables.read();
    readDocument(*core::builtInDocument("Game_initxml"), [&](platform::XmlElement start) {
      for (const platform::XmlElement& pack : start.all("cn_reslist/gameres"))
        loadAtlas(std::string(*pack.attribute("key")));
    });
  }
  ~ScreenFixture() override {
    stage.clear();
    toolkit.emptyBin();
    platform::setLogSink({});
    EXPECT_EQ(log_, "");
  }

  void loadAtlas(const std::string& key) {  // nothing happens for one that isn't drawn yet
    const auto read = [&](const std::string& name) {
      return files.read(platform::Folder::Application, "pro_res/" + name);
    };
    std::string fault;
    if (const auto description = read(key + ".xml"))
      art.push(key, display::Atlas::read(*read(key + "_etc.atf"), *description, fault));
  }

  // A screen on which the game's area is this large, in device pixels, with no margins.
  void setScreen(int width, int height) {
    game.fullScreenWidth = game.screenWidth = width;
    game.fullScreenHeight = game.screenHeight = height;
    game.offsetScale = game.offsetScaleX = width / 1080.0;
    game.offsetScaleY = height / 1920.0;
  }

  // Whole turns for this long: timers, movement, the bin.
  void pass(platform::Duration time, platform::Duration step = std::chrono::milliseconds{10}) {
    for (platform::Duration gone{0}; gone < time; gone += step) {
      clock.advance(step);
      timers.update();
      toolkit.motion.advance(step);
      toolkit.emptyBin();
    }
  }
  // The files that have been asked for come, and those that are asked for meanwhile. No time
  // passes.
  void filesCome() {
    for (int round = 0; round < 3; ++round) {
      bool read = false;
      const auto last = files.read(platform::Folder::Storage, "none", [&](auto) { read = true; });
      while (inbox.deliver(), !read) network.wait(std::chrono::milliseconds{5});
    }
  }

  void tap(double x, double y) { press(x, y), release(); }
  void tap(const display::DisplayObject& object) {
    const display::Rect place = placeOf(object);
    tap(place.x + place.width / 2, place.y + place.height / 2);
  }

  // Both since they were last asked for.
  std::string logged() { return std::exchange(log_, ""); }
  std::string sent() { return std::exchange(events_, ""); }

 private:
  std::string log_, events_;
};
