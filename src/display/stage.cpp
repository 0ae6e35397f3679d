#include "display/stage.h"

#include <algorithm>

#include "display/entry_field.h"

namespace display {
namespace {

// Two thumbs never come down at quite the same moment.
constexpr platform::Duration TOGETHER = std::chrono::milliseconds{300};
constexpr double SAME_SPOT = 80;  // points; the finger of a double tap hardly strays further
// Whoever keeps tapping fast, as through a row of notices, gets on after this time.
constexpr platform::Duration LONGEST_BURST = std::chrono::milliseconds{650};

bool lifts(TouchPhase phase) {
  return phase == TouchPhase::Ended || phase == TouchPhase::Cancelled;
}

std::string subjectOf(const DisplayObject& object) {
  std::string subject;
  for (const DisplayObject* each = &object; each; each = each->parent())
    subject += each->subject() + "\n";
  return subject;
}

bool takesTouches(const DisplayObject& object) {
  for (const DisplayObject* each = &object; each; each = each->parent())
    if (!each->visible() || !each->touchable()) return false;
  return true;
}

}  // namespace

struct Stage::Finger {
  Touch touch;
  Tap tap;                            // if it turns out to be one
  bool follows = false;               // the last tap, as the second touch of a double tap does
  bool repeats = false;               // that tap, and is nothing of its own
  bool drags = false;                 // a list has taken it, or it has gone as far as one would
  std::vector<DisplayObject*> chain;  // from the target up; empty places for those that have left
  std::size_t hearers = 0;            // so many of them heard the beginning
  int events = 0;

  void tell();
};

// A listener may free any object, or end this very touch. In that case the remaining listeners have
// been told of the end, and this older event goes no further.
void Stage::Finger::tell() {
  TouchEvent event(touch);
  const bool beginning = touch.phase == TouchPhase::Began;
  const int current = ++events;
  const std::size_t count = beginning ? chain.size() : hearers;
  for (std::size_t i = 0; i < count && events == current && !event.stopped(); ++i) {
    if (beginning) hearers = i + 1;
    if (chain[i]) chain[i]->onTouch(event);
  }
}

Stage::Stage(const platform::Clock& clock) : clock_(clock) {
  stage_ = this;
}

Stage::~Stage() {
  stage_ = nullptr;  // so that objects which are added during the clean-up aren't put on the stage
  clear();
}

void Stage::touch(std::span<const platform::TouchInput> turn) {
  const auto lifted = std::count_if(
      turn.begin(), turn.end(), [](const auto& input) { return input.phase == TouchPhase::Ended; });
  for (const platform::TouchInput& input : turn) {
    if (input.phase == TouchPhase::Began) {
      begin(input);
    } else if (const auto finger = find(input.finger)) {
      finger->touch.together = lifted > 1 && input.phase == TouchPhase::Ended;
      go(finger, input.phase, {input.x, input.y});
    }
  }
}

void Stage::begin(const platform::TouchInput& input) {
  // The device has lost the end of this finger's last touch.
  if (const auto lost = find(input.finger)) go(lost, TouchPhase::Cancelled, lost->touch.position);
  const Point position{input.x, input.y};
  const auto finger = std::make_shared<Finger>();
  DisplayObject* target = hit(fromStage(position));
  finger->follows = followsTap(position);
  if (finger->follows && tapIsOver()) {
    finger->repeats = true;
    lastTap_.repeated = clock_.now();
    target = nullptr;
  } else {
    finger->tap = {.position = position, .began = clock_.now()};
    if (target) {
      finger->tap.aim = Watch(*target);
      finger->tap.subject = subjectOf(*target);
    }
    bool left = !fingers_.empty() && clock_.now() - leftField_ < TOGETHER;
    target = EntryField::leaveFor(target, left);
    if (left) leftField_ = clock_.now();
  }
  finger->touch = {.finger = input.finger,
                   .position = position,
                   .previous = position,
                   .start = position,
                   .time = clock_.now(),
                   .target = target};
  for (DisplayObject* object = finger->touch.target; object; object = object->parent_)
    finger->chain.push_back(object);
  fingers_.push_back(finger);
  tell(*finger);
}

bool Stage::followsTap(Point position) const {
  return clock_.now() - lastTap_.repeated < DOUBLE_TAP &&
         clock_.now() - lastTap_.began < LONGEST_BURST &&
         length(fromStage(position) - fromStage(lastTap_.position)) < SAME_SPOT * point;
}

// The second touch of a double tap is meant for what lay there at the first. If that has opened
// something, has made room for it or has changed what it is about, the player hasn't seen yet what
// he would tap.
bool Stage::tapIsOver() {
  const DisplayObject* const now = hit(fromStage(lastTap_.position));
  return now != lastTap_.aim.get() || (now && subjectOf(*now) != lastTap_.subject);
}

void Stage::go(std::shared_ptr<Finger> finger, TouchPhase phase, Point position) {
  Touch& touch = finger->touch;
  if (lifts(touch.phase)) return;  // its listeners are just being told that it has ended
  const auto lapsed = [&] {
    return touch.target &&
           (!takesTouches(*touch.target) || (finger->follows && !finger->drags && tapIsOver()));
  };
  if (phase == TouchPhase::Ended && lapsed()) phase = TouchPhase::Cancelled;
  touch.phase = phase;
  touch.previous = std::exchange(touch.position, position);
  const double away = length(fromStage(position) - fromStage(touch.start)) / point;
  touch.strayed |= away > STRAY;
  finger->drags |= away > SAME_SPOT;
  touch.time = clock_.now();
  tell(*finger);
  if (!lifts(phase)) return;
  if (finger->drags)
    lastTap_ = {};
  else if (!finger->repeats)
    lastTap_ = finger->tap;
  std::erase(fingers_, finger);
  fingerLifted();
}

void Stage::tell(Finger& finger) {
  const bool outer = std::exchange(telling_, true);
  finger.tell();
  telling_ = outer;
}

bool Stage::claim(int id, DisplayObject& owner) {
  const auto finger = find(id);
  const auto heard = [&] {
    return finger && !lifts(finger->touch.phase) && std::ranges::count(finger->chain, &owner) > 0;
  };
  if (!heard()) return false;
  for (std::size_t i = 0; i < finger->chain.size(); ++i) {
    if (finger->chain[i] == &owner) continue;
    DisplayObject* other = std::exchange(finger->chain[i], nullptr);
    if (!other || i >= finger->hearers) continue;
    Touch touch = finger->touch;
    touch.phase = TouchPhase::Cancelled;
    TouchEvent cancelled(touch);
    other->onTouch(cancelled);
  }
  if (!heard()) return false;
  finger->touch.target = &owner;
  return finger->drags = true;
}

bool Stage::hasFingerOn(const DisplayObject& object) const {
  return std::ranges::any_of(fingers_, [&](const auto& finger) {
    return finger->touch.target && finger->touch.target->isInside(object);
  });
}

void Stage::cancelTouches() {
  const auto down = fingers_;
  for (const auto& finger : down) go(finger, TouchPhase::Cancelled, finger->touch.position);
}

std::shared_ptr<Stage::Finger> Stage::find(int finger) const {
  const auto at = std::find_if(fingers_.begin(), fingers_.end(),
                               [&](const auto& each) { return each->touch.finger == finger; });
  return at == fingers_.end() ? nullptr : *at;
}

void Stage::forget(const DisplayObject& object) {
  for (const auto& finger : fingers_) {
    for (DisplayObject*& each : finger->chain)
      if (each == &object) each = nullptr;
    if (finger->touch.target == &object) finger->touch.target = nullptr;
  }
}

}  // namespace display
