// Tactics: granted by levels or learned from books, placed on slots, and raised.

#include <algorithm>

#include "practice_server/feature.h"
#include "practice_server/fight/spoils.h"

namespace practice::cultivation {
namespace {

constexpr int TOP_LEVEL = 10, FIRST_STRATEGY = 110'000;
// Indexed by place - 1. Places 1 to 4 are for jids below FIRST_STRATEGY, 5 to 8 for the rest,
// which is why the levels start over at the fifth.
constexpr int SLOT_GATES[] = {5, 12, 22, 32, 20, 28, 36, 40};  // the level that each place needs

struct Study {
  int book, proficiency, coin;
  std::vector<int> aptitudes;
  std::string notes;  // "item,count"; only the last step has them
};
const Table<Study> STUDIES({"Game_warskillxml"}, [](const TableRow& row) {
  return Study{row.number(0), row.number(9), row.number(15), numbersOf(row.text(20)), row.text(22)};
});

// The reference points into the `jn` array, so another push_back may invalidate it, along with any
// row reference taken earlier.
Json& learn(Player& player, int jid) {
  const Json row{{"jid", jid}, {"id", newRowId(player)}, {"sld", 0}, {"place", 0}};
  player.role["jn"].push_back(row);
  return player.role["jn"].back();
}

// The last two digits of a jid are its level, so dividing by 100 compares the tactic alone: 101203
// and 101201 count as the same.
bool knows(const Player& player, int jid) {
  return std::ranges::any_of(player.role.at("jn"), [jid](const Json& row) {
    return row.at("jid").get<int>() / 100 == jid / 100;
  });
}

Json placeTactic(Call& call, int firstPlace) {
  const int place = call.numberIn("p", firstPlace, firstPlace + 3);
  Json& known = call.player.role["jn"];
  Json& row = needRow(known, call.number("id"));
  require(call.player.role["level"] >= SLOT_GATES[place - 1]);
  // The tactic must not be on a slot yet, and its kind must fit the place.
  require(row["place"] == 0 && (row["jid"] >= FIRST_STRATEGY) == (place > 4));

  Json reply{{"p", place}, {"jid", row["jid"]}, {"rid", 0}};
  // The occupant has to be looked up before the new row gets the place, or the search could find
  // the new row itself. `rid` stays 0 if the slot was empty.
  if (Json* displaced = findRow(known, place, "place")) {
    (*displaced)["place"] = 0;
    reply["rid"] = (*displaced)["jid"];
  }
  row["place"] = place;
  return reply;
}

bool isBookOrPill(std::int64_t item) {
  constexpr int PILL = 3, BOOK = 4;  // effects of the catalogue
  return ITEMS.contains(item) && (ITEMS.at(item).effect == PILL || ITEMS.at(item).effect == BOOK);
}

}  // namespace

NEW_LEVEL(tactics) {
  if (level % 5 != 0 || level > 30) return;
  // At level 15 with a headurl of 2 this gives 100,001 + 2,000 + 300 = 102,301, a tactic at level
  // 1.
  const int jid = 100'001 + 1000 * core::toInteger(player.role["headurl"]) + 100 * (level / 5);
  if (!STUDIES.contains(jid) || knows(player, jid)) return;
  // Only the row's id is noted; AFTER(any, grantedTactics) delivers the row with a later reply.
  player.kept["cultivation"]["untold"].push_back(learn(player, jid)["id"]);
}

// The client reads granted tactics only from the game data and from the rewards of fights.
AFTER(any, grantedTactics) {
  const std::string command = call.text("ac");
  const bool rewards =
      command == "s_fuben_reward" || command == "s_fuben_sweep" || command == "s_war_guaji";
  if (!rewards && command != "getGameData") return;
  // Emptied in both cases. After getGameData nothing is added, as the list of tactics is already
  // in the game data; after a fight the rows go into `jn`.
  const Json untold = std::exchange(call.player.kept["cultivation"]["untold"], Json::array());
  if (rewards)
    for (const Json& id : untold) reply["jn"].push_back(needRow(call.player.role["jn"], id));
}

// Bosses drop what the player's growth takes and no shop sells.
LOOT(cultivation) {
  // Each run has its own roll, so one victory can bring several drops or none. The item within a
  // run is then picked at random: {20211, 14, 25} covers 20211 to 20224.
  constexpr struct {
    int first, kinds;  // a run of item ids
    double percent;
  } DROPS[] = {{20211, 14, 25}, {21116, 2, 25}, {21105, 1, 40}, {20011, 4, 15},
               {20001, 4, 5},   {21130, 3, 25}, {21109, 1, 40}};
  if (victory.foe == Foe::Troops) return;
  for (const auto& [first, kinds, percent] : DROPS)
    if (call.world.chance.happens(percent))
      spoils.found.push_back(Good::item(first + call.world.chance.below(kinds)));
}

COMMAND(s_jn_add) {
  return placeTactic(call, 1);
}

COMMAND(s_jn_add2) {
  return placeTactic(call, 5);
}

COMMAND(s_jn_off) {
  Json& row = needRow(call.player.role["jn"], call.number("id"));
  require(row["place"] != 0);
  row["place"] = 0;
  return {{"jid", row["jid"]}};
}

COMMAND(s_jn_up) {
  Json& row = needRow(call.player.role["jn"], call.number("id"));
  const int old = row["jid"], level = old % 100;
  const Study& study = STUDIES.at(old);
  // The proficiency needed is that of the current level, and what exceeds it is kept for the next
  // one.
  require(level < TOP_LEVEL && row["sld"] >= study.proficiency);

  Json reply = spend(call, {Good::coin(study.coin)}, 2).asCosts();
  // Only the step from 9 to 10 also takes the items listed in the notes.
  if (level == TOP_LEVEL - 1) reply.update(spend(call, readPairs(study.notes)).asCosts("needpack"));
  add(row["sld"], -study.proficiency);
  row["jid"] = old + 1;
  reply.update({{"id", row["id"]}, {"jid", old + 1}, {"old", old}, {"needsld", study.proficiency}});
  countDeed(call.player, "s_jn_up");
  reply.update(newsOfTasks(call.player));
  return reply;
}

COMMAND(s_jn_xx) {
  const Study& study = STUDIES.need(call.number("jid"));
  // Whatever level the request names, the tactic is learned at level 1: 101207 becomes 101201.
  const int jid = static_cast<int>(call.number("jid")) / 100 * 100 + 1;
  require(study.book != 0 && !knows(call.player, jid));
  // The required values stand in the order of the Attribute enum from Insight on, so `id` moves
  // along with them; reordering the enum would check the wrong attributes.
  for (int id = static_cast<int>(Attribute::Insight); const int asked : study.aptitudes)
    require(attribute(call.player, Attribute{id++}) >= asked);

  spend(call, {Good::item(study.book)});
  Json reply{{"jid", jid}, {"id", learn(call.player, jid)["id"]}, {"needmj", study.book}};
  countDeed(call.player, "s_jn_xx");
  reply.update(newsOfTasks(call.player));
  return reply;
}

// A book falls apart into fragments of its kind, and a pill into pages of its recipe.
COMMAND_CASE(s_fenjie, bookOrPill, isBookOrPill(call.number("itemid"))) {
  constexpr int FIRST_BOOK = 20211, FIRST_FORMATION = 20225, FIRST_CELESTIAL = 20233;
  const int item = call.number("itemid");
  require(item < FIRST_BOOK || item >= FIRST_FORMATION);  // stratagems are sold instead
  spend(call, {Good::item(item)});
  // After the check above, three ranges remain: below 20211 gives 21120, 20225 to 20232 gives
  // 21116, and from 20233 on 21117.
  const int fragment = item < FIRST_BOOK ? 21120 : item < FIRST_CELESTIAL ? 21116 : 21117;
  Json reply = give(call, {Good::item(fragment, 10)}).asGains();
  reply["itemid"] = item;
  return reply;
}

}  // namespace practice::cultivation
