/*
 * Holds the facts that the stronghold code shares: who contests which place, how a degree text is
 * read, what a nation is called and how much of a time span is left. Player and server time are
 * read afresh on each call.
 */
#include "features/nation/stronghold/rules.h"

#include <algorithm>

#include "actions/commands.h"
#include "actions/steps.h"
#include "core/convert.h"
#include "core/language.h"
#include "core/snsdata.h"

namespace nation::stronghold {

const Stronghold& strongholdOf(std::int32_t city) {
  static constexpr Stronghold ALL[] = {{"qv_ty_hzjudian", "Atitle_hanzhong", 1, 2},
                                       {"qv_ty_hfjudian", "Atitle_hefei", 1, 3},
                                       {"qv_ty_jzjudian", "Atitle_jingzhou", 2, 3}};
  return ALL[std::clamp(city, 1, 3) - 1];
}

Degrees::Degrees(std::string_view zld) {
  // The text may name either nation first. For a player of nation 1, "2,300,1,450" is read as 300
  // and 450 and then swapped, so that own is 450. The resize keeps a short text from being indexed
  // past its end.
  auto fields = core::split(zld, ',');
  fields.resize(4);
  own = core::toInteger(fields[1]);
  other = core::toInteger(fields[3]);
  if (core::toInteger(fields[0]) != actions::info().zhenying) std::swap(own, other);
}

std::string nationName(std::int32_t nation) {
  if (nation == 1) return core::Language::getstr("qv_ty_weiguo");
  return core::Language::getstr(nation == 2 ? "qv_ty_shuguo" : "qv_ty_wuguo");
}

std::string emblemName(std::int32_t nation) {
  if (nation == 1) return "wei1";
  return nation == 2 ? "shu1" : "wu1";
}

double secondsLeft(double span, double start) {
  return span - (core::snsdata::getInstance().ServerTime - start);
}

void proclaim(std::string_view key, std::int32_t city, std::string_view user) {
  actions::sendSystemNotice(
      core::Language::getstr(key, {{"name", nationName(actions::info().zhenying)},
                                   {"judian", core::Language::getstr(strongholdOf(city).nameKey)},
                                   {"user", std::string(user)}}));
}

}  // namespace nation::stronghold
