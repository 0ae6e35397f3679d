#include "ui/blocks/confirm.h"

#include "core/events.h"
#include "core/language.h"

namespace ui {

void confirm(Component& asker, Question question) {
  using core::Language;
  if (!met(question.needs)) return;
  const auto agreed = [asker = display::Watch(asker), send = std::move(question.send)] {
    if (asker && !asker->disposed()) send();
  };
  core::alertWindowTitle(Language::getstr(question.titleKey), std::move(question.text), agreed,
                         true, {}, Language::getstr(question.okKey), Language::getstr("qv_ac_139"));
}

}  // namespace ui
