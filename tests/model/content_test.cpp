/*
 * Checks the game's built-in documents against each other and against the ids and texts that the
 * code relies on. SetUp loads the items first, since many references lead to them. A test reads
 * its documents with root() or list(), gathers known ids, and checks each reference through
 * need(), item() or goods(). These write faults to one shared stream instead of stopping, and
 * TearDown turns what has gathered into a single failure. Texts are looked up in the global
 * Language, which a test must fill with init before it asks.
 */
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>
#include <set>
#include <sstream>

#include "core/convert.h"
#include "core/documents.h"
#include "core/language.h"
#include "display/markup.h"
#include "model/items.h"
#include "model/property_list.h"
#include "support/folders.h"

namespace model {
namespace {

using core::split;
using core::toInteger;
using Ids = std::set<std::string, std::less<>>;

// Whatever a document names must be there. Each fault is a line, so that one run tells them all.
class ContentTest : public testing::Test {
 protected:
  void SetUp() override { items_.init(root("Game_itemdataxml")); }
  void TearDown() override {
    if (const std::string faults = faults_.str(); !faults.empty()) ADD_FAILURE() << faults;
  }

  // The words are evaluated even when `right` holds, so a call among them must be valid for good
  // rows too. A failed check only adds a line and the test goes on, so the code after it must cope
  // with the faulty value.
  template <class... Words>
  void need(bool right, const Words&... words) {
    if (!right) (faults_ << ... << words) << '\n';
  }

  // Throws when the document doesn't parse, which ends the test. The document is kept in
  // `documents_` since the element returned belongs to it. Callers hold elements and rows while
  // further calls make that vector grow, so these mustn't point into the vector's own storage.
  platform::XmlElement root(std::string_view name) {
    std::string fault;
    const auto text = core::builtInDocument(name);
    const auto document = platform::XmlDocument::parse(text.value_or(""), fault);
    if (!document) throw std::runtime_error(std::string(name) + ": " + fault);
    documents_.push_back(*document);
    return documents_.back().root();
  }

  std::vector<PropertyRow> list(std::string_view name) { return readPropertyList(root(name)); }

  static std::string_view id(const PropertyRow& row) { return row.key; }
  static std::string_view id(platform::XmlElement row) { return row.attribute("id").value_or(""); }

  // Collects the ids and reports an empty document, an empty id and a repeated one. The insertion
  // happens inside the check: an empty id never gets that far, and emplace says false for one
  // already there. The set compares with std::less<>, so that contains() can be asked with a
  // string_view.
  template <class Row>
  Ids ids(std::string_view document, const std::vector<Row>& rows) {
    Ids found;
    need(!rows.empty(), document, " is empty");
    for (const Row& row : rows)
      need(!id(row).empty() && found.emplace(id(row)).second, document, ": the id '", id(row),
           "' is missing or stands there twice");
    return found;
  }

  // A missing item is reported and NONE returned, so that callers can read its fields without a
  // test for null; its defaults may then bring further faults for the same id. Called without
  // using the result, it checks just that the item exists.
  const ShopItemDataQV& item(std::string_view id, std::string_view whose) {
    static const ShopItemDataQV NONE;
    const ItemLib::Definition found = items_.getItem(id);
    need(found != nullptr, whose, " names the item ", id, ", which doesn't exist");
    return found ? *found : NONE;
  }

  // "kind,id,count": of the kinds with an id, the item must exist.
  void goods(std::string_view entry, std::string_view whose) {
    const auto parts = split(entry, ',');
    // The size is compared first, as parts[2] exists only then. Currencies need three parts as
    // well, though their id isn't looked at.
    need(parts.size() == 3 && toInteger(parts[2]) > 0, whose, " has no count in '", entry, "'");
    if (parts.size() < 2 || parts[0] == "money" || parts[0] == "coin" || parts[0] == "sw") return;
    const ShopItemDataQV& named = item(parts[1], whose);
    // Both comparisons work in two directions: it's a fault when "gem" names something else, and
    // also when a gem stands under another kind. The same goes for "wjzb" and generals' gear.
    need((parts[0] == "gem") == (named.effect == ShopItemDataQV::GEM) &&
             (parts[0] == "wjzb") == (named.effect == ShopItemDataQV::GENERALS_GEAR),
         whose, ": ", parts[1], " isn't of the kind ", parts[0]);
  }

  ItemLib items_;

 private:
  std::vector<platform::XmlDocument> documents_;
  std::stringstream faults_;
};

TEST_F(ContentTest, EveryItemIsWhole) {
  const auto rows = root("Game_itemdataxml").all("items/item");
  const Ids skills = ids("Game_warskillxml", list("Game_warskillxml"));
  const Ids setParts = ids("Game_suitconfigxml", list("Game_suitconfigxml"));
  constexpr int FORGING_RECIPE = 10;
  for (const std::string_view id : ids("Game_itemdataxml", rows)) {
    const ShopItemDataQV& row = item(id, "");
    // Everything but a material is gear, and the check of position and score holds both ways: a
    // material with either is as wrong as a piece of gear without.
    const bool gear = row.itemtype != "material";
    need(!row.title.empty() && !row.resname.empty(), id, " lacks its name or its picture");
    need(row.type >= 1 && row.type <= 5 && row.price > 0, id, " lacks its quality or its price");
    need(row.isHeroGear() || !row.fulltext.empty(), id, " lacks its description");
    need(gear == (row.position > 0) && gear == (row.score > 0), id, " is half a piece of gear");
    need(!gear || row.hole == row.type - 1, id, " has another number of sockets than its quality");
    // The last part stands for the whole set: `skillid` 3 with `neednum` 6 would look for the part
    // 306.
    if (row.effect == FORGING_RECIPE)  // its `skillid` is a set, and `neednum` that set's size
      need(setParts.contains(core::toText(row.skillid) + "0" + core::toText(row.neednum)), id,
           " forges a set that doesn't exist");
    else if (row.skillid > 0)
      need(skills.contains(core::toText(row.skillid)), id, " teaches nothing that exists");
    if (row.effect != ShopItemDataQV::GEM) continue;
    // The third and fourth digits are the gem's level, and the next gem is 10 higher: 20016 is
    // level 1 and grows to 20026. Level 20, such as 20206, is the last and has no next step to
    // check.
    const int level = toInteger(id.substr(2, 2));
    need(row.level == level, id, " has another level than its id");
    if (level == 20) continue;
    need(row.number1 == toInteger(id) + 10, id, " grows to another gem than the next");
    const ShopItemDataQV& used = item(core::toText(row.number2), id);
    need(used.id > 0 && row.number4 > 0 && row.neednum > 0, id, " has no way to the next level");
  }
}

TEST_F(ContentTest, EveryVipLevelCostsMoreThanTheLastAndFitsItsWindow) {
  const auto rows = list("Game_vipxml");
  need(ids("Game_vipxml", rows).size() == 21, "the VIP levels aren't those from 0 to 20");
  int price = -1;
  for (const PropertyRow& row : rows) {
    const std::string whose = "VIP " + std::string(row.key);
    // exchange stores this price for the next round and returns the last one, so equal prices fail
    // as well. The start at -1 lets the first level cost 0. The rows must stand in rising order.
    need(std::exchange(price, toInteger(row.string(2))) < toInteger(row.string(2)), whose,
         " costs no more than the level before");
    need(split(row.string(5), '|').size() <= 9, whose, " has more than nine lines");
    for (const auto& entry : split(row.string(9), '|')) goods(entry, whose);
  }
}

// Screens tell what an item is for by these.
TEST_F(ContentTest, ItemsThatFeaturesKnowByTheirIdsAreOfTheRightKind) {
  // Each row is a range with both ends included. {30102, 32102, 100} means 30102, 30202 and so on
  // to 32102, 21 ids; {21103, 21106, 3} means just those two and leaves 21104 to its own row.
  const struct {
    int first, last, step;
    std::string_view itemtype;
    int effect;
  } FAMILIES[] = {
      {12111, 12111, 1, "wear", 0},       {10858, 10858, 1, "wear", 0},
      {90011, 90014, 1, "wjwear", 22},    {90051, 90054, 1, "wjwear", 22},
      {20016, 20019, 1, "material", 2},   {20206, 20209, 1, "material", 2},
      {20001, 20004, 1, "material", 3},   {20011, 20014, 1, "material", 3},
      {20211, 20240, 1, "material", 4},   {21100, 21102, 1, "material", 6},
      {21108, 21108, 1, "material", 6},   {21103, 21106, 3, "material", 7},
      {21104, 21104, 1, "material", 7},   {30102, 32102, 100, "material", 9},
      {30103, 32103, 100, "material", 9}, {21116, 21120, 1, "material", 12},
      {21129, 21129, 1, "material", 12},  {26005, 26195, 10, "material", 13},
      {21122, 21123, 1, "material", 16},  {50001, 50005, 1, "material", 21},
      {51001, 51036, 1, "material", 21},  {80009, 80016, 1, "material", 23},
      {40001, 40011, 1, "material", 24},  {40051, 40057, 1, "material", 24},
      {70001, 70014, 1, "material", 27},
  };
  for (const auto& family : FAMILIES)
    for (int id = family.first; id <= family.last; id += family.step) {
      const ShopItemDataQV& found = item(std::to_string(id), "a screen");
      need(found.itemtype == family.itemtype && found.effect == family.effect, id, " is a ",
           found.itemtype, " of the kind ", found.effect);
    }
  for (const int id : {20000, 20100, 21105, 21107, 21124, 21125, 21127, 21128, 21130, 21131, 21132,
                       21133, 21137, 21138, 22011, 41001, 41002, 425})
    item(std::to_string(id), "a screen");
  // These two and 21104 all have the effect 7, so the grade is what tells them apart.
  need(item("21103", "").grade == 2 && item("21106", "").grade == 2,
       "a token is told by its grade");
  need(item("21104", "").grade != 2, "21104 would pass for a token");
}

TEST_F(ContentTest, GiftPacksAndTasksGiveWhatExists) {
  for (const platform::XmlElement& offer : root("Game_thlbxml").all("items")) {
    need(item(id(offer), "Game_thlbxml").effect == 24, id(offer), " is no gift pack");
    for (const std::string_view entry : split(offer.attribute("items").value_or(""), '|'))
      goods(entry, id(offer));
  }
  const auto tasks = list("Game_taskxml");
  const Ids known = ids("Game_taskxml", tasks);
  for (const PropertyRow& task : tasks) {
    need(task.strings.size() == 8 && !task.string(1).empty() && !task.string(6).empty(),
         "the task ", task.key, " isn't whole");
    need(Ids{"1", "2", "3"}.contains(task.string(2)), "no list shows the task ", task.key);
    // 0 ends a chain of tasks; another value must be the id of a task in the same document.
    need(task.string(7) == "0" || known.contains(task.string(7)), task.key, " leads to no task");
    goods(task.string(5), task.key);
  }
}

TEST_F(ContentTest, LevelsHaveNoGap) {
  double before = 0;
  int expected = 1;
  for (const PropertyRow& level : list("Game_upgradeexpconfig")) {
    // `expected` counts rows and doesn't jump over a gap: with 1, 2, 4, 5 both 4 and 5 are
    // reported, and the first fault shows the place.
    need(toInteger(level.key) == expected++, "a level is missing before ", level.key);
    need(core::toReal(level.string(1)) > before, "the level ", level.key, " asks for no more");
    before = core::toReal(level.string(1));
  }
  // After the last row this is one more than the number of levels, so at least 200 must be there.
  need(expected > 200, "players of today rise beyond the levels");
}

TEST_F(ContentTest, EverySetIsOfItsOwnLevelsGear) {
  for (const PropertyRow& part : list("Game_suitconfigxml")) {
    // Level and piece are kept in two documents, so a change to either must be made in both.
    const ShopItemDataQV& piece = item(part.string(3), part.key);
    need(piece.isHeroGear() && piece.level == toInteger(part.string(1)), part.key, ", of level ",
         part.string(1), ", is the piece ", piece.title, " of level ", piece.level);
  }
}

TEST_F(ContentTest, EveryTeamDungeonIsHeldByMonstersThatExist) {
  Ids known;
  for (const platform::XmlElement& monster : root("Game_monstersxml").all("monster"))
    known.emplace(monster.textOf("id"));
  for (const platform::XmlElement& dungeon : root("Game_map1xml").all("fubenlist/fuben"))
    for (const auto& holder : dungeon.all("monster1"))
      for (const std::string_view id : split(holder.attribute("monsterid").value_or(""), ','))
        need(known.contains(id), dungeon.textOf("title"), " is held by the unknown monster ", id);
  need(known.contains("2001"), "servers send the monster 2001");
}

TEST_F(ContentTest, TacticsHaveAllTheirLevelsBooksAndPartners) {
  const auto rows = list("Game_warskillxml");
  const Ids known = ids("Game_warskillxml", rows);
  const auto pairings = list("Game_skillscompconfigxml");
  const Ids partners = ids("Game_skillscompconfigxml", pairings);
  for (const PropertyRow& pairing : pairings)
    need(known.contains(pairing.string(0)) && !pairing.string(1).empty(), "the pairing ",
         pairing.key, " names no tactic or has no text");
  // Each pair is a first number and how many there are from it on: {1101, 14} is 1101 to 1114. An
  // id is the number times 100 plus the level, so 1101 at level 3 is 110103. With levels 0 to 10
  // this asks for 78 * 11 = 858 tactics.
  for (const auto& [first, count] : {std::pair{1101, 14},
                                     {1201, 8},
                                     {1301, 8},
                                     {1011, 6},
                                     {1021, 6},
                                     {1031, 6},
                                     {1041, 6},
                                     {1051, 6},
                                     {1061, 6},
                                     {1071, 6},
                                     {1081, 6}})
    for (int number = first; number < first + count; ++number)
      for (int level = 0; level <= 10; ++level)
        need(known.contains(std::to_string(number * 100 + level)), "no tactic ", number, ", ",
             level);
  for (const PropertyRow& tactic : rows) {
    const int id = toInteger(tactic.key), level = id % 100;
    const std::string suffix = "LV." + std::to_string(level);
    need(tactic.strings.size() == 24 && tactic.string(17).ends_with(suffix) &&
             tactic.string(17).size() > suffix.size() && !tactic.string(23).empty(),
         "the tactic ", id, " isn't whole");
    // 110103 leads to 110104, and level 10, the last, to 0.
    need(toInteger(tactic.string(1)) == level &&
             toInteger(tactic.string(14)) == (level == 10 ? 0 : id + 1),
         "the tactic ", id, " doesn't lead to the next level");
    need(split(tactic.string(20), ',').size() == 4, id, " asks for other than four aptitudes");
    for (const std::string_view partner : split(tactic.string(18), ','))
      need(partners.contains(partner), id, " has the unknown pairing ", partner);
    if (level == 9) item(split(tactic.string(22), ',')[0], tactic.key);
    // The book belongs to the tactic as a whole: its `skillid` is the id of level 0, so for 110103
    // it's 110100. A 0 in the row means that there is no book.
    if (tactic.string(0) != "0")
      need(item(tactic.string(0), tactic.key).skillid == id - level, id, " has another's book");
  }
}

TEST_F(ContentTest, GeneralsHaveTheirSkillsAndSouls) {
  const auto skills = root("Game_wj_skill").all("values/value");
  const auto persons = root("Game_wj_personxml").all("values/value");
  const Ids known = ids("Game_wj_skill", skills);
  for (const platform::XmlElement& skill : skills)
    for (const auto* field : {"name", "icon", "desc"})
      need(!skill.attribute(field).value_or("").empty(), "skill ", id(skill), " lacks ", field);
  ids("Game_wj_personxml", persons);
  for (const platform::XmlElement& person : persons) {
    for (const auto* field : {"name", "face", "head", "desc"})
      need(!person.attribute(field).value_or("").empty(), id(person), " lacks ", field);
    const auto five = split(person.attribute("skill").value_or(""), ',');
    need(five.size() == 5, id(person), " hasn't five skills");
    for (const std::string_view skill : five)
      need(known.contains(skill), id(person), " has the unknown skill ", skill);
    const std::string_view price = person.attribute("needitems").value_or("");
    const std::string_view soul = person.attribute("upstaritem").value_or("");
    goods(price, id(person));
    // The id in `upstaritem` has to occur in `needitems` as well, so the two attributes must be
    // changed together.
    need(item(soul, id(person)).effect == 21 && price.find(soul) != std::string_view::npos,
         id(person), " is recruited with another's soul");
  }
}

TEST_F(ContentTest, WingsLeadFromStageToStage) {
  // Must come before the lookups below. A text that isn't there reads as empty, and that is what
  // the checks look for.
  core::Language::init(root("Game_langxml"));
  const auto stages = list("Game_wings_stagexml");
  const Ids known = ids("Game_wings_stagexml", stages);
  for (const PropertyRow& wing : list("Game_wingsxml")) {
    need(known.contains(wing.string(1)), "the wing ", wing.key, " begins at no stage");
    for (const auto* key : {"qv_chibang_name", "qv_chibang_miaoshu"})
      need(!core::Language::L[key + std::string(wing.key)].empty(), wing.key, " lacks ", key);
  }
  for (const PropertyRow& stage : stages) {
    need(stage.strings.size() == 9, "the stage ", stage.key, " isn't whole");
    need(stage.string(5) == "0" || known.contains(stage.string(5)), stage.key,
         " leads to no stage");
    goods(stage.string(3), stage.key);
    // The second entry is the skill that the stage teaches, and 0 means none, so no text is needed
    // then.
    const auto taught = split(stage.string(8), ',');
    for (const auto* key : {"chibang_skill_name_", "chibang_skill_miaoshu_"})
      need(taught[1] == "0" || !core::Language::L[key + std::string(taught[1])].empty(), stage.key,
           " teaches ", taught[1], ", which has no text");
  }
  for (const PropertyRow& level : list("Game_wings_levelxml")) goods(level.string(0), level.key);
}

int count(std::string_view text, std::string_view what) {
  int found = 0;
  for (std::size_t at = 0; (at = text.find(what, at)) != std::string_view::npos; ++at) ++found;
  return found;
}

// A damaged tag shows as it stands.
TEST_F(ContentTest, TextsHaveWholeMarkup) {
  const platform::XmlElement document = root("Game_langxml");
  core::Language::init(document);
  for (const std::string_view id : ids("Game_langxml", document.all("lang/item"))) {
    const std::string& text = core::Language::L[id];
    std::vector<display::Character> characters;
    display::readMarkup(text, {}, characters);
    std::string shown;
    for (const display::Character& character : characters)
      shown += static_cast<char>(std::min<char32_t>(character.code, '?'));
    need(!shown.empty(), id, " is empty");
    // In the raw text, "<font" doesn't match inside "</font>", so the two counts are independent.
    // Apostrophes must come in pairs, so a text with a single one, as in "don't", fails.
    need(count(shown, "font") == 0 && count(text, "<font") == count(text, "</font>") &&
             count(text, "'") % 2 == 0,
         id, " has broken tags: ", text);
  }
}

TEST_F(ContentTest, EveryTextThatTheSourceLooksUpIsThere) {
  core::Language::init(root("Game_langxml"));
  int found = 0;
  for (const auto& file :
       std::filesystem::recursive_directory_iterator(tests::sourceFolder() / "src")) {
    if (!file.is_regular_file()) continue;
    std::ifstream stream(file.path());
    const std::string code(std::istreambuf_iterator<char>(stream), {});
    for (const std::string_view lookup : {"Language::getstr(\"", "Language::L[\""})
      for (std::size_t at = 0; (at = code.find(lookup, at)) != std::string::npos; ++found) {
        // The code is read as plain text: `at` is moved behind the opening quote, and the id goes
        // up to the closing one.
        const std::size_t end = code.find('"', at += lookup.size());
        const std::string id = code.substr(at, end - at);
        // An id followed by something else, such as a plus, is only a piece of one put together at
        // run time, so it can't be looked up here.
        if (const char next = code.at(end + 1); next == ')' || next == ']')  // a whole text id
          need(!core::Language::L[id].empty(), file.path().filename(), " shows the text ", id,
               ", which doesn't exist");
      }
  }
  // Without this the test would pass when the search finds nothing at all.
  need(found > 0, "no text is looked up in ", tests::sourceFolder() / "src");
}

}  // namespace
}  // namespace model
