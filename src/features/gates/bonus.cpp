/*
 * Turns the comma-separated bonus strings of the gates into names and amounts, and looks up the
 * gates' own names.
 */
#include "features/gates/bonus.h"

#include "core/convert.h"
#include "core/language.h"

namespace gates {

std::optional<Bonus> readBonus(std::string_view text) {
  if (text.empty() || text == "0,0") return std::nullopt;
  // For "9,360" the name is looked up under "text_zd_9" and the amount is 360.
  return Bonus{core::Language::getstr("text_zd_" + std::to_string(fieldOf(text, 0))),
               static_cast<double>(fieldOf(text, 1))};
}

std::string gateName(std::size_t number) {
  return core::Language::getstr("qv_zz_xiushentang_" + std::to_string(number));
}

std::int32_t fieldOf(std::string_view list, std::size_t place) {
  const auto fields = core::split(list, ',');
  return place < fields.size() ? core::toInteger(fields[place]) : 0;
}

}  // namespace gates
