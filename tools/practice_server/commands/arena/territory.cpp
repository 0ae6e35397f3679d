/*
 * Runs the contest for the three domains, each with a ladder of its own but all sharing one count
 * of attempts. Looking at the domains signs a player up for the daily reward, yet he enters a
 * ladder only with his first fight there. Opponents are chosen by chance near his place, and the
 * new day turns his places into prestige and remembers them as yesterday's.
 */
#include <algorithm>

#include "practice_server/commands/arena/ladders.h"
#include "practice_server/fight/fighters.h"
#include "practice_server/rules/mail.h"

namespace practice::territory {
namespace {

using arena::Holder;
using arena::Ladder;

constexpr int DOMAINS = 3, SERVER_ID = 1, PLACES_LISTED = 30;
constexpr int FEATHER = 21133, PLUME = 21134;  // what wings are raised with

// The first band whose last place isn't passed decides: places 4 to 10 give 50, place 11 gives 40,
// and those after 200 give 10. The place must be at least 1, as 0 would count as the first.
int prestigeOf(int place) {
  constexpr std::pair<int, int> BY_LAST_PLACE[] = {{1, 100}, {2, 70},  {3, 60},   {10, 50},
                                                   {20, 40}, {50, 30}, {100, 25}, {200, 12}};
  for (const auto& [last, prestige] : BY_LAST_PLACE)
    if (place <= last) return prestige;
  return 10;
}

// `surc` is what remains today: with one bought and four used, 5 + 1 - 4 = 2. `buymoney` is the
// price of the next purchase.
Json counts(const Json& mine) {
  const int bought = mine["bought"], used = mine["used"];
  return {{"buyc", bought},
          {"usec", used},
          {"surc", arena::FREE_ATTEMPTS + bought - used},
          {"buymoney", arena::priceOfAttempt(bought)}};
}

Json rowOf(const Holder& holder) {
  return {{"sid", holder.sid},        {"name", holder.name},
          {"serverid", SERVER_ID},    {"headurl", std::to_string(holder.face())},
          {"zhanli", holder.power()}, {"level", holder.model->role.at("level")},
          {"type", holder.type()}};
}

}  // namespace

COMMAND(z_jsrh_open) {
  Json& mine = call.player.kept["territory"];
  mine["takes_part"] = true;
  Json reply = counts(mine);
  for (int domain = 0; domain < DOMAINS; ++domain) {
    const Ladder ladder = Ladder::ofDomain(call.world, domain);
    reply["rankFir"].push_back(rowOf(ladder.at(1)));
    // placeOf doesn't enter him, so today's rank is 0 until he has fought in that domain.
    reply["myRank"].push_back({{"yedayRank", mine["yesterday"][domain]},
                               {"todayRank", ladder.placeOf(call.player.role.at("sid"))}});
  }
  return reply;
}

COMMAND(z_jsrh_buynum) {
  Json& mine = call.player.kept["territory"];
  // The price is taken before the count goes up, while the counts in the reply are read after it.
  Json reply = spend(call, {Good::money(arena::priceOfAttempt(mine["bought"]))}).asCosts();
  add(mine["bought"], 1);
  reply.update(counts(mine));
  return reply;
}

// The opponent holds a place a little higher, and is matched to the player's strength.
COMMAND(z_jsrh_war) {
  Json& mine = call.player.kept["territory"];
  require(counts(mine)["surc"] > 0, 2);
  add(mine["used"], 1);
  Ladder ladder = Ladder::ofDomain(call.world, call.numberIn("t", 0, DOMAINS - 1, 2));
  const int own = ladder.join(call.player);
  // Picks one of the five places ahead, cut off at the top: from place 10 that is 5 to 9, from
  // place 3 only 1 or 2. The leader has nobody ahead and meets the second.
  const int other = own == 1 ? 2 : std::max(1, own - 1 - call.world.chance.below(5));
  const Holder holder = ladder.at(other);

  Side player{hero(call.player, "0")};
  // Only the id, name and face come from the holder; the strength is built from the player, and
  // the blow is then cut to 85 percent.
  Side opponent{peerOf(call.player, holder.sid, holder.name, holder.face(), "other")};
  opponent[0].blow *= 0.85;
  Fight result = fight(player, opponent, call.world.chance);
  arena::logChallenge(call, holder, "domains", !result.won);
  // The leader fights someone below him, so his win must not swap the two.
  if (result.won && other < own) ladder.swap(own, other);
  return result.record;
}

COMMAND(z_jsrh_ranking) {
  const int t = call.numberIn("t", 0, DOMAINS - 1);
  // This window counts the domains backwards: `t` 0 shows domain 2, and 2 shows domain 0.
  // z_jsrh_war takes its `t` as the domain itself.
  const Ladder ladder = Ladder::ofDomain(call.world, DOMAINS - 1 - t);
  Json reply{{"t", t}};
  for (int place = 1; place <= PLACES_LISTED; ++place)
    reply["ranking"].push_back(rowOf(ladder.at(place)));
  return reply;
}

COMMAND(z_jsrh_deklog) {
  // The log lies under `arena`, since logChallenge writes it there for all ladders.
  return {{"log", call.player.kept["arena"]["logs"]["domains"]}};
}

NEW_DAY(territory) {
  Json& mine = call.player.kept["territory"];
  // Reset for everybody, before those who don't take part are left out.
  mine["bought"] = mine["used"] = 0;
  if (mine["takes_part"] == false) return;
  int prestige = 0;
  for (int domain = 0; domain < DOMAINS; ++domain) {
    const int place = Ladder::ofDomain(call.world, domain).placeOf(call.player.role.at("sid"));
    // Written even when it is 0, so that an old rank doesn't stay on show.
    mine["yesterday"][domain] = place;
    if (place > 0) prestige += prestigeOf(place);
  }
  // The places of all domains add up to one mail: 1, 12 and none give 100 + 40 = 140. The feathers
  // and the plume come once, however many domains he holds places in.
  if (prestige == 0) return;
  postMail(call.player, call.now,
           {"江山如画结算",
            "主公昨日逐鹿三域，赏赐在此。",
            {Good::of("sw", prestige), Good::item(FEATHER, 5), Good::item(PLUME)}});
}

}  // namespace practice::territory
