#pragma once

#include <optional>
#include <vector>

#include "core/fields.h"

namespace login {

// The roles that the account has on the chosen server, as the last login told them.
class UserData {
 public:
  static UserData& instance();

  void init(const platform::Json& entries);
  const std::vector<core::Fields>& userlist() const { return records_; }
  std::optional<core::Fields> getdata(std::size_t index) const;

 private:
  std::vector<core::Fields> records_;
};

// Whether that is a list of roles, each with a game server that can be asked.
bool areRoles(const platform::Json& entries);

// Lets the player choose a role; with only one, enters the game at once.
void chooseRole(const platform::Json& entries);
void enterWith(std::size_t role);

}  // namespace login
