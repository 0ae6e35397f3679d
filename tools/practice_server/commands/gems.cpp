/*
 * Puts gems into gear and takes them out, raises them, converts them and breaks them down. The
 * hero's pieces lie in `zb` and the generals' in `wjzb`; both go through inlay, takeOut and
 * takeAllOut, and differ in their replies. A gem's luck is kept by the player while the gem is in
 * the bag and by the piece while it is in a socket, so each move carries it over. The hero's
 * resonance is stored in `gemres` and the share reads it from there, so a change to worn gems must
 * be followed by newsOfResonance.
 */
#include <algorithm>

#include "practice_server/feature.h"
#include "practice_server/rules/worn_gear.h"

namespace practice::gems {
namespace {

constexpr int SOCKETS = 4, WORN_PIECES = 9, LUCK_OF_A_FAILURE = 10;

// By the last digit of a gem's id, from 6 to 9: how commands name the kind, and where a piece keeps
// the luck of such a gem.
constexpr int KIND_CODES[] = {1, 4, 3, 2};
// Must stay in the same order as KIND_CODES, since both are indexed by the last digit less 6.
constexpr const char* LUCK_FIELDS[] = {"tsxyz", "polxyz", "zlxyz", "wlxyz"};

// By the resonance level, from 4.
constexpr int RESONANCE_POINTS[] = {15,  25,  50,  80,  115, 155, 200, 250, 305,
                                    365, 430, 500, 575, 655, 740, 830, 925};
// Both tables have 17 entries, for levels 4 to 20.
constexpr int RESONANCE_PERCENTS[] = {4,  5,  6,  8,  10, 12, 14, 17, 20,
                                      23, 26, 30, 34, 38, 42, 46, 50};

struct LevelUp {
  int next, material, count, silver, fullLuck;
};
// Keyed by the gem's id. A `next` of 0 marks a gem that can't be raised.
const Table<LevelUp> LEVEL_UPS({"Game_itemdataxml", "items/item"}, [](const TableRow& row) {
  return LevelUp{row.number("number1"), row.number("number2"), row.number("neednum"),
                 row.number("needmoney"), row.number("number4")};
});

// The id must end in 6 to 9, or the index leaves the table. One that ends in 8 gives "zlxyz".
const char* luckField(int gem) {
  return LUCK_FIELDS[gem % 10 - 6];
}

int needGem(const Call& call, const char* key) {
  require(ITEMS.need(call.number(key)).kind == Item::Gem);
  return static_cast<int>(call.number(key));
}

// The command names the kind a second time, and the two must agree: a gem whose id ends in 7 must
// come with 4.
int needGem(const Call& call, const char* key, const char* kindKey) {
  const int gem = needGem(call, key);
  require(call.number(kindKey) == KIND_CODES[gem % 10 - 6]);
  return gem;
}

// Gives exactly four entries, whatever the length of the stored text, so that callers can search
// for an empty socket even on a piece without `bs`.
std::vector<int> socketsOf(const Json& piece) {
  std::vector<int> sockets = numbersOf(piece.value("bs", ""));
  sockets.resize(SOCKETS);
  return sockets;
}

// 0 stands for an empty socket.
void replaceGem(Json& piece, int old, int gem) {
  // Changes the first match alone. An `old` of 0 fills the first empty socket, and a `gem` of 0
  // empties one.
  std::vector<int> sockets = socketsOf(piece);
  const auto socket = std::ranges::find(sockets, old);
  require(socket != sockets.end());
  *socket = gem;
  piece["bs"] = listOf(sockets);
}

// The lowest level among the sockets of all nine worn pieces; 0 while one is empty.
int resonanceOf(const Player& player) {
  std::vector<int> levels;
  for (const Json& piece : player.role.at("zb"))
    if (piece.at("status") != 0)
      for (const Good& gem : gemsIn(piece)) levels.push_back(ITEMS.at(gem.id).grade);
  // Four sockets on nine pieces make 36 gems. The test of the count also keeps min away from an
  // empty list.
  return levels.size() < SOCKETS * WORN_PIECES ? 0 : std::ranges::min(levels);
}

// Stores the level before asking for the attributes, because the resonance share reads the stored
// level and not the sockets.
Json newsOfResonance(Player& player) {
  player.role["gemres"] = resonanceOf(player);
  return {{"gemres", player.role["gemres"]}, {"abt", abt(player)}};
}

Json inlay(Call& call, Json& piece, int gem) {
  const Goods held = gemsIn(piece);
  // A piece takes one gem fewer than its quality: quality 4 holds three.
  require(std::ssize(held) < ITEMS.at(piece.at("itemid")).quality - 1);
  // One gem of a kind for each piece, which is why a single luck field for each kind is enough.
  for (const Good& other : held) require(other.id % 10 != gem % 10);
  replaceGem(piece, 0, gem);
  // Read before the bag's luck is cleared in the next step, or it would be lost.
  piece[luckField(gem)] = gemLuck(call.player, gem);
  setGemLuck(call.player, gem, 0);
  spend(call, {Good::item(gem)});
  countDeed(call.player, "s_gem_xq");
  return {{"itemid", gem}};
}

// The reverse of inlay. The piece's luck is read before its field is cleared, and then replaces
// the luck that the bag had for this gem.
Json takeOut(Call& call, Json& piece, int gem) {
  replaceGem(piece, gem, 0);
  const int luck = piece.value(luckField(gem), 0);
  piece[luckField(gem)] = 0;
  give(call, {Good::item(gem)});
  setGemLuck(call.player, gem, luck);
  return {{"baoshiid", gem}, {"baoshicount", 1}, {"baoshilucky", luck}};
}

Json takeAllOut(Call& call, Json& piece) {
  std::map<int, std::int64_t> gems;
  for (const Good& gem : gemsIn(piece)) {
    takeOut(call, piece, gem.id);
    // The count is 1 because inlay refuses a second gem of the same kind.
    gems[gem.id] = 1;
  }
  return {{"gems", gemTriples(call.player, gems)}};
}

Json& heroPiece(Call& call) {
  return needRow(call.player.role["zb"], call.number("id"));
}

Json& generalsPiece(Call& call) {
  return needRow(call.player.role["wjzb"], call.number("id"));
}

void tellSockets(Json& reply, const Json& piece) {
  reply.update({{"id", piece.at("id")}, {"bs", listOf(socketsOf(piece))}});
  for (const char* field : LUCK_FIELDS) reply[field] = piece.value(field, 0);
}

// The change to the piece has already run, since its result is the argument, so the sockets told
// here are the new ones.
Json heroReply(Call& call, Json reply) {
  tellSockets(reply, heroPiece(call));
  reply.update(newsOfResonance(call.player));
  return reply;
}

Json generalsReply(Call& call, Json reply) {
  tellSockets(reply, generalsPiece(call));
  // Set before the update, so that a value from newsOfWearer would replace it.
  reply["zdl"] = 0;
  reply.update(newsOfWearer(call.player, call.number("wjid")));
  return reply;
}

// The silver is due either way. The material can be replaced by money at 10 for each unit, so a
// step that needs 3 of it costs 30.
Json payForTry(Call& call, const LevelUp& step) {
  Json reply = spend(call, {Good::coin(step.silver)}, 4).asCosts();
  if (call.number("usemoney") == 0) {
    reply.update(spend(call, {Good::item(step.material, step.count)}, 5).asCosts());
  } else {
    spend(call, {Good::money(10 * step.count)}, 6);
    reply["needmoeny"] = 10 * step.count;
  }
  return reply;
}

}  // namespace

SHARE(resonance) {
  // Level 6 adds 50 points to both attributes and 6 percent of life. Levels above 20 count as 20,
  // the last entry of the tables.
  const int level = std::min(player.role.value("gemres", 0), 20);
  if (level < 4) return;
  share.add(Attribute::Might, RESONANCE_POINTS[level - 4]);
  share.add(Attribute::Leadership, RESONANCE_POINTS[level - 4]);
  share.addPercent(Attribute::Life, RESONANCE_PERCENTS[level - 4]);
}

// The prefixes also cover s_zb_wearoff and s_zb_replace2. Changing gear changes which gems count,
// so the level is worked out again and the reply's attributes are replaced.
AFTER(any, resonance) {
  const std::string command = call.text("ac");
  if (command.starts_with("s_zb_wear") || command.starts_with("s_zb_replace"))
    reply.update(newsOfResonance(call.player));
}

COMMAND(s_gem_xq) {
  return heroReply(call, inlay(call, heroPiece(call), needGem(call, "itemid", "t")));
}

COMMAND(wj_zb_gemxq) {
  return generalsReply(call, inlay(call, generalsPiece(call), needGem(call, "gemid", "gemtype")));
}

COMMAND(s_gem_xiex) {
  return heroReply(call, takeOut(call, heroPiece(call), needGem(call, "itemid", "t")));
}

COMMAND(wj_zb_gemxx) {
  return generalsReply(call, takeOut(call, generalsPiece(call), needGem(call, "gemid", "gemtype")));
}

COMMAND(s_gem_allxx) {
  return heroReply(call, takeAllOut(call, heroPiece(call)));
}

COMMAND(wj_zb_gemallxx) {
  return generalsReply(call, takeAllOut(call, generalsPiece(call)));
}

// The reply has no room for a general's attributes, so his follow with his next change of gear.
COMMAND(s_gem_uplv) {
  const int gem = needGem(call, "itemid", "t");
  const LevelUp& step = LEVEL_UPS.at(gem);
  require(step.next != 0);
  Json reply = payForTry(call, step);
  // With an `id` the gem is raised inside that piece, and without one in the bag.
  Json* piece = call.values.contains("id") ? &needGear(call.player, call.number("id")) : nullptr;
  if (piece)
    require(std::ranges::count(socketsOf(*piece), gem) > 0);
  else
    require(countOf(call.player, gem) > 0, 5);  // it may have been its own material

  const int before = piece ? piece->value(luckField(gem), 0) : gemLuck(call.player, gem);
  // At full luck the chance isn't asked, which also avoids dividing by a `fullLuck` of 0. The
  // 400.0 keeps the fraction.
  const bool raised = before >= step.fullLuck || call.world.chance.happens(400.0 / step.fullLuck);
  // With a full luck of 100, ten failures from 0 fill it, and the eleventh try can't fail.
  const int luck = raised ? 0 : std::min(before + LUCK_OF_A_FAILURE, step.fullLuck);
  if (piece) {
    (*piece)[luckField(gem)] = luck;
    if (raised) replaceGem(*piece, gem, step.next);
    if (raised) reply.update(newsOfResonance(call.player));
  } else {
    setGemLuck(call.player, gem, luck);
    if (raised) spend(call, {Good::item(gem)});
    if (raised) give(call, {Good::item(step.next)});
  }
  reply.update(
      {{"uplv", raised ? 1 : 0}, {"itemid", gem}, {"upitemid", step.next}, {"luckyv", luck}});
  countDeed(call.player, "s_gem_uplv");
  reply.update(newsOfTasks(call.player));
  return reply;
}

COMMAND(s_gem_zh) {
  const int gem = needGem(call, "itemid", "t"), wanted = needGem(call, "zhitemid", "zhtype");
  const int count = call.numberIn("itemc", 1, 1'000'000);
  // The ids may differ in the last digit alone, so the kind changes and the rest of the id stays.
  require(gem != wanted && gem / 10 == wanted / 10);
  spend(call, {Good::item(gem, count)});
  // The LL keeps the product in 64 bits: a million gems of grade 10 cost 20 billion.
  Json reply = spend(call, {Good::coin(2000LL * ITEMS.at(gem).grade * count)}).asCosts();
  give(call, {Good::item(wanted, count)});
  for (const int stack : {gem, wanted}) setGemLuck(call.player, stack, 0);
  reply.update({{"itemid", gem},
                {"itemc", count},
                {"zhitemid", wanted},
                {"zhitemcount", countOf(call.player, wanted)}});
  return reply;
}

COMMAND(z_gem_decompose) {
  const int gem = needGem(call, "gemId"), level = ITEMS.at(gem).grade;
  const int count = call.numberIn("gemNum", 1, 1'000'000);
  // Three gems of grade 4 yield 6 each, 18 in all, and cost 144 money. Grade 1 yields 0 and is
  // refused below.
  const std::int64_t yield = level * (level - 1) / 2 * count;
  require(yield > 0);
  Json reply = spend(call, {Good::item(gem, count), Good::money(8 * yield)}).asCosts("needitem");
  // The product follows the kind: a gem whose id ends in 7 gives item 20017.
  reply.update(give(call, {Good::item(20010 + gem % 10, yield)}).asGains());
  return reply;
}

}  // namespace practice::gems
