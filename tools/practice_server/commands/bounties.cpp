/*
 * Runs a board of three bounties on which players hand in goods for coin. Finished bounties are
 * counted, every ten allow a ring to be claimed, and after ten rings a last reward closes the
 * board until the new day. The progress lies in `kept.bounties`, and the bounties themselves are
 * posted when the board is opened empty, when it is refreshed for money, or when all three are
 * done.
 */
#include <algorithm>

#include "practice_server/feature.h"

namespace practice::bounties {
namespace {

constexpr int SUBSTITUTE = 21127;
constexpr int BOUNTIES_IN_A_RING = 10, RINGS = 10;
constexpr int TOO_FEW_GOODS = 3, NOTHING_TO_CLAIM = 5;
constexpr int REFRESH_PRICES[] = {50, 100, 200, 500, 1000, 3000, 5000};

// What idle fights, the wheel and the market give.
constexpr struct Wanted {
  int item, count, coin;
} WANTED[] = {{21107, 50, 5000}, {21107, 200, 12000}, {21105, 3, 8000}, {21104, 5, 6000},
              {20016, 3, 6000},  {20018, 3, 6000},    {20026, 1, 9000}};

Json& boardOf(Call& call) {
  return call.player.kept["bounties"];
}

// A hand-in names only the type, so the three types differ.
void postBounties(Call& call) {
  Json offer = Json::array();
  for (int place = 0; place < 3; ++place) {
    const Wanted& wanted = call.world.chance.oneOf(WANTED);
    // Each place draws from its own three types, 1, 4, 7 or 2, 5, 8 or 3, 6, 9, so no type can
    // appear twice. State 0 is open and 1 handed in.
    offer.push_back({{"id", 1 + place + 3 * call.world.chance.below(3)},
                     {"item", wanted.item},
                     {"count", wanted.count},
                     {"coin", wanted.coin},
                     {"state", 0}});
  }
  boardOf(call)["offer"] = offer;
}

// Each bounty becomes one text of four parts split by underscores: its type, the goods wanted, the
// coin paid and its state.
Json taskInfo(const Json& board) {
  Json texts = Json::array();
  for (const Json& bounty : board.at("offer")) {
    const char* kind = ITEMS.at(bounty.at("item")).kind == Item::Gem ? "gem" : "pack";
    texts.push_back(joined(bounty.at("id")) + '_' +
                    joined(kind, bounty.at("item"), bounty.at("count")) + '_' +
                    joined("coin", 0, bounty.at("coin")) + '_' + joined(bounty.at("state")));
  }
  return texts;
}

Json pay(Call& call, std::int64_t coin) {
  return give(call, {Good::coin(coin)}).asGains({.prefix = "add"});
}

// With `replace` at 1, substitutes stand in one for one for what is lacking: if 50 are wanted and
// he owns 30, he pays 30 and 20 substitutes. Otherwise the full count must be there and no
// substitute is taken.
Json handIn(Call& call, Json& board) {
  Json& bounty = needRow(board["offer"], call.number("taskid"), NOTHING_TO_CLAIM);
  require(bounty["state"] == 0, NOTHING_TO_CLAIM);
  const int item = bounty["item"];
  const std::int64_t count = bounty["count"];
  const std::int64_t own =
      call.number("replace") == 1 ? std::min(count, countOf(call.player, item)) : count;
  const Receipt goods = spend(call, {Good::item(item, own)}, TOO_FEW_GOODS);
  const Receipt substitutes = spend(call, {Good::item(SUBSTITUTE, count - own)}, TOO_FEW_GOODS);

  Json reply = pay(call, bounty["coin"]);
  reply.update(goods.asGains({.gems = "gem"}));
  reply.update(substitutes.asCosts("repItem"));
  reply["taskid"] = bounty["id"];
  bounty["state"] = 1;
  add(board["wcNum"], 1);
  // Finds no row once all three are handed in. `bounty` refers into the offer that postBounties
  // replaces, so it must not be used after this point.
  if (!findRow(board["offer"], 0, "state")) {
    postBounties(call);
    reply["taskInfo"] = taskInfo(board);
  }
  return reply;
}

Json claimRing(Call& call, Json& board) {
  const int claimed = board["huanNum"];
  // The count of finished bounties is never lowered by a claim, so the first ring needs 10 and the
  // tenth needs 100. They pay 100,000 and 550,000.
  require(claimed < RINGS && board["wcNum"] >= (claimed + 1) * BOUNTIES_IN_A_RING,
          NOTHING_TO_CLAIM);
  board["huanNum"] = claimed + 1;
  return pay(call, 100'000 + 50'000 * claimed);
}

Json claimLastReward(Call& call, Json& board) {
  require(board["huanNum"] == RINGS, NOTHING_TO_CLAIM);
  Json reply = pay(call, 8'000'000);
  // This flag closes the board: refreshing and claiming both require it to be 0.
  reply["isget"] = board["isget"] = 1;
  return reply;
}

}  // namespace

NEW_LEVEL(bounties) {
  if (level >= 30) player.role["shOpen"] = 1;
}

// Refreshes are cheap again, and a board that the last reward has closed begins anew.
NEW_DAY(bounties) {
  Json& board = boardOf(call);
  board["reNum"] = 0;
  // An unfinished board keeps its offer and progress overnight. A closed one gets an empty offer,
  // which the next opening fills.
  if (board["isget"] != 1) return;
  board.update({{"wcNum", 0}, {"huanNum", 0}, {"isget", 0}, {"offer", Json::array()}});
}

COMMAND(s_taskxs_open) {
  require(call.player.role["shOpen"] != 0);
  Json& board = boardOf(call);
  if (board["offer"].empty()) postBounties(call);
  Json reply{{"taskInfo", taskInfo(board)}};
  for (const char* count : {"reNum", "wcNum", "huanNum"}) reply[count] = board[count];
  if (board["isget"] == 1) reply["isget"] = 1;
  return reply;
}

COMMAND(s_taskxs_refresh) {
  Json& board = boardOf(call);
  require(call.player.role["shOpen"] != 0 && board["isget"] == 0);
  // The price rises with the day's refreshes, from 50 up to 5000 for the seventh and later ones.
  const int price = REFRESH_PRICES[std::min(board["reNum"].get<int>(), 6)];
  Json reply = spend(call, {Good::money(price)}).asCosts();
  add(board["reNum"], 1);
  // Replaces all three bounties, handed in or not, but leaves the count of finished ones alone.
  postBounties(call);
  reply.update({{"taskInfo", taskInfo(board)}, {"reNum", board["reNum"]}});
  return reply;
}

COMMAND(s_taskxs_getreward) {
  Json& board = boardOf(call);
  require(board["isget"] == 0, NOTHING_TO_CLAIM);
  // The order is the client's `t`: 1 hands in, 2 claims a ring, 3 takes the last reward.
  constexpr Json (*CLAIMS[])(Call&, Json&) = {handIn, claimRing, claimLastReward};
  const int type = call.numberIn("t", 1, 3);
  Json reply = CLAIMS[type - 1](call, board);
  reply.update({{"type", type}, {"wcNum", board["wcNum"]}, {"huanNum", board["huanNum"]}});
  return reply;
}

}  // namespace practice::bounties
