/*
 * Moves the hero's gear between spare and worn, and sells it. A row of `zb` is spare while its
 * `status` is 0; otherwise `status` is the place where it is worn. The commands find rows through
 * spareFor and wornAt, which check that state before anything is changed on the row. Gems that
 * lose their socket go through toBag into the bag and the reply. The share walks the same rows,
 * and adds each worn piece and then the bonuses of the sets.
 */
#include <algorithm>
#include <set>

#include "practice_server/feature.h"
#include "practice_server/rules/worn_gear.h"

namespace practice::equipment {
namespace {

constexpr const char* NO_GEMS = "0,0,0,0";
// The gems' experience fields on a piece. socketsOf lists them in this order, so the order is part
// of the reply.
constexpr const char* GEM_EXPERIENCE[] = {"tsxyz", "polxyz", "zlxyz", "wlxyz"};

// A part's key is its set's number times 100, plus its own number k. Its text ends with the amount
// that k worn parts add to the k-th of SET_BONUSES.
struct SetPart {
  int item, bonus;
};
// std::stoi accepts a leading sign, so the text may be cut at the plus itself: an ending of "+120"
// gives 120.
const Table<SetPart> SET_PARTS({"Game_suitconfigxml"}, [](const TableRow& row) {
  const std::string text = row.text(4);
  return SetPart{row.number(3), std::stoi(text.substr(text.find('+')))};
});
// Indexed by the number of worn parts found before, so a set can have at most five of them.
constexpr Attribute SET_BONUSES[] = {Attribute::Defence, Attribute::Life, Attribute::Attack,
                                     Attribute::Critical, Attribute::WitsAttack};

const Item& itemOf(const Json& piece) {
  return ITEMS.at(piece.at("itemid"));
}

// Walks the set's keys up to the first gap. The bonus depends on how many parts are worn, not on
// which: with parts 1 and 3 of set 7, key 701 brings its own bonus as Defence, and key 703 brings
// the bonus of 702 as Life.
void addSet(Share& share, int set, const std::set<int>& wornItems) {
  int worn = 0;
  for (int key = 100 * set + 1; SET_PARTS.contains(key); ++key) {
    if (!wornItems.contains(SET_PARTS.at(key).item)) continue;
    share.add(SET_BONUSES[worn], SET_PARTS.at(100 * set + worn + 1).bonus);
    ++worn;
  }
}

Json& spareFor(Call& call, const char* key) {
  Json& piece = needRow(call.player.role["zb"], call.number(key));
  require(piece.at("status") == 0 && itemOf(piece).position == call.number("index"));
  return piece;
}

// The test against 0 is needed because a call with index 0 would otherwise match a spare piece.
Json& wornAt(Call& call, const char* key) {
  Json& piece = needRow(call.player.role["zb"], call.number(key));
  require(piece.at("status") != 0 && piece.at("status") == call.number("index"));
  return piece;
}

// Returns the gems as a reply lists them.
std::string toBag(Call& call, const Goods& gems) {
  return gemTriples(call.player, give(call, gems).gems);
}

// The gems are read before the sockets are cleared, as afterwards nothing on the piece would tell
// of them. The result is an empty object if there were none, so callers can add their own members
// to it either way.
Json takeOff(Call& call, Json& piece) {
  const Goods gems = gemsIn(piece);
  piece["status"] = 0;
  piece["bs"] = NO_GEMS;
  if (gems.empty()) return Json::object();
  return {{"geminfo", {{"gems", toBag(call, gems)}}}};
}

Json replacedReply(Call& call) {
  return {{"oldid", call.number("oldid")},
          {"newid", call.number("newid")},
          {"index", call.number("index")},
          {"abt", abt(call.player)}};
}

Json socketsOf(const Json& piece) {
  Json sockets{piece.at("id"), piece.at("bs")};
  for (const char* kind : GEM_EXPERIENCE) sockets.push_back(piece.value(kind, 0));
  return sockets;
}

}  // namespace

SHARE(equipment) {
  // `effect` is the set's number. Pieces without one gather under 0. A std::set holds the items,
  // so two worn pieces of the same item count as one part.
  std::map<int, std::set<int>> itemsBySet;
  for (const Json& piece : player.role.at("zb")) {
    if (piece.at("status") == 0) continue;
    addPiece(share, piece);
    itemsBySet[piece.value("effect", 0)].insert(piece.at("itemid").get<int>());
  }
  for (const auto& [set, items] : itemsBySet) addSet(share, set, items);
}

COMMAND(s_zb_wear) {
  Json& piece = spareFor(call, "id");
  // Searches by `status` instead of by id: the place must have no piece yet.
  require(!findRow(call.player.role["zb"], call.number("index"), "status"));
  piece["status"] = call.number("index");
  return {{"id", piece["id"]}, {"index", piece["status"]}, {"abt", abt(call.player)}};
}

COMMAND(s_zb_wearoff) {
  require(roomInBag(call.player) > 0);
  Json reply = takeOff(call, wornAt(call, "id"));
  reply.update({{"id", call.number("id")}, {"abt", abt(call.player)}});
  return reply;
}

COMMAND(s_zb_replace) {
  spareFor(call, "newid")["status"] = call.number("index");
  // The new piece already has the status that wornAt looks for, so the same id for both would put
  // a piece on and take it off again in one call.
  require(call.number("oldid") != call.number("newid"));
  Json reply = takeOff(call, wornAt(call, "oldid"));
  reply.update(replacedReply(call));
  return reply;
}

COMMAND(s_zb_replace2) {
  // These can't be the same row, since one must be worn and the other spare.
  Json& old = wornAt(call, "oldid");
  Json& piece = spareFor(call, "newid");
  Goods returned = gemsIn(piece);
  std::vector<int> sockets;
  // The old gems move in order until the new piece's sockets are full. With three gems and two
  // sockets, the first two move and the third goes to the bag, along with those that the new piece
  // held.
  for (const Good& gem : gemsIn(old)) {
    if (std::ssize(sockets) < itemOf(piece).sockets)
      sockets.push_back(gem.id);
    else
      returned.push_back(gem);
  }
  // Pads with zeros, which stand for empty sockets.
  sockets.resize(4);
  piece.update({{"status", call.number("index")}, {"bs", listOf(sockets)}});
  old.update({{"status", 0}, {"bs", NO_GEMS}});
  // The experience replaces what the new piece had, and is not added to it.
  for (const char* kind : GEM_EXPERIENCE) {
    const int experience = old.value(kind, 0);
    piece[kind] = experience;
    old[kind] = 0;
  }

  Json reply{{"newzb", socketsOf(piece)}, {"oldzb", socketsOf(old)}};
  if (!returned.empty()) reply["gems"] = toBag(call, returned);
  reply.update(replacedReply(call));
  return reply;
}

COMMAND(s_zb_lock) {
  const int status = call.numberIn("status", 0, 1);
  needGear(call.player, call.number("id"))["islock"] = status;
  return {{"id", call.number("id")}, {"status", status}};
}

// The reply has room for one kind of gem, so a piece that holds another kind stays unsold.
COMMAND(s_zb_sell) {
  // 0 asks for every quality that this command sells, which ends at 4.
  const std::int64_t quality = call.number("t");
  Goods sold, gems;
  std::string ids;
  std::int64_t coin = 0;
  for (const Json& piece : call.player.role.at("zb")) {
    const Item& item = itemOf(piece);
    if (piece.at("status") != 0 || piece.value("islock", 0) != 0) continue;
    if (item.quality > 4 || (quality != 0 && item.quality != quality)) continue;
    // A trial list: the gems so far and this piece's. adjacent_find looks for two neighbours with
    // different ids, and one such pair skips the piece and leaves `gems` as it was. The first gems
    // accepted thus settle the kind for the rest of the call.
    Goods allGems = gems;
    std::ranges::copy(gemsIn(piece), std::back_inserter(allGems));
    if (std::ranges::adjacent_find(allGems, std::not_equal_to(), &Good::id) != allGems.end())
      continue;
    gems = allGems;
    sold.push_back(Good::piece(piece));
    append(ids, ',', piece.at("id"));
    coin += item.price;
  }
  if (sold.empty()) return Json::object();

  // Spent after the loop, so that the rows aren't touched while they are being walked.
  spend(call, sold);
  give(call, {Good::coin(coin)});
  Json reply{{"ids", ids}, {"coin", coin}};
  if (!gems.empty()) reply["gems"] = toBag(call, gems);
  return reply;
}

COMMAND_CASE(s_item_sell, generalsGear, call.number("t") == 2) {
  // A copy, because its item and id are still read after the piece has been spent.
  const Json piece = needRow(call.player.role["wjzb"], call.number("itemid"));
  require(gemsIn(piece).empty());
  spend(call, {Good::piece(piece)});
  Json reply = give(call, {Good::coin(itemOf(piece).price)}).asGains();
  reply["itemid"] = piece.at("id");
  return reply;
}

}  // namespace practice::equipment
