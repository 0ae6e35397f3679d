#pragma once

#include <fstream>
#include <gtest/gtest.h>

#include "core/game.h"
#include "core/public_data.h"
#include "core/snsdata.h"
#include "core/view_control.h"
#include "display/texture_file.h"
#include "display/toolkit.h"
#include "platform/files.h"
#include "platform/inbox.h"
#include "platform/log.h"
#include "platform/network.h"
#include "resources/res_lib.h"
#include "support/small_atlas.h"
#include "support/temporary_folder.h"

// A resource library over two empty folders, and what fills them.
struct ResourcesFixture : testing::Test {
  const TemporaryFolder installed, storage;
  platform::VirtualClock clock;
  platform::Timers timers{clock};
  display::Toolkit toolkit{clock, timers};
  platform::Network network;
  platform::Inbox inbox{[this] { network.wake(); }};
  platform::Files files{installed.path, storage.path, inbox};
  core::ViewControl bus;
  core::Game game;
  core::snsdata keys;
  core::PublicData state{core::Settings{}};
  resources::ResLib library{files, network};
  std::vector<std::string> log;

  ResourcesFixture() {
    platform::setLogSink([this](std::string_view line) { log.emplace_back(line); });
  }
  ~ResourcesFixture() override { platform::setLogSink({}); }

  static void write(const std::filesystem::path& path, std::string_view bytes) {
    writeFile(path, bytes);
  }

  void writePicture(const std::string& name, int width) {
    write(installed.path / "pro_res" / name, platform::encodePng(noise(width, 4)));
  }

  void writeAtlas(const std::string& key, const std::vector<std::string>& names, int width = 4,
                  const std::filesystem::path& folder = {}) {
    ::writeAtlas(folder.empty() ? installed.path : folder, key, names, width);
  }

  // Turns pass until something has happened, for at most ten seconds. Says whether it has.
  template <class Condition>
  bool until(Condition happened) {
    const platform::SystemClock real;
    const auto end = real.now() + std::chrono::seconds{10};
    while (!happened()) {
      if (real.now() > end) return false;
      network.wait(end - real.now());
      inbox.deliver();
      network.update();
    }
    return true;
  }
  // All that has been asked for so far is read: files come in the order in which they were asked.
  void settle() {
    bool read = false;
    const auto last = files.read(platform::Folder::Storage, "none", [&](auto) { read = true; });
    until([&] { return read; });
  }
};
