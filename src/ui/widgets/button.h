#pragma once

#include <optional>
#include <string>

#include "display/container.h"
#include "display/image.h"
#include "display/text.h"
#include "ui/widgets/changeover.h"

namespace ui {

class Window;

// A picture with a label, which grows under the finger. Its touches go no further, so a list isn't
// dragged by it.
class BrelNewButton : public display::Container {
 public:
  explicit BrelNewButton(const std::string& upicon, std::string_view text = "",
                         const Window* owner = nullptr, const std::string& atlas = "");

  platform::Signal<> TouchOn;    // a press begins
  platform::Signal<> triggered;  // the finger is lifted, wherever that is

  const std::string& text() const { return label_.text(); }
  void text(std::string_view text) { label_.setText(text); }  // one that is too long shrinks
  const display::Text& label() const { return label_; }
  void offsetx(double x) { label_.setX(x); }
  void offsety(double y) { label_.setY(y); }
  void fontSize(double size);           // becomes 40 on a button lower than 90, else at least 45
  void fontColor(display::Rgb colour);  // on the three common faces it stays white
  void fontoutColor(int colour);        // a soft shine; -1 changes nothing
  void bold(bool bold) { label_.setBold(bold); }
  void setFontVis(bool visible) { label_.setVisible(visible); }

  const display::Image& face() const { return face_; }
  void upState(display::Texture texture) { face_.setTexture(std::move(texture)); }
  void ResetBgImg(const std::string& name);
  void bgColorBlack(bool dark);
  void TopPic(const std::string& name);  // adds a picture in the middle; only the first call counts

  bool enabled() const { return enabled_; }
  void enabled(bool enabled);  // false hides it
  bool enabledEx() const { return enabledEx_; }
  void enabledEx(bool enabled);  // false greys it, and touches go to what lies below

  // Tells what the player would want to see again before he confirms: the thing or the person that
  // a tap is about, and its cost, such as a price in gold or a ticket. If that is another one in
  // sight, or dearer, the button takes no tap during the changeover. What rises with each of his
  // own taps, such as a level and its silver, is none of it: he would lose every other tap.
  void actsOn(std::string subject, double cost = 0);
  // The same for what he has asked for himself. The button stays ready, but neither a finger that
  // is on it already nor a double tap reaches the new one.
  void setSubject(std::string subject);
  std::string subject() const override;

  // Its size is the one that was set, whatever a press or its label do.
  void setWidth(double width) override;
  void setHeight(double height) override;
  display::Rect extent() const override { return {0, 0, width_, height_}; }
  bool actsWhileTyping() const override { return true; }
  DisplayObject* hit(display::Point own) override { return DisplayObject::hit(own); }
  void onTouch(display::TouchEvent& event) override;

 private:
  void onRemoved() override { press(std::nullopt); }
  void press(std::optional<int> finger);

  const std::string atlas_;
  const std::string upicon_;
  display::Image& face_;
  double width_ = face_.width(), height_ = face_.height();
  display::Text& label_;
  display::Image* topPic_ = nullptr;
  std::optional<int> finger_;  // the finger that presses the button
  std::optional<std::string> subject_;
  double cost_ = 0;
  Changeover changeover_;
  bool enabled_ = true, enabledEx_ = true, dark_ = false;
};

}  // namespace ui
