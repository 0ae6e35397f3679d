#pragma once

#include "core/entry_events.h"
#include "features/login/loginframe.h"
#include "practice_server/command.h"
#include "support/command_fixture.h"
#include "support/server.h"

// The login frame on the stage, and a login server that says what the test has put into its mouth.
struct LoginFixture : CommandFixture, login::Root {
  platform::SecretStore store{files};
  login::Loginframe screen;
  int entries = 0;  // into the game

  LoginFixture() {
    loadAtlas("cn_preloadui");
    screen.setRootGame(*this);
    shared.upateIP = shared.serverIP = shared.regIP = shared.checkIP = shared.loginIP =
        server_.address();
    stage.put(screen);
    sent();
  }
  void initGameFrames() override { ++entries; }
  platform::SecretStore& secrets() override { return store; }

  // The request that has just been made gets this answer; returns its body.
  std::string answered(std::string text, int status = 200) {
    {
      const std::lock_guard lock(guard_);
      reply_ = {.body = std::move(text), .status = status};
    }
    const std::size_t before = server_.requests().size();
    for (int turn = 0; turn < 2000 && server_.requests().size() == before; ++turn) turn_();
    // The server serves each request by itself, so this one is through when a later one is.
    bool through = false;
    for (int turn = 0; turn < 10; ++turn) turn_();
    const auto last = network.http({.address = server_.address("/last")},
                                   {.done = [&](int, auto) { through = true; }});
    while (!through) turn_();
    const std::string request = server_.requests().at(before);
    return request.substr(request.find("\r\n\r\n") + 4);
  }

  bool shows(std::string_view name) const {
    return name == "start" ? screen.startButton()->isShown()
                           : screen.panel(name) && screen.panel(name)->isShown();
  }
  template <class T = display::DisplayObject>
  T& widget(std::string_view panel, std::string_view id) const {
    return named<T>(screen.panel(panel), id);
  }
  std::string text(std::string_view panel, std::string_view id) const {
    return widget<display::Text>(panel, id).text();
  }
  std::string alertText() const { return shows("alert") ? text("alert", "text") : ""; }
  void tapOn(std::string_view panel, std::string_view id) { tap(widget(panel, id)); }

 private:
  void turn_() { network.update(), network.wait(std::chrono::milliseconds{2}); }

  std::mutex guard_;
  tests::Reply reply_;
  const tests::HttpServer server_{[this](const std::string& request) {
    const std::lock_guard lock(guard_);
    return request.starts_with("GET /last") ? tests::Reply{} : reply_;
  }};
};
