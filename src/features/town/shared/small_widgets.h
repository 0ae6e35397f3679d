#pragma once

#include <string>

#include "ui/widgets/older_buttons.h"
#include "ui/widgets/older_texts.h"

namespace town {

// A bar with its figures on it, such as "120/400". Its two pictures are set after it is made.
class PercentBar final : public display::Container {
 public:
  // The bar lies at this place inside the outer size. With a text mode the level is shown too.
  PercentBar(double width, double height, double barX, double barY, double barWidth,
             double barHeight, std::string textMode, const std::string& icon = "");

  display::Image* bgSkin() const { return bgSkin_; }
  void bgSkin(display::Texture picture);
  display::Image* numSkin() const { return numSkin_; }
  void numSkin(display::Texture picture);

  double value() const { return value_; }
  void value(double value);
  void resetValue(double value, double max);
  std::int32_t level() const { return level_; }
  void level(std::int32_t level);
  void setTextHide() { title_.setVisible(false); }

  std::string tooltib;  // is never shown

 private:
  const double width_, height_;
  const display::Rect bar_;
  const std::string textMode_;
  double maxValue_ = 1, value_ = 0;
  std::int32_t level_ = 0;
  display::Container& skins_ = add<display::Container>();
  display::Image* bgSkin_ = nullptr;
  display::Image* numSkin_ = nullptr;
  ui::BrelText& title_ = add<ui::BrelText>(0xFFFFFF, 0x000000, 18);
  ui::BrelText& levelText_ = add<ui::BrelText>(0xFFFFFF, 0x663300, 16);
};

// The older town's button: one picture, and another while it is pressed.
class SmallButton final : public ui::BrelButton {
 public:
  explicit SmallButton(const std::string& up, const std::string& label = "",
                       const std::string& down = "",
                       const std::string& atlas = ui::atlasOf(nullptr))
      : BrelButton(up, label, down, nullptr, atlas) {}

  std::string tipText;
};

}  // namespace town
