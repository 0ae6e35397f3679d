#pragma once

#include <list>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "core/settings.h"
#include "practice_server/world.h"
#include "support/server.h"

namespace practice {

// The message server: it tells everybody the news, and passes on what players say to each other.
// A line is a kind and its fields, such as "5|text" for the announcement that runs over the screen.
class Messages {
 public:
  Messages(const core::Settings& settings, World& world);
  int port() const { return server_.port(); }

  void push(const std::string& line);
  void drop();  // hangs up on everybody

 private:
  struct Listener {
    tests::Peer& peer;
    std::string id{};         // the role's `sid`, known after its login text
    std::size_t answers = 0;  // how often the neighbour has answered him
  };
  void serve(tests::Peer& peer);
  void hear(Listener& from, std::string_view text);
  void passOn(Listener& from, const std::vector<std::string_view>& chat);
  void answer(Listener& speaker, std::string_view to);

  const std::string salt_;
  const Json neighbour_, smallTalk_;  // copies, since other threads change the world
  std::mutex guard_;                  // guards the listeners, and what is written to them
  std::list<Listener> listeners_;
  tests::TcpServer server_;
};

}  // namespace practice
