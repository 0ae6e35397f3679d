/*
 * Lets a test play the server's part in a login, one request at a time. `HeldServer` keeps a
 * request waiting on the server's thread until `answer` hands over a text; `answer` then drives
 * the client's network until the exchange is over. `LoginFixture` points the login frame's
 * addresses at it and stands in as the root, so that entering the game only raises a count.
 */
#pragma once

#include <atomic>
#include <condition_variable>

#include "core/entry_events.h"
#include "features/login/loginframe.h"
#include "support/command_fixture.h"
#include "support/server.h"

// A server that holds each request until the test says what to answer.
class HeldServer {
 public:
  ~HeldServer() {
    // A request may still be waiting in `serve`; it has to wake and return before `server_` is
    // destroyed.
    const std::lock_guard lock(guard_);
    ending_ = true;
    said_.notify_all();
  }
  std::string address() const { return "http://127.0.0.1:" + std::to_string(server_.port()) + "/"; }

  // Answers the request that has been made, and returns its body once the client is done.
  std::string answer(platform::Network& network, const std::optional<std::string>& text) {
    // Reset before the text is offered, or the end of the last exchange would pass for the end of
    // this one.
    done_ = false;
    say(text);
    for (int turn = 0; turn < 2000 && !done_; ++turn)
      network.update(), network.wait(std::chrono::milliseconds{5});
    // Once more, for what came in just before `done_` was seen.
    network.update();
    const std::lock_guard lock(guard_);
    // Withdraws an answer that no request took, so that a later one doesn't get it unasked.
    due_ = false;
    return done_ ? body_ : "nothing was asked";
  }

 private:
  void say(const std::optional<std::string>& text) {
    const std::lock_guard lock(guard_);
    text_ = text;
    due_ = true;
    said_.notify_all();
  }

  void serve(tests::Peer& peer) {
    const std::string request = peer.read();
    if (request.empty()) return;  // the client has given it up
    std::unique_lock lock(guard_);
    said_.wait(lock, [this] { return due_ || ending_; });
    if (ending_) return;
    due_ = false;
    body_ = request.substr(request.find("\r\n\r\n") + 4);
    peer.write("HTTP/1.1 " + std::string(text_ ? "200" : "502") + " \r\nConnection: close\r\n" +
               "Content-Length: " + std::to_string(text_.value_or("").size()) + "\r\n\r\n" +
               text_.value_or(""));
    // `answer` may need the lock while the client reads. An empty read means that the client has
    // hung up.
    lock.unlock();
    while (!peer.read().empty()) continue;
    done_ = true;
  }

  std::mutex guard_;
  std::condition_variable said_;
  std::optional<std::string> text_;
  std::string body_;
  bool due_ = false, ending_ = false;
  std::atomic<bool> done_ = false;
  // Declared last, so that it is destroyed first, while the lock and the texts that its thread
  // uses still exist.
  tests::TcpServer server_{[this](tests::Peer& peer) { serve(peer); }};
};

// The login frame on the stage, with such a server behind all of its addresses.
struct LoginFixture : CommandFixture, login::Root {
  platform::SecretStore store{files};
  login::Loginframe screen;
  int entries = 0;  // how often the game was entered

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

  // Without a text it is an error page.
  std::string answered(const std::optional<std::string>& text) {
    std::string body = server_.answer(network, text);
    // The failed request must have left a line in the log.
    if (!text) {
      EXPECT_NE(logged(), "");
    }
    return body;
  }

  bool shows(std::string_view name) const {
    // The start button belongs to no panel, so it has a name of its own here.
    if (name == "start") return screen.startButton()->isShown();
    return screen.panel(name) && screen.panel(name)->isShown();
  }
  template <class T = display::DisplayObject>
  T& widget(std::string_view panel, std::string_view id) const {
    if (!screen.panel(panel)) throw std::logic_error("there is no panel " + std::string(panel));
    return named<T>(*screen.panel(panel), id);
  }
  std::string text(std::string_view panel, std::string_view id) const {
    return widget<display::Text>(panel, id).text();
  }
  std::string alertText() const { return shows("alert") ? text("alert", "text") : ""; }
  void tapOn(std::string_view panel, std::string_view id) { tap(widget(panel, id)); }

 private:
  HeldServer server_;
};
