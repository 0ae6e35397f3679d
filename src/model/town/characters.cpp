/*
 * Turns a data row into a person of the older town and tells its occupation, sex and element
 * stages. `setData` resets the person, lets `setxmlid` copy looks and resistances from the model
 * in CharDataLib, and then lays the row's own columns over that. A real number that the row lacks
 * becomes UNKNOWN, a NaN, which equals nothing and passes into whatever is computed from it. The
 * element getters read one table of thresholds in two ways.
 */
#include "model/town/characters.h"

#include <algorithm>

#include "core/events.h"
#include "core/language.h"
#include "model/columns.h"
#include "model/jdata.h"
#include "model/records.h"

namespace model {
namespace {

using core::Language;

// The five elements stand in the order of the kinds 1 to 5 that `elementExperience` takes. A
// member without a column, such as `shanbi` or `baoji`, keeps what the model gave it.
constexpr Column<CharData> CHARACTER[] = {
    {"cname", &CharData::name},
    {"face", &CharData::face},
    {"skin", &CharData::skin},
    {"equipid", &CharData::equipid},
    {"equipkey", &CharData::equipkey},
    {"wear", &CharData::wear},
    {"wearkey", &CharData::wearkey},
    {"shipin1", &CharData::shipin1},
    {"shipin1key", &CharData::shipin1key},
    {"tianfu", &CharData::tianfu},
    {"tianfukey", &CharData::tianfukey},
    {"zhaoshi1", &CharData::zhaoshi1},
    {"zhaoshi1key", &CharData::zhaoshi1key},
    {"zhaoshi2", &CharData::zhaoshi2},
    {"zhaoshi2key", &CharData::zhaoshi2key},
    {"warpos", &CharData::warpos},
    {"agemax", &CharData::agemax},
    {"power", &CharData::power},
    {"fangyu", &CharData::fangyu},
    {"hp", &CharData::hp},
    {"qianli", &CharData::qianli},
    {"xuncount", &CharData::xuncount},
    {"xunlimit", &CharData::xunlimit},
    {"borntime", &CharData::borntime},
    {"lasttime", &CharData::lasttime},
    {"uptime", &CharData::uptime},
    {"xx_start", &CharData::xx_start},
    {"hc", &CharData::hecheng_num},
    {"hc_exp", &CharData::hecheng_exp},
    {"qianli2", &CharData::qianlisumpoint},
    {"gongji_ql", &CharData::qianli_gongji},
    {"fangyu_ql", &CharData::qianli_fangyu},
    {"shanbi_ql", &CharData::qianli_shanbi},
    {"vip_gongji_ql", &CharData::qianli_vip_gongji},
    {"vip_fangyu_ql", &CharData::qianli_vip_fangyu},
    {"vip_shanbi_ql", &CharData::qianli_vip_shanbi},
    {"feng", &CharData::shuxing_exp1},
    {"lei", &CharData::shuxing_exp2},
    {"tu", &CharData::shuxing_exp3},
    {"shui", &CharData::shuxing_exp4},
    {"huo", &CharData::shuxing_exp5},
    {"xing", &CharData::xingji},
    {"xing_exp", &CharData::xingji_exp},
    {"jineng", &CharData::cur_use_skill_id},
};

// What the row lacks is unknown, if it is a real number, and otherwise 0 or empty.
double realOf(const core::Fields& row, std::string_view key) {
  return row.has(key) ? row.real(key) : CharData::UNKNOWN;
}

// The position is the server's number, so the order must stay that of the DOVALUE_ACTION values.
constexpr std::string_view OCCUPATIONS[] = {CharData::ACTION_REST,     CharData::ACTION_JIAOTANG,
                                            CharData::ACTION_YANJIU,   CharData::ACTION_KUANG,
                                            CharData::ACTION_NONGTIAN, CharData::ACTION_YANGZHI,
                                            CharData::ACTION_FAMU};

constexpr std::int32_t ELEMENT_STAGES[] = {500, 1500, 3000, 6000};
constexpr std::int32_t LAST_STAGE = std::size(ELEMENT_STAGES);

}  // namespace

std::string_view CharData::doValueToAction(std::int32_t value) {
  const bool known = value >= 0 && value < static_cast<std::int32_t>(std::size(OCCUPATIONS));
  return known ? OCCUPATIONS[value] : ACTION_NONE;
}

// Not a full inverse of `doValueToAction`: -1 becomes "none", and "none" comes back as 0, which is
// rest.
std::int32_t CharData::ActionTodoValue(std::string_view action) {
  const auto found = std::ranges::find(OCCUPATIONS, action);
  return found == std::end(OCCUPATIONS) ? DOVALUE_ACTION_REST
                                        : static_cast<std::int32_t>(found - OCCUPATIONS);
}

void CharData::setData(const core::Fields& row) {
  *this = {};
  id = realOf(row, "cid");
  xmlid = row.integer("xmlid");
  setxmlid();  // before the rest: the row's skill replaces the model's
  // The model was looked up by the number as it came: a row with 0 asks for model "0" and only
  // then becomes 1.
  xmlid = std::max(1, xmlid);
  for (const auto& [key, member] : CHARACTER) {
    std::visit([&, key = key](auto place) { columns::assign(this->*place, row.json(key)); },
               member);
    // Real members are set again, so that a missing column ends as UNKNOWN even where the member's
    // default is 0.
    if (const auto* real = std::get_if<double CharData::*>(&member))
      this->** real = realOf(row, key);
  }
  // A row without a sex gives "girl", since NaN is not equal to 0.
  sex = realOf(row, "sex") == 0 ? "boy" : "girl";
  const double years = realOf(row, "age");
  age(years == 0 ? 1 : years);
  if (!row.has("lasttime")) lasttime = borntime;
  childtime = 0;
  // With 100 points in all, 30, 20 and 10 spent and 5 of the vip kind, 35 are left. Without a
  // total this is UNKNOWN too.
  qianlishengyupoint = qianlisumpoint - qianli_gongji - qianli_fangyu - qianli_shanbi -
                       qianli_vip_gongji - qianli_vip_fangyu - qianli_vip_shanbi;
}

void CharData::setxmlid() {
  constexpr std::size_t PREFIX = 9;  // cut off the picture's name
  const CharDataLib::Row model = CharDataLib::getInstance().getItem(std::to_string(xmlid));
  if (!model) return;
  kangxing_1 = model->kangxing_1;
  kangxing_2 = model->kangxing_2;
  kangxing_3 = model->kangxing_3;
  kangxing_4 = model->kangxing_4;
  shanbi = model->shanbi;
  baoji = model->baoji;
  skill_lib = model->skill_lib;
  wuxing = model->wuxing;
  // The cut is held to the name's length because `substr` throws when it starts past the end; a
  // shorter name leaves just "charhead_".
  headres = "charhead_" + model->resname.substr(std::min(PREFIX, model->resname.size()));
  char_head = model->resname + "_0";
  cur_use_skill_id = model->warskill1;
}

void CharData::age(double years) {
  _age = years;
  level = 5;
}

void CharData::havebabytime(double moment, const platform::Clock& clock) {
  const double left = moment - std::chrono::duration<double>(clock.wall()).count();
  // A moment that has come or passed counts as 10 seconds ahead, so 1000 gives 60 at 940 but 10 at
  // 1005.
  childtime = left <= 0 ? 10 : left;
}

std::string CharData::getActionStr() const {
  constexpr std::pair<std::string_view, const char*> TEXTS[] = {{ACTION_NONE, "status_none"},
                                                                {ACTION_REST, "status_rest"},
                                                                {ACTION_JIAOTANG, "status_jiehun"}};
  for (const auto& [occupation, key] : TEXTS)
    if (occupation == action) return Language::getstr(key);
  // Any other action, even an empty one, reads as work.
  return Language::getstr("status_work");
}

std::string CharData::getSexStr() const {
  return Language::getstr(sex == "boy" ? "text_boy" : "text_girl");
}

double CharData::elementExperience(std::int32_t kind) const {
  const double experiences[] = {shuxing_exp1, shuxing_exp2, shuxing_exp3, shuxing_exp4,
                                shuxing_exp5};
  return kind >= 1 && kind <= 5 ? experiences[kind - 1] : 0;
}

// Pays for each stage out of the experience. 2300 less 500 and 1500 leaves 300, too little for
// 3000: stage 2, rest 300. The thresholds must rise, or a later one could be paid after an earlier
// one was missed. All four cost 11000 together, and past that the rest is dropped.
CharData::Stage CharData::getWuxingExp(std::int32_t kind) const {
  Stage reached{0, core::toInteger(elementExperience(kind))};
  for (const std::int32_t needed : ELEMENT_STAGES)
    if (reached.rest >= needed) {
      reached.rest -= needed;
      ++reached.stage;
    }
  return reached.stage == LAST_STAGE ? Stage{LAST_STAGE, 0} : reached;
}

// Here the thresholds are totals and nothing is subtracted: 1600 is level 2, while `getWuxingExp`
// makes it stage 1 with 1100 left. UNKNOWN experience reaches none and gives 0.
std::int32_t CharData::getWuxingLevel(std::int32_t kind) const {
  const double experience = elementExperience(kind);
  return static_cast<std::int32_t>(std::ranges::count_if(
      ELEMENT_STAGES, [&](std::int32_t needed) { return experience >= needed; }));
}

}  // namespace model
