#include "practice_server/world.h"

#include <fstream>
#include <sstream>
#include <stdexcept>

namespace practice {
namespace {

Json readFile(const std::filesystem::path& file) {
  std::ifstream in(file);
  std::ostringstream text;
  text << in.rdbuf();
  std::optional<Json> json = platform::parseJson(text.view());
  if (!json) throw std::runtime_error(file.string() + " is missing or no JSON");
  return std::move(*json);
}

}  // namespace

World::World(const std::filesystem::path& folder) : news(readFile(folder / "news.json")) {
  // The newcomer's file names every key; the others name only what sets them apart from him.
  const Json newcomer = readFile(folder / "players/newcomer.json");
  for (const auto& file : std::filesystem::directory_iterator(folder / "players")) {
    const Json own = readFile(file.path());
    Player player{newcomer.at("role"), newcomer.at("kept")};
    player.role.update(own.at("role"));
    player.kept.update(own.at("kept"));
    players_.emplace(file.path().stem(), std::move(player));
  }
}

Player& World::player(const std::string& name) {
  return players_.at(name);
}

const Player* World::findRole(const std::string& id) const {
  for (const auto& [name, player] : players_)
    if (player.role.at("sid") == id) return &player;
  return nullptr;
}

}  // namespace practice
