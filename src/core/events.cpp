/*
 * Builds what the dialog "alert" is given, either from a script's event or from the arguments of
 * C++ callers.
 */
#include "core/events.h"

namespace core {

Alert Alert::read(const Fields& event) {
  Alert alert{.text = event.text("text"),
              .title = event.text("title"),
              .oktext = event.text("oktext"),
              .canceltext = event.text("canceltext"),
              .nobtn = event.json().contains("nobtn")};
  // A script can't pass a function, so the key merely stands for one that does nothing; its
  // presence is what allows a cancel button.
  if (event.has("fun")) alert.fun = [] {};
  if (event.has("cancel")) alert.cancel = event.integer("cancel") != 0;
  if (event.has("fontsize")) alert.fontsize = event.integer("fontsize");
  return alert;
}

void alertWindowTitle(std::string title, Wording text, std::function<void()> fun, bool cancel,
                      std::function<void()> cancelfun, std::string oktext, std::string canceltext,
                      int fontsize) {
  // The values go by position and must keep the order of Alert's members.
  openWindow("alert",
             Alert{std::move(text), std::move(title), std::move(fun), cancel, std::move(cancelfun),
                   std::move(oktext), std::move(canceltext), fontsize});
}

}  // namespace core
