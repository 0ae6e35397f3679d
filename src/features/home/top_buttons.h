#pragma once

#include "ui/blocks/countdown.h"
#include "ui/blocks/marks.h"

namespace home {

// The row below the status strip, with its reminders: red dots, the badge of the level gifts, the
// daily gift's count, and the time that the idle training has left.
class TopButtons : public ui::Block {
 public:
  explicit TopButtons(ui::Window& page);

  void updateQiandaoTip();
  void updateGiftTip();

 private:
  void bindTraining();
  void bindDayGift();
  void showDayGift(bool shown);

  void showTraining(double start, std::int32_t type);
  void showTimeLeft();  // hides the line when there is none

  ui::RedDot* redQImg_ = nullptr;
  ui::Badge* gifttip_ = nullptr;
  ui::Countdown training_{owner_, "xulian_time_text"};
};

}  // namespace home
