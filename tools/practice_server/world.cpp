/*
 * Builds the players and shared states from a folder of JSON files and hands them out for
 * changing, with undo. The accessors that return something changeable pass it through saved, which
 * copies it into the living Changes before the caller can touch it. The destructor of Changes
 * writes these copies back, and keep drops them first. Copies are filed by address, which works
 * because a std::map never moves its entries.
 */
#include "practice_server/world.h"

#include <algorithm>
#include <utility>

#include "practice_server/files.h"
#include "practice_server/rules/attributes.h"

namespace practice {
namespace {

// A JSON object keeps its members in a vector. With room to spare a new member moves no other, so
// a command may hold `Json& mine = kept["mine"]` while it adds keys beside it.
void reserveMembers(Json& object) {
  constexpr std::size_t SPARE = 32;
  if (!object.is_object()) return;
  auto& members = object.get_ref<Json::object_t&>();
  // With 10 members and room for 10, 10 is less than 42, so room is made for 74. Without the
  // doubled spare, nearly every command that adds a key would reallocate.
  if (members.capacity() < members.size() + SPARE) members.reserve(members.size() + 2 * SPARE);
}

}  // namespace

World::World(const std::filesystem::path& folder, std::int64_t now)
    : start(now),
      news(readJson(folder / "news.json")),
      login(readJson(folder / "login.json")),
      newcomer_(readPlayer(folder / "players/newcomer")) {
  // The newcomer's files name every key; the others name only what sets them apart from him.
  std::map<Player*, Json> statedRoles;
  for (const auto& place : std::filesystem::directory_iterator(folder / "players")) {
    Player own = readPlayer(place.path());
    Player& player = players_[place.path().filename()] = newcomer_;
    player.role.update(own.role, true);
    player.kept.update(own.kept, true);
    statedRoles[&player] = std::move(own.role);
  }
  if (std::filesystem::exists(folder / "world"))
    for (const auto& file : std::filesystem::directory_iterator(folder / "world"))
      states_[file.path().stem()] = readJson(file.path());

  People::run(*this);
  AtStart::run(*this);
  // This waits for both lists of steps, and takes only what a player's own file stated, not what
  // he got from the newcomer.
  for (const auto& [player, stated] : statedRoles) pinAttributes(*player, stated);
  for (auto& [name, player] : players_) storeAttributes(player);
}

Player& World::player(const std::string& name) {
  return saved(players_.at(name));
}

const Player* World::findRole(const std::string& id) const {
  for (const auto& [name, player] : players_)
    if (player.role.at("sid").get_ref<const std::string&>() == id) return &player;
  return nullptr;
}

Player* World::changeRole(const std::string& id) {
  const Player* found = findRole(id);
  return found ? &saved(const_cast<Player&>(*found)) : nullptr;
}

std::vector<const Player*> World::roles() const {
  std::vector<const Player*> all;
  for (const auto& [name, player] : players_) all.push_back(&player);
  return all;
}

Player& World::ownRole(const std::string& owner) {
  const auto [place, isNew] = players_.try_emplace(owner, newcomer_);
  Player& player = place->second;
  if (isNew) {
    // The size already counts the new player: the sixth gets 20006.
    player.role["sid"] = std::to_string(20000 + players_.size());
    storeAttributes(player);
    if (changes_) changes_->added_.push_back(owner);
  }
  return saved(player);
}

Player& World::addRole(const Json& role) {
  Player& player = ownRole("made up " + std::to_string(players_.size()));
  player.role.update(role, true);
  storeAttributes(player);
  return player;
}

bool World::isTaken(const std::string& name) const {
  return std::ranges::any_of(
      players_, [&](const auto& each) { return each.second.role.at("username") == name; });
}

Json& World::state(const std::string& feature) {
  return saved(states_.try_emplace(feature, Json::object()).first->second);
}

Player& World::saved(Player& player) {
  // Only the first call for a player stores a copy; later ones leave it alone, so it stays as he
  // was before the command. The copy comes before the reserve and before any reference is handed
  // out.
  if (changes_ && changes_->players_.try_emplace(&player, player).second) {
    reserveMembers(player.role);
    reserveMembers(player.kept);
  }
  return player;
}

Json& World::saved(Json& state) {
  if (changes_ && changes_->states_.try_emplace(&state, state).second) reserveMembers(state);
  return state;
}

World::Changes::Changes(World& world, Player& sender) : world_(world) {
  // Must come first, since saved does nothing while no Changes is set.
  world.changes_ = this;
  world.saved(sender);
  world.saved(world.news);
}

World::Changes::~Changes() {
  world_.changes_ = nullptr;
  for (auto& [player, before] : players_) *player = std::move(before);
  for (auto& [state, before] : states_) *state = std::move(before);
  // Erased last: ownRole also saves the players it makes, so the loop above still writes through
  // pointers to them.
  for (const std::string& name : added_) world_.players_.erase(name);
}

void World::Changes::keep() {
  // Attributes are stored before the copies are dropped, so if this throws, everything is still
  // put back. The world stays attached afterwards: what is handed out after keep is saved anew and
  // undone at the end, unless keep is called again.
  for (const auto& [player, before] : players_) storeAttributes(*player);
  players_.clear();
  states_.clear();
  added_.clear();
}

}  // namespace practice
