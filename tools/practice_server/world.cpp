#include "practice_server/world.h"

#include <algorithm>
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

World::World(const std::filesystem::path& folder)
    : news(readFile(folder / "news.json")), login(readFile(folder / "login.json")) {
  // The newcomer's file names every key; the others name only what sets them apart from him.
  const Json newcomer = readFile(folder / "players/newcomer.json");
  newcomer_ = {newcomer.at("role"), newcomer.at("kept")};
  for (const auto& file : std::filesystem::directory_iterator(folder / "players")) {
    const Json own = readFile(file.path());
    Player player = newcomer_;
    player.role.update(own.at("role"));
    player.kept.update(own.at("kept"));
    players_.emplace(file.path().stem(), std::move(player));
  }
}

Player& World::player(const std::string& name) {
  return players_.at(name);
}

Player& World::ownRole(const std::string& owner) {
  const auto [place, isNew] = players_.emplace(owner, newcomer_);
  if (isNew) place->second.role["sid"] = std::to_string(20000 + players_.size());
  return place->second;
}

bool World::isTaken(const std::string& name) const {
  return std::ranges::any_of(
      players_, [&](const auto& each) { return each.second.role.at("username") == name; });
}

const Player* World::findRole(const std::string& id) const {
  for (const auto& [name, player] : players_)
    if (player.role.at("sid") == id) return &player;
  return nullptr;
}

}  // namespace practice
