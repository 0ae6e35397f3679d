#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "platform/json.h"
#include "practice_server/chance.h"

namespace practice {

using platform::Json;

struct Player {
  Json role;  // what the game data tells of him, in its own words
  Json kept;  // what other replies tell
};

// Everybody who lives on this server, as the files in `players` describe them, and what is going on
// there. Nothing is ever written back.
class World {
 public:
  explicit World(const std::filesystem::path& folder);

  Player& player(const std::string& name);              // by the name of his file
  const Player* findRole(const std::string& id) const;  // by the role's id; none for a stranger
  Player& ownRole(
      const std::string& owner);  // a newcomer, from the first time that it is asked for
  bool isTaken(const std::string& name) const;

  Json news;   // of news.json: the activities, the notices
  Json login;  // of login.json: the announcement, the servers
  Chance chance;
  bool repeatsAFight = false;           // the next idle one
  std::vector<std::string> complaints;  // of clients, about records that they couldn't play

 private:
  std::map<std::string, Player> players_;
  Player newcomer_;  // as he is before he plays
};

}  // namespace practice
