#pragma once

#include <map>
#include <mutex>
#include <optional>
#include <string>

#include "core/settings.h"
#include "practice_server/command.h"
#include "practice_server/login.h"
#include "practice_server/messages.h"
#include "practice_server/signature.h"
#include "practice_server/world.h"
#include "support/server.h"

namespace practice {

// A partner for the client that speaks the language of its servers: it lets players in, checks how
// commands are signed, carries them out on players that it keeps in memory, and runs the message
// server. It works in its own threads, for this machine alone.
class Server {
 public:
  // A port that the settings name as 0 becomes any that is free.
  explicit Server(core::Settings settings = anywhere(), std::int64_t start = std::time(nullptr));
  // Its clock starts at five on a Sunday morning in China, so that a test which lets hours pass
  // goes the same way whenever it is run.
  static Server onAMorning();

  void waitWhileBusy();  // returns when no request is being worked on

  const core::Settings& settings() const { return settings_; }  // clients find the server by them

  // A player of the folder `players` comes in, and his earlier session ends. Returns his role as
  // the login server tells it: the session keys are made of it.
  Json login(const std::string& player = "veteran");

  // Gives the server an order, such as a fault to stage: "error 7777", "delay 2000" or another of
  // the orders. Throws std::invalid_argument for a line that is no order. The same works from
  // outside:
  //
  //   curl -d 'error 7777' http://127.0.0.1:7100/practice
  void tell(const std::string& line);
  static std::string orders();  // lists all orders, and what they do

  std::vector<std::string> complaints();  // what clients have reported of fights that broke off

 private:
  struct Session {
    Player* player;
    Keys keys;
  };
  // What goes wrong with the next command, or with the next request of a kind to the login server.
  struct Mischief {
    std::string at;
    std::string error;                // an error number that replaces the reply
    std::optional<std::string> text;  // a text that replaces the reply
    std::string without;              // a member that the reply lacks
    Json with = Json::object();       // members that are added to the reply
    tests::Reply reply;
  };
  struct Order;
  Server(core::Settings settings, const World& world);
  static const std::vector<Order>& table();
  static core::Settings anywhere();

  std::int64_t now() const;  // in seconds
  tests::Reply answer(const std::string& request);
  Json admit(Player& player);
  Mischief mischiefAt(const std::string& kind);
  tests::Reply command(const Values& address, const std::string& body);

  core::Settings settings_;
  std::mutex guard_;  // guards all members below
  World world_;
  Login login_{world_, [this](Player& player) { return admit(player); }};
  std::map<std::string, Session> sessions_;  // by their ids
  Mischief mischief_;
  std::int64_t ahead_;  // seconds by which the server's clock is ahead of the real one
  Messages messages_;
  tests::HttpServer http_;
};

}  // namespace practice
