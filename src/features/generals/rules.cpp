#include "features/generals/rules.h"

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
