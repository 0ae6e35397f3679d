#include "display/stage.h"

#include <algorithm>

namespace display {

struct Stage::Finger {
  Touch touch;
  std::vector<DisplayObject*> hearers;  // who heard the beginning, from the target up
  bool gone = false;
};

Stage::Stage(const platform::Clock& clock) : clock_(clock) {
  stage_ = this;
}

Stage::~Stage() {
  clear();
  stage_ = nullptr;
}

void Stage::touch(const platform::TouchInput& input) {
  const Point position{input.x, input.y};
  const auto known = std::find_if(fingers_.begin(), fingers_.end(), [&](const auto& finger) {
    return finger->touch.finger == input.finger && !finger->gone;
  });
  if (input.phase == TouchPhase::Began) {
    if (known != fingers_.end()) return;
    auto finger = std::make_unique<Finger>();
    finger->touch = {input.finger,
                     input.phase,
                     position,
                     position,
                     position,
                     clock_.now(),
                     hit(fromStage(position))};
    for (DisplayObject* object = finger->touch.target; object; object = object->parent_)
      finger->hearers.push_back(object);
    deliver(*fingers_.emplace_back(std::move(finger)));
    return;
  }
  if (known == fingers_.end()) return;
  Finger& finger = **known;
  finger.touch.phase = input.phase;
  finger.touch.previous = std::exchange(finger.touch.position, position);
  finger.touch.time = clock_.now();
  if (input.phase == TouchPhase::Moved) return deliver(finger);
  finger.gone = true;
  deliver(finger);
  std::erase_if(fingers_, [&](const auto& each) { return each.get() == &finger; });
}

void Stage::deliver(Finger& finger) {
  TouchEvent event(finger.touch);
  // By index: a hearer may take others, or itself, off the stage.
  for (std::size_t i = 0; i < finger.hearers.size() && !event.stopped(); ++i) {
    if (DisplayObject* hearer = finger.hearers[i]) hearer->onTouch(event);
    if (event.stopped() && finger.touch.phase == TouchPhase::Began) finger.hearers.resize(i + 1);
  }
}

void Stage::cancelTouches() {
  std::vector<int> down;
  for (const auto& finger : fingers_) down.push_back(finger->touch.finger);
  for (const int finger : down) {
    const auto at = std::find_if(fingers_.begin(), fingers_.end(),
                                 [&](const auto& each) { return each->touch.finger == finger; });
    if (at == fingers_.end()) continue;
    const Point last = (*at)->touch.position;
    touch({finger, TouchPhase::Cancelled, last.x, last.y});
  }
}

void Stage::forget(const DisplayObject& object) {
  for (const auto& finger : fingers_) {
    std::replace(finger->hearers.begin(), finger->hearers.end(),
                 const_cast<DisplayObject*>(&object), static_cast<DisplayObject*>(nullptr));
    if (finger->touch.target == &object) finger->touch.target = nullptr;
  }
}

}  // namespace display
