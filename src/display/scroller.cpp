#include "display/scroller.h"

#include <algorithm>
#include <cmath>

#include "display/painter.h"
#include "display/stage.h"
#include "display/toolkit.h"

namespace display {
namespace {

using namespace std::chrono_literals;

// How it feels. Lengths are in the scroller's own points, of which a screen is 1080 wide on every
// device; speeds are in points a second.
constexpr double GIVE = 0.55;   // how far an edge follows a finger at first, as a part of its way
constexpr double FRICTION = 2;  // a flung list goes on for its speed divided by this
constexpr double SPRING = 14;   // edges and pages are reached in about 7 / SPRING seconds
constexpr double FASTEST = 12'000;  // a fling's greatest speed
constexpr double TURNS_PAGE = 300;  // even a short drag turns the page if it ends this fast
constexpr double CREEPS = 100;      // what is touched while it is slower may still be tapped
constexpr double STANDS = 20;       // slower than this, it counts as standing still
constexpr Duration LATELY = 100ms;  // how much of a drag tells its speed

constexpr double Point::*AXES[] = {&Point::x, &Point::y};

double seconds(Duration time) {
  return std::chrono::duration<double>(time).count();
}

// Draws only those children that are in view.
class Content final : public Container {
 public:
  void draw(Painter& painter) const override {
    // Moves by whole pixels, or pictures would blur wherever it comes to rest.
    const Matrix& matrix = painter.look().matrix;
    const auto whole = [](double way, double scale) {
      return scale > 0 ? std::round(way * scale) / scale - way : 0;
    };
    const Matrix nudge{.tx = whole(x(), std::hypot(matrix.a, matrix.b)),
                       .ty = whole(y(), std::hypot(matrix.c, matrix.d))};
    const Painter::Inside inside(painter, nudge, 1, 0, false);
    for (const DisplayObject* child : children()) {
      const Rect bounds = child->bounds();
      if (bounds.empty() || painter.shows(bounds)) child->drawInPlace(painter);
    }
  }
};

}  // namespace

// Follows the fingers on a scroller, and moves it on after they have let go.
class Scroller::Inertia final : public Motion {
 public:
  explicit Inertia(Scroller& scroller) : scroller_(scroller) {}

  bool dragged() const { return dragged_; }
  // Too far from rest for a finger to mean what lies under it.
  bool underway() const { return dragged_ || (clock() && astray()); }

  void touch(const TouchEvent& event) {
    const Touch& touch = event.touch;
    const Point position = scroller_.position_;
    if (event.is(TouchPhase::Began)) {
      std::erase(fingers_, touch.finger);
      fingers_.push_back(touch.finger);
      if (!dragged_) trail_ = {{touch.time, position}};
      if (underway())
        grab();
      else if (scroller_.page_ == 0)
        speed_ = {};
      return;
    }
    const auto finger = std::find(fingers_.begin(), fingers_.end(), touch.finger);
    if (finger == fingers_.end()) return;
    if (event.is(TouchPhase::Moved)) {
      const Point here = event.in(scroller_);
      if (dragged_) return drag(here - scroller_.fromStage(touch.previous), touch.time);
      remember(touch.time, position);
      const Point way = here - scroller_.fromStage(touch.start);
      const double beyond = 1 - STRAY / length(way);
      if (beyond > 0 && !isForOuter(way) && grab())
        drag({way.x * beyond, way.y * beyond}, touch.time);
      return;
    }
    fingers_.erase(finger);
    if (!dragged_ || !fingers_.empty()) return;
    remember(touch.time, position);
    letGo(event.is(TouchPhase::Ended) ? pace() : Point{});
  }

  void letGo(Point speed) {
    dragged_ = false;
    speed_ = speed;
    const double page = scroller_.page_;
    Point goal = scroller_.position_;
    if (page > 0) {
      for (const auto axis : AXES) {
        const double at = goal.*axis / page;
        if (speed.*axis > TURNS_PAGE) goal.*axis = (std::floor(at) + 1) * page;
        if (speed.*axis < -TURNS_PAGE) goal.*axis = (std::ceil(at) - 1) * page;
      }
      goal_ = scroller_.resting(goal);
      for (const auto axis : AXES) {  // a page doesn't shoot past its place
        const double most = SPRING * std::abs(goal_.*axis - scroller_.position_.*axis);
        speed_.*axis = std::clamp(speed.*axis, -most, most);
      }
    }
    Toolkit::get().motion.attach(*this);
  }

  void travel(Point to, Duration time, Curve curve) {
    journey_ = {scroller_.position_, to, time, Duration{0}, std::move(curve)};
    Toolkit::get().motion.attach(*this);
  }

  void stop() {
    journey_.reset();
    speed_ = {};
    if (clock()) clock()->detach(*this);
  }

  // The position was set from outside, so the earlier ones no longer tell the fingers' speed.
  void jump() {
    trail_.clear();
    stop();
  }

  void drop() {
    fingers_.clear();
    dragged_ = false;
    stop();
  }

 private:
  struct Moment {
    Duration time;
    Point position;
  };
  struct Journey {
    Point from, to;
    Duration time, gone;
    Curve curve;
  };

  // A page that has nearly come is as good as there: the finger may be for a list on it.
  bool astray() const {
    const double page = scroller_.page_;
    const double away = length(scroller_.resting(scroller_.position_) - scroller_.position_);
    return page > 0 ? away > page / 10 : away > STRAY || length(speed_) > CREEPS;
  }

  // A scroller around this one scrolls the way that the finger went, and this one doesn't. Where
  // neither does, this one takes the finger all the same, for it no longer means a tap.
  bool isForOuter(Point way) const {
    const auto main = std::abs(way.x) > std::abs(way.y) ? &Point::x : &Point::y;
    if (scroller_.scrolls(main)) return false;
    for (const Container* outer = scroller_.parent(); outer; outer = outer->parent())
      if (const auto* other = dynamic_cast<const Scroller*>(outer); other && other->scrolls(main))
        return true;
    return false;
  }

  // A claim cancels the touch for other objects, whose listeners may free this scroller. It fails
  // for a finger that was lifted without the scroller being told.
  bool grab() {
    stop();
    const Watch<Scroller> self(scroller_);
    Stage& stage = *scroller_.stage();
    for (const int finger : std::exchange(fingers_, {})) {
      const bool claimed = stage.claim(finger, scroller_);
      if (!self) return false;
      if (claimed) fingers_.push_back(finger);
    }
    return dragged_ = !fingers_.empty();
  }

  // Several fingers move it by the mean of their ways.
  void drag(Point way, Duration time) {
    Point next = scroller_.position_;
    const Point limit = scroller_.limit();
    const Point view{scroller_.extent().width, scroller_.extent().height};
    for (const auto axis : AXES) {
      if (!scroller_.scrolls(axis)) continue;
      double& place = next.*axis;
      const double room = std::max(view.*axis, 1.0);
      // Beyond an edge it follows less and less: find how far the finger has pulled, then how far
      // it is to follow.
      const double out = place - std::clamp(place, 0.0, limit.*axis);
      const double pulled = out / GIVE / (1 - std::min(std::abs(out) / room, 0.9));
      const double finger = place - out + pulled - way.*axis / static_cast<double>(fingers_.size());
      const double edge = std::clamp(finger, 0.0, limit.*axis);
      const double over = scroller_.elastic_ ? finger - edge : 0;
      place = edge + over / (1 / GIVE + std::abs(over) / room);
    }
    remember(time, next);
    scroller_.place(next);
  }

  void remember(Duration time, Point position) {
    std::erase_if(trail_, [&](const Moment& moment) { return moment.time < time - LATELY; });
    trail_.push_back({time, position});
  }

  Point pace() const {
    const Point way = trail_.back().position - trail_.front().position;
    const double time = seconds(trail_.back().time - trail_.front().time);
    if (time <= 0) return {};
    return {std::clamp(way.x / time, -FASTEST, FASTEST),
            std::clamp(way.y / time, -FASTEST, FASTEST)};
  }

  void advance(Duration step) override {
    Point next = scroller_.position_;
    const bool over = journey_ ? follow(next, step) : coast(next, seconds(step));
    if (over) stop();  // before anyone hears of it: a listener may begin the next motion
    const Watch<Scroller> self(scroller_);
    const Stage* stage = scroller_.stage();
    scroller_.place(next);
    if (over && self && !scroller_.moving() && scroller_.stage() == stage) scroller_.rested();
  }

  bool follow(Point& place, Duration step) {
    Journey& way = *journey_;
    const Point to = scroller_.resting(way.to);  // the content's size may have changed
    way.gone += step;
    if (way.gone >= way.time) {
      place = to;
      return true;
    }
    const double part = way.curve(seconds(way.gone) / seconds(way.time));
    const Point before = place;
    for (const auto axis : AXES) {
      place.*axis = way.from.*axis + (to.*axis - way.from.*axis) * part;
      if (step > Duration{0}) speed_.*axis = (place.*axis - before.*axis) / seconds(step);
    }
    return false;
  }

  // Uses the exact solutions for friction and spring, so that a slow device shows the same motion.
  bool coast(Point& place, double time) {
    const Point limit = scroller_.limit();
    bool stands = true;
    for (const auto axis : AXES)
      stands &= coast(place.*axis, speed_.*axis, goal_.*axis, limit.*axis, time);
    return stands;
  }

  bool coast(double& place, double& speed, double goal, double limit, double time) const {
    const bool paged = scroller_.page_ > 0;
    double rest = std::clamp(paged ? goal : place, 0.0, limit);
    if (!paged && place == rest && speed != 0) {
      const double way = speed / FRICTION * (1 - std::exp(-FRICTION * time));
      rest = std::clamp(place + way, 0.0, limit);
      if (rest == place + way) {
        place = rest;
        speed -= FRICTION * way;
        return std::abs(speed) < STANDS;
      }
      const double atEdge = speed - FRICTION * (rest - place);
      time -= std::log(speed / atEdge) / FRICTION;
      place = rest;
      speed = scroller_.elastic_ ? atEdge : 0;
    }
    const double away = place - rest;
    const double pull = speed + SPRING * away;
    const double fading = std::exp(-SPRING * time);
    place = rest + (away + pull * time) * fading;
    speed = (speed - SPRING * pull * time) * fading;
    if (std::abs(place - rest) >= 0.5 || std::abs(speed) >= STANDS) return false;
    place = rest;
    return true;
  }

  Scroller& scroller_;
  std::vector<int> fingers_;
  bool dragged_ = false;       // the fingers are its own; before, they may be tapping
  std::vector<Moment> trail_;  // where it was lately
  Point speed_;
  Point goal_;  // the page that it is coming to rest on
  std::optional<Journey> journey_;
};

Scroller::Scroller(double width, double height, Way way)
    : way_(way), content_(add<Content>()), inertia_(std::make_unique<Inertia>(*this)) {
  setClip(Rect{0, 0, width, height});
}

Scroller::~Scroller() = default;

void Scroller::setContentSize(double width, double height) {
  size_ = {width, height};
  redraw();
}

void Scroller::setElastic(bool elastic) {
  elastic_ = elastic;
}

void Scroller::setFade(double length) {
  fade_ = length;
  redraw();
}

void Scroller::setPage(double length) {
  page_ = length;
}

std::size_t Scroller::page() const {
  const double place = way_ == Way::Vertical ? position_.y : position_.x;
  return page_ > 0 ? static_cast<std::size_t>(std::max(0.0, std::round(place / page_))) : 0;
}

Point Scroller::limit() const {
  const Rect content = size_ ? Rect{0, 0, size_->x, size_->y} : content_.extent();
  const Point end{content.right(), content.bottom()};
  const Point view{extent().width, extent().height};
  Point limit;
  for (const auto axis : AXES) {
    if (way_ == (axis == &Point::x ? Way::Vertical : Way::Horizontal)) continue;
    const double hidden = end.*axis - view.*axis;
    // Sizes are seldom exact: a fraction is no reason to scroll, nor for a page more or less.
    if (page_ > 0)
      limit.*axis = std::max(0.0, std::ceil(hidden / page_ - 0.02) * page_);
    else if (hidden >= 1)
      limit.*axis = hidden;
  }
  return limit;
}

bool Scroller::scrolls(double Point::*axis) const {
  return limit().*axis > 0 || position_.*axis != 0;
}

Point Scroller::resting(Point position) const {
  const Point limit = this->limit();
  for (const auto axis : AXES) {
    if (page_ > 0) position.*axis = std::round(position.*axis / page_) * page_;
    position.*axis = std::clamp(position.*axis, 0.0, limit.*axis);
  }
  return position;
}

void Scroller::setPosition(Point position) {
  const Watch<Scroller> self(*this);
  const bool moved = inertia_->clock();
  inertia_->jump();
  const Point limit = this->limit();
  place({std::clamp(position.x, 0.0, limit.x), std::clamp(position.y, 0.0, limit.y)});
  if (moved && self && !moving()) rested();
}

void Scroller::scrollTo(Point position, Duration time, Curve curve) {
  if (!inertia_->dragged()) inertia_->travel(position, time, std::move(curve));
}

void Scroller::scrollToPage(std::size_t page, Duration time) {
  const double place = static_cast<double>(page) * page_;
  scrollTo(way_ == Way::Vertical ? Point{0, place} : Point{place, 0}, time);
}

bool Scroller::moving() const {
  return inertia_->dragged() || inertia_->clock();
}

void Scroller::place(Point position) {
  if (position == position_) return;
  position_ = position;
  content_.moveTo(-position.x, -position.y);
  onScrolled();
  scrolled();
}

void Scroller::setWidth(double width) {
  setClip(Rect{0, 0, width, extent().height});
  onScrolled();
}

void Scroller::setHeight(double height) {
  setClip(Rect{0, 0, extent().width, height});
  onScrolled();
}

DisplayObject* Scroller::hit(Point own) {
  if (!inertia_->underway())
    if (DisplayObject* inside = Container::hit(own)) return inside;
  return DisplayObject::hit(own);  // a finger may also drag by the gaps
}

void Scroller::onTouch(TouchEvent& event) {
  const Watch<Scroller> self(*this);
  inertia_->touch(event);
  if (self) Container::onTouch(event);
}

void Scroller::draw(Painter& painter) const {
  // Content that has shrunk leaves the view beyond its end, and a removal leaves it between pages.
  if (!moving() && resting(position_) != position_) inertia_->letGo({});
  fade_ > 0 ? drawFading(painter) : Container::draw(painter);
}

// In strips, each fainter than the one before: so it fades into whatever ground lies below, and
// only the lines at the edges are drawn more than once.
void Scroller::drawFading(Painter& painter) const {
  constexpr int STRIPS = 12;
  const Rect view = extent();
  if (view.empty()) return;
  const double length = std::min(fade_, view.height / 2);
  const auto draw = [&](double from, double to, double opacity) {
    const Painter::Clip clip(painter, {0, from, view.width, to - from});
    const Painter::Inside look(painter, {}, opacity, 0, false);
    Container::draw(painter);
  };
  // It comes and goes with the way that is left, and not at once.
  const double above = std::clamp(position_.y / length, 0.0, 1.0);
  const double below = std::clamp((limit().y - position_.y) / length, 0.0, 1.0);
  draw(above > 0 ? length : 0, view.height - (below > 0 ? length : 0), 1);
  for (int i = 0; i < STRIPS; ++i) {
    const double outer = length * i / STRIPS, inner = length * (i + 1) / STRIPS;
    const double lost = 1 - (i + 0.5) / STRIPS;
    if (above > 0) draw(outer, inner, 1 - above * lost);
    if (below > 0) draw(view.height - inner, view.height - outer, 1 - below * lost);
  }
}

void Scroller::onRemoved() {
  inertia_->drop();
}

}  // namespace display
