/*
 * Runs dungeons that the player fights together with two companions. The request for stage 1 has
 * fightThrough fight all the waves at once and keeps the records with the player; each request,
 * the first included, then reads one of them. The last record clears the run and, after a win,
 * goes through reward, which pays and uses up a try. Wins and bought tries are counted in the
 * role's data and go back to zero on a new day.
 */
#include <algorithm>

#include "practice_server/feature.h"
#include "practice_server/fight/fighters.h"
#include "practice_server/fight/run.h"
#include "practice_server/fight/spoils.h"
#include "practice_server/rules/teams.h"

namespace practice::team_dungeon {
namespace {

constexpr int NO_FIGHT = 2, DIFFICULTIES = 5;
constexpr int FREE_TRIES = 4, MOST_BOUGHT = 3, PRICE_STEP = 40;

struct Difficulty {
  int experience, coins;
  std::vector<int> bosses, drawings;
  int drawingsWon;
};

struct Dungeon {
  std::string name;
  std::vector<Difficulty> difficulties;
};

const Table<Dungeon> DUNGEONS({"Game_map1xml", "fubenlist/fuben"}, [](const TableRow& row) {
  const std::string title = row.text("title");
  // The name is the title up to its first colon, or the whole title if it has none.
  Dungeon dungeon{title.substr(0, title.find(':')), {}};
  for (int index = 0; index < DIFFICULTIES; ++index) {
    const TableRow held{row.id, row.element.first("monster" + std::to_string(index + 1)).value()};
    // A row needs a value for each of the five difficulties, since at() throws on a shorter list.
    dungeon.difficulties.push_back({.experience = numbersOf(row.text("winexp")).at(index),
                                    .coins = numbersOf(row.text("coin")).at(index),
                                    .bosses = numbersOf(held.text("monsterid")),
                                    .drawings = numbersOf(held.text("gettujian")),
                                    .drawingsWon = held.number("gettujianrand")});
  }
  return dungeon;
});

// The bosses are measured against the player, so the difficulty alone decides how hard they are.
Json fightThrough(Call& call, const Difficulty& difficulty, int number) {
  const Json& role = call.player.role;
  Side own = companionsOf(call.world, call.player);
  // sxzd is one more than the last open dungeon, hence the strict comparison. Bought tries add to
  // the four free ones.
  require(own.size() == 2 && role.at("sxzd") > call.number("fbid") &&
              role.at("fbteamwinc") < FREE_TRIES + role.at("fbteambuyc").get<int>(),
          NO_FIGHT);
  own.insert(own.begin(), hero(call.player, role.at("sid")));

  std::vector<Side> waves;
  for (const int id : difficulty.bosses) {
    // waves.size() is the number of bosses already lined up. The second boss of difficulty 3 thus
    // gets 0.35 + 0.45 + 0.05 = 0.85 of the player's power, in which his companions are not
    // counted.
    const double strength = 0.35 + 0.15 * number + 0.05 * waves.size();
    waves.push_back(boss(call.player, id, static_cast<int>(strength * power(call.player))));
  }
  return fightRun(own, waves, call.world.chance, "fbsyc");
}

// Drawings are dealt in turn, so that a few clears complete a set.
Json reward(Call& call, const Difficulty& difficulty) {
  Spoils spoils;
  spoils.experience = difficulty.experience;
  spoils.coins = difficulty.coins;
  Json& dealt = call.player.kept["team"]["drawings_dealt"];
  for (int count = 0; count < difficulty.drawingsWon; ++count) {
    // The counter runs on from clear to clear. With three drawings and two won each time, the
    // first clear gives indexes 0 and 1, the next 2 and 0.
    const std::size_t turn = dealt.get<std::size_t>() % difficulty.drawings.size();
    spoils.found.push_back(Good::item(difficulty.drawings[turn]));
    add(dealt, 1);
  }
  // Tries are counted here, so a lost run costs none.
  add(call.player.role["fbteamwinc"], 1);
  countDeed(call.player, "s_fuben_team");

  Json reply = pay(call, spoils);
  reply["fbteamwinc"] = call.player.role.at("fbteamwinc");
  reply.update(newsOfTasks(call.player));
  return reply;
}

}  // namespace

// Dungeon n is meant for level 20 + 10 n, but the first is open to all.
BEFORE(getGameData, teamDungeons) {
  Json& role = call.player.role;
  // Level 47 gives 1 + 2 = 3, which opens dungeons 1 and 2. The value is set when the game data is
  // loaded, so a level gained later counts from the next load.
  role["sxzd"] = 1 + std::max(1, (role.at("level").get<int>() - 20) / 10);
}

NEW_DAY(teamDungeons) {
  call.player.role.update({{"fbteamwinc", 0}, {"fbteambuyc", 0}});
}

AFTER(s_fuben_reward, teamDungeons) {
  for (const char* counter : {"fbteamwinc", "fbteambuyc"})
    reply[counter] = call.player.role.at(counter);
}

// The whole run is fought when its first stage is asked for. It is paid with its last, once.
COMMAND(s_fuben_team) {
  const Dungeon& dungeon = DUNGEONS.need(call.number("fbid"), NO_FIGHT);
  const int number = call.numberIn("nandu", 1, DIFFICULTIES, NO_FIGHT);
  const Difficulty& difficulty = dungeon.difficulties.at(number - 1);
  const std::string asked = joined(call.number("fbid"), number);
  Json& run = call.player.kept["team"]["run"];
  if (call.number("stage") == 1)
    run = {{"of", asked}, {"stages", fightThrough(call, difficulty, number)}};
  // Later stages must name the same dungeon and difficulty as the stored run. After the last stage
  // the run is empty, so asking again is refused.
  require(run["of"] == asked, NO_FIGHT);

  const int stages = static_cast<int>(run["stages"].size());
  // This has to be a copy, because the run it comes from is cleared below before the record is
  // returned.
  Json record = run["stages"][call.numberIn("stage", 1, stages, NO_FIGHT) - 1];
  record["fbname"] = dungeon.name;
  if (record["islast"] != 1) return record;
  run = Json::object();
  if (record["warresult"] == "win") record.update(reward(call, difficulty));
  return record;
}

COMMAND(s_fuben_zdtzbuy) {
  Json& bought = call.player.role["fbteambuyc"];
  require(bought < MOST_BOUGHT);
  add(bought, 1);
  // The count is already raised, so the three extra tries cost 40, 80 and 120.
  Json reply = spend(call, {Good::money(PRICE_STEP * bought.get<int>())}).asCosts();
  reply["fbteambuyc"] = bought;
  return reply;
}

}  // namespace practice::team_dungeon
