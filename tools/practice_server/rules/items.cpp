/*
 * Loads the item table into ITEMS, settling each row's kind once for the code that hands out
 * goods, and composes the ids of hero gear from level, quality and position.
 */
#include "practice_server/rules/items.h"

#include <algorithm>

namespace practice {
namespace {

// The item type is asked before the effect, so gear stays gear whatever a tap on it does. A row
// that fits no case is Stackable.
Item::Kind kindOfItem(const TableRow& row) {
  constexpr int GEM = 2, TOKEN = 7;  // effects; the book fragment has a token's, but a lower grade
  if (row.text("itemtype") == "wear") return Item::HeroGear;
  if (row.text("itemtype") == "wjwear") return Item::GeneralGear;
  if (row.number("effect") == GEM) return Item::Gem;
  if (row.number("effect") == TOKEN && row.number("grade") == 2) return Item::Token;
  return Item::Stackable;
}

}  // namespace

const Table<Item> ITEMS({"Game_itemdataxml", "items/item"}, [](const TableRow& row) {
  return Item{.kind = kindOfItem(row),
              .title = row.text("title"),
              .effect = row.number("effect"),
              .quality = row.number("type"),
              .grade = row.number("grade"),
              .position = row.number("position"),
              .sockets = row.number("hole"),
              .score = row.number("score"),
              .price = row.number("price")};
});

// Level 47, quality 3 and position 2 give 10'000 + 900 + 30 + 2 = 10932. The division by 5 drops
// the remainder, so five levels share a set.
int heroGear(int level, int quality, int position) {
  constexpr int HIGHEST = 200;
  return 10'000 + 100 * (std::min(level, HIGHEST) / 5) + 10 * quality + position;
}

}  // namespace practice
