#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "practice_server/command.h"

namespace practice {

// The login server. It knows the accounts that were registered while it runs, and takes every user
// of a channel who brings a token. On each game server an account has the players that login.json
// names there, or else a new role of its own.
class Login {
 public:
  // `admit` begins a player's session, and returns his role as the client is told it.
  Login(World& world, std::function<Json(Player&)> admit)
      : world_(world), admit_(std::move(admit)) {}

  // "notice", "page", "servers", "join", "check" or "login"; empty if the request isn't for the
  // login server.
  static std::string kindOf(std::string_view path, const Values& values);
  std::string answer(const std::string& kind, const Values& values, bool isGet);

 private:
  Json join(const Values& values);
  Json enter(const std::string& account, const std::string& server);
  std::string accountOf(const Values& values) const;  // empty if the credentials are wrong

  World& world_;
  const std::function<Json(Player&)> admit_;
  std::map<std::string, std::string> passwords_;
};

}  // namespace practice
