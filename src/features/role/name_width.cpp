/*
 * Turns core::getTextCount's width into a verdict: 4 and 12 still pass, while 3 and 13 each bring
 * up an alert with its own text.
 */
#include "features/role/name_width.h"

#include "core/events.h"
#include "core/language.h"

namespace role {

bool checkNameWidth(std::string_view name) {
  const std::uint32_t width = core::getTextCount(name);
  if (width >= 4 && width <= 12) return true;
  core::alertWindowTitle(core::Language::getstr("qv_ac_140"),
                         core::Language::getstr(width > 12 ? "qv_ac_197" : "text_shurutaiduan"));
  return false;
}

}  // namespace role
