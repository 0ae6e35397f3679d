/*
 * Makes up the roles that nobody plays and answers questions about them. Nearly everything about a
 * person follows from his number, which addPerson draws from a counter in the world's state, and
 * from his level. The basic role is added to the world first; gear, tactics and generals are then
 * put into it, and the attributes are stored last. His dice are seeded with his number, so the
 * same number, level and overrides give the same person again.
 */
#include "practice_server/rules/people.h"

#include <algorithm>
#include <array>

#include "practice_server/feature.h"

namespace practice {
namespace {

constexpr const char* FIRST_NAMES[PEOPLE_AT_START] = {
    "江上客",   "燕双飞",   "铁戟郎",   "穿云箭", "卧云生",   "杏林春", "凉州雪",       "焦尾琴",
    "一剑霜",   "红袖招",   "燕山虎",   "落雁弓", "草堂客",   "青囊女", "踏雪无痕",     "广陵散",
    "白衣渡江", "惊鸿影",   "长坂雄风", "百步杨", "隆中对",   "采薇",   "西凉铁骑",     "洛水谣",
    "十步一人", "木兰辞",   "万人敌",   "月如钩", "东风客",   "悬壶",   "八百里快哉风", "曲有误",
    "天涯孤剑", "小桥流水", "气吞万里", "射天狼", "算无遗策", "素问",   "封狼居胥",     "铜雀春深"};
// Further names are a place and a calling.
constexpr const char* HOME_PLACES[] = {"洛阳", "长安", "许昌", "邺城", "建业", "成都", "襄阳",
                                       "江陵", "汉中", "天水", "北海", "南阳", "会稽", "庐江",
                                       "常山", "陈留", "颍川", "琅琊", "武陵"};
// There are 16 callings and 19 places, with no common divisor, so 304 numbers pass before a pair
// comes back. Keep it so when adding any, or names repeat sooner than nameOfPerson expects.
constexpr const char* CALLINGS[] = {"剑客", "红妆", "壮士", "神射", "书生", "医仙", "轻骑", "琴师",
                                    "游侠", "酒徒", "渔翁", "樵夫", "隐士", "少年", "老卒", "都尉"};

using Qualities = std::array<int, 4>;
// In the order of the numbers in Qualities. The table's columns are spelt differently from these
// keys of a role.
constexpr const char* QUALITY_KEYS[] = {"tongs", "wuLi", "zhiLi", "pol"};
const Table<Qualities> BORN_WITH({"Game_wj_personxml", "values/value"}, [](const TableRow& row) {
  return Qualities{row.number("tongs"), row.number("wuli"), row.number("zhili"), row.number("pol")};
});

// Number 40 takes place 2 and calling 8. From 304 on the round is appended, so 304 has the pair of
// number 0 followed by a 1.
std::string nameOfPerson(std::size_t number) {
  if (number < PEOPLE_AT_START) return FIRST_NAMES[number];
  const std::size_t round = number / (std::size(HOME_PLACES) * std::size(CALLINGS));
  return std::string(HOME_PLACES[number % std::size(HOME_PLACES)]) +
         CALLINGS[number % std::size(CALLINGS)] + (round > 0 ? std::to_string(round) : "");
}

// At level 30 all nine positions are filled, with quality 2 or 3; below level 3 he wears nothing.
// The status of a piece is the position where it is worn.
void dress(Player& person, int level, Chance& chance) {
  for (int position = 1; position <= std::min(9, level / 3); ++position) {
    const int quality = std::clamp(level / 20 + chance.below(2) + 1, 1, 5);
    Json row = makeGear(person, heroGear(level, quality, position), chance);
    row["status"] = position;
    person.role["zb"].push_back(std::move(row));
  }
}

// His face's own tactics take the places 1 to 4, and stratagems those from 5 on.
void teach(Player& person, int level, int face) {
  // The level of his tactics, added to their ids as the last digit. At level 50 it is 4, so the
  // first tactic of face 3 is 103104.
  const int mastery = std::clamp(level / 12, 1, 9);
  const auto place = [&](int tactic, int where) {
    person.role["jn"].push_back(
        {{"jid", tactic + mastery}, {"id", newRowId(person)}, {"sld", 0}, {"place", where}});
  };
  // Level 3 brings the first tactic and level 48 the fourth.
  for (int n = 1; n <= std::min(4, (level + 12) / 15); ++n)
    place(100'000 + 1000 * face + 100 * n, n);
  for (int n = 1; n <= std::min(4, level / 20); ++n) place(110'000 + 100 * (face + n), 4 + n);
}

// A general's type id holds his kind, class, person and grade. Advisers begin at class 2.
void enlist(Player& person, int level, int kind, Chance& chance) {
  // At level 50, kind 1 has class 3, which gives 13011, 13021, 13031 or 13041. The lower bound of
  // the clamp is the kind itself.
  const int first =
      10'000 * kind + 1000 * std::clamp(1 + level / 18, kind, 5) + 10 * (1 + chance.below(4)) + 1;
  const int id = newRowId(person);
  Json row{{"id", id},
           {"itemid", first + std::min(2, level / 40)},
           {"status", 1},
           {"office", 1},
           {"xing", level / 8 % 6}};
  for (std::size_t n = 0; n < std::size(QUALITY_KEYS); ++n) {
    // Looked up by the id of the lowest grade, before the grade is added for the row.
    const int born = BORN_WITH.at(first)[n];
    row[std::string("def_") + QUALITY_KEYS[n]] = born;
    // A quality of 60 becomes 180 at level 50. Multiplying before dividing keeps small qualities
    // from losing their growth.
    row[QUALITY_KEYS[n]] = born + born * level / 25;
  }
  person.role["wujiang"].push_back(std::move(row));
  // Each kind has one place, so a second general of the same kind would push the first out of it.
  person.role["wjopos"][kind - 1] = 1;
  person.role["wjpos"][kind - 1] = std::to_string(id);
}

}  // namespace

Player& addPerson(World& world, int level, const Json& role) {
  // The counter lives in the world's state, so numbers run on across all callers and no id is
  // given twice.
  Json& count = world.state("people")["count"];
  add(count, 1);
  const int number = count.get<int>() - 1;
  Json stated{{"sid", std::to_string(FIRST_PERSON_ID + number)},
              {"username", nameOfPerson(number)},
              {"headurl", std::to_string(1 + number % 8)},
              {"zheny", 1 + number % 3},
              {"level", level},
              {"exp", 1},
              {"coin", 2000 * level * (10 + number % 7)},
              {"vip", number % 4 == 0 ? 0 : level / 9},
              {"fdcount", 15}};
  if (level >= 50) stated["chenghao"] = {{"3", "百战老兵"}};
  // Objects are merged member by member, so a "chenghao" in `role` joins the made-up one. A
  // "level" given there changes the role only: gear, tactics and generals go by the parameter.
  stated.update(role, true);

  Player& person = world.addRole(stated);
  person.kept["made_up"] = true;
  Chance chance(number + 1);  // his own dice, so that the world's throws stay what they were
  dress(person, level, chance);
  // Reads the face after the overrides, so that his tactics match a face the caller chose.
  teach(person, level, core::toInteger(stated["headurl"]));
  if (level >= 5) enlist(person, level, 1, chance);
  if (level >= 20) enlist(person, level, 2, chance);
  // Comes last, when everything he wears and knows is in his role.
  storeAttributes(person);
  return person;
}

bool isMadeUp(const Player& player) {
  return player.kept.value("made_up", false);
}

// Goes by the id, so a person's answer stays the same: 30003 divides by 3 and is offline, 30001
// and 30002 are online.
bool isOnline(const Player& player) {
  return !isMadeUp(player) || core::toInteger(player.role.at("sid")) % 3 != 0;
}

Json cardOf(const Player& player) {
  Json card;
  for (const char* key : {"sid", "username", "headurl", "level", "vip", "zheny", "chenghao"})
    card[key] = player.role.at(key);
  card["zdl"] = power(player);
  card["online"] = isOnline(player) ? 1 : 0;
  return card;
}

// The steps run in the order of their names, and features' own people come after these.
PEOPLE(aFirstForty) {
  // Numbers 0, 1, 2 and 3 get the levels 1, 3, 6 and 8. The loop relies on addPerson counting from
  // 0, so nobody may be added before it.
  for (int number = 0; number < PEOPLE_AT_START; ++number) addPerson(world, 1 + number * 5 / 2);
}

}  // namespace practice
