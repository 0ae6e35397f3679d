#include "practice_server/fight/spoils.h"

#include <algorithm>

#include "core/convert.h"
#include "practice_server/growth.h"
#include "practice_server/lists.h"
#include "practice_server/tables.h"

namespace practice {
namespace {

constexpr int METEOR_IRON = 21107, GEMS[] = {20016, 20017, 20018, 20019};
constexpr int WHEEL_PER_FIGHT = 20, MOST_SPINS = 20;

// Of troops, a boss and an elite boss: how many times the stage's yield he is worth, and in how
// many percent of the victories he leaves something.
constexpr struct Yield {
  int times;
  double gear, iron, gem, fragment;
  int qualities[5];  // how often each
} YIELDS[] = {{1, 14, 20, 5, 4, {52, 30, 14, 4, 0}},
              {5, 100, 100, 60, 40, {0, 0, 0, 85, 15}},
              {8, 100, 100, 100, 80, {0, 0, 0, 55, 45}}};

// The main attribute of each of the nine slots, and its value for a point of the piece's score.
constexpr std::pair<int, double> MAIN_ATTRIBUTES[] = {{10, 0.16}, {9, 0.16}, {17, 0.07},
                                                      {9, 0.3},   {7, 0.05}, {10, 0.22},
                                                      {11, 0.22}, {5, 1.2},  {15, 0.04}};
constexpr int FURTHER_ATTRIBUTES[] = {1, 2, 3, 4, 13, 14, 15, 16};

// In a list of stacks, "id,count|id,count". A gem's stack has a third field.
void stack(Json& list, int item, int count, const char* more = "") {
  std::string changed;
  for (const std::string& entry : core::splitToKeep(list.get<std::string>(), '|')) {
    const auto fields = core::split(entry, ',');
    if (fields.size() < 2) continue;
    int has = core::toInteger(fields[1]);
    if (core::toInteger(fields[0]) == item) has += std::exchange(count, 0);
    if (has > 0)
      append(changed, '|',
             fields.size() > 2 ? joined(fields[0], has, fields[2]) : joined(fields[0], has));
  }
  if (count > 0) append(changed, '|', joined(item, count) + more);
  list = changed;
}

Json forge(Call& call, int item) {
  Chance& chance = call.world.chance;
  const auto value = [&](double share) {
    return 1 + static_cast<int>(tables().items.at(item).score * share * chance.between(0.9, 1.1));
  };
  add(call.player.kept["last_gear"], 1);
  const Json id = call.player.kept["last_gear"];
  const auto [main, share] = MAIN_ATTRIBUTES[item % 10 - 1];
  Json row{{"id", id},   {"itemkey", id.dump()}, {"itemid", item}, {"status", 0},
           {"zd", main}, {"zdv", value(share)},  {"bs", "0,0,0,0"}};
  const int first = chance.below(std::size(FURTHER_ATTRIBUTES));
  for (int n = 1; n <= qualityOf(item) - 2; ++n) {
    row["zd" + std::to_string(n)] = FURTHER_ATTRIBUTES[(first + n) % std::size(FURTHER_ATTRIBUTES)];
    row["zdv" + std::to_string(n)] = value(0.03);
  }
  return row;
}

// A piece is sold at once when his settings say so of its quality, or when his bag is full.
void payGear(Call& call, const std::vector<int>& gear, Json& reply) {
  Json& role = call.player.role;
  const auto settings = core::splitToKeep(role["gjset"].get<std::string>(), ',');
  std::int64_t room = role["bagmax"], price = 0;
  for (const char* list : {"zb", "wjzb"})
    for (const Json& row : role[list]) room -= row["status"] == 0;
  std::string sold;
  for (const int item : gear) {
    const std::size_t quality = qualityOf(item);
    const bool unwanted = quality < 5 && quality <= settings.size() && settings[quality - 1] == "1";
    if (unwanted || room-- <= 0) {
      append(sold, ',', item);
      price += tables().items.at(item).price;
    } else {
      role["zb"].push_back(forge(call, item));
      reply["md5"].push_back(role["zb"].back());
    }
  }
  add(role["coin"], price);
  if (!sold.empty()) reply.update({{"sellid", sold}, {"zbprice", price}});
}

void practise(Call& call, int fights, Json& reply) {
  std::string pairs;
  for (Json& learnt : call.player.role["jn"]) {
    const int gain = (fights + call.world.chance.below(4)) / 4;
    if (learnt["place"] == 0 || gain == 0) continue;
    add(learnt["sld"], gain);
    append(pairs, ',', joined(learnt["jid"], learnt["sld"]));
  }
  if (!pairs.empty()) reply["jnsld"] = pairs;
}

}  // namespace

void Spoils::gather(int number, Foe foe, bool won, Chance& chance) {
  const Stage& stage = tables().stages.at(number);
  const Yield& yield = YIELDS[static_cast<int>(foe) - 1];
  fights += foe == Foe::Troops;
  if (!won) {
    if (foe == Foe::Troops) experience += stage.lostExperience;
    return;
  }
  experience += yield.times * stage.winExperience;
  coins += static_cast<int>(yield.times * stage.coins * chance.between(0.85, 1.15));
  qi += yield.times * stage.qi;
  if (chance.happens(yield.iron))
    items[METEOR_IRON] += yield.times * (1 + chance.below(2 + number / 8));
  if (chance.happens(yield.fragment)) ++items[BOOK_FRAGMENT];
  if (chance.happens(yield.gem)) ++gems[chance.oneOf(GEMS)];
  if (chance.happens(yield.gear)) {
    const int grade = std::min(stage.needLevel, 120) / 5;
    const int quality = 1 + chance.weighted(yield.qualities);
    gear.push_back(10'000 + 100 * grade + 10 * quality + 1 + chance.below(9));
  }
}

Json pay(Call& call, const Spoils& spoils) {
  Json &role = call.player.role, reply = Json::object();
  if (spoils.experience) reply["exp"] = spoils.experience;
  if (spoils.coins) reply["coin"] = spoils.coins;
  if (spoils.qi) reply["zhenqi"] = spoils.qi;
  add(role["coin"], spoils.coins);
  add(role["zhenq"], spoils.qi);
  role["zhenq"] = std::min(role["zhenq"], role["zqmax"]);

  const auto list = [&](const char* key, const std::map<int, int>& counts, const auto& take) {
    std::string pairs;
    // Backwards, so that the book fragments come last in a report.
    for (auto each = counts.rbegin(); each != counts.rend(); ++each) {
      take(each->first, each->second);
      append(pairs, ',', joined(each->first, each->second));
    }
    if (!pairs.empty()) reply[key] = pairs;
  };
  list("items", spoils.items, [&](int item, int count) { stack(role["packdata"], item, count); });
  list("xhitems", spoils.spent,
       [&](int item, int count) { stack(role["packdata"], item, -count); });
  list("gem", spoils.gems, [&](int item, int count) { stack(role["gems"], item, count, ",0"); });
  payGear(call, spoils.gear, reply);
  practise(call, spoils.fights, reply);
  reply.update(gainExperience(call.player, spoils.experience));

  Json& wheel = call.player.kept["wheel"];
  wheel = std::min(wheel.get<int>() + WHEEL_PER_FIGHT * spoils.fights, MOST_SPINS * SPIN);
  reply.update({{"zpnum", wheel}, {"iszp", wheel >= SPIN ? 1 : 0}});
  return reply;
}

int qualityOf(int gear) {
  return gear / 10 % 10;
}

int countOf(const Player& player, int item) {
  for (const std::string& entry :
       core::splitToKeep(player.role.at("packdata").get<std::string>(), '|'))
    if (const auto fields = core::split(entry, ',');
        fields.size() > 1 && core::toInteger(fields[0]) == item)
      return core::toInteger(fields[1]);
  return 0;
}

}  // namespace practice
