#pragma once

#include <optional>

#include "net/form.h"

namespace channel {

// The forms that are posted to the login server after a channel's login, built from its token.

// The form that checks the account. None if the channel has checked it already, or there is no
// channel.
std::optional<net::Form> checkForm();
// The login on the chosen server. None where there is no channel.
std::optional<net::Form> loginForm();

}  // namespace channel
