/*
 * Books recharges by order and answers the activity pages from the figures this leaves behind. The
 * order raises gold, vip experience and level, marks the double rebate of a tier as claimable and
 * counts the days with a payment. Most pages only report such figures; the rebate is claimed by a
 * command, and the pack's goods are handed over when the game data is loaded.
 */
#include <algorithm>
#include <sstream>
#include <stdexcept>

#include "practice_server/feature.h"

// Recharges, and the activities that reward them. All that a player has ever paid counts for these
// activities, and that is his `vipexp`. Only the double rebate and the seven-day pack are paid out.
namespace practice::payback {
namespace {

constexpr std::int64_t PER_YUAN = 200;  // gold, and VIP experience
constexpr std::int64_t WEEK = 7;

struct Tier {
  int yuan, gold;
};
const Table<Tier> TIERS({"Game_payxml", "values/value"}, [](const TableRow& row) {
  return Tier{row.number("money"), row.number("num")};
});
// From each vip level to the experience it takes.
const Table<int> VIP_EXPERIENCE({"Game_vipxml"}, [](const TableRow& row) { return row.number(2); });

const Json& offers(Call& call) {
  return call.world.state("payback");
}

Json& mine(Player& player) {
  return player.kept["payback"];
}

// The double rebate of a tier counts from 1, where the table's ids count from 0.
void noteFirstPurchase(Json& role, int tier) {
  std::string bought = role["payindex"];
  // A tier bought before adds nothing, so its rebate can be claimed once only. The second number
  // of an entry is its state: 1 is claimable, and z_action_payGetItem makes it 2.
  if (std::ranges::count(numbersOf(bought), tier) > 0) return;
  append(bought, ',', tier);
  role["payindex"] = bought;
  role["isPayGetItem"].push_back(joined(tier + 1, 1));
}

std::string dates(const Call& call) {
  // Moves along with the present, so the activities never run out.
  return joined(call.now - DAY, call.now + WEEK * DAY);
}

Json textOf(Call& call, const char* list, std::int64_t activity) {
  return needRow(call.world.news[list], activity).at("text");
}

// The type 2 counts the gold that he has spent, the others his recharges.
Json totals(Call& call, const char* kinds, const char* list) {
  require(offers(call).at(kinds).contains(call.text("t")), 1);
  const Json& kind = offers(call).at(kinds).at(call.text("t"));
  const bool spending = call.number("t") == 2;
  std::string thresholds, rewards;
  for (const Json& tier : kind.at("tiers")) {
    // Recharge tiers are given in yuan but compared with vip experience, so 50 yuan become 10,000.
    // Spending tiers are in gold already.
    append(thresholds, ',', tier.at("at").get<std::int64_t>() * (spending ? 1 : PER_YUAN));
    append(rewards, '_', tier.at("goods"));
  }
  const Json reached =
      spending ? Json(call.player.kept["spent"].value("money", 0)) : call.player.role["vipexp"];
  return {{"actime", dates(call)},
          {"stmoney", thresholds},
          {"desc", rewards},
          {"accon", textOf(call, list, kind.at("activity"))},
          {"ljmoney", reached}};
}

Json daysPaid(Call& call, const char* days, const Json& text) {
  return {{"actiont", dates(call)},
          {"hditemi", listOf(offers(call).at(days), '_')},
          {"accon", text},
          {"paynum", std::min(mine(call.player)["days_paid"].get<std::int64_t>(), WEEK)}};
}

// How many days of the seven-day pack have come; 0 if he hasn't bought it.
std::int64_t packDaysDue(Call& call) {
  // The number of the day of purchase, which counts as the first: bought on day 100, four days are
  // due on day 103 and all seven from day 106.
  const std::int64_t bought = mine(call.player)["pack_bought"];
  return bought == 0 ? 0 : std::min(dayOf(call.now) - bought + 1, WEEK);
}

}  // namespace

ORDER(recharge,
      "YUAN [PLAYER]  he, or else the veteran, pays so much; he sees it at his next login") {
  std::istringstream words(rest);
  std::int64_t yuan = 0;
  std::string name = "veteran";
  // If no name follows, the extraction leaves "veteran" in place; an amount that can't be read
  // becomes 0 and is rejected.
  words >> yuan >> name;
  if (yuan <= 0) throw std::invalid_argument("no amount");
  Player& player = world.player(name);

  add(player.role["money"], yuan * PER_YUAN);
  add(player.role["vipexp"], yuan * PER_YUAN);
  // Every level is tried and the level only ever rises, so one large payment can skip several.
  for (const auto& [level, experience] : VIP_EXPERIENCE)
    if (player.role["vipexp"] >= experience && player.role["vip"] < level)
      player.role["vip"] = level;
  // Only a payment of exactly a tier's price counts for its rebate.
  for (const auto& [id, tier] : TIERS)
    if (tier.yuan == yuan) noteFirstPurchase(player.role, id);
  // Several payments on one day count as one day, so this must come before "last_paid" is set.
  if (mine(player)["last_paid"] != dayOf(now)) add(mine(player)["days_paid"], 1);
  mine(player)["last_paid"] = dayOf(now);
}

COMMAND(z_action_payGetItem) {
  const std::int64_t index = call.number("payIndex");
  // The client counts the tiers from 1, the table from 0.
  const int gold = TIERS.need(index - 1).gold;
  Json& states = call.player.role["isPayGetItem"];
  const auto claimable = std::find(states.begin(), states.end(), joined(index, 1));
  require(claimable != states.end(), 1);
  *claimable = joined(index, 2);
  give(call, {Good::money(gold)});
  return {{"payIndex", index}, {"money", gold}, {"isPayGetItem", states}};
}

COMMAND(s_hd_cum) {
  return totals(call, "totals", "activities");
}

COMMAND(wekt_osa_cum) {
  return totals(call, "opening_totals", "opening_activities");
}

COMMAND(s_hd_sevpay_open) {
  return daysPaid(call, "days", textOf(call, "activities", 1013));
}

COMMAND(wekt_osa_sevpay) {
  return daysPaid(call, "opening_days", textOf(call, "opening_activities", 1003));
}

COMMAND(z_hd_payRank) {
  const Json& role = call.player.role;
  // A copy, so that the player isn't added to the shared rivals.
  std::vector<Json> payers = offers(call).at("rivals");
  if (role.at("vipexp") > 0)
    payers.push_back({{"name", role.at("username")},
                      {"face", role.at("headurl")},
                      {"level", role.at("level")},
                      {"yuan", role.at("vipexp").get<std::int64_t>() / PER_YUAN},
                      {"server", 1}});
  // Highest first. The player was added last, so at equal sums the stable order puts the rivals
  // before him.
  std::ranges::stable_sort(payers, std::greater{},
                           [](const Json& payer) { return payer.at("yuan").get<int>(); });

  Json lines = Json::array();
  for (const Json& payer : payers) {
    std::string line = joined(lines.size() + 1);
    for (const char* field : {"face", "level", "name", "yuan", "server"})
      append(line, '|', payer.at(field));
    lines.push_back(line);
  }
  return {{"info", lines}};
}

COMMAND(z_hd_sevPanBuy) {
  return {{"startTime", call.now - DAY},
          {"endTime", call.now + WEEK * DAY},
          {"content", textOf(call, "activities", 1018)},
          {"data", offers(call).at("sale")}};
}

COMMAND(s_hd_hebdo_open) {
  const Json& pack = offers(call).at("pack");
  return {{"price", pack.at("price")}, {"get", packDaysDue(call)}, {"selli", pack.at("days")}};
}

COMMAND(s_hd_hebdo_buy) {
  // Once bought, the pack always has at least one day due, so it can't be bought again.
  require(packDaysDue(call) == 0, 4);
  require(call.player.role["vip"] >= 3, 2);
  mine(call.player)["pack_bought"] = dayOf(call.now);
  return spend(call, {Good::money(offers(call).at("pack").at("price"))}, 3).asCosts();
}

// No reply of the pack can carry goods, so those that are due arrive with the game data.
BEFORE(getGameData, sevenDayPack) {
  // "pack_days" is how many days have been handed over, and missed ones are made up: with 2 given
  // and 4 due, the entries 2 and 3 follow now.
  const std::int64_t due = packDaysDue(call);
  for (std::int64_t day = mine(call.player)["pack_days"]; day < due; ++day)
    give(call, readGoods(offers(call).at("pack").at("days").at(day)));
  mine(call.player)["pack_days"] = due;
}

}  // namespace practice::payback
