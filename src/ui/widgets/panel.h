#pragma once

#include <string>

#include "display/container.h"
#include "display/image.h"

namespace ui {

class Window;

// A container with a background. Its size, when asked for, is the extent of all that it holds.
class BrelPanel : public display::Container {
 public:
  explicit BrelPanel(const Window* owner = nullptr);
  // Makes a panel whose background is a nine-slice frame of the interface, already at its size.
  BrelPanel(const std::string& background, double width, double height);

  bool scalegrid = false;  // the background is a nine-slice frame; set this before naming it
  double crop = 0;         // of a page: so much of its top may be missing on a low screen
  void setBG(const std::string& name);
  void setBGOnly(const std::string& name);  // a frame comes from the atlas of its own name
  void addBg(const std::string& tile = "frameWindowTile");  // lays tiles inside the frame

  // A nine-slice frame takes the new size at `refurbishSize`, and the content keeps its own. A
  // plain panel is scaled as a whole, and its background a second time: so its art must have the
  // panel's size.
  void setWidth(double width) override;
  void setHeight(double height) override;
  void refurbishSize();
  void lengthen(double by);  // changes the height, and that of a nine-slice frame too
  // The size that it was given, also where it has no background and holds nothing yet.
  display::Rect area() const { return {0, 0, gridWidth_, gridHeight_}; }

  void canTouch();
  // Where its background shows; empty if it has none, or hides it.
  display::Rect background() const {
    return backgroundLayer_.visible() ? backgroundLayer_.bounds() : display::Rect{};
  }
  void hideBackground() { backgroundLayer_.setVisible(false); }  // it still gives the size
  void noTouch();  // the background lets touches through

 private:
  void setBackground(const std::string& atlas, const std::string& name);

  std::string atlas_;
  display::Container& backgroundLayer_ = add<display::Container>();
  display::Image* plain_ = nullptr;
  display::NineSlice* backgroundImageEx_ = nullptr;
  double gridWidth_ = 0, gridHeight_ = 0;
};

}  // namespace ui
