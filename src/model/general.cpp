/*
 * Loads the tables of persons and general skills, and turns a server row into a general. Column
 * lists pair each key with a member, so reading is a loop over them. A general's own row gives its
 * type id, from whose digits resteId derives kind, grade, open slots and the shared person record.
 * That last step needs the person table to be loaded already, since the record is looked up at
 * once and kept.
 */
#include "model/general.h"

#include <algorithm>
#include <cmath>

#include "core/convert.h"
#include "model/columns.h"
#include "model/records.h"

namespace model {
namespace {

constexpr Column<QVWjpersonData> PERSON[] = {
    {"id", &QVWjpersonData::id},
    {"name", &QVWjpersonData::name},
    {"face", &QVWjpersonData::face},
    {"desc", &QVWjpersonData::desc},
    {"skill", &QVWjpersonData::skill},
    {"head", &QVWjpersonData::head},
    {"needitems", &QVWjpersonData::needitems},
    {"upstaritem", &QVWjpersonData::upstaritem},
};

constexpr Column<QVWJSkillData> GENERAL_SKILL[] = {
    {"id", &QVWJSkillData::id},
    {"name", &QVWJSkillData::name},
    {"icon", &QVWJSkillData::icon},
    {"desc", &QVWJSkillData::desc},
};

using General = QVWujiangData;

struct Whole {
  std::string_view key;
  std::int32_t General::*member;
};
// Read from each row without a check for presence. GetJJData also searches this list by key, so a
// "def_" attribute has to be here to get a value there.
constexpr Whole IN_EVERY_LIST[] = {
    {"itemid", &General::id},
    {"status", &General::status},
    {"lucky", &General::lucky},
    {"lucky2", &General::lucky2},
    {"xing", &General::xing},
    {"def_tongs", &General::def_tongs},
    {"def_pol", &General::def_pol},
    {"def_wuLi", &General::def_wuLi},
    {"def_zhiLi", &General::def_zhiLi},
    {"tongs", &General::tongs},
    {"pol", &General::pol},
    {"wuLi", &General::wuLi},
    {"zhiLi", &General::zhiLi},
    {"skill1", &General::skill1},
    {"skill2", &General::skill2},
    {"skill3", &General::skill3},
    {"skill4", &General::skill4},
    {"skill5", &General::skill5},
    {"zb1", &General::zb1},
    {"zb2", &General::zb2},
    {"zb3", &General::zb3},
    {"zb4", &General::zb4},
    {"merit", &General::merit},
    {"office", &General::office},
    {"gz_tongs", &General::gz_tongs},
    {"gz_wuLi", &General::gz_wuLi},
    {"gz_pol", &General::gz_pol},
    {"gz_zhiLi", &General::gz_zhiLi},
};
constexpr Column<General> IF_PRESENT[] = {
    {"smr_lv", &General::smr_lv},       {"smr_exp", &General::smr_exp},
    {"smr_tongs", &General::smr_tongs}, {"smr_pol", &General::smr_pol},
    {"smr_wuLi", &General::smr_wuLi},   {"smr_zhiLi", &General::smr_zhiLi},
    {"stunt", &General::stunt},
};

struct Grade {
  std::int32_t skills, gear;
};
// Indexed by grade - 1: grade 2 opens 4 skills and 3 pieces of gear.
constexpr Grade GRADES[] = {{2, 2}, {4, 3}, {5, 4}};

}  // namespace

void QVWjpersonData::setFromXml(platform::XmlElement value) {
  fill(*this, PERSON, value);
}

void QVWJSkillData::setXmlData(platform::XmlElement value) {
  fill(*this, GENERAL_SKILL, value);
}

void QVWjpersonLib::setData(platform::XmlElement root) {
  for (const platform::XmlElement& value : root.all("values/value")) {
    auto person = std::make_shared<QVWjpersonData>();
    person->setFromXml(value);
    // A later row with the same id replaces the earlier one. Reading person->id here is fine,
    // because std::move is just a cast and the pointer is emptied later, inside the assignment.
    infolist[person->id] = std::move(person);
  }
}

std::shared_ptr<const QVWjpersonData> QVWjpersonLib::getData(std::int32_t id) const {
  return recordAt(infolist, id);
}

void QVWJSkillLib::setData(platform::XmlElement root) {
  for (const platform::XmlElement& value : root.all("values/value")) {
    auto skill = std::make_shared<QVWJSkillData>();
    skill->setXmlData(value);
    // The key is the attribute's text, not the parsed number, so "07" and "7" would be two
    // entries.
    list[std::string(value.attribute("id").value_or(""))] = std::move(skill);
  }
}

std::shared_ptr<const QVWJSkillData> QVWJSkillLib::getData(std::string_view id) const {
  return recordAt(list, id);
}

void QVWujiangData::setData(const core::Fields& row) {
  for (const auto& [key, member] : IN_EVERY_LIST) this->*member = row.integer(key);
  fill(*this, IF_PRESENT, row);
  // Has to come last, because it works from the id that the loop has just read.
  resteId(id);
}

// Type 11023, for example, gives typa 1 and grade 3, hence 5 skills and 4 pieces of gear, and
// takes its person from 11021.
void QVWujiangData::resteId(std::int32_t type) {
  id = type;
  std::string digits = std::to_string(id);
  typa = digits.front() == '1' ? 1 : 2;
  // A last digit outside 1 to 3 leaves the grade and both slot counts as they were.
  if (const int grade = digits.back() - '0'; grade >= 1 && grade <= 3) {
    pinjie = grade;
    skillOpenNum = GRADES[grade - 1].skills;
    zbOpenNum = GRADES[grade - 1].gear;
  }
  // The table lists a person under its lowest grade, so the last digit becomes 1 before the
  // lookup.
  digits.back() = '1';
  WujiangRes = QVWjpersonLib::getInstance().getData(core::toInteger(digits));
}

std::int32_t QVWujiangData::GetJJData(std::string_view attribute) const {
  // Just the bare attributes have a forecast; "tongs" or an unknown name gives 0.
  if (!attribute.starts_with("def_")) return 0;
  const auto known = std::ranges::find(IN_EVERY_LIST, attribute, &Whole::key);
  if (known == std::end(IN_EVERY_LIST)) return 0;
  const double base = this->*known->member;
  // Adds 5 for each full ten of the base: 47 has four tens and becomes 67.
  return core::toInteger(base + 5 * std::floor(base * 0.1));
}

void registerGeneralTables(Tables& tables) {
  auto& skills = tables.add<QVWJSkillLib>();
  auto& persons = tables.add<QVWjpersonLib>();
  tables.document("Game_wj_skill", [&](platform::XmlElement root) { skills.setData(root); });
  tables.document("Game_wj_personxml", [&](platform::XmlElement root) { persons.setData(root); });
}

}  // namespace model
