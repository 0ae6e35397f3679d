/*
 * Loads character definitions from XML and works out the percent bonuses that characters get from
 * living together in one household. The bonus texts hold groups split by "|", and each group is
 * read into a Companions, which is then checked against the people of a household. The three
 * getters of percents store the owner's name in owner_ first, because getSkillValue picks the
 * household from it. The id2 lookups go through known, which raises an alert when a row is
 * missing.
 */
#include <algorithm>

#include "core/events.h"
#include "model/columns.h"
#include "model/jdata.h"
#include "model/records.h"
#include "model/town/characters.h"

namespace model {
namespace {

// Some names differ from their fields: power, fangyu and effect fill powerx, fangyux and
// effect_res.
constexpr Column<CharModelData> MODEL[] = {
    {"id", &CharModelData::id},
    {"skin", &CharModelData::skin},
    {"title", &CharModelData::title},
    {"resname", &CharModelData::resname},
    {"race", &CharModelData::race},
    {"skill1", &CharModelData::skill1},
    {"skill2", &CharModelData::skill2},
    {"skill3", &CharModelData::skill3},
    {"qianli", &CharModelData::qianli},
    {"skill_1", &CharModelData::skill_1},
    {"skill_2", &CharModelData::skill_2},
    {"skill_3", &CharModelData::skill_3},
    {"boss", &CharModelData::boss},
    {"effect", &CharModelData::effect_res},
    {"warskill1", &CharModelData::warskill1},
    {"power", &CharModelData::powerx},
    {"fangyu", &CharModelData::fangyux},
    {"shanbi", &CharModelData::shanbi},
    {"baoji", &CharModelData::baoji},
    {"skill_lib", &CharModelData::skill_lib},
    {"next_skill", &CharModelData::next_skill},
    {"next_id", &CharModelData::next_id},
    {"wuxing", &CharModelData::wuxing},
    {"kangxing", &CharModelData::kangxing},
    {"bd_skill_icon", &CharModelData::bd_skill_icon},
    {"skill_lib_des", &CharModelData::skill_lib_des},
};

// The order matters, since these have no names: the first part of the kangxing text belongs to
// kangxing_1, and so on.
constexpr Member<CharModelData> BASE_RESISTANCES[] = {
    &CharModelData::kangxing_1, &CharModelData::kangxing_2, &CharModelData::kangxing_3,
    &CharModelData::kangxing_4};

// "count,skin...,percent": people who make each other stronger.
struct Companions {
  std::int32_t count;
  std::vector<std::int32_t> looks;  // fewer than `count` where the text is too short
  double percent;

  // "2,11,12,5" gives count 2, looks 11 and 12, and 5 percent. The bound on parts.size() keeps a
  // count that is too large from reading past the end: "3,11,5" yields two looks, so areAllIn
  // fails.
  explicit Companions(std::string_view group) {
    const std::vector<std::string_view> parts = core::split(group, ',');
    count = core::toInteger(parts.front());
    percent = core::toReal(parts.back());
    for (std::int32_t n = 1; n <= count && n < static_cast<std::int32_t>(parts.size()); ++n)
      looks.push_back(core::toInteger(parts[n]));
  }

  // Needs a living person for each look; one person satisfies a look that is listed twice. The
  // test for count > 0 is needed because all_of is true for an empty list.
  bool areAllIn(const MyGameData& household) const {
    const auto lives = [&](std::int32_t look) {
      return std::ranges::any_of(household.man, [&](const auto& each) {
        return !each.second.isgodead && core::toInteger(each.second.skin) == look;
      });
    };
    return count > 0 && static_cast<std::int32_t>(looks.size()) == count &&
           std::ranges::all_of(looks, lives);
  }
};

double secondOf(std::string_view text) {
  const std::vector<std::string_view> parts = core::split(text, ',');
  return parts.size() > 1 ? core::toReal(parts[1]) : 0;
}

}  // namespace

// Gives null for an unknown owner. getSkillValue then adds nothing, and getHpPer skips the bosses.
const MyGameData* householdOf(std::string_view owner) {
  const JData& session = JData::getInstance();
  if (owner == "me") return &session.getMe();
  if (owner == "friend") return &session.getMyData();
  return owner == "other" ? &session.getWarUserData() : nullptr;
}

// The resistances come second because they are split out of the kangxing text that the first fill
// stores.
void CharModelData::setFromXml(platform::XmlElement element) {
  fill(*this, MODEL, element);
  fill(*this, BASE_RESISTANCES, core::split(std::string_view(kangxing), ','));
}

// A boss takes the second number of its text whoever lives in the household, so "1,15" gives 15.
double CharModelData::getPowerPer(std::string_view owner) {
  owner_ = owner;
  return isBoss() ? secondOf(skill1) : getSkillValue(skin, core::splitToKeep(skill1, '|'));
}

double CharModelData::getFangyuPer(std::string_view owner) {
  owner_ = owner;
  return isBoss() ? secondOf(skill2) : getSkillValue(skin, core::splitToKeep(skill2, '|'));
}

// A boss that the household owns lends its percents instead.
double CharModelData::getHpPer(std::string_view owner) {
  // Compared with this character's own race, not the boss's: a character of race 4 accepts a boss
  // of any race. The first match in _havaBoss decides, even if its percent is 0.
  constexpr std::int32_t ANY_RACE = 4;
  owner_ = owner;
  if (const MyGameData* household = householdOf(owner))
    for (const std::int32_t owned : household->_havaBoss)
      if (const auto boss = CharDataLib::getInstance().getItem(std::to_string(owned));
          boss && (boss->race == race || race == ANY_RACE))
        return secondOf(boss->skill3);
  return getSkillValue(skin, core::splitToKeep(skill3, '|'));
}

// One group without this look, or an empty one, takes away what the groups before it added.
double CharModelData::getSkillValue(std::int32_t look,
                                    const std::vector<std::string>& groups) const {
  // For look 5, "1,5,10|2,5,6,20" gives 10 while 5 lives there without 6, and 30 once both do. A
  // further group without 5 makes it 0.
  const MyGameData* household = householdOf(owner_);
  double total = 0;
  for (const std::string& group : groups) {
    const Companions companions(group);
    if (std::ranges::find(companions.looks, look) == companions.looks.end()) return 0;
    if (household && companions.areAllIn(*household)) total += companions.percent;
  }
  return total;
}

// Asks about the household of getMyData, whatever owner_ says. Kind 1 tests the first group of
// skill1 and kind 2 the second group of skill2. Kind 3 accepts one complete group of skill3, or
// tests the third group of skill1 where skill3 is "0".
bool CharModelData::isHaveAll(std::int32_t kind) const {
  const MyGameData& household = JData::getInstance().getMyData();
  const auto isComplete = [&](std::string_view text, std::size_t place) {
    const std::vector<std::string_view> groups = core::split(text, '|');
    return place < groups.size() && Companions(groups[place]).areAllIn(household);
  };
  if (kind == 1) return isComplete(skill1, 0);
  if (kind == 2) return isComplete(skill2, 1);
  if (kind != 3) return false;
  if (skill3 == "0") return isComplete(skill1, 2);
  for (const std::string_view group : core::split(std::string_view(skill3), '|')) {
    const Companions companions(group);
    // A group with count 0 ends the search, so complete groups after it don't count.
    if (companions.count == 0) return false;
    if (companions.areAllIn(household)) return true;
  }
  return false;
}

// Clears the old rows first, so loading again replaces the library instead of adding to it.
void CharDataLib::init(platform::XmlElement root) {
  rows_.clear();
  for (const platform::XmlElement element : root.all("chars/char")) {
    const auto row = std::make_shared<CharModelData>();
    row->setFromXml(element);
    setItem(std::to_string(row->id), row);
  }
}

CharDataLib::Row CharDataLib::getItem(std::string_view id) const {
  return recordAt(rows_, id);
}

CharDataLib::Row CharDataLib::known(double id) const {
  // std::to_string would turn 5.0 into "5.000000", which is not the form of key that getHpPer
  // looks up for a whole number.
  const std::string key = core::toText(id);
  Row row = getItem(key);
  if (!row) core::alertWindowQV("原始角色chardata.xml库中缺少角色:" + key, core::ToastColour::Gain);
  return row;
}

std::string CharDataLib::id2res(double id) const {
  const Row row = known(id);
  return row ? row->resname : "error";
}

std::string CharDataLib::id2name(double id) const {
  const Row row = known(id);
  return row ? row->title : "error";
}

// A missing row gives -1 here, where the text lookups give "error"; callers must tell these from
// real values.
std::int32_t CharDataLib::id2race(double id) const {
  const Row row = known(id);
  return row ? row->race : -1;
}

std::string CharDataLib::id2effect(double id) const {
  const Row row = known(id);
  return row ? row->effect_res : "error";
}

}  // namespace model
