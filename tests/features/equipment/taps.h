#pragma once

#include "support/play/play.h"

namespace equipment_taps {

// Taps in the dialog that lists spare gear.
inline void takeTheFirstPiece(Play& play) {
  play.tap("qvzbwearwin", "btn_chuan");
  play.tap("qvzbwearwin", "btn_queren");
}

}  // namespace equipment_taps
