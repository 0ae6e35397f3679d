#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "practice_server/command.h"

// Whatever a player pays or gets goes through `spend` and `give`.
namespace practice {

struct Good {
  std::string currency{};  // empty for an item
  int id = 0;              // the item's; the catalogue tells whether it is a stack, a gem or gear
  std::int64_t count = 1;
  Json row{};  // one particular piece of gear

  static Good coin(std::int64_t count) { return of("coin", count); }    // silver
  static Good money(std::int64_t count) { return of("money", count); }  // gold
  // Any other number of the role or of `kept`, by its key: "sw", "rongy", "grain", "zhenq", "exp".
  static Good of(std::string key, std::int64_t count) { return {std::move(key), 0, count}; }
  static Good item(int id, std::int64_t count = 1) { return {"", id, count}; }
  static Good piece(const Json& row);
};
using Goods = std::vector<Good>;

Goods readGoods(const std::string& triples);  // "coin,0,5000|pack,21104,2|gem,20016,1"
Goods readPairs(const std::string& pairs);    // "21104,2,20016,1"
Goods gemsIn(const Json& gear);               // the gems in the sockets of a row

// The keys under which a reply tells of gains. Lists with the same key are joined.
struct GainKeys {
  std::string prefix = "";  // stands before a currency: "add" makes "addcoin"
  std::string items = "items", gems = "addgem", gear = "itemsmd5", tokens = "toki";
};

// What was given or spent. Its replies leave out whatever is 0 or empty.
struct Receipt {
  std::map<std::string, std::int64_t> currencies;
  std::map<int, std::int64_t> items, gems;
  Json gear = Json::array(), tokens = Json::array();  // rows
  Json levels = Json::object();                       // see gainExperience

  Json asGains(const GainKeys& keys = {}) const;
  // "needcoin", "needmoney" and so on, and one list of pairs for items and gems.
  Json asCosts(const std::string& itemsKey = "needitems") const;
};

// Takes the goods, or refuses the command with `ret`: if he lacks any, if a count is negative, or
// if a piece is worn or locked. `kept["spent"]` sums up what he has ever spent of each currency.
Receipt spend(Call& call, const Goods& goods, int ret = 1);

// Gear is made as it is given, whether or not the bag has room. True qi stops at its cap.
Receipt give(Call& call, const Goods& goods);

std::int64_t countOf(const Player& player, int item);  // counts his stacks of items and of gems
int gemLuck(const Player& player, int gem);
void setGemLuck(Player& player, int gem, int luck);  // it is lost with the stack's last gem

std::string pairsOf(const std::map<int, std::int64_t>& counts);  // "21104,2,21107,50"
// "20076,1,0|20067,1,900": each gem with this count and the luck that his stack has now.
std::string gemTriples(const Player& player, const std::map<int, std::int64_t>& gems);

// Gives him the gems of a piece that is used up, and returns each as "gem,luck". A stack keeps the
// higher of its own luck and the gem's.
std::vector<std::string> freeGems(Call& call, const Json& gear);

}  // namespace practice
