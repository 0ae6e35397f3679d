#pragma once

#include <deque>
#include <string>
#include <string_view>

#include "core/events.h"
#include "frame/layer.h"

namespace frame {

// One toast. It holds for a moment, rises and fades, and is gone.
class TopAlertItem final : public ui::Component {
 public:
  enum class Drawing {
    Line,       // what the game raises
    Markup,     // larger, with markup, and gone sooner
    Paragraph,  // as many lines as it needs, and slower to go
  };
  TopAlertItem(std::string_view info, core::ToastColour infocolor, Drawing drawing = Drawing::Line);

  void resetY(double y);  // in whole pixels

  static display::Rgb getPinzhiColorEx(core::ToastColour type = core::ToastColour::Loss);
  static std::string getPinzhiColor(core::ToastColour type = core::ToastColour::Loss);  // "d80202"
};

// The toasts, which anybody raises with `core::alertWindowQV`. A burst comes line by line, and each
// line pushes those before it upwards. They take no touches.
class TopAlertFrame final : public Layer<TopAlertFrame> {
 public:
  TopAlertFrame();

  void startTime();  // toasts only queue up until this is called

 private:
  void wake();
  void showNext();

  std::deque<core::Toast> getdatlist_;
  platform::Timer& timer_;  // runs only while a toast waits
  bool started_ = false;
};

}  // namespace frame
