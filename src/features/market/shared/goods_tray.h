#pragma once

// What the cells of all shops look like: the goods on a wooden tray, their name, a paper price tag
// and the buy button. It may be filled again and again.

#include <string>

#include "ui/blocks/framed_picture.h"
#include "ui/item_window.h"

namespace market {

class GoodsTray : public ui::GameItemWindow {
 public:
  // Takes its place in a grid of three columns across a page. `top` and `rowPitch` are meant for
  // the full height of the design, of which the screen has `proportion`; the tray shrinks with
  // that.
  void placeInGrid(int index, double top, double rowPitch, double proportion);

 protected:
  struct Shape {
    double width, height;
    double picture = 130;  // the picture's longer side, in a frame of 156
  };
  GoodsTray(const Shape& shape, std::string_view buttonKey);

  // An item that the catalogue lacks has a stand-in for its picture. `frame` may be empty.
  void showGoods(double item, const std::string& frame, const std::string& name);
  void showPrice(const std::string& iconName, const std::string& price);
  void showPriceIn(const std::string& currency, const std::string& price);  // a word, not an icon
  void showMark(const std::string& pictureName);  // marks the upper right corner; "" for none

  virtual void onMouseAddClick() = 0;  // the buy button was tapped
  void describe(std::string_view titleKey) const;

  ui::FramedPicture& icon;
  ui::BrelNewButton& button;

 private:
  double item_ = 0;
  const Shape shape_;
  ui::BrelNewText& name_;
  display::Container& price_;
  display::Image* mark_ = nullptr;
};

}  // namespace market
