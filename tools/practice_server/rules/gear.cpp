/*
 * Makes new pieces of gear and tokens and finds the worn or stored ones. `makeGear` rolls a row
 * from the item's score, quality and position, and takes its id from a counter in `kept`. Some
 * traits follow from that id and not from chance, so the same id and item lead to the same special
 * attribute.
 */
#include "practice_server/rules/gear.h"

#include <string>
#include <utility>

#include "practice_server/lists.h"
#include "practice_server/rules/items.h"

namespace practice {
namespace {

// By position: the id of the main attribute, and its value for each point of the piece's score.
constexpr std::pair<int, double> HERO_GEAR[] = {{10, 0.16}, {9, 0.16}, {17, 0.07},
                                                {9, 0.3},   {7, 0.05}, {10, 0.22},
                                                {11, 0.22}, {5, 1.2},  {15, 0.04}};
constexpr std::pair<int, double> GENERAL_GEAR[] = {{1, 0.03}, {2, 0.04}, {4, 0.04}, {3, 0.04}};
constexpr int FURTHER_ATTRIBUTES[] = {1, 2, 3, 4, 13, 14, 15, 16};
constexpr int SPECIAL_ATTRIBUTES[] = {18, 19, 20, 21, 24, 26}, DARK_GOLD_RATES[] = {40, 41, 42, 43};

Json makeToken(int id, int item) {
  return {{"id", id},   {"tokid", item}, {"stone", "0,0,0,0,0,0,0"}, {"tokexp", 0},
          {"tokme", 0}, {"refinec", 0},  {"addv", "0,0,0,0"},        {"isuse", 0}};
}

}  // namespace

// One counter serves all kinds of rows, and numbers of deleted rows aren't used again.
int newRowId(Player& player) {
  add(player.kept["last_row_id"], 1);
  return player.kept["last_row_id"];
}

Json makeGear(Player& player, int item, Chance& chance) {
  const Item& kind = ITEMS.at(item);
  const int id = newRowId(player);
  // Tokens leave before the tables below are indexed by position.
  if (kind.kind == Item::Token) return makeToken(id, item);

  // The 1 keeps a weak piece from getting 0. A score of 1000 with a share of 0.16 gives about 145
  // to 177.
  const auto roll = [&](double share) {
    return 1 + static_cast<int>(kind.score * share * chance.between(0.9, 1.1));
  };
  const auto [main, share] =
      kind.kind == Item::HeroGear ? HERO_GEAR[kind.position - 1] : GENERAL_GEAR[kind.position - 1];
  Json row{{"id", id},       {"itemkey", std::to_string(id)},
           {"itemid", item}, {"status", 0},
           {"zd", main},     {"zdv", roll(share)},
           {"bs", "0,0,0,0"}};
  // Walks round the list from a random start, so that no attribute comes twice on a piece. Quality
  // 5 gets three: if `first` is 6, they are 16, 1 and 2.
  const int first = chance.below(std::size(FURTHER_ATTRIBUTES));
  for (int n = 1; n <= kind.quality - 2; ++n) {
    row["zd" + std::to_string(n)] = FURTHER_ATTRIBUTES[(first + n) % std::size(FURTHER_ATTRIBUTES)];
    row["zdv" + std::to_string(n)] = roll(0.03);
  }
  giveSpecialAttribute(row);
  if (kind.kind == Item::HeroGear && kind.quality == 5 && id % 3 == 0)
    row["anjin"] = joined(main, 1, 0, roll(share / 3)) + "|0|" + rollDarkGoldLine(item, chance);
  return row;
}

// Does nothing if the row has its `sxid` already, so it may be called repeatedly. Hero gear needs
// quality 4, other gear 5. The id 10 gives 10 % 6 = 4, hence attribute 24.
void giveSpecialAttribute(Json& row) {
  const Item& kind = ITEMS.at(row.at("itemid"));
  if (row.contains("sxid") || kind.quality < (kind.kind == Item::HeroGear ? 4 : 5)) return;
  row["sxid"] = SPECIAL_ATTRIBUTES[row.at("id").get<int>() % std::size(SPECIAL_ATTRIBUTES)];
}

// A rate puts its amount, 1 to 5, in the third field. A plain attribute puts 1 plus 1 to 4 percent
// of the score in the fourth.
std::string rollDarkGoldLine(int item, Chance& chance) {
  if (chance.happens(25)) return joined(chance.oneOf(DARK_GOLD_RATES), 0, 1 + chance.below(5), 0);
  const int attribute = chance.oneOf(FURTHER_ATTRIBUTES);
  return joined(attribute, 0, 0,
                1 + static_cast<int>(ITEMS.at(item).score * chance.between(0.01, 0.04)));
}

Json& needGear(Player& player, std::int64_t id, int ret) {
  Json* heroGear = findRow(player.role["zb"], id);
  return heroGear ? *heroGear : needRow(player.role["wjzb"], id, ret);
}

// Can be negative, since `give` adds gear even to a full bag.
int roomInBag(const Player& player) {
  int room = player.role.at("bagmax");
  for (const Json& row : player.role.at("zb"))
    if (row.at("status") == 0) --room;
  return room;
}

}  // namespace practice
