/*
 * Loads tactics and their combinations, and answers what the player owns, may learn or could
 * combine. Each row yields two records: one in `list`, which carries the player's state, and a
 * separate twin in `xmllist`, from which the records of a player being looked at are copied on
 * demand. Both documents have to be read before lookups find anything. The text builders read the
 * player's attributes through JData at each call, so their strings are snapshots and must be built
 * again after a change.
 */
#include "model/war_skills.h"

#include <algorithm>
#include <stdexcept>

#include "core/convert.h"
#include "model/columns.h"
#include "model/jdata.h"
#include "model/records.h"

namespace model {
namespace {

// The order matters: entries carry no column name or number, so fill() has only their position to
// match them to the row's strings. Insert a member where its column stands, not at the end.
constexpr Member<WarSkillRow> SKILL[] = {
    &WarSkillRow::consume_prop,
    &WarSkillRow::level,
    &WarSkillRow::probability,
    &WarSkillRow::hit_rate,
    &WarSkillRow::icon,
    &WarSkillRow::consumption,
    &WarSkillRow::type,
    &WarSkillRow::type1,
    &WarSkillRow::player_type,
    &WarSkillRow::proficiency,
    &WarSkillRow::effect1,
    &WarSkillRow::number,
    &WarSkillRow::effect2,
    &WarSkillRow::effect3,
    &WarSkillRow::next_skill,
    &WarSkillRow::money,
    &WarSkillRow::dametype,
    &WarSkillRow::name,
    &WarSkillRow::skill_group_effect,
    &WarSkillRow::study_lv,
    &WarSkillRow::study_ask,
    &WarSkillRow::category,
    &WarSkillRow::needPack,
    &WarSkillRow::introduction,
};

constexpr Member<WarSkillCompDataQV> COMBINATION[] = {
    &WarSkillCompDataQV::skill_id,
    &WarSkillCompDataQV::text,
    &WarSkillCompDataQV::effect,
};

// Null gives null. clone() assigns only the WarSkillRow part, so the copy starts with SeverId,
// shuliandu, place and curId at 0, whatever the source holds.
WarSkillLibQV::Skill copy(const WarSkillLibQV::Skill& skill) {
  if (!skill) return nullptr;
  auto copied = std::make_shared<WarSkillDataQV>();
  copied->clone(*skill);
  return copied;
}

// "11", 3 gives 110100, 110200, 110300.
std::vector<std::string> firstOf(const std::string& kind, int count) {
  std::vector<std::string> ids;
  for (int n = 1; n <= count; ++n)
    ids.push_back(kind + (n < 10 ? "0" : "") + std::to_string(n) + "00");
  return ids;
}

std::string line(std::string_view colour, const std::string& text) {
  return "[font color='" + std::string(colour) + "'  size='35' font]" + text + "[/font]&#xA;";
}

const UserInfo& player() {
  return JData::getInstance().getMe().info;
}

}  // namespace

void WarSkillRow::setXmlData(const PropertyRow& row) {
  id = core::toReal(row.key);
  fill(*this, SKILL, row.strings);
}

void WarSkillCompDataQV::setXmlData(const PropertyRow& row) {
  id = core::toReal(row.key);
  fill(*this, COMBINATION, row.strings);
}

void WarSkillLibQV::setData(platform::XmlElement root) {
  for (const PropertyRow& row : readPropertyList(root)) {
    const auto skill = std::make_shared<WarSkillDataQV>();
    skill->setXmlData(row);
    const std::int32_t id = core::toInteger(skill->id);
    list[id] = skill;
    // The twin is a record of its own, not a second pointer, so state written into `list` doesn't
    // show in `xmllist`. Reading the document again replaces both records of an id, and the state
    // in the old one isn't carried over.
    xmllist[id] = copy(skill);
  }
}

void WarSkillLibQV::setCompData(platform::XmlElement root) {
  // Emptied first because the new records are appended; without this a second reading would leave
  // the old combinations in front.
  complist.clear();
  appendRecords(complist, root);
}

void WarSkillLibQV::freedata() {
  list.clear();
  xmllist.clear();
  complist.clear();
  hasLeanList.clear();
}

WarSkillLibQV::Skill WarSkillLibQV::getById(double id) const {
  return recordAt(list, core::toInteger(id));
}

WarSkillLibQV::Skill WarSkillLibQV::getXMLData(double id) const {
  return recordAt(xmllist, core::toInteger(id));
}

WarSkillLibQV::Skill WarSkillLibQV::cloneById(std::int32_t id) const {
  // Taken from `list`, yet the result has none of the player's state, since copy() leaves that
  // out.
  return copy(getById(id));
}

std::shared_ptr<const WarSkillCompDataQV> WarSkillLibQV::getCompById(std::int32_t id) const {
  return findRecord(complist, [&](const WarSkillCompDataQV& each) { return each.id == id; });
}

WarSkillLibQV::Skill WarSkillLibQV::getFriendById(double id) {
  // The index creates a null entry for a new id, and the reference fills it in place. Later calls
  // return the same record, so what is written into it lasts until initFriendList(). An unknown id
  // leaves the null entry behind, and the next call looks again and throws again.
  Skill& skill = friends_[core::toInteger(id)];
  if (!skill) skill = copy(getXMLData(id));
  if (!skill) throw std::runtime_error("no tactic has the id " + core::toText(id));
  return skill;
}

bool WarSkillLibQV::checkSkillType(std::string_view id, std::int32_t kind) {
  // The second character decides: "110100" has '1' and is of kind 2, while ids from
  // getPlayerSkillList1() start with "10" and are of kind 1. An id shorter than two characters
  // counts as kind 1 too.
  const bool portraits = id.size() < 2 || id[1] < '1' || id[1] > '9';
  return kind == (portraits ? 1 : 2);
}

std::int32_t WarSkillLibQV::getCurSkillLv(double id) {
  return core::toInteger(id) % 10;
}

std::vector<std::string> WarSkillLibQV::getPlayerSkillList1() const {
  std::vector<std::string> ids;
  // With the portrait "3" this gives 103100 to 103600. Unlike in firstOf(), the running number
  // isn't padded.
  for (int n = 1; n <= 6; ++n) ids.push_back("10" + player().headUrl + std::to_string(n) + "00");
  return ids;
}

std::vector<std::string> WarSkillLibQV::getPlayerSkillList2() const {
  return firstOf("11", 14);
}

std::vector<std::string> WarSkillLibQV::getPlayerSkillList3() const {
  return firstOf("12", 8);
}

std::vector<std::string> WarSkillLibQV::getPlayerSkillList4() const {
  return firstOf("13", 8);
}

std::string WarSkillLibQV::canLearnSkill(double id) const {
  struct Demand {
    std::int32_t UserInfo::*has;
    std::string label, unit;
  };
  // The order is that of the numbers in `study_ask`, which are matched to these entries by
  // position.
  static const Demand DEMANDS[] = {{&UserInfo::wuxing, "悟性: ", "点悟性,"},
                                   {&UserInfo::jiyuan, "机缘: ", "机缘,"},
                                   {&UserInfo::hengxin, "意志: ", "意志,"},
                                   {&UserInfo::qiyun, "气运: ", "气运,"}};
  const Skill skill = getById(id);
  // The same three parts as a normal answer, the first two empty, so a caller can split both
  // alike.
  if (!skill) return "&&&&0";
  const auto asked = core::split(skill->study_ask, ',');
  std::string lines, missing;
  for (std::size_t n = 0; n < std::min(asked.size(), std::size(DEMANDS)); ++n) {
    const std::int32_t needed = core::toInteger(asked[n]);
    // A demand of 0 gets no line at all. For "0,30,0,0" and a jiyuan of 20, the result has one red
    // line with 20/30, then "10机缘," as missing, then 0.
    if (needed == 0) continue;
    const auto& [member, label, unit] = DEMANDS[n];
    const std::int32_t has = player().*member;
    lines += line(needed <= has ? "#29af36" : "#ff0000",
                  label + std::to_string(has) + "/" + std::string(asked[n]));
    // Widened to 64 bits before subtracting, so a large demand and a negative attribute can't
    // overflow.
    if (needed > has) missing += std::to_string(std::int64_t(needed) - has) + unit;
  }
  return lines + "&&" + missing + "&&" + (missing.empty() ? "1" : "0");
}

std::string WarSkillLibQV::getHaveSkill(double id) const {
  const Skill skill = getById(id);
  if (!skill) return "";
  std::string lines;
  for (const std::string_view each : core::split(skill->skill_group_effect, ',')) {
    const auto combination = getCompById(core::toInteger(each));
    if (!combination) continue;
    const Skill other = getById(combination->skill_id);
    // Either mark is enough, because a record ending in 00 may have the player's level in curId. A
    // tactic that isn't in the table counts as not owned, and its line is grey.
    const bool owned = other && (other->SeverId != 0 || other->curId != 0);
    lines += line(owned ? "#d63c3a" : "#757473", "+" + combination->text);
  }
  return lines;
}

bool WarSkillLibQV::zhanfacheck(std::string_view kind, double id) const {
  static const std::map<std::string_view, std::string UserInfo::*> KINDS{
      {"zhanfa", &UserInfo::zhanfa_value},
      {"jilve", &UserInfo::jilve_value},
      {"tianshu", &UserInfo::tianshu_value},
      {"teji", &UserInfo::teji_value},
      {"qimou", &UserInfo::qimou_value}};
  const auto known = KINDS.find(kind);
  if (known == KINDS.end()) return false;
  const auto values = core::split(player().*known->second, ',');
  // Only the first, third, fifth and so on of the values are compared. Pass the id ending in 00:
  // 110100 matches 110100 to 110109, so a value of 110103 is found whichever level it stands for.
  for (std::size_t n = 0; n < values.size(); n += 2)
    if (const double value = core::toInteger(values[n]); value >= id && value <= id + 9)
      return true;
  return false;
}

void registerWarSkillTables(Tables& tables) {
  auto& skills = tables.add<WarSkillLibQV>();
  // The callbacks refer to the library that `tables` handed out, so it must stay at the same
  // address for as long as they can run.
  tables.document("Game_warskillxml", [&](platform::XmlElement root) { skills.setData(root); });
  tables.document("Game_skillscompconfigxml",
                  [&](platform::XmlElement root) { skills.setCompData(root); });
}

}  // namespace model
