#pragma once

#include <cstdint>
#include <ctime>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "platform/json.h"
#include "practice_server/chance.h"
#include "practice_server/steps.h"

namespace practice {

using platform::Json;

constexpr std::int64_t MINUTE = 60, HOUR = 60 * MINUTE, DAY = 24 * HOUR;  // in seconds

// The number of the game's day, which begins at four in the morning in China.
constexpr std::int64_t dayOf(std::int64_t time) {
  return (time + 4 * HOUR) / DAY;
}

struct Player {
  Json role;  // the reply to getGameData, with its keys
  Json kept;  // the rest of his state; a feature keeps its own under its name
};

// Everybody who lives on this server and the state that they share, as the folders `players` and
// `world` describe them. Nothing is ever written back.
class World {
 public:
  explicit World(const std::filesystem::path& folder, std::int64_t now = std::time(nullptr));

  Player& player(const std::string& name);              // `name` is that of his folder
  const Player* findRole(const std::string& id) const;  // by his `sid`; none if nobody has it
  Player* changeRole(const std::string& id);  // like `findRole`, for a command that changes him
  std::vector<const Player*> roles() const;
  Player& ownRole(const std::string& owner);  // made as a newcomer when it is first asked for
  Player& addRole(const Json& role);          // a newcomer with these members; `sid` is optional
  bool isTaken(const std::string& name) const;

  Json& state(const std::string& feature);  // begins as world/<feature>.json, or as {}

  // While one of these lives, the world saves each player and state before it hands them out for
  // changing. They are all put back at its end, unless `keep` was called.
  class Changes {
   public:
    Changes(World& world, Player& sender);
    Changes(const Changes&) = delete;
    ~Changes();
    void keep();

   private:
    friend World;
    World& world_;
    std::map<Player*, Player> players_;
    std::map<Json*, Json> states_;
    std::vector<std::string> added_;  // the names of new players
  };

  const std::int64_t start;  // when the server began; seeded times count from it
  Json news;                 // what news.json holds: the activities, the notices
  Json login;                // what login.json holds: the announcement, the servers
  Chance chance;
  bool repeatsAFight = false;           // the next idle fight is answered with the code 77
  std::vector<std::string> complaints;  // what clients reported of records that they couldn't play

 private:
  Player& saved(Player& player);
  Json& saved(Json& state);

  std::map<std::string, Player> players_;
  std::map<std::string, Json> states_;
  Player newcomer_;  // the pattern of every new role
  Changes* changes_ = nullptr;
};

using People = Steps<struct PeopleKind, World&>;
using AtStart = Steps<struct AtStartKind, World&>;

}  // namespace practice

// When a world is made: first all PEOPLE add their made-up roles, then AT_START sets up the rest.
#define PEOPLE(name) PRACTICE_STEP(People, name##People, ::practice::World& world)
#define AT_START(name) PRACTICE_STEP(AtStart, name##AtStart, ::practice::World& world)
