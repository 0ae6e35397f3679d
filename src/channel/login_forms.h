#pragma once

#include <optional>

#include "net/form.h"

namespace channel {

// What the login server is told of the channel's login, made of the token that it brought.

// The check of the account. None where the channel has seen to that, or there is no channel.
std::optional<net::Form> checkForm();
// The login on the chosen server. None where there is no channel.
std::optional<net::Form> loginForm();

}  // namespace channel
