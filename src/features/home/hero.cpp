/*
 * Draws the player's figure and wings, each as a picture with a copy that serves as its glow.
 * showFace loads the figure, and its arrival calls for the wings, whose place depends on the face;
 * wing events load or remove them later. The tweens hang on clock_, so play stops or resumes them
 * together by detaching that clock from the toolkit's or attaching it. Clearing a figure leaves
 * its picture pointers null until the next texture is placed.
 */
#include "features/home/hero.h"

#include <algorithm>

#include "actions/steps.h"
#include "core/home_events.h"
#include "display/toolkit.h"
#include "model/wings.h"

namespace home {
namespace {

using namespace std::chrono_literals;

constexpr display::Point MIDDLE{540, 762.5};

// Two figures don't stand in the middle of their pictures.
struct Shift {
  double hero;
  display::Point wings;
};
Shift shiftOf(const std::string& face) {
  return face == "6" ? Shift{-70, {-70, 70}} : face == "1" ? Shift{20, {-70, 0}} : Shift{0, {}};
}

}  // namespace

Hero::Hero() {
  for (Figure* figure : {&wings_, &hero_}) onTap(figure->layer, [this] { pulse(); });
  addListener(core::CHIBANG_WEAR_UPDATE, [this] { showWings(); });
  addListener(core::CHIBANG_OFF_UPDATE, [this] {
    clear(wings_);
    // Lets showWings load the same wings again when they are put back on.
    wingsShown_ = 0;
  });
}

void Hero::standOn(double height) {
  constexpr double FULL_HEIGHT = 1446, FEET = 1240;
  setPivot(MIDDLE.x, FEET);
  // The feet stay 206 points above the given height: 1446 gives y = 1240 at full scale, 723 gives
  // 517 at half scale.
  moveTo(MIDDLE.x, FEET + height - FULL_HEIGHT);
  setScale(height / FULL_HEIGHT);
}

void Hero::play(bool playing) {
  display::MotionClock& frames = display::Toolkit::get().motion;
  playing && !disposed() ? frames.attach(clock_) : frames.detach(clock_);
}

void Hero::otherClear() {
  play(false);
  clear(wings_);
  clear(hero_);
}

void Hero::showFace(const std::string& face) {
  if (std::exchange(face_, face) != face) loadMapJS();
}

// Only digits are accepted, because the face comes from the server and becomes part of a file name.
void Hero::loadMapJS() {
  if (face_.empty() || face_.find_first_not_of("0123456789") != face_.npos) return clear(hero_);
  hero_.file.load("jiaose_" + face_, "png", [this](const display::Texture& texture) {
    clear(hero_);
    if (!texture) return;
    place(hero_, texture, {MIDDLE.x + shiftOf(face_).hero, MIDDLE.y});
    hero_.copy->setAlpha(0);
    showWings();
  });
}

void Hero::showWings() {
  const std::int32_t worn = actions::info().zbWings_cur_on;
  if (std::exchange(wingsShown_, worn) == worn || worn <= 0) return;
  clear(wings_);
  const auto wings = model::WingsLib::getInstance().getWDatabyphpid(worn);
  if (!wings) return;
  wings_.file.load(
      "chibang_big_" + core::toText(wings->id), "png", [this](const display::Texture& texture) {
        if (!texture) return;
        const Shift shift = shiftOf(face_);
        place(wings_, texture, {MIDDLE.x + shift.wings.x, MIDDLE.y - 300 + shift.wings.y});
        // The glow also takes the hero's own shift: for face 6 the wings stand at x = 470 and
        // their copy at 400.
        wings_.copy->setX(wings_.picture->x() + shift.hero);
        shine(*wings_.copy).repeat(0).reverse();
      });
}

// Removing the pictures also ends their tweens.
void Hero::clear(Figure& figure) {
  // Cancelled as well, so that a load under way can't fill the emptied layer; the pointers are
  // reset because their images go with the layer.
  figure.file.cancel();
  figure.layer.clear();
  figure.picture = figure.copy = nullptr;
}

void Hero::place(Figure& figure, const display::Texture& texture, display::Point middle) {
  for (display::Image** image : {&figure.copy, &figure.picture}) {
    *image = &figure.layer.add<display::Image>(texture);
    (*image)->setPivot(texture.width / 2, texture.height / 2);
    (*image)->moveTo(middle.x, middle.y);
  }
  figure.picture->setName(&figure == &hero_ ? "hero" : "wings");
  figure.copy->setTouchable(false);
  animate(5s).scaleTo(*figure.picture, 1.1).repeat(0).reverse();
}

display::Tween& Hero::animate(ui::Duration length) {
  auto made = std::make_unique<display::Tween>(length);
  display::Tween& tween = *made;
  // The clock owns the tween from here on; callers use the returned reference to set it up.
  clock_.attach(std::move(made));
  return tween;
}

display::Tween& Hero::shine(display::Image& copy) {
  copy.setAlpha(0.9);
  return animate(1s).scaleTo(copy, 1.3).fadeTo(copy, 0);
}

void Hero::pulse() {
  if (!hero_.picture || (pulse_ && pulse_->clock())) return;
  // The last pulse left the copy enlarged, so it starts again from the picture's present scale,
  // which a tween of its own keeps changing.
  hero_.copy->setScale(hero_.picture->scaleX());
  pulse_ = display::Watch(shine(*hero_.copy));
}

}  // namespace home
