#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "display/motion.h"
#include "platform/clock.h"
#include "platform/timers.h"

namespace display {

class DisplayObject;
class EntryField;
class Fonts;

// What display objects need wherever they are made, on the stage or off it. The application makes
// one, tests another; the newest is the one in use.
class Toolkit {
 public:
  Toolkit(const platform::Clock& clock, platform::Timers& timers);
  ~Toolkit();
  static Toolkit& get();

  const platform::Clock& clock;
  platform::Timers& timers;
  MotionClock motion;  // what moves with the frames
  const std::unique_ptr<Fonts> fonts;

  EntryField* focus = nullptr;  // what is typed goes there
  // The application opens the device's keyboard for a text at this place, in device pixels, and
  // closes it when there is none.
  std::function<void(const std::optional<Rect>&)> keyboard;
  std::function<void(const std::string&)> copy;  // puts a text on the device's clipboard

  // Keeps an object that was thrown away until the turn ends.
  void discard(std::unique_ptr<DisplayObject> object);
  void emptyBin();

 private:
  Toolkit* outer_;
  std::vector<std::unique_ptr<DisplayObject>> bin_;
};

}  // namespace display
