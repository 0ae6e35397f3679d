#include <algorithm>
#include <utility>

#include "platform/log.h"
#include "practice_server/feature.h"
#include "practice_server/fight/campaign.h"
#include "practice_server/fight/fighters.h"
#include "practice_server/fight/spoils.h"
#include "practice_server/rules/teams.h"

namespace practice::idle_fight {
namespace {

constexpr int NOT_NOW = 1, REFUSED = 2, TOO_POOR = 3, THE_SAME_AGAIN = 77, KNOWN_BY_HEART = 99;

// In seconds.
constexpr std::int64_t FIGHT = 24, REST = 120;
constexpr std::int64_t LONGEST_ABSENCE = 12 * HOUR, QUICK_BATTLE = 2 * HOUR;

constexpr int FREE_TRIES = 3;
constexpr int QUICK_BATTLE_GUIDE = 6;  // the stage at which the guide to quick battles shows

struct Vip {
  int tries, quickBattles;  // how many he may buy a day
};

const Table<Vip> VIPS({"Game_vipxml"}, [](const TableRow& row) {
  return Vip{.tries = row.number(4), .quickBattles = row.number(8)};
});

const Vip& vipOf(const Player& player) {
  return VIPS.lastUpTo(player.role.at("vip"));
}

// The client has records for the first idle fight at four stages, and for three bosses.
bool isKnownByHeart(const Player& player, Foe foe) {
  const int stage = player.role.at("curfbid");
  if (stage <= player.role.at("fubenid")) return false;
  return foe == Foe::Troops ? stage <= 4 && player.kept.at("last_idle_stage") < stage
                            : foe == Foe::Boss && stage <= 3;
}

// Takes one of the day's tries. When none is left he needs a ticket, which is taken when the
// fight's reward is paid.
enum class Entry { None, Try, Ticket };
Entry enter(Call& call) {
  Json& role = call.player.role;
  if (role["curfbid"] >= role["sxfb"]) return Entry::None;
  const bool hasTry = role["winc"] < FREE_TRIES + role["buyc"].get<int>();
  const auto promised = std::ranges::count_if(
      call.player.kept["owed"], [](const Json& fight) { return fight["ticket"] == true; });
  if (!hasTry && countOf(call.player, TICKET) <= promised) return Entry::None;
  if (hasTry) add(role["winc"], 1);
  countDeed(call.player, "s_war_fuben");
  return hasTry ? Entry::Try : Entry::Ticket;
}

// Pays so many seconds of idle fighting at once. The fights are all won or all lost.
Json report(Call& call, std::int64_t seconds) {
  Player& player = call.player;
  const int stage = player.role["curfbid"];
  const bool won = power(player) * 1.5 > MONSTERS.at(STAGES.at(stage).troops).force;
  Spoils spoils;
  while (spoils.fights < seconds / FIGHT) spoils.gather(call, stage, Foe::Troops, won);
  int pieces[5] = {};  // how many there are of each quality
  bool hasItems = false;
  for (const Good& good : spoils.found) {
    if (!good.currency.empty()) continue;
    const Item& item = ITEMS.at(good.id);
    if (item.kind == Item::HeroGear) ++pieces[item.quality - 1];
    if (item.kind == Item::Stackable) hasItems = true;
  }
  // The report shows the count of its last item as that of the fragments, so there must be one.
  if (hasItems && std::ranges::count(spoils.found, BOOK_FRAGMENT, &Good::id) == 0)
    spoils.found.push_back(Good::item(BOOK_FRAGMENT));

  Json reply{{"exp", 0}, {"coin", 0}, {"zbprice", 0}};
  reply.update(pay(call, spoils));
  reply.erase("zhenqi");
  reply.erase("sellid");
  reply.update({{"zhenq", spoils.qi},
                {"warc", spoils.fights},
                {"wart", seconds},
                {"getpz", listOf(pieces)},
                {"curfbid", stage},
                {"kswarc", player.role["kswarc"]}});
  if (!won) reply["ptfail"] = 1;
  reply.update(newsOfTasks(player));
  return reply;
}

}  // namespace

NEW_DAY(tries) {
  call.player.role.update({{"winc", 0}, {"buyc", 0}, {"kswarc", 0}});
  call.player.kept["tries_told"] = false;
}

// Decides a fight. Its reward is owed until the client has shown it and sends s_fuben_reward.
COMMAND(s_war_fuben) {
  if (call.number("t") < 1 || call.number("t") > 3) return {{"ret", UNKNOWN}};
  const Foe foe = static_cast<Foe>(call.number("t"));
  Player& player = call.player;
  Json &role = player.role, &kept = player.kept;
  const int stage = role["curfbid"];
  Entry entry = Entry::None;
  if (foe != Foe::Troops) {
    require(role["failtime"] <= call.now - REST, REFUSED);
    entry = enter(call);
    require(entry != Entry::None, REFUSED);
  }
  call.keepsChanges = true;  // the codes 77 and 99 are fights too

  Json reply;
  bool won = true;
  std::int64_t seconds = FIGHT;
  if (isKnownByHeart(player, foe)) {
    reply = {{"ret", KNOWN_BY_HEART}};
    won = foe == Foe::Troops || stage < 3 || call.number("warres") == 1;
  } else if (foe == Foe::Troops && std::exchange(call.world.repeatsAFight, false)) {
    reply = {{"ret", THE_SAME_AGAIN}};
    won = kept["last_idle_won"];
  } else {
    const Stage& place = STAGES.at(stage);
    Side own{hero(player, "0")};
    Side others = foe == Foe::Troops ? troops(player, stage, call.world.chance)
                                     : boss(player, foe == Foe::Boss ? place.boss : place.elite);
    if (foe == Foe::Troops)
      for (const Fighter& companion : companionsOf(call.world, player)) own.push_back(companion);
    const Fight result = fight(own, others, call.world.chance);
    reply = result.record;
    reply["usef"] = 1;
    won = result.won;
    seconds = 10 + 2 * result.actions;
    if (foe == Foe::Troops) {
      reply["warTime"] = seconds;
      kept["last_idle_won"] = won;
    }
  }
  if (foe == Foe::Troops) kept["last_idle_stage"] = stage;
  kept["idle_since"] = call.now + seconds;
  kept["owed"].push_back(
      {{"stage", stage}, {"foe", foe}, {"won", won}, {"ticket", entry == Entry::Ticket}});
  reply.update(newsOfTasks(player));
  return reply;
}

COMMAND(s_fuben_reward) {
  Json &role = call.player.role, &kept = call.player.kept;
  const Json owed = std::exchange(kept["owed"], Json::array());
  Json reply{{"curfbid", role["curfbid"]}, {"kswarc", role["kswarc"]}};
  Spoils spoils;
  for (const Json& fight : owed) {
    const Foe foe = fight["foe"];
    spoils.gather(call, fight["stage"], foe, fight["won"]);
    if (fight["ticket"]) ++spoils.tickets;
    if (foe == Foe::Troops) continue;
    kept["tries_told"] = false;
    if (!fight["won"]) {
      const Json rest{{"failtime", call.now}, {"bosst", foe}};
      role.update(rest);
      reply.update(rest);
    } else if (foe == Foe::Boss && fight["stage"] > role["fubenid"]) {
      reply["fubenid"] = role["fubenid"] = fight["stage"];
      // A first victory brings a ticket, so a player who keeps winning never runs out of tries.
      spoils.found.push_back(Good::item(TICKET));
    }
  }
  if (std::exchange(kept["tries_told"], true) == false)
    reply.update({{"winc", role["winc"]}, {"buyc", role["buyc"]}});
  if (role["curfbid"] == QUICK_BATTLE_GUIDE && std::exchange(kept["guided"], true) == false) {
    reply["jlfbid"] = QUICK_BATTLE_GUIDE;
    kept["free_quick_battle"] = true;
  }
  if (owed.size() == 1 && spoils.fights == 1) reply["istj"] = 1;
  reply.update(pay(call, spoils));
  return reply;
}

COMMAND(s_fuben_sweep) {
  Json& role = call.player.role;
  if (role["curfbid"] > role["fubenid"] || (role["vip"] < 3 && role["headurl"] != "2"))
    return {{"ret", NOT_NOW}};
  const Entry entry = enter(call);
  if (entry == Entry::None) return {{"ret", NOT_NOW}};
  Spoils spoils;
  spoils.gather(call, role["curfbid"], Foe::Boss, true);
  if (entry == Entry::Ticket) spoils.tickets = 1;
  Json reply = pay(call, spoils);
  reply.update({{"winc", role["winc"]}, {"buyc", role["buyc"]}});
  return reply;
}

COMMAND(s_fuben_map) {
  Json& role = call.player.role;
  const std::int64_t stage = call.number("fbid");
  if (stage < 1 || stage > role["fubenid"].get<int>() + 1 || stage > role["sxfb"] ||
      role["level"] < STAGES.at(stage).needLevel)
    return {{"ret", NOT_NOW}};
  role["curfbid"] = stage;
  return {{"fbid", stage}};
}

COMMAND(s_fuben_buytz) {
  Json& role = call.player.role;
  const int bought = role["buyc"], price = 20 << std::min(bought, 4);
  if (bought >= vipOf(call.player).tries) return {{"ret", NOT_NOW}};
  spend(call, {Good::money(price)}, TOO_POOR);
  role["buyc"] = bought + 1;
  return {{"buyc", bought + 1}, {"needmoney", price}};
}

// `t` 1: what he has won since the last fight that he saw. `t` 2: a quick battle.
COMMAND(s_war_guaji) {
  Json &role = call.player.role, &kept = call.player.kept;
  if (call.number("t") == 1) {
    const std::int64_t since = kept.value("idle_since", call.now - kept["away"].get<int>());
    kept["idle_since"] = std::max(since, call.now);
    // The client begins to fight after its first report, so that one is sent even if it is empty.
    if (call.now - since < FIGHT && kept.value("reported", false)) return {{"ret", NOT_NOW}};
    kept["reported"] = true;
    return report(call, std::clamp<std::int64_t>(call.now - since, 0, LONGEST_ABSENCE));
  }
  if (call.number("t") != 2) return {{"ret", UNKNOWN}};
  const int used = role["kswarc"], price = 45 + 30 * used;
  if (used >= vipOf(call.player).quickBattles) return {{"ret", NOT_NOW}};
  spend(call, {Good::money(price)}, TOO_POOR);
  // The guide says that the next one doesn't count. It costs its gold all the same.
  if (std::exchange(kept["free_quick_battle"], false) == false) role["kswarc"] = used + 1;
  Json reply = report(call, QUICK_BATTLE);
  reply["needmoney"] = price;
  return reply;
}

COMMAND(s_guaji_set) {
  const std::string settings = call.text("set");
  if (settings.size() > 30 || std::ranges::count(settings, ',') != 6 ||
      settings.find_first_not_of("0123456789,") != settings.npos)
    return {{"ret", NOT_NOW}};
  call.player.role["gjset"] = settings;
  return {{"gjset", settings}};
}

// The client couldn't play a record.
COMMAND(errormsg) {
  call.world.complaints.push_back(call.text("errorinfo"));
  platform::log("practice server: the client complains: ", call.text("errorinfo"));
  return Json::object();
}

}  // namespace practice::idle_fight
