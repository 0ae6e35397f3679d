#pragma once

#include <string>
#include <vector>

#include "display/entry_field.h"
#include "features/login/panel.h"

namespace login {

// The base of the login and registration panels. It hides their text fields while an alert shows,
// because a phone draws such fields over everything else.
class AccountPanel : public Panel {
 public:
  void show() override;
  void hide() override;

 protected:
  display::EntryField& addField(std::string name, const display::Rect& place, double size);
  void tell(std::string text);

 private:
  void showFields(bool shown);
  std::function<void()> hideFields();  // returns a function that shows them again

  std::vector<display::EntryField*> fields_;
  Listener backKey_ = 0;
};

// What the device remembers of the account. The password is only ever in its secure store.
struct Account {
  std::string account, password;

  static Account remembered();
  void remember(bool withPassword) const;
};

}  // namespace login
