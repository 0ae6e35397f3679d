#include "practice_server/fight/spoils.h"

#include <algorithm>

#include "practice_server/fight/campaign.h"
#include "practice_server/lists.h"
#include "practice_server/rules/gear.h"
#include "practice_server/rules/items.h"

namespace practice {
namespace {

constexpr int METEOR_IRON = 21107, GEMS[] = {20016, 20017, 20018, 20019};
constexpr int WHEEL_PER_FIGHT = 20, MOST_SPINS = 20;

// For troops, a boss and an elite boss: the factor on the stage's yield, and the percentage of
// victories that bring each kind of find.
constexpr struct Yield {
  int times;
  double gear, iron, gem, fragment;
  int qualities[5];  // the weight of each quality of gear
} YIELDS[] = {{1, 14, 20, 5, 4, {52, 30, 14, 4, 0}},
              {5, 100, 100, 60, 40, {0, 0, 0, 85, 15}},
              {8, 100, 100, 100, 80, {0, 0, 0, 55, 45}}};

Spoils rollSpoils(const Victory& victory, Chance& chance) {
  const Stage& stage = STAGES.at(victory.stage);
  const Yield& yield = YIELDS[static_cast<int>(victory.foe) - 1];
  Spoils spoils;
  spoils.experience = yield.times * stage.winExperience;
  spoils.coins = static_cast<int>(yield.times * stage.coins * chance.between(0.85, 1.15));
  spoils.qi = yield.times * stage.qi;
  Goods& found = spoils.found;
  if (chance.happens(yield.iron))
    found.push_back(
        Good::item(METEOR_IRON, yield.times * (1 + chance.below(2 + victory.stage / 8))));
  if (chance.happens(yield.fragment)) found.push_back(Good::item(BOOK_FRAGMENT));
  if (chance.happens(yield.gem)) found.push_back(Good::item(chance.oneOf(GEMS)));
  if (chance.happens(yield.gear)) {
    const int quality = 1 + chance.weighted(yield.qualities);
    found.push_back(Good::item(heroGear(stage.needLevel, quality, 1 + chance.below(9))));
  }
  return spoils;
}

// Hero gear is sold at once if the player's settings say so of its quality, or if his bag is full.
// Returns what he keeps.
Goods sellUnwanted(Call& call, const Goods& found, Json& reply) {
  const std::vector<int> settings = numbersOf(call.player.role["gjset"]);
  int room = roomInBag(call.player);
  Goods wanted;
  std::string sold;
  std::int64_t price = 0;
  for (const Good& good : found) {
    if (!good.currency.empty() || ITEMS.at(good.id).kind != Item::HeroGear) {
      wanted.push_back(good);
      continue;
    }
    const int quality = ITEMS.at(good.id).quality;
    const bool unwanted =
        quality < 5 && quality <= std::ssize(settings) && settings[quality - 1] == 1;
    if (unwanted || room <= 0) {
      append(sold, ',', good.id);
      price += ITEMS.at(good.id).price;
    } else {
      wanted.push_back(good);
      --room;
    }
  }
  give(call, {Good::coin(price)});
  if (!sold.empty()) reply.update({{"sellid", sold}, {"zbprice", price}});
  return wanted;
}

// The report shows the count of its last item as that of the book fragments, so they come last.
std::string withFragmentsLast(std::map<int, std::int64_t> items) {
  const auto fragments = items.extract(BOOK_FRAGMENT);
  std::string pairs = pairsOf(items);
  if (fragments) append(pairs, ',', joined(BOOK_FRAGMENT, fragments.mapped()));
  return pairs;
}

void practiseTactics(Call& call, int fights, Json& reply) {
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

void Spoils::gather(Call& call, int stage, Foe foe, bool won) {
  if (foe == Foe::Troops) ++fights;
  if (!won) {
    if (foe == Foe::Troops) experience += STAGES.at(stage).lostExperience;
    return;
  }
  const Victory victory{stage, foe};
  Spoils more = rollSpoils(victory, call.world.chance);
  Loot::run(call, victory, more);
  experience += more.experience;
  coins += more.coins;
  qi += more.qi;
  found.insert(found.end(), more.found.begin(), more.found.end());
}

Json pay(Call& call, const Spoils& spoils) {
  Json reply = Json::object();
  Goods goods = sellUnwanted(call, spoils.found, reply);
  goods.push_back(Good::coin(spoils.coins));
  goods.push_back(Good::of("exp", spoils.experience));
  const Receipt given = give(call, goods);
  reply.update(given.asGains({.gems = "gem", .gear = "md5"}));
  if (!given.items.empty()) reply["items"] = withFragmentsLast(given.items);

  give(call, {Good::of("zhenq", spoils.qi)});
  if (spoils.qi) reply["zhenqi"] = spoils.qi;
  // A ticket that he has sold since the fight began must not keep him from his reward.
  const auto tickets = std::min<std::int64_t>(spoils.tickets, countOf(call.player, TICKET));
  reply.update(spend(call, {Good::item(TICKET, tickets)}).asCosts("xhitems"));
  practiseTactics(call, spoils.fights, reply);

  Json& wheel = call.player.kept["wheel"];
  wheel = std::min(wheel.get<int>() + WHEEL_PER_FIGHT * spoils.fights, MOST_SPINS * SPIN);
  reply.update({{"zpnum", wheel}, {"iszp", wheel >= SPIN ? 1 : 0}});
  return reply;
}

}  // namespace practice
