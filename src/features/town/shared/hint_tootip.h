#pragma once

#include "display/image.h"
#include "ui/component.h"
#include "ui/widgets/text.h"

namespace town {

// A sheet with a title and a description. A tap puts it away.
class HintTootip final : public ui::Component {
 public:
  // A mirrored one points the other way, and begins hidden. Without a background it has only words.
  explicit HintTootip(std::string background = "windowTipBg", bool mirrored = false);

  void removeTouch() { removeListener(tap_); }
  void showHint() { setVisible(true); }
  void hideHint() { setVisible(false); }
  void setPos(double x, double y) { moveTo(x, y); }
  void Mirroring(bool mirrored);
  void setData(const std::string& title, const std::string& description,
               display::Rgb titleColour = 0x663300);
  void free() { dispose(); }

 private:
  void drawBackground(bool mirrored, double x);
  void otherClear() override { clear(); }

  const std::string background_;
  display::Image* sheet_ = nullptr;
  ui::BrelNewText& title_;
  ui::BrelNewText& description_;
  Listener tap_;
};

}  // namespace town
