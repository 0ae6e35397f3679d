#include "features/generals/rules.h"

#include <algorithm>

#include "actions/steps.h"

namespace generals {

std::int32_t classOf(std::int32_t type) {
  const std::string digits = std::to_string(type);
  return digits.size() < 2 ? 0 : digits[1] - '0';
}

// A vice general's slots open in their order. An advisor begins with ornament and book (3 and 4),
// and gets the weapon (2) last.
bool slotIsOpen(const Record& general, std::int32_t slot) {
  if (general.typa == VICE_GENERAL) return slot <= general.zbOpenNum;
  if (general.zbOpenNum == 2) return slot >= 3;
  return general.zbOpenNum != 3 || slot != 2;
}

std::int32_t meritToLeave(std::int32_t office) {
  constexpr std::int32_t MERIT[] = {0,    150,  200,  300,   500,   900,   1500,  2500,
                                    4000, 6000, 8500, 11500, 16000, 21000, 30000, 50000};
  return office >= 0 && office <= TOP_OFFICE ? MERIT[office] : 0;
}

std::int32_t ownSoulOf(const Record& general) {
  if (!general.WujiangRes) return 0;
  const auto cost = core::split(general.WujiangRes->needitems, ',');
  return cost.size() >= 2 ? core::toInteger(cost[1]) : 0;
}

// At five stars this is the cost of the next grade's first star, and 0 at the very top.
std::int32_t soulsForNextStar(const Record& general) {
  constexpr std::int32_t SOULS[] = {1, 2, 3, 5, 7, 11, 16, 22, 29, 37, 46, 56, 67, 80, 95};
  const std::int32_t step = (general.pinjie - 1) * MOST_STARS + general.xing;
  return step >= 0 && step < std::ssize(SOULS) ? SOULS[step] : 0;
}

std::int32_t soulsMissing(const Record& general) {
  return std::max(0, soulsForNextStar(general) - actions::getMe().getPackCount(ownSoulOf(general)));
}

model::WarSkillLibQV::Skill learntTactic(const model::ShopItemDataQV& book) {
  const auto& tactics = model::WarSkillLibQV::getInstance();
  const auto whole = tactics.getById(book.skillid);
  return whole && whole->curId != 0 ? tactics.getById(whole->curId) : nullptr;
}

General requestedGeneral(const core::WindowRequest& request) {
  General general;
  if (const auto* given = std::any_cast<General>(&request.data))
    general = *given;
  else if (const auto loose = frame::looseData(request.data))
    general = generalOf(core::toInteger(frame::dataMember(*loose)));
  return general ? general : std::make_shared<Record>();
}

}  // namespace generals
