/*
 * Recruits generals for souls, deploys them, and raises their stars, grade, office and stunts.
 * Each is a row of `wujiang`, and his type id, split up by Type, decides his costs, caps and open
 * gear slots. A command typically pays first, then changes the row, and asks for attributes and
 * power last so that the reply shows the new state. Deployment is kept twice, as `status` and as
 * an id in `wjpos`, and seat changes both. The share counts deployed generals alone, and the loot
 * brings the souls and items that the commands spend.
 */
#include <algorithm>
#include <array>

#include "practice_server/feature.h"
#include "practice_server/fight/spoils.h"
#include "practice_server/rules/worn_gear.h"

namespace practice::generals {
namespace {

// The first two are bases to which a number is added: 50003 is the soul of class 3, and 70005 the
// book of stunt 5.
constexpr int CLASS_SOULS = 50000, STUNT_BOOKS = 70000, PILL = 20000, MEDAL = 21128;
constexpr int MOST_STARS = 5, TOP_GRADE = 3, TOP_OFFICE = 15;

struct Person {
  int soul, price;
  std::array<int, 4> base;
};
// Keyed by the type id at grade 1, which is Type::person. The four base values must follow the
// order of GENERALS_QUALITIES, because get_wj pairs them by index.
const Table<Person> PERSONS({"Game_wj_personxml", "values/value"}, [](const TableRow& row) {
  const std::vector<int> cost = numbersOf(row.text("needitems"));  // "pack", item, count
  return Person{cost[1],
                cost[2],
                {row.number("tongs"), row.number("wuli"), row.number("zhili"), row.number("pol")}};
});

// A book's fees, and the proficiency that it adds to its tactic.
struct Book {
  int tactic, gain, silver, gold;
};
const Table<Book> BOOKS({"Game_itemdataxml", "items/item"}, [](const TableRow& row) {
  return Book{row.number("skillid"), row.number("number1"), row.number("number2"),
              row.number("number4")};
});

// The digits of a type id: kind, class, two for the person, grade.
struct Type {
  // For 21032 the list is 1, the rank 1, the grade 2, and the person 21031.
  explicit Type(const Json& general) : id(general.at("itemid")) {}
  // Must stay the first member: members are initialised in the order of their declaration, and the
  // others are computed from it.
  const int id;
  const int list = id / 10000 == 1 ? 0 : 1;  // the index into `wjpos` and `wjopos`
  const int rank = id / 1000 % 10;
  const int grade = id % 10;
  const int person = id - grade + 1;
};

Json& generalAt(Call& call, const char* key) {
  return needRow(call.player.role["wujiang"], call.number(key));
}

// Adds to the value in use and to a running total under the prefix, so that the reply can show
// what this source alone has given.
void raiseAll(Json& general, const std::string& prefix, int amount) {
  for (const char* quality : GENERALS_QUALITIES) {
    add(general[quality], amount);
    add(general[prefix + quality], amount);
  }
}

// Those of his values whose keys are this prefix and one of the four attributes.
Json valuesOf(const Json& general, const std::string& prefix) {
  Json values;
  for (const char* quality : GENERALS_QUALITIES)
    values[prefix + quality] = general.value(prefix + quality, 0);
  return values;
}

// Call it once the change is stored, so that both figures include it.
Json withPower(Call& call, Json reply) {
  reply.update({{"abt", abt(call.player)}, {"zdl", power(call.player)}});
  return reply;
}

// A failure adds a third of the cap to his luck, and at the cap he can't fail.
bool rolls(Call& call, Json& luck, int cap) {
  // The caller's [] leaves null for a key that isn't there yet, and get<int> below can't read
  // null.
  add(luck, 0);
  const bool won = luck >= cap || call.world.chance.happens(40);
  // The third is rounded up, so three failures reach the cap: 4, 8 and 10 for a cap of 10. The
  // fourth try then wins and sets the luck back to 0.
  luck = won ? 0 : std::min(cap, luck.get<int>() + (cap + 2) / 3);
  return won;
}

Json seat(Call& call, Json& general, bool deployed) {
  Json& order = call.player.role["wjpos"][Type(general).list];
  std::vector<int> ids = numbersOf(order);
  // Removing the id first keeps it from being listed twice. A deployed general goes to the end of
  // the list.
  std::erase(ids, general.at("id").get<int>());
  if (deployed) ids.push_back(general.at("id"));
  order = listOf(ids);
  general["status"] = deployed ? 1 : 0;
  return withPower(call, {{"id", general["id"]}, {"wjpos", call.player.role["wjpos"]}});
}

// Removes a general from the roster, and returns the key that tells of the gear he leaves behind.
Json dismiss(Call& call, const Json& general) {
  std::string ids;
  for (const char* slot : {"zb1", "zb2", "zb3", "zb4"}) {
    if (Json* piece = findRow(call.player.role["wjzb"], general.value(slot, 0))) {
      (*piece)["status"] = 0;
      append(ids, ',', piece->at("id"));
    }
  }
  Json& roster = call.player.role["wujiang"];
  // Finds the row by comparing it whole, so the general passed in must still equal his row. He
  // should be a copy, as the erase destroys the row itself.
  roster.erase(std::find(roster.begin(), roster.end(), general));
  return ids.empty() ? Json::object() : Json{{"ids", ids}};
}

// An `id` of 0 marks a slot that is open but empty.
struct Stunt {
  int id, level, degree;
};

// Entries without exactly three numbers are dropped, so an empty text gives no stunts and no
// slots.
std::vector<Stunt> stuntsOf(const Json& general) {
  std::vector<Stunt> stunts;
  for (const std::string& entry : core::splitToKeep(general.value("stunt", ""), '|'))
    if (const std::vector<int> fields = numbersOf(entry); fields.size() == 3)
      stunts.push_back({fields[0], fields[1], fields[2]});
  return stunts;
}

// Stores the stunts, and completes the reply.
Json withStunts(Call& call, Json& general, const std::vector<Stunt>& stunts, Json reply) {
  // Writes the form that stuntsOf reads, empty slots included: a stunt and an empty slot give
  // "5,2,30|0,0,0".
  std::string text;
  for (const Stunt& stunt : stunts) append(text, '|', joined(stunt.id, stunt.level, stunt.degree));
  general["stunt"] = text;
  reply.update({{"wjid", general["id"]}, {"stunt", text}});
  return withPower(call, reply);
}

bool slotIsOpen(const Type& type, int slot) {
  // By list and slot. In list 0, slots 1 and 2 are open from grade 1, slot 3 from 2 and slot 4
  // from 3. In list 1, slots 3 and 4 are open from the start, slot 1 from grade 2 and slot 2 from
  // 3.
  constexpr int OPENING_GRADE[2][4] = {{1, 1, 2, 3}, {2, 3, 1, 1}};
  return type.grade >= OPENING_GRADE[type.list][slot - 1];
}

}  // namespace

SHARE(generals) {
  using enum Attribute;
  // Ten entries for stunts 5 to 14. Stunts 1 to 4 add nothing in this share.
  constexpr Attribute OF_STUNT_5_ON[] = {Attack, Defence, WitsAttack, WitsDefence, Speed,
                                         Hit,    Dodge,   Critical,   Toughness,   Life};
  // By the stunt's level, up to 9, the highest that s_wjstu_uplv reaches.
  constexpr int STUNT_PERCENT[] = {0, 3, 5, 8, 12, 17, 23, 30, 38, 50};
  for (const Json& general : player.role.at("wujiang")) {
    if (general.at("status") != 1) continue;
    for (int id = 1; id <= 4; ++id) share.add(id, general.value(GENERALS_QUALITIES[id - 1], 0));
    share.add(Attack, general.value("wuLi", 0) / 2);
    share.add(Life, general.value("tongs", 0) * 2);
    // Offices up to 10 add nothing, and each one above adds 3 percent: office 13 gives 9.
    share.addPercent(Life, 3 * std::max(0, general.value("office", 1) - 10));
    for (const Stunt& stunt : stuntsOf(general))
      if (stunt.id >= 5) share.addPercent(OF_STUNT_5_ON[stunt.id - 5], STUNT_PERCENT[stunt.level]);
  }
}

// The first victory at the second stage brings the souls for a first general. Bosses drop the souls
// of a higher class every 16 stages, and elite bosses all else that generals need.
LOOT(generals) {
  constexpr int FIRST_GENERAL = 11011;
  Chance& chance = call.world.chance;
  Json& gifted = call.player.kept["generals"]["first_souls"];
  if (victory.stage >= 2 && gifted == false) {
    gifted = true;
    // Exactly the price that get_wj asks for him. The flag set above keeps the gift from coming
    // twice.
    spoils.found.push_back(
        Good::item(PERSONS.at(FIRST_GENERAL).soul, PERSONS.at(FIRST_GENERAL).price));
  }
  if (victory.foe == Foe::Troops || victory.stage < 2) return;

  // Stage 40 gives class 3, and from stage 64 on it stays at 5.
  const int rank = std::min(5, 1 + victory.stage / 16);
  // Class 1 comes in kind 1 alone; higher classes draw one of two kinds.
  const int kind = rank == 1 ? 1 : 1 + chance.below(2);
  // Builds a type id of grade 1 from its digits: kind 2, class 3 and the fourth person make 23041.
  const Person& person = PERSONS.at(10000 * kind + 1000 * rank + 10 * (1 + chance.below(4)) + 1);
  spoils.found.push_back(Good::item(person.soul, 2 + chance.below(4)));
  if (victory.foe != Foe::Elite) return;

  spoils.found.push_back(Good::item(CLASS_SOULS + rank, 1 + chance.below(3)));
  // The four items are drawn first, and then each has its own chance to drop.
  for (const int item :
       {PILL, MEDAL, STUNT_BOOKS + 1 + chance.below(14), 90000 + 10 * rank + 1 + chance.below(4)})
    if (chance.happens(50)) spoils.found.push_back(Good::item(item));
}

COMMAND(get_wj) {
  const Person& person = PERSONS.need(call.number("itemid"));
  Json reply = spend(call, {Good::item(person.soul, person.price)}, 4).asCosts("needitem");
  Json general{{"id", newRowId(call.player)},
               {"itemid", call.number("itemid")},
               {"status", 0},
               {"xing", 0},
               {"office", 1},
               {"stunt", ""}};
  // Each value is stored twice: the plain key grows with his progress, and the "def_" key is the
  // base from which wj_sx and wj_jj work out their gains.
  for (std::size_t n = 0; n < std::size(GENERALS_QUALITIES); ++n)
    general[GENERALS_QUALITIES[n]] = general[std::string("def_") + GENERALS_QUALITIES[n]] =
        person.base[n];
  call.player.role["wujiang"].push_back(general);
  countDeed(call.player, "get_wj");
  reply.update({{"id", general["id"]}, {"info", general}});
  return reply;
}

COMMAND(wj_sz) {
  Json& general = generalAt(call, "id");
  const Type type(general);
  Json& role = call.player.role;
  const std::vector<int> deployed = numbersOf(role["wjpos"][type.list]);
  // `wjopos` holds the number of places that are open in each list.
  require(std::ssize(deployed) < role["wjopos"][type.list], 4028);
  // Compares persons and not type ids, so the same person at another grade is refused too. So is a
  // general who is already in the list.
  for (const int id : deployed)
    require(Type(needRow(role["wujiang"], id)).person != type.person, 4029);
  return seat(call, general, true);
}

COMMAND(wj_xz) {
  Json& general = generalAt(call, "id");
  require(general["status"] == 1);
  return seat(call, general, false);
}

COMMAND(wj_lf) {
  // A copy, since dismiss erases the row and the id is still needed for the reply.
  const Json general = generalAt(call, "id");
  // A deployed general would leave his id behind in `wjpos`, which dismiss doesn't touch.
  require(general["status"] == 0, 3);
  Json reply = dismiss(call, general);
  reply["id"] = general["id"];
  return reply;
}

COMMAND(wj_addplace) {
  Json reply = spend(call, {Good::money(50)}).asCosts();
  add(call.player.role["wjadd"], 1);
  reply["num"] = call.player.role["wjadd"];
  return reply;
}

COMMAND(wj_sx) {
  // Five steps for each of the three grades. At grade 2 with 3 stars the index is 8, and the price
  // 29.
  constexpr int SOULS[] = {1, 2, 3, 5, 7, 11, 16, 22, 29, 37, 46, 56, 67, 80, 95};
  Json& general = generalAt(call, "id");
  const Type type(general);
  const int stars = general["xing"], soul = PERSONS.at(type.person).soul;
  require(stars < MOST_STARS);
  const std::int64_t needed = SOULS[(type.grade - 1) * MOST_STARS + stars];
  // With `t` at 1, class souls make up what is lacking: of 29 needed with 20 held, 9 are class
  // souls. Otherwise all must be his own.
  const std::int64_t own =
      call.number("t") == 1 ? std::min(needed, countOf(call.player, soul)) : needed;
  Json reply =
      spend(call, {Good::item(soul, own), Good::item(CLASS_SOULS + type.rank, needed - own)})
          .asCosts();

  // The cap grows with grade and stars: grade 2 with 3 stars has 90. The souls are already spent
  // here, so a failure costs them too.
  const bool won = rolls(call, general["lucky"], (type.grade - 1) * 50 + (stars + 1) * 10);
  reply.update({{"is", won ? "true" : "false"}, {"currluck", general["lucky"]}, {"zdl", 0}});
  if (!won) return reply;
  reply["xing"] = general["xing"] = stars + 1;
  for (const std::string quality : GENERALS_QUALITIES) {
    // A tenth of the base, rounded down: 87 gives 8. The base itself stays, so each star within a
    // grade adds the same amount.
    const int gain = general.value("def_" + quality, 0) / 10;
    add(general[quality], gain);
    reply["add_" + quality] = gain;
  }
  return withPower(call, reply);
}

// He gains what the client previews, and half of that is added to his base values.
COMMAND(wj_jj) {
  Json& general = generalAt(call, "id");
  const Type type(general);
  // The limit on the grade keeps the new type id within the person's three grades, as the id is
  // raised by 1 below.
  require(general["status"] == 1 && general["xing"] == MOST_STARS && type.grade < TOP_GRADE);
  Json reply = spend(call, {Good::item(PILL, 5 * type.grade)}).asCosts();
  const bool won = rolls(call, general["lucky2"], 50 * type.grade);
  reply.update({{"id", general["id"]},
                {"is", won ? "true" : "false"},
                {"currluck", general["lucky2"]},
                {"zdl", 0}});
  if (!won) return reply;

  for (const std::string quality : GENERALS_QUALITIES) {
    const int base = general.value("def_" + quality, 0);
    // A base of 87 at grade 1 gives 87 + 8 * 5 = 127, and the base itself grows by 63. `type`
    // keeps the old grade throughout, because it holds its own copy of the id.
    const int gain = (base + base / 10 * 5) / type.grade;
    add(general[quality], gain);
    add(general["def_" + quality], gain / 2);
  }
  reply["newitemid"] = general["itemid"] = type.id + 1;
  reply["xing"] = general["xing"] = 0;
  reply.update(valuesOf(general, ""));
  reply.update(valuesOf(general, "def_"));
  return withPower(call, reply);
}

COMMAND(wj_smriti) {
  // By the heir's class, 1 to 5.
  constexpr int CAPS[] = {6, 8, 10, 12, 15};
  // A copy, because his row is gone before his class, grade and stars are counted.
  const Json used = generalAt(call, "needid");
  require(used["status"] == 0);
  Json reply = dismiss(call, used);
  // Looked up after the dismissal, since erasing a row moves others and would spoil an earlier
  // reference. If both ids name the same general, his row is no longer there to be found.
  Json& heir = generalAt(call, "id");
  const int cap = CAPS[Type(heir).rank - 1], before = heir.value("smr_lv", 0);
  require(before < cap);

  // A used general of class 3, grade 2 and 4 stars gives 15 + 50 = 65. Added to 60 that makes 125:
  // one level, and 25 left over.
  const int experience = heir.value("smr_exp", 0) + Type(used).rank * 5 +
                         Type(used).grade * (used.value("xing", 0) + 1) * 5;
  const int level = std::min(cap, before + experience / 100);
  // At the cap, the experience left over is dropped.
  heir.update({{"smr_lv", level}, {"smr_exp", level == cap ? 0 : experience % 100}});
  raiseAll(heir, "smr_", 150 * (level - before));
  if (level > before) reply["smr_lv"] = level;
  reply.update({{"id", heir["id"]}, {"needid", used["id"]}, {"smr_exp", heir["smr_exp"]}});
  reply.update(valuesOf(heir, ""));
  reply.update(valuesOf(heir, "smr_"));
  return withPower(call, reply);
}

// Five medals never pass two offices.
COMMAND(s_wj_mertok) {
  // Indexed by the present office, for the merit that leads to the next. Offices start at 1, so
  // the leading 0 only fills the place.
  constexpr int MERIT[] = {0,    150,  200,  300,   500,   900,   1500, 2500,
                           4000, 6000, 8500, 11500, 16000, 21000, 30000};
  constexpr int OPENS_A_SLOT[] = {2, 4, 6, 8, 9, 10};
  Json& general = generalAt(call, "wjid");
  const std::int64_t count = call.numberIn("count", 1, 5);
  const int office = general.value("office", 1);
  require(office < TOP_OFFICE);
  // With `isuse` at 2, each medal that is lacking costs 500 money: 5 asked and 3 held make 1000.
  // Otherwise all must be held.
  const std::int64_t medals =
      call.number("isuse") == 2 ? std::min(count, countOf(call.player, MEDAL)) : count;
  Json reply = spend(call, {Good::item(MEDAL, medals), Good::money(500 * (count - medals))})
                   .asCosts("items");

  std::vector<Stunt> stunts = stuntsOf(general);
  add(general["merit"], 30 * count);
  // Merit beyond the price is carried over. From 149 in office 1, five medals make 299, and the
  // 149 left after paying 150 fall short of the 200 for the next office.
  if (general["merit"] >= MERIT[office]) {
    add(general["merit"], -MERIT[office]);
    general["office"] = office + 1;
    raiseAll(general, "gz_", 5 * (office + 1));
    // The new entry is all zeros, which is an empty slot for s_wjstu_xuexi to fill.
    if (std::ranges::count(OPENS_A_SLOT, office + 1) > 0) stunts.emplace_back();
  }
  reply.update({{"merit", general["merit"]}, {"office", general.value("office", 1)}});
  reply.update(valuesOf(general, ""));
  reply.update(valuesOf(general, "gz_"));
  return withStunts(call, general, stunts, reply);
}

COMMAND(s_wjstu_xuexi) {
  Json& general = generalAt(call, "wjid");
  const int book = call.numberIn("itemid", STUNT_BOOKS + 1, STUNT_BOOKS + 14);
  std::vector<Stunt> stunts = stuntsOf(general);
  // He needs at least one slot, and can't learn the same stunt twice.
  require(!stunts.empty() && std::ranges::count(stunts, book - STUNT_BOOKS, &Stunt::id) == 0);
  // The filled slots, each of which adds 50,000 to the fee: with two stunts it is 250,000.
  const std::int64_t held = std::ssize(stunts) - std::ranges::count(stunts, 0, &Stunt::id);
  const Json reply =
      spend(call, {Good::item(book), Good::coin(150'000 + 50'000 * held)}).asCosts("items");
  auto slot = std::ranges::find(stunts, 0, &Stunt::id);
  // With no empty slot, a random stunt is replaced and its level is lost.
  if (slot == stunts.end()) slot = stunts.begin() + call.world.chance.below(stunts.size());
  *slot = {book - STUNT_BOOKS, 1, 0};
  return withStunts(call, general, stunts, reply);
}

COMMAND(s_wjstu_uplv) {
  constexpr struct {
    int silver, degree;
  } LEVELS[] = {{4000, 30},   {8000, 60},   {12000, 90},   {22000, 150},
                {44000, 270}, {66000, 360}, {128000, 480}, {200000, 600}};
  Json& general = generalAt(call, "wjid");
  std::vector<Stunt> stunts = stuntsOf(general);
  // The lower bound of 1 keeps the search from finding an empty slot, whose id is 0.
  const auto stunt = std::ranges::find(stunts, call.numberIn("stuid", 1, 14), &Stunt::id);
  require(stunt != stunts.end() && stunt->level <= std::ssize(LEVELS));
  // Eight entries lead from level 1 to level 9, where the check above stops.
  const auto [silver, degree] = LEVELS[stunt->level - 1];
  const Receipt spent = spend(call, {Good::item(STUNT_BOOKS + stunt->id), Good::coin(silver)});
  stunt->degree += 30;
  // Each book adds 30, so level 1 needs one book and level 3 needs three. The thresholds are
  // multiples of 30, so setting the degree to 0 loses nothing.
  if (stunt->degree >= degree) *stunt = {stunt->id, stunt->level + 1, 0};
  return withStunts(call, general, stunts, {{"items", pairsOf(spent.items)}, {"coin", silver}});
}

COMMAND(wj_zb_wear) {
  Json& general = generalAt(call, "wj_id");
  Json& piece = needRow(call.player.role["wjzb"], call.number("id"));
  const int slot = call.numberIn("place", 1, 4);
  require(piece["status"] == 0 && ITEMS.at(piece["itemid"]).position == slot &&
          slotIsOpen(Type(general), slot));
  const std::string key = "zb" + std::to_string(slot);
  const int oldid = general.value(key, 0);
  // The piece that was in the slot becomes spare before the key is overwritten, as the key is the
  // general's link to it.
  if (Json* old = findRow(call.player.role["wjzb"], oldid)) (*old)["status"] = 0;
  // The link has two sides, the piece's `status` and the general's key, and they must change
  // together.
  piece["status"] = slot;
  general[key] = piece["id"];
  Json reply = newsOfWearer(call.player, general["id"]);
  reply.update({{"id", piece["id"]}, {"place", slot}, {"oldid", oldid}});
  return reply;
}

COMMAND(wj_zb_off) {
  Json& general = generalAt(call, "wj_id");
  Json& piece = needRow(call.player.role["wjzb"], call.number("zbid"));
  const int slot = call.numberIn("place", 1, 4);
  const std::string key = "zb" + std::to_string(slot);
  // Makes sure that this general wears the piece in this slot, and not another general.
  require(general.value(key, 0) == piece["id"]);
  general[key] = piece["status"] = 0;
  Json reply = newsOfWearer(call.player, general["id"]);
  reply.erase("wjid");  // this reply alone names him by another key
  reply.update({{"zbid", piece["id"]}, {"place", slot}, {"wj_id", general["id"]}});
  return reply;
}

COMMAND(bgxl) {
  const Book& book = BOOKS.need(call.number("itemid"));
  const int item = static_cast<int>(call.number("itemid"));
  Json& tactics = call.player.role["jn"];
  const auto learnt = std::find_if(tactics.begin(), tactics.end(), [&](const Json& row) {
    // Clears the last two digits before comparing, so a `jid` of 1203 matches a book for 1200.
    return row.at("jid").get<int>() / 100 * 100 == book.tactic;
  });
  require(learnt != tactics.end());
  spend(call, {Good::item(item)});
  // The book itself is spent either way; `t` chooses whether its fee is paid in money or in coin.
  const bool inGold = call.number("t") == 1;
  Json reply =
      spend(call, {inGold ? Good::money(book.gold) : Good::coin(book.silver)}, inGold ? 1 : 4)
          .asCosts();
  add((*learnt)["sld"], book.gain);
  reply.update({{"itemid", item}, {"addsld", book.gain}});
  return reply;
}

}  // namespace practice::generals
