/*
 * Builds the surroundings of a screen, moves their time on by hand and takes them down again.
 * `pass` moves the clock, while `filesCome` waits in real time and leaves the clock alone.
 */
#include "support/screen_fixture.h"

#include "support/built_art.h"

ScreenFixture::ScreenFixture() {
  platform::setLogSink([this](std::string_view line) { log_ += std::string(line) + "\n"; });
  bus.watch = [this](std::string_view type) { events_ += std::string(type) + " "; };
  sounds.soundSwitch(false);
  for (const std::string name : {"text", "title", "figures", "emoji"})
    toolkit.fonts->add(name, tests::builtFolder() / "fonts" / (name + ".ttf"));
  readDocument(*core::builtInDocument("Game_langxml"), core::Language::init);
  model::registerSharedTables(tables);
  tables.read();
  tests::bringBuiltArt(art);
}

// The stage and the bin are emptied while the log is still heard, so a line written by that fails
// the test too.
ScreenFixture::~ScreenFixture() {
  stage.clear();
  toolkit.emptyBin();
  platform::setLogSink({});
  EXPECT_EQ(log_, "");
}

void ScreenFixture::loadAtlas(const std::string& key) {
  if (auto atlas = tests::builtAtlas(key)) art.push(key, std::move(atlas));
}

void ScreenFixture::setScreen(int width, int height) {
  game.fullScreenWidth = game.screenWidth = width;
  game.fullScreenHeight = game.screenHeight = height;
  game.offsetScale = game.offsetScaleX = width / 1080.0;
  game.offsetScaleY = height / 1920.0;
}

// Only whole steps are taken: 25 ms in steps of 10 moves the clock by 30.
void ScreenFixture::pass(platform::Duration time, platform::Duration step) {
  for (platform::Duration gone{0}; gone < time; gone += step) {
    clock.advance(step);
    timers.update();
    toolkit.motion.advance(step);
    toolkit.emptyBin();
  }
}

void ScreenFixture::filesCome() {
  // Files come in the order asked, so once this last one is read, all earlier ones are in. The
  // further rounds fetch what handlers asked for meanwhile.
  for (int round = 0; round < 3; ++round) {
    bool read = false;
    const auto last = files.read(platform::Folder::Storage, "none", [&](auto) { read = true; });
    for (inbox.deliver(); !read; inbox.deliver()) network.wait(std::chrono::milliseconds{5});
  }
}

// Runs as the initialiser of `me`, so it may use only members declared before that, such as
// `session`.
model::MyGameData& ScreenFixture::emptyPlayer() {
  session.initGameData();
  return session.getMe();
}
