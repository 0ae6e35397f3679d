/*
 * Builds and keeps the ladders, each a list of ids in the world's state whose order is the
 * ranking. A Ladder object is a light view of such a list: the first one made for a name fills it,
 * and later ones find it ready. Ids become Holders only when a place is read, so names, faces and
 * power follow the role's present state. Rivals have no stored data at all and are worked out from
 * their id each time.
 */
#include "practice_server/commands/arena/ladders.h"

#include <algorithm>

#include "practice_server/fight/fighters.h"
#include "practice_server/rules/people.h"

namespace practice::arena {
namespace {

constexpr int FIRST_RIVAL_ID = 90'000;
constexpr const char* RIVAL_HOMES[] = {"幽州", "并州", "冀州", "青州", "徐州", "兖州",
                                       "豫州", "荆州", "扬州", "益州", "凉州", "交州"};
constexpr const char* RIVAL_CALLINGS[] = {"刀客", "枪王", "力士", "镖头", "豪侠",
                                          "骁将", "武师", "猎户", "义士", "教头"};

// Ranks the starting people and the given number of weaker copies of each by power, strongest
// first. Nation 0 takes everybody; otherwise the model's nation decides.
std::vector<std::string> madeUpHolders(const World& world, int nation, int copiesOfEach) {
  std::vector<std::pair<int, std::string>> byPower;
  const auto enter = [&](int id) {
    const Holder holder = Holder::of(world, std::to_string(id));
    if (nation == 0 || holder.model->role.at("zheny") == nation)
      byPower.emplace_back(holder.power(), holder.sid);
  };
  for (int number = 0; number < PEOPLE_AT_START; ++number) enter(FIRST_PERSON_ID + number);
  for (int number = 0; number < copiesOfEach * PEOPLE_AT_START; ++number)
    enter(FIRST_RIVAL_ID + number);
  std::ranges::sort(byPower, std::greater());
  std::vector<std::string> ids;
  for (const auto& entry : byPower) ids.push_back(entry.second);
  return ids;
}

}  // namespace

// The price of the next attempt after `bought` purchases: 10 after none, and 200 from the sixth
// on.
int priceOfAttempt(int bought) {
  constexpr int PRICES[] = {10, 30, 50, 70, 100, 150, 200};
  return PRICES[std::min(bought, 6)];
}

// An id that isn't a role must be a rival's, counted from FIRST_RIVAL_ID. Commas and bars in a
// role's name become spaces, since the lists sent to the client are split by them.
Holder Holder::of(const World& world, const std::string& sid) {
  if (const Player* role = world.findRole(sid)) {
    std::string name = role->role.at("username");
    std::ranges::replace_if(
        name, [](char letter) { return letter == ',' || letter == '|'; }, ' ');
    return {sid, name, role};
  }
  const int number = core::toInteger(sid) - FIRST_RIVAL_ID;
  const std::size_t homes = std::size(RIVAL_HOMES);
  // The number picks the home by remainder and the calling by quotient: 90013 gives 13, so home 1
  // and calling 1, 并州枪王. Twelve homes and ten callings name 120 rivals, so numbers must stay below
  // 120. Each further round of copies is 0.1 weaker, starting at 0.7.
  return {sid, std::string(RIVAL_HOMES[number % homes]) + RIVAL_CALLINGS[number / homes],
          world.findRole(std::to_string(FIRST_PERSON_ID + number % PEOPLE_AT_START)),
          0.7 - 0.1 * (number / PEOPLE_AT_START)};
}

int Holder::face() const {
  return core::toInteger(model->role.at("headurl"));
}

int Holder::power() const {
  return static_cast<int>(strength * practice::power(*model));
}

// Scales both health and blow, so a copy at 0.7 is weaker in attack and in defence; a role has
// strength 1 and stays as it is.
Fighter Holder::fighter() const {
  Fighter made = hero(*model, sid, "other");
  made.name = name;
  made.hp = made.maxHp = static_cast<int>(made.maxHp * strength);
  made.blow *= strength;
  return made;
}

Ladder Ladder::personal(World& world) {
  return {world, "personal", 0, 1};
}

// Has no rivals, only starting people of the player's nation and those who join.
Ladder Ladder::ofNation(World& world, const Player& player) {
  const int nation = player.role.at("zheny");
  return {world, "nation" + std::to_string(nation), nation, 0};
}

Ladder Ladder::ofDomain(World& world, int domain) {
  return {world, "domain" + std::to_string(domain), 0, 3, domain};
}

// Asking the state for an unknown name leaves null there, which marks a ladder that is still to be
// filled.
Ladder::Ladder(World& world, const std::string& name, int nation, int copiesOfEach, int firstShift)
    : world_(world), ids_(world.state("arena")[name]) {
  if (!ids_.is_null()) return;
  std::vector<std::string> ids = madeUpHolders(world, nation, copiesOfEach);
  // Domain 0 keeps the strongest on top, domain 1 puts the second there and domain 2 the third.
  std::swap(ids[0], ids[firstShift]);  // so that each domain has a lord of its own
  // Inserting moves the holders from that place on down by one, so nobody is dropped.
  for (const Player* player : world.roles())
    if (const int place = player->kept.at("arena").at("first_places").value(name, 0); place > 0)
      ids.insert(ids.begin() + place - 1, player->role.at("sid").get<std::string>());
  ids_ = ids;
}

int Ladder::placeOf(const std::string& sid) const {
  for (int place = 1; place <= size(); ++place)
    if (ids_[place - 1] == sid) return place;
  return 0;
}

// Joining twice is harmless: a player who is already listed keeps his place.
int Ladder::join(const Player& player) {
  const std::string sid = player.role.at("sid");
  if (placeOf(sid) == 0) ids_.push_back(sid);
  return placeOf(sid);
}

void logChallenge(Call& call, const Holder& holder, const char* log, bool held) {
  Player* challenged = call.world.changeRole(holder.sid);
  if (!challenged) return;
  Json& entries = challenged->kept["arena"]["logs"][log];
  // The newest entry goes first. `jieguo` is 1 when the holder kept his place.
  entries.insert(entries.begin(), Json{{"tztime", call.now},
                                       {"tzname", call.player.role.at("username")},
                                       {"jieguo", held ? 1 : 0}});
}

AT_START(challengeLogs) {
  Json& logs = world.player("veteran").kept["arena"]["logs"];
  // Entries are made from the newest back, so appending them gives the same order that
  // logChallenge keeps. The domain log gets numbers 1, 2, 7, 13 and 19, of which only 2 was held.
  for (int number = 0; number < 24; ++number) {
    const Json entry{
        {"tztime", world.start - (1 + 5 * number) * HOUR - 437 * number},
        {"tzname", Holder::of(world, std::to_string(FIRST_PERSON_ID + 30 - number)).name},
        {"jieguo", number % 3 == 1 ? 0 : 1}};
    logs["personal"].push_back(entry);
    if (number % 6 == 1 || number == 2) logs["domains"].push_back(entry);
  }
}

}  // namespace practice::arena
