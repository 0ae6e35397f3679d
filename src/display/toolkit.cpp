#include "display/toolkit.h"

#include <cassert>
#include <utility>

#include "display/container.h"
#include "display/fonts.h"

namespace display {
namespace {

Toolkit* newest = nullptr;

}  // namespace

Toolkit::Toolkit(const platform::Clock& clock, platform::Timers& timers)
    : clock(clock),
      timers(timers),
      fonts(std::make_unique<Fonts>()),
      outer_(std::exchange(newest, this)) {}

Toolkit::~Toolkit() {
  emptyBin();
  newest = outer_;
}

Toolkit& Toolkit::get() {
  assert(newest && "an application or a test makes the toolkit first");
  return *newest;
}

void Toolkit::discard(std::unique_ptr<DisplayObject> object) {
  bin_.push_back(std::move(object));
}

void Toolkit::emptyBin() {
  while (!bin_.empty()) {  // a destructor may discard more objects
    for (auto& object : std::exchange(bin_, {})) {
      // An object that was put into another container within the turn belongs to that one now.
      if (Container* place = object->parent()) {
        const std::size_t index = place->indexOf(*object);
        place->add(std::move(object), index);
      }
    }
  }
}

}  // namespace display
