#pragma once

#include "ui/blocks/block.h"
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

  void compute(double start, std::int32_t type);
  void showLeftTime();
  void time_handler();

  ui::RedDot* redQImg_ = nullptr;
  ui::Badge* gifttip_ = nullptr;
  platform::Timer& timer_;
  double leftTime_ = 0;
};

}  // namespace home
