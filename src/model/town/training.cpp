/*
 * Reads the training table and tells what a character's next training costs and brings. The number
 * of trainings done chooses the row, the potential chooses the stage in it, and the CharData
 * methods each take one value of that stage through `next`.
 */
#include "model/town/training.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "core/convert.h"
#include "model/town/characters.h"

namespace model {
namespace {

constexpr std::pair<const char*, double XunlianData::Stage::*> STAGE[] = {
    {"power", &XunlianData::Stage::power},       {"fangyu", &XunlianData::Stage::fangyu},
    {"shiwu", &XunlianData::Stage::shiwu},       {"point", &XunlianData::Stage::point},
    {"needtime", &XunlianData::Stage::needtime}, {"needcount", &XunlianData::Stage::needcount},
};

// Beyond the table this is 0, so the needs come out as 0 and the next attack and defence as the
// present ones.
double next(const CharData& character, double XunlianData::Stage::*value) {
  const XunlianData::Stage* stage = XunlianLib::getInstance().getNextData(
      core::toInteger(character.xuncount), core::toInteger(character.qianli));
  return stage ? stage->*value : 0;
}

}  // namespace

void XunlianData::setData(platform::XmlElement row) {
  for (std::size_t n = 0; n < datas.size(); ++n)
    for (const auto& [name, member] : STAGE) {
      // The document counts stages from 1: datas[2] takes its attack from "power3".
      const std::string_view text = row.textOf(name + std::to_string(n + 1));
      datas[n].*member =
          text.empty() ? std::numeric_limits<double>::quiet_NaN() : std::trunc(core::toReal(text));
    }
}

void XunlianLib::init(platform::XmlElement root) {
  // Pointers that getNextData gave out earlier are void from here on.
  list.clear();
  for (const platform::XmlElement row : root.all("xunlians/xunlian"))
    list.emplace_back().setData(row);
}

const XunlianData::Stage* XunlianLib::getNextData(std::int32_t count,
                                                  std::int32_t potential) const {
  // Potentials of 0 or less share the first stage with 1. Potential 5 reads datas[4], and 6 gives
  // null.
  const std::size_t stage = std::max(0, potential - 1);
  if (count < 0 || count >= static_cast<std::int32_t>(list.size())) return nullptr;
  return stage < list[count].datas.size() ? &list[count].datas[stage] : nullptr;
}

std::int32_t CharData::getNeed410() const {
  return core::toInteger(next(*this, &XunlianData::Stage::needcount));
}

std::int32_t CharData::getNeedShiwu() const {
  return core::toInteger(next(*this, &XunlianData::Stage::shiwu));
}

std::int32_t CharData::getNeedPoint() const {
  return core::toInteger(next(*this, &XunlianData::Stage::point));
}

std::int32_t CharData::getNeedTime() const {
  return core::toInteger(next(*this, &XunlianData::Stage::needtime));
}

std::int32_t CharData::getNextPower() const {
  // The gain is added to the unrounded attack, and only the sum becomes an integer.
  return core::toInteger(power + next(*this, &XunlianData::Stage::power));
}

std::int32_t CharData::getNextFangyu() const {
  return core::toInteger(fangyu + next(*this, &XunlianData::Stage::fangyu));
}

}  // namespace model
