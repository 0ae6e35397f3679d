#include "features/login/account_panel.h"

#include "core/client_data.h"
#include "core/entry_events.h"
#include "features/login/loginframe.h"

namespace login {
namespace {

constexpr const char* SECRET = "loginpwd";

platform::SecretStore& secrets() {
  return Loginframe::getInstance().game().secrets();
}

}  // namespace

display::EntryField& AccountPanel::addField(std::string name, const display::Rect& place,
                                            double size) {
  auto& field = ui<ui::BrelPanel>("rootWin")->add<display::EntryField>(
      place.width, place.height, display::TextStyle{.size = size});
  field.setName(std::move(name));
  field.moveTo(place.x, place.y);
  return *fields_.emplace_back(&field);
}

// The panel subscribes to the back key after the frame has, so its exit question, which hides the
// fields, replaces the frame's.
void AccountPanel::show() {
  Panel::show();
  showFields(true);
  removeListener(backKey_);
  backKey_ = addListener(core::EXIT_GAME,
                         [this] { Loginframe::getInstance().alert(exitQuestion(hideFields())); });
}

void AccountPanel::hide() {
  Panel::hide();
  showFields(false);
  removeListener(backKey_);
}

void AccountPanel::tell(std::string text) {
  const auto restore = hideFields();
  Loginframe::getInstance().alert({std::move(text), restore, restore});
}

std::function<void()> AccountPanel::hideFields() {
  showFields(false);
  return [self = display::Watch(*this)] {
    if (self) self->showFields(self->visible());
  };
}

void AccountPanel::showFields(bool shown) {
  for (display::EntryField* field : fields_) {
    field->setVisible(shown);
    if (!shown) field->unfocus();
  }
}

// An earlier build kept the password in the record.
Account Account::remembered() {
  const core::Fields record(core::ClientData::getInstance().getObject("login", false));
  if (record.empty()) return {};
  return {record.text("account"), secrets().get(SECRET).value_or(record.text("pwd"))};
}

// If the new password isn't stored, the old one is erased: it may belong to another account.
void Account::remember(bool withPassword) const {
  if (!withPassword || !secrets().set(SECRET, password)) secrets().erase(SECRET);
  core::ClientData::getInstance().setObject("login", {{"account", account}, {"pwd", ""}}, 0, false);
}

}  // namespace login
