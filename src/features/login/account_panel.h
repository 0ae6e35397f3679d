#pragma once

#include <string>
#include <vector>

#include "display/entry_field.h"
#include "features/login/panel.h"

namespace login {

// What the login with an account of one's own and its registration share: fields to type in, which
// make way for every alert, since a phone lays them over all else.
class AccountPanel : public Panel {
 public:
  void show() override;
  void hide() override;

 protected:
  display::EntryField& addField(std::string name, const display::Rect& place, double size);
  void tell(std::string text);

 private:
  void showFields(bool shown);
  std::function<void()> hideFields();  // and returns what brings them back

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
