// A player's dig stands in his kept["mine"]. The world's state has the highest open level, the
// holders of the next level's bosses, and the made-up "rivals", who dig until they are driven off.

#include <algorithm>
#include <utility>

#include "practice_server/feature.h"
#include "practice_server/fight/fighters.h"
#include "practice_server/fight/records.h"
#include "practice_server/rules/mail.h"

namespace practice::mine {
namespace {

// Bought hours can raise a player's time above four, but a single dig still ends after
// LONGEST_DIG.
constexpr std::int64_t LONGEST_DIG = 4 * HOUR, TIME_A_DAY = 4 * HOUR;
constexpr int FIRST_LEVEL = 40, STEP = 5, BOSSES = 7, METEOR_IRON = 21107;
constexpr int HOURS_TO_BUY = 4, SEIZURES = 10, TRIES = 3;
// These go to the client as "ret", so their order matters: TOO_POOR is 2, USED_UP 3 and NOT_NOW 4.
enum Code { CLOSED = 1, TOO_POOR, USED_UP, NOT_NOW, SEIZURE_LOST = 8 };

struct Level {
  std::vector<int> bosses;
};
const Table<Level> LEVELS({"Game_kuangdongxml"}, [](const TableRow& row) {
  Level level;
  // The columns are taken in the order of the client's "k_num", not of the table: boss 2 comes
  // from column 7.
  for (const int place : {1, 7, 5, 3, 2, 9, 8}) level.bosses.push_back(row.number(place));
  return level;
});

struct Recipe {
  int iron, coins;
};
const Table<Recipe> RECIPES({"Game_itemdataxml", "items/item"}, [](const TableRow& row) {
  return Recipe{row.number("number1"), row.number("number2")};
});

// Levels go in steps of five from 40, and the rows count from 1: level 40 is row 1, 45 is row 2. A
// level between two steps is refused.
const Level& levelOf(std::int64_t level) {
  require(level % STEP == 0, CLOSED);
  return LEVELS.need((level - FIRST_LEVEL) / STEP + 1);
}

int highestOpen(Call& call) {
  return call.world.state("mine")["open"];
}

// When the player's dig ends by itself; 0 if he doesn't dig.
std::int64_t endOf(const Json& dig) {
  // With five hours left, a dig begun at 10:00 ends at 14:00, and one hour remains for another.
  const std::int64_t start = dig.at("start_time"), time = dig.at("curr_time");
  return start == 0 ? 0 : start + std::min(time, LONGEST_DIG);
}

// Each half hour yields one ore, and two in an orange slot.
void endDig(Player& player, std::int64_t now) {
  Json& dig = player.kept["mine"];
  // Makes it harmless to call this for a player who isn't digging, as the hooks below do.
  if (dig["start_time"] == 0) return;
  // Limited to the dig's own end, since it may be settled long after that.
  const std::int64_t dug = std::min(now, endOf(dig)) - dig["start_time"].get<std::int64_t>();
  // The tens of the level pick the ore: 40 and 45 both give 26045, and from 190 on it stays 26195.
  const int ore = 26005 + std::min(dig["level"].get<int>(), 190) / 10 * 10;
  // The division drops a begun half hour: 100 minutes in slot 2 make three half hours and so six
  // ores. Less than 30 minutes sends no mail.
  if (const std::int64_t count = dug / (30 * MINUTE) * (dig["place"] <= 3 ? 2 : 1); count > 0)
    postMail(player, now, {"矿洞所得", "本次开采已毕，矿石随信送上。", {Good::item(ore, count)}});
  // The whole time is used up, including the part that was too short for an ore.
  add(dig["curr_time"], -dug);
  dig.update({{"start_time", 0}, {"level", 0}, {"place", 0}});
}

Json& rivalsOn(Call& call, int level) {
  Json& rivals = call.world.state("mine")["rivals"][std::to_string(level)];
  // A level without rivals gets an empty object, so that callers can iterate over it and erase
  // from it.
  if (rivals.is_null()) rivals = Json::object();
  return rivals;
}

Json slotsOf(Call& call, int level) {
  Json slots = Json::object();
  // A rival's id and start are worked out from his slot: slot 3 of level 45 has the id 31453 and
  // began an hour ago. As the start moves along with the clock, his time never runs out.
  for (const auto& [place, rival] : rivalsOn(call, level).items())
    slots[place] = {{"uname", rival["uname"]},
                    {"sid", std::to_string(31'000 + 10 * level + std::stoi(place))},
                    {"w_time", call.now - 20 * MINUTE * std::stoi(place)},
                    {"w_time_curr", TIME_A_DAY}};
  // Players come after the rivals and take precedence in a slot. A dig that is over but not yet
  // settled, because its owner hasn't called since, is left out.
  for (const Player* player : call.world.roles())
    if (const Json& dig = player->kept.at("mine"); dig["level"] == level && endOf(dig) > call.now)
      slots[dig["place"].dump()] = {{"uname", player->role.at("username")},
                                    {"sid", player->role.at("sid")},
                                    {"w_time", dig["start_time"]},
                                    {"w_time_curr", dig["curr_time"]}};
  return slots;
}

// Fights whoever digs in the slot, and drives him off if he loses.
Fight seize(Call& call, int level, const std::string& place, const std::string& sid) {
  // No role is found for a made-up rival's id, and this is what tells the two cases apart below.
  Player* digger = call.world.changeRole(sid);
  Json& rivals = rivalsOn(call, level);
  Side own{hero(call.player, "0")}, others;
  if (digger) {
    others = {hero(*digger, sid, "other")};
  } else {
    const Json& rival = rivals[place];
    const double strength = rival["strength"];
    Fighter made = peerOf(call.player, sid, rival["uname"], 1 + std::stoi(place) % 8, "other");
    made.blow *= strength;
    // Both are set from the scaled value, so the rival starts the fight with full health.
    made.hp = made.maxHp = static_cast<int>(made.maxHp * strength);
    others = {made};
  }
  Fight result = fight(own, others, call.world.chance);
  if (result.won) rivals.erase(place);
  // The player driven off still gets the ore for the time he dug, by mail.
  if (result.won && digger) endDig(*digger, call.now);
  return result;
}

}  // namespace

BEFORE(any, mine) {
  if (endOf(call.player.kept["mine"]) <= call.now) endDig(call.player, call.now);
}

NEW_DAY(mine) {
  // The dig is settled before the time is refilled, or yesterday's digging would be taken from the
  // new day's four hours. A dig still running keeps its old time. Unused bought hours lapse, as
  // the time is set and not added to.
  Json& dig = call.player.kept["mine"];
  if (endOf(dig) <= call.now) endDig(call.player, call.now);
  if (dig["start_time"] == 0) dig["curr_time"] = TIME_A_DAY;
  dig.update({{"buy", 0}, {"qd", 0}, {"tries", 0}, {"contests", 0}});
}

// No other reply tells the client of "minelv", so it goes on charging by this one.
AFTER(getGameData, mine) {
  call.player.kept["mine"]["told_level"] = call.player.role["minelv"];
}

COMMAND(kuang_chk_end) {
  Json reply = newsOfTasks(call.player);
  reply["openkuang"] = highestOpen(call);
  for (const char* key : {"curr_time", "start_time", "buy", "qd"})
    reply[key] = call.player.kept["mine"][key];
  return reply;
}

COMMAND(kuang_login) {
  const Json& dig = call.player.kept["mine"];
  // One level beyond the highest open one may be looked at: it shows who holds its bosses instead
  // of the slots.
  const int level = call.numberIn("k_index", FIRST_LEVEL, highestOpen(call) + STEP);
  if (level > highestOpen(call))
    return {{"ret", CLOSED},
            {"list", call.world.state("mine")["holders"]},
            {"num", dig["tries"]},
            {"qNum", dig["contests"]}};
  const Json is = dig["place"] == 0 ? Json("false") : Json{{"k_place", dig["place"].dump()}};
  return {{"is", is}, {"info", slotsOf(call, level)}, {"qNum", dig["contests"]}};
}

COMMAND(kuang_wa) {
  Json &dig = call.player.kept["mine"], &role = call.player.role;
  const int level = call.numberIn("k_index", FIRST_LEVEL, highestOpen(call));
  const int place = call.numberIn("k_place", 1, 9);
  // The campaign must have come far enough: level 40 needs a "fubenid" of 18, level 45 one of 20,
  // level 50 one of 22.
  require(level % STEP == 0 && role["fubenid"] >= (level - FIRST_LEVEL) / STEP * 2 + 18, CLOSED);
  require(dig["start_time"] == 0 && dig["curr_time"] > 0, NOT_NOW);
  // The fee is due before any fight for the slot, and is lost with it.
  Json reply = spend(call, {Good::coin(place <= 3 ? 30'000 : 25'000)}, TOO_POOR).asCosts();
  reply["info"] = "no";

  const std::string key = std::to_string(place);
  // A snapshot from before the fight; seize changes the rivals and digs from which it was made.
  if (const Json slots = slotsOf(call, level); slots.contains(key)) {
    require(dig["qd"] < SEIZURES, USED_UP);
    add(dig["qd"], 1);
    const Fight result = seize(call, level, key, slots[key]["sid"]);
    reply["info"] = result.record;
    if (!result.won) {
      // The reply bears an error code, yet the fee and the counted seizure are meant to stand.
      call.keepsChanges = true;
      reply["ret"] = SEIZURE_LOST;
      return reply;
    }
  }
  dig.update({{"start_time", call.now}, {"level", level}, {"place", place}});
  role["minelv"] = std::max(role["minelv"].get<int>(), level);
  countDeed(call.player, "kuang_wa");
  reply.update(newsOfTasks(call.player));
  reply["start_time"] = call.now;
  return reply;
}

COMMAND(kuang_stop) {
  Json& dig = call.player.kept["mine"];
  require(dig["start_time"] != 0, NOT_NOW);
  // Updates the same object that dig refers to, so the reply shows the time left after the
  // deduction.
  endDig(call.player, call.now);
  return {{"shengyu_time", dig["curr_time"]}};
}

COMMAND(kuang_buy_time) {
  Json& dig = call.player.kept["mine"];
  require(dig["buy"] < HOURS_TO_BUY, USED_UP);
  // Counted before the price is worked out, so the four hours cost 50, 100, 150 and 200. Time
  // bought during a dig also prolongs it, up to LONGEST_DIG.
  add(dig["buy"], 1);
  add(dig["curr_time"], HOUR);
  Json reply = spend(call, {Good::money(50 * dig["buy"].get<int>())}, TOO_POOR).asCosts();
  reply["curr_buy_num"] = dig["buy"];
  return reply;
}

COMMAND(kuang_boss_start) {
  Json &dig = call.player.kept["mine"], &world = call.world.state("mine");
  const int level = highestOpen(call) + STEP, number = call.numberIn("k_num", 1, BOSSES, NO_FIGHT);
  const int monster = levelOf(level).bosses.at(number - 1);
  // Turns away a client whose screen is out of date, for instance because another player has
  // opened the level meanwhile.
  require(call.number("k_index") == level && call.number("bossid") == monster, NO_FIGHT);

  const std::string key = std::to_string(number);
  Json costs = Json::object();
  // A boss without a holder costs one of the day's three tries; one that is held costs money
  // instead, 1000 at first and twice as much each time: 2000, 4000. Both are charged before the
  // fight, whatever its result.
  if (world["holders"].contains(key)) {
    costs = spend(call, {Good::money(1000LL << dig["contests"].get<int>())}, TOO_POOR).asCosts();
    add(dig["contests"], 1);
  } else {
    require(dig["tries"] < TRIES, USED_UP);
    add(dig["tries"], 1);
  }
  Json record = alone(call, boss(call.player, monster));
  record.update(costs);
  if (record["warresult"] == "win")
    world["holders"][key] = {{"uname", call.player.role["username"]},
                             {"sid", call.player.role["sid"]}};
  // The seventh boss to find a holder opens the level for everyone, and the holders start afresh
  // for the one after it.
  if (world["holders"].size() == BOSSES)
    world.update({{"open", level}, {"holders", Json::object()}});
  return record;
}

COMMAND(kuang_boss_rank) {
  Json list = Json::object();
  for (const auto& [number, holder] : call.world.state("mine")["holders"].items())
    list[number] = {{"username", holder["uname"]}};
  return {{"list", list}};
}

COMMAND(zb_hc) {
  constexpr int ORE = 13, VIP_TO_CHOOSE = 5;
  const Item& ore = ITEMS.need(call.number("itemid"));
  const int id = static_cast<int>(call.number("itemid")), chosen = call.numberIn("p", 0, 9);
  require(ore.effect == ORE, CLOSED);
  require(roomInBag(call.player) > 0 && (chosen == 0 || call.player.role["vip"] >= VIP_TO_CHOOSE),
          NOT_NOW);
  // Charges by the level the client last heard of, so that the price matches what it shows;
  // without one, the role's present level counts.
  const int level = call.player.kept["mine"].value("told_level", call.player.role["minelv"]);
  // At level 50, ore of grade 50 or more takes ten pieces, grades 45 to 49 five, and lower ones a
  // single piece.
  const int pieces = ore.grade >= level ? 10 : ore.grade >= level - STEP ? 5 : 1;
  const auto [iron, coins] = RECIPES.at(id);
  spend(call, {Good::item(id, pieces), Good::item(METEOR_IRON, iron), Good::coin(coins)}, TOO_POOR);

  Chance& chance = call.world.chance;
  // 0 leaves the position to chance, from 1 to 9.
  const int position = chosen != 0 ? chosen : 1 + chance.below(9);
  const int quality = chance.happens(25) ? 5 : 4;
  const Receipt made = give(call, {Good::item(heroGear(ore.grade, quality, position))});
  return {{"zb", made.gear.at(0)},
          {"needys", iron},
          {"kid", id},
          {"needNum", pieces},
          {"needcoin", coins}};
}

}  // namespace practice::mine
