#pragma once

// An image of the layout, drawn there at its full width, shows how much of a whole there is; a
// text, if one is named, says "120/400".
//
//   ui::FillBar exp_{*this, "img_exp", "text_exp"};
//   exp_.show(info.exp, info.expMax);
//   exp_.glide(info.exp, info.expMax, levelGained);  // after a reply

#include "ui/blocks/block.h"

namespace ui {

class FillBar : public Block {
 public:
  FillBar(Window& owner, std::string image, std::string text = "");

  void show(double part, double whole);  // the bar is empty if `whole` is 0
  // The text changes at once. With a level gained, the bar first runs full and begins anew.
  void glide(double part, double whole, bool levelGained = false, Duration time = 500ms);
  // Glides for a time that grows with the share; `fullTime` is that of a full bar.
  void glideAtPace(double part, double whole, Duration fullTime);
  void overflow(double part, double whole, Duration time);  // runs full, and then stays empty
  void showComplete();                                      // full, with dashes for the figures

  platform::Signal<> arrived;  // a glide or an overflow has ended, and wasn't cut short

 private:
  double aimAt(double part, double whole);
  display::Tween& run(double share, Duration time);
  void fill(double share);

  display::Image* image_ = nullptr;
  display::Text* text_ = nullptr;
  double share_ = 0;
  display::Watch<display::Tween> running_;
};

}  // namespace ui
