/*
 * Handles the commands that improve gear and the goods used for it: special attributes raised with
 * charms or gold, charms composed into better ones, effects moved between pieces, copies merged
 * into a higher piece, and dark gold entries rerolled. Handlers look up rows under
 * call.player.role, charge through spend and answer with the costs and the new values. Rerolling
 * takes two commands: zb_xl leaves its roll in call.player.kept, and zb_xl_set later applies or
 * drops it.
 */
#include <algorithm>
#include <cmath>
#include <set>

#include "practice_server/feature.h"
#include "practice_server/fight/spoils.h"
#include "practice_server/rules/worn_gear.h"

namespace practice::crafts {
namespace {

struct Enhancing {
  int price;        // a charm's item for hero gear, gold for a general's
  int least, most;  // the bounds of the gain
};
// A request's `t` counts these rows from 1, so their order is part of the protocol. LOOT(charms)
// also takes its item ids from the first two rows.
constexpr Enhancing WITH_CHARMS[] = {{21100, 1, 3}, {21101, 2, 5}, {21102, 6, 6}, {21108, 8, 8}};
constexpr Enhancing FOR_GOLD[] = {{100, 1, 2}, {200, 1, 3}, {500, 3, 3}};

// `count` and `gold` are for one product: with t = 1 and itemNum = 3, 60 of item 21100 and 300
// gold become 3 of item 21101. `vip` is the lowest VIP level allowed.
constexpr struct Composing {
  int source, count, gold, product, vip;
} COMPOSING[] = {
    {21100, 20, 100, 21101, 0}, {21101, 10, 600, 21102, 0}, {21102, 40, 50000, 21108, 17}};

// Indexed by quality - 1, so only qualities up to 4 can be raised. goldPerCopy is charged for each
// of the four copies that the player doesn't hand in.
constexpr struct Raising {
  int silver, goldPerCopy;
} RAISING[] = {{50000, 50}, {250000, 250}, {750000, 1250}, {1500000, 6250}};

constexpr int TRANSFER_SILVER = 50000, COPIES = 4, PROFICIENCY_PER_SCROLL = 10;
constexpr int FIRST_REFINABLE = 3, MOST_ENTRIES = 5;  // entries of dark gold, counted from 1

// Adds a random gain to `sxv` and counts the use in `dhnum`, up to the caller's limit. The + 1
// makes `most` reachable: for {21101, 2, 5} the roll is below 4, so the gain is 2 to 5.
Json enhance(Call& call, Json& piece, const Enhancing& option, int limit) {
  // A missing `dhnum` counts as 0, so a piece that was never enhanced passes; one without a
  // special attribute is refused.
  require(piece.contains("sxid") && piece.value("dhnum", 0) < limit);
  const int gain = option.least + call.world.chance.below(option.most - option.least + 1);
  add(piece["sxv"], gain);
  add(piece["dhnum"], 1);
  return {{"id", piece.at("id")}, {"add", gain}, {"dhnum", piece.at("dhnum")}};
}

// The factor is the sixth number in the list. A short list, or a factor of zero or less, means the
// full price.
double refiningDiscount(const Call& call) {
  const auto discounts = core::splitToKeep(call.world.news.value("discounts", ""), ',');
  const double discount = discounts.size() > 5 ? core::toReal(discounts[5]) : 0;
  return discount > 0 ? discount : 1;
}

std::vector<std::string> darkGoldOf(const Json& piece) {
  return core::splitToKeep(piece.value("anjin", ""), '|');
}

// The roll that awaits the player's choice, by the piece's id.
Json& rollsOf(Call& call) {
  return call.player.kept["refining"];
}

}  // namespace

// The players' files needn't name a special attribute for each piece that may have one.
BEFORE(getGameData, specialAttributes) {
  for (const char* gear : {"zb", "wjzb"})
    for (Json& piece : call.player.role[gear]) giveSpecialAttribute(piece);
}

COMMAND(s_zb_dh) {
  const Enhancing& option = WITH_CHARMS[call.numberIn("t", 1, std::size(WITH_CHARMS)) - 1];
  Json reply = enhance(call, needRow(call.player.role["zb"], call.number("id")), option, 10);
  reply.update(spend(call, {Good::item(option.price)}).asCosts("item"));
  // Both are worked out after enhance has changed the piece, so that they include the gain.
  reply.update({{"zhanli", power(call.player)}, {"abt", abt(call.player)}});
  countDeed(call.player, "s_zb_dh");
  reply.update(newsOfTasks(call.player));
  return reply;
}

COMMAND(wj_zb_dh) {
  const Enhancing& option = FOR_GOLD[call.numberIn("t", 1, std::size(FOR_GOLD)) - 1];
  Json reply = enhance(call, needRow(call.player.role["wjzb"], call.number("id")), option, 3);
  reply.update(spend(call, {Good::money(option.price)}).asCosts());
  reply.update(newsOfWearer(call.player, call.number("wjid")));
  return reply;
}

COMMAND(z_dianHuaFu_compose) {
  const Composing& recipe = COMPOSING[call.numberIn("t", 1, std::size(COMPOSING)) - 1];
  // Kept in 64 bits: 50,000 gold times 1,000,000 is 50,000,000,000, which a 32-bit int can't hold.
  const std::int64_t times = call.numberIn("itemNum", 1, 1'000'000);
  require(call.player.role.at("vip") >= recipe.vip);
  Json reply = spend(call, {Good::item(recipe.source, recipe.count * times),
                            Good::money(recipe.gold * times)})
                   .asCosts("needitem");
  reply.update(give(call, {Good::item(recipe.product, times)}).asGains());
  return reply;
}

COMMAND(dz_zy) {
  Json& source = needRow(call.player.role["zb"], call.number("id"));
  Json& target = needRow(call.player.role["zb"], call.number("id2"));
  // One piece must have an effect and the other none, which also refuses the same id given twice.
  require(source.value("effect", 0) != 0 && target.value("effect", 0) == 0 &&
          source.at("itemid") == target.at("itemid"));
  Json reply = spend(call, {Good::coin(TRANSFER_SILVER)}).asCosts();
  for (const char* key : {"effect", "effect_num"}) {
    // The value has to be copied to the target and the reply before the next line clears it.
    reply[key] = target[key] = source.at(key);
    source[key] = 0;
  }
  reply.update({{"id", source.at("id")}, {"id2", target.at("id")}, {"abt", abt(call.player)}});
  return reply;
}

COMMAND(s_use_canjuan) {
  const int scrolls = call.numberIn("itemc", 1, 1'000'000);
  Json reply = spend(call, {Good::item(BOOK_FRAGMENT, scrolls)}).asCosts();
  std::string pairs;
  // Each placed tactic gets the full amount, not a share of it: 3 scrolls add 30 to every one of
  // them.
  for (Json& tactic : call.player.role["jn"]) {
    if (tactic.at("place") == 0) continue;
    add(tactic["sld"], PROFICIENCY_PER_SCROLL * scrolls);
    append(pairs, ',', joined(tactic["jid"], tactic["sld"]));
  }
  // With no tactic placed the scrolls would bring nothing, so the command is refused.
  require(!pairs.empty());
  reply["jnsld"] = pairs;
  return reply;
}

COMMAND(wj_zb_tp) {
  const std::int64_t id = call.number("zid");
  const int item = needRow(call.player.role["wjzb"], id).at("itemid");
  const int quality = ITEMS.at(item).quality;
  std::vector<int> copies = numbersOf(call.text("ids"));
  // Zeros in `ids` mark empty places; left in, they would lower the gold price as if they were
  // copies.
  std::erase(copies, 0);
  require(quality <= std::ssize(RAISING) && copies.size() <= COPIES);

  const Raising& price = RAISING[quality - 1];
  // At quality 2 with three copies given, this is 250,000 silver and 250 gold for the one that is
  // missing.
  Json reply = spend(call, {Good::coin(price.silver),
                            Good::money(price.goldPerCopy * (COPIES - std::ssize(copies)))})
                   .asCosts();
  Json gems = Json::array();
  for (const int copyId : copies) {
    // A copy by value, because freeGems still needs the row after spend has taken the piece away.
    const Json copy = needRow(call.player.role["wjzb"], copyId);
    require(copyId != id && copy.at("itemid") == item);
    spend(call, {Good::piece(copy)});
    for (const std::string& gem : freeGems(call, copy)) gems.push_back(gem);
  }

  Json& piece = needRow(call.player.role["wjzb"], id);  // only now, for the rows have moved
  piece["itemid"] = item + 10;
  // Integer division rounds the added half down: 101 becomes 151.
  add(piece["zdv"], piece.at("zdv").get<int>() / 2);
  giveSpecialAttribute(piece);
  reply.update({{"pid", id},
                {"ids", call.text("ids")},
                {"itemid", piece.at("itemid")},
                {"sxid", piece.value("sxid", 0)},
                {"sxv", piece.value("sxv", 0)},
                {"zdv", piece.at("zdv")},
                {"bs", piece.value("bs", "0,0,0,0")},
                {"bsxx", gems}});
  reply.update(newsOfWearer(call.player, call.number("wjid")));
  return reply;
}

COMMAND(zb_xl) {
  Json& piece = needGear(call.player, call.number("id"));
  const int item = piece.at("itemid"), entries = std::ssize(darkGoldOf(piece));
  const std::vector<int> asked = numbersOf(call.text("ids"));
  // The set drops repeated numbers, so none is paid for or rolled twice, and sorts them, so
  // checking the first and the last covers all.
  const std::set<int> open(asked.begin(), asked.end());
  require(item == call.number("itemid") && !open.empty() && *open.begin() >= FIRST_REFINABLE &&
          *open.rbegin() <= entries);

  // Entries from the third on that weren't chosen are locked and cost 30 each. With 5 entries and
  // {3, 5} open, 5 - 2 - 2 leaves 1 lock.
  const int locks = entries - (FIRST_REFINABLE - 1) - std::ssize(open);
  const double price = (30 * locks + 2 * ITEMS.at(item).grade) * refiningDiscount(call);
  // Rounding to hundredths before the integer division keeps a product such as 28.999999 from
  // losing a whole gold; a true fraction is still dropped.
  Json reply = spend(call, {Good::money(std::lround(price * 100) / 100)}).asCosts();
  Json roll = Json::object();
  for (const int entry : open)
    roll[std::to_string(entry)] = rollDarkGoldLine(item, call.world.chance);
  // Nothing on the piece changes yet. A second roll replaces one still waiting for the same id.
  rollsOf(call)[call.text("id")] = roll;

  std::string added;
  // An extra entry goes onto the piece at once, whatever the player decides about the roll. It's
  // appended at the end, so the entry numbers in the roll stay right.
  if (entries < MOST_ENTRIES && call.world.chance.happens(35)) {
    added = rollDarkGoldLine(item, call.world.chance);
    piece["anjin"] = piece.value("anjin", "") + "|" + added;
  }
  reply.update({{"id", piece.at("id")}, {"new", roll}, {"add", added}});
  return reply;
}

COMMAND(zb_xl_set) {
  Json& piece = needGear(call.player, call.number("id"));
  require(rollsOf(call).contains(call.text("id")));
  // Copied before the erase, which would leave a reference dangling. The roll is gone whether `t`
  // accepts it (1) or declines it (2), so it can't be applied twice.
  const Json roll = rollsOf(call).at(call.text("id"));
  rollsOf(call).erase(call.text("id"));
  if (call.numberIn("t", 1, 2) == 1) {
    std::vector<std::string> entries = darkGoldOf(piece);
    // Keys count from 1 and the vector from 0: the line under "3" replaces entries[2].
    for (const auto& [entry, line] : roll.items()) entries.at(std::stoi(entry) - 1) = line;
    piece["anjin"] = core::join(entries, "|");
  }
  return {{"id", piece.at("id")}, {"new", piece.at("anjin")}, {"abt", abt(call.player)}};
}

LOOT(charms) {
  // An elite foe drops the second charm of the table, other foes the first, and troops none.
  if (victory.foe != Foe::Troops && call.world.chance.happens(50))
    spoils.found.push_back(Good::item(WITH_CHARMS[victory.foe == Foe::Elite ? 1 : 0].price));
}

}  // namespace practice::crafts
