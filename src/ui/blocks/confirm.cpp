/*
 * Puts a question to the player in an alert. The form with an asker first ties the wording and the
 * handlers to the asker's life, then passes the question on to the other form.
 */
#include "ui/blocks/confirm.h"

#include "core/language.h"

namespace ui {
namespace {

std::function<void()> okHandler(Question& question) {
  // Takes the check out of the question. With an asker this runs twice, and the second handler
  // must not repeat the check that the first already holds.
  return [needs = std::exchange(question.needsAfterOk, nullptr), send = std::move(question.send)] {
    if (!needs || met(needs())) send();
  };
}

}  // namespace

void confirm(Component& asker, Question question) {
  question.text = [asker = display::Watch(asker), words = std::move(question.text)] {
    return asker && !asker->disposed() ? words() : "";
  };
  question.send = asker.whileLiving(okHandler(question));
  if (question.cancel) question.cancel = asker.whileLiving(std::move(question.cancel));
  confirm(std::move(question));
}

void confirm(Question question) {
  using core::Language;
  if (!met(question.needs)) return;
  const std::string title = question.titleKey.empty() ? "" : Language::getstr(question.titleKey);
  core::alertWindowTitle(title, question.text, okHandler(question), true, question.cancel,
                         Language::getstr(question.okKey), Language::getstr(question.cancelKey));
}

}  // namespace ui
