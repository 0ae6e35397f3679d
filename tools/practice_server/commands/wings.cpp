/*
 * Keeps a player's wings as rows of role["zbWings"]: a first one is given from level 30, others
 * are bought, and a wing is raised by level and by stage and worn or taken off. Three tables hold
 * the prices and gains, while the row holds its progress (lexp, sexp) and its running total of
 * attributes, basabt. Commands change the row first and then call told(), which reads it again for
 * the answer.
 */
#include <algorithm>

#include "practice_server/feature.h"
#include "practice_server/fight/spoils.h"
#include "practice_server/rules/mail.h"

namespace practice::wings {
namespace {

constexpr int FEATHER = 21133, PHOENIX_PLUME = 21134, AT_THE_STAGES_CAP = 4022;
// Indexed by the wing's number less one, so a fourth wing needs an entry here as well as a wider
// range in z_wings_acti.
constexpr const char* OWN_SKILLS[] = {"1,130101", "1,110101", "1,130501"};

struct Wing {
  std::string price;
  int stage, level;
  std::string attributes;
};
const Table<Wing> WINGS({"Game_wingsxml"}, [](const TableRow& row) {
  return Wing{row.text(0), row.number(1), row.number(2), row.text(3)};
});

// Hides the campaign's practice::Stage in this namespace. Price, gain and fullGrowth are for
// leaving the stage; attributes and skill are what a wing receives on reaching it.
struct Stage {
  int maxLevel, fullGrowth;
  std::string price, gain;
  int next;
  std::string attributes, skill;
};
const Table<Stage> STAGES({"Game_wings_stagexml"}, [](const TableRow& row) {
  return Stage{row.number(1), row.number(2), row.text(3), row.text(4),
               row.number(5), row.text(6),   row.text(8)};
});

// Split in the same way: the row of the present level gives the cost of rising, the row of the
// level above gives the attributes.
struct Level {
  std::string price, gain;
  int fullExperience, goldPerItem;
  std::string attributes;
};
const Table<Level> LEVELS({"Game_wings_levelxml"}, [](const TableRow& row) {
  return Level{row.text(0), row.text(1), row.number(2), row.number(3), row.text(4)};
});

Json& needWing(Call& call) {
  return needRow(call.player.role["zbWings"], call.number("id"));
}

Json giveWing(Player& player, int number) {
  const Wing& wing = WINGS.at(number);
  // "itemid" is the kind of wing and "id" this row's own key, by which needWing finds it. "stage"
  // counts from 1, while "stageid" is a key of STAGES; a rise in stage moves both.
  const Json row{{"itemid", number},
                 {"id", newRowId(player)},
                 {"isuse", 0},
                 {"basabt", wing.attributes},
                 {"lv", wing.level},
                 {"lexp", 0},
                 {"sexp", 0},
                 {"stage", 1},
                 {"stageid", wing.stage},
                 {"skillid", OWN_SKILLS[number - 1]},
                 {"othskiid", ""},
                 {"othskidata", ""}};
  player.role["zbWings"].push_back(row);
  return row;
}

// Adds an amount within "least,most" to the counter. True if it has run full and begun anew.
bool fillsUp(Json& counter, const std::string& range, int full, Chance& chance) {
  const std::vector<int> bounds = numbersOf(range);
  // Both ends can be rolled: for "10,20" it adds 10 plus 0 to 10.
  add(counter, bounds.at(0) + chance.below(bounds.at(1) - bounds.at(0) + 1));
  if (counter < full) return false;
  // What exceeds the full mark is carried over: with 100 as full, 95 and a roll of 12 leave 7. One
  // call fills the counter once at most.
  add(counter, -full);
  return true;
}

// Both texts are four pairs of an attribute and its value.
void raiseAttributes(Json& wing, const std::string& gains) {
  std::vector<int> fields = numbersOf(wing.at("basabt"));
  const std::vector<int> added = numbersOf(gains);
  // Values stand at the odd places and are added by position, so both lists must name the
  // attributes in the same order: 1,100,2,50 and 1,10,2,5 give 1,110,2,55.
  for (std::size_t at = 1; at < fields.size(); at += 2) fields[at] += added.at(at);
  wing["basabt"] = listOf(fields);
}

Json told(Call& call, Json reply, std::initializer_list<const char*> keys) {
  const Json& wing = needWing(call);
  for (const char* key : keys) reply[key] = wing.at(key);
  reply.update({{"id", wing.at("id")}, {"abt", abt(call.player)}});
  return reply;
}

}  // namespace

SHARE(wings) {
  for (const Json& wing : player.role.at("zbWings"))
    if (wing.at("isuse") != 0) share.addPairs(wing.at("basabt"));
}

BEFORE(getGameData, firstWing) {
  // An empty list is required, so the gift is not repeated once he has a wing, and a player who
  // has bought one before gets none.
  if (call.player.role.at("level") < 30 || !call.player.role.at("zbWings").empty()) return;
  giveWing(call.player, 1);
  postMail(call.player, call.now,
           {"羽翼初成", "主公已至三十级，赠玄冰翼一对，可到主页的翅膀处佩戴。"});
}

LOOT(wings) {
  if (victory.foe == Foe::Troops) return;
  // Either kind of boss yields one: the plume in stages 3, 6, 9 and so on, the feather in the
  // rest.
  spoils.found.push_back(Good::item(victory.stage % 3 == 0 ? PHOENIX_PLUME : FEATHER));
}

COMMAND(z_wings_acti) {
  const int number = call.numberIn("id", 1, 3);
  // A player can own one wing of each kind, hence the search by "itemid". It comes before the
  // price is taken.
  require(!findRow(call.player.role["zbWings"], number, "itemid"));
  Json reply = spend(call, readGoods(WINGS.at(number).price)).asCosts();
  reply.update({{"id", number}, {"wings", giveWing(call.player, number)}});
  return reply;
}

COMMAND(z_wings_uplv) {
  Json& wing = needWing(call);
  const int now = wing.at("lv");
  require(now < STAGES.at(wing.at("stageid")).maxLevel, AT_THE_STAGES_CAP);
  const Level& level = LEVELS.at(now);
  Good material = readGoods(level.price).at(0);
  std::int64_t lacking = 0;
  // With t = 2, money stands in for missing items. If 10 are needed, 6 are held and goldPerItem is
  // 5, he pays 6 items and 20 money. With t = 1 nothing counts as lacking and the full number is
  // asked for.
  if (call.numberIn("t", 1, 2) == 2)
    lacking = std::max<std::int64_t>(0, material.count - countOf(call.player, material.id));
  material.count -= lacking;
  const Json costs =
      spend(call, {material, Good::money(lacking * level.goldPerItem)}).asCosts("needitem");

  // The price is spent either way; most often it may buy progress without a level.
  if (!fillsUp(wing["lexp"], level.gain, level.fullExperience, call.world.chance))
    return told(call, costs, {"lv", "lexp"});
  wing["lv"] = now + 1;
  raiseAttributes(wing, LEVELS.at(now + 1).attributes);
  return told(call, costs, {"lv", "lexp", "basabt"});
}

COMMAND(z_wings_upstage) {
  Json& wing = needWing(call);
  const Stage& stage = STAGES.at(wing.at("stageid"));
  const Stage& next = STAGES.need(stage.next);
  // Five levels for each stage reached: leaving stage 2 takes level 10.
  require(wing.at("lv") >= 5 * wing.at("stage").get<int>());
  const Json costs = spend(call, readGoods(stage.price)).asCosts("needitem");

  if (!fillsUp(wing["sexp"], stage.gain, stage.fullGrowth, call.world.chance))
    return told(call, costs, {"sexp"});
  std::string skills = wing.at("othskiid");
  // Skills of earlier stages stay in the list, parted by '|'.
  append(skills, '|', next.skill);
  wing.update({{"stageid", stage.next}, {"othskiid", skills}});
  add(wing["stage"], 1);
  raiseAttributes(wing, next.attributes);
  return told(call, costs, {"sexp", "stage", "stageid", "othskiid", "basabt"});
}

COMMAND(z_wings_wear) {
  Json reply = Json::object();
  // Without this check a wing already worn would be found below as the one to take off, and be
  // reported as both off and on.
  require(needWing(call).at("isuse") == 0);
  // Takes off the wing worn so far, since SHARE(wings) adds up whatever is marked as worn.
  if (Json* worn = findRow(call.player.role["zbWings"], 1, "isuse")) {
    (*worn)["isuse"] = 0;
    reply["offWings"] = {{"id", worn->at("id")}, {"isuse", 0}};
  }
  needWing(call)["isuse"] = 1;
  return told(call, reply, {"isuse"});
}

COMMAND(z_wings_off) {
  require(needWing(call).at("isuse") == 1);
  needWing(call)["isuse"] = 0;
  return told(call, Json::object(), {"isuse"});
}

}  // namespace practice::wings
