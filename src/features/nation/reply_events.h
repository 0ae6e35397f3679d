#pragma once

#include <cstdint>

#include "core/view_control.h"
#include "net/reply.h"

namespace nation {

using ReplyEvent = core::ViewEvent<const net::Reply&>;
// With the city or the stronghold that was asked for: by the time of the reply another one may be
// in sight.
using CityReply = core::ViewEvent<const net::Reply&, std::int32_t>;

}  // namespace nation
