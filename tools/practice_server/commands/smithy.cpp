/*
 * Melts gear down for `rongl`, pays `rongl` out again for new gear or iron, binds recipes to gear,
 * and puts lost books together. The player's `smithy` record links the calls: it holds the piece
 * on offer and counts of the day's refreshes and exchanges, which set the next price. s_zb_make
 * puts a finished piece into that record, and s_zb_makeok sells that same piece, so the first has
 * to come before the second. Commands take the price with `spend`, hand out goods with `give`, and
 * build the reply from what both return. A loot hook adds recipes to the spoils of some fights.
 */
#include <algorithm>

#include "practice_server/feature.h"
#include "practice_server/fight/spoils.h"

namespace practice::smithy {
namespace {

constexpr int IRON = 21107, RECIPE_KIND = 10;
constexpr int TABLE_SLOTS = 6;
constexpr int MAKING_VALUE = 700, FREE_REFRESHES = 2, REFRESH_GOLD = 20;
constexpr int IRON_PER_EXCHANGE = 100;

// What the catalogue's numbers mean to the smithy.
struct Numbers {
  int smeltValue;                           // what gear yields for each step of its quality
  int gear, iron, gem, silver, set, parts;  // the members of a recipe
};
// The column "number2" is read twice on purpose: it is the smelting value in a row of gear and the
// iron needed in a row of a recipe. Which members mean something depends on the kind of item, so
// check that before using them.
const Table<Numbers> NUMBERS({"Game_itemdataxml", "items/item"}, [](const TableRow& row) {
  return Numbers{row.number("number2"), row.number("number1"), row.number("number2"),
                 row.number("number3"), row.number("number4"), row.number("skillid"),
                 row.number("neednum")};
});

struct LostBook {
  int copies, silver;
  Goods product, materials;
};
// Columns 2 and 3 are joined with a comma and read as one list of pairs, so both kinds of material
// end up in `materials`.
const Table<LostBook> LOST_BOOKS({"Game_yjbsxml"}, [](const TableRow& row) {
  return LostBook{row.number(0), row.number(4), readPairs(row.text(1)),
                  readPairs(row.text(2) + "," + row.text(3))};
});

Json& smithyOf(Call& call) {
  return call.player.kept["smithy"];
}

int gearOfHisLevel(Call& call, int quality) {
  return heroGear(call.player.role.at("level"), quality, 1 + call.world.chance.below(9));
}

void drawOffer(Call& call) {
  const int item = gearOfHisLevel(call, call.world.chance.happens(25) ? 5 : 4);
  // The piece is made in full now and kept, so the one shown is exactly the one that s_zb_makeok
  // hands over.
  const Json offer = makeGear(call.player, item, call.world.chance);
  smithyOf(call)["offer"] = offer;
}

struct Terms {
  int value, gold;
};
Terms nextTerms(Call& call) {
  const int done = smithyOf(call)["exchanges"];
  // The first exchange of the day costs 500 `rongl` and 10 gold; after three exchanges the next
  // costs 500 + 750 = 1250 and 10 + 30 = 40.
  return {500 + 250 * done, 10 + 10 * done};
}

Json toldTerms(Call& call) {
  return {{"needSmel", nextTerms(call).value},
          {"needMoney", nextTerms(call).gold},
          {"rongl", call.player.role.at("rongl")},
          {"meteNum", IRON_PER_EXCHANGE}};
}

Json withTaskNews(Call& call, Json reply) {
  reply.update(newsOfTasks(call.player));
  return reply;
}

}  // namespace

NEW_DAY(smithy) {
  // Only the two counts go back to 0. An offer not yet bought stays for the next day.
  smithyOf(call).update({{"refreshes", 0}, {"exchanges", 0}});
}

COMMAND(s_zb_rl) {
  std::vector<int> ids = numbersOf(call.text("ids"));
  // Zeros are dropped before the count is checked, so 12, 0, 15 counts as two pieces and a list of
  // zeros alone is refused.
  std::erase(ids, 0);
  require(!ids.empty() && ids.size() <= TABLE_SLOTS);

  Json values = Json::array(), gems = Json::array(), iron = Json::array();
  Goods finds;
  for (const int id : ids) {
    // A copy and not a reference, because the piece is still needed for its gems after `spend` has
    // taken the row.
    const Json piece = needRow(call.player.role["zb"], id);
    const int item = piece.at("itemid"), quality = ITEMS.at(item).quality;
    spend(call, {Good::piece(piece)});
    // One value for each piece, in the order of the ids: a smelting value of 40 at quality 3 gives
    // 120. The same number goes into `finds`, so what is told and what is given agree.
    values.push_back(NUMBERS.at(item).smeltValue * quality);
    finds.push_back(Good::of("rongl", values.back()));
    for (const std::string& gem : freeGems(call, piece)) gems.push_back(gem);
    if (call.world.chance.happens(20)) {
      iron.push_back(5 * quality);
      finds.push_back(Good::item(IRON, iron.back()));
    }
    if (call.world.chance.happens(6))
      finds.push_back(Good::item(gearOfHisLevel(call, std::min(quality + 1, 5))));
  }
  const Json newGear = give(call, finds).gear;
  // Counts the pieces and not the command, so melting four at once is four deeds.
  countDeed(call.player, "s_zb_rl", std::ssize(ids));
  return withTaskNews(
      call,
      {{"ids", call.text("ids")}, {"rlz", values}, {"zb", newGear}, {"ys", iron}, {"bs", gems}});
}

COMMAND(s_zb_make) {
  const bool refreshes = call.number("ref") == 1;
  // Read before the count goes up: with two free refreshes, counts 0 and 1 cost nothing and the
  // third refresh costs 20.
  const bool pays = refreshes && smithyOf(call)["refreshes"] >= FREE_REFRESHES;
  Json reply = spend(call, {Good::money(pays ? REFRESH_GOLD : 0)}, 2).asCosts();
  if (refreshes) add(smithyOf(call)["refreshes"], 1);
  // Merely opening the page draws only if nothing is on offer, so a player can't get another piece
  // by opening it again.
  if (refreshes || !smithyOf(call).contains("offer")) drawOffer(call);
  reply.update({{"zb", smithyOf(call).at("offer")},
                {"refnum", smithyOf(call).at("refreshes")},
                {"needrlz", MAKING_VALUE}});
  return reply;
}

COMMAND(s_zb_makeok) {
  const Json offer = smithyOf(call).value("offer", Json::object());
  // The id must be that of the kept offer. If a refresh has replaced the piece that the client
  // shows, the sale is refused instead of giving another piece.
  require(offer.contains("id") && offer.at("id") == call.number("id"));
  spend(call, {Good::of("rongl", MAKING_VALUE)}, 2);
  require(roomInBag(call.player) > 0, 3);
  give(call, {Good::piece(offer)});
  // Without this the same piece could be bought again; the next s_zb_make finds no offer and draws
  // one.
  smithyOf(call).erase("offer");
  return withTaskNews(call, {{"zb", offer}, {"needrlz", MAKING_VALUE}});
}

COMMAND(z_smelExc_mopen) {
  return toldTerms(call);
}

COMMAND(z_smelExc_mexc) {
  const Terms terms = nextTerms(call);
  Json reply = spend(call, {Good::of("rongl", terms.value)}, 2).asCosts();
  reply.update(spend(call, {Good::money(terms.gold)}, 3).asCosts());
  reply.update(give(call, {Good::item(IRON, IRON_PER_EXCHANGE)}).asGains());
  add(smithyOf(call)["exchanges"], 1);
  // Told after the count has gone up, so the reply has the price of the next exchange and not of
  // this one.
  reply.update(toldTerms(call));
  return withTaskNews(call, reply);
}

COMMAND(dz_start) {
  // Must come before the recipe is read, because for another kind of item the same columns hold
  // other things.
  require(ITEMS.need(call.number("itemid")).effect == RECIPE_KIND);
  const int item = call.number("itemid");
  const Numbers& recipe = NUMBERS.at(item);
  Json& piece = needRow(call.player.role["zb"], call.number("id"));
  // The piece must be the very gear that the recipe names and have no effect yet, so a recipe
  // can't replace an earlier one.
  require(piece.at("itemid") == recipe.gear && piece.value("effect", 0) == 0);
  // Goods and silver are spent apart so that each shortage has its own code, 2 or 6.
  spend(call, {Good::item(item), Good::item(IRON, recipe.iron), Good::item(recipe.gem)}, 2);
  spend(call, {Good::coin(recipe.silver)}, 6);

  piece.update({{"effect", recipe.set}, {"effect_num", recipe.parts}});
  countDeed(call.player, "dz_start");
  return withTaskNews(call, {{"id", piece.at("id")},
                             {"itemid", item},
                             {"effect", recipe.set},
                             {"effect_num", recipe.parts},
                             {"needcoin", recipe.silver},
                             {"needbs", recipe.gem},
                             {"needys", recipe.iron},
                             {"zdl", piece.at("status") == 0 ? 0 : power(call.player)},
                             {"abt", abt(call.player)}});
}

COMMAND(s_zz_hecheng) {
  // `t` is both the key of the recipe and the item of which `copies` are used up.
  const LostBook& recipe = LOST_BOOKS.need(call.number("t"));
  Goods costs{Good::coin(recipe.silver), Good::item(call.number("t"), recipe.copies)};
  costs.insert(costs.end(), recipe.materials.begin(), recipe.materials.end());
  Json reply = spend(call, costs).asCosts("needitem");
  reply.update(give(call, recipe.product).asGains());
  return withTaskNews(call, reply);
}

// A boss may drop a recipe for gear of the player's level, once there are sets of that level.
LOOT(recipes) {
  if (victory.foe == Foe::Troops || !call.world.chance.happens(30)) return;
  // Rounds down to a multiple of 5, so level 47 looks for recipes of grade 45. If there are none
  // of that grade, nothing drops.
  const int level = call.player.role.at("level").get<int>() / 5 * 5;
  std::vector<int> recipes;
  for (const auto& [id, item] : ITEMS)
    if (item.effect == RECIPE_KIND && item.grade == level) recipes.push_back(id);
  if (!recipes.empty()) spoils.found.push_back(Good::item(call.world.chance.oneOf(recipes)));
}

}  // namespace practice::smithy
