#pragma once

#include "core/public_data.h"
#include "core/view_control.h"
#include "model/jdata.h"

// The session root with what it stands on, on a clock that is moved by hand.
struct Session {
  core::ViewControl events;
  core::PublicData shared{core::Settings()};
  core::snsdata keys;
  platform::VirtualClock clock;
  platform::Timers timers{clock};
  platform::Network network;
  model::JData root{clock, timers, network};
};
