#pragma once

#include "display/object.h"

namespace ui {

// A tap on an object would be about something else from now on, and the player sees that only now.
// For half a second the next finger still comes for what stood there before, and the object fades
// in.
class Changeover {
 public:
  // False if he doesn't see the object, or has changed it by his own touch: then there is none.
  bool begin(display::DisplayObject& object);
  bool lasts() const;

 private:
  platform::Duration end_{0};
};

}  // namespace ui
