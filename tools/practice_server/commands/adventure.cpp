// The residence's adventures: one in each cycle of four hours, and more for gold.
#include <algorithm>

#include "practice_server/feature.h"
#include "practice_server/fight/fighters.h"
#include "practice_server/fight/records.h"

namespace practice::adventure {
namespace {

// Counted for each player from the start of his own last cycle, not by the clock.
constexpr std::int64_t CYCLE = 4 * HOUR;
constexpr int NO_EVENT = 1, WAITING = 2, SETTLED = 3;
constexpr int FULL_LUCK = 100, RAISE_PRICE = 200, JIYUAN_PILL = 20012, QIYUN_PILL = 20013;

struct Event {
  const char *usual, *better;  // the reward's kind and id; jiyuan is the chance of the better one
  int usualCount, betterCount;
  bool fight = false;
};
// Events are numbered from 1 by their place here, and players' states keep that number, so new
// ones belong at the end. The order's help text names the count as well.
constexpr Event EVENTS[] = {
    {"coin,0", "money,0", 8000, 80},          {"pack,21138", "pack,21138", 2, 5},
    {"coin,0", "pack,21138", 12000, 4, true}, {"pack,20013", "money,0", 1, 120},
    {"pack,21138", "money,0", 2, 100, true},  {"pack,20012", "pack,20012", 1, 2},
    {"coin,0", "pack,21138", 5000, 3},        {"money,0", "money,0", 40, 150},
    {"pack,21138", "pack,21138", 3, 6},       {"pack,20013", "pack,20013", 1, 2},
    {"coin,0", "pack,20012", 10000, 1},       {"money,0", "money,0", 50, 160, true},
    {"pack,20012", "money,0", 1, 120},        {"pack,21138", "pack,20013", 1, 1},
};

int anyEvent(Call& call) {
  return 1 + call.world.chance.below(std::size(EVENTS));
}

// The event that an order has named comes in place of the one that was drawn. 0 is none.
void meet(Call& call, Json& mine, int drawn) {
  Json& ordered = call.world.state("adventure");
  // An order serves one meeting only, as it is erased at once. It is shared by the whole world, so
  // whoever meets an adventure first uses it up.
  const int event = ordered.value("next", drawn);
  ordered.erase("next");
  mine.update({{"event", event}, {"state", event == 0 ? NO_EVENT : WAITING}});
  // The last adventure's reward would otherwise still show in the replies about the new one.
  mine.erase("reward");
}

// The player's state, in a new cycle if his last has run out. His first always brings an event.
Json& stateOf(Call& call) {
  Json& mine = call.player.kept["adventure"];
  const std::int64_t start = mine["qitime"];
  // The new cycle starts now, so cycles missed in between aren't made up: after ten hours away
  // there is one adventure, not two.
  if (call.now - start < CYCLE) return mine;
  mine.update({{"qitime", call.now}, {"gmcount", 0}});
  meet(call, mine, start == 0 || call.world.chance.happens(85) ? anyEvent(call) : 0);
  return mine;
}

// Both kinds of luck are chances in percent, so 0 never hits and 100 always does. If both hit on
// the first event, the 80 of the better reward become 160.
std::string rewardOf(const Event& event, const Json& mine, Chance& chance) {
  const bool better = chance.happens(mine.at("xjiyuan"));
  const int times = chance.happens(mine.at("xqiyun")) ? 2 : 1;
  return better ? joined(event.better, event.betterCount * times)
                : joined(event.usual, event.usualCount * times);
}

}  // namespace

COMMAND(qiyu_open) {
  // A copy, so that the news of the tasks doesn't end up in the player's state.
  Json reply = stateOf(call);
  countDeed(call.player, "qiyu_open");
  reply.update(newsOfTasks(call.player));
  return reply;
}

COMMAND(qiyu_receive) {
  Json& mine = stateOf(call);
  require(mine["state"] == WAITING, 2);
  const Event& event = EVENTS[mine["event"].get<int>() - 1];
  // Drawn before the next line sets the luck to zero, or the luck would never count.
  const std::string reward = rewardOf(event, mine, call.world.chance);
  // Settled before the fight, so a defeat uses up the adventure and the luck as well.
  mine.update({{"state", SETTLED}, {"xjiyuan", 0}, {"xqiyun", 0}});

  Json reply = Json::object();
  if (event.fight) {
    Json record =
        alone(call, troops(call.player, call.player.role.at("curfbid"), call.world.chance));
    if (record.contains("taski")) reply["taski"] = record["taski"];
    record.erase("taski");
    reply["warinfo"] = record;
  } else {
    countDeed(call.player, "qiyu_receive");
    reply.update(newsOfTasks(call.player));
  }
  // The order of the tests matters: without a fight, reading `warinfo` would add an empty one to
  // the reply.
  if (!event.fight || reply["warinfo"]["warresult"] == "win") {
    mine["reward"] = reward;
    reply["get"] = give(call, readGoods(reward)).asGains();
  }
  reply.update(mine);
  return reply;
}

COMMAND(qiyu_reset) {
  Json& mine = stateOf(call);
  // 100 for the first reset of a cycle, 200 for the second, and 800 from the eighth on. The cycle
  // itself runs on, since `qitime` isn't touched.
  const int price = std::min(100 + 100 * mine["gmcount"].get<int>(), 800);
  Json reply = spend(call, {Good::money(price)}, 2).asCosts();
  add(mine["gmcount"], 1);
  meet(call, mine, anyEvent(call));
  reply.update(mine);
  return reply;
}

COMMAND(qiyu_add) {
  const int which = call.numberIn("t", 1, 2);
  const bool withGold = call.numberIn("b", 1, 2) == 2;
  // A reference into the player's state, so the assignment below changes what is kept.
  Json& luck = stateOf(call)[which == 1 ? "xjiyuan" : "xqiyun"];
  require(luck < FULL_LUCK, 3);
  const Good price =
      withGold ? Good::money(RAISE_PRICE) : Good::item(which == 1 ? JIYUAN_PILL : QIYUN_PILL);
  Json reply = spend(call, {price}, 2).asCosts("items");
  // From 10 to 20. The reply tells the full throw even where the cap swallows part of it: 95 and
  // 18 give 100, with 18 told.
  const int added = 10 + call.world.chance.below(11);
  luck = std::min(luck.get<int>() + added, FULL_LUCK);
  reply.update({{"t", which}, {"addrand", added}});
  return reply;
}

ORDER(adventure, "EVENT  the next adventure that anybody meets, from 1 to 14, or 0 for none") {
  // A number out of range is moved to the nearest end, so 20 orders event 14, and `qiyu_receive`
  // can't reach past the table.
  world.state("adventure")["next"] = std::clamp<int>(core::toInteger(rest), 0, std::size(EVENTS));
}

}  // namespace practice::adventure
