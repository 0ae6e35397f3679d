#pragma once

#include <optional>
#include <string>

#include "ui/widgets/older_texts.h"
#include "ui/widgets/pictures.h"

namespace ui {

// The button of layouts of version 1. A size that it is given scales its label too. Under the
// finger it shows its second picture, or shrinks where it has none.
class BrelButton : public display::Container {
 public:
  explicit BrelButton(const std::string& upicon, std::string_view text = "",
                      const std::string& downicon = "", const Window* owner = nullptr,
                      const std::string& atlas = "");  // the owner's atlas comes first

  platform::Signal<> triggered;  // the finger is lifted, wherever that is

  const display::Image& face() const { return face_; }
  const display::Text& label() const { return label_; }
  void text(std::string_view text) { label_.setText(text); }
  void textSize(double size) { label_.setSize(size); }
  void infontColor(display::Rgb colour) { label_.setColour(colour); }
  void outfontColor(display::Rgb colour) { label_.setRim({.colour = colour}); }
  void resetTextBounds();  // the label goes to the middle
  void scale(double x, double y = -1);
  // Adds a picture whose longer side is `size`; only the first call counts.
  void TopPic(const std::string& name, double size);

  display::Rect extent() const override { return face_.extent(); }
  bool actsWhileTyping() const override { return true; }
  DisplayObject* hit(display::Point own) override { return DisplayObject::hit(own); }
  void onTouch(display::TouchEvent& event) override;

 private:
  void onRemoved() override { press(std::nullopt); }
  void press(std::optional<int> finger);

  const std::string atlas_;
  const display::Texture up_, down_;
  Container& contents_ = add<Container>();
  display::Image& face_ = contents_.add<display::Image>(up_);
  display::Text& label_;
  display::Image* topPic_ = nullptr;
  std::optional<int> finger_;  // the finger that presses the button
};

// A tick box with a label. It doesn't tick itself: whoever owns it listens for the tap.
class BrelComBox : public display::Container {
 public:
  explicit BrelComBox(const std::string& off = "AbuttonCheckNO",
                      const std::string& on = "AbuttonCheckYES",
                      const std::string& atlas = atlasOf(nullptr));

  void setText(std::string_view text);
  void setWidth(double size) override;  // the box's width and height
  void check(bool on);
  bool checkValue() const { return select_.visible(); }
  bool actsWhileTyping() const override { return true; }

 private:
  void placeLabel();

  display::Image& noselect_;
  display::Image& select_;
  BrelText& text_ = add<BrelText>(0xFFFFFF, 0x634730);
};

// Keeps the place of a box in a layout of version 1, and shows nothing.
class BrelCheckBox : public display::Container {};

}  // namespace ui
