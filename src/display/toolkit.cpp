#include "display/toolkit.h"

#include <cassert>
#include <utility>

#include "display/fonts.h"
#include "display/object.h"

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
  while (!bin_.empty()) std::exchange(bin_, {}).clear();  // what goes may throw more away
}

}  // namespace display
