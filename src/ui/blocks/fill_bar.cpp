/*
 * Fills an image to a share from 0 to 1 and can write the figures as text. The text changes at
 * once, while a tween may take the bar there. Each new aim stops the tween before it, whose
 * `arrived` then never comes.
 */
#include "ui/blocks/fill_bar.h"

#include "core/convert.h"

namespace ui {

FillBar::FillBar(Window& owner, std::string image, std::string text) : Block(owner) {
  owner.whenBuilt([=, this] {
    image_ = owner_.ui<display::Image>(image);
    if (!text.empty()) text_ = owner_.ui<display::Text>(text);
    fill(0);
  });
}

void FillBar::show(double part, double whole) {
  fill(aimAt(part, whole));
}

void FillBar::glide(double part, double whole, bool levelGained, Duration time) {
  const double share = aimAt(part, whole);
  const auto runToShare = [=, this] { run(share, time).finished.listen([this] { arrived(); }); };
  if (!levelGained) return runToShare();
  // Runs to full, empties and runs up again, each in `time`: from 0.8 to a new 0.3 the bar goes
  // 0.8 to 1, then 0 to 0.3.
  run(1, time).finished.listen([=, this] {
    fill(0);
    runToShare();
  });
}

void FillBar::glideAtPace(double part, double whole, Duration fullTime) {
  const double share = aimAt(part, whole);
  // The time follows the share aimed at, not the distance: 2 s and a share of 0.25 give 0.5 s.
  glide(part, whole, false, std::chrono::duration_cast<Duration>(fullTime * share));
}

void FillBar::overflow(double part, double whole, Duration time) {
  // Called for the text and to stop a running glide; the share isn't needed.
  aimAt(part, whole);
  run(1, time).finished.listen([this] {
    fill(0);
    arrived();
  });
}

void FillBar::showComplete() {
  show(1, 1);
  if (text_) text_->setText("- -/- -");
}

// Stops a running glide, and returns the share that the bar must reach.
double FillBar::aimAt(double part, double whole) {
  stop(running_);
  if (text_) text_->setText(core::toText(part) + "/" + core::toText(whole));
  // A whole of 0 gives an empty bar instead of a division by zero, and 150 of 100 a full one.
  return part > 0 && whole > 0 ? std::min(1.0, part / whole) : 0;
}

display::Tween& FillBar::run(double share, Duration time) {
  running_ = display::Watch(owner_.tween(time));
  // Starts from `share_`, which fill() keeps up to date, so a glide that replaces another goes on
  // from where the bar stands.
  return running_->change([this] { return share_; }, [this](double now) { fill(now); }, share);
}

void FillBar::fill(double share) {
  image_->setShown(share_ = share, 1);
}

}  // namespace ui
