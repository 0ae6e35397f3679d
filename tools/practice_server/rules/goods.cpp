/*
 * Moves currencies, stacks and single pieces in and out of a player's possession. Texts and rows
 * become `Goods`, `spend` or `give` applies them one by one, and the `Receipt` they return is
 * turned into the keys of a reply. Stacks lie in the role as text, which is parsed, changed and
 * written back each time, while gear and tokens are rows. Both functions change the player as they
 * go and rely on a refusal to undo the whole command.
 */
#include "practice_server/rules/goods.h"

#include <algorithm>
#include <stdexcept>

#include "practice_server/lists.h"
#include "practice_server/rules/gear.h"
#include "practice_server/rules/growth.h"
#include "practice_server/rules/items.h"
#include "practice_server/rules/stacks.h"

namespace practice {
namespace {

// The key of the role under which an item of this kind lies.
const char* placeOf(Item::Kind kind) {
  // Indexed by `Item::Kind`, so the order has to follow that enumeration.
  constexpr const char* PLACES[] = {"packdata", "gems", "zb", "wjzb", "tokeni"};
  return PLACES[kind];
}

bool isStacked(Item::Kind kind) {
  return kind == Item::Stackable || kind == Item::Gem;
}

// The role comes before `kept` if both have the key. An unknown key throws an ordinary exception,
// not a refusal with a `ret`.
Json& purse(Player& player, const std::string& currency) {
  if (player.role.contains(currency)) return player.role[currency];
  if (player.kept.contains(currency)) return player.kept[currency];
  throw std::invalid_argument("there is no currency " + currency);
}

// Doesn't check that enough is there; `spend` does so before it calls.
void changeStack(Player& player, int item, std::int64_t change) {
  const Item::Kind kind = ITEMS.at(item).kind;
  Json& text = player.role[placeOf(kind)];
  Stacks stacks(text);
  Stack& stack = stacks[item];
  stack.count += change;
  // A gem's stack needs a luck even when it is new, while other stacks go without.
  if (kind == Item::Gem && !stack.luck) stack.luck = 0;
  text = stacks.text();
}

void noteStack(Receipt& receipt, const Good& good) {
  (ITEMS.at(good.id).kind == Item::Gem ? receipt.gems : receipt.items)[good.id] += good.count;
}

void noteRow(Receipt& receipt, const Json& row) {
  (row.contains("tokid") ? receipt.tokens : receipt.gear).push_back(row);
}

void takePiece(Player& player, const Good& good, int ret, Receipt& receipt) {
  Json& rows = player.role[placeOf(ITEMS.at(good.id).kind)];
  const Json& row = needRow(rows, good.row.at("id"), ret);
  // A flag that the row lacks counts as 0, for hero gear, general gear and tokens don't carry the
  // same ones.
  for (const char* hindrance : {"status", "isuse", "islock"})
    require(row.value(hindrance, 0) == 0, ret);
  // Copies the row as it is now, which may differ from `good.row`. This must precede the erasure,
  // which ends the reference.
  noteRow(receipt, row);
  rows.erase(static_cast<std::size_t>(&row - &rows.front()));
}

void giveCurrency(Player& player, const Good& good, Receipt& receipt) {
  receipt.currencies[good.currency] += good.count;
  if (good.currency == "exp")
    return;  // `give` adds it last, so that the new `abt` is the final one
  Json& amount = purse(player, good.currency);
  add(amount, good.count);
  // With a cap of 100, 90 and a gift of 30 end at 100, while the receipt names 30.
  if (good.currency == "zhenq") amount = std::min(amount, player.role.at("zqmax"));
}

void tellPairs(Json& reply, const std::string& key, const std::map<int, std::int64_t>& counts) {
  if (counts.empty()) return;
  // Continues a list that is already under this key, which lets items and gems share one.
  std::string list = reply.value(key, "");
  append(list, ',', pairsOf(counts));
  reply[key] = list;
}

}  // namespace

Good Good::piece(const Json& row) {
  Good good = item(row.at(row.contains("tokid") ? "tokid" : "itemid"));
  good.row = row;
  return good;
}

// The catalogue decides, not the first word: "pack,21104,2" is an item because 21104 is known, and
// "coin,0,5000" is a currency because 0 isn't. An entry may hold several triples, and an
// incomplete one at its end is ignored.
Goods readGoods(const std::string& triples) {
  Goods goods;
  for (const std::string_view entry : core::split(triples, '|')) {
    const auto fields = core::split(entry, ',');
    for (std::size_t n = 0; n + 2 < fields.size(); n += 3) {
      const std::string kind(fields[n] == "rongyu" ? "rongy" : fields[n]);
      const int id = core::toInteger(fields[n + 1]), count = core::toInteger(fields[n + 2]);
      goods.push_back(ITEMS.contains(id) ? Good::item(id, count) : Good::of(kind, count));
    }
  }
  return goods;
}

Goods readPairs(const std::string& pairs) {
  Goods goods;
  const std::vector<int> numbers = numbersOf(pairs);
  for (std::size_t n = 0; n + 1 < numbers.size(); n += 2)
    goods.push_back(Good::item(numbers[n], numbers[n + 1]));
  return goods;
}

// Equal gems come as separate goods of count 1, and empty sockets are left out.
Goods gemsIn(const Json& gear) {
  Goods goods;
  for (const int gem : numbersOf(gear.value("bs", "")))
    if (gem != 0) goods.push_back(Good::item(gem));
  return goods;
}

Json Receipt::asGains(const GainKeys& keys) const {
  Json reply = levels;
  for (const auto& [currency, count] : currencies) reply[keys.prefix + currency] = count;
  tellPairs(reply, keys.items, items);
  tellPairs(reply, keys.gems, gems);
  for (const Json& row : gear) reply[keys.gear].push_back(row);
  for (const Json& row : tokens) reply[keys.tokens].push_back(row);
  return reply;
}

Json Receipt::asCosts(const std::string& itemsKey) const {
  Json reply = Json::object();
  for (const auto& [currency, count] : currencies) reply["need" + currency] = count;
  tellPairs(reply, itemsKey, items);
  tellPairs(reply, itemsKey, gems);
  return reply;
}

// Each good is checked against what the earlier ones have left, so a currency that is listed twice
// must suffice for both.
Receipt spend(Call& call, const Goods& goods, int ret) {
  Player& player = call.player;
  Receipt receipt;
  for (const Good& good : goods) {
    // A negative count would otherwise add to the purse.
    require(good.count >= 0, ret);
    if (good.count == 0) continue;
    if (!good.currency.empty()) {
      Json& amount = purse(player, good.currency);
      require(amount >= good.count, ret);
      add(amount, -good.count);
      add(player.kept["spent"][good.currency], good.count);
      receipt.currencies[good.currency] += good.count;
    } else if (good.row.is_object()) {
      takePiece(player, good, ret, receipt);
    } else {
      // Gear that is named only by its item id ends here and is refused, as `countOf` returns 0
      // for it.
      require(countOf(player, good.id) >= good.count, ret);
      changeStack(player, good.id, -good.count);
      noteStack(receipt, good);
    }
  }
  return receipt;
}

Receipt give(Call& call, const Goods& goods) {
  Player& player = call.player;
  Receipt receipt;
  for (const Good& good : goods) {
    require(good.count >= 0);
    if (good.count == 0) continue;
    if (!good.currency.empty()) {
      giveCurrency(player, good, receipt);
    } else if (const Item::Kind kind = ITEMS.at(good.id).kind; isStacked(kind)) {
      changeStack(player, good.id, good.count);
      noteStack(receipt, good);
    } else {
      for (std::int64_t n = 0; n < good.count; ++n) {
        // A particular piece keeps its id and its rolls. Otherwise each of the `count` pieces is
        // rolled anew.
        const Json row =
            good.row.is_object() ? good.row : makeGear(player, good.id, call.world.chance);
        player.role[placeOf(kind)].push_back(row);
        noteRow(receipt, row);
      }
    }
  }
  if (receipt.currencies.contains("exp"))
    receipt.levels = gainExperience(player, receipt.currencies["exp"]);
  return receipt;
}

std::int64_t countOf(const Player& player, int item) {
  if (!ITEMS.contains(item) || !isStacked(ITEMS.at(item).kind)) return 0;
  return Stacks(player.role.at(placeOf(ITEMS.at(item).kind)))[item].count;
}

int gemLuck(const Player& player, int gem) {
  return Stacks(player.role.at("gems"))[gem].luck.value_or(0);
}

void setGemLuck(Player& player, int gem, int luck) {
  Stacks stacks(player.role["gems"]);
  stacks[gem].luck = luck;
  player.role["gems"] = stacks.text();
}

std::string pairsOf(const std::map<int, std::int64_t>& counts) {
  std::string pairs;
  for (const auto& [item, count] : counts) append(pairs, ',', joined(item, count));
  return pairs;
}

std::string gemTriples(const Player& player, const std::map<int, std::int64_t>& gems) {
  std::string triples;
  for (const auto& [gem, count] : gems)
    append(triples, '|', joined(gem, count, gemLuck(player, gem)));
  return triples;
}

// Each gem's last digit must be 6 to 9, for it selects the key of its luck: 20076 reads "tsxyz",
// 20067 reads "polxyz".
std::vector<std::string> freeGems(Call& call, const Json& gear) {
  constexpr const char* LUCK_BY_LAST_DIGIT[] = {"tsxyz", "polxyz", "zlxyz", "wlxyz"};  // for 6 to 9
  std::vector<std::string> told;
  for (const Good& gem : gemsIn(gear)) {
    const int luck = gear.value(LUCK_BY_LAST_DIGIT[gem.id % 10 - 6], 0);
    // The gem comes first, so that there is a stack to hold the luck. If the stack has 900 and the
    // gem 300, the stack keeps 900 and the text tells 300.
    give(call, {gem});
    setGemLuck(call.player, gem.id, std::max(luck, gemLuck(call.player, gem.id)));
    told.push_back(joined(gem.id, luck));
  }
  return told;
}

}  // namespace practice
