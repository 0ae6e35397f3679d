/*
 * Runs the three arena contests: a personal ladder and a ladder for each nation, where winning a
 * challenge trades places, and a team contest ranked by points alone. Opening a ladder enters the
 * player on it and marks him for the daily reward mail; a challenge then uses an attempt, fights,
 * writes the holder's log and swaps the two places. Attempts are counted per contest in
 * `kept.arena` and start again each day, while team points run by the week and are paid out once
 * the stored week has passed.
 */
#include <algorithm>

#include "practice_server/commands/arena/ladders.h"
#include "practice_server/fight/fighters.h"
#include "practice_server/fight/records.h"
#include "practice_server/rules/mail.h"
#include "practice_server/rules/people.h"
#include "practice_server/rules/teams.h"

namespace practice::arena {
namespace {

// These values come in as the client's `t` and, less one, index the attempt counters, so
// renumbering them breaks both.
enum LadderKind { PERSONAL = 1, SAME_NATION, TEAM };
constexpr int OPPONENTS_OFFERED = 8, FULL_TEAM = 3, POINTS_OF_A_WIN = 30, BEST_TEAM_POINTS = 1500;

struct Bracket {
  int start, end, money, coin, teamCoin, nationCoin, honour, prestige;
};
const Table<Bracket> BRACKETS({"Game_leaderpvpxml", "datas/data", nullptr},
                              [](const TableRow& row) {
                                // Bracket is filled by position, so this order must follow its
                                // fields: `coin1` lands in teamCoin and `coin2` in nationCoin.
                                return Bracket{row.number("start"),  row.number("end"),
                                               row.number("money"),  row.number("coin"),
                                               row.number("coin1"),  row.number("coin2"),
                                               row.number("rongyu"), row.number("shengwang2")};
                              });

// Both ends of a bracket are inclusive. A place that no bracket covers gets one whose rewards are
// all 0.
Bracket bracketOf(int place) {
  for (const auto& [id, bracket] : BRACKETS)
    if (bracket.start <= place && place <= bracket.end) return bracket;
  return {};
}

// Returns the stored counter itself, so that callers can raise it in place.
Json& bought(Call& call, int kind) {
  return call.player.kept["arena"]["bought"][kind - 1];
}

Json& used(Call& call, int kind) {
  return call.player.kept["arena"]["used"][kind - 1];
}

// Purchases raise the day's limit instead of lowering the used count. With two bought the limit is
// 5 + 2, so the seventh attempt passes and the eighth fails with `ret`.
void useAttempt(Call& call, int kind, int ret) {
  require(used(call, kind) < FREE_ATTEMPTS + bought(call, kind).get<int>(), ret);
  add(used(call, kind), 1);
}

std::string recordOf(const Ladder& ladder, int place, LadderKind kind) {
  const Holder holder = ladder.at(place);
  const std::string who = joined(place, holder.sid, holder.name, holder.face());
  return kind == PERSONAL ? joined(who, holder.type(), holder.power())
                          : joined(who, holder.power());
}

// Joining gives a newcomer the last place, so `own` is at least 1 here. The mark set next is what
// the new day's payout looks for.
Json openLadder(Call& call, Ladder& ladder, LadderKind kind) {
  const int own = ladder.join(call.player);
  call.player.kept["arena"][kind == PERSONAL ? "in_personal" : "in_nation"] = true;
  Json reply{{"buyc", bought(call, kind)}, {"dekc", used(call, kind)}, {"myrank", own}};
  std::string list;
  // Offers up to eight places directly ahead, best first: from place 20 these are 12 to 19, from
  // place 5 only 1 to 4.
  for (int place = std::max(1, own - OPPONENTS_OFFERED); place < own; ++place)
    append(list, '|', recordOf(ladder, place, kind));
  if (own == 1)
    reply["isfrist"] = 1;
  else
    reply["list"] = list;
  return reply;
}

// The ladder is passed by value, but its list is a reference into the world's state, so a swap
// made on this copy lasts.
Json challenge(Call& call, Ladder ladder, LadderKind kind) {
  useAttempt(call, kind, 2);
  const int own = ladder.join(call.player), other = ladder.placeOf(call.text("btzsid"));
  // placeOf gives 0 for somebody who isn't on this ladder. Requiring a place ahead of the player's
  // keeps a win from moving him down.
  require(other != 0 && other < own);
  // Taken before the swap, after which this place belongs to the player; the log below must still
  // go to the one he challenged.
  const Holder holder = ladder.at(other);
  Side player{hero(call.player, "0")}, opponent{holder.fighter()};
  Fight result = fight(player, opponent, call.world.chance);
  logChallenge(call, holder, kind == PERSONAL ? "personal" : "nation", !result.won);
  result.record[kind == PERSONAL ? "nowrank" : "tgnowrank"] = result.won ? other : own;
  if (result.won) {
    constexpr int SILVER = 2000, PRESTIGE = 5;
    ladder.swap(own, other);
    give(call, {Good::coin(SILVER), Good::of("sw", PRESTIGE)});
    result.record.update({{"coin", SILVER}, {"addsw", PRESTIGE}});
  }
  return result.record;
}

// The team ladder's weeks end on Sunday at 21:00 in China.
std::int64_t weekOf(std::int64_t time) {
  // Day 0 of Unix time was a Thursday, so three days and 13 hours later it was Sunday 13:00 UTC,
  // which is 21:00 in China. Shifting by that much makes the division step at that moment.
  return (time - 3 * DAY - 13 * HOUR) / (7 * DAY);
}

int teamPlaceOf(int points) {
  // Each win short of 1500 points costs one place, rounded up: 1500 gives place 1, 1470 gives 1 +
  // 59 / 30 = 2, and a single win of 30 gives 1 + 1499 / 30 = 50. No points means no place,
  // written as 0.
  return points == 0 ? 0 : 1 + std::max(0, BEST_TEAM_POINTS - points + 29) / 30;
}

// His team's points, which are settled from the first week in which he has looked at them.
Json& teamPoints(Call& call) {
  // Stamps the current week over the stored one, so teamLadderWeek must have settled a past week
  // before this runs, or that week's reward would be lost.
  Json& team = call.player.kept["arena"]["team"];
  team["week"] = weekOf(call.now);
  return team;
}

}  // namespace

COMMAND(s_rodeo_open) {
  Ladder ladder = Ladder::personal(call.world);
  Json reply = openLadder(call, ladder, PERSONAL);
  reply["rank1"] = recordOf(ladder, 1, PERSONAL);
  return reply;
}

COMMAND(s_rodeo_tgopen) {
  Ladder ladder = Ladder::ofNation(call.world, call.player);
  Json reply = openLadder(call, ladder, SAME_NATION);
  std::string podium;
  for (int place = 1; place <= 3; ++place) {
    const Holder holder = ladder.at(place);
    append(podium, ',', joined(place, holder.sid, holder.name, holder.face()));
  }
  reply["rank3"] = podium;
  return reply;
}

COMMAND(s_rodeo_individual) {
  return challenge(call, Ladder::personal(call.world), PERSONAL);
}

COMMAND(s_rodeo_tgindividual) {
  return challenge(call, Ladder::ofNation(call.world, call.player), SAME_NATION);
}

COMMAND(s_rodeo_zudui_open) {
  const Json team = teamPoints(call);
  // No order of teams is stored. The player himself is shown as first once his points reach place
  // 1; until then one fixed person from the starting people fills the spot.
  const Holder first =
      Holder::of(call.world, teamPlaceOf(team["points"]) == 1
                                 ? call.player.role.at("sid").get<std::string>()
                                 : std::to_string(FIRST_PERSON_ID + PEOPLE_AT_START - 2));
  return {{"first_name", first.name},
          {"first_sid", first.sid},
          {"pic", std::to_string(first.face())},
          {"currscore", team["points"]},
          {"befscore", team["last_points"]},
          {"befrank", teamPlaceOf(team["last_points"])},
          {"currbuy", bought(call, TEAM)},
          {"currtz", used(call, TEAM)}};
}

COMMAND(s_rodeo_zudui) {
  const std::vector<const Player*> mates = teamMates(call.world, call.player);
  // Checked before an attempt is used. It also guarantees the two mates that are indexed below.
  require(std::ssize(mates) + 1 >= FULL_TEAM, 3);
  useAttempt(call, TEAM, 4);
  Side own{hero(call.player, "0")};
  for (const Player* role : {mates[0], mates[1]}) {
    const Holder mate = Holder::of(call.world, role->role.at("sid"));
    own.push_back(peerOf(call.player, mate.sid, mate.name, mate.face(), "self"));
  }
  Side others;
  for (const int face : {3, 5, 7}) others.push_back(stranger(call.player, face, "other"));
  Fight result = fight(own, others, call.world.chance);
  Json& points = teamPoints(call)["points"];
  // A loss costs no points, so fifty wins within a week reach first place.
  if (result.won) add(points, POINTS_OF_A_WIN);
  result.record["score"] = points;
  return {{"info", result.record}};
}

COMMAND(s_rodeo_tzbuy) {
  const int kind = call.numberIn("t", PERSONAL, TEAM);
  // The price depends on the purchases made before this one, so it is taken before the counter
  // goes up: 10 for the first, 30 for the second.
  Json reply = spend(call, {Good::money(priceOfAttempt(bought(call, kind)))}).asCosts();
  add(bought(call, kind), 1);
  reply.update({{"t", kind}, {"buyc", bought(call, kind)}, {"dekc", used(call, kind)}});
  return reply;
}

COMMAND(s_rodeo_log) {
  const bool personal = call.numberIn("t", PERSONAL, SAME_NATION) == PERSONAL;
  return {{"log", call.player.kept["arena"]["logs"][personal ? "personal" : "nation"]}};
}

// A ladder pays those who have opened it.
NEW_DAY(arena) {
  Json& mine = call.player.kept["arena"];
  // One counter for each LadderKind, in its order.
  mine["bought"] = mine["used"] = Json::array({0, 0, 0});
  if (mine["in_personal"] == true) {
    // He is already on the ladder if he has opened it, so join merely finds his place. The mark
    // isn't cleared, so later days pay as well.
    const int place = Ladder::personal(call.world).join(call.player);
    const Bracket earned = bracketOf(place);
    postMail(
        call.player, call.now,
        {"个人竞技结算",
         "主公名列个人竞技第" + std::to_string(place) + "名，赏赐在此。",
         {Good::coin(earned.coin), Good::money(earned.money), Good::of("rongy", earned.honour)}});
  }
  if (mine["in_nation"] == true) {
    const int place = Ladder::ofNation(call.world, call.player).join(call.player);
    const Bracket earned = bracketOf(place);
    postMail(call.player, call.now,
             {"同国竞技结算",
              "主公名列本国第" + std::to_string(place) + "名，赏赐在此。",
              {Good::coin(earned.nationCoin), Good::of("sw", earned.prestige)}});
  }
}

BEFORE(any, teamLadderWeek) {
  Json& team = call.player.kept["arena"]["team"];
  // Week 0 means that he has not looked at his team's points yet, so there is nothing to settle.
  if (team["week"] == 0 || team["week"] == weekOf(call.now)) return;
  const int points = team["points"], place = teamPlaceOf(points);
  // The points were copied above because this replaces the whole record. However many weeks have
  // gone by, they are settled once, and the new stamp stops a second payment.
  team = {{"week", weekOf(call.now)}, {"points", 0}, {"last_points", points}};
  if (place == 0) return;
  postMail(call.player, call.now,
           {"组队竞技结算",
            "贵队上周名列第" + std::to_string(place) + "名，赏赐在此。",
            {Good::coin(bracketOf(place).teamCoin)}});
}

}  // namespace practice::arena
